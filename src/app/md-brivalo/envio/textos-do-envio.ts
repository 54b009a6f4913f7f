import { FalhaServidor } from '../../public/lib/zumel/api.service';
import { html, TextoHtml } from '../../public/lib/zumel/html';
import { agrupaPor } from '../../public/util/agrupa-por';
import type { NaoEnviado } from '../../public/util/fila-de-envio';
import { mensagemDe } from '../../public/util/mensagem-de';
import type { LinhaDe } from '../model/linha';
import { EnumStatusPedido } from '../model/pedido.model';
import type { Falta } from '../repositories/subpedidos.repository';
import type { TipoSubpedido } from '../repositories/tabelas-do-pedido';

export const NOMES_DOS_SUBPEDIDOS: Record<TipoSubpedido | 'CESTA_OL' | 'PEDIDO', string> = {
  PEDIDO: 'Pedido',
  BONIFICACAO: 'Bonificação',
  TROCA: 'Troca',
  COMBO: 'Combo',
  KIT: 'Kit',
  SUPER_OFERTA: 'Super Oferta',
  CESTA_OL: 'Cesta OL',
};

/** Each kind once; empty when nothing is owed. */
function nomesDosDevidos(devidos: readonly Falta[]): string {
  return [...new Set(devidos.map(({ tipoEnvio, nomeLocal }) => nomeLocal ?? NOMES_DOS_SUBPEDIDOS[tipoEnvio]))].join(
    ', ',
  );
}

/** Of these, what goes with the next send. */
export function porEnviar(devidos: readonly Falta[]): string {
  return nomesDosDevidos(devidos.filter(({ nomeLocal }) => !nomeLocal));
}

/** The stock locations that never go: the server has left them out of the order. */
export function naoAceitos(devidos: readonly Falta[]): string {
  return nomesDosDevidos(devidos.filter(({ nomeLocal }) => nomeLocal));
}

/** Why an order stayed on the device. */
export function textoDaFalha(pedidoId: number, erro: Error): TextoHtml {
  if (!(erro instanceof FalhaServidor)) return html`${erro.message}`;
  if (erro.semConexao || erro.ilegivel) {
    return html`Um erro foi encontrado ao tentar enviar o pedido para o servidor!<br /><br />Erro: ${erro.message}<br /><br />O
      pedido ficou salvo para envio.`;
  }
  return html`Erro - ${erro.status}<br /><br />Um erro foi encontrado ao enviar o
    <text>Pedido #${pedidoId}</text>!<br /><br />Erro: ${erro.message.replace(/\.$/, '')}!`;
}

const VALE_O_OUTRO = 'Vale o que foi de lá: aqui o pedido pode estar diferente!';

/** For an order that two devices have made of one quotation. */
export function textoDoOutroAparelho(pedidoId: number): TextoHtml {
  return html`O <text>Pedido #${pedidoId}</text> já foi enviado por outro aparelho.<br /><br /><b>${VALE_O_OUTRO}</b>`;
}

/** Stays on its card. */
export const NOTA_DO_OUTRO_APARELHO = `Enviado por outro aparelho. ${VALE_O_OUTRO}`;

/** On the card of one that has more here, such as a bonus. */
export const NOTA_DO_RESTO =
  'Outro aparelho já enviou os itens. O resto deste pedido vai quando você finalizar e enviar.';

/** Stays on the card of an order that has changed since it went. */
export const NOTA_DA_MUDANCA = 'Já tinha chegado ao servidor. Se você mudou algo depois, isso não foi enviado!';

/** The suppliers of baskets whose answer got lost. */
function fornecedoresSemResposta(cestas: readonly LinhaDe<'pedido_temp_ol'>[]): string {
  const incertas = cestas.filter(({ chave, statusPedido }) => chave && statusPedido !== EnumStatusPedido.ENVIADO);
  return incertas.map(({ fabricanteNome }) => fabricanteNome).join(', ');
}

/** Such a basket may have arrived for the client that it had then, and would never reach another one. */
export function prendeOCliente(cestas: readonly LinhaDe<'pedido_temp_ol'>[]): TextoHtml | undefined {
  const nomes = fornecedoresSemResposta(cestas);
  if (!nomes) return undefined;
  return html`A cesta OL de <b>${nomes}</b> já saiu para este cliente e
    <b>pode ter chegado ao operador</b>.<br /><br />Antes de trocar o cliente, envie a cesta de novo ou exclua os
    produtos dela.`;
}

/** Whoever deletes a basket whose answer got lost has to know that. Empty where there is none. */
export function cestasIncertas(cestas: readonly LinhaDe<'pedido_temp_ol'>[]): TextoHtml | '' {
  const nomes = fornecedoresSemResposta(cestas);
  if (!nomes) return '';
  return html`<br /><br />A cesta OL de <b>${nomes}</b> já saiu uma vez e <b>pode ter chegado ao operador</b>. Excluir
    aqui não a cancela.`;
}

/** What did not go, each reason once under the records that it holds for. */
export function porMotivo<R>(falhas: readonly NaoEnviado<R>[], nome: (registro: R) => TextoHtml): TextoHtml {
  const textos = agrupaPor(falhas, ({ erro }) => mensagemDe(erro)).map((grupo) => {
    const nomes = new TextoHtml(grupo.map(({ registro }) => nome(registro)).join('<br />'));
    return html`${nomes}<br />${mensagemDe(grupo[0].erro)}<br /><br />`;
  });
  return new TextoHtml(textos.join(''));
}
