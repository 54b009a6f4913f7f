import { inject, Service } from '@angular/core';
import type { PrazoModel } from '../model/pedido.model';
import { colunasDoPrazo, menorPedidoComPrazo, prazosPelosMinimos } from '../regras/prazos';
import { PedidoSuperOfertaTempRepository } from '../repositories/pedido-super-oferta-temp.repository';
import { PrazoRepository } from '../repositories/prazo.repository';
import { TabelaPrecoSORepository } from '../repositories/tabela-preco-so.repository';
import { PedidoUtil } from './pedido.util';

export interface PrazosOferecidos {
  /** Those that the total of the super offer reaches. */
  prazos: readonly PrazoModel[];
  /** The smallest total that has a term; 0: any, or the price table has no terms at all. */
  minimo: number;
  /** The chosen term. Undefined also when the super offer has changed and the term is no longer offered. */
  codigoPrazo: number | undefined;
  /** Of the super offer. */
  valorTotal: number;
  /** The server has it; perhaps it has the order alone. */
  enviada: boolean;
}

/** The payment terms of a super offer, which are not those of its order. */
@Service()
export class PrazosDaSuperOferta {
  private readonly cabecalhoRepository = inject(PedidoSuperOfertaTempRepository);
  private readonly prazoRepository = inject(PrazoRepository);
  private readonly tabelaPrecoRepository = inject(TabelaPrecoSORepository);
  private readonly pedidoUtil = inject(PedidoUtil);

  async carrega(pedidoTempId: number): Promise<PrazosOferecidos> {
    const cabecalho = await this.cabecalhoRepository.findOnePorPedidoTemp(pedidoTempId);
    if (!cabecalho) return { prazos: [], minimo: 0, codigoPrazo: undefined, valorTotal: 0, enviada: false };
    const { tabelaPrecoId, empresaId, valorTotal } = cabecalho;
    const tabela = await this.tabelaPrecoRepository.findOneBy({ id: tabelaPrecoId, empresaId });
    const minimos = { valorMinimoPedido: tabela?.valorMinimoPedido, valorMinimoParcela: tabela?.valorMinimoParcela };
    const daTabela = await this.prazoRepository.findAllWithPrazoKitVorlan(cabecalho);
    const prazos = prazosPelosMinimos(daTabela, minimos, valorTotal);
    return {
      prazos,
      minimo: menorPedidoComPrazo(daTabela, minimos),
      codigoPrazo: prazos.find(({ codigoPrazo }) => codigoPrazo === cabecalho.codigoPrazo)?.codigoPrazo,
      valorTotal,
      enviada: cabecalho.retornoPedidoId !== null,
    };
  }

  /** A finished order is open again, as after any other change. */
  async escolhe(pedidoTempId: number, prazo: PrazoModel): Promise<void> {
    await this.pedidoUtil.mudaLinhas(async () => {
      const cabecalho = await this.cabecalhoRepository.findOnePorPedidoTemp(pedidoTempId);
      if (!cabecalho) return;
      const colunas = colunasDoPrazo({ ...prazo, id: prazo.codigoPrazo });
      await this.cabecalhoRepository.update({ id: cabecalho.id, ...colunas });
    });
    await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
  }
}
