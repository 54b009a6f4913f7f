/*
 * Adds up the lines of a super offer and offers the payment terms that may be chosen for it. The
 * lines come from the parent and are summed in a computed, while the terms are read through
 * PrazosDaSuperOferta. A choice is written through the same service and followed by a new read.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, input, resource } from '@angular/core';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { toque } from '../../../../public/lib/zumel/toque';
import { ultimoLido } from '../../../../public/util/ultimo-lido';
import { EscolhaComponent } from '../../../../public/formulario/escolha/escolha.component';
import { totalDasLinhas } from '../../../regras/total-das-linhas';
import { unidadesDaLinha } from '../../../regras/unidades';
import type { ItemDaLista } from '../../../repositories/repositorio-itens';
import { PrazosDaSuperOferta } from '../../../util/prazos-da-super-oferta';

/** What the lines of a super offer add up to, and the payment term of its own. */
@Component({
  selector: 'fecho-da-super-oferta',
  templateUrl: './fecho-da-super-oferta.component.html',
  styleUrl: './fecho-da-super-oferta.component.css',
  imports: [CurrencyPipe, EscolhaComponent],
})
export class FechoDaSuperOfertaComponent {
  private readonly prazosDaSuperOferta = inject(PrazosDaSuperOferta);
  private readonly flags = inject(ValidaFlagsUtil);

  readonly pedidoTempId = input.required<number>();
  readonly linhas = input.required<readonly ItemDaLista[]>();
  /** The order may only be read. */
  readonly travada = input(false);

  /**
   * Units are counted by unidadesDaLinha under the account's flags, so a changed line gives a new
   * total without a read.
   */
  protected readonly total = computed(() =>
    totalDasLinhas(this.linhas(), (linha) => unidadesDaLinha(linha, this.flags)),
  );
  private readonly leitura = resource({
    // The loader uses just the order's id; the lines are here so that a new list of them makes the
    // terms be read again.
    params: () => ({ pedidoTempId: this.pedidoTempId(), linhas: this.linhas() }),
    loader: ({ params }) => this.prazosDaSuperOferta.carrega(params.pedidoTempId),
  });
  /** The former terms stay while the lines are read again: the seller may be choosing one. */
  protected readonly oferta = ultimoLido(this.leitura);
  /**
   * Until the first read is done there is no offer, and the choice gets an empty list.
   */
  protected readonly opcoes = computed(() =>
    (this.oferta()?.prazos ?? []).map((prazo) => ({
      valor: prazo.codigoPrazo,
      texto: `Prazo - ${prazo.descricao}`,
    })),
  );

  protected readonly touchPrazo = toque('escolher o prazo da super oferta!', async (codigoPrazo: number) => {
    // A code that is not among the terms last read writes nothing.
    const prazo = this.oferta()?.prazos.find((outro) => outro.codigoPrazo === codigoPrazo);
    if (prazo) await this.prazosDaSuperOferta.escolhe(this.pedidoTempId(), prazo);
    // Neither the id nor the lines change by a choice, so the read must be started by hand to show
    // the chosen term.
    this.leitura.reload();
  });
}
