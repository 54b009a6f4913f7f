/*
 * Sends a price request with its items and stores the outcome on the request itself. The sending
 * date is written before the call, and the answer or the error after it. The key and the order of
 * the items are built alike for each attempt, so that a repeated request can be recognised. A
 * failure is recorded and then passed on to the caller.
 */
import { inject, Service } from '@angular/core';
import { FalhaServidor } from '../../../public/lib/zumel/api.service';
import { Relogio } from '../../../public/relogio';
import { dataHoraBrasileira } from '../../../public/util/dia';
import { mensagemDe } from '../../../public/util/mensagem-de';
import { chaveDoPedido } from '../../envio/corpo-do-pedido';
import { EnviarPedidoTemp, type RespostaDaNegociacao } from '../../envio/enviar-pedido-temp';
import { EnumStatusPedido } from '../../model/pedido.model';
import type { ItemPedidoNegociacaoTempModel } from './negociacao.model';
import { ItemPedidoNegociacaoTempRepository } from './repositories/item-pedido-negociacao-temp.repository';
import { PedidoNegociacaoTempRepository } from './repositories/pedido-negociacao-temp.repository';
import { PedidoTempMultiempresaRepository } from '../../repositories/pedido-temp-multiempresa.repository';

/** Without the columns that only this device knows. */
function paraOServidor({
  kitId,
  precoDaTabela,
  descontoPermitido,
  descontoDaVerba,
  comoAbriu,
  promocaoDaLista,
  quantidadeNoPedido,
  ...item
}: ItemPedidoNegociacaoTempModel) {
  // What is left after taking out the columns named above, so a new column of the model is sent
  // unless it is added there.
  return item;
}

/** Asks the distributor for the prices of a request. */
@Service()
export class EnvioDaNegociacao {
  private readonly enviarPedidoTemp = inject(EnviarPedidoTemp);
  private readonly negociacaoRepository = inject(PedidoNegociacaoTempRepository);
  private readonly itemRepository = inject(ItemPedidoNegociacaoTempRepository);
  private readonly parteRepository = inject(PedidoTempMultiempresaRepository);
  private readonly relogio = inject(Relogio);

  /** Until an answer has come, the request keeps its content: sent again, it counts once. */
  async postDataNegociacao(id: number): Promise<RespostaDaNegociacao> {
    // Read before the update below overwrites the sending date, which a refusal has to put back.
    const antes = await this.negociacaoRepository.findOne(id);
    const dataEnvioPedido = dataHoraBrasileira(this.relogio.agora());
    // The error of an earlier attempt is taken out, so it isn't part of what is sent.
    const { mensagemDeErro, ...negociacao } = await this.negociacaoRepository.update({ id, dataEnvioPedido });
    // A fixed order keeps the content the same when the request is sent again.
    const itens = await this.itemRepository.findAllByOrderingBy(['id'], { pedidoNegociacaoTempId: id });
    const partes = await this.parteRepository.findAllByPedido(negociacao.pedidoTempId);
    try {
      // Made from the parts and the id, with no time or counter in it: request 7 ends in -NEG-7 at
      // each attempt.
      const chave = `${chaveDoPedido({ partes })}-NEG-${id}`;
      const resposta = await this.enviarPedidoTemp.negociacao(
        { ...negociacao, produtosNegociacao: itens.map(paraOServidor) },
        chave,
      );
      // Inside the try, so a failure to store the answer is recorded as an error too, and the new
      // sending date stays.
      await this.salvarResNegociacao(resposta, id);
      return resposta;
    } catch (erro) {
      // A refusal speaks only of its own attempt: an earlier one, whose answer got lost, may still have arrived.
      const recusada = erro instanceof FalhaServidor && erro.recusado;
      // After a refusal the former date returns, or '' if there was none. After a lost connection
      // the spread adds nothing and the new date stays, since the request may have arrived.
      await this.negociacaoRepository.update({
        id,
        mensagemDeErro: mensagemDe(erro),
        ...(recusada && { dataEnvioPedido: antes?.dataEnvioPedido ?? '' }),
      });
      throw erro;
    }
  }

  private async salvarResNegociacao({ codNeg, mensagem, observacao }: RespostaDaNegociacao, id: number): Promise<void> {
    // The number is made whole before it is stored: '57.0' becomes 57. An empty mensagemDeErro
    // clears what an earlier attempt left.
    await this.negociacaoRepository.update({
      id,
      codNeg: Math.trunc(Number(codNeg)),
      statusNeg: 'L',
      mensagemNeg: mensagem,
      observacaoNeg: observacao,
      statusPedido: EnumStatusPedido.ENVIADO,
      mensagemDeErro: '',
    });
  }
}
