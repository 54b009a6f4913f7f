/*
 * Runs the steps of an order against a test database and compares what the signals of `PedidoUtil`
 * show with what the rows hold. A test begins with `abre`, which opens the database, names the
 * seller and stores client 5, and then calls `novoPedido` and `salvarPedidoTemp` before any line
 * can be sold. Another window, or an app that is closed halfway, is played by writing through a
 * repository or by SQL, past the utility. In the rows, `statusPedido` 2 is an open order, 0 a
 * finished one and 1 a sent one.
 */
import { TestBed } from '@angular/core/testing';
import { abreAgenda } from '../../../testes/abre-agenda';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { espera } from '../../../testes/espera';
import { EnumStatusAgendamento } from '../../md-agenda/model/agenda.model';
import { AgendaRepository } from '../../md-agenda/repositories/agenda.repository';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { Relogio } from '../../public/relogio';
import type { ClienteModel } from '../model/cliente.model';
import type { ItemPedidoTempModel } from '../model/pedido.model';
import { ItemPedidoTempRepository } from '../repositories/item-pedido-temp.repository';
import { PedidoTempMultiempresaRepository } from '../repositories/pedido-temp-multiempresa.repository';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { VerbaRetidaRepository } from '../repositories/verba-retida.repository';
import { PedidoUtil } from './pedido.util';

/**
 * `salvarPedidoTemp` only holds a new order until its first part has an `empresaId`, so it is this
 * entry that gets the order stored.
 */
const EMPRESA = { empresaId: 1, tabelaPrecoId: 10 };
const CLIENTE = { clienteId: 5, clienteIdStr: '5', ...EMPRESA };

/**
 * The order of the steps counts: `novoPedido` reads `vendedorEscolhido.vendedorId` from
 * `dadosGerais` and would throw without it. A test that replaces a provider has to do so before it
 * calls this, since the injector is built here.
 */
async function abre() {
  const banco = await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
  await insere('CLIENTE', { id: 5, razaoSocial: 'Farmácia São João' });
  const pedidoUtil = TestBed.inject(PedidoUtil);
  const itens = TestBed.inject(ItemPedidoTempRepository);
  // Inserts a line straight into its table, past `mudaLinhas`, so the totals of the order stay as
  // they were until `atualizarCabecalhoPedidoTemp` runs. The order must be stored already, as the
  // ids come from its first part. `linha` is spread last and can therefore name another part.
  const vende = (linha: Partial<ItemPedidoTempModel>) => {
    const [parte] = pedidoUtil.pedidosTempMultiempresa();
    const daParte = { pedidoTempId: parte.pedidoTempId, pedidoTempMultiempresaId: parte.id, ...EMPRESA };
    return itens.insert({ ...daParte, valorSt: 0, valorVerbaGerado: 0, valorVerbaConsumido: 0, ...linha });
  };
  return { banco, pedidoUtil, itens, vende };
}

describe('PedidoUtil', () => {
  it('follows an order from its first line to its deletion, budget included', async () => {
    const { pedidoUtil, vende } = await abre();
    const verbas = TestBed.inject(VerbaRetidaRepository);
    pedidoUtil.novoPedido();
    await pedidoUtil.salvarPedidoTemp(CLIENTE, [EMPRESA]);
    await vende({ produtoId: 1, quantidadeComprada: 3, valorLiquidoItem: 10, valorSt: 1.5, valorVerbaConsumido: -4 });
    await vende({ produtoId: 2, quantidadeComprada: 1, valorLiquidoItem: 20, valorVerbaGerado: 1 });
    await pedidoUtil.atualizarCabecalhoPedidoTemp();

    // The tax counts per piece: 3 × 1.5 = 4.5. The total is 3 × 10 + 1 × 20 + 4.5 = 54.5.
    expect(pedidoUtil.pedidoTemp()).toMatchObject({ valorTotal: 54.5, valorSt: 4.5, quantidadeItens: 2 });
    expect(pedidoUtil.produtosInseridosPedido().map((linha) => linha.id)).toEqual([1, 2]);
    // The budget row holds what the lines generate plus what they consume, the latter being
    // negative: 1 − 4 = −3.
    expect(await verbas.findAll()).toMatchObject([{ empresaId: 1, valorVerba: -3, statusPedido: 2 }]);

    await pedidoUtil.finalizarPedido([{ parcela: '1', dias: 28, valorParcela: 54.5 }]);
    // A refresh after finishing must not open the order again: the row read below still has state
    // 0.
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    const { id } = pedidoUtil.pedidoTemp()!;
    const pedidos = TestBed.inject(PedidoTempRepository);
    expect(await pedidos.findOne(id)).toMatchObject({ statusPedido: 0, clienteId: 5, vendedorId: 57 });

    // `verba_retida` is a table of its own, so its row has to go together with the order, or the
    // budget would stay held for an order that is gone.
    await pedidoUtil.excluir(id);
    expect([await pedidos.findAll(), await verbas.findAll()]).toEqual([[], []]);
  });

  it('leaves no copy behind when the app is closed before its prices are worked out', async () => {
    const { banco, pedidoUtil } = await abre();
    pedidoUtil.novoPedido();
    await pedidoUtil.salvarPedidoTemp(CLIENTE, [EMPRESA]);
    const estados = async () => (await banco.findGeneric('SELECT * FROM pedido_temp')).map((l) => l['statusPedido']);
    let durante: unknown[] = [];
    // The callback runs when the rows of the copy exist but its terms are not settled, which is
    // the moment at which a closed app would leave it. The first order of a fresh database has id
    // 1; other tests count on that, too.
    await pedidoUtil.clonar(1, { id: 5 } as ClienteModel, async ({ partes }) => {
      durante = await estados();
      return { mudancas: {}, partes };
    });
    // Without a state it goes with the next list of orders.
    expect([durante, await estados()]).toEqual([
      [2, null],
      [2, 2],
    ]);
  });

  it('keeps every write when a line, a refresh and a header change meet', async () => {
    const { pedidoUtil, vende } = await abre();
    pedidoUtil.novoPedido();
    await pedidoUtil.salvarPedidoTemp(CLIENTE, [EMPRESA]);
    await vende({ produtoId: 1, quantidadeComprada: 2, valorLiquidoItem: 7 });
    // None of the three waits for the one before it. If one of them wrote back what it had read
    // before another had finished, the note, the operation type or the total of 2 × 7 = 14 would
    // be lost.
    await Promise.all([
      pedidoUtil.atualizarCabecalhoPedidoTemp(),
      pedidoUtil.salvarPedidoTemp({ observacaoPedido: 'Entregar à tarde' }, [{ tipoOperacaoId: 3 }]),
      pedidoUtil.atualizarCabecalhoPedidoTemp(),
    ]);
    const { id } = pedidoUtil.pedidoTemp()!;
    // Opening the order again reads its rows, so the note and the operation type checked below are
    // those stored, not merely those held in the signals.
    await pedidoUtil.abrePedidoSelecionado(id);
    expect(pedidoUtil.pedidoTemp()).toMatchObject({ observacaoPedido: 'Entregar à tarde', valorTotal: 14 });
    // The entry passed above has no `empresaId`. It is laid over the part at the same position,
    // which keeps its company.
    expect(pedidoUtil.pedidosTempMultiempresa()).toMatchObject([{ tipoOperacaoId: 3, valorTotal: 14, empresaId: 1 }]);
  });

  it.each([
    { passo: 'refreshed', grava: (pedidoUtil: PedidoUtil) => pedidoUtil.atualizarCabecalhoPedidoTemp() },
    { passo: 'stored', grava: (pedidoUtil: PedidoUtil) => pedidoUtil.salvarPedidoTemp({ xPed: 'OC 1' }, [EMPRESA]) },
  ])('does not show an order that was closed while it was being $passo', async ({ grava }) => {
    const { pedidoUtil } = await abre();
    pedidoUtil.novoPedido();
    await pedidoUtil.salvarPedidoTemp(CLIENTE, [EMPRESA]);
    const partes = TestBed.inject(PedidoTempMultiempresaRepository);
    const gravadas = await partes.findAllByPedido(1);
    // Opens a new order in the midst of the running step, at its first read of the parts. The rows
    // fetched beforehand are handed back, so the step goes on as usual and has to notice by itself
    // that its order is no longer the one shown.
    vi.spyOn(partes, 'findAllByPedido').mockImplementationOnce(async () => {
      pedidoUtil.novoPedido();
      return gravadas;
    });
    await grava(pedidoUtil);
    // These are the values of the blank order from `novoPedido`; id 1 and client 5 would mean that
    // the late step had overwritten it.
    expect(pedidoUtil.pedidoTemp()).toMatchObject({ id: 0, clienteId: 0 });
    expect(pedidoUtil.pedidosTempMultiempresa()).toEqual([]);
  });

  it('leaves the other orders as they are, whatever becomes of one', async () => {
    const { banco, pedidoUtil, vende } = await abre();
    const faz = async () => {
      pedidoUtil.novoPedido();
      // The second company never gets a line, as `vende` sells to the first part.
      await pedidoUtil.salvarPedidoTemp(CLIENTE, [EMPRESA, { empresaId: 2 }]);
      await vende({ produtoId: 1, quantidadeComprada: 3, valorLiquidoItem: 10, valorVerbaConsumido: -4 });
      await pedidoUtil.atualizarCabecalhoPedidoTemp();
      await pedidoUtil.finalizarPedido([{ parcela: '1', dias: 28, valorParcela: 30 }]);
      return pedidoUtil.pedidoTemp()!.id;
    };
    const tabelas = [
      'pedido_temp',
      'pedido_temp_multiempresa',
      'item_pedido_temp',
      'parcela_pedido_temp',
      'verba_retida',
    ];
    // Reads whole tables without a filter, so a write that reaches beyond its own order shows up
    // in the comparison.
    const linhas = () => Promise.all(tabelas.map((tabela) => banco.findGeneric(`SELECT * FROM ${tabela}`)));
    await faz();
    const antes = await linhas();
    // One order, two company parts, one line, one instalment and one budget row. Without this
    // check, empty tables would pass the comparison at the end as well.
    expect(antes.map(({ length }) => length)).toEqual([1, 2, 1, 1, 1]);
    const outro = await faz();
    // A single entry leaves the second company out, so its part without lines is dropped. That
    // deletion must not touch the parts of the first order either.
    await pedidoUtil.salvarPedidoTemp({}, [{}]);
    await pedidoUtil.excluir(outro);
    expect(await linhas()).toEqual(antes);
  });

  it('adds the expenses of the free zone to the total, and what bonus lines cost to the budget', async () => {
    const { pedidoUtil, vende } = await abre();
    TestBed.inject(ValidaFlagsUtil).define({ utilizaRegraZonaFranca: true });
    pedidoUtil.novoPedido();
    await pedidoUtil.salvarPedidoTemp(CLIENTE, [EMPRESA]);
    await vende({
      produtoId: 1,
      quantidadeComprada: 2,
      valorLiquidoItem: 10,
      despAcessoriasItem: 1.5,
      valorVerbaGerado: 6,
    });
    const [{ id }] = pedidoUtil.pedidosTempMultiempresa();
    await insere('ITEM_PEDIDO_BONIFICACAO_TEMP', {
      pedidoTempId: 1,
      pedidoTempMultiempresaId: id,
      valorVerbaConsumido: -8,
    });
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    // The expenses count once for the line, not per piece: 2 × 10 + 1.5 = 21.5.
    expect(pedidoUtil.pedidoTemp()).toMatchObject({ valorTotal: 21.5 });
    // The line generates 6 and the bonus row consumes 8, which leaves −2.
    expect(await TestBed.inject(VerbaRetidaRepository).findAll()).toMatchObject([{ valorVerba: -2 }]);
  });

  it('opens a finished order before its lines change, so that it cannot leave with its former total', async () => {
    const { pedidoUtil, vende } = await abre();
    const { EM_ANDAMENTO, PEDIDO_NAO_ENVIADO } = EnumStatusAgendamento;
    await abreAgenda({ id: 501, emStatusAgendamento: EM_ANDAMENTO });
    // Reads the visit from its repository at each call, so the checks see the state that is stored
    // at that moment.
    const estado = async () => (await TestBed.inject(AgendaRepository).findByAgendaId(501))?.emStatusAgendamento;
    pedidoUtil.novoPedido();
    await pedidoUtil.salvarPedidoTemp({ ...CLIENTE, agendaId: 501 }, [EMPRESA]);
    await pedidoUtil.finalizarPedido([]);
    expect(await estado()).toBe(PEDIDO_NAO_ENVIADO);
    // Here the app is closed: the totals are not refreshed any more.
    await pedidoUtil.mudaLinhas(() => vende({ produtoId: 1, quantidadeComprada: 1, valorLiquidoItem: 10 }));
    // The total of 0 shows that no refresh has run since the line of 10 was added. The order is
    // open all the same, because `mudaLinhas` writes that state before it lets the lines change.
    expect(await TestBed.inject(PedidoTempRepository).findAll()).toMatchObject([{ statusPedido: 2, valorTotal: 0 }]);
    // Its visit must not end with an order that may lose all its lines now.
    expect(await estado()).toBe(EM_ANDAMENTO);
  });

  it.each([
    { caso: 'on which it is finished', dataEnvioPedido: '', dia: '02/01/2027' },
    { caso: 'with which it may have reached the server', dataEnvioPedido: '31/12/2026 23:59', dia: '31/12/2026' },
  ])('counts for the day $caso', async ({ dataEnvioPedido, dia }) => {
    // The clock reads this variable at each call, so assigning it later moves the time on. Months
    // count from 0: the order begins on 31 December 2026 and is finished on 2 January 2027.
    let agora = new Date(2026, 11, 31, 23, 50);
    // Has to come before `abre`, since a test module cannot be configured any more once something
    // has been injected from it.
    TestBed.configureTestingModule({ providers: [{ provide: Relogio, useValue: { agora: () => new Date(agora) } }] });
    const { pedidoUtil } = await abre();
    pedidoUtil.novoPedido();
    await pedidoUtil.salvarPedidoTemp({ ...CLIENTE, dataEnvioPedido }, [EMPRESA]);
    agora = new Date(2027, 0, 2);
    await pedidoUtil.finalizarPedido([]);
    expect(await TestBed.inject(PedidoTempRepository).findAll()).toMatchObject([{ dataPedido: dia }]);
  });

  it('notes that another window has deleted the order, until the next one opens', async () => {
    const { pedidoUtil } = await abre();
    pedidoUtil.novoPedido();
    await pedidoUtil.salvarPedidoTemp(CLIENTE, [EMPRESA]);
    // Deletes the row behind the utility's back. The signal still holds the order, so only the
    // next step that looks for the row can find out.
    await TestBed.inject(PedidoTempRepository).delete(pedidoUtil.pedidoTemp()!.id);
    await expect(pedidoUtil.atualizarCabecalhoPedidoTemp()).rejects.toThrow('não está mais neste aparelho');
    expect(pedidoUtil.sumiu()).toBe(true);
    pedidoUtil.novoPedido();
    expect(pedidoUtil.sumiu()).toBe(false);
  });

  it('leaves an order alone that another window has sent', async () => {
    const { pedidoUtil, itens, vende } = await abre();
    pedidoUtil.novoPedido();
    await pedidoUtil.salvarPedidoTemp(CLIENTE, [EMPRESA]);
    const pedidos = TestBed.inject(PedidoTempRepository);
    // The answer is the whole row as stored, which makes it the yardstick for both the signal and
    // the table below.
    const enviado = await pedidos.update({ id: 1, statusPedido: 1, retornoPedidoId: 900 });
    // A locked order makes this step return without an error: the note is dropped and the stored
    // row is shown instead.
    await pedidoUtil.salvarPedidoTemp({ observacaoPedido: 'Tarde demais' }, [EMPRESA]);
    expect(pedidoUtil.pedidoTemp()).toEqual(enviado);
    // The refusal comes before the callback is run, which is why the table of lines is still empty
    // at the end.
    const muda = pedidoUtil.mudaLinhas(() => vende({ produtoId: 1, quantidadeComprada: 1, valorLiquidoItem: 10 }));
    await expect(muda).rejects.toThrow('pedido já enviado');
    await expect(pedidoUtil.finalizarPedido([])).rejects.toThrow('já foi enviado');
    // Unlike finishing, this returns silently for a sent order and stores no instalments.
    await pedidoUtil.gravaParcelas([{ parcela: '1' }]);
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    expect([await pedidos.findAll(), await itens.findAll()]).toEqual([[enviado], []]);
    expect(pedidoUtil.pedidoTemp()).toEqual(enviado);
  });

  it.each([
    ['window', () => window.dispatchEvent(new Event('focus'))],
    ['tab', () => document.dispatchEvent(new Event('visibilitychange'))],
  ])('follows another %s to its client once this one is in front again', async (_onde, volta) => {
    const { pedidoUtil } = await abre();
    await insere('CLIENTE', { id: 6, razaoSocial: 'Drogaria Conceição' });
    pedidoUtil.novoPedido();
    await pedidoUtil.salvarPedidoTemp(CLIENTE, [EMPRESA]);
    // `salvarPedidoTemp` does not set the `cliente` signal. Opening the order loads client 5, so
    // there is a former client to be replaced.
    await pedidoUtil.abrePedidoSelecionado(1);
    await TestBed.inject(PedidoTempRepository).update({ id: 1, clienteId: 6, clienteIdStr: '6' });
    volta();
    // The event gives no promise to wait for, so the check is repeated until the reload has come
    // through.
    await espera(() => expect(pedidoUtil.cliente()?.razaoSocial).toBe('Drogaria Conceição'));
    expect(pedidoUtil.pedidoTemp()?.clienteId).toBe(6);
  });

  it('keeps what another window has changed in the company parts', async () => {
    const { banco, pedidoUtil } = await abre();
    pedidoUtil.novoPedido();
    await pedidoUtil.salvarPedidoTemp(CLIENTE, [EMPRESA]);
    // The signals still hold the part without these values. Saving must lay the empty entry over
    // the row as it is now, or the term and the total would be written back to what they were.
    await banco.executeBatch(['UPDATE pedido_temp_multiempresa SET codigoPrazo = 28, valorTotal = 54.5']);
    await pedidoUtil.salvarPedidoTemp({ observacaoPedido: 'Entregar cedo' }, [{}]);
    expect(pedidoUtil.pedidosTempMultiempresa()).toMatchObject([{ codigoPrazo: 28, valorTotal: 54.5 }]);
  });

  it('adds up to the cent', async () => {
    const { pedidoUtil, vende } = await abre();
    pedidoUtil.novoPedido();
    await pedidoUtil.salvarPedidoTemp(CLIENTE, [EMPRESA]);
    // In binary floating point 0.1 + 0.2 gives 0.30000000000000004, and the matcher compares
    // numbers exactly, so the sums pass only when they are rounded.
    for (const valorLiquidoItem of [0.1, 0.2]) {
      await vende({ produtoId: 1, quantidadeComprada: 1, valorLiquidoItem, valorVerbaGerado: valorLiquidoItem });
    }
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    expect(pedidoUtil.pedidoTemp()).toMatchObject({ valorTotal: 0.3, verbaGerada: 0.3 });
    expect(pedidoUtil.pedidosTempMultiempresa()).toMatchObject([{ valorTotal: 0.3 }]);
  });

  it('drops the part of a company that is no longer chosen, unless it has lines', async () => {
    const { pedidoUtil, vende } = await abre();
    pedidoUtil.novoPedido();
    const segunda = { empresaId: 2, tabelaPrecoId: 20 };
    await pedidoUtil.salvarPedidoTemp(CLIENTE, [EMPRESA, segunda]);
    const [, parte] = pedidoUtil.pedidosTempMultiempresa();
    // Entries go by position: the one empty entry keeps the first part unchanged, and the second
    // has none.
    await pedidoUtil.salvarPedidoTemp({}, [{}]);
    expect(pedidoUtil.pedidosTempMultiempresa()).toHaveLength(1);

    await pedidoUtil.salvarPedidoTemp({}, [{}, segunda]);
    const nova = pedidoUtil.pedidosTempMultiempresa()[1];
    // A company that is chosen again gets a new part with a new identifier; the dropped one is not
    // revived.
    expect(nova.pedidoZeltUUID).not.toBe(parte.pedidoZeltUUID);
    await vende({ produtoId: 1, quantidadeComprada: 1, valorLiquidoItem: 1, pedidoTempMultiempresaId: nova.id });
    await pedidoUtil.salvarPedidoTemp({}, [{}]);
    expect(pedidoUtil.pedidosTempMultiempresa()).toHaveLength(2);
  });

  it('leaves no company at the former term of the order, save one that has a term of its own', async () => {
    const { pedidoUtil } = await abre();
    // The header holds the `codigoPrazo` of such a row, whereas a part holds its `id`: term 3 of
    // the order is 31 in a part.
    await insere('prazo', { id: 31, codigoPrazo: 3 }, { id: 32, codigoPrazo: 6 }, { id: 45, codigoPrazo: 8 });
    pedidoUtil.novoPedido();
    // As the order was finished.
    const partes = [
      { ...EMPRESA, codigoPrazo: 31, prazoDescricaoStr: '30 dias' },
      { empresaId: 2, tabelaPrecoId: 20, codigoPrazo: 45, prazoDescricaoStr: '45 dias' },
    ];
    await pedidoUtil.salvarPedidoTemp({ ...CLIENTE, codigoPrazo: 3 }, partes);
    // The first part is at 31, which belongs to the former term 3, so it is cleared. The second is
    // at 45, which belongs to 8, and stays.
    await pedidoUtil.salvarPedidoTemp({ codigoPrazo: 6 }, pedidoUtil.pedidosTempMultiempresa());
    expect(pedidoUtil.pedidosTempMultiempresa()).toMatchObject([
      { codigoPrazo: 0, prazoDescricaoStr: '' },
      { codigoPrazo: 45, prazoDescricaoStr: '45 dias' },
    ]);
    // Where the header takes over what is chosen for the first company, the others keep theirs.
    await pedidoUtil.salvarPedidoTemp({ codigoPrazo: 8 }, [{ codigoPrazo: 45 }, {}]);
    // Both parts are at 45 by now, the very term the header is leaving. The second keeps it
    // nonetheless, because the change comes with a term for the first company.
    await pedidoUtil.salvarPedidoTemp({ codigoPrazo: 3 }, [{ codigoPrazo: 31 }, {}]);
    expect(pedidoUtil.pedidosTempMultiempresa()).toMatchObject([{ codigoPrazo: 31 }, { codigoPrazo: 45 }]);
  });
});
