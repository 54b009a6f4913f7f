/*
 * Turns the outcome of each product inserted among several into a message for the seller and into
 * totals for the group. Both functions compare the reason with the literal texts of one table, so
 * those texts are at once what is stored, what is matched and, for a refusal, what is shown. A
 * reason that the code does not list by name is taken as a refusal in both.
 */
import { html, type TextoHtml } from '../../public/lib/zumel/html';

/** Outcome of one of several products inserted together (`motivoErro`); a product refused by a check keeps its text. */
export const MotivoErro = {
  APROVADO: 'Aprovado!',
  EMBALAGEM: 'Aprovado com recálculo de embalagem!',
  QUANTIDADE: 'Aprovado com recálculo de quantidade!',
  SEM_PROMOCAO: 'Aprovado sem a promoção!',
  POR_MENOS: 'Aprovado por menos que na promoção!',
  OUTRA_EMPRESA: 'Aprovado com o preço de outro estabelecimento!',
  SEM_TABELA: 'Sem tabela de preço!',
} as const;

interface ProdutoInserido {
  id: number;
  nome: string;
  embalagemCompra?: number | null;
  quantidadeComprada?: number | null;
  noPedido?: number;
  /**
   * Besides the texts of `MotivoErro` it may hold markup written by a check, which keeps its tags
   * when it is put into the message.
   */
  motivoErro?: string | TextoHtml;
}

/** A product inserted as typed needs no explanation. */
export function explicaMotivo(produto: ProdutoInserido): TextoHtml | undefined {
  const inicio = html`O produto <br><br> <b>${produto.id}-${produto.nome}</b> <br><br> `;
  switch (produto.motivoErro) {
    case undefined:
    case '':
    case MotivoErro.APROVADO:
      return undefined;
    case MotivoErro.EMBALAGEM:
      return html`${inicio}só pode ser vendido em múltiplos de <b>${produto.embalagemCompra}</b>. <br><br> A quantidade foi ajustada para ${produto.quantidadeComprada} unidades!`;
    case MotivoErro.QUANTIDADE:
      return html`${inicio}foi pedido acima do estoque. <br><br> <b><text>Entrou a quantidade que há em estoque.</text></b>`;
    case MotivoErro.SEM_PROMOCAO:
      return html`${inicio}foi inserido <b>sem a promoção</b>, que não vale para este pedido ou esta quantidade, ou não baixa o preço: ${produto.quantidadeComprada} unidades.`;
    case MotivoErro.POR_MENOS:
      return html`${inicio}foi inserido <b>por menos que na promoção</b>: ${produto.quantidadeComprada} unidades custam menos sem ela.`;
    case MotivoErro.OUTRA_EMPRESA:
      return html`${inicio}foi inserido com <b>o preço de outro estabelecimento</b> do pedido: o primeiro não tem ${produto.quantidadeComprada} unidades.`;
    // SEM_TABELA comes here too, together with the texts of the checks: nothing was changed in the
    // order, and the reason itself is the explanation.
    default: {
      // With 6 units already in the order the message says that they stay as before. Both 0 and an
      // absent value mean that the product was not there.
      const ficou = produto.noPedido
        ? html`não foi alterado. No pedido, como antes: <b>${produto.noPedido}</b>.`
        : html`não foi inserido:`;
      return html`${inicio}${ficou}<br><br> <b> <text>${produto.motivoErro} </text></b>`;
    }
  }
}

/** A quantity cut to the stock is in no count. */
export function contaInsercoes(motivos: readonly (string | TextoHtml)[]) {
  // `includes` compares by identity, so a refusal in markup matches none of the constants.
  const quantos = (...dos: unknown[]) => motivos.filter((motivo) => dos.includes(motivo)).length;
  const { EMBALAGEM, SEM_PROMOCAO, POR_MENOS, OUTRA_EMPRESA } = MotivoErro;
  const comAviso = quantos(EMBALAGEM, SEM_PROMOCAO, POR_MENOS, OUTRA_EMPRESA);
  const inseridos = quantos(MotivoErro.APROVADO) + comAviso;
  // What is not inserted is found by subtraction. An outcome added to `MotivoErro` is therefore
  // counted as not inserted until it is named in one of the sums above.
  return {
    totalItensInseridos: inseridos,
    totalItensInseridosComNotificacao: comAviso,
    totalItensNaoInseridos: motivos.length - inseridos - quantos(MotivoErro.QUANTIDADE),
  };
}
