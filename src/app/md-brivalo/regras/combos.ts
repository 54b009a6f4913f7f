import { html, type TextoHtml } from '../../public/lib/zumel/html';
import { agrupaPor } from '../../public/util/agrupa-por';
import { soma } from '../../public/util/soma';
import type { LinhaDe } from '../model/linha';
import { semEstoque } from './checagens-do-item';
import { divide, type Numero } from './numero';

/** Its products can be given only under one combo of this type. */
export const EXCLUSIVO = 'A';

type Combo = LinhaDe<'COMBOCAB'>;

export interface VendaComCombos {
  combos: readonly Combo[];
  /** The products whose sale counts for a combo, as far as the client's type may have it. */
  vendidos: readonly Pick<LinhaDe<'COMBODETVDA'>, 'codCombo' | 'produtoId'>[];
  linhas: readonly { produtoId: number; unidades: number }[];
  /** Bonus products that the order has taken from its combos. */
  escolhidos: readonly Pick<LinhaDe<'ITENS_COMBO_PEDIDO_TEMP'>, 'codigoCombo' | 'produtoId'>[];
}

/** The combos that an order has earned, each with the bonus units that it grants. */
export function combosGanhos({ combos, vendidos, linhas, escolhidos }: VendaComCombos) {
  const vendas = new Map(
    agrupaPor(vendidos, ({ codCombo }) => codCombo).map((doCombo) => {
      return [doCombo[0].codCombo, new Set(doCombo.map(({ produtoId }) => produtoId))];
    }),
  );
  const conta = ({ codCombo }: Combo, produtoId: number) => vendas.get(codCombo)?.has(produtoId) ?? false;
  const ganhos = combos.flatMap((combo) => {
    const unidades = soma(linhas, (linha) => (conta(combo, linha.produtoId) ? linha.unidades : 0));
    const vezes = Math.floor(divide(unidades, combo.quantidadeVenda));
    const quantidadeDisponivel = vezes * combo.quantidadeBonus;
    return quantidadeDisponivel > 0 ? [{ ...combo, quantidadeDisponivel }] : [];
  });
  const exclusivos = ganhos.filter(({ tipoCombo }) => tipoCombo === EXCLUSIVO);
  const excluidos = new Set<Combo>();
  for (const combo of exclusivos) {
    const dados = excluidos.has(combo) ? [] : escolhidos.filter(({ codigoCombo }) => codigoCombo === combo.codCombo);
    for (const outro of exclusivos) {
      if (outro !== combo && dados.some(({ produtoId }) => conta(outro, produtoId))) excluidos.add(outro);
    }
  }
  return ganhos.filter((combo) => !excluidos.has(combo));
}

/** A product that a combo can give. */
export interface BonusDoCombo {
  nome: string;
  /** Null while it is not ticked. */
  quantidadeComprada: Numero;
  /** What is left of it for a bonus; undefined: it is not checked. */
  estoque: number | undefined;
}

/** Why the combo cannot give these units. */
export function recusaDoCombo(produtos: readonly BonusDoCombo[], quantidadeDisponivel: number): TextoHtml | undefined {
  for (const { nome, quantidadeComprada, estoque = Infinity } of produtos) {
    const livre = Math.max(estoque, 0);
    if ((quantidadeComprada ?? 0) > livre) return html`<b>${nome}</b><br /><br />${semEstoque(livre)}`;
  }
  const escolhidas = soma(produtos, ({ quantidadeComprada }) => quantidadeComprada ?? 0);
  if (escolhidas <= quantidadeDisponivel) return undefined;
  return html`Foram escolhidas <b>${escolhidas} un/cx</b>, porém o combo só bonifica
    <b>${quantidadeDisponivel} un/cx</b>!`;
}

/** Two combos of which one alone can be had. */
export interface AlternativaDeCombo {
  um: string;
  outro: string;
}

type ComboGanho = Pick<
  LinhaDe<'COMBO_PEDIDO_TEMP'>,
  'codigoCombo' | 'descricao' | 'quantidadeDisponivel' | 'quantidadeUtilizada'
>;

/** What the order has earned and the seller has not chosen yet; empty: nothing. */
export function gratisPorEscolher(combos: readonly ComboGanho[], alternativas: readonly AlternativaDeCombo[]): string {
  const incompletos = combos.filter((combo) => combo.quantidadeUtilizada < combo.quantidadeDisponivel);
  if (!incompletos.length) return '';
  if (incompletos.length > 2) return `${incompletos.length} combos ainda dão produtos grátis: escolha em Bonificações.`;
  const codigos = incompletos.map(({ codigoCombo }) => codigoCombo);
  const soUm = alternativas.some(({ um, outro }) => codigos.includes(um) && codigos.includes(outro));
  const textos = incompletos.map(({ descricao, quantidadeDisponivel, quantidadeUtilizada }) => {
    return `${(quantidadeDisponivel - quantidadeUtilizada).toLocaleString('pt-BR')} un/cx grátis de ${descricao}`;
  });
  return `Falta escolher em Bonificações: ${textos.join(soUm ? ' ou ' : ' e ')}.`;
}
