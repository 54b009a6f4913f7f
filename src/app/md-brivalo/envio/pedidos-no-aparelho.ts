import { computed, inject, Service, signal } from '@angular/core';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { EnumStatusPedido } from '../model/pedido.model';
import { PedidoInteiro } from '../repositories/pedido-inteiro';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import type { PedidoParaEnvio } from '../repositories/repositorio-cabecalho';
import { type SubpedidoDevido, SubpedidosRepository } from '../repositories/subpedidos.repository';
import { semCopiaEmAndamento } from '../util/copia-em-andamento';
import { PedidoUtil } from '../util/pedido.util';

/** How many orders of the login's sellers are on this device, and which of them may go. */
@Service()
export class PedidosNoAparelho {
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly subpedidosRepository = inject(SubpedidosRepository);
  private readonly pedidoInteiro = inject(PedidoInteiro);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly banco = inject(SQLiteBrivaloProvider);

  private readonly pedidosTemp = signal<readonly PedidoParaEnvio[]>([]);
  private readonly com = (status: number) => this.pedidosTemp().filter((p) => p.statusPedido === status);
  /** An order without a value is not ready, unless a super offer hangs on it. */
  readonly pedidosProntos = computed(() => this.com(EnumStatusPedido.FINALIZADO).filter(temValor));
  /** Begun, or corrected since they were finished, or only with what no sending takes, such as a basket. The newest first. */
  readonly pedidosPorFinalizar = computed(() =>
    this.pedidosTemp()
      .filter((pedido) => soFaltaACesta(pedido) || (pedido.statusPedido === EnumStatusPedido.ABERTO && temAlgo(pedido)))
      .sort((a, b) => b.id - a.id),
  );
  readonly qutPedidosProntos = computed(() => this.pedidosProntos().length);
  readonly qutPedidosAberto = computed(() => this.com(EnumStatusPedido.ABERTO).length);
  readonly qutPedidosEnviados = computed(() => this.com(EnumStatusPedido.ENVIADO).length);

  /** What orders already sent still owe the server. */
  readonly subpedidosDevidos = signal<readonly SubpedidoDevido[]>([]);

  async recuperandoPedidosNaoEnviado(): Promise<void> {
    const temPedidos = await this.banco.jaSincronizado();
    const { listaVendedoresIds } = this.cargaInicialUtil;
    const [pedidos, devidos] = await Promise.all([
      temPedidos ? this.pedidoTempRepository.findAllPedidoTempParaEnvio(listaVendedoresIds) : [],
      temPedidos ? this.subpedidosRepository.porEnviar() : [],
    ]);
    this.pedidosTemp.set(pedidos);
    this.subpedidosDevidos.set(devidos);
  }

  /** Orders without a state or a client were never completed. A failure stands in nobody's way. */
  async excluiPedidosIncompletos(): Promise<void> {
    try {
      await semCopiaEmAndamento(async () => {
        const incompletos = await this.pedidoTempRepository.findAllWithWhere(
          `statusPedido IS NULL OR COALESCE(clienteIdStr, '') = ''`,
        );
        for (const { id } of incompletos) await this.pedidoUtil.excluir(id);
      });
      await this.pedidoInteiro.excluirOrfaos();
    } catch (erro) {
      console.error('Pedidos incompletos não foram excluídos', erro);
    }
  }
}

/** The order has been sent, or there is nothing else to send. */
export function soFaltaACesta(pedido: PedidoParaEnvio): boolean {
  return pedido.valorNaCesta > 0 && (pedido.statusPedido === EnumStatusPedido.ENVIADO || !temValor(pedido));
}

function temAlgo(pedido: PedidoParaEnvio): boolean {
  const { quantidadeItens, itensEmNegociacao, itensSemVenda } = pedido;
  return temValor(pedido) || quantidadeItens + itensEmNegociacao + itensSemVenda > 0;
}

function temValor({ valorTotal, valorSuperOferta }: PedidoParaEnvio): boolean {
  return valorTotal > 0 || valorSuperOferta > 0;
}
