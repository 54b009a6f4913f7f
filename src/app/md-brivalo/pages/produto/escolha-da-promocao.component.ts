/*
 * Lets the seller narrow the promotions segment to some of its promotions. The parent hands in the
 * offers and shares the chosen ids through a two-way model, in which an empty list stands for all.
 * From the offers come the distinct promotions, from these the options of the filter window, and
 * from options and ids together the text on the button. That button stays disabled until the
 * offers are read, and the one that clears the choice appears only when there is something to
 * clear.
 */
import { Component, computed, inject, input, model } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { chevronDownOutline, closeOutline, imagesOutline } from 'ionicons/icons';
import { textoDe } from '../../../public/arquivos/documento';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { toque } from '../../../public/lib/zumel/toque';
import { FiltroComponent } from '../../../public/lista/filtro.component';
import { agrupaPor } from '../../../public/util/agrupa-por';
import type { Oferta } from '../../precos/ofertas-do-pedido';
import { ImagensPromocionais } from './imagens-promocionais';

// Registers the icons under their dashed names, so that `chevronDownOutline` is found as
// `chevron-down-outline` in the template.
addIcons({ chevronDownOutline, closeOutline, imagesOutline });

/** The promotions whose products the segment lists. */
@Component({
  selector: 'app-escolha-da-promocao',
  template: `
    <button type="button" [disabled]="!ofertas()" (click)="touchEscolherPromocao()">
      <span class="secundario-texto">Promoção</span>
      <b class="duas-linhas">{{ nome() }}</b>
      <ion-icon name="chevron-down-outline" aria-hidden="true" />
    </button>
    @if (promocoesSelecionadas().length) {
      <ion-button fill="clear" aria-label="Todas as promoções" (click)="promocoesSelecionadas.set([])">
        <ion-icon slot="icon-only" name="close-outline" aria-hidden="true" />
      </ion-button>
    }
    <ion-button fill="clear" aria-label="Imagens das promoções" (click)="touchImagensPromocionais()">
      <ion-icon slot="icon-only" name="images-outline" aria-hidden="true" />
    </ion-button>
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
      align-items: center;
      padding-inline: var(--beira) calc(var(--beira) - 12px);
    }

    button {
      display: flex;
      flex: 1;
      align-items: center;
      gap: 12px;
      min-width: 0;
      min-height: 48px;
      padding: 0;
      text-align: start;
    }

    b {
      flex: 1;
    }

    button ion-icon {
      flex: none;
      font-size: 18px;
    }
  `,
  imports: [IonButton, IonIcon],
})
export class EscolhaDaPromocaoComponent {
  private readonly janelaService = inject(JanelaService);
  private readonly imagensPromocionais = inject(ImagensPromocionais);

  /** Undefined until they are read. */
  readonly ofertas = input.required<readonly Oferta[] | undefined>();
  /** Empty for all of them. */
  readonly promocoesSelecionadas = model.required<readonly number[]>();

  /** What companies run under one id comes once, with the products of all of them. */
  readonly promocoesDisponiveis = computed(() => {
    // An offer belongs to one product, so the same promotion turns up here once for each of its
    // products.
    const promocoes = (this.ofertas() ?? []).map(({ promocao }) => promocao);
    const disponiveis = agrupaPor(promocoes, ({ promocaoId }) => promocaoId).map((mesmoId) => {
      // The set keeps a name shared by several companies from being repeated; differing ones are
      // joined, as in 'A / B'.
      const nomes = new Set(mesmoId.map(({ descricao }) => descricao));
      // The dates are compared as text, which needs the year first, as in '2999-12-31'. The latest
      // one is shown, since until then at least one company still runs the promotion.
      const fim = mesmoId
        .map(({ dataHoraFim }) => dataHoraFim)
        .sort()
        .at(-1);
      return { id: mesmoId[0].promocaoId, descricao: [...nomes].sort().join(' / '), fim: textoDe(fim, 'data') };
    });
    return disponiveis.sort((a, b) => a.descricao.localeCompare(b.descricao));
  });
  /**
   * `valor` is the id as text, because the window gives its choices back as strings.
   */
  private readonly opcoes = computed(() =>
    this.promocoesDisponiveis().map(({ id, descricao, fim }) => ({
      valor: `${id}`,
      texto: `${id} - ${descricao}, até ${fim}`,
    })),
  );
  /**
   * None chosen reads 'Todas', three read '3 promoções', and a single one shows its full option
   * text. That text is empty if the id is not among the offers, as while they are still being
   * read.
   */
  protected readonly nome = computed(() => {
    const [escolhida, ...outras] = this.promocoesSelecionadas();
    if (escolhida === undefined) return 'Todas';
    if (outras.length) return `${outras.length + 1} promoções`;
    return this.opcoes().find(({ valor }) => valor === String(escolhida))?.texto ?? '';
  });

  protected readonly touchEscolherPromocao = toque('escolher a promoção!', async () => {
    const escolhas = await this.janelaService.abreJanela(FiltroComponent, {
      titulo: 'Promoções',
      aplicar: 'Aplicar',
      secoes: [{ chave: 'promocoes', opcoes: this.opcoes(), multipla: true }],
    });
    // Closing the window or applying it with nothing marked leaves the former choice as it was;
    // going back to all promotions is up to the clear button. The ids turn into numbers again
    // here.
    if (escolhas?.['promocoes']?.length) this.promocoesSelecionadas.set(escolhas['promocoes'].map(Number));
  });

  protected readonly touchImagensPromocionais = toque('abrir as imagens das promoções!', () =>
    this.imagensPromocionais.exibeImagemPromocional(),
  );
}
