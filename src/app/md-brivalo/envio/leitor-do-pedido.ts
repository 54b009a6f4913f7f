/*
 * Gathers what the body of an order is built from, straight from the stored rows, so it does not
 * depend on the order open on screen. The order is read first; the result of that reading is then
 * passed in again to read one of its suborders, which may borrow a payment term from the other
 * parts. An order that is missing or has no company part ends in an error meant for the seller.
 * Nothing is written here.
 */
import { inject, Service } from '@angular/core';
import { VisitaDoPedido } from '../../md-agenda/util/visita-do-pedido';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { FalhaExplicada } from '../../public/lib/zumel/falha-explicada';
import type { PedidoTempModel } from '../model/pedido.model';
import { ClienteRepository } from '../repositories/cliente.repository';
import { PedidoInteiro } from '../repositories/pedido-inteiro';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { PrazoRepository } from '../repositories/prazo.repository';
import { type Subpedido, SubpedidosRepository } from '../repositories/subpedidos.repository';
import type { PedidoLido, SubpedidoLido } from './corpo-do-pedido';

/** The order is not in a state to leave the device. */
export class PedidoNaoPronto extends FalhaExplicada {}

/** Reads an order from its rows, whichever order is open. */
@Service()
export class LeitorDoPedido {
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly pedidoInteiro = inject(PedidoInteiro);
  private readonly subpedidosRepository = inject(SubpedidosRepository);
  private readonly prazoRepository = inject(PrazoRepository);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly visitaDoPedido = inject(VisitaDoPedido);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);

  async le(pedidoId: number): Promise<PedidoLido> {
    const pedido = await this.pedidoTempRepository.findOne(pedidoId);
    if (!pedido) throw new PedidoNaoPronto(`O pedido #${pedidoId} não está mais neste aparelho.`);
    // Bound because it is called as a bare function below and would otherwise lose its `this`.
    const linhas = this.pedidoInteiro.linhasDe.bind(this.pedidoInteiro);
    // The names follow the order of the calls below; a read added or moved in one list has to move
    // in the other. A single failed read fails the whole.
    const [partes, cliente, agendaId, itens, kits, parcelas, assinaturas, posicoes, verbas, justificativas, locais] =
      await Promise.all([
        linhas('pedido_temp_multiempresa', pedidoId),
        this.clienteRepository.findOne(pedido.clienteId),
        this.visitaDoPedido.idNoServidor(pedido.agendaId),
        linhas('item_pedido_temp', pedidoId),
        linhas('KIT_PEDIDO_TEMP', pedidoId),
        linhas('parcela_pedido_temp', pedidoId),
        linhas('assinatura_digital_pedido_temp', pedidoId),
        linhas('rastreamento_pedido_temp', pedidoId),
        linhas('bonificacao_verba_pedido', pedidoId),
        linhas('justificativa_produto_temp', pedidoId),
        linhas('pedido_n_empresa_temp', pedidoId),
      ]);
    // Without a part there is no company to send the order for, so it stops here instead of
    // yielding a body without one.
    if (!partes.length)
      throw new PedidoNaoPronto(`O pedido #${pedidoId} está sem estabelecimento. Complete os dados dele.`);
    return {
      pedido,
      partes,
      clienteRazaoSocialStr: cliente?.razaoSocial ?? pedido.clienteRazaoSocialStr ?? '',
      agendaId,
      itens,
      kits,
      parcelas,
      assinaturas,
      posicoes,
      verbas,
      justificativas,
      locais,
      casasDecimais: this.validaFlagsUtil.casasDecimais,
      somaDespesas: this.validaFlagsUtil.utilizaRegraZonaFranca,
      contaVolume: this.validaFlagsUtil.usaRegraVolumeSankhya,
    };
  }

  async leSubpedido(lido: PedidoLido, subpedido: Subpedido): Promise<SubpedidoLido> {
    // What the repository returns wins over fields of the same name in the argument.
    const doAparelho = { ...subpedido, ...(await this.subpedidosRepository.le(subpedido)) };
    const cabecalho = doAparelho.cabecalho as Pick<PedidoTempModel, 'codigoPrazo' | 'empresaId' | 'tabelaPrecoId'>;
    const { codigoPrazo, tabelaPrecoId } = cabecalho;
    // These two kinds bring a term code and a price table in their own header, so terms are looked
    // up by that pair. Other kinds go by their company's part of the order.
    const comPrazoProprio = subpedido.tipoEnvio === 'SUPER_OFERTA' || subpedido.tipoEnvio === 'KIT';
    const prazos = comPrazoProprio
      ? await this.prazoRepository.findAllBySeExiste({ codigoPrazo, tabelaPrecoId })
      : await this.prazosSemVenda(lido, cabecalho);
    return { ...doAparelho, prazos };
  }

  /** A company that only gives something has no term of its own in the order: it takes that of the order's sales. */
  private async prazosSemVenda({ partes, locais }: PedidoLido, { empresaId }: Pick<PedidoTempModel, 'empresaId'>) {
    const parte = partes.find((outra) => outra.empresaId === empresaId);
    // Undefined means there is nothing to borrow: the company has no part here, or its part
    // already has a term, which then stays in force.
    if (!parte || parte.codigoPrazo) return undefined;
    const daVenda = partes.find(({ codigoPrazo }) => codigoPrazo);
    // `codigoPrazo` means two things here: in a part it is the id of a term row, in a stock
    // location the code itself. A part with 501 is therefore first resolved to its row, say with
    // code 28, while a location's 28 is used as it is. Ids belong to one company's row, so only
    // the code can be carried over to another company. If that row is gone, the locations are not
    // tried.
    const codigoPrazo = daVenda
      ? (await this.prazoRepository.findOne(daVenda.codigoPrazo))?.codigoPrazo
      : locais.find((local) => local.codigoPrazo)?.codigoPrazo;
    if (!codigoPrazo) return undefined;
    const prazos = await this.prazoRepository.findAllBySeExiste({ codigoPrazo, empresaId });
    // The company may have the code under several price tables. Its own table is preferred: with
    // 502 on table 21 and 503 on table 20, a part on table 20 gets 503. If none fits, all terms
    // found for the company are returned.
    const daTabela = prazos.filter(({ tabelaPrecoId }) => tabelaPrecoId === parte.tabelaPrecoId);
    return daTabela.length ? daTabela : prazos;
  }
}
