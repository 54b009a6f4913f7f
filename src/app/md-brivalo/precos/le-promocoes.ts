import { inject, Service } from '@angular/core';
import { agrupaPor } from '../../public/util/agrupa-por';
import type { TipoDePromocao } from '../contrato/integracao';
import { faixasDaPromocao, limitesDosPassos } from '../regras/faixas';
import { LeJuntos } from '../repositories/le-juntos';
import { LeUmaVez } from '../repositories/le-uma-vez';
import { PromocaoRepository, type PromocoesPedidas, type UmOuTodos } from '../repositories/promocao.repository';
import type { PromocaoListada, PromocaoOferecida, VendaDasOfertas } from './dados-da-negociacao';

/** A promotion before its price is worked out. */
export type PromocaoLida = Omit<PromocaoOferecida, 'precoVenda'>;

/** Reads the promotions that a product can be sold in, or those of all. */
@Service()
export class LePromocoes {
  private readonly leJuntos = inject(LeJuntos);
  private readonly leUmaVez = inject(LeUmaVez);
  private readonly promocaoRepository = inject(PromocaoRepository);

  /** `tabelaPrecoId`: only what is granted under that price table. Those of all products are of the order's companies. */
  le(
    produtoId: UmOuTodos,
    { pedido: { clienteId }, partes }: Pick<VendaDasOfertas, 'pedido' | 'partes'>,
    tipos: readonly TipoDePromocao[],
    tabelaPrecoId = 0,
  ): Promise<PromocaoLida[]> {
    const pedidas = { clienteId, tabelaPrecoId, soConcedidas: !tipos.includes('padrao') };
    const pergunta = `promoções ${JSON.stringify([clienteId, tipos, tabelaPrecoId])}`;
    if (produtoId !== 'todos') {
      const busca = (ids: readonly number[]) => this.leDoBanco({ ...pedidas, produtoId: ids }, tipos);
      return this.leJuntos.le(pergunta, produtoId, busca, (promocao) => promocao.produtoId);
    }
    const empresasIds = partes.map(({ empresaId }) => empresaId);
    // Thousands of rows, asked for again with every line that the order gets.
    return this.leUmaVez.le(`${pergunta} de ${empresasIds.join()}`, () =>
      this.leDoBanco({ ...pedidas, produtoId, empresasIds }, tipos),
    );
  }

  private async leDoBanco(pedidas: PromocoesPedidas, tipos: readonly TipoDePromocao[]): Promise<PromocaoLida[]> {
    const [passos, promocoes] = await Promise.all([
      this.promocaoRepository.findAllPassos(pedidas),
      this.promocaoRepository.findAllDosPassos(pedidas),
    ]);
    const daEmpresa = new Map(promocoes.map((promocao) => [chaveNaEmpresa(promocao), promocao]));
    const produtos = agrupaPor(passos, chaveDaPromocao).map((doProduto) => {
      return { doProduto, promocao: daEmpresa.get(chaveNaEmpresa(doProduto[0]))! };
    });
    const doTipo = {
      // With their steps and the CMV that they ask for.
      cmv: () =>
        produtos
          .filter(({ promocao }) => promocao.concedida && promocao.tipoPromocao === 'A')
          .map(({ doProduto, promocao }): PromocaoLida => {
            const faixas = faixasDaPromocao(doProduto);
            const cmvMinimo = promocao.cmvDaPromocao ?? 0;
            return { ...promocao, ...doProduto[0], ...limitesDosPassos(faixas), tipo: 'cmv', cmvMinimo, faixas };
          }),
      padrao: () =>
        produtos.map(({ doProduto, promocao }): PromocaoLida => {
          return { ...promocao, ...doProduto[0], tipo: 'padrao', faixas: [] };
        }),
    };
    return tipos.flatMap((tipo) => doTipo[tipo]());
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
  return `${linha.produtoId},${linha.promocaoId},${linha.empresaId}`;
}

function chaveNaEmpresa({ promocaoId, empresaId }: Pick<PromocaoLida, 'promocaoId' | 'empresaId'>): string {
  return `${promocaoId},${empresaId}`;
}
