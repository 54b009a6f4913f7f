import { inject, Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { onde, type Trecho } from '../../public/providers/banco/trecho';
import { Relogio } from '../../public/relogio';
import { dataDoBanco } from '../../public/util/dia';
import { periodo } from '../../public/util/periodo';
import type { ClienteModel, TituloModel } from '../model/cliente.model';
import { repositorioDe } from './generic.repository';
import { doVendedor } from './do-vendedor';

/** Overdue bills that fell due in the period; days are yyyy-mm-dd, an empty one leaves the period open. */
interface FiltroVencidos {
  vendedorId?: number;
  inicio?: string;
  fim?: string;
  /** Days overdue; a `fim` of 0 is no limit. */
  atraso?: { inicio: number; fim: number };
}

export type TituloVencido = TituloModel & Pick<ClienteModel, 'razaoSocial' | 'fantasia'>;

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

  findAllKpisInadimplentes(filtro: FiltroVencidos = {}): Promise<TituloVencido[]> {
    const { sql, valores } = onde(this.vencidos(filtro));
    return this.findGeneric(
      `SELECT tit.*, cli.razaoSocial, cli.fantasia
         FROM TITULO tit JOIN CLIENTE cli ON cli.id = tit.clienteId${sql}
        ORDER BY ${semAcento('cli.razaoSocial')}, tit.dataVencimento`,
      valores,
    );
  }

  findAllKpisInadimplentesResumo(
    filtro: Pick<FiltroVencidos, 'vendedorId' | 'inicio' | 'fim'> = {},
  ): Promise<ResumoVencidos[]> {
    const { sql, valores } = onde(this.vencidos(filtro));
    return this.findGeneric(
      `SELECT tit.vendedorId, ven.nome AS nomeVendedor, COUNT(DISTINCT tit.clienteId) AS clientes,
              COUNT(*) AS titulos, SUM(tit.valorTitulo) AS valorTitulo
         FROM TITULO tit LEFT JOIN VENDEDOR ven ON ven.id = tit.vendedorId${sql}
        GROUP BY tit.vendedorId, ven.nome ORDER BY ${semAcento('ven.nome')}`,
      valores,
    );
  }

  /** What the client owes, overdue and still to fall due. Both null without such bills. */
  async findSaldoDoCliente(
    clienteId: number,
  ): Promise<{ titulosVencidos: number | null; titulosAVencer: number | null }> {
    const [saldo] = await this.findGeneric<{ titulosVencidos: number | null; titulosAVencer: number | null }>(
      `SELECT SUM(CASE WHEN dataVencimento < ? THEN saldo END) AS titulosVencidos,
              SUM(CASE WHEN dataVencimento < ? THEN NULL ELSE saldo END) AS titulosAVencer
         FROM TITULO WHERE clienteId = ?`,
      [this.diasAtras(0), this.diasAtras(0), clienteId],
    );
    return saldo;
  }

  /** Bills of this month: their open balance, and how many percent of it are overdue. Both null without bills. */
  findValorTotalAbertoNoMesAtual(
    vendedorId?: number,
  ): Promise<{ totalEmAberto: number | null; percentualVencido: number | null }[]> {
    const hoje = this.diasAtras(0);
    const { sql, valores } = onde([
      { sql: 'dataVencimento LIKE ?', valores: [`${hoje.slice(0, 7)}%`] },
      ...doVendedor('vendedorId', vendedorId),
    ]);
    return this.findGeneric(
      `SELECT SUM(saldo) AS totalEmAberto,
              SUM(CASE WHEN dataVencimento < ? THEN saldo ELSE 0 END) * 100.0 / NULLIF(SUM(saldo), 0) AS percentualVencido
         FROM TITULO${sql}`,
      [hoje, ...valores],
    );
  }

  findOneVencidoHaMaisDe(dias: number, clienteId: number): Promise<TituloModel | undefined> {
    return this.findOneBy({ clienteId, dataVencimento: { operator: 'LT', value: this.diasAtras(dias) } });
  }

  private vencidos({ vendedorId, inicio = '', fim = '', atraso }: FiltroVencidos): Trecho[] {
    const condicoes = [
      { sql: 'tit.dataVencimento < ?', valores: [this.diasAtras(0)] },
      periodo('tit.dataVencimento', inicio, fim),
      ...doVendedor('tit.vendedorId', vendedorId),
    ];
    if (atraso) {
      const maisAntigo = atraso.fim ? this.diasAtras(atraso.fim) : '';
      condicoes.push(periodo('tit.dataVencimento', maisAntigo, this.diasAtras(atraso.inicio)));
    }
    return condicoes;
  }

  private diasAtras(dias: number): string {
    const hoje = this.relogio.agora();
    return dataDoBanco(new Date(hoje.getFullYear(), hoje.getMonth(), hoje.getDate() - dias));
  }
}
