import { Component, computed, inject, input, signal } from '@angular/core';
import { IonButton, IonIcon, IonSearchbar } from '@ionic/angular';
import { addIcons } from 'ionicons';
import { checkmarkOutline } from 'ionicons/icons';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { contemTexto } from '../../../public/util/contem-texto';
import type { PrazoModel } from '../../model/pedido.model';

addIcons({ checkmarkOutline });

/** From so many terms on, they can be searched. */
const COM_BUSCA = 8;

/** Chooses a payment term, as a small window in the middle. Closes with the term of the list, or with nothing. */
@Component({
  selector: 'app-search-prazos',
  templateUrl: './search-prazos.component.html',
  styleUrl: './search-prazos.component.css',
  imports: [IonButton, IonIcon, IonSearchbar],
})
export class SearchPrazosComponent {
  readonly janela = inject<Janela<PrazoModel>>(Janela);

  readonly listaDePrazos = input.required<readonly PrazoModel[]>();
  /** The `codigoPrazo` of the term in force. */
  readonly prazoSelecionado = input<number>();

  protected readonly busca = signal('');
  protected readonly comBusca = computed(() => this.listaDePrazos().length >= COM_BUSCA);
  protected readonly prazos = computed(() =>
    this.listaDePrazos().filter(({ descricao }) => contemTexto(this.busca(), descricao)),
  );
}
