/*
 * Downloads the one stock table again when the seller asks for it. The connection is checked
 * first, then comes the question, then the download behind the loader. A failure in the download
 * ends in a message here and isn't passed on to the caller.
 */
import { inject, Service } from '@angular/core';
import { Rede } from '../../../../public/aparelho/rede';
import { html } from '../../../../public/lib/zumel/html';
import { LoaderService } from '../../../../public/lib/zumel/loader.service';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { SincronizacaoDiaria } from '../../../sync/sincronizacao-diaria';

const TABELA = 'ESTOQUE_LOTE';

/** Fetches today's stock while an order is open. */
@Service()
export class AtualizaEstoque {
  private readonly sincronizacao = inject(SincronizacaoDiaria);
  private readonly rede = inject(Rede);
  private readonly messageService = inject(MessageService);
  private readonly loader = inject(LoaderService);

  async touchAtualizaEstoqueLote(): Promise<void> {
    // Stands before the question, so that nobody confirms a download that can't start.
    if (!(await this.rede.confere())) {
      return this.messageService.usaToast('Você não está conectado à internet!');
    }
    const texto = html`<b>Deseja atualizar o estoque?</b> <br /><br />
      Você precisa estar conectado à internet!`;
    if (!(await this.messageService.alertaComRetorno('sync', texto, 'Sim'))) return;
    try {
      await this.loader.durante(() => this.baixa());
      await this.messageService.sucssesLoading('Estoque atualizado!');
    } catch (erro) {
      // The seller gets general messages; the cause goes to the console alone.
      console.error(erro);
      await this.messageService.usaToast('Houve um erro, tente novamente!');
      await this.messageService.errorLoading('O estoque não foi atualizado.');
    }
  }

  private async baixa(): Promise<void> {
    const id = await this.sincronizacao.idDaTabela(TABELA);
    // Compares with undefined, so an id of 0 would pass. The error lands in the catch of
    // touchAtualizaEstoqueLote.
    if (id === undefined) throw new Error(`O servidor não tem a tabela ${TABELA}.`);
    await this.sincronizacao.executaUma(id, {});
  }
}
