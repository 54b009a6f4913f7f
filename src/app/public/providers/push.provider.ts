import { inject, Service } from '@angular/core';
import { CargaInicialUtil } from '../conta/carga-inicial.util';
import { ApiService } from '../lib/zumel/api.service';
import { html } from '../lib/zumel/html';
import { APP_CONFIG_DEFAULT } from '../perfil';

/** Sends messages to the devices of the app's users. */
@Service()
export class PushProvider {
  private readonly api = inject(ApiService);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly perfil = inject(APP_CONFIG_DEFAULT);

  /** How the support task on this device stands; empty when there was none. */
  statusTarefa = '';

  /** Does not wait for the answer and never fails. */
  async sendPushNotification(corpo: object): Promise<void> {
    this.envia(corpo).catch((erro: unknown) => console.warn('O push não saiu', erro));
  }

  /** For who is told how it went. */
  async envia(corpo: object): Promise<void> {
    const headers = { 'Content-Type': 'application/json', Authorization: `Basic ${this.perfil.push.restApiKey}` };
    const opcoes = { headers, params: { isHeader: 'no' }, semLoader: true };
    await this.api.post(`${this.perfil.enderecos.push}api/v1/notifications`, corpo, opcoes);
  }

  /** Tells the author of a support task how it ended. `erro` is the reason of a failure. */
  async preencherRespostaTarefa(
    tituloMensagem: string,
    mensagem: string,
    erro: string | null | undefined,
    autorId: number | string,
    autorIdentificadorConta: number | string,
  ): Promise<void> {
    const { contaId, identificadorConta, vendedorEscolhido } = this.cargaInicialUtil.dadosGerais;
    const { vendedorId, vendedorNome } = vendedorEscolhido;
    const conta = `Identificador: ${contaId} - ${seguro(identificadorConta)} <br> Vendedor: ${vendedorId} - ${seguro(vendedorNome)}`;
    const motivo = erro == null ? '' : `<br><br> Motivo: <b>${seguro(erro)}</b>`;
    const en = `<b>${seguro(tituloMensagem)}</b> <br><br> ${conta} <br><br> <b> <text>${seguro(mensagem)}</text></b> ${motivo}`;
    await this.sendPushNotification(this.paraLogin(autorId, autorIdentificadorConta, en, { foo: 'bar' }));
  }

  /** A message that reaches only the devices of one login of one account. */
  paraLogin(loginId: number | string, identificadorConta: number | string, en: string, data: object): object {
    const marca = (key: string, value: number | string) => ({ field: 'tag', key, relation: '=', value: String(value) });
    return {
      app_id: this.perfil.push.appId,
      filters: [marca('loginId', loginId), { operator: 'AND' }, marca('identificadorConta', identificadorConta)],
      data,
      contents: { en },
    };
  }
}

function seguro(texto: string): string {
  return html`${texto}`.texto;
}
