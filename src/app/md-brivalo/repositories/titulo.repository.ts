/*
 * Answers questions about clients' bills: which are overdue, what they add up to by seller, and
 * what a client or the current month has open. Amounts are summed from the open balance `saldo`,
 * not from the bill's original value. Every query takes today from the injected clock through one
 * helper, which turns a number of days into a database date. The list and the summary by seller
 * share one set of conditions, so a change there affects both.
 */
import { inject, Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { fixo, onde, type Opcional, sql, valor } from '../../public/providers/banco/trecho';
import { Relogio } from '../../public/relogio';
import { dataDoBanco } from '../../public/util/dia';
import { periodo } from '../../public/util/periodo';
import type { ClienteModel, TituloModel } from '../model/cliente.model';
import { repositorioDe } from './generic.repository';
import { doVendedor } from './do-vendedor';
import { venceuAntesDe } from './vencido';

/** Overdue bills that fell due in the period; days are yyyy-mm-dd, an empty one leaves the period open. */
interface FiltroVencidos {
  vendedorId?: number;
  inicio?: string;
  fim?: string;
  /** Days overdue; a `fim` of 0 is no limit. */
  atraso?: { inicio: number; fim: number };
}

export type TituloVencido = TituloModel & Pick<ClienteModel, 'razaoSocial' | 'fantasia'>;

/**
 * One seller's overdue bills. `clientes` counts each client once, and `valorTitulo` is the sum of
 * open balances. The name is null when the seller is not in VENDEDOR.
 */
export interface ResumoVencidos {
  vendedorId: number;
  nomeVendedor: string | null;
  clientes: number;
  titulos: number;
  valorTitulo: number;
}

@Service()
export class TituloRepository extends repositorioDe('TITULO') {
  private readonly relogio = inject(Relogio);

  /**
   * Bills whose client is not in CLIENTE are left out by the inner join.
   */
  findAllKpisInadimplentes(filtro: FiltroVencidos = {}): Promise<TituloVencido[]> {
    return this.findGeneric(
      sql`SELECT tit.*, tit.saldo AS valorTitulo, cli.razaoSocial, cli.fantasia
            FROM TITULO tit JOIN CLIENTE cli ON cli.id = tit.clienteId${onde(this.vencidos(filtro))}
           ORDER BY ${fixo(semAcento('cli.razaoSocial'))}, tit.dataVencimento`,
    );
  }

  findAllKpisInadimplentesResumo(
    filtro: Pick<FiltroVencidos, 'vendedorId' | 'inicio' | 'fim'> = {},
  ): Promise<ResumoVencidos[]> {
    // The left join keeps the bills of sellers who have no row in VENDEDOR.
    return this.findGeneric(
      sql`SELECT tit.vendedorId, ven.nome AS nomeVendedor, COUNT(DISTINCT tit.clienteId) AS clientes,
                 COUNT(*) AS titulos, SUM(tit.saldo) AS valorTitulo
            FROM TITULO tit LEFT JOIN VENDEDOR ven ON ven.id = tit.vendedorId${onde(this.vencidos(filtro))}
           GROUP BY tit.vendedorId, ven.nome ORDER BY ${fixo(semAcento('ven.nome'))}`,
    );
  }

  /** What the client owes, overdue and still to fall due. Both null without such bills. */
  async findSaldoDoCliente(
    clienteId: number,
  ): Promise<{ titulosVencidos: number | null; titulosAVencer: number | null }> {
    // Both sums use this one condition, so a bill counts in exactly one of them. Whatever is not
    // known to be overdue, such as a bill without a day, goes to the ELSE branch.
    const vencido = venceuAntesDe(this.diasAtras(0));
    const [saldo] = await this.findGeneric<{ titulosVencidos: number | null; titulosAVencer: number | null }>(
      sql`SELECT SUM(CASE WHEN ${vencido} THEN saldo END) AS titulosVencidos,
                 SUM(CASE WHEN ${vencido} THEN NULL ELSE saldo END) AS titulosAVencer
            FROM TITULO WHERE clienteId = ${valor(clienteId)}`,
    );
    // A sum without GROUP BY yields one row even when no bill matches, so there is a row to return
    // for a client without bills.
    return saldo;
  }

  /** Bills of this month: their open balance, and how many percent of it are overdue. Both null without bills. */
  findValorTotalAbertoNoMesAtual(
    vendedorId?: number,
  ): Promise<{ totalEmAberto: number | null; percentualVencido: number | null }[]> {
    const hoje = this.diasAtras(0);
    // Matches the month as text: on 2026-03-10 the pattern is `2026-03%`, which includes bills due
    // later in the month.
    const doMes = onde([
      sql`dataVencimento LIKE ${valor(`${hoje.slice(0, 7)}%`)}`,
      doVendedor('vendedorId', vendedorId),
    ]);
    // The factor 100.0 keeps the division from being cut to whole numbers: 30 * 100.0 / 120 = 25.
    // With a total of 0, NULLIF makes the percentage null.
    return this.findGeneric(
      sql`SELECT SUM(saldo) AS totalEmAberto,
                 SUM(CASE WHEN ${venceuAntesDe(hoje)} THEN saldo ELSE 0 END) * 100.0 / NULLIF(SUM(saldo), 0)
                   AS percentualVencido
            FROM TITULO${doMes}`,
    );
  }

  /**
   * With 20 days on 10 March the bill must have fallen due before 18 February. Undefined means
   * that the client has none.
   */
  findOneVencidoHaMaisDe(dias: number, clienteId: number): Promise<TituloModel | undefined> {
    return this.findOneWithWhere(sql`clienteId = ${valor(clienteId)} AND ${venceuAntesDe(this.diasAtras(dias))}`);
  }

  /**
   * Being overdue is required whatever the filter says. Days overdue turn into dates in reverse:
   * on 10 March, 1 to 29 days becomes 9 February to 9 March, so `fim` gives the start of the
   * period. A `fim` of 0 gives an empty start, which leaves it open.
   */
  private vencidos({ vendedorId, inicio = '', fim = '', atraso }: FiltroVencidos): Opcional[] {
    const maisAntigo = atraso?.fim ? this.diasAtras(atraso.fim) : '';
    return [
      venceuAntesDe(this.diasAtras(0), 'tit.dataVencimento'),
      periodo('tit.dataVencimento', inicio, fim),
      doVendedor('tit.vendedorId', vendedorId),
      atraso && periodo('tit.dataVencimento', maisAntigo, this.diasAtras(atraso.inicio)),
    ];
  }

  /**
   * Counts back in calendar days, leaving out the time of day. Date carries a day below 1 into
   * earlier months: 10 March minus 30 is 8 February 2026.
   */
  private diasAtras(dias: number): string {
    const hoje = this.relogio.agora();
    return dataDoBanco(new Date(hoje.getFullYear(), hoje.getMonth(), hoje.getDate() - dias));
  }
}
