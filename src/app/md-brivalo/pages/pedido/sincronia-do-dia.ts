/*
 * Answers whether an order may begin, from two checks in a fixed order: whether the device has
 * ever synchronised, then whether it did so today. A failed first check opens the connection
 * screen at once; a failed second one asks the seller. Either way the caller gets 'desatualizada'
 * and must not begin the order.
 */
import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { html, type TextoHtml } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import { DatabaseUtil } from '../../../public/suporte/database.util';
import { DateUtil } from '../../../public/util/date.util';

/** The gate before an order: nobody sells with half the data, and some accounts only with those of today. */
@Service()
export class SincroniaDoDia {
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly databaseUtil = inject(DatabaseUtil);
  private readonly dateUtil = inject(DateUtil);
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly messageService = inject(MessageService);
  private readonly nav = inject(NavController);

  /** Out of date: the connection screen opens, or the seller is asked whether it shall. Nobody waits for his answer. */
  async verificaDataUltimaSincronizacaoBrivalo(): Promise<'atualizada' | 'desatualizada'> {
    // Comes before the flag is read: an account without the daily duty would otherwise pass with
    // an incomplete database.
    if (!(await this.banco.jaSincronizado())) {
      await this.primeiraSync(false);
      return 'desatualizada';
    }
    // Undefined when no date is kept, which then fails the comparison with today.
    const data = this.dateUtil.verificaDataUltimaSyncBrivalo()?.dataUltimaSync;
    // The dates are compared as text, so both must have the same format. With the flag off, the
    // date plays no part.
    if (!this.validaFlagsUtil.obrigaConexaoDiariaPedido || data === this.dateUtil.hoje()) return 'atualizada';
    // Only used in the text when there is no date to show.
    const quais = this.databaseUtil.dadosDeOutroLogin() ? 'outro login' : 'data desconhecida';
    // Not awaited: the caller has its answer while the question is still on the screen.
    void this.alertaSync(
      html`<b>${data ? `A última sincronização foi no dia ${data}!` : `Os dados deste aparelho são de ${quais}!`}</b>
        <br /><br />
        <text>Faça a sincronização diária para realizar <b>PEDIDOS</b>!</text> <br /><br />
        Você deseja fazer isso agora?`,
    );
    return 'desatualizada';
  }

  /**
   * Only a yes leads to the connection screen; after a no the seller stays where he is.
   */
  async alertaSync(texto: TextoHtml): Promise<void> {
    const aceita = await this.messageService.alertaComRetorno('sync', texto, 'Sim', 'Não');
    if (aceita) await this.nav.navigateForward('/conexao', { queryParams: { syncDiaria: true } });
  }

  /**
   * Opens the connection screen without asking. `baixarImagem` travels in the query beside
   * `syncDiaria`.
   */
  async primeiraSync(baixarImagem: boolean): Promise<void> {
    await this.nav.navigateForward('/conexao', { queryParams: { syncDiaria: true, baixarImagem } });
  }
}
