/*
 * Lets a promoter pick a checkout form, answer its steps and then send, correct or discard it. The
 * open checkout, its steps and the finished ones still waiting are signals, and getCheckoutOpen
 * refills all three from storage after each action that opens, ends or drops a checkout. Answers
 * and changes of seller or client skip that reload and update the signals directly. On entry the
 * forms are loaded while waiting checkouts are sent, and neither waits for the other.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { addIcons } from 'ionicons';
import { trashOutline } from 'ionicons/icons';
import { EscolheClientes } from '../../../md-brivalo/pages/cliente/escolhe-clientes';
import {
  type CheckoutTempModel,
  CheckoutTempRepository,
  type PassoDoCheckout,
} from '../../../md-brivalo/repositories/checkout-temp.repository';
import { CheckoutRepository } from '../../../md-brivalo/repositories/repositorios-simples';
import { VendedorRepository } from '../../../md-brivalo/repositories/vendedor.repository';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import { FotosComponent } from '../../../public/formulario/fotos/fotos.component';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { LoaderService } from '../../../public/lib/zumel/loader.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { AguardamEnvioComponent } from '../../../public/lista/aguardam-envio.component';
import type { Opcao } from '../../../public/lista/secoes.component';
import { DateUtil } from '../../../public/util/date.util';
import { EnvioDeCheckouts } from '../../sync/envio-de-checkouts';
import { CheckoutAberto, FOTOS_POR_PASSO, fotosDoPasso, passoComFotos } from './checkout-aberto';

// Registers the icon, so that ion-icon can find it by its name.
addIcons({ trashOutline });

const ESPERA = 'Checkout guardado! Ele será enviado na próxima sincronização.';

/** A promoter documents his work at a store, step by step, and sends it. */
@Component({
  selector: 'app-promotor-checkout',
  templateUrl: './promotor-checkout.page.html',
  styleUrl: './promotor-checkout.page.css',
  imports: [
    AguardamEnvioComponent,
    CabecalhoComponent,
    EscolhaComponent,
    FormsModule,
    FotosComponent,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    IonTextarea,
  ],
})
export class PromotorCheckoutPage implements ViewWillEnter {
  private readonly checkoutAberto = inject(CheckoutAberto);
  private readonly checkoutRepository = inject(CheckoutRepository);
  private readonly checkoutTempRepository = inject(CheckoutTempRepository);
  private readonly dateUtil = inject(DateUtil);
  private readonly envioDeCheckouts = inject(EnvioDeCheckouts);
  private readonly escolheClientes = inject(EscolheClientes);
  private readonly loaderService = inject(LoaderService);
  private readonly messageService = inject(MessageService);
  private readonly vendedorRepository = inject(VendedorRepository);

  /** None while they are being read. */
  protected readonly checkouts = signal<readonly { id: number; descricao: string }[] | undefined>(undefined);
  /**
   * Undefined while no checkout is open. enviaPendentes looks at it to decide whether the open one
   * has to be read again.
   */
  protected readonly checkout = signal<CheckoutTempModel | undefined>(undefined);
  protected readonly checkoutPassos = signal<readonly PassoDoCheckout[]>([]);
  protected readonly listaDeVendedores = signal<readonly Opcao<number>[]>([]);
  /**
   * A step counts as filled with a text that is more than blanks, or with at least one photo. An
   * answer of two spaces and no photo leaves the step unfilled. An empty list of steps gives true,
   * as every() does.
   */
  protected readonly passosPreenchidos = computed(() =>
    this.checkoutPassos().every((passo) => passo.resposta?.trim() || fotosDoPasso(passo).length),
  );
  /**
   * A template reaches only members of its class, so the imported limit and functions are handed
   * on as fields.
   */
  protected readonly limite = FOTOS_POR_PASSO;
  protected readonly fotosDoPasso = fotosDoPasso;
  protected readonly passoComFotos = passoComFotos;

  /** Finished, and not with the server yet. */
  protected readonly esperam = signal<readonly CheckoutTempModel[]>([]);

  ionViewWillEnter(): void {
    // Neither call is awaited, so the forms can appear while the sending still runs. A failed
    // sending is only written to the console, without a message to the user.
    void this.carregar();
    void this.enviaPendentes().catch((erro: unknown) => console.warn('Os checkouts guardados esperam', erro));
  }

  private async enviaPendentes(): Promise<void> {
    await this.envioDeCheckouts.enviaPendentes();
    // Read after the attempt, because the sending may have changed which finished checkouts still
    // wait.
    this.esperam.set(await this.checkoutTempRepository.findFinalizados());
    // One that was refused is open again.
    if (!this.checkout() && (await this.checkoutAberto.busca())) await this.getCheckoutOpen();
  }

  private readonly carregar = toque('carregar os checkouts!', async () => {
    // Without the table there is nothing to choose from. The list becomes empty rather than
    // undefined, which ends the reading state, and neither sellers nor the open checkout are read.
    if (!(await this.checkoutRepository.tableExists())) return this.checkouts.set([]);
    const vendedores = await this.vendedorRepository.findAllOrderByNome();
    this.listaDeVendedores.set(vendedores.map(({ id, nome }) => ({ valor: id, texto: `${id} - ${nome}` })));
    // What is open comes first: a form chosen in its place would write over it.
    await this.getCheckoutOpen();
    // Set last: on the first entry the list stays undefined, meaning still being read, until it is
    // known whether a checkout is open.
    this.checkouts.set(await this.checkoutRepository.findAll());
  });

  private async getCheckoutOpen(): Promise<void> {
    const aberto = await this.checkoutAberto.busca();
    this.esperam.set(await this.checkoutTempRepository.findFinalizados());
    // The steps are read before either signal is set, and no await lies between the two sets, so a
    // checkout and its steps appear together. Without an open checkout the old steps are cleared.
    this.checkoutPassos.set(aberto ? await this.checkoutAberto.passos(aberto) : []);
    this.checkout.set(aberto);
  }

  protected readonly touchEscolher = toque('abrir o checkout!', async (checkout: { id: number; descricao: string }) => {
    // The signals are filled by reading back what comeca has left, not from the tapped form, so
    // this path ends in the same state as a fresh entry to the page.
    await this.checkoutAberto.comeca(checkout);
    await this.getCheckoutOpen();
  });

  protected readonly touchCliente = toque('escolher o cliente!', async (checkout: CheckoutTempModel) => {
    const cliente = await this.escolheClientes.um(checkout.vendedorId);
    // Leaving the choice without a client keeps the checkout as it was. The name is stored beside
    // the id, and the sending dialog shows it without another lookup.
    if (cliente) await this.muda(checkout, { clienteId: cliente.id, nomeCliente: cliente.razaoSocial });
  });

  /** Another seller has other clients. */
  protected readonly touchVendedor = toque('trocar o vendedor!', async (vendedorId: number) => {
    const checkout = this.checkout();
    // Choosing the same seller again changes nothing, so the client stays. Going from seller 5 to
    // seller 7 writes the seller and clears the client in one change: a clienteId of 31 becomes 0
    // and the name becomes empty.
    if (checkout && checkout.vendedorId !== vendedorId)
      await this.muda(checkout, { vendedorId, clienteId: 0, nomeCliente: '' });
  });

  private async muda(checkout: CheckoutTempModel, colunas: Partial<CheckoutTempModel>): Promise<void> {
    // The signal takes the object that muda gives back, so whatever reads it next, such as the
    // comparison of sellers, sees the changed columns.
    this.checkout.set(await this.checkoutAberto.muda(checkout, colunas));
  }

  /** Each letter is kept: the app may end before the next tap. */
  protected responde(passo: PassoDoCheckout, resposta: Partial<PassoDoCheckout>): void {
    // The screen changes at once and the storing runs behind it, so typing doesn't wait. Only the
    // step with the same id gets a new object; the others stay the same objects.
    this.checkoutPassos.update((passos) => passos.map((p) => (p.id === passo.id ? { ...p, ...resposta } : p)));
    void this.checkoutAberto.responde(passo, resposta).catch(this.avisaFalha);
  }

  /**
   * The wrapped action does nothing but reject with the error it is handed, so a failed storing
   * goes through the same path as a failed tap.
   */
  private readonly avisaFalha = toque('guardar a resposta!', (erro: unknown) => Promise.reject(erro));

  protected readonly touchMessageSendCheckout = toque('enviar o checkout!', async (checkout: CheckoutTempModel) => {
    const texto = html`<b>Resumo do checkout</b><br />
      <p><b>Data:</b> ${this.dateUtil.padronizeDate(checkout.dataResposta)}</p>
      <p><b>Descrição: </b>${checkout.descricao}</p>`;
    const { botao } = await this.messageService.pergunta({
      imagem: 'checkout',
      subHeader: checkout.nomeCliente,
      texto,
      botoes: ['Voltar', { text: 'Enviar', cssClass: 'okButton' }],
    });
    // Anything but the Enviar button ends here, before the checkout is touched.
    if (botao !== 'Enviar') return;
    // The loader covers the finishing only. The reload comes before the messages, so the page
    // already shows the new state when one of them opens. An outcome other than the two tested
    // below gets no message here.
    const fim = await this.loaderService.durante(() => this.checkoutAberto.finaliza(checkout));
    await this.getCheckoutOpen();
    if (fim === 'enviado') await this.messageService.sucssesLoading('Checkout enviado!');
    if (fim === 'espera') await this.messageService.alertaComOk('check', ESPERA);
  });

  protected readonly touchCorrigir = toque('abrir o checkout!', async (checkout: CheckoutTempModel) => {
    const abriu = await this.envioDeCheckouts.reabre(checkout);
    // Read again whether or not the reopening worked, because a checkout that has already gone
    // should not be shown from an older reading.
    await this.getCheckoutOpen();
    if (!abriu) await this.messageService.alertaComOk('atencao', 'O checkout já saiu para o servidor.');
  });

  protected readonly touchDescartar = toque('descartar o checkout!', async (checkout: CheckoutTempModel) => {
    const texto = html`Deseja descartar este checkout?<br /><br /><b>${checkout.descricao}</b>`;
    // The question comes before descarta, and an answer that is not a confirmation leaves both the
    // storage and the signals as they were.
    if (!(await this.messageService.alertaComRetorno('deleteItem', texto, 'Descartar'))) return;
    await this.checkoutAberto.descarta(checkout);
    await this.getCheckoutOpen();
  });
}
