import { inject, Service } from '@angular/core';
import type { ClienteModel } from '../../model/cliente.model';
import type { PedidoTempModel, PedidoTempMultiEmpresaModel, PrazoOferecido } from '../../model/pedido.model';
import { CondicoesDoCliente, type VendaNoPrazo } from '../../pages/pedido/base/condicoes-do-cliente';
import type { OpcoesDoPedido, TipoOferecido } from '../../pages/pedido/base/dados-opcoes';
import type { LinhasNoPrazo } from '../../regras/checagens-do-pedido';
import { PromocaoRepository } from '../../repositories/promocao.repository';
import { TipoOperacaoClienteRepository } from './repositories/repositorios-simples';

@Service()
export class CondicoesQuemboProtheus extends CondicoesDoCliente {
  private readonly promocaoRepository = inject(PromocaoRepository);
  private readonly tipoOperacaoClienteRepository = inject(TipoOperacaoClienteRepository);

  override async opcoes(cliente: ClienteModel): Promise<OpcoesDoPedido> {
    const tiposDoCliente = await this.tipoOperacaoClienteRepository.findAllBySeExiste({ clienteId: cliente.id });
    return { ...(await super.opcoes(cliente)), tiposDoCliente };
  }

  override promocoesDoPedido(clienteId: number) {
    return this.promocaoRepository.findAllByClienteAndNotInKit(clienteId);
  }

  /** Without the delivery routine prescription medicines are paid at the same term. */
  override async prazosIniciais(
    ...doCliente: Parameters<CondicoesDoCliente['prazosIniciais']>
  ): Promise<Partial<PedidoTempModel>> {
    const iniciais = await super.prazosIniciais(...doCliente);
    return this.flags.usaRotinaPedidosClienteEntrega
      ? iniciais
      : { ...iniciais, codigoPrazoEtico: iniciais.codigoPrazo };
  }

  protected override recusaSemPrazo(): boolean {
    return false;
  }

  /** Those that the value of the order reaches; the delivery routine has the term of the header alone. */
  override async prazosDaParte(
    parte: PedidoTempMultiEmpresaModel,
    { pedido: { clienteId }, lidos }: VendaNoPrazo,
  ): Promise<readonly PrazoOferecido[]> {
    if (this.flags.usaRotinaPedidosClienteEntrega) return [];
    // An order that completes another one of today counts with the larger value.
    const valorTotalPedido = Math.max(parte.valorTotal, ...(lidos?.valoresEnviadosHoje ?? []));
    return this.prazoRepository.findAllWithEmpresaClienteValor({ ...parte, clienteId, valorTotalPedido });
  }

  /** No company part has the header's where goods are delivered to another client. */
  override async outrosPrazos(
    { codigoPrazo, quantidadeItens }: PedidoTempModel,
    [parte]: readonly PedidoTempMultiEmpresaModel[],
  ): Promise<readonly LinhasNoPrazo[]> {
    if (!this.flags.usaRotinaPedidosClienteEntrega) return [];
    return [{ quantidadeItens, prazoSelecionado: await this.prazoRepository.findOneByCodigoPrazo(codigoPrazo, parte) }];
  }

  /** The delivery routine ties types to payment terms. A term without any leaves all of them. */
  override tiposDeOperacao(
    { tiposOperacao, tiposDoCliente = [] }: OpcoesDoPedido,
    codigoPrazo: number | undefined,
  ): readonly TipoOferecido[] {
    const doCliente = tiposDoCliente.length ? tiposDoCliente : tiposOperacao;
    if (!this.flags.usaRotinaPedidosClienteEntrega) return doCliente;
    const doPrazo = tiposOperacao.filter((tipo) => tipo.codigoPrazo === codigoPrazo);
    const ligados = doCliente.filter(({ codigo }) => doPrazo.some((tipo) => tipo.codigo === codigo));
    return ligados.length ? ligados : doCliente;
  }
}
export default CondicoesQuemboProtheus;
