/*
 * Holds the account's flags in one signal that starts with the defaults and is filled from device
 * storage, then from the cloud. Reading or assigning a flag as a property goes through that
 * signal, so whatever read it reactively follows the change. A cloud answer is stored before it is
 * applied, and each application starts again from the defaults.
 */
import { inject, Service, signal } from '@angular/core';
import { PedidoTempUtil } from '../../md-brivalo/util/pedido-temp.util';
import { ApiService } from '../lib/zumel/api.service';
import { APP_CONFIG_DEFAULT } from '../perfil';
import { BaseStorageProvider, EmStorage } from '../providers/base-storage.provider';
import { FLAGS_PADRAO, type FlagsDaConta } from './flags-da-conta';

class Flags {
  protected readonly atuais = signal<FlagsDaConta>(FLAGS_PADRAO);

  constructor() {
    for (const nome of Object.keys(FLAGS_PADRAO) as (keyof FlagsDaConta)[]) {
      // Only names in FLAGS_PADRAO get an accessor. These are not enumerable, so a spread of the
      // object misses them.
      Object.defineProperty(this, nome, {
        get: () => this.atuais()[nome],
        set: (valor) => this.define({ [nome]: valor }),
      });
    }
  }

  define(flags: Partial<FlagsDaConta>): void {
    this.atuais.update((atuais) => ({ ...atuais, ...flags }));
  }
}

/** The flags as properties, which every screen sees change. */
const FlagsComoCampos = Flags as new () => Flags & FlagsDaConta;

interface Guardadas {
  identificadorConta: string;
  flags: Partial<FlagsDaConta>;
}

/** The configuration of the account. */
@Service()
export class ValidaFlagsUtil extends FlagsComoCampos {
  private readonly api = inject(ApiService);
  private readonly storage = inject(BaseStorageProvider);
  private readonly pedidoTempUtil = inject(PedidoTempUtil);
  private readonly nuvem = inject(APP_CONFIG_DEFAULT).enderecos.nuvem;

  /** The flags kept on the device hold at once; the seller waits for the cloud only when there are none yet. */
  async validaFlags(identificadorConta: string): Promise<void> {
    const guardadas = await this.storage.getItem<Guardadas>(EmStorage.CONFIGURACAO_ZELT);
    const daConta = guardadas?.identificadorConta === identificadorConta ? guardadas.flags : undefined;
    // Flags kept for another account count as none: the defaults replace them at once.
    this.aplica(daConta ?? {});
    // Caught here because the call may go unawaited; when it is awaited, a failed download still
    // lets validaFlags finish.
    const busca = this.busca(identificadorConta).catch((erro: unknown) => {
      console.warn('As configurações da conta não vieram; valem as guardadas', erro);
    });
    if (!daConta) await busca;
  }

  private async busca(identificadorConta: string): Promise<void> {
    const url = `${this.nuvem}appConfig/${encodeURIComponent(identificadorConta)}.json`;
    const { flags } = await this.api.get<Guardadas>(url, { params: { isHeader: 'no' }, semLoader: true });
    await this.storage.setItem({ identificadorConta, flags }, EmStorage.CONFIGURACAO_ZELT);
    this.aplica(flags);
  }

  private aplica(flags: Partial<FlagsDaConta>): void {
    const { exibeValorRentabilidade, validaEstoque } = this.atuais();
    // The screens of an open order have set these two.
    const daTela = this.pedidoTempUtil.pedidoTemp && { exibeValorRentabilidade, validaEstoque };
    // The later spread wins: account over defaults, screens over both.
    this.atuais.set({ ...FLAGS_PADRAO, ...flags, ...daTela });
  }
}
