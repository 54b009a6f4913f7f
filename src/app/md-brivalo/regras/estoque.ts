import type { FlagsDaConta } from '../../public/util/flags-da-conta';
import { listaDe } from '../../public/util/lista-de';
import { faixaDe } from './faixa-de';
import type { Numero } from './numero';

type FlagsDoNivel = Pick<
  FlagsDaConta,
  'usaEstoqueAmbValues' | 'usaEstoqueAmbColor' | 'usaEstoqueAmbName' | 'usaPedidoMultiempresa' | 'somaEstoqueLoteTotal'
>;

/** `defineEstoqueAmb`: colour and name of the stock level; none unless all three lists are set. */
export function nivelDoEstoque(produto: { estoque: Numero; estoqueTotal: Numero }, flags: FlagsDoNivel) {
  const limites = listaDe(flags.usaEstoqueAmbValues, ':').map(Number);
  const cores = listaDe(flags.usaEstoqueAmbColor, ':');
  const nomes = listaDe(flags.usaEstoqueAmbName, ':');
  if (limites.length === 0 || cores.length === 0 || nomes.length === 0) return undefined;
  const usaTotal = flags.usaPedidoMultiempresa && flags.somaEstoqueLoteTotal;
  const estoque = (usaTotal ? produto.estoqueTotal : produto.estoque) ?? 0;
  const nivel = estoque > 0 ? faixaDe(estoque, limites, 'ultimo') : 0;
  return { estoqueColorAmb: `#${cores[nivel]}`, tipoEstoqueAmb: nomes[nivel] };
}

/** A screen shows a larger stock as the cap; 0 is no cap. */
export function estoqueExibido(estoque: Numero, quantidadeMaxima: number): number {
  return quantidadeMaxima > 0 ? Math.min(estoque ?? 0, quantidadeMaxima) : (estoque ?? 0);
}
