import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import { listaDe } from '../../public/util/lista-de';
import { faixaDe } from './faixa-de';
import type { Numero } from './numero';

type FlagsDoNivel = Pick<
  FlagsDaConta,
  'usaEstoqueAmbValues' | 'usaEstoqueAmbColor' | 'usaEstoqueAmbName' | 'usaPedidoMultiempresa' | 'somaEstoqueLoteTotal'
>;

/** Colour and name of the stock level; none unless all three lists are set. */
export function nivelDoEstoque(produto: { estoque: Numero; estoqueTotal: Numero }, flags: FlagsDoNivel) {
  const limites = listaDe(flags.usaEstoqueAmbValues, ':').map(Number);
  const cores = listaDe(flags.usaEstoqueAmbColor, ':');
  // A level may go without a name, and the last one stands for those above it.
  const nomes = flags.usaEstoqueAmbName ? flags.usaEstoqueAmbName.split(':').map((nome) => nome.trim()) : [];
  if (limites.length === 0 || cores.length === 0 || nomes.length === 0) return undefined;
  const usaTotal = flags.usaPedidoMultiempresa && flags.somaEstoqueLoteTotal;
  const estoque = (usaTotal ? produto.estoqueTotal : produto.estoque) ?? 0;
  const nivel = estoque > 0 ? faixaDe(estoque, limites, 'ultimo') : 0;
  return { estoqueColorAmb: `#${cores[nivel] ?? cores.at(-1)}`, tipoEstoqueAmb: nomes[nivel] ?? nomes.at(-1)! };
}

type FlagsDoEstoque = FlagsDoNivel &
  Pick<
    FlagsDaConta,
    'usaEstoqueAmb' | 'hideEstoque' | 'quantidadeMaximaParaExibicaoDeEstoque' | 'defineZeroEmEstoqueNegativo'
  >;

/** What the account lets its sellers see of a stock: its level, whether there is any, or the units. */
export function estoqueNaTela(
  unidades: Numero,
  flags: FlagsDoEstoque,
  produto: { estoque: Numero; estoqueTotal: Numero } = { estoque: unidades, estoqueTotal: unidades },
): { texto: string; cor?: string } | { unidades: number } {
  const nivel = flags.usaEstoqueAmb && nivelDoEstoque(produto, flags);
  if (nivel) return { texto: nivel.tipoEstoqueAmb, cor: nivel.estoqueColorAmb };
  if (flags.hideEstoque) return { texto: (unidades ?? 0) > 0 ? 'Com Estoque' : 'Sem Estoque' };
  const exibido = estoqueExibido(unidades, flags.quantidadeMaximaParaExibicaoDeEstoque);
  return { unidades: flags.defineZeroEmEstoqueNegativo ? Math.max(exibido, 0) : exibido };
}

/** Made once: a list formats many. */
const UNIDADES = new Intl.NumberFormat('pt-BR');

/** What a row of a product list says of its stock; nothing where the account hides it. */
export function textoDoEstoque(
  produto: { estoque: Numero; estoqueTotal: Numero; unidade?: string },
  flags: FlagsDoEstoque & Pick<FlagsDaConta, 'ocultaEstoqueGeral'>,
): { texto: string; cor?: string } | undefined {
  if (flags.ocultaEstoqueGeral) return undefined;
  const naTela = estoqueNaTela(flags.somaEstoqueLoteTotal ? produto.estoqueTotal : produto.estoque, flags, produto);
  if ('unidades' in naTela) return { texto: `Estoque ${UNIDADES.format(naTela.unidades)} ${produto.unidade || 'UN'}` };
  return naTela.cor ? { ...naTela, texto: `Estoque ${naTela.texto}` } : naTela;
}

/** Whether the company sells no more than it has. Some sell what they do not have, some accounts never look. */
export function limitaAoEstoque(
  empresaId: number,
  { validaEstoque, idsEmpresasVendaSemEstoque }: Pick<FlagsDaConta, 'validaEstoque' | 'idsEmpresasVendaSemEstoque'>,
): boolean {
  return validaEstoque && !listaDe(idsEmpresasVendaSemEstoque, ':').some((id) => parseInt(id, 10) === empresaId);
}

/** Whether not even one can be sold, of so many units each, since none of the companies sells more than it has. */
export function esgotado(
  estoque: Numero,
  porVez: number,
  empresasIds: readonly number[],
  flags: Parameters<typeof limitaAoEstoque>[1],
): boolean {
  return (estoque ?? 0) < porVez && empresasIds.every((id) => limitaAoEstoque(id, flags));
}

/** A screen shows a larger stock as the cap; 0 is no cap. */
export function estoqueExibido(estoque: Numero, quantidadeMaxima: number): number {
  return quantidadeMaxima > 0 ? Math.min(estoque ?? 0, quantidadeMaxima) : (estoque ?? 0);
}
