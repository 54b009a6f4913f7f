import { inject, signal } from '@angular/core';
import { CargaInicialUtil } from '../../../../public/conta/carga-inicial.util';
import { html } from '../../../../public/lib/zumel/html';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import type { ClienteModel } from '../../../model/cliente.model';
import { EnumStatusPedido, type PedidoTempModel } from '../../../model/pedido.model';
import { ClienteRepository } from '../../../repositories/cliente.repository';
import { PARA_OUTRO_CLIENTE } from '../../../repositories/colunas-do-pedido';
import { type LinhaGuardada, LinhasDoDestino } from '../../../repositories/linhas-do-destino';
import { colunasDoCliente, PedidoUtil } from '../../../util/pedido.util';
import type { CabecalhoDoCliente } from './condicoes-do-cliente';
import { AceiteDoCliente } from './dados-aceite';
import { type FichaDoPedido, LeFichaDoPedido } from './dados-ficha';
import { DetalhePedidoPage, type ParteEscolhida } from './detalhe-pedido.page';

/** A promotion has gone with its lines. */
const { promocaoId, promocaoFechada, promocaoCmvId, ...SEM_PROMOCOES } = PARA_OUTRO_CLIENTE;
/** What comes back with a client: what is his alone, and whether he gets the order for nothing. */
const SO_DELE = [...(Object.keys(SEM_PROMOCOES) as (keyof PedidoTempModel)[]), 'tipoVendaId'] as const;

/** The header that the order gets with its next client. */
export interface ClienteTomado extends CabecalhoDoCliente {
  /** There is a stored order, which goes to him whole, or loses a company that no longer sells to him. */
  entrega: boolean;
}

/**
 * From the choice of a client to the header that the order has with him: he is shown, what speaks against him is told, and
 * what he could not buy is asked about. Nothing is stored here. The header tab makes it, for the order of its wizard.
 */
export class TomaCliente {
  private readonly detalhesPedido = inject(DetalhePedidoPage);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly aceiteDoCliente = inject(AceiteDoCliente);
  private readonly leFicha = inject(LeFichaDoPedido);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly linhasDoDestino = inject(LinhasDoDestino);
  private readonly messageService = inject(MessageService);

  private readonly cliente = this.pedidoUtil.cliente;
  readonly ficha = signal<FichaDoPedido | undefined>(undefined);
  readonly existemAlvarasVencidos = signal(false);
  /** The order as each client had it: after a wrong choice, what was his alone comes back with him. */
  private readonly pedidoDe = new Map<
    number,
    { pedido: PedidoTempModel; partes: readonly ParteEscolhida[]; linhas: readonly LinhaGuardada[] }
  >();

  /** Shows the client of a stored order. Asks nothing. */
  async recupera(cliente: ClienteModel): Promise<void> {
    const ficha = await this.leFicha.le(cliente.id);
    if (this.detalhesPedido.emUso()) await this.mostra(cliente, ficha, false);
  }

  /**
   * Undefined: a check or the seller has refused him, and the one before stays; or the seller has left the order.
   * `agendaId`: the visit to him that the order belongs to, if any; `vendedorId`: the seller it gets with him.
   */
  async toma(cliente: ClienteModel, agendaId: number, vendedorId?: number): Promise<ClienteTomado | undefined> {
    const [anterior, ficha, existemAlvaras] = [this.cliente(), this.ficha(), this.existemAlvarasVencidos()];
    const tomado = (await this.aceita(cliente)) ? await this.cabecalho(cliente, agendaId, vendedorId) : undefined;
    const fica = tomado && (!tomado.entrega || (await this.aceitaSemDireito(cliente, tomado)));
    if (!this.detalhesPedido.emUso()) return undefined;
    if (fica) return tomado;
    this.cliente.set(anterior);
    this.ficha.set(ficha);
    this.existemAlvarasVencidos.set(existemAlvaras);
    return undefined;
  }

  /** Once he has the order again, its lines are those of his own order as before. */
  async devolveNumeros(cliente: ClienteModel): Promise<void> {
    const antes = this.comoEra(cliente);
    const numeradas = antes?.linhas.filter(({ linha }) => linha.nItem) ?? [];
    if (!antes || !numeradas.length) return;
    const linhas = numeradas.map(({ destino, linha: { id, nItem } }) => ({ destino, linha: { id, nItem } }));
    await this.pedidoUtil.mudaLinhas(() => this.linhasDoDestino.muda(antes.pedido.id, linhas));
  }

  private async aceita(cliente: ClienteModel): Promise<boolean> {
    const novo = this.detalhesPedido.novo();
    const ficha = await this.leFicha.le(cliente.id);
    const objecoes = await this.aceiteDoCliente.objecoes(cliente, ficha, novo);
    if (!this.detalhesPedido.emUso()) return false;
    // A blocked client isn't even shown.
    if (!objecoes.includes('bloqueado')) await this.mostra(cliente, ficha, novo);
    return this.aceiteDoCliente.aceita(cliente, ficha, objecoes);
  }

  private async mostra(cliente: ClienteModel, ficha: FichaDoPedido, pedidoNovo: boolean): Promise<void> {
    this.cliente.set(cliente);
    this.ficha.set(ficha);
    const { documentos } = this.detalhesPedido.v;
    const comAviso = documentos && (await this.aceiteDoCliente.buscaAlvarasVencidos(ficha, pedidoNovo));
    this.existemAlvarasVencidos.set(comAviso);
  }

  private async cabecalho(
    cliente: ClienteModel,
    agendaId: number,
    vendedorId: number | undefined,
  ): Promise<ClienteTomado | undefined> {
    const pedido = this.pedidoUtil.pedidoTemp();
    const comItens = this.detalhesPedido.qutItens() > 0;
    const dele = pedido?.id && pedido.clienteId === cliente.id;
    if (pedido?.id) {
      const linhas = await this.linhasDoDestino.doPedido(pedido.id);
      this.pedidoDe.set(pedido.clienteId, { pedido, partes: this.detalhesPedido.partes(), linhas });
    }
    const anteriores = this.comTiposDe(cliente);
    const soDele = dele ? {} : this.soDele(cliente, agendaId);
    const antes = { pedido: pedido && { ...pedido, ...soDele }, partes: anteriores, comItens };
    const cabecalho = await this.detalhesPedido.condicoes.cabecalho(cliente, antes);
    if (!this.detalhesPedido.emUso()) return undefined;
    if (cabecalho.recusa) {
      await this.messageService.alertaComOk('atencao', cabecalho.recusa);
      return undefined;
    }
    // The last download may have taken a company from him.
    const semEmpresa = anteriores.some(
      (parte) =>
        this.pedidoUtil.comItens(parte) && !cabecalho.partes.some(({ empresaId }) => empresaId === parte.empresaId),
    );
    const mudancas = {
      ...soDele,
      ...cabecalho.mudancas,
      ...(!dele && { vendedorId: await this.vendedorDe(cliente, vendedorId ?? pedido?.vendedorId) }),
    };
    const entrega = Boolean(pedido?.id) && (!dele || semEmpresa);
    return { ...cabecalho, mudancas, entrega };
  }

  /** False: the seller would rather keep what this client may not buy. */
  private async aceitaSemDireito(cliente: ClienteModel, { mudancas, partes }: ClienteTomado): Promise<boolean> {
    const semDireito = await this.pedidoUtil.semDireito(comCliente(cliente, mudancas), partes);
    return this.aceiteDoCliente.tiraSemDireito(html`<b>${cliente.razaoSocial}</b> não pode comprar`, semDireito);
  }

  private comoEra({ id }: ClienteModel) {
    const antes = this.pedidoDe.get(id);
    return antes?.pedido.id === this.pedidoUtil.pedidoTemp()?.id ? antes : undefined;
  }

  private soDele(cliente: ClienteModel, daVisita: number): Partial<PedidoTempModel> {
    const antes = this.comoEra(cliente)?.pedido;
    if (!antes) return { agendaId: daVisita };
    return Object.fromEntries(SO_DELE.map((coluna) => [coluna, antes[coluna]]));
  }

  /** The parts with the operation types that they had for him. */
  private comTiposDe({ id: clienteId }: ClienteModel): readonly ParteEscolhida[] {
    const antes = this.pedidoDe.get(clienteId)?.partes ?? [];
    return this.detalhesPedido.partes().map((parte) => {
      const dele = parte.id && antes.find(({ id }) => id === parte.id);
      return dele ? { ...parte, tipoOperacaoIdStr: dele.tipoOperacaoIdStr } : parte;
    });
  }

  /** The seller of the order, or who serves its client instead. */
  private async vendedorDe({ id }: ClienteModel, doPedido: number | undefined): Promise<number | undefined> {
    const atendem = await this.clienteRepository.findVendedores(id);
    if (atendem.some((vendedorId) => vendedorId === doPedido)) return doPedido;
    return atendem.find((vendedorId) => this.cargaInicialUtil.listaVendedoresIds.includes(vendedorId)) ?? doPedido;
  }
}

/** What is stored with every change of a header. A finished order is open again. */
export function comCliente(
  cliente: ClienteModel | undefined,
  mudancas: Partial<PedidoTempModel>,
): Partial<PedidoTempModel> {
  return { ...(cliente && colunasDoCliente(cliente)), statusPedido: EnumStatusPedido.ABERTO, ...mudancas };
}
