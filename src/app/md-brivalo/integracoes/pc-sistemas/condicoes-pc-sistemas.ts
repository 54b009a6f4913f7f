/*
 * Works out the payment terms and operation types open to an order. Header and parts both get
 * their terms from PrazosPcSistemas by way of prazosDoCabecalho. From such a list prazosIniciais
 * picks the terms that the order starts with, and prazoPadrao checks whether the client may have
 * his own. The operation types follow from the term chosen.
 */
import { inject, Service } from '@angular/core';
import type { ClienteModel } from '../../model/cliente.model';
import type {
  PedidoTempModel,
  PedidoTempMultiEmpresaModel,
  PrazoModel,
  TipoOperacaoModel,
} from '../../model/pedido.model';
import { CondicoesDoCliente, type VendaNoPrazo } from '../../pages/pedido/base/condicoes-do-cliente';
import type { OpcoesDoPedido } from '../../pages/pedido/base/dados-opcoes';
import type { ParteEscolhida } from '../../pages/pedido/base/detalhe-pedido.page';
import type { Numero } from '../../regras/numero';
import { ehBonificacao } from '../../regras/tipo-de-venda';
import { PrazosPcSistemas } from './prazos-pc-sistemas';
import { RestricaoPlanoPagamentoRepository } from './repositories/repositorios-simples';

@Service()
export class CondicoesPcSistemas extends CondicoesDoCliente {
  private readonly prazosPcSistemas = inject(PrazosPcSistemas);
  private readonly restricaoRepository = inject(RestricaoPlanoPagamentoRepository);

  /** Price tables that are open to everybody name no term. */
  protected override recusaSemPrazo(): boolean {
    return !this.flags.utilizaPercentualDescontoPrazo;
  }

  protected override prazosDoCabecalho(
    cliente: ClienteModel,
    bonificado: boolean,
    parte: ParteEscolhida,
  ): Promise<readonly PrazoModel[]> {
    return this.prazosPcSistemas.doCliente(cliente, bonificado, parte);
  }

  /** Those of the header. */
  override async prazosDaParte(
    parte: PedidoTempMultiEmpresaModel,
    { pedido, cliente }: VendaNoPrazo,
  ): Promise<readonly PrazoModel[]> {
    // Without a client there is nobody to look terms up for, so the part gets none.
    return cliente ? this.prazosDoCabecalho(cliente, ehBonificacao(pedido), parte) : [];
  }

  /** The client's own, unless there are lines that were priced at another one that he has a right to. */
  override async prazosIniciais(
    cliente: ClienteModel,
    prazos: readonly PrazoModel[],
    escolhido: number | undefined,
    comItens: boolean,
  ): Promise<Partial<PedidoTempModel>> {
    // Another term under lines already priced would put prices and term at odds, so the chosen one
    // stays. Without items, or without a choice, the default is worked out.
    const combinado = comItens ? escolhido : undefined;
    const { prazoIdGenerico, prazoIdEtico } = cliente;
    // A client without a prazoIdEtico gets 0 for it, not the first term offered.
    return {
      codigoPrazo: combinado ?? (await this.prazoPadrao(cliente, prazos, prazoIdGenerico)),
      codigoPrazoEtico: prazoIdEtico ? await this.prazoPadrao(cliente, prazos, prazoIdEtico) : 0,
    };
  }

  override tiposDeOperacao(
    { tiposOperacao }: OpcoesDoPedido,
    codigoPrazo: number | undefined,
  ): readonly TipoOperacaoModel[] {
    return this.prazosPcSistemas.tiposDeOperacao(tiposOperacao, codigoPrazo);
  }

  /** The first one offered where the client's own is missing or forbidden to him. */
  private async prazoPadrao(
    { id: restricaoId }: ClienteModel,
    prazos: readonly PrazoModel[],
    codigo: Numero,
  ): Promise<number> {
    const proprio = prazos.find(({ codigoPrazo }) => codigoPrazo === codigo);
    // A row that joins the term to the client forbids it; the column restricaoId is compared with
    // the client's id, hence the renaming above.
    const restrito =
      proprio && (await this.restricaoRepository.findOneBy({ planoPagamentoId: proprio.codigoPrazo, restricaoId }));
    // With terms 15 and 30 offered and 30 the client's own, the result is 30, or 15 if a
    // restriction forbids 30. An empty list gives 0.
    return (restrito ? undefined : proprio)?.codigoPrazo ?? prazos.at(0)?.codigoPrazo ?? 0;
  }
}
export default CondicoesPcSistemas;
