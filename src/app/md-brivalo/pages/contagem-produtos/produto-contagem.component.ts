/*
 * Derives what the product card of a shelf count displays from its one required input and the
 * account's flags. The values are computed signals, so they follow the input without any call from
 * outside. The class chosen by the colour rules serves twice: it styles the host element and
 * selects the badge, so colour and badge text cannot disagree.
 */
import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import {
  bulbOutline,
  buildOutline,
  flaskOutline,
  hourglassOutline,
  pricetagOutline,
  pricetagsOutline,
  repeatOutline,
  trophyOutline,
} from 'ionicons/icons';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { DateUtil } from '../../../public/util/date.util';
import { FotoProdutoComponent } from '../../components/foto-produto/foto-produto.component';
import type { ProdutoDaContagem } from '../../model/produto-listagem.dto';
import {
  type ClasseDoProduto,
  classeDivProduto,
  corStatusVencimento,
  getCorVencimentoLote,
} from '../../regras/cores-do-produto';
import { textoDoEstoque } from '../../regras/estoque';

// MARCAS refers to its icons by name, such as 'hourglass-outline', and such names resolve only for
// icons registered here.
addIcons({
  bulbOutline,
  buildOutline,
  flaskOutline,
  hourglassOutline,
  pricetagOutline,
  pricetagsOutline,
  repeatOutline,
  trophyOutline,
});

/**
 * The Record type demands an entry for each ClasseDoProduto, so a class added to the colour rules
 * does not compile until it has a badge here.
 */
const MARCAS: Record<ClasseDoProduto, { texto: string; icone: string }> = {
  corValidadeLote: { texto: 'Lote vence em breve', icone: 'hourglass-outline' },
  corValidadeLote2: { texto: 'Lote vence em menos de um ano', icone: 'hourglass-outline' },
  corPromocional: { texto: 'Em promoção', icone: 'pricetag-outline' },
  corPositivado: { texto: 'Já vendido', icone: 'repeat-outline' },
  corSugestao: { texto: 'Sugestão', icone: 'bulb-outline' },
  corTemMetaAssociada: { texto: 'Tem meta', icone: 'trophy-outline' },
  corTemPromocaoPorLote: { texto: 'Lote em promoção', icone: 'pricetags-outline' },
};

/** A product of one company and stock place. What is put inside stands at its end; a wide screen says more of it. */
@Component({
  selector: 'app-produto-contagem',
  templateUrl: './produto-contagem.component.html',
  styleUrl: './produto-contagem.component.css',
  host: { '[class]': 'classe()' },
  imports: [DecimalPipe, FotoProdutoComponent, IonIcon],
})
export class ProdutoContagemComponent {
  private readonly dateUtil = inject(DateUtil);
  protected readonly flags = inject(ValidaFlagsUtil);

  readonly produto = input.required<ProdutoDaContagem>();

  protected readonly classe = computed(() => classeDivProduto(this.produto(), this.flags));
  protected readonly marca = computed(() => {
    // A product to which no colour rule applies has no class, and then no badge either.
    const classe = this.classe();
    return classe ? MARCAS[classe] : undefined;
  });
  protected readonly corDoVencimento = computed(() => {
    const { statusVencimento } = this.produto();
    // The flag picks between two colour rules for the same expiry status; only the second one
    // looks at the account's flags itself.
    return this.flags.exibeCorVencimentoEstoque
      ? getCorVencimentoLote(statusVencimento)
      : corStatusVencimento(statusVencimento, this.flags);
  });
  protected readonly validade = computed(() => this.dateUtil.padronizeDate(this.produto().validade));
  protected readonly estoque = computed(() => textoDoEstoque(this.produto(), this.flags));
  protected readonly promocao = computed(() => {
    const { promocaoId, promocaoCmvId, descricaoPromocao } = this.produto();
    // Either id is enough to count as a promotion, and 0 counts as none, like null. With
    // promocaoCmvId 7 and no promocaoId the description is shown; if that is missing, the text
    // ends after the colon.
    if (!promocaoId && !promocaoCmvId) return 'Sem promoção';
    return `Promoção: ${descricaoPromocao ?? ''}`;
  });
}
