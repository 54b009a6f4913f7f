import { inject, Service } from '@angular/core';
import type { PedidoTempMultiEmpresaModel as Parte, PrazoOferecido } from '../../../model/pedido.model';
import { ACIMA_DOS_MINIMOS } from '../../../regras/prazos';
import { TabelaPrecoRepository } from '../../../repositories/tabela-preco.repository';
import { CondicoesDaConta } from './condicoes-da-conta';
import type { VendaNoPrazo } from './condicoes-do-cliente';

/** What a company part may choose from. */
export interface PrazosDaParte {
  prazos: readonly PrazoOferecido[];
  /** Without any term: the smallest order that has one; 0: there is none at all. */
  menorPedido: number;
  /** Operation types that there are terms for, where its own has none. */
  tiposComPrazo?: readonly string[];
  /** Where it has lost its term: another price table of the client that has some. */
  tabelaComPrazo?: string;
}

export const SEM_PRAZOS: PrazosDaParte = { prazos: [], menorPedido: 0 };

/** The payment terms that an order can have at what it comes to. */
@Service()
export class PrazosDoPedido {
  private readonly condicoesDaConta = inject(CondicoesDaConta);
  private readonly tabelaPrecoRepository = inject(TabelaPrecoRepository);

  /** An order that completes another one of today is held to no minimum. */
  async le(parte: Parte, venda: VendaNoPrazo): Promise<PrazosDaParte> {
    const condicoes = await this.condicoesDaConta.atuais();
    const semMinimos = { ...parte, valorTotal: ACIMA_DOS_MINIMOS };
    const prazos = await condicoes.prazosDaParte(venda.lidos?.ePedidoComplementar ? semMinimos : parte, venda);
    const todos = prazos.length ? [] : await condicoes.prazosDaParte(semMinimos, venda);
    if (!prazos.length && !todos.length) {
      const tiposComPrazo = await condicoes.tiposComPrazo(parte);
      const tabelaComPrazo = tiposComPrazo?.length ? undefined : await this.tabelaComPrazo(semMinimos, venda);
      return { ...SEM_PRAZOS, tiposComPrazo, tabelaComPrazo };
    }
    const menores = todos.map(({ menorPedido = 0 }) => menorPedido);
    const daTabela = venda.lidos?.condicoes.find(
      ({ empresaId, tabelaPrecoId }) => empresaId === parte.empresaId && tabelaPrecoId === parte.tabelaPrecoId,
    );
    // The price table may ask for more than its terms do.
    return {
      prazos,
      menorPedido: menores.length ? Math.max(Math.min(...menores), daTabela?.valorMinimoPedido ?? 0) : 0,
    };
  }

  /** The way back to a term for a part whose own table has lost them all. */
  private async tabelaComPrazo(parte: Parte, venda: VendaNoPrazo): Promise<string | undefined> {
    if (!parte.codigoPrazo) return undefined;
    const condicoes = await this.condicoesDaConta.atuais();
    const tabelas = await this.tabelaPrecoRepository.findAllWithClienteVorlan(venda.pedido.clienteId, parte.empresaId);
    for (const { id: tabelaPrecoId, descricao } of tabelas) {
      if ((await condicoes.prazosDaParte({ ...parte, tabelaPrecoId }, venda)).length) return descricao;
    }
    return undefined;
  }
}
