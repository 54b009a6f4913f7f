/*
 * Tests how finished orders and their sub-orders leave the device, using a test database, a test
 * phone and a test server that keeps accepted bodies by key. Most tests build the same order with
 * fazPedido, so their totals and budgets go back to its rows. A test then plans mishaps in
 * servidor.percalcos, sends, and compares three things: the rows on the device, what the server
 * holds and the messages in celular.avisos. Mishaps are planned by request number, counted from 0
 * across all attempts of a test, so the order of requests matters throughout.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../testes/celular-de-teste';
import { ServidorDePedidos } from '../../../testes/servidor-de-pedidos';
import { Rede } from '../../public/aparelho/rede';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import type { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { LinhasDoDestino } from '../repositories/linhas-do-destino';
import { PedidoInteiro } from '../repositories/pedido-inteiro';
import { SubpedidosRepository } from '../repositories/subpedidos.repository';
import { KitVorlanUtil } from '../util/kit-vorlan.util';
import { PedidoUtil } from '../util/pedido.util';
import type { CorpoDoPedido } from './corpo-do-pedido';
import { EnviarPedidoTemp } from './enviar-pedido-temp';
import { EnvioDePedidos } from './envio-de-pedidos';
import { EnvioDeSubpedidos } from './envio-de-subpedidos';
import { ExcluiPedido } from './exclui-pedido';
import { PedidosNoAparelho } from './pedidos-no-aparelho';
import { RespostasPerdidas } from './respostas-perdidas';

const EMPRESA = { empresaId: 1, tabelaPrecoId: 10 };
/**
 * Spread first into the item rows, so that a row overrides just the zeros it cares about.
 */
const LINHA = { valorSt: 0, valorVerbaGerado: 0, valorVerbaConsumido: 0, ...EMPRESA };

describe('EnvioDePedidos', () => {
  let banco: SQLiteBrivaloProvider;
  let servidor: ServidorDePedidos;
  let celular: CelularDeTeste;
  let pedidoUtil: PedidoUtil;
  let envio: EnvioDePedidos;
  let respostas: RespostasPerdidas;
  let subpedidos: EnvioDeSubpedidos;

  beforeEach(async () => {
    // One test below leaves broken JSON in this storage, which would otherwise reach the tests
    // after it.
    localStorage.clear();
    servidor = new ServidorDePedidos();
    celular = new CelularDeTeste();
    // TestBed accepts no more providers once something has been injected, so this stands before
    // the inject calls.
    TestBed.configureTestingModule({ providers: [celular.provedores, servidor.provedores] });
    banco = await abreBancoDeTeste();
    TestBed.inject(CargaInicialUtil).dadosGerais = {
      contaId: 12,
      vendedorEscolhido: { vendedorId: 57 },
      usuarioVendedores: [{ vendedorId: 57 }],
    } as DadosGerais;
    await insere('CLIENTE', { id: 5, razaoSocial: 'Farmácia São João' });
    pedidoUtil = TestBed.inject(PedidoUtil);
    envio = TestBed.inject(EnvioDePedidos);
    respostas = TestBed.inject(RespostasPerdidas);
    subpedidos = TestBed.inject(EnvioDeSubpedidos);
  });

  /** A finished order that holds back 4 of the budget and has a bonus and a kit. */
  async function fazPedido(): Promise<number> {
    pedidoUtil.novoPedido();
    await pedidoUtil.salvarPedidoTemp({ clienteId: 5, clienteIdStr: '5', ...EMPRESA }, [EMPRESA]);
    const { id } = pedidoUtil.pedidoTemp()!;
    const [parte] = pedidoUtil.pedidosTempMultiempresa();
    const linha = { ...LINHA, pedidoTempId: id, pedidoTempMultiempresaId: parte.id };
    // 3 × (10 + 1.5) = 34.5, as valorSt counts for each unit. The -4 is the budget that verbas()
    // finds later.
    await insere('item_pedido_temp', {
      ...linha,
      produtoId: 101,
      quantidadeComprada: 3,
      valorLiquidoItem: 10,
      valorSt: 1.5,
      valorVerbaConsumido: -4,
    });
    // 2 × (1 + 0.25) = 2.5. This is the total of the bonus's own request and is not part of the
    // order's 84.5.
    await insere('ITEM_PEDIDO_BONIFICACAO_TEMP', {
      ...linha,
      produtoId: 102,
      quantidadeComprada: 2,
      valorLiquidoItem: 1,
      valorSt: 0.25,
    });
    await insere('KIT_PEDIDO_TEMP', { pedidoTempId: id, cod_cond: 'K1', valorTotalBruto: 50, codigoPrazo: 28 });
    // 5 × 10 = 50, the same as the kit's valorTotalBruto above.
    await insere('ITEM_KIT_PEDIDO_TEMP', {
      pedidoTempId: id,
      cod_cond: 'K1',
      produtoId: 103,
      quantidadeComprada: 5,
      valorLiquidoItem: 10,
      valorSt: 0,
    });
    // The gift has no price and so leaves the kit at 50.
    await insere('brinde_item_kit_pedido_temp', {
      pedidoTempId: id,
      cod_cond: 'K1',
      produtoId: 104,
      quantidadeBrinde: 1,
    });
    // The rows above went straight into the tables, so the header has to be worked out again
    // before the order is finished.
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    // 34.5 for the order's own item and 50 for the kit make 84.5. Finishing sets status 0; in
    // these tests 2 is an open order and 1 a sent one.
    await pedidoUtil.finalizarPedido([{ parcela: '1', dias: 28, valorParcela: 84.5 }]);
    return id;
  }

  // Gives undefined once the row is gone, which is how the tests recognise a deleted order.
  const pedido = async (id: number) => (await banco.findGeneric(`SELECT * FROM pedido_temp WHERE id = ${id}`))[0];
  // Not limited to one order: with two orders made, two rows come back.
  const verbas = () => banco.findGeneric('SELECT valorVerba, statusPedido, retornoPedidoId FROM verba_retida');
  // The kinds of sub-order still to be sent, over all orders on the device.
  const devidos = async () => (await TestBed.inject(SubpedidosRepository).porEnviar()).map((s) => s.tipoEnvio);

  it('sends the order and what hangs on it, each under its own key and with its own totals', async () => {
    // Stays behind unsent, to show that sending one order leaves another alone.
    const outro = await fazPedido();
    const id = await fazPedido();
    // pedidoUtil holds the order made last, so this is the key of the second one.
    const uuid = pedidoUtil.pedidosTempMultiempresa()[0].pedidoZeltUUID;
    await envio.montarPedidoParaEnvio(id);

    // A Map keeps the order of insertion, so this also checks that the order goes first, then the
    // bonus, then the kit.
    expect([...servidor.guardados].map(([chave, { corpo }]) => [chave, corpo.valorTotal])).toEqual([
      [uuid, 34.5],
      [`${uuid}-BONIFICACAO-1`, 2.5],
      [`${uuid}-KIT-K1`, 50],
    ]);
    // toMatchObject wants arrays of equal length: the single item proves that bonus and kit lines
    // are not repeated in the order's body.
    expect(servidor.guardados.get(uuid)!.corpo).toMatchObject({
      id,
      clienteRazaoSocialStr: 'Farmácia São João',
      tipoEnvio: 'PEDIDO',
      parcelas: [{ parcela: '1', dias: 28, vencimentoParcela: null, valorParcela: 84.5 }],
      itemPedidoDTOs: [{ produtoId: 101, quantidadeComprada: 3, valorVerbaConsumido: -4 }],
    });
    // The kit names its order by uuidPrincipal, and its gift travels as one more item, marked with
    // brinde.
    expect(servidor.guardados.get(`${uuid}-KIT-K1`)!.corpo).toMatchObject({
      clienteId: 5,
      uuidPrincipal: uuid,
      codigoPrazo: 28,
      itemPedidoDTOs: [{ produtoId: 103 }, { produtoId: 104, quantidadeBonificada: 1, brinde: true }],
    });
    expect(await pedido(id)).toMatchObject({ statusPedido: 1, retornoPedidoId: 900, mensagemDeErro: '' });
    // The first row belongs to the order left behind. Sending gives the second the server's status
    // 17 and its number.
    expect(await verbas()).toEqual([
      { valorVerba: -4, statusPedido: 2, retornoPedidoId: null },
      { valorVerba: -4, statusPedido: 17, retornoPedidoId: 900 },
    ]);
    expect(await devidos()).toEqual([]);
    expect(await pedido(outro)).toMatchObject({ statusPedido: 0, retornoPedidoId: null });
  });

  const enviado = { statusPedido: 1, retornoPedidoId: 900 };
  // One entry for each key, so a request repeated under its key does not show up twice.
  const corpos = () => [...servidor.guardados.values()].map(({ corpo }) => corpo.tipoEnvio);

  // Six cases. With 'cai' the request does not reach the server; with 'perde' it does, but its
  // answer is lost. Request 0 is the order, 1 the bonus and 2 the kit.
  it.each((['cai', 'perde'] as const).flatMap((percalco) => [0, 1, 2].map((chamada) => ({ percalco, chamada }))))(
    'counts everything once when request $chamada breaks off ($percalco)',
    async ({ percalco, chamada }) => {
      const id = await fazPedido();
      servidor.percalcos = { [chamada]: percalco };
      const primeira = envio.montarPedidoParaEnvio(id);
      if (chamada === 0) {
        // When the order itself breaks off, the whole call fails and the order stays finished and
        // unsent, ready for the second call below.
        await expect(primeira).rejects.toThrow('Sem conexão');
        expect(await pedido(id)).toMatchObject({ statusPedido: 0, mensagemDeErro: 'Sem conexão com o servidor.' });
        expect(await verbas()).toMatchObject([{ valorVerba: -4, retornoPedidoId: null }]);
        await envio.montarPedidoParaEnvio(id);
      } else {
        // A sub-order that breaks off does not make the call fail, because the order has already
        // been accepted.
        await primeira;
        expect(await pedido(id)).toMatchObject(enviado);
        // A lost connection also holds back what comes after it: request 1 leaves bonus and kit
        // due, request 2 only the kit.
        expect(await devidos()).toEqual(['BONIFICACAO', 'KIT'].slice(chamada - 1));
        expect(celular.avisos.at(-1)).toContain(`#${id}`);
        await subpedidos.envia();
      }
      expect(await pedido(id)).toMatchObject(enviado);
      expect(await verbas()).toEqual([{ valorVerba: -4, statusPedido: 17, retornoPedidoId: 900 }]);
      // Whichever request broke off, nothing is due at the end and the server has each of the
      // three once.
      expect([await devidos(), corpos()]).toEqual([[], ['PEDIDO', 'BONIFICACAO', 'KIT']]);

      await pedidoUtil.excluir(id);
      expect(await pedido(id)).toBeUndefined();
      // The budget outlives the deleted order, since the server has already counted the order.
      expect(await verbas()).toMatchObject([{ valorVerba: -4, statusPedido: 17 }]);
    },
  );

  it('sends no due date that has passed, unless the order may have arrived with it', async () => {
    const id = await fazPedido();
    await banco.executeSql("UPDATE parcela_pedido_temp SET vencimentoParcela = '01/02/2020'");
    // Thrown while the order is being prepared, before the attempt is noted: dataEnvioPedido stays
    // empty and the server receives nothing.
    await expect(envio.montarPedidoParaEnvio(id)).rejects.toThrow('venceu em 01/02/2020');
    expect([await pedido(id), corpos()]).toMatchObject([{ statusPedido: 0, dataEnvioPedido: '' }, []]);
    // With an earlier attempt on record the same instalment no longer stops the order.
    await banco.executeSql("UPDATE pedido_temp SET dataEnvioPedido = '30/01/2020 10:00:00'");
    await envio.montarPedidoParaEnvio(id);
    expect(await pedido(id)).toMatchObject(enviado);
  });

  it('is not held up by a damaged note about earlier sends', async () => {
    // A lone brace is not valid JSON, so whoever parses this entry meets an error.
    localStorage.setItem('config', '{');
    const id = await fazPedido();
    await envio.montarPedidoParaEnvio(id);
    expect(await pedido(id)).toMatchObject(enviado);
  });

  it('goes again when the app was closed before the answer was written down', async () => {
    const id = await fazPedido();
    // Fails the first call only. By then the server has accepted the order, but the device has not
    // recorded it; the second attempt runs the real method.
    vi.spyOn(TestBed.inject(PedidoInteiro), 'marcarEnviado').mockRejectedValueOnce(new Error('fechou'));
    await expect(envio.montarPedidoParaEnvio(id)).rejects.toThrow('fechou');
    expect(await pedido(id)).toMatchObject({ statusPedido: 0, retornoPedidoId: null });
    await envio.montarPedidoParaEnvio(id);
    expect(await pedido(id)).toMatchObject(enviado);
    // The second attempt used the same keys, so the order is still there once.
    expect(corpos()).toEqual(['PEDIDO', 'BONIFICACAO', 'KIT']);
  });

  it('is one send when it is tapped twice, and none for an order that is not finished', async () => {
    const id = await fazPedido();
    // The second call finds the first one's promise in emCurso and gets that same promise back.
    // Three requests are one order, one bonus and one kit.
    await Promise.all([envio.montarPedidoParaEnvio(id), envio.montarPedidoParaEnvio(id)]);
    expect(servidor.pedidos).toHaveLength(3);
    // The send is over and gone from emCurso, so this refusal comes from the status of the order.
    await expect(envio.montarPedidoParaEnvio(id)).rejects.toThrow('já foi enviado');
    await banco.executeSql('UPDATE pedido_temp SET statusPedido = 2');
    await expect(envio.montarPedidoParaEnvio(id)).rejects.toThrow('em aberto');
    // Both refusals came before any request was made.
    expect(servidor.pedidos).toHaveLength(3);
  });

  it('keeps a refused order and its budget: no earlier try can have arrived either', async () => {
    const id = await fazPedido();
    // The first attempt falls before arriving and the second is judged. A 422 with an explanation
    // means that the server does not have the order, so the noted date is cleared as well.
    servidor.percalcos = { 0: 'cai', 1: { status: 422, mensagem: 'O cliente está bloqueado para pedidos.' } };
    expect(await envio.enviarPedidoTempPronto(id)).toBe(false);
    expect(await envio.enviarPedidoTempPronto(id)).toBe(false);
    // The message on screen ends in an exclamation mark, while the row keeps the server's full
    // stop.
    expect(celular.avisos.join()).toContain('O cliente está bloqueado para pedidos!');
    expect(await pedido(id)).toMatchObject({
      statusPedido: 0,
      dataEnvioPedido: '',
      mensagemDeErro: 'O cliente está bloqueado para pedidos.',
    });
    expect(await verbas()).toMatchObject([{ valorVerba: -4, retornoPedidoId: null }]);
    // No mishap is planned for request 2, so the kept order goes through unchanged.
    expect(await envio.enviarPedidoTempPronto(id)).toBe(true);
  });

  it('tells a refused sub-order, which holds back neither its order nor the other sub-orders', async () => {
    const id = await fazPedido();
    // Request 1 is the bonus. Unlike a lost connection, a refusal does not stop the kit after it.
    servidor.percalcos = { 1: { status: 422, mensagem: 'O produto 102 não está mais à venda.' } };
    await envio.montarPedidoParaEnvio(id);
    expect(await pedido(id)).toMatchObject(enviado);
    expect(celular.avisos.at(-1)).toContain(`Erro ao enviar o Pedido Bonificação #${id}`);
    expect(await devidos()).toEqual(['BONIFICACAO']);
    // The message names what the server still lacks, so that the bonus is not forgotten with its
    // order.
    await TestBed.inject(ExcluiPedido).exclui(id);
    expect(celular.avisos.at(-1)).toContain('Falta enviar: <b>Bonificação</b>');
    // The next order to leave takes it along.
    await envio.montarPedidoParaEnvio(await fazPedido());
    expect(await devidos()).toEqual([]);
  });

  it('says that changes after a lost answer did not go', async () => {
    const id = await fazPedido();
    servidor.percalcos = { 0: 'perde' };
    await expect(envio.montarPedidoParaEnvio(id)).rejects.toThrow('Sem conexão');
    // The server already holds 3 units under this key; the 9 exist on the device alone.
    await banco.executeSql('UPDATE item_pedido_temp SET quantidadeComprada = 9');
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    await pedidoUtil.finalizarPedido([]);

    await envio.montarPedidoParaEnvio(id);
    expect(celular.avisos[0]).toContain('Se você mudou algo depois, isso não foi enviado!');
    // The card goes on showing the change.
    const mensagemDeErro = expect.stringContaining('isso não foi enviado') as string;
    expect(await pedido(id)).toMatchObject({ ...enviado, mensagemDeErro });
    expect(await verbas()).toMatchObject([{ statusPedido: 17, retornoPedidoId: 900 }]);
    // The repeated send did not replace the first body: 3 units, not 9.
    expect([...servidor.guardados.values()][0].corpo.itemPedidoDTOs[0].quantidadeComprada).toBe(3);
  });

  it('says the same of an order that was opened again while it was on its way', async () => {
    const id = await fazPedido();
    const enviarPedidoTemp = TestBed.inject(EnviarPedidoTemp);
    // Bound before the spy is set, because reading the method afterwards would give the spy
    // itself.
    const envioPedido = enviarPedidoTemp.envioPedido.bind(enviarPedidoTemp);
    vi.spyOn(enviarPedidoTemp, 'envioPedido').mockImplementationOnce(async (...corpo) => {
      // Changes no line, yet opens the order again. It happens after the body was read and before
      // the server answers.
      await pedidoUtil.mudaLinhas(async () => undefined);
      return envioPedido(...corpo);
    });
    await envio.montarPedidoParaEnvio(id);
    expect(celular.avisos[1]).toContain('Se você mudou algo depois, isso não foi enviado!');
    expect(await pedido(id)).toMatchObject(enviado);
  });

  it('finds out about an order that was opened again after a lost answer, and about no other', async () => {
    // Three orders: one that arrived without its answer being seen, one noted as tried that the
    // server does not know, and one that was not tried at all.
    const perdido = await fazPedido();
    servidor.percalcos = { 0: 'perde' };
    await expect(envio.montarPedidoParaEnvio(perdido)).rejects.toThrow('Sem conexão');
    await pedidoUtil.mudaLinhas(async () => undefined);
    const nuncaChegou = await fazPedido();
    // Notes an attempt without making a request, so the server has no such key.
    await banco.executeSql(`UPDATE pedido_temp SET statusPedido = 2, dataEnvioPedido = 'x' WHERE id = ${nuncaChegou}`);
    const finalizado = await fazPedido();

    await respostas.atualizarStatusPedidos();
    expect(await pedido(perdido)).toMatchObject(enviado);
    expect(celular.avisos[1]).toContain(`#${perdido}</text> já tinha chegado`);
    // Finding the lost order also got its bonus and kit sent.
    expect(await devidos()).toEqual([]);
    // A noted attempt alone proves nothing: unknown to the server, the order stays open.
    expect(await pedido(nuncaChegou)).toMatchObject({ statusPedido: 2, retornoPedidoId: null });
    expect(await pedido(finalizado)).toMatchObject({ statusPedido: 0, retornoPedidoId: null });
  });

  it('finds out that another device has sent the order of the same quotation, and sends nothing by itself', async () => {
    const [conhecido, comBonus, comCliente] = [await fazPedido(), await fazPedido(), await fazPedido()];
    // Only comBonus keeps its bonus and kit; the other two are left with the order alone.
    await TestBed.inject(SubpedidosRepository).excluir('KIT', [conhecido, comCliente]);
    await TestBed.inject(SubpedidosRepository).excluir('BONIFICACAO', [conhecido, comCliente]);
    await banco.executeSql('UPDATE pedido_temp SET cotacao = 2');
    const partes = await banco.findGeneric<{ pedidoZeltUUID: string }>('SELECT * FROM pedido_temp_multiempresa');
    const resposta = { id: 900, statusPedido: 17 };
    // The server now knows the keys of conhecido and comBonus, though this device sent neither. It
    // does not know comCliente.
    for (const { pedidoZeltUUID } of partes.slice(0, 2)) {
      servidor.guardados.set(pedidoZeltUUID, { conteudo: '', resposta, corpo: {} as CorpoDoPedido });
    }
    celular.avisos.length = 0;
    await respostas.atualizarStatusPedidos();
    // The second round must not repeat the notice, hence the single message expected below.
    await respostas.atualizarStatusPedidos();
    expect(celular.avisos).toEqual([expect.stringContaining(`#${conhecido}</text> já foi enviado por outro aparelho`)]);
    const dia = expect.stringMatching(/^\d\d\/\d\d\/\d{4}/) as string;
    expect(await pedido(conhecido)).toMatchObject({ statusPedido: 1, retornoPedidoId: 900, dataEnvioPedido: dia });
    expect(await verbas()).toMatchObject([
      { retornoPedidoId: 900 },
      { retornoPedidoId: null },
      { retornoPedidoId: null },
    ]);
    // comBonus is not marked as sent although the server has its key: its bonus and kit are still
    // here. comCliente simply has not left.
    for (const id of [comBonus, comCliente]) expect(await pedido(id)).toMatchObject({ statusPedido: 0 });
    expect(await pedido(comBonus)).toMatchObject({
      mensagemDeErro: expect.stringContaining('Outro aparelho já enviou os itens') as string,
    });
    // Still just the two entries put in by hand, so checking has sent nothing.
    expect(servidor.guardados.size).toBe(2);
    // Whoever deletes it must not take it for cancelled.
    for (const id of [comBonus, comCliente]) await TestBed.inject(ExcluiPedido).exclui(id);
    expect(celular.avisos.slice(1)).toEqual([
      expect.stringContaining('Excluir aqui não os cancela'),
      expect.stringContaining('ainda não saiu deste aparelho'),
    ]);
  });

  it('deletes an order only at the word of the seller, and none that the server has', async () => {
    const exclui = (id: number) => TestBed.inject(ExcluiPedido).exclui(id);
    const [perdido, caido] = [await fazPedido(), await fazPedido()];
    // No button press is planned yet, so the deletion is not confirmed and the order stays.
    expect(await exclui(perdido)).toBe(false);
    // Request 0 sends perdido, which arrives unanswered; 1 sends caido, which does not arrive; 2
    // is the question to the server when perdido is to be deleted.
    servidor.percalcos = { 0: 'perde', 1: 'cai', 2: 'cai' };
    for (const id of [perdido, caido]) await expect(envio.montarPedidoParaEnvio(id)).rejects.toThrow('Sem conexão');
    celular.toques = ['Excluir'];
    // As long as the server cannot be asked, an order that may have arrived is not deleted.
    await expect(exclui(perdido)).rejects.toThrow('pode ter chegado ao servidor');
    expect(await pedido(perdido)).toMatchObject({ statusPedido: 0 });
    // Now the server answers. It has perdido, which is kept and marked as sent; it does not know
    // caido, which may go.
    expect([await exclui(perdido), await exclui(caido)]).toEqual([false, true]);
    expect(await pedido(perdido)).toMatchObject(enviado);
    expect(await pedido(caido)).toBeUndefined();
  });

  it.each([401, 403, 429])('a refusal %i says nothing about an earlier send whose answer got lost', async (status) => {
    const id = await fazPedido();
    servidor.percalcos = { 0: 'perde', 1: { status, mensagem: 'Não agora.' } };
    await expect(envio.montarPedidoParaEnvio(id)).rejects.toThrow('Sem conexão');
    // These statuses do not judge the order, so the date of the first attempt is put back. Without
    // it the order would look as if it had not been tried.
    await expect(envio.montarPedidoParaEnvio(id)).rejects.toThrow('Não agora.');
    celular.toques = ['Excluir'];
    // Because that date remains, deleting asks the server first and finds the order there.
    expect(await TestBed.inject(ExcluiPedido).exclui(id)).toBe(false);
    expect(celular.avisos.join()).not.toContain('ainda não foi enviado');
    expect(await pedido(id)).toMatchObject(enviado);
  });

  it('follows the kits: without one the order is open again and costs less', async () => {
    const id = await fazPedido();
    // Not awaited yet, so that deletandoKit can be seen while the deletion runs.
    const deleta = TestBed.inject(KitVorlanUtil).deletarKitPedido('K1', id);
    expect(TestBed.inject(KitVorlanUtil).deletandoKit()).toBe(true);
    await deleta;
    expect(TestBed.inject(KitVorlanUtil).deletandoKit()).toBe(false);
    // 84.5 less the kit's 50 leaves 34.5.
    expect(await pedido(id)).toMatchObject({ statusPedido: 2, valorTotal: 34.5 });
  });

  it('names the stock location that the server has left out, and keeps its order', async () => {
    const id = await fazPedido();
    const local = { pedidoTempId: id, statusPedido: 2, retornoPedidoId: 0 };
    await insere(
      'pedido_n_empresa_temp',
      { ...local, id: 1, nomeLocal: 'CURITIBA' },
      { ...local, id: 2, nomeLocal: 'LONDRINA' },
    );
    const enviarPedidoTemp = TestBed.inject(EnviarPedidoTemp);
    // The answer lists location 1 only. Location 2 counts as not accepted because it is absent,
    // not because of an error, and the order still succeeds.
    const aceite = { id: 900, statusPedido: 17, pedidosNEmpresas: [{ id: 1, retornoPedidoId: 900 }] };
    vi.spyOn(enviarPedidoTemp, 'envioPedido').mockResolvedValueOnce(aceite);
    expect(await envio.enviarPedidoTempPronto(id)).toBe(true);
    expect(celular.avisos.at(-1)).toContain('Não aceito: <b>LONDRINA</b>');
    expect(await TestBed.inject(SubpedidosRepository).faltaEnviar(id)).toMatchObject([{ nomeLocal: 'LONDRINA' }]);
    await TestBed.inject(ExcluiPedido).exclui(id);
    // A location left out is not told as something still to be sent, since no later send takes it
    // along.
    expect(celular.avisos.at(-1)).toContain('O servidor não aceitou: <b>LONDRINA</b>');
    expect(celular.avisos.at(-1)).not.toContain('Falta enviar');
  });

  it('asks an unfinished order to be finished, with or without a connection', async () => {
    const id = await fazPedido();
    await pedidoUtil.mudaLinhas(async () => undefined);
    // The status is checked before the connection, so the seller is asked to finish the order and
    // hears nothing about being offline.
    vi.spyOn(TestBed.inject(Rede), 'confere').mockResolvedValue(false);
    expect(await envio.enviarPedidoTempPronto(id)).toBe(false);
    expect(celular.avisos.at(-1)).toContain('Finalize o pedido para enviar.');
  });

  it('does not undo the send when the order is still open on screen', async () => {
    const id = await fazPedido();
    await envio.montarPedidoParaEnvio(id);
    // pedidoUtil still holds the order in memory. Neither this save nor the new header may touch
    // the sent row.
    await pedidoUtil.salvarPedidoTemp({ observacaoPedido: 'tarde demais' }, pedidoUtil.pedidosTempMultiempresa());
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    expect(await pedido(id)).toMatchObject({ ...enviado, observacaoPedido: '' });
  });

  it('gives up what the server refuses of an order, but nothing that it has', async () => {
    const id = await fazPedido();
    await pedidoUtil.abrePedidoSelecionado(id);
    // 4 × 10 = 40, which stays out of the order's total: 84.5 is expected below, not 124.5.
    const oferta = { ...LINHA, pedidoTempId: id, produtoId: 105, quantidadeComprada: 4, valorLiquidoItem: 10 };
    await TestBed.inject(LinhasDoDestino).grava('superOferta', [oferta], pedidoUtil.pedidoTemp()!);
    // With the -4 of the order's item this makes the -7 that is held back.
    await banco.executeSql('UPDATE ITEM_PEDIDO_BONIFICACAO_TEMP SET valorVerbaConsumido = -3');
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    const recusa = { status: 422, mensagem: 'O produto acabou.' };
    // Request 0, the order, goes through. Bonus and kit are refused, the super offer arrives
    // without an answer, and request 4 is the first attempt to give up the bonus.
    servidor.percalcos = { 1: recusa, 2: recusa, 3: 'perde', 4: 'cai' };
    await envio.montarPedidoParaEnvio(id);
    expect(await pedido(id)).toMatchObject({ ...enviado, valorTotal: 84.5 });
    expect(await verbas()).toMatchObject([{ valorVerba: -7 }]);

    const [daBonificacao, doKit, daOferta] = await TestBed.inject(SubpedidosRepository).porEnviar(id);
    // The connection falls here, so nothing is given up and all three stay due.
    await expect(subpedidos.desiste(daBonificacao)).rejects.toThrow();
    expect(await devidos()).toEqual(['BONIFICACAO', 'KIT', 'SUPER_OFERTA']);
    expect(await subpedidos.desiste(daBonificacao)).toBe(true);
    expect(await subpedidos.desiste(doKit)).toBe(true);
    // False because the server has the super offer after all; it is no longer due, but it is kept.
    expect(await subpedidos.desiste(daOferta)).toBe(false);
    expect(await devidos()).toEqual([]);
    // Neither the kit's price nor the budget of the bonus is left in the order, which is as it was sent otherwise.
    expect(await pedido(id)).toMatchObject({ ...enviado, valorTotal: 34.5 });
    // -7 without the bonus's -3 is -4 again.
    expect(await verbas()).toEqual([{ valorVerba: -4, statusPedido: 17, retornoPedidoId: 900 }]);
    expect(await banco.findGeneric('SELECT retornoPedidoId FROM pedido_super_oferta_temp')).toHaveLength(1);
  });

  it('misses nothing of an order while its sending goes on', async () => {
    const id = await fazPedido();
    const envia = envio.montarPedidoParaEnvio(id);
    // Waits for the running send. Read at once, bonus and kit could look missing although they are
    // on their way.
    expect(await envio.faltaDoEnviado(id)).toEqual({ locais: [], subpedidos: [] });
    await envia;
  });

  it('sends a super offer alone and an exchange, completes them after a lost answer, and clones neither', async () => {
    pedidoUtil.novoPedido();
    const FILIAL = { empresaId: 2, tabelaPrecoId: 10 };
    await pedidoUtil.salvarPedidoTemp({ clienteId: 5, clienteIdStr: '5', ...EMPRESA }, [EMPRESA, FILIAL]);
    const aberto = pedidoUtil.pedidoTemp()!;
    const { id } = aberto;
    const linhas = TestBed.inject(LinhasDoDestino);
    // The first company gets 4 of product 105, worth 40, and the second 5 of product 106, worth
    // 50: the super offer comes to 90.
    for (const [i, parte] of pedidoUtil.pedidosTempMultiempresa().entries()) {
      const { id: pedidoTempMultiempresaId, empresaId } = parte;
      const linha = { ...LINHA, pedidoTempId: id, pedidoTempMultiempresaId, empresaId, valorLiquidoItem: 10 };
      const daOferta = { ...linha, produtoId: 105 + i, quantidadeComprada: 4 + i, tabelaPrecoId: 801 };
      await linhas.grava('superOferta', [daOferta], aberto);
      // Only the first company has an exchange, one unit at 10.
      if (!i) {
        const troca = { ...linha, produtoId: 107, quantidadeComprada: 1, codigoMotivoTroca: '02' };
        await linhas.grava('troca', [troca], aberto);
      }
    }
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    await pedidoUtil.finalizarPedido([]);
    await TestBed.inject(PedidosNoAparelho).recuperandoPedidosNaoEnviado();
    expect(TestBed.inject(PedidosNoAparelho).pedidosProntos()).toMatchObject([{ id, valorSuperOferta: 90 }]);

    // Request 1 is the super offer and leaves the exchange waiting. The next round repeats the
    // offer as request 2 and loses the answer to the exchange, request 3; the last round repeats
    // that.
    servidor.percalcos = { 1: 'perde', 3: 'perde' };
    await envio.montarPedidoParaEnvio(id);
    expect([await pedido(id), await devidos()]).toMatchObject([enviado, ['SUPER_OFERTA', 'TROCA']]);
    await subpedidos.envia();
    expect(await devidos()).toEqual(['TROCA']);
    await subpedidos.envia();
    expect(await devidos()).toEqual([]);
    const guardados = [...servidor.guardados.values()].map(({ corpo }) => corpo);
    const resumo = guardados.map(({ tipoEnvio, valorTotal, itemPedidoDTOs }) => [
      tipoEnvio,
      valorTotal,
      itemPedidoDTOs.map(({ produtoId, codigoMotivoTroca }) => codigoMotivoTroca ?? produtoId),
    ]);
    // The order goes first even with no items and a total of 0. The repeated sub-orders appear
    // once each.
    expect(resumo).toEqual([
      ['PEDIDO', 0, []],
      ['SUPER_OFERTA', 90, [105, 106]],
      ['TROCA', 10, ['02']],
    ]);
    // One super offer covers both companies, with 40 and 50 kept apart.
    expect(guardados[1].pedidosTempMultiempresa.map(({ valorTotal }) => valorTotal)).toEqual([40, 50]);

    const tabelas = ['pedido_super_oferta_temp', 'item_pedido_super_oferta_temp', 'item_troca_pedido_temp'];
    const contam = () =>
      Promise.all(tabelas.map(async (tabela) => (await banco.findGeneric(`SELECT id FROM ${tabela}`)).length));
    await TestBed.inject(PedidoInteiro).clonar(id);
    // The tables are counted whole, so these numbers would rise if the clone had taken the offer
    // or the exchange along.
    expect(await contam()).toEqual([1, 2, 1]);
    await pedidoUtil.excluir(id);
    // Deleting the original takes its offer and exchange rows with it, leaving none behind.
    expect(await contam()).toEqual([0, 0, 0]);
  });
});
