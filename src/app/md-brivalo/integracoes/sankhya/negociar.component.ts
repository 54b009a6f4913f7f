/*
 * Shows a button for asking a better price for the product at hand, and hands the request on. A
 * resource looks up the price tables open to negotiation for that product at the companies that
 * share the sale, and the button exists only once the lookup has found one. A touch passes the
 * product, with the quantity and price entered so far, to AbreNegociacao; the toast follows only
 * when that ends in a request.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { addIcons } from 'ionicons';
import { chatbubblesOutline } from 'ionicons/icons';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { IconeComponent } from '../../../public/lista/icone.component';
import { paramIn } from '../../../public/providers/banco/condicao';
import { AbreNegociacao } from '../../components/negociacao/abre-negociacao';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';
import { PEDIDO_DE_NEGOCIACAO } from './sankhya';
import { TabelaPrecoNegociacaoRepository } from './repositories/repositorios-simples';

addIcons({ chatbubblesOutline });

/** The way to a better price, for products that the distributor negotiates. */
@Component({
  selector: 'app-negociar',
  template: `
    @if (isProdutoNegociacao()) {
      <ion-button
        aria-label="Negociar"
        [disabled]="touchAbrirModuloNegociacao.ocupado()"
        (click)="touchAbrirModuloNegociacao()"
      >
        <app-icone icone="chatbubbles-outline" nome="Negociar" />
      </ion-button>
    }
  `,
  imports: [IconeComponent, IonButton],
})
export class NegociarComponent {
  private readonly p = inject(NegociacaoBase);
  private readonly abreNegociacao = inject(AbreNegociacao);
  private readonly messageService = inject(MessageService);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly tabelaPrecoNegociacaoRepository = inject(TabelaPrecoNegociacaoRepository);

  private readonly abertas = resource({
    // Without the module, outside a sale or before the data is there, the params are undefined; a
    // resource then never calls its loader, so no query runs and no button shows.
    params: () => (this.flags.utilizaModuloNegociacao && this.p.destino() === 'venda' ? this.p.dados() : undefined),
    loader: ({ params: { produto, partes } }) => {
      const empresaId = paramIn(partes.map((parte) => parte.empresaId));
      return this.tabelaPrecoNegociacaoRepository.findAllBySeExiste({ produtoId: produto.id, empresaId });
    },
  });
  /**
   * hasValue() has to come first, as value() throws on a resource whose loader has failed. A
   * lookup that is running or has failed just leaves the button out.
   */
  protected readonly isProdutoNegociacao = computed(() => this.abertas.hasValue() && this.abertas.value().length > 0);

  protected readonly touchAbrirModuloNegociacao = toque('abrir a negociação!', async () => {
    const item = this.p.negociacao()?.item;
    // With no negotiation yet, quantity and price start at 0.
    const abertura = {
      produtoListagem: this.p.produto(),
      qutEstoqueRegulador: item?.quantidadeInserida ?? 0,
      precoAtual: item?.precoVenda ?? 0,
    };
    if ((await this.abreNegociacao.abre(abertura, PEDIDO_DE_NEGOCIACAO)) !== 'pedido') return;
    await this.messageService.usaToast('Produto na negociação. Envie-a na aba Itens, em Negociação.');
  });
}
