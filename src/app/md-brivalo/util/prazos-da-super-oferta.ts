import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { agrupaPor } from '../../public/util/agrupa-por';
import type { PedidoSuperOfertaTempModel, PrazoModel } from '../model/pedido.model';
import type { TabelaDaSuperOferta } from '../regras/checagens-do-pedido';
import { colunasDoPrazo, menorPedidoComPrazo, prazosPelosMinimos } from '../regras/prazos';
import { totalDasLinhas } from '../regras/total-das-linhas';
import { unidadesDaLinha } from '../regras/unidades';
import { ItemPedidoSuperOfertaTempRepository } from '../repositories/item-pedido-super-oferta-temp.repository';
import { PedidoSuperOfertaTempRepository } from '../repositories/pedido-super-oferta-temp.repository';
import { PrazoRepository } from '../repositories/prazo.repository';
import type { ItemDaLista } from '../repositories/repositorio-itens';
import { TabelaPrecoSORepository } from '../repositories/tabela-preco-so.repository';
import { PedidoUtil } from './pedido.util';

type Politica = Pick<PedidoSuperOfertaTempModel, 'empresaId' | 'tabelaPrecoId' | 'clienteId'>;

export interface PrazosOferecidos {
  /** Those that the total of the super offer reaches. */
  prazos: readonly PrazoModel[];
  /** Those of its lines, each with a minimum of its own. The first one has the terms. */
  tabelas: readonly TabelaDaSuperOferta[];
  /** The chosen term. Undefined also when the super offer has changed and the term is no longer offered. */
  codigoPrazo: number | undefined;
  /** The server has it; perhaps it has the order alone. */
  enviada: boolean;
}

/** The payment terms of a super offer, which are not those of its order. */
@Service()
export class PrazosDaSuperOferta {
  private readonly cabecalhoRepository = inject(PedidoSuperOfertaTempRepository);
  private readonly itemRepository = inject(ItemPedidoSuperOfertaTempRepository);
  private readonly prazoRepository = inject(PrazoRepository);
  private readonly tabelaPrecoRepository = inject(TabelaPrecoSORepository);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly flags = inject(ValidaFlagsUtil);

  async carrega(pedidoTempId: number): Promise<PrazosOferecidos> {
    const cabecalho = await this.cabecalhoRepository.findOnePorPedidoTemp(pedidoTempId);
    if (!cabecalho) return { prazos: [], tabelas: [], codigoPrazo: undefined, enviada: false };
    const [{ daTabela, minimos }, linhas] = await Promise.all([
      this.lePolitica(cabecalho),
      this.itemRepository.findAllItemPedidoTemp(pedidoTempId),
    ]);
    const prazos = prazosPelosMinimos(daTabela, minimos, cabecalho.valorTotal);
    const porTabela = agrupaPor(linhas, ({ empresaId, tabelaPrecoId }) => `${empresaId} ${tabelaPrecoId}`);
    return {
      prazos,
      tabelas: await Promise.all(porTabela.map((doGrupo) => this.leTabela(doGrupo, cabecalho))),
      codigoPrazo: prazos.find(({ codigoPrazo }) => codigoPrazo === cabecalho.codigoPrazo)?.codigoPrazo,
      enviada: cabecalho.retornoPedidoId !== null,
    };
  }

  private async leTabela(linhas: readonly ItemDaLista[], { clienteId }: Politica): Promise<TabelaDaSuperOferta> {
    const [{ empresaId, tabelaPrecoId, tabelaPrecoNomeStr }] = linhas;
    const { daTabela, minimos } = await this.lePolitica({ empresaId, tabelaPrecoId, clienteId });
    const valorTotal = totalDasLinhas(linhas, (linha) => unidadesDaLinha(linha, this.flags));
    return { tabelaPrecoNomeStr, valorTotal, minimo: menorPedidoComPrazo(daTabela, minimos) };
  }

  /** The terms of a price table, with the order and the instalment that it asks for. */
  private async lePolitica({ empresaId, tabelaPrecoId, clienteId }: Politica) {
    const [tabela, daTabela] = await Promise.all([
      this.tabelaPrecoRepository.findOneBy({ id: tabelaPrecoId, empresaId }),
      this.prazoRepository.findAllWithPrazoKitVorlan({ empresaId, tabelaPrecoId, clienteId }),
    ]);
    const minimos = { valorMinimoPedido: tabela?.valorMinimoPedido, valorMinimoParcela: tabela?.valorMinimoParcela };
    return { daTabela, minimos };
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
