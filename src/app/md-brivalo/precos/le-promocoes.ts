import { inject, Service } from '@angular/core';
import { paramIn } from '../../public/providers/banco/condicao';
import type { TipoDePromocao } from '../integracoes/integracao';
import { faixasDaPromocao, limitesDosPassos } from '../regras/faixas';
import { PromocaoRepository } from '../repositories/promocao.repository';
import type { PromocaoOferecida } from './dados-da-negociacao';

/** A promotion before its price is worked out. */
export type PromocaoLida = Omit<PromocaoOferecida, 'precoVenda'>;

/** Reads the promotions that a product can be sold in. */
@Service()
export class LePromocoes {
  private readonly promocaoRepository = inject(PromocaoRepository);

  /** `tabelaPrecoId`: only what is granted under that price table. */
  async le(
    produtoId: number,
    clienteId: number,
    tipos: readonly TipoDePromocao[],
    tabelaPrecoId = 0,
  ): Promise<PromocaoLida[]> {
    const doTipo = {
      cmv: () => this.doCliente(produtoId, clienteId, tabelaPrecoId),
      padrao: () => this.deTodos(produtoId),
    };
    return (await Promise.all(tipos.map((tipo) => doTipo[tipo]()))).flat();
  }

  private async deTodos(produtoId: number): Promise<PromocaoLida[]> {
    const promocoes = await this.promocaoRepository.findAllByPromocoesPadraoDisponiveis(produtoId);
    return promocoes.map((promocao) => ({ ...promocao, tipo: 'padrao', faixas: [] }));
  }

  /** With their steps and the CMV that they ask for. */
  private async doCliente(produtoId: number, clienteId: number, tabelaPrecoId: number): Promise<PromocaoLida[]> {
    const repositorio = this.promocaoRepository;
    const linhas = await repositorio.findAllByPromocoesDisponiveis(produtoId, clienteId, tabelaPrecoId);
    if (!linhas.length) return [];
    const registros = await repositorio.findAllBy({ id: paramIn(linhas.map(({ promocaoId }) => promocaoId)) });
    return Promise.all(
      linhas.map(async (linha) => {
        const { promocaoId, empresaId } = linha;
        const passos = await repositorio.findAllByPromocoesDescontoEscalonado(
          produtoId,
          clienteId,
          promocaoId,
          tabelaPrecoId,
          empresaId,
        );
        const faixas = faixasDaPromocao(passos);
        const registro = registros.find((outro) => outro.id === promocaoId && outro.empresaId === empresaId);
        return {
          ...linha,
          ...limitesDosPassos(faixas),
          tipo: 'cmv' as const,
          cmvMinimo: registro?.cmvMinimo ?? 0,
          faixas,
        };
      }),
    );
  }
}
