/*
 * Collects the promotions of one product for the client of the order, from two sources read side
 * by side. Those found for the client come first, marked 'cmv', with their discount steps and
 * minimum; the standard ones follow, marked 'padrao' and with no steps. No state is kept between
 * calls.
 */
import { inject, Service } from '@angular/core';
import { paramIn } from '../../../public/providers/banco/condicao';
import { faixasDaPromocao } from '../../regras/faixas';
import { PromocaoRepository } from '../../repositories/promocao.repository';
import type { PromocaoOferecida, VendaDoPedido } from './dados-da-negociacao';

/** Reads the promotions that a product can be sold in. */
@Service()
export class LePromocoes {
  private readonly promocaoRepository = inject(PromocaoRepository);

  async le(produtoId: number, { pedido: { clienteId } }: VendaDoPedido): Promise<PromocaoOferecida[]> {
    const [doCliente, doProduto] = await Promise.all([
      this.doCliente(produtoId, clienteId),
      this.promocaoRepository.findAllByPromocoesPadraoDisponiveis(produtoId),
    ]);
    return [...doCliente, ...doProduto.map((promocao) => ({ ...promocao, tipo: 'padrao' as const, faixas: [] }))];
  }

  /** With their steps and the CMV that they ask for. */
  private async doCliente(produtoId: number, clienteId: number): Promise<PromocaoOferecida[]> {
    const repositorio = this.promocaoRepository;
    const linhas = await repositorio.findAllByPromocoesDisponiveis(produtoId, clienteId);
    // Ends here without asking for promotions by an empty list of ids.
    if (!linhas.length) return [];
    const registros = await repositorio.findAllBy({ id: paramIn(linhas.map(({ promocaoId }) => promocaoId)) });
    return Promise.all(
      linhas.map(async (linha) => {
        const { promocaoId, empresaId } = linha;
        const passos = repositorio.findAllByPromocoesDescontoEscalonado(produtoId, clienteId, promocaoId, 0, empresaId);
        // The rows were asked for by id alone, so the company has to be matched as well to find
        // the one that belongs to this line. Without a match the minimum falls to 0.
        const registro = registros.find((outro) => outro.id === promocaoId && outro.empresaId === empresaId);
        return {
          ...linha,
          tipo: 'cmv' as const,
          cmvMinimo: registro?.cmvMinimo ?? 0,
          faixas: faixasDaPromocao(await passos),
        };
      }),
    );
  }
}
