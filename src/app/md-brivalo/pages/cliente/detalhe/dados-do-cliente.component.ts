/*
 * Shows one client's record, which the parent loads and hands in as `ficha`; nothing is read from
 * the database here. The contacts arrive as one list and are split into e-mails and telephones,
 * while each touch passes its work to an injected helper. As both lists are computed from the
 * input, they follow when the parent loads the record again.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { alertCircle, callOutline, cubeOutline, mailOutline, navigateOutline } from 'ionicons/icons';
import { OutrosApps } from '../../../../public/aparelho/outros-apps';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { DateUtil } from '../../../../public/util/date.util';
import { EmailUtil } from '../../../../public/util/email.util';
import { MascaraUtil } from '../../../../public/util/mascara.util';
import { ContagemEstoqueClienteComponent } from '../../../components/contagem-estoque-cliente/contagem-estoque-cliente.component';
import type { ClienteDocumentoModel } from '../../../model/cliente.model';
import type { FichaDoCliente } from './le-ficha';

addIcons({ alertCircle, callOutline, cubeOutline, mailOutline, navigateOutline });

/**
 * Compared exactly with the kind of a contact, so this text decides which of the two lists the
 * contact falls into.
 */
const EMAIL = 'E-mail';
/** Numbers of these kinds are not for calling. */
const SEM_LIGACAO = ['Fax', 'Outros'];

/** Who a client is, how to reach him, and on what terms he buys. */
@Component({
  selector: 'app-dados-do-cliente',
  templateUrl: './dados-do-cliente.component.html',
  styleUrl: './dados-do-cliente.component.css',
  imports: [CurrencyPipe, IonButton, IonIcon],
})
export class DadosDoClienteComponent {
  private readonly janelaService = inject(JanelaService);
  private readonly mascaraUtil = inject(MascaraUtil);
  private readonly emailUtil = inject(EmailUtil);
  protected readonly outrosApps = inject(OutrosApps);
  protected readonly dateUtil = inject(DateUtil);

  readonly clienteId = input.required<number>();
  readonly ficha = input.required<FichaDoCliente>();

  protected readonly emails = computed(() =>
    this.ficha().clienteContato.filter(({ descricaoTipoContato }) => descricaoTipoContato === EMAIL),
  );
  /**
   * Takes whatever is not an e-mail, faxes and unknown kinds included, so no contact drops out of
   * both lists. `numero` falls back to the raw `contato` when the mask gives null or undefined.
   * `liga` is false for 'Fax' and 'Outros' and true for any other kind.
   */
  protected readonly telefones = computed(() =>
    this.ficha()
      .clienteContato.filter(({ descricaoTipoContato }) => descricaoTipoContato !== EMAIL)
      .map(({ id, contato, responsavelContato, descricaoTipoContato }) => ({
        id,
        contato,
        tipo: descricaoTipoContato,
        responsavel: responsavelContato,
        numero: this.mascaraUtil.formatTel(contato) ?? contato,
        liga: !SEM_LIGACAO.includes(descricaoTipoContato),
      })),
  );

  /**
   * Matches by kind and not by single document: two documents of one kind are both marked once
   * that kind is in `documentosVencidos`.
   */
  protected documentoVencido({ descricaoTipoDocumento }: ClienteDocumentoModel): boolean {
    return this.ficha().documentosVencidos.includes(descricaoTipoDocumento);
  }

  /**
   * The address is optional in the record; without one the touch ends quietly.
   */
  protected readonly touchIniciarNavegacao = toque('abrir a navegação!', async () => {
    const { clienteEndereco } = this.ficha();
    if (clienteEndereco) await this.outrosApps.iniciarNavegacao(clienteEndereco);
  });

  protected touchAbrirEmail(email: string, responsavel: string): void {
    this.emailUtil.enviarEmailClienteContato(email, responsavel);
  }

  protected readonly openContagemEstoque = toque('abrir a contagem de estoque!', () =>
    this.janelaService.abreJanela(ContagemEstoqueClienteComponent, { clienteId: this.clienteId() }),
  );
}
