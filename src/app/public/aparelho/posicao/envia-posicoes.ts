import { inject, Service } from '@angular/core';
import { CargaInicialUtil } from '../../conta/carga-inicial.util';
import { ExternoUtil } from '../../conta/externo.util';
import { ApiService } from '../../lib/zumel/api.service';
import { BaseStorageProvider, EmStorage } from '../../providers/base-storage.provider';
import { DateUtil } from '../../util/date.util';
import { Fila } from '../../util/fila';
import type { Posicao } from './posicao';

const GUARDADAS = 500;

interface PosicaoParaEnvio {
  contaId: number;
  vendedorId: number;
  latitude: number;
  longitude: number;
  precisao: number;
  dataHora: string;
}

/** Tells the maker's server where a seller was. What does not arrive goes with the next position. */
@Service()
export class EnviaPosicoes {
  private readonly api = inject(ApiService);
  private readonly storage = inject(BaseStorageProvider);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly externoUtil = inject(ExternoUtil);
  private readonly dateUtil = inject(DateUtil);
  /** One after the other: each reads the waiting ones and writes them back. */
  private readonly fila = new Fila();

  /** Never fails. */
  envia({ latitude, longitude, accuracy: precisao }: Posicao['coords']): Promise<void> {
    const { contaId, vendedorEscolhido } = this.cargaInicialUtil.dadosGerais;
    const { vendedorId } = vendedorEscolhido;
    const dataHora = this.dateUtil.getDataHoraFormatadaUSA();
    const nova = { contaId, vendedorId, latitude, longitude, precisao, dataHora };
    return this.fila
      .naVez(() => this.enviaComAsQueEsperam(nova))
      .catch((erro: unknown) => console.warn('A posição espera pelo próximo envio', erro));
  }

  /** Those of a seller who leaves this device. */
  esquece(contaId: number, vendedorId: number): Promise<void> {
    return this.fila.naVez(async () => {
      const ficam = (await this.guardadas()).filter((p) => p.contaId !== contaId || p.vendedorId !== vendedorId);
      await this.storage.setItem(ficam, EmStorage.POSICOES_PARA_ENVIO);
    });
  }

  private async guardadas(): Promise<PosicaoParaEnvio[]> {
    return (await this.storage.getItem<PosicaoParaEnvio[]>(EmStorage.POSICOES_PARA_ENVIO)) ?? [];
  }

  private async enviaComAsQueEsperam(nova: PosicaoParaEnvio): Promise<void> {
    const esperam = [...(await this.guardadas()), nova].slice(-GUARDADAS);
    await this.storage.setItem(esperam, EmStorage.POSICOES_PARA_ENVIO);
    const { dadosGerais, listaVendedoresIds } = this.cargaInicialUtil;
    // Those of another login wait until it is back: the server would refuse the whole list.
    const desteLogin = ({ contaId, vendedorId }: PosicaoParaEnvio) =>
      contaId === dadosGerais.contaId && listaVendedoresIds.includes(vendedorId);
    const corpo = esperam.filter(desteLogin).map(({ contaId, ...posicao }) => posicao);
    await this.api.post(`${this.externoUtil.ipZeltTecnologia}api/posicao/autosync/new/`, corpo, { semLoader: true });
    await this.storage.setItem(
      esperam.filter((posicao) => !desteLogin(posicao)),
      EmStorage.POSICOES_PARA_ENVIO,
    );
  }
}
