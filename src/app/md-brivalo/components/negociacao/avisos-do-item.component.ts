import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { DateUtil } from '../../../public/util/date.util';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { IntegracaoDaConta } from '../../contrato/integracao-da-conta';
import { PedidoUtil } from '../../util/pedido.util';
import type { DadosDaNegociacao } from '../../precos/dados-da-negociacao';
import { foiListada } from '../../precos/le-promocoes';
import { impedeAOferta, type Negociacao, promocaoOfertada } from '../../precos/passos-da-negociacao';
import { contaTemSaldoDeVerba } from '../../regras/verba';
import { fonteSobre } from '../../../public/util/fonte-sobre';

const SEM_A_OFERTA = {
  outraEmpresa: 'O item já está no pedido por outro estabelecimento. A promoção que a lista mostra não vale nele.',
  outraPromocao: 'O item já está no pedido com outra promoção, e fica nela até que você escolha outra.',
};

/** What the seller must know about product, client and margin before he agrees on a price. */
@Component({
  selector: 'app-avisos-do-item',
  templateUrl: './avisos-do-item.component.html',
  styleUrl: './avisos-do-item.component.css',
  imports: [CurrencyPipe, DecimalPipe],
})
export class AvisosDoItemComponent {
  private readonly dateUtil = inject(DateUtil);
  protected readonly flags = inject(ValidaFlagsUtil);
  protected readonly exibeValorRentabilidade = inject(PedidoUtil).exibeValorRentabilidade;
  protected readonly comVerba = contaTemSaldoDeVerba(inject(IntegracaoDaConta).atual, this.flags);

  readonly dados = input.required<DadosDaNegociacao>();
  readonly negociacao = input<Negociacao>();
  /** End of validity of the order's price table, which counts until a price is chosen. */
  readonly dataHoraFim = input<string | null>();

  /** The same while the seller types. */
  private readonly fim = computed(() => this.negociacao()?.linha.dataHoraFim ?? this.dataHoraFim());
  protected readonly validade = computed(() => {
    const fim = this.fim();
    if (this.dateUtil.comparacaoDataAtual(fim)) return 'ATENÇÃO - TABELA DE PREÇO VENCE HOJE';
    if (!this.dateUtil.comparacaoDataAnterior(fim)) return '';
    return `TABELA DE PREÇO VENCIDA DESDE: ${this.dateUtil.padronizeDate(fim)}`;
  });
  /** Why the price is not the one that the list has shown. */
  protected readonly semAOferta = computed(() => {
    const negociacao = this.negociacao();
    const listada = negociacao?.dados.ofertada;
    if (!listada) return '';
    if (negociacao.promocoes.some((promocao) => foiListada(promocao, listada))) return '';
    const impedimento = impedeAOferta(negociacao.dados);
    if (impedimento === 'outraPromocao' && !negociacao.promocoes.length && !negociacao.guardada) return '';
    if (impedimento) return SEM_A_OFERTA[impedimento];
    return negociacao.pelaLista || promocaoOfertada(negociacao)
      ? ''
      : 'A promoção que a lista mostra não vale para este item neste pedido.';
  });
  /** Not even one, where the company sells no more than it has. */
  protected readonly semEstoque = computed(() => (this.negociacao()?.contexto.estoqueDisponivel ?? 1) < 1);
  protected readonly fonteSobre = fonteSobre;
}
