import { inject, Service } from '@angular/core';
import type { TipoDePromocao } from '../integracoes/integracao';
import { faixasDaPromocao, limitesDosPassos } from '../regras/faixas';
import { LeUmaVez } from '../repositories/le-uma-vez';
import { PromocaoRepository, type UmOuTodos } from '../repositories/promocao.repository';
import type { PromocaoListada, PromocaoOferecida } from './dados-da-negociacao';

/** A promotion before its price is worked out. */
export type PromocaoLida = Omit<PromocaoOferecida, 'precoVenda'>;

/** Reads the promotions that a product can be sold in, or those of all. */
@Service()
export class LePromocoes {
  private readonly leUmaVez = inject(LeUmaVez);
  private readonly promocaoRepository = inject(PromocaoRepository);

  /** `tabelaPrecoId`: only what is granted under that price table. */
  async le(
    produtoId: UmOuTodos,
    clienteId: UmOuTodos,
    tipos: readonly TipoDePromocao[],
    tabelaPrecoId = 0,
  ): Promise<PromocaoLida[]> {
    const doTipo = {
      cmv: () => this.doCliente(produtoId, clienteId, tabelaPrecoId),
      padrao: () => this.deTodos(produtoId),
    };
    const le = async () => (await Promise.all(tipos.map((tipo) => doTipo[tipo]()))).flat();
    // Thousands of rows, asked for again with every line that the order gets.
    return produtoId === 'todos' ? this.leUmaVez.le(`promoções ${[clienteId, tipos, tabelaPrecoId].join()}`, le) : le();
  }

  private async deTodos(produtoId: UmOuTodos): Promise<PromocaoLida[]> {
    const promocoes = await this.promocaoRepository.findAllByPromocoesPadraoDisponiveis(produtoId);
    return promocoes.map((promocao) => ({ ...promocao, tipo: 'padrao', faixas: [] }));
  }

  /** With their steps and the CMV that they ask for. */
  private async doCliente(produtoId: UmOuTodos, clienteId: UmOuTodos, tabelaPrecoId: number): Promise<PromocaoLida[]> {
    const repositorio = this.promocaoRepository;
    const [linhas, passos] = await Promise.all([
      repositorio.findAllByPromocoesDisponiveis(produtoId, clienteId, tabelaPrecoId),
      repositorio.findAllByPromocoesDescontoEscalonado(produtoId, clienteId, 'todos', tabelaPrecoId),
    ]);
    const doProduto = Map.groupBy(passos, chaveDaPromocao);
    return linhas.map((linha) => {
      const faixas = faixasDaPromocao(doProduto.get(chaveDaPromocao(linha)) ?? []);
      return { ...linha, ...limitesDosPassos(faixas), tipo: 'cmv', cmvMinimo: linha.cmvDaPromocao ?? 0, faixas };
    });
  }
}

/** Whether a new item was listed under the promotion. */
export function foiListada(
  promocao: Pick<PromocaoLida, 'promocaoId' | 'empresaId'>,
  listada: PromocaoListada | undefined,
): listada is PromocaoListada {
  return promocao.promocaoId === listada?.promocaoId && promocao.empresaId === listada.empresaId;
}

/** A product in a promotion of a company. */
export function chaveDaPromocao(linha: Pick<PromocaoLida, 'produtoId' | 'promocaoId' | 'empresaId'>): string {
  return [linha.produtoId, linha.promocaoId, linha.empresaId].join();
}
