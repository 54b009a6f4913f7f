/*
 * Checks first whether the order's promotion lets products in, then opens two windows in turn: one
 * where the seller settles the list, and one that puts it into the order. `importa` answers true
 * once the second has closed, even if some products stayed out, as that window reports on them
 * itself.
 */
import { inject, Service } from '@angular/core';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { IntegracaoDaConta } from '../../contrato/integracao-da-conta';
import { recusaDaPromocaoFechada } from '../../regras/promocao';
import { PedidoUtil } from '../../util/pedido.util';
import { ImportExcelCsvComponent } from './import-excel-csv.component';
import { InsercaoComponent } from './insercao.component';

/** Brings a customer's list of products into the open order. */
@Service()
export class ImportaCotacao {
  private readonly janelaService = inject(JanelaService);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly messageService = inject(MessageService);
  private readonly pedidoUtil = inject(PedidoUtil);

  /** False when the seller takes nothing of it. */
  async importa(): Promise<boolean> {
    const pedidoTemp = this.pedidoUtil.pedidoTemp();
    const recusa = recusaDaPromocaoFechada(pedidoTemp, this.integracaoDaConta.atual);
    if (recusa) {
      await this.messageService.alertaComOk('atencao', recusa);
      return false;
    }
    const entradas = await this.janelaService.abreJanela(ImportExcelCsvComponent, { pedidoTemp });
    // Leaving the first window gives no value, and applying an emptied list gives an empty array;
    // both end here.
    if (!entradas?.length) return false;
    await this.janelaService.abreJanela(InsercaoComponent, { entradas }, { estilo: 'modalInternoCentro' });
    return true;
  }
}
