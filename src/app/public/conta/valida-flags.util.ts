import { inject, Service, signal } from '@angular/core';
import { PedidoTempUtil } from '../../md-brivalo/util/pedido-temp.util';
import { ApiService } from '../lib/zumel/api.service';
import { html } from '../lib/zumel/html';
import { MessageService } from '../lib/zumel/message.service';
import { APP_CONFIG_DEFAULT } from '../perfil';
import { BaseStorageProvider, EmStorage } from '../providers/base-storage.provider';
import { SQLiteBrivaloProvider } from '../providers/sqlite-brivalo.provider';
import type { ContaConfigurada } from './externo.util';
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
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly messageService = inject(MessageService);
  private readonly pedidoTempUtil = inject(PedidoTempUtil);
  private readonly nuvem = inject(APP_CONFIG_DEFAULT).enderecos.nuvem;
  private conta = '';

  /** The flags kept on the device hold at once; the seller waits for the cloud only when there are none yet. */
  async validaFlags(identificadorConta: string): Promise<void> {
    this.conta = identificadorConta;
    const guardadas = (await this.guardadas())[identificadorConta];
    this.aplica(guardadas ?? {});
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

  /** False, after a word to the seller, when one more order would be too many. */
  async validaAberturaPedido(novos = 1): Promise<boolean> {
    const maximo = this.qutMaximaPedidosNaoEnviados;
    if (!maximo || !(await this.banco.existeTabela('pedido_temp'))) return true;
    const sql = 'SELECT count(*) AS abertos FROM pedido_temp WHERE statusPedido IN (0, 2)';
    const [{ abertos }] = await this.banco.findGeneric<{ abertos: number }>(sql);
    if (abertos + novos <= maximo) return true;
    const texto = html`Você já tem <b>${abertos}</b> pedidos não enviados, e o máximo é
      <b>${maximo}</b>.<br /><br />Envie ou exclua um deles para abrir outro.`;
    await this.messageService.alertaComOk('atencao', texto);
    return false;
  }

  private async atualiza(identificadorConta: string): Promise<void> {
    const { flags } = await this.buscaConfiguracao(identificadorConta);
    await this.guarda(identificadorConta, flags);
    if (this.conta === identificadorConta) this.aplica(flags);
  }

  private async guardadas(): Promise<FlagsPorConta> {
    return (await this.storage.getItem<FlagsPorConta>(EmStorage.CONFIGURACAO_ZELT)) ?? {};
  }

  private aplica(flags: Partial<FlagsDaConta>): void {
    const { exibeValorRentabilidade, validaEstoque } = this.atuais();
    // The screens of an open order have set these two.
    const daTela = this.pedidoTempUtil.pedidoTemp() && { exibeValorRentabilidade, validaEstoque };
    this.atuais.set({ ...FLAGS_PADRAO, ...flags, ...daTela });
  }
}
