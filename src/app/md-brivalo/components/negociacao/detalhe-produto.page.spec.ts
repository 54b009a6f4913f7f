import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { html } from '../../../public/lib/zumel/html';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { MessageService, type Pergunta } from '../../../public/lib/zumel/message.service';
import { CargaInicialUtil, type DadosGerais } from '../../../public/util/carga-inicial.util';
import type { FlagsDaConta } from '../../../public/util/flags-da-conta';
import { ValidaFlagsUtil } from '../../../public/util/valida-flags.util';
import type { PedidoTempModel } from '../../model/pedido.model';
import type { TabelaPrecoProdutoModel } from '../../model/produto.model';
import { ItemPedidoTempRepository } from '../../repositories/item-pedido-temp.repository';
import { PedidoUtil } from '../../util/pedido.util';
import type { ProdutoEmNegociacao } from './dados-da-negociacao';
import { DetalheProdutoPage } from './detalhe-produto.page';

const DIPIRONA = { id: 1, nome: 'DIPIRONA' };

interface Situacao {
  flags?: Partial<FlagsDaConta>;
  preco?: Partial<TabelaPrecoProdutoModel>;
  pedido?: Partial<PedidoTempModel>;
  emTipoIntegracao?: string;
}

/** An open order, a product at 100 with at most 10 % off and 50 units in stock, and a seller with a budget of 200. */
async function abre({ flags = {}, preco = {}, pedido = {}, emTipoIntegracao = 'DEMONSTRACAO' }: Situacao = {}) {
  const avisos: string[] = [];
  const fechou: (boolean | undefined)[] = [];
  let toque = 'Ok';
  TestBed.configureTestingModule({
    providers: [
      { provide: Janela, useValue: new Janela<boolean>(async (resultado) => void fechou.push(resultado)) },
      {
        provide: MessageService,
        useValue: {
          alertaComOk: async (_: string, texto: string) => void avisos.push(html`${texto}`.texto),
          pergunta: async ({ texto }: Pergunta) => {
            avisos.push(html`${texto}`.texto);
            return { botao: toque, valores: {} };
          },
        },
      },
    ],
  });
  await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    emTipoIntegracao,
    vendedorEscolhido: { vendedorId: 57 },
  } as DadosGerais;
  TestBed.inject(ValidaFlagsUtil).define(flags);
  await insere('CLIENTE', { id: 5, razaoSocial: 'Farmácia São João', uf: 'PR' });
  await insere('empresa', { id: 1, razaoSocial: 'Solvéria', fantasia: 'Solvéria' });
  await insere('fabricante', { id: 9, nome: 'LABORATÓRIO NORTE' });
  await insere('PRODUTO', { ...DIPIRONA, fabricanteId: 9, controlado: 0 });
  await insere('VERBA_VENDEDOR', { id: 1, vendedorId: 57, empresaId: 1, valorDisponivel: 200, comissao: 0 });
  await insere('estoque_lote', { id: 1, produtoId: 1, empresaId: 1, quantidade: 50, lote: 'A1' });
  const tabela = { empresaId: 1, dataHoraFim: '2999-12-31 23:59:59', restringeCliente: 0, negociaDesconto: 1 };
  await insere(
    'TABELA_PRECO',
    {
      id: 10,
      descricao: 'GERAL',
      acessaOutrasCondicoes: 1,
      acessivelOutrasCondicoes: 0,
      valorMinimoPedido: 0,
      ...tabela,
    },
    {
      id: 11,
      descricao: 'OFERTA',
      acessaOutrasCondicoes: 0,
      acessivelOutrasCondicoes: 1,
      valorMinimoPedido: 0,
      ...tabela,
    },
  );
  const doProduto = { produtoId: 1, empresaId: 1, precoCusto: 57, comissao: 3, percentualDescontoAVista: 0 };
  await insere(
    'TABELA_PRECO_PRODUTO',
    { id: 1, tabelaPrecoId: 10, precoProduto: 100, percentualDesconto: 10, ...doProduto, ...preco },
    { id: 2, tabelaPrecoId: 11, precoProduto: 80, percentualDesconto: 0, ...doProduto },
  );
  const pedidoUtil = TestBed.inject(PedidoUtil);
  pedidoUtil.novoPedido();
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5, empresaId: 1, tabelaPrecoId: 10, ...pedido }, [
    { empresaId: 1, tabelaPrecoId: 10 },
  ]);

  return {
    avisos,
    fechou,
    pedidoUtil,
    itens: TestBed.inject(ItemPedidoTempRepository),
    responde: (botao: string) => (toque = botao),
    async janela(entradas: Record<string, unknown> = {}, produto: ProdutoEmNegociacao = DIPIRONA) {
      const tela = TestBed.createComponent(DetalheProdutoPage);
      tela.componentRef.setInput('produtoListagem', { ...produto });
      for (const [nome, valor] of Object.entries(entradas)) tela.componentRef.setInput(nome, valor);
      await tela.whenStable();
      return tela.componentInstance;
    },
  };
}

it('starts at the maximum discount and keeps price, discount and budget together while the seller types', async () => {
  const { janela } = await abre();
  const p = await janela();
  expect(p.carga.error()).toBeUndefined();
  expect(p.negociacao()?.item).toMatchObject({ quantidadeInserida: null, descontoInserido: 10, precoVenda: 90 });
  p.touchDigitar('quantidadeInserida', 10);
  expect(p.negociacao()?.item).toMatchObject({ totalMaisSt: 900, verbaInserida: 0, comissaoItem: 27 });
  p.touchDigitar('descontoInserido', 5);
  expect(p.negociacao()?.item).toMatchObject({ precoVenda: 95, totalMaisSt: 950, verbaInserida: 50 });
  p.touchDigitar('precoVenda', 85);
  expect(p.negociacao()?.item).toMatchObject({ descontoInserido: 15, totalMaisSt: 850, verbaInserida: -50 });
});
