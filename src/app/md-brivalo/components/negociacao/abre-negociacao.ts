import { createEnvironmentInjector, EnvironmentInjector, inject, runInInjectionContext, Service } from '@angular/core';
import { Janela, JanelaService } from '../../../public/lib/zumel/janela.service';
import { CargaInicialUtil } from '../../../public/util/carga-inicial.util';
import { integracaoDe } from '../../pages/pedido/integracoes';
import type { ProdutoEmNegociacao } from './dados-da-negociacao';
import type { ItemEscolhido, ResultadoDaInsercao } from './insercao-de-itens';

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
  async insere(
    itens: readonly ItemEscolhido[],
    continua?: (resultado: ResultadoDaInsercao) => boolean,
  ): Promise<readonly ResultadoDaInsercao[]> {
    const JanelaDaConta = await this.janelaDe();
    const semJanela = { provide: Janela, useValue: new Janela(() => Promise.resolve()) };
    const injector = createEnvironmentInjector([semJanela], this.injector);
    try {
      return await runInInjectionContext(injector, () => new JanelaDaConta()).inserirItens(itens, false, continua);
    } finally {
      injector.destroy();
    }
  }

  private janelaDe(emTipoIntegracao = this.cargaInicialUtil.dadosGerais.emTipoIntegracao) {
    return integracaoDe(emTipoIntegracao).negociacao();
  }
}
