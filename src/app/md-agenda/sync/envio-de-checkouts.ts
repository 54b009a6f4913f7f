/*
 * Posts finished check-outs and removes each from the device after the server has taken it or
 * answered 409. A queue reads the finished rows and hands them to the sending method, which reads
 * its row anew, joins the steps to it and posts both as one body. A check-out refused in another
 * way is opened again for correction, and any other failure leaves the row where it is.
 */
import { inject, Service } from '@angular/core';
import { CheckoutTempRepository, type CheckoutTempModel } from '../../md-brivalo/repositories/checkout-temp.repository';
import { ExternoUtil } from '../../public/conta/externo.util';
import { ApiService } from '../../public/lib/zumel/api.service';
import { html } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import { FilaDeEnvio, recusouRegistro, textoDaMudanca } from '../../public/util/fila-de-envio';
import { SaidaDoAparelho } from '../../public/util/saida-do-aparelho';

/** The way of finished check-outs to the server. Without a connection they wait for the next run. */
@Service()
export class EnvioDeCheckouts {
  private readonly api = inject(ApiService);
  private readonly checkoutTempRepository = inject(CheckoutTempRepository);
  private readonly externoUtil = inject(ExternoUtil);
  private readonly messageService = inject(MessageService);
  private readonly saidaDoAparelho = inject(SaidaDoAparelho);
  private readonly fila = new FilaDeEnvio<CheckoutTempModel>(
    () => this.checkoutTempRepository.findFinalizados(),
    (checkout) => this.envia(checkout),
  );

  /**
   * The queue hands back what failed, and it is only logged, so such a check-out does not stop the
   * caller's next step.
   */
  async enviaPendentes(): Promise<void> {
    for (const { registro, erro } of await this.fila.corre()) console.warn('Checkout não enviado', registro.id, erro);
  }

  /** To correct it. False: it has been on its way meanwhile. */
  reabre({ id }: CheckoutTempModel): Promise<boolean> {
    return this.checkoutTempRepository.reabre(id);
  }

  private async envia(guardado: CheckoutTempModel): Promise<void> {
    const url = `${this.externoUtil.ipZeltTecnologia}api/promotorCheckout/salvar`;
    await this.saidaDoAparelho.anota(guardado, url, () => this.checkoutTempRepository.parte(guardado.id));
    // It may have been corrected since the run began.
    const checkout = (await this.checkoutTempRepository.findOne(guardado.id)) ?? guardado;
    // These fields stay out of the body: the uuid travels as the key of the request, and id and
    // nomeCliente serve the handling of a refusal.
    const { id, uuid, nomeCliente, finalizado, naoSaiu, ...corpo } = checkout;
    const passos = await this.checkoutTempRepository.findPassos(checkout);
    const inteiro = { ...corpo, passos: passos.map(({ checkoutUuid, ...passo }) => passo) };
    try {
      await this.api.post(url, inteiro, { chave: uuid, exige: 'id', semLoader: true });
    } catch (erro) {
      // Anything but a refusal of this record goes on to the queue, and the delete at the end is
      // not reached.
      if (!recusouRegistro(erro)) throw erro;
      // Its answer got lost, and it was changed since.
      if (erro.status === 409) void this.messageService.alertaComOk('atencao', textoDaMudanca('Checkout'));
      else {
        // Without its finishing mark the check-out can be edited again; the return below skips the
        // delete, which would lose what was entered.
        await this.checkoutTempRepository.update({ id, finalizado: null });
        const texto = html`O checkout de <b>${nomeCliente}</b> foi recusado pelo servidor!<br /><br />${erro.message}<br /><br />
          Ele está aberto de novo, para você corrigir e enviar.`;
        return void this.messageService.alertaComOk('atencao', texto);
      }
    }
    // Reached after a success and after a 409 alike.
    await this.checkoutTempRepository.exclui(checkout);
  }
}
