import { inject, Service } from '@angular/core';
import { CargaInicialUtil } from '../../conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../conta/valida-flags.util';
import { ApiService } from '../../lib/zumel/api.service';
import { APP_CONFIG_DEFAULT } from '../../perfil';
import { FalhaAparelho } from '../falha-aparelho';
import { distancia, type Ponto } from './distancia';
import { EnviaPosicoes } from './envia-posicoes';
import { type ComoMedir, PosicaoService, type Posicao } from './posicao';

const ESPERA_MS = 30_000;

/** Where the seller stands, and whether that is at the client. */
export interface PosicaoVendedorClienteModel {
  informacao: string;
  /** Metres; null when the client's point is not known. */
  distancia: number | null;
  estaNoLocal: boolean | null;
  latitudeUsuario: number | null;
  longitudeUsuario: number | null;
}

export interface DestinoDaPosicao {
  /** The client's point, when he has one. */
  cliente?: Ponto | null;
  medida?: ComoMedir;
  /** Where the record is kept; `precisao` in metres. */
  guarda?: (posicao: PosicaoVendedorClienteModel, precisao: number) => Promise<unknown>;
}

/** Position of the phone and distance to a client. */
@Service()
export class TrackServiceMap {
  private readonly posicaoService = inject(PosicaoService);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly enviaPosicoes = inject(EnviaPosicoes);
  private readonly api = inject(ApiService);
  private readonly perfil = inject(APP_CONFIG_DEFAULT);

  /** The last reading; null while one is under way and after one that found nothing. */
  position: Posicao | null = null;
  /** Why the last reading found nothing. */
  falha?: FalhaAparelho;
  posicaoAtualVendedorCliente: PosicaoVendedorClienteModel = {
    informacao: 'Buscando localização!',
    distancia: null,
    estaNoLocal: null,
    latitudeUsuario: null,
    longitudeUsuario: null,
  };
  private leitura?: Promise<Posicao | undefined>;

  /**
   * Never fails: without a position `falha` says why. Those who ask at the same time share one reading, unless one wants
   * it measured in a way of his own.
   */
  localizacaoAtualDispositivo(medida?: ComoMedir): Promise<Posicao | undefined> {
    if (medida) return this.le(medida);
    this.leitura ??= this.le().finally(() => (this.leitura = undefined));
    return this.leitura;
  }

  /** Why a place can't tell whether the seller is at a client, and what he can do; nothing where it can. */
  imprecisa(precisao: number): string | undefined {
    const raio = this.validaFlagsUtil.distanciaVendedorClienteAgenda;
    if (!raio || precisao <= raio) return undefined;
    const metros = Math.round(precisao).toLocaleString('pt-BR');
    return `O celular só informa uma posição aproximada, com erro de até ${metros} metros. Permita a localização exata nas configurações do aparelho.`;
  }

  /** Measures the way between both and keeps the result in `posicaoAtualVendedorCliente`. */
  getPositionVendedorClienteAgenda(
    latitudeUsuario: number,
    longitudeUsuario: number,
    latitudeCliente: number,
    longitudeCliente: number,
    precisao = 0,
  ): void {
    const raio = this.validaFlagsUtil.distanciaVendedorClienteAgenda;
    const metros = distancia(
      { latitude: latitudeUsuario, longitude: longitudeUsuario },
      { latitude: latitudeCliente, longitude: longitudeCliente },
    );
    const estaNoLocal = metros <= raio;
    this.posicaoAtualVendedorCliente = {
      informacao: estaNoLocal
        ? `Você está no raio aceitável de ${raio} metros do cliente!`
        : (this.imprecisa(precisao) ?? 'Sua posição não está de acordo com a do cliente!'),
      distancia: metros,
      estaNoLocal,
      latitudeUsuario,
      longitudeUsuario,
    };
  }

  /**
   * One check-in: reads the position, measures it against the client's point and keeps it. Nothing when no position was
   * found; `falha` then says why. A user without GPS is registered at 0 and 0.
   */
  async registraPosicao({
    cliente,
    medida,
    guarda,
  }: DestinoDaPosicao): Promise<PosicaoVendedorClienteModel | undefined> {
    const semGps = this.cargaInicialUtil.dadosGerais.isDesabilitaGps;
    const coords = semGps
      ? { latitude: 0, longitude: 0, accuracy: 0 }
      : (await this.localizacaoAtualDispositivo(medida))?.coords;
    if (!coords) return undefined;
    const { latitude, longitude, accuracy } = coords;
    if (cliente && !semGps) {
      this.getPositionVendedorClienteAgenda(latitude, longitude, cliente.latitude, cliente.longitude, accuracy);
    } else {
      this.posicaoAtualVendedorCliente = {
        informacao: 'Cliente sem posição cadastrada!',
        distancia: null,
        estaNoLocal: false,
        latitudeUsuario: latitude,
        longitudeUsuario: longitude,
      };
    }
    const registro = this.posicaoAtualVendedorCliente;
    await guarda?.(registro, accuracy);
    if (!semGps) void this.enviaPosicoes.envia(coords);
    return registro;
  }

  /** The point of an address, as the map knows it. */
  async coordenadasDoEndereco(address: string): Promise<Ponto | undefined> {
    const { results } = await this.api.get<{ results: { geometry: { location: { lat: number; lng: number } } }[] }>(
      `${this.perfil.enderecos.mapa}geocode/json`,
      { params: { address, key: this.perfil.chaveMapa, isHeader: 'no' } },
    );
    const lugar = results.at(0)?.geometry.location;
    return lugar && { latitude: lugar.lat, longitude: lugar.lng };
  }

  private async le(medida?: ComoMedir): Promise<Posicao | undefined> {
    this.position = null;
    this.falha = undefined;
    try {
      return (this.position = await Promise.race([this.posicaoService.atual(medida), semResposta()]));
    } catch (erro) {
      console.warn('Sem posição', erro);
      this.falha = erro instanceof FalhaAparelho ? erro : new FalhaAparelho('gpsSemSinal');
      return undefined;
    }
  }
}

/** A browser does not count the time that its question for the permission stays open. */
function semResposta(): Promise<never> {
  return new Promise((_, falhou) => setTimeout(() => falhou(new FalhaAparelho('gpsSemSinal')), ESPERA_MS));
}
