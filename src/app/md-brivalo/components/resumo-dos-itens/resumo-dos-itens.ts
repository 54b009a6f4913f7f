import { computed, inject, signal } from '@angular/core';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { toque } from '../../../public/lib/zumel/toque';
import { Lista } from '../../../public/lista/lista';
import type { Agrupamento, ResumoItens } from '../../repositories/resumo-de-itens';
import { BuscaProdutoComponent } from '../busca-produto/busca-produto.component';

/** What a supplier or a price table adds to an order. Only an order of this device knows its budget. */
export type GrupoDeItens = ResumoItens & {
  totalVerbaGeradaConsumida?: number | null;
  /** Comes on top of its value. */
  valorST?: number | null;
  /** Named where the order buys from several. */
  empresa?: string;
};

const NOMES: Readonly<Record<Agrupamento, string>> = {
  'fab.nome': 'Por Fornecedor',
  'tabPreco.descricao': 'Por Política',
};

/** The lines of an order added up, once the seller asks for it. */
export class ResumoDosItens {
  private readonly janelaService = inject(JanelaService);

  /** What the lines are added up by; without it they show one by one. */
  readonly agrupamento = signal<Agrupamento | undefined>(undefined);
  readonly tipoOrdenacao = computed(() => {
    const agrupamento = this.agrupamento();
    return agrupamento && NOMES[agrupamento];
  });
  readonly lista = new Lista(() => this.busca(this.agrupamento() ?? 'fab.nome'));

  constructor(private readonly busca: (agrupamento: Agrupamento) => Promise<readonly GrupoDeItens[]>) {}

  readonly touchBuscaResumoItensPoliticaFornecedor = toque('resumir os itens!', async (ancora: Event) => {
    const entradas = { exibeResumoProdutos: true, exibeFiltro: false };
    const resposta = await this.janelaService.abreJanela(BuscaProdutoComponent, entradas, { ancora });
    if (!resposta || !('resumoSelecionado' in resposta)) return;
    await this.touchVerbaPedido(resposta.resumoSelecionado || undefined);
  });

  touchVerbaPedido(agrupamento: Agrupamento = 'fab.nome'): Promise<void> {
    this.agrupamento.set(agrupamento);
    this.lista.linhas.set([]);
    return this.lista.carrega();
  }

  touchLimpandoFiltros(): void {
    this.agrupamento.set(undefined);
  }
}
