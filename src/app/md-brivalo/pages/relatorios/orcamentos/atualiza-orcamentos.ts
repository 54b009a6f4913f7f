/*
 * Brings two quotation tables up to date on demand, in a fixed order of steps: check the network,
 * ask the user, download under the loader, then tell how it went. It keeps no state, and a missing
 * network or a refusal ends the run before the download.
 */
import { inject, Service } from '@angular/core';
import { Rede } from '../../../../public/aparelho/rede';
import { html } from '../../../../public/lib/zumel/html';
import { LoaderService } from '../../../../public/lib/zumel/loader.service';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { BaixaTabelas, type TabelaDaSync } from '../../../../public/sincronizacao/baixa-tabelas';

/** The lines come first: a quotation without them would look empty. */
const TABELAS: readonly TabelaDaSync[] = [
  { id: 1, descricao: 'ITEM_ORCAMENTO' },
  { id: 2, descricao: 'ORCAMENTO' },
];

/** Fetches the quotations without a whole download. */
@Service()
export class AtualizaOrcamentos {
  private readonly baixaTabelas = inject(BaixaTabelas);
  private readonly rede = inject(Rede);
  private readonly messageService = inject(MessageService);
  private readonly loaderService = inject(LoaderService);

  async touchAtualizaOrcamentos(): Promise<void> {
    if (!(await this.rede.confere())) {
      return this.messageService.usaToast('Você não está conectado à internet!');
    }
    const texto = html`<b>Deseja atualizar os orçamentos?</b><br /><br />Você precisa estar conectado à internet!`;
    if (!(await this.messageService.alertaComRetorno('sync', texto, 'Sim'))) return;
    try {
      // The download is passed as a function, so that the loader decides when it starts instead of
      // finding it already running.
      await this.loaderService.durante(() => this.baixaTabelas.baixar('brivalo', TABELAS));
      await this.messageService.sucssesLoading('Orçamentos atualizados!');
    } catch (erro) {
      // The failure is told here and not thrown on, so a caller cannot learn from the promise
      // whether the tables were updated.
      console.error(erro);
      await this.messageService.errorLoading('Os orçamentos não foram atualizados.');
    }
  }
}
