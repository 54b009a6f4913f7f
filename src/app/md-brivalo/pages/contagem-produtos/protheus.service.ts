import { inject, Service } from '@angular/core';
import { PedidoDireto } from '../../../public/aparelho/pedido-direto';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { FalhaServidor, recusa, SEM_CONEXAO, semResposta } from '../../../public/lib/zumel/api.service';

/** The Protheus server of the account, which is the customer's own. */
@Service()
export class ProtheusService {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly pedidoDireto = inject(PedidoDireto);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);

  /** What it wants with every request. */
  get headers(): Record<string, string> {
    return { 'Content-Type': 'application/json', ...this.cargaInicialUtil.dadosGerais.headersProtheus };
  }

  endereco(caminho: string): string {
    return this.validaFlagsUtil.urlProtheus + caminho;
  }

  /** Fails with `FalhaServidor` unless the server takes it. The login page of a hotspot answers for no server. */
  async envia(caminho: string, corpo: object): Promise<void> {
    const url = this.endereco(caminho);
    const { status, corpo: dito } = await this.pedidoDireto.post(url, corpo, this.headers).catch((erro: unknown) => {
      console.warn(url, erro);
      throw semResposta(url);
    });
    if (status < 200 || status > 299) throw recusa(status, dito);
    if (typeof dito === 'string' && /^\s*<(!doctype\s+)?html/i.test(dito)) throw new FalhaServidor(0, SEM_CONEXAO);
  }
}
