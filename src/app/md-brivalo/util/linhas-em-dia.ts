import { inject, Injector, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { html } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import { conta } from '../../public/util/conta';
import { reais } from '../../public/util/reais';
import { IntegracaoDaConta } from '../contrato/integracao-da-conta';
import type {
  ItemPedidoTempModel,
  PedidoComPartes,
  PedidoTempModel,
  PedidoTempMultiEmpresaModel,
} from '../model/pedido.model';
import type { LinhasRecalculadas, ReprecificaLinhas } from '../precos/reprecifica-linhas';
import { ehBonificacao } from '../regras/tipo-de-venda';
import { contaTemSaldoDeVerba, saldoDaVerba } from '../regras/verba';
import { GravaPedido } from '../repositories/grava-pedido';
import { ItemPedidoTempRepository, UNIDADES_PARA_DESCONTO } from '../repositories/item-pedido-temp.repository';
import { PedidoTempMultiempresaRepository } from '../repositories/pedido-temp-multiempresa.repository';

/** What of a header the prices, taxes and commissions of its lines follow from. */
const SEGUIDAS_PELAS_LINHAS = [
  'clienteId',
  'codigoPrazo',
  'avista',
  'vendedorId',
  'empresaId',
  'tabelaPrecoId',
] as const;

/** Finds out whether a change of an order reaches its lines, and has them worked out again then. */
@Service()
export class LinhasEmDia {
  private readonly injector = inject(Injector);
  private readonly gravaPedido = inject(GravaPedido);
  private readonly parteRepository = inject(PedidoTempMultiempresaRepository);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly messageService = inject(MessageService);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly flags = inject(ValidaFlagsUtil);

  /** The lines under another header. `copia`: they begin an order of today. */
  async recalcula(antes: PedidoComPartes, depois: PedidoComPartes, copia = false): Promise<LinhasRecalculadas> {
    const igual = SEGUIDAS_PELAS_LINHAS.every((coluna) => antes.pedido[coluna] === depois.pedido[coluna]);
    const mesmoCliente = antes.pedido.clienteId === depois.pedido.clienteId;
    const semEmpresa = antes.partes.some((parte) => parte.quantidadeItens > 0 && !temEmpresa(depois, parte));
    const outroVendedor = antes.pedido.vendedorId !== depois.pedido.vendedorId;
    // As for a copy, he may have lost a right, and another seller may lack one.
    const perdeDireitos = copia || (mesmoCliente && (semEmpresa || outroVendedor));
    const mudouTipo = ehBonificacao(antes.pedido) !== ehBonificacao(depois.pedido);
    if (igual && !perdeDireitos && !mudouTipo) return { gravacoes: [], semDireito: [] };
    const precos = await this.reprecificaLinhas();
    if (igual && !perdeDireitos) return { gravacoes: await precos.recalcularGanhos(depois), semDireito: [] };
    return precos.reprecifica(antes, depois, perdeDireitos);
  }

  /** What a line costs of the budget depends on the discounts that the lines of the order open. The seller is told of more. */
  async comDescontosEmDia<R>(pedido: PedidoTempModel, muda: () => Promise<R>): Promise<R> {
    const comDescontos = await this.itemPedidoTempRepository.descontoTotvsRmHabilitado(pedido);
    const resultado = await muda();
    const mudou = comDescontos !== (await this.itemPedidoTempRepository.descontoTotvsRmHabilitado(pedido));
    if (mudou) await this.recalcularVerbas(pedido);
    return resultado;
  }

  /** The last download may have taken the order's right to discounts. */
  async confereDescontos(pedido: PedidoTempModel): Promise<void> {
    if (!(await this.itemPedidoTempRepository.descontoTotvsRmHabilitado(pedido))) await this.recalcularVerbas(pedido);
  }

  private async recalcularVerbas(pedido: PedidoTempModel): Promise<void> {
    const [reprecificaLinhas, partes, antes] = await Promise.all([
      this.reprecificaLinhas(),
      this.parteRepository.findAllByPedido(pedido.id),
      this.linhas(pedido),
    ]);
    await this.gravaPedido.linhas(await reprecificaLinhas.recalcularVerbas({ pedido, partes }));
    const depois = await this.linhas(pedido);
    const jaPodiam = antes.filter(podeMais).map(({ id }) => id);
    const agoraPodem = depois.filter((linha) => podeMais(linha) && !jaPodiam.includes(linha.id)).length;
    if (agoraPodem) {
      const quantos = conta(agoraPodem, 'item', 'itens');
      const texto = `Descontos liberados! ${quantos} de antes sem desconto: negocie na aba Itens.`;
      void this.messageService.usaToast(texto, undefined, 'top', 5000);
    }
    const { casasDecimais } = this.flags;
    const perde = saldoDaVerba(antes, casasDecimais) - saldoDaVerba(depois, casasDecimais);
    if (perde <= 0 || !contaTemSaldoDeVerba(this.integracaoDaConta.atual, this.flags)) return;
    const texto = html`Menos de <b>${UNIDADES_PARA_DESCONTO} un.</b> dos produtos participantes: com os outros itens, a
      sua verba fica <b>${reais(perde)}</b> menor.`;
    void this.messageService.alertaComOk('atencao', texto);
  }

  private linhas({ id: pedidoTempId }: PedidoTempModel): Promise<ItemPedidoTempModel[]> {
    return this.itemPedidoTempRepository.findAllBy({ pedidoTempId });
  }

  /** Loaded with the first change. The negotiation knows the open order, so that it cannot be there before. */
  private async reprecificaLinhas(): Promise<ReprecificaLinhas> {
    const precos = await import('../precos/reprecifica-linhas');
    return this.injector.get(precos.ReprecificaLinhas);
  }
}

/** The order allows it a discount that it doesn't have. */
function podeMais({ descontoPermitido, percDescontoAplicado }: ItemPedidoTempModel): boolean {
  return (descontoPermitido ?? 0) > percDescontoAplicado;
}

function temEmpresa({ partes }: PedidoComPartes, { empresaId }: PedidoTempMultiEmpresaModel): boolean {
  return partes.some((parte) => parte.empresaId === empresaId);
}
