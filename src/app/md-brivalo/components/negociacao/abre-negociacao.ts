import { createEnvironmentInjector, EnvironmentInjector, inject, Service, type Type } from '@angular/core';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { INTEGRACAO, type Integracao } from '../../integracoes/integracao';
import { IntegracaoDaConta } from '../../integracoes/integracao-da-conta';
import type { Destino } from '../../repositories/linhas-do-destino';
import type { ProdutoEmNegociacao } from '../../precos/dados-da-negociacao';
import {
  InsercaoDeItens,
  type ItemEscolhido,
  type KitEscolhido,
  type ResultadoDaInsercao,
} from '../../precos/insercao-de-itens';
import { KitKaldorUtil } from '../../util/kit-kaldor.util';
import type { Desfecho, NegociacaoBase } from './negociacao-base';
import { PassosDaNegociacao } from '../../precos/passos-da-negociacao';
import { RegrasDaNegociacao } from '../../precos/regras-da-negociacao';

export interface Abertura {
  produtoListagem?: ProdutoEmNegociacao;
  destino?: Destino;
  validaMultiItensDetalhes?: boolean;
  multiProdutos?: readonly ProdutoEmNegociacao[];
  telaBonificacao?: boolean;
  qutEstoqueRegulador?: number;
}

/** Puts products into the open order by the rules of the account's ERP. */
@Service()
export class AbreNegociacao {
  private readonly janelaService = inject(JanelaService);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly kitKaldorUtil = inject(KitKaldorUtil);
  private readonly injector = inject(EnvironmentInjector);
  private readonly insercoes = new WeakMap<Integracao, Promise<InsercaoDeItens>>();

  /**
   * In the negotiation window, by the rules of the destination unless others are named. What a kit has brought is changed
   * with all of it.
   */
  async abre(abertura: Abertura, integracao = this.doDestino(abertura.destino)): Promise<Desfecho | undefined> {
    const { kitId, empresaId = 0 } = abertura.produtoListagem ?? {};
    if (kitId && (abertura.destino ?? 'venda') === 'venda') {
      const { DetalheKitKaldorComponent } = await import('../kit/detalhe-kit-kaldor.component');
      const kitKaldor = await this.kitKaldorUtil.kit(kitId, empresaId);
      return (await this.janelaService.abreJanela(DetalheKitKaldorComponent, { kitKaldor })) ? 'pedido' : undefined;
    }
    const [insercao, janela] = await Promise.all([
      this.insercao(integracao),
      this.janela(integracao, abertura.destino),
    ]);
    return this.janelaService.abreJanela(janela, { insercao, ...abertura });
  }

  /**
   * At once, without a window or a question. The answers tell what became of each; `continua` gets each as it comes, and
   * its false ends the insertion.
   */
  async insere(
    itens: readonly ItemEscolhido[],
    continua?: (resultado: ResultadoDaInsercao) => boolean,
  ): Promise<readonly ResultadoDaInsercao[]> {
    return (await this.insercao()).inserirItens(itens, 'venda', continua);
  }

  /** All products of a kit, or none when one is refused. The answers tell why. */
  async insereKit(kit: KitEscolhido): Promise<readonly ResultadoDaInsercao[]> {
    return (await this.insercao()).inserirKit(kit);
  }

  /** The steps of an insertion by the rules of an ERP. */
  insercao(integracao = this.integracaoDaConta.atual): Promise<InsercaoDeItens> {
    const feita = this.insercoes.get(integracao) ?? this.faz(integracao);
    this.insercoes.set(integracao, feita);
    // Code that did not load is asked for again.
    feita.catch(() => this.insercoes.delete(integracao));
    return feita;
  }

  /** Whose rules a line follows. */
  doDestino(destino: Destino | undefined): Integracao {
    const { atual } = this.integracaoDaConta;
    return (destino === 'bonificacao' && atual.janelaDoBonus) || atual;
  }

  private async janela({ janela }: Integracao, destino: Destino | undefined): Promise<Type<NegociacaoBase>> {
    if (destino === 'superOferta') return (await import('./negociacao-super-oferta.component')).default;
    if (janela) return (await janela()).default as Type<NegociacaoBase>;
    return (await import('./detalhe-produto.page')).DetalheProdutoPage;
  }

  private async faz(integracao: Integracao): Promise<InsercaoDeItens> {
    const provedores = [
      { provide: INTEGRACAO, useValue: integracao },
      { provide: RegrasDaNegociacao, useClass: (await integracao.regras?.())?.default ?? RegrasDaNegociacao },
      PassosDaNegociacao,
      InsercaoDeItens,
    ];
    const injector = createEnvironmentInjector(provedores, this.injector);
    return injector.get(InsercaoDeItens);
  }
}
