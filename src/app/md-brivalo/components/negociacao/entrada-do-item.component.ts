/*
 * Turns the current negotiation into what the entry form shows: cells, the discount still free,
 * quantity tiers and promotion boxes. Everything shown is computed from the two inputs, so the
 * component holds no state of its own. What the seller picks goes back through p, and a new
 * negotiation then comes in and refreshes the computed values. Promotion prices are asked for at
 * the current state of the negotiation, which is why a box can change its price when the quantity
 * changes.
 */
import { CurrencyPipe, NgComponentOutlet } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { FiltroComponent } from '../../../public/lista/filtro.component';
import { arredonda } from '../../../public/util/arredonda';
import { conta } from '../../../public/util/conta';
import { reais } from '../../../public/util/reais';
import type { TipoDePromocao } from '../../contrato/integracao';
import { faixasQueValem } from '../../regras/faixas';
import { opcaoDaPromocao } from '../../regras/promocao';
import { rotuloDaQuantidade } from '../../regras/unidades';
import { CampoNumeroComponent } from '../../../public/formulario/campo-numero/campo-numero.component';
import { MotivoDaTrocaComponent } from '../motivo-da-troca.component';
import { porcento, type Celula } from './celulas';
import type { PromocaoOferecida } from '../../precos/dados-da-negociacao';
import type { NegociacaoBase } from './negociacao-base';
import { VerbaDoItemComponent } from './verba-do-item.component';
import { type Negociacao, promocoesDaLinha } from '../../precos/passos-da-negociacao';

const ROTULO_DA_PROMOCAO: Record<TipoDePromocao, string> = { cmv: 'Promoção CMV', padrao: 'Promoção' };

/** Where the seller types quantity, price and discount, and sees at once what follows from them. */
@Component({
  selector: 'app-entrada-do-item',
  templateUrl: './entrada-do-item.component.html',
  styleUrl: './entrada-do-item.component.css',
  imports: [CampoNumeroComponent, CurrencyPipe, MotivoDaTrocaComponent, NgComponentOutlet, VerbaDoItemComponent],
  host: { '[class.bonificacao]': 'p().telaBonificacao()' },
})
export class EntradaDoItemComponent {
  private readonly janelaService = inject(JanelaService);
  protected readonly messageService = inject(MessageService);
  protected readonly flags = inject(ValidaFlagsUtil);

  readonly p = input.required<NegociacaoBase>();
  readonly negociacao = input.required<Negociacao>();

  protected readonly item = computed(() => this.negociacao().item);
  /**
   * A cell that has nothing to say for this negotiation returns no value; the empty list in its
   * place makes flatMap drop it, so no gap is left.
   */
  protected readonly celulas = computed(() =>
    this.p().conteudo.celulas.flatMap((celula): Celula | [] => celula(this.negociacao()) ?? []),
  );
  protected readonly rotuloDaQuantidade = computed(() =>
    rotuloDaQuantidade(this.p().regras().unidadesNoEstoque(this.negociacao().dados.produto)),
  );
  /** How much more the seller can give. */
  protected readonly sobra = computed(() => {
    if (this.negociacao().dados.destino === 'bonificacao') return 'Bonificação';
    if (!this.p().podeNegociar()) return '';
    const { descontoInserido, descontoVerbaInserido, descontoMaximo } = this.item();
    // Missing values count as 0. A maximum of 10 with 6 typed and 1.5 from the verba leaves 2.5.
    // The rounding keeps binary residue out: 10 - 9.9 - 0.1 comes out slightly below zero and
    // would otherwise read as above the maximum.
    const sobra = arredonda((descontoMaximo ?? 0) - (descontoInserido ?? 0) - (descontoVerbaInserido ?? 0), 4);
    const semDescontos = this.p().semDescontos();
    // The reason why discounts are barred is shown only while no promotion is chosen; with one,
    // the text about the remaining discount takes over.
    if (semDescontos && !this.negociacao().promocoes.length) return semDescontos;
    if (sobra > 0) return `Ainda pode dar ${porcento(sobra)}`;
    return sobra < 0 ? `Acima do máximo de ${porcento(descontoMaximo ?? 0)}` : 'No desconto máximo';
  });
  /** What a larger quantity changes, as far as the integration shows it here. */
  protected readonly faixas = computed(() => {
    const { faixasDePrecoFixo, faixasDeDesconto } = this.negociacao().contexto;
    // When the card shows tiers by price alone, the discount tiers are left out before the two
    // lists are merged.
    const descontos = this.p().v().faixasNoCartao === 'preco' ? [] : faixasDeDesconto;
    // A tier is marked as in force by object identity, so the item must hold the same object that
    // faixasQueValem returns; a copy with equal numbers would not be marked.
    return faixasQueValem(faixasDePrecoFixo, descontos).map((faixa) => ({
      quantidade: faixa.quantidade,
      texto: 'precoFixo' in faixa ? reais(faixa.precoFixo) : porcento(faixa.desconto),
      emVigor: faixa === this.item().faixa,
    }));
  });
  /** Each kind that the company of the price offers. */
  protected readonly promocoes = computed(() => {
    const daLinha = promocoesDaLinha(this.negociacao());
    // The configured list sets both which kinds appear and their order.
    return this.p()
      .v()
      .promocoes.flatMap((tipo) => {
        const oferecidas = daLinha.filter((promocao) => promocao.tipo === tipo);
        const escolhida = this.negociacao().promocoes.find((promocao) => promocao.tipo === tipo);
        const texto = escolhida ? this.opcao(escolhida) : ofertas(oferecidas.map((promocao) => this.preco(promocao)));
        // A kind without offers on this line gives no box, even if a promotion of that kind is
        // chosen, and the text worked out for it is dropped.
        return oferecidas.length ? { tipo, rotulo: ROTULO_DA_PROMOCAO[tipo], texto } : [];
      });
  });

  /**
   * Opens a window with the offers of one kind and passes a changed choice on to p. Ids travel as
   * strings because the options of the filter are strings, and the empty string stands for no
   * promotion.
   */
  protected async touchEscolherPromocao(tipo: TipoDePromocao): Promise<void> {
    const oferecidas = promocoesDaLinha(this.negociacao()).filter((promocao) => promocao.tipo === tipo);
    const escolhida = this.negociacao().promocoes.find((promocao) => promocao.tipo === tipo);
    const opcoes = oferecidas.map((promocao) => ({ valor: String(promocao.id), texto: this.opcao(promocao) }));
    const escolhas = await this.janelaService.abreJanela(FiltroComponent, {
      titulo: ROTULO_DA_PROMOCAO[tipo],
      secoes: [{ chave: tipo, opcoes: [{ valor: '', texto: 'Nenhuma' }, ...opcoes] }],
      escolhas: { [tipo]: [String(escolhida?.id ?? '')] },
    });
    // Closing the window without an answer leaves the promotion as it was.
    if (!escolhas) return;
    const [id] = escolhas[tipo];
    // Confirming the choice that already stands must not count as a new one, so p is not called.
    if (id === String(escolhida?.id ?? '')) return;
    // The empty id matches no offer, so find gives undefined and p is told that this kind has no
    // promotion.
    this.p().touchPromocao(
      tipo,
      oferecidas.find((promocao) => String(promocao.id) === id),
    );
  }

  /**
   * The price put into the text is the one for the current negotiation and replaces any precoVenda
   * the promotion carries. In the spec the same promotion reads 88 at 5 units and 85 at 20.
   */
  private opcao(promocao: PromocaoOferecida): string {
    return opcaoDaPromocao({ ...promocao, precoVenda: this.preco(promocao) });
  }

  private preco(promocao: PromocaoOferecida): number {
    return this.p().passos().precoNaPromocao(this.negociacao(), promocao);
  }
}

/** None is chosen yet: how many there are, and what the best one asks. */
function ofertas(precos: readonly number[]): string {
  // One offer at 88 reads "1 oferta: R$ 88,00"; with several, the lowest price follows "ofertas,
  // desde". An empty list would give Infinity here, so the caller discards the text when nothing
  // is offered.
  const melhor = reais(Math.min(...precos));
  return `${conta(precos.length, 'oferta:', 'ofertas, desde')} ${melhor}`;
}
