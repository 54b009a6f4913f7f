/*
 * Checks which payment terms a super offer gets, against a test database in which two price tables
 * ask for different minimums. `abre` fills the tables, saves an order and returns helpers bound to
 * it. Each test then writes lines through `grava`, which moves the total, and reads the result
 * through `oferecidos` or, for the stored row, `cabecalho`. Every unit comes to 10 (9 net plus 1
 * of ST), so quantities turn straight into totals: 4 units are 40, 10 units are 100.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../testes/celular-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { LinhasDoDestino } from '../repositories/linhas-do-destino';
import { PedidoUtil } from './pedido.util';
import { PrazosDaSuperOferta } from './prazos-da-super-oferta';

const MES = { id: 801, empresaId: 1, descricao: 'MÊS' };
const FIM = { id: 802, empresaId: 1, descricao: 'FIM DE ANO' };

/** An order with one line of 40.00 of each of two super-offer tables. */
async function abre() {
  // Has to come before the first `inject`, because TestBed takes no further providers once it has
  // created something.
  TestBed.configureTestingModule({ providers: [new CelularDeTeste().provedores] });
  const banco = await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
  // Table 801 exists for two companies under the same id. A lookup that left the company out could
  // find the minimum of 5 instead of 50.
  await insere(
    'TABELA_PRECO_SO',
    { ...MES, valorMinimoPedido: 50, valorMinimoParcela: 50 },
    { ...MES, empresaId: 2, valorMinimoPedido: 5, valorMinimoParcela: 5 },
    { ...FIM, valorMinimoPedido: 30, valorMinimoParcela: 30 },
  );
  const prazo = { quantidadeDias: 28, quantidadeParcela: 1, empresaId: 1 };
  await insere(
    'prazo',
    { ...prazo, id: 1, tabelaPrecoId: MES.id, codigoPrazo: 3, descricao: '28 DIAS' },
    { ...prazo, id: 2, tabelaPrecoId: MES.id, codigoPrazo: 4, descricao: '28/42 DIAS', quantidadeParcela: 2 },
    { ...prazo, id: 3, tabelaPrecoId: MES.id, codigoPrazo: 3, descricao: '30 DIAS', empresaId: 2 },
    { ...prazo, id: 4, tabelaPrecoId: FIM.id, codigoPrazo: 9, descricao: '60 DIAS' },
  );
  const pedidoUtil = TestBed.inject(PedidoUtil);
  pedidoUtil.novoPedido();
  // The order has a price table of its own, 10, and term 3. Neither may show up as the table or
  // the chosen term of the super offer.
  const empresa = { empresaId: 1, tabelaPrecoId: 10 };
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5, clienteIdStr: '5', codigoPrazo: 3, ...empresa }, [empresa]);
  const pedido = pedidoUtil.pedidoTemp()!;
  const linhas = TestBed.inject(LinhasDoDestino);
  const grava = (tabela: typeof MES, produtoId: number, quantidadeComprada: number, id?: number) => {
    const preco = { tabelaPrecoId: tabela.id, tabelaPrecoNomeStr: tabela.descricao, valorLiquidoItem: 9, valorSt: 1 };
    const linha = { id, pedidoTempId: pedido.id, empresaId: 1, produtoId, quantidadeComprada, ...preco };
    return linhas.grava('superOferta', [linha], pedido);
  };
  const cabecalho = async () => (await banco.findGeneric('SELECT * FROM pedido_super_oferta_temp'))[0];
  const prazos = TestBed.inject(PrazosDaSuperOferta);
  const oferecidos = async () => {
    const { prazos: lista, tabelas, codigoPrazo } = await prazos.carrega(pedido.id);
    const minimos = tabelas.map(({ valorTotal, minimo }) => [valorTotal, minimo]);
    return { codigos: lista.map((prazo) => prazo.codigoPrazo), minimos, codigoPrazo };
  };
  return { banco, pedido, pedidoUtil, linhas, grava, cabecalho, prazos, oferecidos };
}

it('offers the terms that the super offer reaches, and forgets a choice that it no longer does', async () => {
  const { pedido, grava, cabecalho, prazos, oferecidos } = await abre();
  expect(await oferecidos()).toEqual({ codigos: [], minimos: [], codigoPrazo: undefined });
  await grava(MES, 1, 4);
  // 40 stays below the minimum order of 50, so no term is offered, yet the table is listed with
  // what it still asks for.
  expect(await oferecidos()).toEqual({ codigos: [], minimos: [[40, 50]], codigoPrazo: undefined });
  await grava(MES, 2, 6);
  expect(await oferecidos()).toEqual({ codigos: [3, 4], minimos: [[100, 50]], codigoPrazo: undefined });

  const { prazos: lista } = await prazos.carrega(pedido.id);
  await prazos.escolhe(pedido.id, lista[1]);
  // What is stored is the term's code, 4, and not the id of its row, which is 2.
  expect(await cabecalho()).toMatchObject({
    codigoPrazo: 4,
    codigoPrazoStr: '4',
    prazoDescricaoStr: '28/42 DIAS',
    prazoQuantidadeDiasStr: '28',
  });
  expect(await oferecidos()).toMatchObject({ codigoPrazo: 4 });
  // Passing id 2 rewrites the second line with 5 units instead of adding a third. The total falls
  // to 40 + 50 = 90, which makes two instalments of 45, under the 50 required, so the chosen term
  // 4 drops out.
  await grava(MES, 2, 5, 2);
  expect(await oferecidos()).toEqual({ codigos: [3], minimos: [[90, 50]], codigoPrazo: undefined });
});

it('has the terms of the price table of its first line, also after that line has gone, and the minimum of each', async () => {
  const { pedido, grava, linhas, cabecalho, oferecidos } = await abre();
  await grava(MES, 1, 6);
  await grava(FIM, 2, 4);
  const minimos = [
    [60, 50],
    [40, 30],
  ];
  // The terms follow the total of the whole super offer, 60 + 40 = 100, which is why term 4 is
  // reached although the lines of its own table come to 60.
  expect(await oferecidos()).toMatchObject({ codigos: [3, 4], minimos });
  await linhas.excluir('superOferta', pedido.id, [1]);
  // With the first line gone, the header passes to table 802, whose term 9 is reached by 40
  // against a minimum of 30.
  expect(await oferecidos()).toEqual({ codigos: [9], minimos: [[40, 30]], codigoPrazo: undefined });
  expect(await cabecalho()).toMatchObject({
    tabelaPrecoId: 802,
    tabelaPrecoIdStr: '802',
    tabelaPrecoNomeStr: 'FIM DE ANO',
    valorTotal: 40,
    quantidadeItens: 1,
  });
});

it('opens a finished order for another term, and leaves a sent one alone', async () => {
  const { banco, pedido, pedidoUtil, grava, cabecalho, prazos } = await abre();
  // A total of 100 makes both terms available, so that `lista[1]` exists for the refused choice
  // below.
  await grava(MES, 1, 10);
  const { prazos: lista } = await prazos.carrega(pedido.id);
  await pedidoUtil.finalizarPedido([]);
  await prazos.escolhe(pedido.id, lista[0]);
  expect(pedidoUtil.pedidoTemp()).toMatchObject({ statusPedido: 2, codigoPrazo: 3 });
  // Changes the stored status directly, without going through `PedidoUtil`. The next choice must
  // be refused and the header must keep term 3.
  await banco.executeSql('UPDATE pedido_temp SET statusPedido = 1');
  await expect(prazos.escolhe(pedido.id, lista[1])).rejects.toThrow('já enviado');
  expect(await cabecalho()).toMatchObject({ codigoPrazo: 3 });
});
