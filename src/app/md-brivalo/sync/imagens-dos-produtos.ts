import { inject, Service } from '@angular/core';
import { ImagensGuardadas } from '../../public/aparelho/imagens-guardadas';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { ApiService, FalhaServidor } from '../../public/lib/zumel/api.service';
import { emParalelo } from '../../public/util/em-paralelo';
import { FotosGuardadas } from '../util/fotos-guardadas';
import type { OpcoesDaSync } from '../../public/sincronizacao/corrida-da-sync';

const IMAGENS_JUNTAS = 6;

/** Fetches pictures from the gateway into the folder of the same name. */
@Service()
export class ImagensDosProdutos {
  private readonly api = inject(ApiService);
  private readonly imagensGuardadas = inject(ImagensGuardadas);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly fotosGuardadas = inject(FotosGuardadas);

  /**
   * What is missing: a run that broke off goes on where it stopped. The list does not tell which have changed, so that with
   * nothing missing `todasDeNovo` decides.
   */
  async baixa({ progresso, sinal }: OpcoesDaSync, todasDeNovo: () => Promise<boolean>): Promise<void> {
    const nomes = await this.noServidor('imgAws', sinal);
    await this.imagensGuardadas.criaPasta('imgAws');
    const guardadas = new Set(await this.imagensGuardadas.nomes('imgAws'));
    const listadas = new Set(nomes);
    for (const nome of guardadas) if (!listadas.has(nome)) await this.imagensGuardadas.apaga('imgAws', nome);
    const novas = nomes.filter((nome) => !guardadas.has(nome));
    const faltam = novas.length || !nomes.length || !(await todasDeNovo()) ? novas : nomes;
    let feitas = nomes.length - faltam.length;
    const mostra = () =>
      progresso?.set({
        tabela: 'Imagens dos produtos',
        feitas,
        total: nomes.length,
        pagina: 0,
        paginas: 0,
        inserindo: false,
      });
    mostra();
    await emParalelo(IMAGENS_JUNTAS, faltam, async (nome) => {
      const imagem = await this.busca('imgAws', nome, sinal);
      if (imagem) await this.imagensGuardadas.guarda('imgAws', nome, imagem);
      feitas++;
      mostra();
    });
    this.fotosGuardadas.esquece();
  }

  /** Runs in the background of the connection screen: without it the former pictures stay. */
  async downloadImgFixaDadosPedido(): Promise<void> {
    await this.baixaFixas().catch((erro: unknown) => console.warn('As imagens fixas não foram atualizadas', erro));
  }

  /** The few pictures that the account shows in its order headers: those of the server take the place of all former ones. */
  private async baixaFixas(): Promise<void> {
    const nomes = await this.noServidor('imgFixa');
    const imagens = await Promise.all(nomes.map((nome) => this.busca('imgFixa', nome)));
    await this.imagensGuardadas.apagaPasta('imgFixa');
    await this.imagensGuardadas.criaPasta('imgFixa');
    for (const [i, imagem] of imagens.entries()) {
      if (imagem) await this.imagensGuardadas.guarda('imgFixa', nomes[i], imagem);
    }
  }

  /** A run that the seller follows, and can cancel, outlives lost requests. */
  private async noServidor(pasta: string, sinal?: AbortSignal): Promise<string[]> {
    const nomes = await this.api.get<string[]>(this.endereco(pasta), {
      semLoader: true,
      sinal,
      insiste: Boolean(sinal),
    });
    return nomes.map((nome) => nome.replace(/\.png$/, ''));
  }

  /** Nothing when the picture was taken away since the list was made. */
  private async busca(pasta: string, nome: string, sinal?: AbortSignal): Promise<Blob | undefined> {
    const url = `${this.endereco(pasta)}/${encodeURIComponent(nome)}.png`;
    try {
      return await this.api.get<Blob>(url, { tipo: 'blob', semLoader: true, sinal, insiste: Boolean(sinal) });
    } catch (erro) {
      if (erro instanceof FalhaServidor && erro.status === 404) return undefined;
      throw erro;
    }
  }

  private endereco(pasta: string): string {
    return `${this.cargaInicialUtil.enderecoVtx}api/imagens/${pasta}`;
  }
}
