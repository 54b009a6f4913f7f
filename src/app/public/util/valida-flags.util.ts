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

/** The configuration of the account. */
@Service()
export class ValidaFlagsUtil extends FlagsComoCampos {
  private readonly api = inject(ApiService);
  private readonly storage = inject(BaseStorageProvider);
  private readonly pedidoTempUtil = inject(PedidoTempUtil);
  private readonly nuvem = inject(APP_CONFIG_DEFAULT).enderecos.nuvem;

  /** Without a connection the flags of the last time hold. */
  async validaFlags(identificadorConta: string): Promise<void> {
    try {
      const url = `${this.nuvem}appConfig/${identificadorConta}.json`;
      const conta = await this.api.get<{ flags: Partial<FlagsDaConta> }>(url, {
        params: { isHeader: 'no' },
        semLoader: true,
      });
      await this.storage.setItem({ identificadorConta, flags: conta.flags }, EmStorage.CONFIGURACAO_ZELT);
    } catch (erro) {
      console.warn('As configurações da conta não vieram; valem as guardadas', erro);
    }
    const guardadas = await this.storage.getItem<{ identificadorConta: string; flags: Partial<FlagsDaConta> }>(
      EmStorage.CONFIGURACAO_ZELT,
    );
    const { exibeValorRentabilidade, validaEstoque } = this.atuais();
    this.atuais.set({
      ...FLAGS_PADRAO,
      ...(guardadas?.identificadorConta === identificadorConta ? guardadas.flags : {}),
      // The screens of an open order have set these two.
      ...(this.pedidoTempUtil.pedidoTemp && { exibeValorRentabilidade, validaEstoque }),
    });
  }
}
