import { inject, Service } from '@angular/core';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { PedidoUtil } from '../../util/pedido.util';
import { ImportExcelCsvComponent } from './import-excel-csv.component';
import { InsercaoComponent } from './insercao.component';

/** Brings a customer's list of products into the open order. */
@Service()
export class ImportaCotacao {
  private readonly janelaService = inject(JanelaService);
  private readonly pedidoUtil = inject(PedidoUtil);

  /** False when the seller takes nothing of it. */
  async importa(): Promise<boolean> {
    const pedidoTemp = this.pedidoUtil.pedidoTemp();
    const entradas = await this.janelaService.abreJanela(ImportExcelCsvComponent, { pedidoTemp });
    if (!entradas?.length) return false;
    await this.janelaService.abreJanela(InsercaoComponent, { entradas }, { estilo: 'modalInternoCentro' });
    return true;
  }
}
