/*
 * Builds the list of facts shown about a product from its data, the chosen price line, its batches
 * and the account flags. Each entry of the list is a function that yields one fact or undefined,
 * and the order of the entries is the order of the facts. Prices come from the line first and from
 * the first batch otherwise. Stock has its own rule, which decides between the line and the
 * batches, and a second check keeps its label in step with that rule.
 */
import { reais } from '../../../public/util/reais';
import type { FlagsDaConta } from '../../../public/conta/flags-da-conta';
import { soma } from '../../../public/util/soma';
import type { EstoqueLoteModel } from '../../model/produto.model';
import { estoqueNaTela } from '../../regras/estoque';
import type { Numero } from '../../regras/numero';
import type { DadosDaNegociacao, PrecoOferecido } from '../../precos/dados-da-negociacao';

export interface Fato {
  rotulo: string;
  valor: string;
}

export interface ProdutoNaTela {
  dados: DadosDaNegociacao;
  /** Undefined while no price is chosen. */
  linha: PrecoOferecido | undefined;
  /** Those that the price sells; the first one stands for the product. */
  lotes: readonly EstoqueLoteModel[];
  flags: FlagsDaConta;
  /**
   * Formats a date text for the screen; passed in so that the functions here need no service.
   */
  data: (texto: string) => string;
}

const NAO_DECLARADO = 'NÃO DECLARADO';

/** In the batches, or as the price has it: what other orders hold, and where it lies, is known of a company alone. */
export function estoqueDoProduto({ linha, lotes, flags }: ProdutoNaTela): Numero {
  // Either flag makes the stock of the line count, but only once a price is chosen; before that
  // the batches have to do.
  if ((flags.retemEstoquePedidosTemporarios || flags.usaRegraEstoquePorLocal) && linha) return linha.estoque;
  // Batches of 30 and 12 give 42 when the flag asks for the total, otherwise 30, that of the first
  // one. Without the flag, no batches means undefined and not 0.
  return flags.somaEstoqueLoteTotal ? soma(lotes, ({ quantidade }) => quantidade) : lotes.at(0)?.quantidade;
}

/** The price table beside it has the stock of its own company. */
function somaEmpresas({ linha, lotes, flags }: ProdutoNaTela): boolean {
  // Must stay the same condition as in estoqueDoProduto, or "no total" would be put beside the
  // stock of a single company.
  const daEmpresa = (flags.retemEstoquePedidosTemporarios || flags.usaRegraEstoquePorLocal) && linha;
  // True only if the batches belong to more than one company. Reading lotes[0] cannot fail on an
  // empty list, because some then never runs its callback.
  return !daEmpresa && flags.somaEstoqueLoteTotal && lotes.some(({ empresaId }) => empresaId !== lotes[0].empresaId);
}

/** Undefined: not shown. */
export type MostraFato = (produto: ProdutoNaTela) => Fato | undefined;

export const FATOS_DO_PRODUTO: readonly MostraFato[] = [
  (produto) => {
    const { dados, lotes, flags } = produto;
    // One flag hides the stock outright, the other only when there are no batches to show.
    if (flags.ocultaEstoqueDetalheProduto || (flags.hideEstoque && !lotes.length)) return undefined;
    const naTela = estoqueNaTela(estoqueDoProduto(produto), flags);
    // The flags may call for a text in place of a number; it is then shown as it is, without unit
    // or total.
    if (!('unidades' in naTela)) return { rotulo: 'Estoque', valor: naTela.texto };
    // 1234 units of a product without a unit read "1.234 UN".
    const valor = `${naTela.unidades.toLocaleString('pt-BR')} ${dados.produto.unidade || 'UN'}`;
    return { rotulo: 'Estoque', valor: somaEmpresas(produto) ? `${valor} no total` : valor };
  },
  ({ dados }) => ({ rotulo: 'Controlado', valor: dados.produto.controlado ? 'SIM' : 'NÃO' }),
  ({ linha, lotes: [lote] }) => preco('Preço Fábrica', linha?.valorFabrica || lote?.precoFabrica),
  ({ dados, linha }) => {
    // With a price chosen, the class must be of the same company; without one, the first class in
    // the list stands in.
    const classe = dados.classesDePreco.find(({ empresaId }) => !linha || empresaId === linha.empresaId)?.classePreco;
    return classe ? { rotulo: 'Classe de Preço', valor: classe } : undefined;
  },
  ({ linha, lotes: [lote] }) =>
    preco('Preço Máx. Consumidor', linha?.valorMaxConsumidor || lote?.precoMaximoConsumidor),
  ({ lotes: [lote], data }) => ({
    rotulo: 'Data Validade',
    valor: lote?.validadeLote ? data(lote.validadeLote) : NAO_DECLARADO,
  }),
  ({ dados, flags }) => ({
    rotulo: rotuloDoGenerico(flags),
    valor: dados.produto.nomeGenerico || NAO_DECLARADO,
  }),
  ({ dados }) => ({ rotulo: 'Princípio Ativo', valor: dados.produto.principioAtivo || NAO_DECLARADO }),
  ({ dados }) => ({
    rotulo: 'Produto Referência',
    valor: dados.produto.produtoReferencia || NAO_DECLARADO,
  }),
  ({ dados }) => ({ rotulo: 'Fabricante', valor: dados.produto.nomeFabricante || NAO_DECLARADO }),
];

function preco(rotulo: string, valor: number | undefined): Fato | undefined {
  // Zero counts as no price, so the fact is left out. The callers use || for the same reason: a 0
  // on the line falls through to the price of the batch.
  return valor ? { rotulo, valor: reais(valor) } : undefined;
}

/**
 * The same field of the product, nomeGenerico, is labelled by line of business: the flag matters
 * only for AUTOMOTIVO, everyone else sees "Nome Genérico".
 */
function rotuloDoGenerico({ ramoAtuacao, utilizaRegraPadraoQuarvoDois }: FlagsDaConta): string {
  if (ramoAtuacao !== 'AUTOMOTIVO') return 'Nome Genérico';
  return utilizaRegraPadraoQuarvoDois ? 'Similar' : 'Referência';
}
