/*
 * Lets the user tick payment forms and, from those, the payment terms they allow. Both choices
 * live in the `dados` model shared with the parent, as lists of `{ id }`; the marks on the screen
 * are computed from it. A tap on a form first replaces its list in `dados` and then reloads the
 * terms, which may in turn remove chosen terms.
 */
import { Component, computed, inject, model, type OnInit, signal } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { toque } from '../../../../public/lib/zumel/toque';
import { type PrazoDaForma, PrazoRepository } from '../../../repositories/prazo.repository';
import { TipoOperacaoRepository } from '../../../repositories/repositorios-simples';
import type { DadosDaTela } from './campos-do-cadastro';

interface FormaDeRecebimento {
  codigo: string;
  descricao: string;
}

/** The payment forms of a new client, and the terms that they lead to. */
@Component({
  selector: 'app-formas-de-pagamento',
  templateUrl: './formas-de-pagamento.component.html',
  styleUrl: './formas-de-pagamento.component.css',
  imports: [IonCheckbox],
})
export class FormasDePagamentoComponent implements OnInit {
  private readonly prazoRepository = inject(PrazoRepository);
  private readonly tipoOperacaoRepository = inject(TipoOperacaoRepository);

  readonly dados = model.required<DadosDaTela>();
  protected readonly tiposOperacoes = signal<readonly FormaDeRecebimento[]>([]);
  protected readonly prazos = signal<readonly PrazoDaForma[]>([]);
  protected readonly formasMarcadas = computed(() => this.dados().formapagamentoid.map(({ id }) => id));
  protected readonly prazosMarcados = computed(() => this.dados().prazoid.map(({ id }) => id));

  protected readonly carregar = toque('carregar as formas de pagamento!', async () => {
    this.tiposOperacoes.set(await this.tipoOperacaoRepository.findAllDistinctSelectingBy(['descricao', 'codigo']));
    // A registration that comes with forms already chosen needs its terms without a tap.
    await this.carregarPrazos();
  });

  async ngOnInit(): Promise<void> {
    await this.carregar();
  }

  /**
   * The update has to come before the reload, because `carregarPrazos` reads the chosen forms from
   * `dados`.
   */
  protected async setFormaRecebimento({ codigo }: FormaDeRecebimento): Promise<void> {
    this.dados.update((dados) => ({ ...dados, formapagamentoid: alterna(dados.formapagamentoid, codigo) }));
    await this.carregarPrazos();
  }

  protected setPrazo({ codigoPrazo }: PrazoDaForma): void {
    this.dados.update((dados) => ({ ...dados, prazoid: alterna(dados.prazoid, codigoPrazo) }));
  }

  /** A chosen term that is no longer offered goes. */
  private async carregarPrazos(): Promise<void> {
    // Kept to be compared by reference after the query. `alterna` returns a new array at each tap
    // on a form, whereas `setPrazo` leaves this one in place, so ticking a term meanwhile does not
    // discard the answer.
    const formas = this.dados().formapagamentoid;
    const prazos = await this.prazoRepository.findAllDasFormas(formas.map(({ id }) => id));
    // The answer to a later tap is on its way.
    if (formas !== this.dados().formapagamentoid) return;
    this.prazos.set(prazos);
    const oferecido = ({ id }: { id: number }) => prazos.some(({ codigoPrazo }) => codigoPrazo === id);
    // Writes only if something has to go, so the parent gets no change without cause. With 28 and
    // 1 chosen and only 28 offered, 28 remains.
    if (!this.dados().prazoid.every(oferecido))
      this.dados.update((dados) => ({ ...dados, prazoid: dados.prazoid.filter(oferecido) }));
  }
}

/**
 * Adds the id, or removes it if it is there. An unchanged length after filtering means that it was
 * absent: B, C with C gives B, and with P gives B, C, P. The given array is left as it was.
 */
function alterna<I>(escolhidos: { id: I }[], id: I): { id: I }[] {
  const outros = escolhidos.filter((escolhido) => escolhido.id !== id);
  return outros.length < escolhidos.length ? outros : [...escolhidos, { id }];
}
