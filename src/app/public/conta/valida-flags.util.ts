import { inject, Service, signal } from '@angular/core';
import { ApiService } from '../lib/zumel/api.service';
import { APP_CONFIG_DEFAULT } from '../perfil';
import { BaseStorageProvider, EmStorage } from '../providers/base-storage.provider';
import type { ContaConfigurada } from './externo.util';
import { FLAGS_PADRAO, type FlagsDaConta } from './flags-da-conta';

class Flags {
  private readonly atuais = signal<FlagsDaConta>(FLAGS_PADRAO);

  constructor() {
    for (const nome of Object.keys(FLAGS_PADRAO) as (keyof FlagsDaConta)[]) {
      Object.defineProperty(this, nome, { get: () => this.atuais()[nome] });
    }
  }

  /** All flags of an account at once. One that it does not name, or sets to false or null in place of a value, has its default. */
  define(flags: Partial<FlagsDaConta>): void {
    const postas = Object.entries(flags).filter(
      ([nome, valor]) => typeof valor === typeof FLAGS_PADRAO[nome as keyof FlagsDaConta],
    );
    this.atuais.set({ ...FLAGS_PADRAO, ...Object.fromEntries(postas) });
  }
}

/** The flags as properties, which every screen sees change. */
const FlagsComoCampos = Flags as new () => Flags & Readonly<FlagsDaConta>;

/** The account's entry in the cloud storage. */
export interface ConfiguracaoDaConta extends ContaConfigurada {
  flags: Partial<FlagsDaConta>;
}

type FlagsPorConta = Record<string, Partial<FlagsDaConta> | undefined>;

/** The configuration of the account. */
@Service()
export class ValidaFlagsUtil extends FlagsComoCampos {
  private readonly api = inject(ApiService);
  private readonly storage = inject(BaseStorageProvider);
  private readonly nuvem = inject(APP_CONFIG_DEFAULT).enderecos.nuvem;
  private conta = '';

  /** The flags kept on the device hold at once; the seller waits for the cloud only when there are none yet. */
  async validaFlags(identificadorConta: string): Promise<void> {
    this.conta = identificadorConta;
    const guardadas = (await this.guardadas())[identificadorConta];
    this.define(guardadas ?? {});
    const atualizacao = this.atualiza(identificadorConta).catch((erro: unknown) => {
      console.warn('As configurações da conta não vieram; valem as guardadas', erro);
    });
    if (!guardadas) await atualizacao;
  }

  buscaConfiguracao(identificadorConta: string): Promise<ConfiguracaoDaConta> {
    const url = `${this.nuvem}appConfig/${encodeURIComponent(identificadorConta)}.json`;
    return this.api.get(url, { params: { isHeader: 'no' }, exige: 'idConta', semLoader: true });
  }

  /** For the next start, with or without a connection. */
  async guarda(identificadorConta: string, flags: Partial<FlagsDaConta>): Promise<void> {
    await this.storage.setItem(
      { ...(await this.guardadas()), [identificadorConta]: flags },
      EmStorage.CONFIGURACAO_ZELT,
    );
  }

  private async atualiza(identificadorConta: string): Promise<void> {
    const { flags } = await this.buscaConfiguracao(identificadorConta);
    await this.guarda(identificadorConta, flags);
    if (this.conta === identificadorConta) this.define(flags);
  }

  private async guardadas(): Promise<FlagsPorConta> {
    return (await this.storage.getItem<FlagsPorConta>(EmStorage.CONFIGURACAO_ZELT)) ?? {};
  }
}
