/*
 * Builds the budget lines for the chosen seller, one per company or a single one where the account
 * has one budget for all. The balance comes from the stored rows and the available amount from
 * `VerbaUtil`, both loaded side by side.
 */
import { inject, Service } from '@angular/core';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { agrupaPor } from '../../../public/util/agrupa-por';
import { IntegracaoDaConta } from '../../contrato/integracao-da-conta';
import { contaTemSaldoDeVerba } from '../../regras/verba';
import { VerbaVendedorRepository } from '../../repositories/verba-vendedor.repository';
import { VerbaUtil } from '../../util/verba.util';

export interface SaldoDeVerba {
  /** Name of the company; empty where one budget serves all. */
  descricao: string;
  saldo: number;
  /** Less what his orders hold back. */
  verbaDisponivel: number;
}

/** An order has at most two companies. */
const EMPRESAS = 2;

@Service()
export class LeSaldosDeVerba {
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly verbaUtil = inject(VerbaUtil);
  private readonly verbaVendedorRepository = inject(VerbaVendedorRepository);

  /** None in accounts that keep no balance. */
  async le(): Promise<SaldoDeVerba[]> {
    if (!contaTemSaldoDeVerba(this.integracaoDaConta.atual, this.flags)) return [];
    const { vendedorId } = this.cargaInicialUtil.dadosGerais.vendedorEscolhido;
    const [verbas, todas] = await Promise.all([
      this.verbaUtil.carregarVerbas(vendedorId),
      this.verbaVendedorRepository.buscaVerbaVendedorComEmpresa(),
    ]);
    const doVendedor = todas.filter((linha) => linha.vendedorId === vendedorId);
    // The first row of a company stands for it: rows of companies 1, 1 and 2 give two lines.
    const linhas = agrupaPor(doVendedor, ({ empresaId }) => empresaId).map(([linha]) => linha);
    const unica = this.flags.usaVerbaUnicaMultiempresa;
    // With a single budget the first row alone counts and its company goes unnamed; otherwise at
    // most two lines remain.
    return linhas.slice(0, unica ? 1 : EMPRESAS).map(({ empresaId, fantasia, valorDisponivel }) => ({
      descricao: unica ? '' : (fantasia ?? ''),
      saldo: valorDisponivel,
      verbaDisponivel: this.verbaUtil.verbaDisponivel(verbas, empresaId),
    }));
  }
}
