import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/util/valida-flags.util';
import { paramIn } from '../../model/generic/utils';
import { faixasDaPromocao } from '../../regras/faixas';
import type { PromocaoDoProduto } from '../../repositories/promocao-do-produto';
import { PromocaoRepository } from '../../repositories/promocao.repository';
import type { PromocaoOferecida, VendaDoProduto } from './dados-da-negociacao';
import type { VarianteNegociacao } from './variante-negociacao';

/** Reads the promotions that a product can be sold in. */
@Service()
export class LePromocoes {
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly promocaoRepository = inject(PromocaoRepository);

  async le(
    produtoId: number,
    { pedido: { clienteId }, partes }: VendaDoProduto,
    v: VarianteNegociacao,
    padrao: () => Promise<PromocaoDoProduto[]>,
  ): Promise<PromocaoOferecida[]> {
    const naZonaFranca = v.filtroZonaFranca && this.validaFlagsUtil.utilizaRegraZonaFranca;
    const tabelaPrecoId = naZonaFranca ? partes[0]?.tabelaPrecoId : undefined;
    const [doCliente, doProduto] = await Promise.all([
      v.promocoes.includes('cmv') ? this.doCliente(produtoId, clienteId, tabelaPrecoId) : [],
      v.promocoes.includes('padrao') ? padrao() : [],
    ]);
    return [...doCliente, ...doProduto.map((promocao) => ({ ...promocao, tipo: 'padrao' as const, faixas: [] }))];
  }

  /** With their steps and the CMV that they ask for. */
  private async doCliente(produtoId: number, clienteId: number, tabelaPrecoId?: number): Promise<PromocaoOferecida[]> {
    const repositorio = this.promocaoRepository;
    const linhas = await repositorio.findAllByPromocoesDisponiveis(produtoId, clienteId, tabelaPrecoId);
    if (!linhas.length) return [];
    const registros = await repositorio.findAllBy({ id: paramIn(linhas.map(({ promocaoId }) => promocaoId)) });
    return Promise.all(
      linhas.map(async (linha) => {
        const { promocaoId } = linha;
        const passos = repositorio.findAllByPromocoesDescontoEscalonado(
          produtoId,
          clienteId,
          promocaoId,
          tabelaPrecoId,
        );
        const cmvMinimo = registros.find(({ id }) => id === promocaoId)?.cmvMinimo ?? 0;
        return { ...linha, tipo: 'cmv' as const, cmvMinimo, faixas: faixasDaPromocao(await passos) };
      }),
    );
  }
}
