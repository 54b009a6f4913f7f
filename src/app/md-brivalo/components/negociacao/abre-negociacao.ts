import { inject, Service } from '@angular/core';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { CargaInicialUtil } from '../../../public/util/carga-inicial.util';
import { integracaoDe } from '../../pages/pedido/integracoes';
import type { ProdutoEmNegociacao } from './dados-da-negociacao';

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
    const { negociacao } = integracaoDe(this.cargaInicialUtil.dadosGerais.emTipoIntegracao);
    return (await this.janelaService.abreJanela(await negociacao(), abertura)) === true;
  }
}
