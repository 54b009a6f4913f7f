import { createEnvironmentInjector, EnvironmentInjector, inject, runInInjectionContext, Service } from '@angular/core';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { Janela, JanelaService } from '../../../public/lib/zumel/janela.service';
import { integracaoDe } from '../../pages/pedido/integracoes';
import type { ProdutoEmNegociacao } from './dados-da-negociacao';
import type { ItemEscolhido, KitEscolhido, ResultadoDaInsercao } from './insercao-de-itens';
import type { NegociacaoBase } from './negociacao-base';

export interface Abertura {
  produtoListagem?: ProdutoEmNegociacao;
  produtoParaBonificacao?: boolean;
  validaMultiItensDetalhes?: boolean;
  multiProdutos?: readonly ProdutoEmNegociacao[];
  telaBonificacao?: boolean;
  qutEstoqueRegulador?: number;
}

/** Puts products into the open order by the rules of the account's integration. */
@Service()
export class AbreNegociacao {
  private readonly janelaService = inject(JanelaService);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly injector = inject(EnvironmentInjector);

  /** In its negotiation window, or that of another integration. Whether an item went into the order. */
  async abre(abertura: Abertura, emTipoIntegracao?: string): Promise<boolean> {
    return (await this.janelaService.abreJanela(await this.janelaDe(emTipoIntegracao), abertura)) === true;
  }

  /**
   * At once, without a window or a question. The answers tell what became of each; `continua` gets each as it comes, and
   * its false ends the insertion.
   */
  insere(
    itens: readonly ItemEscolhido[],
    continua?: (resultado: ResultadoDaInsercao) => boolean,
  ): Promise<readonly ResultadoDaInsercao[]> {
    return this.semJanela((negociacao) => negociacao.inserirItens(itens, false, continua));
  }

  /** All products of a kit, or none when one is refused. The answers tell why. */
  insereKit(kit: KitEscolhido): Promise<readonly ResultadoDaInsercao[]> {
    return this.semJanela((negociacao) => negociacao.inserirKit(kit));
  }

  private async semJanela<R>(passos: (negociacao: NegociacaoBase) => Promise<R>): Promise<R> {
    const JanelaDaConta = await this.janelaDe();
    const semJanela = { provide: Janela, useValue: new Janela(() => Promise.resolve()) };
    const injector = createEnvironmentInjector([semJanela], this.injector);
    try {
      return await passos(runInInjectionContext(injector, () => new JanelaDaConta()));
    } finally {
      injector.destroy();
    }
  }

  private janelaDe(emTipoIntegracao = this.cargaInicialUtil.dadosGerais.emTipoIntegracao) {
    return integracaoDe(emTipoIntegracao).negociacao();
  }
}
