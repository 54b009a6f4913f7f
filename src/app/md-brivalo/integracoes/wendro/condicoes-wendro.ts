import { inject, Service } from '@angular/core';
import { linhaVazia } from '../../../esquema/tabela';
import { VENDAS_SERVIDOR } from '../../../esquema/vendas-servidor';
import { agrupaPor } from '../../../public/util/agrupa-por';
import { html, type TextoHtml } from '../../../public/lib/zumel/html';
import type { ClienteModel } from '../../model/cliente.model';
import type { LinhaDe } from '../../model/linha';
import type { PedidoTempModel, PrazoModel, TipoOperacaoModel } from '../../model/pedido.model';
import { CondicoesDoCliente } from '../../pages/pedido/base/condicoes-do-cliente';
import type { OpcoesDoPedido } from '../../pages/pedido/base/dados-opcoes';
import { PrazoPagamentoRepository } from '../../repositories/prazo-pagamento.repository';

export type Condicao = LinhaDe<'PRAZO_PAGAMENTO'>;

/** The order names its condition by the id; clients, restrictions and instalments name it by `codigoPrazo`. */
const comoPrazo = ({ id, descricao }: Condicao): PrazoModel => {
  return { ...linhaVazia(VENDAS_SERVIDOR.prazo), id, codigoPrazo: id, descricao };
};

@Service()
export class CondicoesWendro extends CondicoesDoCliente {
  private readonly condicoes = inject(PrazoPagamentoRepository);

  protected override async prazosDoCabecalho(): Promise<readonly PrazoModel[]> {
    return (await this.condicoes.findAll()).map(comoPrazo);
  }

  /** The header's is the only one: nothing is left to choose in Totais. */
  override prazosDaParte(): Promise<readonly PrazoModel[]> {
    return Promise.resolve([]);
  }

  /** Who buys medicines on payment plans needs one for each kind. */
  protected override recusaDosPrazos(cliente: ClienteModel, prazos: readonly PrazoModel[]): TextoHtml | undefined {
    const { utilizaPlanoPagamentoMedicamento, prazoIdEtico, prazoIdGenerico } = cliente;
    const falta = !prazoIdEtico ? 'ético' : prazoIdGenerico == null ? 'genérico' : undefined;
    if (!falta || utilizaPlanoPagamentoMedicamento === 'N') return super.recusaDosPrazos(cliente, prazos);
    return html`<b>Cliente sem prazo ${falta} cadastrado.</b><br /><br />Confira o cadastro do cliente!`;
  }

  /** The client's own, unless there are lines that were priced under another one. */
  override async prazosIniciais(
    { id, codigoPlanoPagamento, prazoIdEtico, prazoIdGenerico }: ClienteModel,
    _prazos: readonly PrazoModel[],
    escolhido: number | undefined,
    comItens: boolean,
  ): Promise<Partial<PedidoTempModel>> {
    const permitidas = await this.condicoes.findAllPermitidos(id);
    const permitida = (codigo: number) =>
      permitidas.find(({ codigoPrazo }) => codigoPrazo === codigo) ?? permitidas.at(0);
    const combinada = comItens ? escolhido : undefined;
    return {
      codigoPrazo: combinada ?? permitida(prazoIdGenerico ?? codigoPlanoPagamento)?.id ?? 0,
      codigoPrazoEtico: permitida(prazoIdEtico || codigoPlanoPagamento)?.codigoPrazo ?? 0,
    };
  }

  /** A type stands once for each term that it is linked to. */
  override tiposDeOperacao({ tiposOperacao }: OpcoesDoPedido): readonly TipoOperacaoModel[] {
    return agrupaPor(tiposOperacao, ({ codigo }) => codigo).map(([tipo]) => tipo);
  }
}
export default CondicoesWendro;
