/*
 * Looks for the seller's position at a visit, through `CheckIn`, and shows either the result or
 * why there is none. All searches run through `busca`, which sets the text and the position and
 * answers whether it succeeded. The search on opening gives up quietly, while the one by touch
 * repeats until it succeeds or the seller declines. Correcting the client's point leads into that
 * same search.
 */
import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, type OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { locateOutline, locationOutline } from 'ionicons/icons';
import type { ComoMedir } from '../../../public/aparelho/posicao/posicao';
import type { PosicaoVendedorClienteModel } from '../../../public/aparelho/posicao/track-service-map';
import { TrackServiceMap } from '../../../public/aparelho/posicao/track-service-map';
import { html } from '../../../public/lib/zumel/html';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { type AgendaDto, finalizada } from '../../model/agenda.model';
import { MarcacaoAvulsaPage } from '../../pages/marcacao-avulsa/marcacao-avulsa.page';
import { AgendaUtil } from '../../util/agenda.util';
import { CheckIn } from '../../util/check-in';

// The template can name an icon only once it is registered.
addIcons({ locateOutline, locationOutline });

/**
 * Where the seller stands, seen from the client's shop. It looks by itself once, and holds up nothing. At a finished visit
 * it looks only when asked: the seller may just be reading.
 */
@Component({
  selector: 'app-posicao-da-visita',
  templateUrl: './posicao-da-visita.component.html',
  styleUrl: './posicao-da-visita.component.css',
  host: { class: 'cartao' },
  imports: [DecimalPipe, IonButton, IonIcon],
})
export class PosicaoDaVisitaComponent implements OnInit {
  private readonly agendaUtil = inject(AgendaUtil);
  private readonly checkIn = inject(CheckIn);
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);
  private readonly trackServiceMap = inject(TrackServiceMap);

  readonly agenda = input.required<AgendaDto>();

  protected readonly posicaoDoVendedor = signal<PosicaoVendedorClienteModel | undefined>(undefined);
  protected readonly informacao = signal('Buscando localização!');

  protected readonly propria = computed(() => this.agendaUtil.propria(this.agenda()));

  async ngOnInit(): Promise<void> {
    // A colleague's visit gets no search either. The text is cleared, since it starts out as if a
    // search were running.
    if (finalizada(this.agenda()) || !this.propria()) return this.informacao.set('');
    // Angular does not wait for this promise, so an error has to be caught here. A search that
    // merely finds nothing does not throw, and leaves its own reason on the screen.
    await this.busca().catch((erro: unknown) => {
      console.warn('O check-in ficou para depois', erro);
      this.informacao.set('Sua posição ainda não foi registrada.');
    });
  }

  /** Asked for by the seller, who is told when there is no position. */
  protected readonly vendedorNoLocal = toque('buscar a sua posição!', async () => {
    // The unasked search passes no such wish; this one wants a new measurement each time round.
    // `busca` has already written the reason for the failure when the question quotes it.
    while (!(await this.busca({ nova: true }))) {
      const texto = html`${this.informacao()} <br /><br />
        <b>Sem a localização sua posição na agenda não será registrada!</b> <br /><br />
        O que deseja fazer?`;
      if (!(await this.messageService.alertaComRetorno('atencao', texto, 'Buscar GPS'))) return;
    }
  });

  protected readonly touchMarcarPontoCliente = toque('atualizar o ponto do cliente!', async () => {
    const texto = html`<b>Deseja atualizar o ponto deste cliente?</b> <br /><br />
      Habilite o seu GPS para uma melhor precisão! <br /><br />
      Faça a atualização quando estiver dentro da loja do cliente!`;
    if (!(await this.messageService.alertaComRetorno('atencao', texto, 'Sim'))) return;
    // The search comes after the window's call is done, so that it can work with the corrected
    // point. At a colleague's visit it is left out.
    await this.janelaService.abreJanela(MarcacaoAvulsaPage, { agendaSelecionada: this.agenda() });
    if (this.propria()) await this.vendedorNoLocal();
  });

  private async busca(medida?: ComoMedir): Promise<boolean> {
    this.informacao.set('Buscando localização!');
    const posicao = await this.checkIn.vendedorNoLocal(this.agenda(), medida);
    // A failed search keeps the last position that was found; only the text changes.
    if (posicao) this.posicaoDoVendedor.set(posicao);
    // Has to be read after the check-in, which may have set it. It counts only without a position,
    // and a failure without a message gets the general text.
    const falha = this.trackServiceMap.falha?.message ?? 'Não conseguimos pegar a sua localização!';
    this.informacao.set(posicao ? posicao.informacao : falha);
    return Boolean(posicao);
  }
}
