import { inject, Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { contem, emLista, fixo, onde, sql, type Trecho, umaPagina, valor } from '../../public/providers/banco/trecho';
import { listaDe } from '../../public/util/lista-de';
import { Relogio } from '../../public/relogio';
import { periodo, type Periodo } from '../../public/util/periodo';
import { repositorioDe } from './generic.repository';
import type { PedidoTempModel } from '../model/pedido.model';
import type { ProdutoDaContagem, ProdutoListagemDto } from '../model/produto-listagem.dto';
import {
  ProdutoVerbaDto,
  type EstoqueLoteModel,
  type ProdutoModel,
  type ProdutoRepasseKaldorModel,
} from '../model/produto.model';
import { doVendedor } from './do-vendedor';
import { EstoqueDisponivel } from './estoque-disponivel';
import { condicoesDeProdutos, type FiltroProdutos } from './filtro-produtos';
import { LeUmaVez } from './le-uma-vez';
import { ListaProdutos, type Listagem, type PrecosListados } from './lista-produtos';
import { PermissaoVendaClienteRepository } from './permissao-venda-cliente.repository';
import { colunaUnidades } from '../regras/unidades';
import { abertaAoCliente } from './repositorio-tabela-preco';
import { ORDEM_DAS_POLITICAS } from './tabela-preco-produto-ol.repository';

type ProdutoSimples = Pick<ProdutoModel, 'id' | 'nome' | 'codigoBarra' | 'principioAtivo' | 'nomeGrupoProduto'>;
const SIMPLES = sql`prod.id, prod.nome, prod.codigoBarra, prod.principioAtivo, prod.nomeGrupoProduto`;

/** A product that consumes a budget. */
export interface ProdutoDaVerba extends ProdutoListagemDto {
  multiplicadorVerba: number;
  /** Budget value of one bonus unit. */
  valorVerba: number;
  quantidadeBonificada: number | null;
  valorVerbaConsumido: number | null;
  /** How many units are given as one. */
  porCaixa?: number;
}

export interface ProdutoComPreco extends Pick<
  ProdutoListagemDto,
  'id' | 'nome' | 'nomeFabricante' | 'estoque' | 'unidade'
> {
  precoProduto: number;
  descontoDaTabela: number | null;
  percentualDesconto1: number | null;
  tabelaPrecoNome: string;
}

/** A batch that came into stock, with what is left of it. */
export interface EntradaDoProduto extends Pick<ProdutoModel, 'id' | 'nome' | 'unidade' | 'imagemProdutoUlr'> {
  nomeFabricante: string | null;
  empresaDescricao: string | null;
  estoque: number;
  estoqueTotal: number;
  dataEntrada: string;
  lote: string | null;
}

/** A page of a list; without a limit the whole list. */
type PaginaDeProdutos = Pick<FiltroProdutos, 'limite' | 'offset'>;
type BuscaPorPagina = PaginaDeProdutos & Pick<FiltroProdutos, 'texto'>;

/** What narrows the list of a shelf count, and a page of it as in `FiltroProdutos`. */
export interface FiltroDaContagem extends Pick<FiltroProdutos, 'limite' | 'offset'> {
  /** Each must be found in code, barcode or name. */
  textos?: readonly string[];
  /** Only what the open count holds. */
  apenasContados?: boolean;
  /** Whose goals are marked; those of all sellers unless given. */
  vendedorId?: number;
}

/** All batches of a product in the company and stock place of the row `est`. */
const ESTOQUE_DO_LOCAL = sql`(SELECT SUM(lote.quantidade) FROM estoque_lote lote
    WHERE lote.produtoId = est.produtoId AND lote.empresaId = est.empresaId
      AND COALESCE(lote.codLocal, '') = COALESCE(est.codLocal, ''))`;

@Service()
export class ProdutoRepository extends repositorioDe('PRODUTO') {
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly estoqueDisponivel = inject(EstoqueDisponivel);
  private readonly listaProdutos = inject(ListaProdutos);
  private readonly relogio = inject(Relogio);
  private readonly leUmaVez = inject(LeUmaVez);
  private readonly permissaoRepository = inject(PermissaoVendaClienteRepository);

  /** The product search of an order. `precos` as in `Listagem`. */
  async findAllMultiEmpresaComFiltro(
    filtro: FiltroProdutos,
    empresasIds: string,
    pedidoTemp?: PedidoTempModel,
    exibeApenasProdutosParaBonificacao = false,
    precos?: PrecosListados,
  ): Promise<ProdutoListagemDto[]> {
    const condicoes = await this.condicoesDoPedido(pedidoTemp, exibeApenasProdutosParaBonificacao);
    return this.lista({ filtro, empresasIds, pedidoTemp, condicoes, precos });
  }

  /** What a company has in stock at a price, as a price list shows it: thousands of rows with few columns. */
  async findAllComPreco(empresaId: number, pedidoTemp: PedidoTempModel, quais: Trecho): Promise<ProdutoComPreco[]> {
    const condicoes = await this.condicoesDoPedido(pedidoTemp);
    return this.lista<ProdutoComPreco>({
      filtro: { apenasComEstoque: true },
      empresasIds: String(empresaId),
      pedidoTemp,
      condicoes: [...condicoes, sql`preco.precoProduto > 0`],
      precos: { quais },
      enxuta: true,
    });
  }

  /** Of the search of an order, what is in promotion. */
  async findAllMultiProdutosPromocionaisComFiltro(
    filtro: FiltroProdutos,
    empresasIds: string,
    produtosIds: readonly number[],
    pedidoTemp?: PedidoTempModel,
    exibeApenasProdutosParaBonificacao = false,
    precos?: PrecosListados,
  ): Promise<ProdutoListagemDto[]> {
    const doPedido = await this.condicoesDoPedido(pedidoTemp, exibeApenasProdutosParaBonificacao);
    const condicoes = [emLista('prod.id', produtosIds), ...doPedido];
    return this.lista({ filtro, empresasIds, pedidoTemp, condicoes, precos });
  }

  /** What the client can buy in a super offer: a product once for each of its tables that prices it. */
  async findAllSuperOferta(
    filtro: FiltroProdutos,
    empresasIds: string,
    pedidoTemp: PedidoTempModel,
  ): Promise<ProdutoListagemDto[]> {
    const empresas = listaDe(empresasIds, ',').map(Number);
    const abertas = onde([
      emLista('t.empresaId', empresas),
      abertaAoCliente(pedidoTemp.clienteId, this.relogio.agora()),
    ]);
    // A new line belongs to the first company that has the product. Companies share the ids of tables, not their names.
    const juncao = sql`
             JOIN (SELECT tpp.produtoId, tpp.tabelaPrecoId, tpp.empresaId, t.descricao, tpp.precoProduto, tpp.percentualDesconto,
                          ROW_NUMBER() OVER (PARTITION BY tpp.produtoId, tpp.tabelaPrecoId
                                                 ORDER BY ${this.estoqueDisponivel.temOProduto(empresas)} DESC,
                                                          CASE tpp.empresaId WHEN ${valor(pedidoTemp.empresaId)} THEN 0 ELSE 1 END,
                                                          tpp.empresaId) AS vez
                     FROM tabela_preco_produto_so tpp
                     JOIN TABELA_PRECO_SO t ON t.id = tpp.tabelaPrecoId AND t.empresaId = tpp.empresaId${abertas}) oferta
               ON oferta.produtoId = prod.id AND oferta.vez = 1`;
    const colunas = sql`, oferta.tabelaPrecoId, oferta.descricao AS promocaoOferecida,
                     oferta.precoProduto AS precoOfertado, oferta.percentualDesconto AS descontoOfertado`;
    const condicoes = await this.condicoesDoPedido(pedidoTemp);
    const quemVende = 'oferta.empresaId';
    return this.lista({ filtro, empresasIds, pedidoTemp, condicoes, juncao, colunas, quemVende, repeteProdutos: true });
  }

  /** What a logistics operator delivers for the company of the order, each under the policy that the basket takes. */
  async findAllComPoliticaOl(filtro: FiltroProdutos, pedidoTemp: PedidoTempModel): Promise<ProdutoListagemDto[]> {
    const { empresaId } = pedidoTemp;
    const juncao = sql`
             JOIN (SELECT ol.produtoId, ol.empresaId, cond.descricao, ol.precoProduto,
                          COALESCE(NULLIF(ol.percentualDesconto, 0), ol.percentualDesconto1) AS percentualDesconto,
                          ROW_NUMBER() OVER (PARTITION BY ol.produtoId ORDER BY ${fixo(ORDEM_DAS_POLITICAS)}) AS vez
                     FROM TABELA_PRECO_PRODUTO_OL ol JOIN COND_OL cond ON cond.id = ol.tabelaPrecoId
                    WHERE ol.empresaId = ${valor(empresaId)}) oferta
               ON oferta.produtoId = prod.id AND oferta.vez = 1`;
    const colunas = sql`, oferta.descricao AS promocaoOferecida, oferta.precoProduto AS precoOfertado,
                     oferta.percentualDesconto AS descontoOfertado`;
    const condicoes = await this.condicoesDoPedido(pedidoTemp);
    const daCesta = { juncao, colunas, quemVende: 'oferta.empresaId', repeteProdutos: true };
    return this.lista({ filtro, empresasIds: String(empresaId), pedidoTemp, condicoes, ...daCesta });
  }

  /** Their stock is that of the companies, or of all. */
  findByIds(
    produtoIds: readonly number[],
    pedidoTemp?: PedidoTempModel,
    precos?: PrecosListados,
    empresasIds?: string,
  ): Promise<ProdutoListagemDto[]> {
    const condicoes = [emLista('prod.id', produtoIds)];
    return this.lista({ pedidoTemp, precos, empresasIds, semEstoque: true, condicoes });
  }

  /** Of these products, those that the search of the order shows. */
  async findByIdsNoPedido(
    produtoIds: readonly number[],
    empresasIds: string,
    pedidoTemp: PedidoTempModel,
    precos?: PrecosListados,
  ): Promise<ProdutoListagemDto[]> {
    const condicoes = [emLista('prod.id', produtoIds), ...(await this.condicoesDoPedido(pedidoTemp))];
    return this.lista({ pedidoTemp, empresasIds, condicoes, precos });
  }

  /** What tells all products apart; an index holds these columns. */
  findCatalogo(): Promise<
    (Pick<ProdutoModel, 'id' | 'nome' | 'codigoBarra' | 'principioAtivo'> & { fabricante?: string | null })[]
  > {
    return this.findGeneric(`SELECT prod.id, prod.nome, codigoBarra, principioAtivo, fab.nome AS fabricante
                               FROM PRODUTO prod LEFT JOIN fabricante fab ON fab.id = prod.fabricanteId`);
  }

  /** The products of the companies, each once for every company and stock place that has it. */
  findAllWithEmpresa(empresasIds: string, filtro: FiltroDaContagem = {}): Promise<ProdutoDaContagem[]> {
    const { textos = [], apenasContados, vendedorId, ...pagina } = filtro;
    const condicoes = textos.map((texto) => contem(['prod.id', 'prod.codigoBarra', 'prod.nome'], texto));
    if (apenasContados)
      condicoes.push(sql`prod.id IN (SELECT produtoId FROM CONTAGEM_PRODUTO_TEMP WHERE finalizada IS NULL)`);
    const empresas = emLista('lote.empresaId', listaDe(empresasIds, ',').map(Number));
    const porLote = sql`est.id IN (SELECT MIN(lote.id) FROM estoque_lote lote
                                    WHERE lote.produtoId = prod.id AND ${empresas}
                                    GROUP BY lote.empresaId, lote.codLocal)`;
    const metas = onde([doVendedor('vendedorId', vendedorId)]);
    const juncao = sql`LEFT JOIN (SELECT DISTINCT produto FROM META_PRODUTO${metas}) meta ON meta.produto = prod.nome`;
    const colunas = sql`, CASE WHEN meta.produto IS NULL THEN 0 ELSE 1 END AS temMetaAssociada`;
    return this.lista({
      empresasIds,
      porLote,
      estoqueDaLinha: ESTOQUE_DO_LOCAL,
      filtro: pagina,
      condicoes,
      juncao,
      colunas,
    });
  }

  /** What came into stock in the period (yyyy-mm-dd), batch by batch; a year holds more than a list can. */
  findAllByEntradas(
    inicio: string,
    fim: string,
    { texto = '', ...pagina }: BuscaPorPagina,
    empresasIds: string,
  ): Promise<EntradaDoProduto[]> {
    const entradas = onde([
      emLista('est.empresaId', listaDe(empresasIds, ',').map(Number)),
      periodo('est.dataEntrada', inicio, fim),
      texto.trim() && contem(['prod.id', 'prod.nome', 'fab.nome'], texto),
    ]);
    // The "+" has SQLite walk the products by name, and stop when the page is full.
    return this.findGeneric(
      sql`SELECT prod.id, prod.nome, prod.unidade, prod.imagemProdutoUlr, fab.nome AS nomeFabricante,
                 emp.fantasia AS empresaDescricao, est.quantidade AS estoque, est.quantidade AS estoqueTotal,
                 est.dataEntrada, est.lote
            FROM PRODUTO prod JOIN estoque_lote est ON est.produtoId = +prod.id
            LEFT JOIN fabricante fab ON fab.id = prod.fabricanteId
            LEFT JOIN empresa emp ON emp.id = est.empresaId${entradas}
           ORDER BY ${fixo(semAcento('prod.nome'))}, est.id ${umaPagina(pagina)}`,
    );
  }

  /** The products sold in the period (yyyy-mm-dd), or those not sold; by one seller or by all. */
  findAllByProdutosPositivados(
    dias: Periodo,
    vendedorId?: number,
    positivado = true,
    pagina: BuscaPorPagina = {},
  ): Promise<ProdutoListagemDto[]> {
    const condicao = sql`prod.id ${!positivado && sql`NOT`} IN ${vendidos(dias, vendedorId)}`;
    return this.lista({ condicoes: [condicao], filtro: pagina, enxuta: pagina.limite === undefined });
  }

  /** How many products there are that the text finds, and how many of them were sold. */
  async countProdutosPositivados(
    dias: Periodo,
    vendedorId?: number,
    texto = '',
  ): Promise<{ total: number; positivados: number }> {
    const [contagem] = await this.findGeneric<{ total: number; positivados: number }>(
      sql`SELECT COUNT(*) AS total, COUNT(vendido.produtoId) AS positivados
            FROM PRODUTO prod
            LEFT JOIN (SELECT DISTINCT produtoId FROM ${vendidos(dias, vendedorId)} vendas) vendido
                   ON vendido.produtoId = prod.id${onde(condicoesDeProdutos({ texto }, []))}`,
    );
    return contagem;
  }

  /** The products that a budget can give as a bonus, with the stock of its company and what the order takes of them. */
  findAllByVerba(
    { verbaId, empresaId }: { verbaId: number; empresaId: number },
    pedidoTemp: PedidoTempModel,
  ): Promise<ProdutoDaVerba[]> {
    return this.lista<ProdutoDaVerba>({
      pedidoTemp,
      empresasIds: String(empresaId),
      juncao: sql`JOIN PRODUTO_VERBA pv
                    ON pv.produtoId = prod.id AND pv.verbaId = ${valor(verbaId)}
                   AND pv.geraConsome = ${valor(ProdutoVerbaDto.CONSOME_VERBA)}`,
      colunas: sql`, pv.multiplo AS multiplicadorVerba,
                ${fixo(colunaUnidades(this.validaFlagsUtil, 'pv.valor', 'prod.fatorConversao'))} AS valorVerba,
                ipt.quantidadeBonificada, ipt.valorVerbaConsumido`,
      condicoes: [sql`fab.id IS NOT NULL AND est.id IS NOT NULL`],
    });
  }

  /** One row: how many products the search of these companies, or of all, can show. */
  async countAllProdutos(pedidoTemp?: PedidoTempModel, exibeApenasProdutosParaBonificacao = false, empresasIds = '') {
    const empresas = listaDe(empresasIds, ',').map(Number);
    const lotes = this.estoqueDisponivel.lotes('prod.id', (empresa) => [
      ...(empresas.length ? [emLista(empresa, empresas)] : []),
      ...this.estoqueDisponivel.empresasDoPedido(empresa, pedidoTemp),
    ]);
    const condicoes = await this.condicoesDoPedido(pedidoTemp, exibeApenasProdutosParaBonificacao);
    return this.findGeneric<{ qutProdutos: number }>(
      sql`SELECT COUNT(*) AS qutProdutos FROM PRODUTO prod${onde([sql`EXISTS (SELECT 1 ${lotes})`, ...condicoes])}`,
    );
  }

  /** At most one row: the product and the name of its supplier. */
  findOneWithFabricante(produtoId: number): Promise<(ProdutoModel & { nomeFabricante: string | null })[]> {
    const busca = (ids: readonly number[]) =>
      this.findGeneric<ProdutoModel & { nomeFabricante: string | null }>(
        sql`SELECT prod.*, fab.nome AS nomeFabricante
              FROM PRODUTO prod LEFT JOIN fabricante fab ON fab.id = prod.fabricanteId
             WHERE ${emLista('prod.id', ids)}`,
      );
    return this.leJuntos.le('produto com fabricante', produtoId, busca, ({ id }) => id);
  }

  /** One row for each company, batch and expiry date. A batch that is asked for but has no number (null) is none. */
  findAllByEstoqueLote(produtoId: number, empresaId?: number, numeroLote?: string | null) {
    const lotes = onde([
      sql`lote.produtoId = ${valor(produtoId)}`,
      empresaId && sql`lote.empresaId = ${valor(empresaId)}`,
      numeroLote !== undefined && sql`lote.lote = ${valor(numeroLote)}`,
      this.validaFlagsUtil.usaRegraPadraoZendara && sql`lote.quantidade > 0`,
    ]);
    return this.findGeneric<EstoqueLoteModel & { fantasia: string }>(
      sql`SELECT emp.fantasia, est.*
            FROM estoque_lote est JOIN empresa emp ON emp.id = est.empresaId
           WHERE est.id IN (SELECT MIN(lote.id) FROM estoque_lote lote${lotes}
                             GROUP BY lote.empresaId, lote.lote, lote.validadeLote)
           ORDER BY emp.fantasia, est.validadeLote, est.id`,
    );
  }

  findAllGrupoFornecedorProduto(): Promise<{ nome: string }[]> {
    return this.distintos('nomeGrupoProduto', 'nome');
  }

  findAllByMarcaProduto(): Promise<{ descricaoMarca: string }[]> {
    return this.distintos('descricaoMarca');
  }

  findAllPrincipiosAtivos(): Promise<{ principioAtivo: string }[]> {
    return this.distintos('principioAtivo');
  }

  async buscaProdutosComRepasseKaldor(
    produtoId: number,
    empresaId: number,
  ): Promise<ProdutoRepasseKaldorModel | undefined> {
    const busca = (ids: readonly number[]) =>
      this.findGeneric<ProdutoRepasseKaldorModel>(
        sql`SELECT * FROM produto_repasse_kaldor WHERE ${emLista('produtoId', ids)}`,
      );
    const repasses = await this.leJuntos.le('repasses', produtoId, busca, (repasse) => repasse.produtoId);
    return repasses.find((repasse) => repasse.empresaId === empresaId);
  }

  private distintos<L>(coluna: keyof ProdutoModel, nome: string = coluna): Promise<L[]> {
    return this.findGeneric<L>(
      `SELECT ${coluna} AS ${nome} FROM PRODUTO WHERE ${coluna} <> '' GROUP BY ${coluna} ORDER BY ${semAcento(coluna)}`,
    );
  }

  private lista<L = ProdutoListagemDto>(listagem: Listagem): Promise<L[]> {
    return this.findGeneric<L>(this.listaProdutos.consulta(listagem));
  }

  /** What the account lets an order's client see, and the product lines that may be given as a bonus. */
  private async condicoesDoPedido(pedidoTemp?: PedidoTempModel, apenasParaBonificacao = false): Promise<Trecho[]> {
    const condicoes: Trecho[] = [];
    const linhas = listaDe(this.validaFlagsUtil.linhaDeProdutosParaBonificacao, ':');
    if (apenasParaBonificacao && linhas.length) condicoes.push(emLista('prod.codigoLinha', linhas));
    if (pedidoTemp && this.validaFlagsUtil.usaRegraPadraoZendara) {
      // A client without a profile sees every product, as one of profile 3 does.
      const perfil = sql`SELECT cli.perfilCliente FROM CLIENTE cli WHERE cli.id = ${valor(pedidoTemp.clienteId)}`;
      condicoes.push(sql`COALESCE((${perfil}), 3) IN (3, prod.perfilProduto)`);
    }
    const permitidos = pedidoTemp && (await this.permitidos(pedidoTemp));
    if (permitidos) condicoes.push(sql`prod.id IN (${permitidos})`);
    return condicoes;
  }

  private permitidos({ clienteId, vendedorId }: PedidoTempModel): Promise<Trecho | undefined> {
    return this.leUmaVez.le(`permissões de ${vendedorId} para ${clienteId}`, () =>
      this.permissaoRepository.permitidos(clienteId, vendedorId),
    );
  }

  // For integrations: the app itself calls none of these

  findAllWithEmpresaComFiltro(empresaId: number, filtro: FiltroProdutos, pedidoTemp?: PedidoTempModel) {
    return this.lista({ filtro, empresasIds: String(empresaId), pedidoTemp });
  }

  /** Every product, once for each of its batches with the company. */
  findAllWithEmpresaSemFiltro(
    empresaId: number,
  ): Promise<(ProdutoSimples & Pick<ProdutoListagemDto, 'nomeFabricante' | 'estoque' | 'unidade'>)[]> {
    return this.findGeneric(
      sql`SELECT ${SIMPLES}, COALESCE(fab.nome, 'FABRICANTE NÃO INFORMADO') AS nomeFabricante,
                 COALESCE(est.quantidade, 0) AS estoque, prod.unidade
            FROM PRODUTO prod LEFT JOIN fabricante fab ON fab.id = prod.fabricanteId
            LEFT JOIN estoque_lote est ON est.produtoId = prod.id AND est.empresaId = ${valor(empresaId)}
           ORDER BY ${fixo(semAcento('prod.nome'))}, est.id`,
    );
  }

  findAllByTodosProdutos(): Promise<(ProdutoSimples & { preco: number | null })[]> {
    return this.findGeneric(
      sql`SELECT ${SIMPLES}, prod.precoMedio AS preco FROM PRODUTO prod ORDER BY ${fixo(semAcento('prod.nome'))}`,
    );
  }
}

/** The ids of the products sold in the period. */
function vendidos({ inicio, fim }: Periodo, vendedorId?: number): Trecho {
  const vendas = onde([
    periodo('ped.dataPedido', inicio, fim),
    sql`ip.produtoId IS NOT NULL`,
    doVendedor('ped.vendedorId', vendedorId),
  ]);
  return sql`(SELECT ip.produtoId FROM pedido ped JOIN item_pedido ip ON ip.pedidoId = ped.id${vendas})`;
}
