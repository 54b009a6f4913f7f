/*
 * Shows headers and lines that the parent hands in, and can add the lines up by price policy or by
 * supplier. The parent also supplies the function that does the adding. The user's choice in a
 * filter window is kept in `agrupamento`, from which the title and the query of the summary
 * follow; while it is undefined, no grouping is chosen.
 */
import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { pieChartOutline } from 'ionicons/icons';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { toque } from '../../../public/lib/zumel/toque';
import { FichaComponent } from '../../../public/lista/ficha.component';
import { FiltroComponent } from '../../../public/lista/filtro.component';
import { Lista } from '../../../public/lista/lista';
import { ListaComponent } from '../../../public/lista/lista.component';
import { DateUtil } from '../../../public/util/date.util';
import type { ItemRetornado } from '../../repositories/item-pedido.repository';
import type { Agrupamento, ResumoItens } from '../../repositories/resumo-de-itens';
import { type Medias, MediasComponent } from '../medias/medias.component';
import { ProdutoListagemComponent } from '../produto-listagem/produto-listagem.component';

addIcons({ pieChartOutline });

/** What stands over the lines. */
export interface CabecalhoLido {
  id: number;
  dataPedido: string;
  valor: number;
  pesoBruto: number;
  obsNota?: string | null;
}

const POR_POLITICA: Agrupamento = 'tabPreco.descricao';
const POR_FORNECEDOR: Agrupamento = 'fab.nome';
/**
 * The filter window hands the choice back under this same `chave`, so a change here has to be made
 * where the choice is read too.
 */
const RESUMOS = {
  chave: 'resumo',
  opcoes: [
    { valor: POR_POLITICA, texto: 'Por Políticas' },
    { valor: POR_FORNECEDOR, texto: 'Por Fornecedores' },
  ],
};

/** An order or a quotation to read: its figures, its lines, and the lines added up. */
@Component({
  selector: 'app-pedido-leitura',
  templateUrl: './pedido-leitura.component.html',
  styleUrl: './pedido-leitura.component.css',
  imports: [
    CurrencyPipe,
    DecimalPipe,
    FichaComponent,
    IonIcon,
    ListaComponent,
    MediasComponent,
    ProdutoListagemComponent,
  ],
})
export class PedidoLeituraComponent {
  private readonly janelaService = inject(JanelaService);
  protected readonly dateUtil = inject(DateUtil);

  readonly cabecalhos = input.required<readonly CabecalhoLido[]>();
  /**
   * The parent owns this list; the class itself only looks at its lines, to see whether the ERP
   * has answered.
   */
  readonly itens = input.required<Lista<ItemRetornado>>();
  readonly medias = input.required<Medias>();
  /** Adds the lines up; without it no summary is offered. */
  readonly resume = input<(agrupamento: Agrupamento) => Promise<readonly ResumoItens[]>>();

  /** Shown once the ERP has answered. */
  protected readonly exibeRetornoStatusItensPedido = computed(() =>
    this.itens()
      .linhas()
      .some(({ quantidadeFaturada }) => quantidadeFaturada !== null),
  );
  protected readonly agrupamento = signal<Agrupamento | undefined>(undefined);
  protected readonly porFornecedor = computed(() => this.agrupamento() === POR_FORNECEDOR);
  /**
   * Without a grouping the `&&` lets undefined through, so there is no title rather than a wrong
   * one.
   */
  protected readonly tipoOrdenacao = computed(
    () => this.agrupamento() && (this.porFornecedor() ? 'Por Fornecedor' : 'Por Política'),
  );
  /**
   * Without a `resume` function the list stays empty instead of failing. The supplier stands in
   * only if a load is asked for before a grouping is chosen.
   */
  protected readonly resumo = new Lista<ResumoItens>(
    async () => (await this.resume()?.(this.agrupamento() ?? POR_FORNECEDOR)) ?? [],
  );

  protected readonly touchBuscaResumoItensPoliticaFornecedor = toque('resumir os itens!', async (ancora: Event) => {
    const escolhas = await this.janelaService.abreJanela(
      FiltroComponent,
      { titulo: 'Resumo', secoes: [RESUMOS] },
      { ancora },
    );
    // Closing the window without a choice leaves the summary as it was.
    if (!escolhas) return;
    // Set before the load, because the list reads the grouping when it builds its query.
    this.agrupamento.set(escolhas['resumo'][0] as Agrupamento);
    // Emptied first, or the rows of the former grouping would stand under the new title until the
    // query ends.
    this.resumo.linhas.set([]);
    await this.resumo.carrega();
  });

  protected touchLimpandoFiltros(): void {
    // Only the grouping goes. The old rows stay in `resumo` until the next choice empties it.
    this.agrupamento.set(undefined);
  }
}
