import { inject, Service } from '@angular/core';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { Relogio } from '../../public/relogio';
import { DateUtil } from '../../public/util/date.util';
import { EnumStatusPedido } from '../model/pedido.model';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { RetornosDosPedidos } from '../repositories/retornos-dos-pedidos';
import { SubpedidosRepository } from '../repositories/subpedidos.repository';
import { emAndamento } from '../repositories/verba-retida.repository';
import { PedidoUtil } from '../util/pedido.util';
import { diaApagaPedido } from './dia-apaga-pedido';

const CHAVE = 'config';

/** Each entry of the list is itself a JSON text. */
interface Envio {
  /** dd/mm/yyyy */
  dataEnvio: string;
  idPedido: number;
  statusPedido: number;
  /** d/m/yyyy */
  dataApagaPedido: string;
  /** Several sellers may work on this device, each with orders numbered from 1. */
  vendedor: string;
}

/** Sent orders leave the device some days later. */
@Service()
export class ApagaEnviados {
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly retornosDosPedidos = inject(RetornosDosPedidos);
  private readonly subpedidosRepository = inject(SubpedidosRepository);
  private readonly relogio = inject(Relogio);
  private readonly dateUtil = inject(DateUtil);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);

  salvandoDadosDeletarPedido(idPedido: number, statusPedido: number): void {
    const dia = this.relogio.agora();
    dia.setDate(dia.getDate() + diaApagaPedido());
    const dataApagaPedido = [dia.getDate(), dia.getMonth() + 1, dia.getFullYear()].join('/');
    const vendedor = this.cargaInicialUtil.chaveDoVendedor;
    const envio: Envio = { dataEnvio: this.dateUtil.hoje(), idPedido, statusPedido, dataApagaPedido, vendedor };
    grava([...envios(), envio]);
  }

  /** Orders whose day has come. */
  async vencidos(): Promise<number[]> {
    return envios()
      .filter(await this.quaisVencem())
      .map(({ idPedido }) => idPedido);
  }

  /** Those of `duvidas` stay for now. */
  async apagaVencidos(duvidas: readonly number[] = []): Promise<void> {
    const vence = await this.quaisVencem(duvidas);
    for (const { idPedido, dataEnvio } of envios().filter(vence)) {
      const pedido = await this.pedidoTempRepository.findOne(idPedido);
      // A new database counts its orders from 1 again: one sent after that day is another.
      const outro = this.dateUtil.convertDateToInt(pedido?.dataEnvioPedido) > this.dateUtil.convertDateToInt(dataEnvio);
      // Of one that the server has lost this device has the only copy.
      const perdido = pedido?.retornoPedidoId === 0;
      if (pedido?.statusPedido === EnumStatusPedido.ENVIADO && !outro && !perdido)
        await this.pedidoUtil.excluir(idPedido);
    }
    grava(envios().filter((envio) => !vence(envio)));
  }

  /** One that still owes the server something stays, and so does one that the ERP has not settled. */
  private async quaisVencem(duvidas: readonly number[] = []): Promise<(envio: Envio) => boolean> {
    const [devem, partes] = await Promise.all([
      this.subpedidosRepository.faltaEnviar(),
      this.retornosDosPedidos.partesRetornadas(),
    ]);
    const presos = [...devem, ...partes.filter(emAndamento)].map(({ pedidoTempId }) => pedidoTempId);
    const ficam = new Set([...duvidas, ...presos]);
    return (envio) =>
      envio.vendedor === this.cargaInicialUtil.chaveDoVendedor && !ficam.has(envio.idPedido) && this.venceu(envio);
  }

  private venceu({ dataApagaPedido }: Envio): boolean {
    const [dia, mes, ano] = dataApagaPedido.split('/').map(Number);
    return new Date(ano, mes - 1, dia) <= this.relogio.agora();
  }
}

function envios(): Envio[] {
  const textos = JSON.parse(localStorage.getItem(CHAVE) ?? '[]') as string[];
  return textos.map((texto) => JSON.parse(texto) as Envio);
}

function grava(lista: readonly Envio[]): void {
  localStorage.setItem(CHAVE, JSON.stringify(lista.map((envio) => JSON.stringify(envio))));
}
