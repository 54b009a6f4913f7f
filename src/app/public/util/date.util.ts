import { inject, Service } from '@angular/core';
import { CargaInicialUtil } from '../conta/carga-inicial.util';
import { Relogio } from '../relogio';
import { carimboDoDia, dataBrasileira, dataDoBanco } from './dia';

/** When a seller last synchronised one of his databases on this device. */
export interface UltimaSync {
  vendedorId: number;
  /** dd/mm/yyyy */
  dataUltimaSync: string;
}

const VENDAS = 'ulimaSyncVendedorBrivalo';
const AGENDA = 'ulimaSyncVendedorAgenda';

/** Dates as day stamps (yyyymmdd) and texts, and the book of the last synchronisations. */
@Service()
export class DateUtil {
  private readonly relogio = inject(Relogio);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);

  /** The chosen seller's records, as the last look-up found them. */
  ultimaSync: UltimaSync | null = null;
  ultimaSyncAgenda: UltimaSync | null = null;

  convertDateToInt(data: string | null | undefined): number {
    return carimboDoDia(data);
  }

  /** The local day, dd/mm/yyyy. */
  hoje(): string {
    return dataBrasileira(this.relogio.agora());
  }

  /** Without a date the seller counts as never synchronised. */
  salvaDataUltimaSyncBrivalo(vendedorId: number, data: string | undefined): void {
    grava(VENDAS, vendedorId, data);
  }

  salvaDataUltimaSyncAgenda(vendedorId: number, data: string | undefined): void {
    grava(AGENDA, vendedorId, data);
  }

  verificaDataUltimaSyncBrivalo(): UltimaSync | null {
    return (this.ultimaSync = this.registroDoVendedor(VENDAS));
  }

  verificaDataUltimaSyncAgenda(): UltimaSync | null {
    return (this.ultimaSyncAgenda = this.registroDoVendedor(AGENDA));
  }

  deletaInformacaoLocalStorage(login: { vendedorEscolhido: { vendedorId: number } }): void {
    for (const chave of [AGENDA, VENDAS]) apaga(chave, login.vendedorEscolhido.vendedorId);
  }

  /** From the same day of last year up to today. */
  isDataPeriodoDozeMeses(data: string): boolean {
    const hoje = this.convertDateToInt(this.hoje());
    const dia = this.convertDateToInt(data);
    return dia >= hoje - 10_000 && dia <= hoje;
  }

  /** The day that the text names, dd/mm/yyyy. */
  padronizeDate(data: string | null | undefined): string {
    const dia = String(this.convertDateToInt(data));
    return dia === '0' ? '' : `${dia.slice(6)}/${dia.slice(4, 6)}/${dia.slice(0, 4)}`;
  }

  comparacaoDataAtual(data: string | null | undefined): boolean {
    return this.convertDateToInt(data) === this.convertDateToInt(this.hoje());
  }

  comparacaoDataAnterior(data: string | null | undefined): boolean {
    return this.comparacaoEntreDatas(data, this.hoje());
  }

  /** Whether the first day comes before the second. No date comes before none: a price table without end never ends. */
  comparacaoEntreDatas(a: string | null | undefined, b: string): boolean {
    const dia = this.convertDateToInt(a);
    return dia > 0 && dia < this.convertDateToInt(b);
  }

  /** yyyy-mm-dd hh:mm:ss in local time, whose text order is the order in time. */
  getDataHoraFormatadaUSA(data: Date = this.relogio.agora()): string {
    return `${dataDoBanco(data)} ${data.toTimeString().slice(0, 8)}`;
  }

  private registroDoVendedor(chave: string): UltimaSync | null {
    const { vendedorId } = this.cargaInicialUtil.dadosGerais.vendedorEscolhido;
    return le(chave).find((r) => r.vendedorId === vendedorId) ?? null;
  }
}

function le(chave: string): UltimaSync[] {
  return JSON.parse(localStorage.getItem(chave) ?? '[]') as UltimaSync[];
}

function apaga(chave: string, vendedorId: number): void {
  localStorage.setItem(chave, JSON.stringify(le(chave).filter((r) => r.vendedorId !== vendedorId)));
}

function grava(chave: string, vendedorId: number, dataUltimaSync: string | undefined): void {
  if (!dataUltimaSync) return apaga(chave, vendedorId);
  const lista = le(chave);
  const registro = lista.find((r) => r.vendedorId === vendedorId);
  if (registro) registro.dataUltimaSync = dataUltimaSync;
  else lista.push({ vendedorId, dataUltimaSync });
  localStorage.setItem(chave, JSON.stringify(lista));
}
