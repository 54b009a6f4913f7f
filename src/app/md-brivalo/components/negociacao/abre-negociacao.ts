/*
 * Decides which window negotiates a product and opens it with the insertion rules of the order. A
 * line that a kit has brought goes to the window of the kit; otherwise the rules and the window
 * component are loaded and handed to JanelaService. The components are imported only when needed,
 * which keeps them out of the first download.
 */
import { inject, Service, type Type } from '@angular/core';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import type { Integracao } from '../../contrato/integracao';
import type { Destino } from '../../repositories/linhas-do-destino';
import type { ProdutoEmNegociacao } from '../../precos/dados-da-negociacao';
import { InsercaoDaConta } from '../../precos/insercao-da-conta';
import { KitKaldorUtil } from '../../util/kit-kaldor.util';
import type { Desfecho, NegociacaoBase } from './negociacao-base';

export interface Abertura {
  produtoListagem?: ProdutoEmNegociacao;
  destino?: Destino;
  validaMultiItensDetalhes?: boolean;
  multiProdutos?: readonly ProdutoEmNegociacao[];
  telaBonificacao?: boolean;
  qutEstoqueRegulador?: number;
  /** In the window from which a better price is asked for. */
  precoAtual?: number;
}

/** Opens the negotiation window of the account's ERP. */
@Service()
export class AbreNegociacao {
  private readonly janelaService = inject(JanelaService);
  private readonly insercaoDaConta = inject(InsercaoDaConta);
  private readonly kitKaldorUtil = inject(KitKaldorUtil);

  /** By the rules of the destination unless others are named. What a kit has brought is changed with all of it. */
  async abre(
    abertura: Abertura,
    integracao = this.insercaoDaConta.doDestino(abertura.destino),
  ): Promise<Desfecho | undefined> {
    const { kitId, empresaId = 0 } = abertura.produtoListagem ?? {};
    // A missing destination counts as a sale. A product with a `kitId` that is opened for a bonus
    // or an exchange still gets the ordinary window.
    if (kitId && (abertura.destino ?? 'venda') === 'venda') {
      const { DetalheKitKaldorComponent } = await import('../kit/detalhe-kit-kaldor.component');
      const kitKaldor = await this.kitKaldorUtil.kit(kitId, empresaId);
      // Whatever truthy result the kit window closes with is reported as 'pedido', so callers get
      // the same outcome as from a sale.
      return (await this.janelaService.abreJanela(DetalheKitKaldorComponent, { kitKaldor })) ? 'pedido' : undefined;
    }
    // Neither load depends on the other, so they run together; if one fails, no window opens.
    const [insercao, janela] = await Promise.all([
      this.insercaoDaConta.insercao(integracao),
      this.janela(integracao, abertura.destino),
    ]);
    return this.janelaService.abreJanela(janela, { insercao, ...abertura });
  }

  private async janela({ janela }: Integracao, destino: Destino | undefined): Promise<Type<NegociacaoBase>> {
    // This comes before the window of the ERP, which therefore never opens for a super offer.
    if (destino === 'superOferta') return (await import('./negociacao-super-oferta.component')).default;
    if (janela) return (await janela()).default as Type<NegociacaoBase>;
    return (await import('./detalhe-produto.page')).DetalheProdutoPage;
  }
}
