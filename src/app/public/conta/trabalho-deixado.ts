import { inject, Injector, Service, signal } from '@angular/core';
import { ArquivosUtil } from '../arquivos/arquivos.util';
import { LoaderService } from '../lib/zumel/loader.service';
import { BancosDoVendedor } from '../providers/bancos-do-vendedor';
import { BaseStorageProvider, EmStorage } from '../providers/base-storage.provider';
import { CargaInicialUtil } from './carga-inicial.util';
import type { UsuarioLogado } from './logins-salvos';
import { POR_ENVIAR } from './por-enviar';

/** What waits for the server in the databases of a seller whom a login does not work as now. */
export interface Deixado {
  idConta: number;
  login: string;
  vendedorId: number;
  vendedorNome: string;
  /** As in "2 visitas". */
  porEnviar: string[];
}

/** Closed databases stay as they are, so what they hold is noted when the seller leaves them. */
@Service()
export class TrabalhoDeixado {
  private readonly storage = inject(BaseStorageProvider);
  private readonly bancos = inject(BancosDoVendedor);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly loaderService = inject(LoaderService);
  private readonly arquivosUtil = inject(ArquivosUtil);
  private readonly carregaPorEnviar = inject(POR_ENVIAR);
  private readonly injector = inject(Injector);

  /** Of all logins of this device. */
  readonly lista = signal<readonly Deixado[]>([]);

  /** Never fails: nobody is kept in a database that can't be read. */
  async anota({ login, appConfig: { idConta }, dadosGerais }: UsuarioLogado): Promise<Deixado | undefined> {
    const { vendedorId, vendedorNome } = dadosGerais.vendedorEscolhido;
    try {
      const porEnviar = await (await this.trabalho()).lista();
      if (!porEnviar.length) return undefined;
      const deixado = { idConta, login, vendedorId, vendedorNome, porEnviar };
      await this.muda((lista) => [...lista.filter((outro) => !mesmoVendedor(outro, deixado)), deixado]);
      return deixado;
    } catch (erro) {
      console.warn(`Não se sabe o que ficou com o vendedor ${vendedorId}`, erro);
      return undefined;
    }
  }

  /** What the sellers of a login have left. */
  async doLogin({ login, appConfig: { idConta } }: UsuarioLogado): Promise<Deixado[]> {
    const lista = (await this.storage.getItem<Deixado[]>(EmStorage.TRABALHO_DEIXADO)) ?? [];
    return lista.filter((deixado) => deixado.login === login && deixado.idConta === idConta);
  }

  /** The seller is at work again, gone from this device, or his note was read. */
  esquece(vendedor: Pick<Deixado, 'idConta' | 'vendedorId'>): Promise<void> {
    return this.muda((lista) => lista.filter((outro) => !mesmoVendedor(outro, vendedor)));
  }

  /** The orders among it, for a seller who can't send them any more. False when there are none. */
  async oferecePdf({ idConta, vendedorId }: Deixado): Promise<boolean> {
    const { contaId, vendedorEscolhido } = this.cargaInicialUtil.dadosGerais;
    const pdf = await this.loaderService.durante(async () => {
      await this.bancos.abre(vendedorId, idConta);
      try {
        return await (await this.trabalho()).pedidosEmPdf();
      } finally {
        await this.bancos.abre(vendedorEscolhido.vendedorId, contaId);
      }
    });
    if (pdf) await this.arquivosUtil.ofereceArquivo(pdf);
    return pdf !== undefined;
  }

  private async trabalho() {
    return this.injector.get(await this.carregaPorEnviar());
  }

  /** Another tab may have written meanwhile. */
  private async muda(troca: (lista: readonly Deixado[]) => readonly Deixado[]): Promise<void> {
    const lista = troca((await this.storage.getItem<Deixado[]>(EmStorage.TRABALHO_DEIXADO)) ?? []);
    await this.storage.setItem(lista, EmStorage.TRABALHO_DEIXADO);
    this.lista.set(lista);
  }
}

type Vendedor = Pick<Deixado, 'idConta' | 'vendedorId'>;

function mesmoVendedor(a: Vendedor, b: Vendedor): boolean {
  return a.idConta === b.idConta && a.vendedorId === b.vendedorId;
}
