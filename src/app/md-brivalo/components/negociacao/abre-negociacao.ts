import { inject, Service, type Type } from '@angular/core';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { CargaInicialUtil } from '../../../public/util/carga-inicial.util';
import type { NegociacaoBase } from './negociacao-base';
import type { ProdutoEmNegociacao } from './dados-da-negociacao';

type Janela = Type<NegociacaoBase>;

/** By `emTipoIntegracao`; each loads only when an account needs it. */
const JANELAS: Record<string, (() => Promise<Janela>) | undefined> = {};

export interface Abertura {
  produtoListagem?: ProdutoEmNegociacao;
  produtoParaBonificacao?: boolean;
  validaMultiItensDetalhes?: boolean;
  multiProdutos?: readonly ProdutoEmNegociacao[];
  telaBonificacao?: boolean;
  qutEstoqueRegulador?: number;
}

/** Opens the negotiation window of the account's integration. */
@Service()
export class AbreNegociacao {
  private readonly janelaService = inject(JanelaService);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);

  /** Whether an item went into the order. */
  async abre(abertura: Abertura): Promise<boolean> {
    const janela = await this.janelaDaConta();
    return (await this.janelaService.abreJanela(janela, abertura)) === true;
  }

  private janelaDaConta(): Promise<Janela> {
    const daIntegracao = JANELAS[this.cargaInicialUtil.dadosGerais.emTipoIntegracao];
    return daIntegracao?.() ?? import('./detalhe-produto.page').then((m) => m.DetalheProdutoPage);
  }
}
