/*
 * Edits the contact persons of a client in three blocks that share one object, and keeps a draft
 * on the device while the seller types. Sending first validates, which also adds the client's
 * identification, and then tries the server. If the data does not get through, the finished form
 * stays in the draft and the contacts are noted locally. The window closes in both cases; a failed
 * validation leaves it open.
 */
import { Component, ElementRef, inject, input, type OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { CabecalhoComponent } from '../../../../public/lib/zumel/cabecalho.component';
import { Janela } from '../../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { falhasDe } from '../../../../public/formulario/campos/campo';
import { CamposComponent, mostraPrimeiraFalha } from '../../../../public/formulario/campos/campos.component';
import type { AutalizaContatoClienteDTO } from '../../../model/cadastro-cliente.dto';
import type { ClienteContatoModel, ClienteModel } from '../../../model/cliente.model';
import { ClienteContatoRepository } from '../../../repositories/repositorios-simples';
import { RascunhoDeFormulario } from '../rascunho-de-formulario';
import { chegou, ESPERA_CONEXAO } from '../zelt-view-cadastro.service';
import { camposDoContato, CONTATOS } from './campos-do-contato';
import { EnvioDeContatos } from './envio-de-contatos';

/** The form as the device keeps it. */
export interface ContatosComecados {
  contatos: AutalizaContatoClienteDTO;
  /** Once the form is finished; nothing after a change. */
  envio: AutalizaContatoClienteDTO | null;
}

/** Up to three contact persons of a client. */
@Component({
  selector: 'app-atualiza-contato-cliente',
  templateUrl: './atualiza-contato-cliente.page.html',
  imports: [
    CabecalhoComponent,
    CamposComponent,
    IonButton,
    IonContent,
    IonFooter,
    IonLabel,
    IonSegment,
    IonSegmentButton,
    IonToolbar,
  ],
})
export class AtualizaContatoClientePage implements OnInit {
  private readonly clienteContatoRepository = inject(ClienteContatoRepository);
  private readonly envioDeContatos = inject(EnvioDeContatos);
  private readonly messageService = inject(MessageService);
  private readonly tela = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * Null where the page is not inside a window; closing then does nothing.
   */
  private readonly janela = inject<Janela>(Janela, { optional: true });

  readonly cliente = input.required<ClienteModel>();

  /**
   * The values must equal those of the segment: contato1, contato2, contato3.
   */
  protected readonly blocos = CONTATOS.map((n) => ({ valor: `contato${n}`, campos: camposDoContato(n) }));
  protected readonly segmentValue = signal('contato1');
  /**
   * One object serves all blocks because the field names end in the contact's number, such as
   * nome1 and nome2.
   */
  protected readonly clienteContatoUpdate = signal<AutalizaContatoClienteDTO>({});
  protected readonly clienteContato = signal<ClienteContatoModel[]>([]);
  protected readonly tentouEnviar = signal(false);
  protected readonly rascunho = new RascunhoDeFormulario<ContatosComecados>();

  /**
   * The draft is restored before the stored contacts are read. An error in either step is logged
   * and the form stays usable, but a failing draft also skips the contacts.
   */
  async ngOnInit(): Promise<void> {
    try {
      // The key holds the client's id, for instance "contatos 7", so that drafts of different
      // clients stay apart.
      const { contatos } = await this.rascunho.abre(`contatos ${this.cliente().id}`);
      if (contatos) this.clienteContatoUpdate.set(contatos);
      this.clienteContato.set(await this.clienteContatoRepository.findAllBy({ clienteId: this.cliente().id }));
    } catch (erro) {
      console.error('Os contatos do cliente não foram lidos', erro);
    }
  }

  protected muda(mudanca: Partial<AutalizaContatoClienteDTO>): void {
    const contatos = { ...this.clienteContatoUpdate(), ...mudanca };
    this.clienteContatoUpdate.set(contatos);
    // A change makes an earlier finished form outdated, so envio goes back to null. The write is
    // not awaited and typing goes on.
    void this.rascunho.guarda({ contatos, envio: null });
  }

  protected async touchVoltarModal(): Promise<void> {
    // With nothing typed the draft is deleted and the window closes without a question. Otherwise
    // podeSair decides, and a refusal keeps the window open.
    if (!this.digitou()) await this.rascunho.apaga();
    else if (!(await this.rascunho.podeSair())) return;
    await this.janela?.fecha();
  }

  protected readonly touchEnviar = toque('enviar os contatos!', async () => {
    if (!this.validaFormulario()) return;
    // Read after the validation, because that is what puts the client's code, names and CNPJ into
    // the object.
    const envio = this.clienteContatoUpdate();
    if (await chegou(this.envioDeContatos.envia(envio))) {
      await this.rascunho.apaga();
      await this.messageService.usaToast('Contatos enviados!', 'success');
    } else {
      // Contatos and envio are the same object here, which marks the draft as finished. It is
      // written before the contacts are noted, so a failure there does not lose the form.
      await this.rascunho.grava({ contatos: envio, envio });
      await this.envioDeContatos.anota(envio);
      await this.messageService.alertaComOk('check', ESPERA_CONEXAO);
    }
    await this.janela?.fecha();
  });

  /**
   * Looks at the fields of the blocks alone. The client's identification, present after an attempt
   * to send, does not count as typed, nor do emptied texts and cleared ticks.
   */
  private digitou(): boolean {
    const dados = this.clienteContatoUpdate();
    return this.blocos.some(({ campos }) => campos.some(({ nome }) => dados[nome]));
  }

  /**
   * Changes state besides checking: the identification is merged in even when a field is missing.
   */
  validaFormulario(): boolean {
    const { id: cod_cliente, razaoSocial: razao, fantasia, cpfCnpj: cnpj } = this.cliente();
    this.clienteContatoUpdate.update((contatos) => ({ ...contatos, cod_cliente, razao, fantasia, cnpj }));
    // Checks the first block alone and takes the first failure found, so the seller gets one
    // message at a time.
    const [falta] = Object.values(falhasDe(this.blocos[0].campos, this.clienteContatoUpdate()));
    if (!falta) return true;
    void this.messageService.alertaComOk('atencao', falta);
    this.tentouEnviar.set(true);
    // The missing field is in the first block, which may be hidden when the seller sends from
    // another one.
    this.segmentValue.set('contato1');
    mostraPrimeiraFalha(this.tela);
    return false;
  }
}
