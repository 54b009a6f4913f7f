/*
 * Narrows what an order may choose to what has payment terms. The operation types with terms are
 * read together with the other options, and `tiposIniciais` later filters by them without another
 * read. Once a part exists, its terms and the types that have any are asked of the repository for
 * that part.
 */
import { Service } from '@angular/core';
import type { ClienteModel } from '../../model/cliente.model';
import type { PedidoTempMultiEmpresaModel, PrazoOferecido } from '../../model/pedido.model';
import { CondicoesDoCliente } from '../../pages/pedido/base/condicoes-do-cliente';
import type { OpcoesDoPedido, TipoOferecido } from '../../pages/pedido/base/dados-opcoes';
import type { ParteEscolhida } from '../../pages/pedido/base/detalhe-pedido.page';

@Service()
export class CondicoesIvra extends CondicoesDoCliente {
  override async opcoes(cliente: ClienteModel): Promise<OpcoesDoPedido> {
    // Neither read needs the other, so they run together; if one fails, no options come back.
    const [opcoes, tiposComPrazo] = await Promise.all([
      super.opcoes(cliente),
      this.prazoRepository.findTiposComPrazo(),
    ]);
    return { ...opcoes, tiposComPrazo };
  }

  /** Each payment term is for one operation type. An order begins with one that it can be paid by, where there is any. */
  protected override tiposIniciais(
    ...[parte, opcoes, codigoPrazo]: [ParteEscolhida, OpcoesDoPedido, number | undefined]
  ): readonly TipoOferecido[] {
    const tipos = super.tiposIniciais(parte, opcoes, codigoPrazo);
    // One company and price table at a time: a term of the same type in another company does not
    // count. Without `tiposComPrazo` this is undefined, and all types stay.
    const daTabela = opcoes.tiposComPrazo?.filter(
      ({ empresaId, tabelaPrecoId }) => empresaId === parte.empresaId && tabelaPrecoId === parte.tabelaPrecoId,
    );
    const comPrazo = tipos.filter(({ id }) => daTabela?.some(({ tipoOperacao }) => tipoOperacao === id));
    return comPrazo.length ? comPrazo : tipos;
  }

  /** Those of the part's operation type that its value reaches. */
  override prazosDaParte(parte: PedidoTempMultiEmpresaModel): Promise<readonly PrazoOferecido[]> {
    // The value is that of the part, not of the whole order, because each part is paid by a term
    // of its own.
    const { empresaId, tabelaPrecoId, valorTotal: valorTotalPedido, tipoOperacaoIdStr: codigoTipoOperacao } = parte;
    return this.prazoRepository.getPrazosPedidoGeneric({
      empresaId,
      tabelaPrecoId,
      valorTotalPedido,
      codigoTipoOperacao,
    });
  }

  override tiposComPrazo(parte: PedidoTempMultiEmpresaModel): Promise<readonly string[]> {
    return this.prazoRepository.findTiposDaPolitica(parte);
  }
}
export default CondicoesIvra;
