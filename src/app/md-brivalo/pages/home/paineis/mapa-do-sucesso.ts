/*
 * Puts together the month's projected commission and the goals by class. The method le asks for
 * both at once: the commission comes from the seller's row of the current month and the working
 * days, the map from two tables whose rows are grouped by class. Either part can be missing, and
 * with neither the result is undefined, so that no card shows.
 */
import { inject, Service } from '@angular/core';
import { CargaInicialUtil } from '../../../../public/conta/carga-inicial.util';
import { BaseStorageProvider, EmStorage } from '../../../../public/providers/base-storage.provider';
import { Relogio } from '../../../../public/relogio';
import { dataDoBanco } from '../../../../public/util/dia';
import { soma } from '../../../../public/util/soma';
import { type DiasDeTrabalho, projetaComissao } from '../../../regras/projecao-comissao';
import { MapaDoSucessoMetasRepository } from '../../../repositories/mapa-do-sucesso-metas.repository';
import type { Meta } from '../../../repositories/metas';
import { MapaDoSucessoFornecedorRepository } from '../../../repositories/repositorios-simples';
import { VendedorComissaoRepository } from '../../../repositories/vendedor-comissao.repository';

/**
 * One goal under a class: that of the class as a whole or that of one supplier in it.
 */
export interface LinhaDoMapa {
  /** None in the line of the class itself. */
  fornecedor?: string;
  meta: Meta;
  premio: number;
}

export interface MapaDoSucesso {
  /** What the commission of the month may come to. */
  totalComissao: number;
  /** Only in accounts that have one. */
  mapa?: {
    classes: { classe: string; linhas: LinhaDoMapa[] }[];
    totalGeral: number;
    totalPremio: number;
  };
}

/**
 * The columns that rows of both tables share, so that one function can turn either into a line.
 */
interface LinhaDaTabela {
  classe: string;
  fornecedor?: string;
  objetivo: number;
  venda: number;
  premio: number;
}

/** Goals and premiums by class, with the suppliers that make them up. */
@Service()
export class LeitorDoMapa {
  private readonly metasRepository = inject(MapaDoSucessoMetasRepository);
  private readonly fornecedorRepository = inject(MapaDoSucessoFornecedorRepository);
  private readonly vendedorComissaoRepository = inject(VendedorComissaoRepository);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly storage = inject(BaseStorageProvider);
  private readonly relogio = inject(Relogio);

  /** Nothing for an account that has neither a map nor a commission. */
  async le(vendedorId?: number): Promise<MapaDoSucesso | undefined> {
    const [totalComissao, comMapa] = await Promise.all([
      this.carregaComissaoPorDiasTrabalhado(vendedorId),
      this.metasRepository.tableExists(),
    ]);
    // A commission of 0 counts as none, so without a map the account gets no card at all.
    if (!comMapa) return totalComissao ? { totalComissao } : undefined;
    const [metas, fornecedores] = await Promise.all([
      this.metasRepository.findAllOrderingBy(['id']),
      this.fornecedorRepository.findAllOrderingBy(['id']),
    ]);
    // The Set keeps classes in the order of their first row. In each class its own line comes
    // first, because metas is spread before fornecedores; a supplier row whose class is absent
    // from metas is left out. The totals add up metas alone, as the supplier rows would count the
    // same amounts again.
    return {
      totalComissao,
      mapa: {
        classes: [...new Set(metas.map(({ classe }) => classe))].map((classe) => ({
          classe,
          linhas: [...metas, ...fornecedores].filter((linha) => linha.classe === classe).map(linhaDe),
        })),
        totalGeral: soma(metas, ({ venda }) => venda),
        totalPremio: soma(metas, ({ premio }) => premio),
      },
    };
  }

  private async carregaComissaoPorDiasTrabalhado(vendedorId?: number): Promise<number> {
    // Made into a number like mes_ano_int: "2026-03-31" is cut to "2026-03" and becomes 202603.
    const mes = Number(dataDoBanco(this.relogio.agora()).slice(0, 7).replace('-', ''));
    // The stored days serve only when dadosGerais has none; an empty list there is taken as it is
    // and leads to 0.
    const dias =
      this.cargaInicialUtil.dadosGerais.diasTrabalho ??
      (await this.storage.getItem<DiasDeTrabalho[]>(EmStorage.DIAS_TRABALHO));
    // A projection needs the working days, so the commissions are not even read without them.
    if (!dias?.length) return 0;
    const comissoes = await this.vendedorComissaoRepository.findAllPorMes(vendedorId);
    const doMes = comissoes.find(({ mes_ano_int }) => mes_ano_int === mes);
    // Only the first entry of the days is used. A month without a row gives 0.
    return doMes ? projetaComissao(doMes.valor_comissao, dias[0]) : 0;
  }
}

function linhaDe({ fornecedor, objetivo, venda, premio }: LinhaDaTabela): LinhaDoMapa {
  // Negative once the goal is passed: objetivo 100 and venda 120 give falta -20.
  return { fornecedor, meta: { emQuantidade: 0, objetivo, venda, falta: objetivo - venda }, premio };
}
