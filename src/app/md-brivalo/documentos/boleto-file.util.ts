import { inject, Service } from '@angular/core';
import { ArquivosUtil } from '../../public/arquivos/arquivos.util';
import { ExternoUtil } from '../../public/conta/externo.util';
import { ApiService, type Parametros } from '../../public/lib/zumel/api.service';
import { type Boleto, pdfDosBoletos } from './pdf-do-boleto';

interface Titulo {
  numeroTitulo: string;
  tituloParcela: string;
  clienteId: number;
}

/** Bank payment forms as PDF. */
@Service()
export class BoletoFileUtil {
  private readonly api = inject(ApiService);
  private readonly externoUtil = inject(ExternoUtil);
  private readonly arquivosUtil = inject(ArquivosUtil);

  /** `pedidoId` is the server's. */
  async touchGerarBoletoPedido(pedidoId: number): Promise<void> {
    if (await this.arquivosUtil.confirma('boleto', `do pedido ${pedidoId}`)) await this.getBoletoPedido(pedidoId);
  }

  async touchGerarBoletoTituloPedido({ numeroTitulo, tituloParcela, clienteId }: Titulo): Promise<void> {
    if (!(await this.arquivosUtil.confirma('boleto', `do título ${numeroTitulo}`))) return;
    // Some ERPs have letters in their numbers.
    await this.getBoletoPedido(null, Number(numeroTitulo) || numeroTitulo, tituloParcela, clienteId);
  }

  /** All of an order, or that of one bill. */
  getBoletoPedido(
    pedidoId: number | null,
    numeroTitulo?: number | string,
    tituloParcela?: string,
    clienteId?: number,
  ): Promise<void> {
    return this.gera(pedidoId === null ? { numeroTitulo, tituloParcela, clienteId } : { pedidoId });
  }

  /** `id` of a row of BOLETO_TITULO; -1 when the bill has none. */
  getBoletoTitulo(id: number): Promise<void> {
    return this.gera({ boletoTituloId: id });
  }

  private gera(params: Parametros): Promise<void> {
    return this.arquivosUtil.ofereceDocumento('boleto', async () => {
      return pdfDosBoletos(await this.api.get<Boleto[]>(`${this.externoUtil.ipZeltTecnologia}api/boleto`, { params }));
    });
  }
}
