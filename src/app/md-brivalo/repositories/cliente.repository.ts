import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import {
  emLista,
  fixo,
  onde,
  type Opcional,
  ordemDe,
  sql,
  type Trecho,
  valor,
} from '../../public/providers/banco/trecho';
import { Relogio } from '../../public/relogio';
import { agrupaPor } from '../../public/util/agrupa-por';
import { dataDoBanco } from '../../public/util/dia';
import { periodo } from '../../public/util/periodo';
import type { Integracao } from '../contrato/integracao';
import type { ClienteEnderecoModel, ClienteModel } from '../model/cliente.model';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';
import { doVendedor } from './do-vendedor';
import { venceuAntesDe } from './vencido';
import {
  buscaNoRelatorio,
  condicoesDeClientes,
  type FiltroClientes,
  ORDEM_DE_CLIENTES,
  POR_NOME,
} from './filtro-clientes';

const NA_LISTA = [
  'id',
  'razaoSocial',
  'fantasia',
  'cpfCnpj',
  'statusAtivo',
  'codigoPagador',
  'idMatriz',
  'transportadora',
] as const;
const DO_ENDERECO = ['logradouro', 'numero', 'bairro', 'cidade', 'uf', 'cep'] as const;
const NO_RELATORIO = [
  'id',
  'razaoSocial',
  'fantasia',
  'cpfCnpj',
  'canalVenda',
  'statusAtivo',
  'codigoPagador',
] as const;

export type ClienteDaLista = Pick<ClienteModel, (typeof NA_LISTA)[number]> & {
  [coluna in (typeof DO_ENDERECO)[number]]: ClienteEnderecoModel[coluna] | null;
} & {
  /** Overdue bills. */
  quantidade: number;
  /** 1 when focus industries are recorded for the client. */
  clienteFoco: number;
};

/** What the registration form takes over from a client that exists already. */
export type CadastroExistente = Pick<ClienteModel, 'razaoSocial' | 'inscricaoEstadual'> &
  Partial<Pick<ClienteModel, 'descricaoBandeira' | 'descricaoRamoAtividade'>> & {
    clienteId: number;
    nomeFantasia: string;
    email: string | null;
    telefone: string | null;
  } & Pick<ClienteDaLista, (typeof DO_ENDERECO)[number]>;

/** Of his first address. */
const CIDADE = sql`(SELECT cidade FROM cliente_endereco WHERE clienteId = cli.id ORDER BY id LIMIT 1) AS cidade`;

type DoRelatorio<R> = Pick<ClienteModel, (typeof NO_RELATORIO)[number]> & { cidade: string | null } & R;

/** Bills that fall due in the period. An empty day leaves its end open. */
interface FiltroFaturas {
  inicio?: string;
  fim?: string;
  texto?: string;
  codigoPagador?: string;
}

type FiltroInadimplentes = Omit<FiltroFaturas, 'codigoPagador'> & { vendedorId?: number };

interface FiltroPositivados {
  inicio: string;
  fim: string;
  texto?: string;
  vendedorId?: number;
}

@Service()
export class ClienteRepository extends repositorioDe('CLIENTE') {
  private readonly relogio = inject(Relogio);
  private readonly flags = inject(ValidaFlagsUtil);

  /** The clients of a seller, each once, with the first of his addresses. `ordem` is a key of `ORDEM_DE_CLIENTES`. */
  async findAllWithEnderecoTitulo(
    vendedorId: number,
    filtro: FiltroClientes = {},
    ordem?: string,
  ): Promise<ClienteDaLista[]> {
    const ordenado = ordemDe(ORDEM_DE_CLIENTES, ordem);
    const escolhidos = onde([clienteDoVendedor(vendedorId), ...condicoesDeClientes(filtro)]);
    const ouPrimeiro = escolhidos.sql && filtro.primeiro && sql`OR cli.id = ${valor(filtro.primeiro)}`;
    const clientes = await this.findGeneric<ClienteDaLista>(
      sql`SELECT ${colunas('cli', NA_LISTA)}, ${colunas('endereco', DO_ENDERECO)},
                 (SELECT COUNT(*) FROM TITULO
                   WHERE clienteId = cli.id AND ${venceuAntesDe(this.hoje())}) AS quantidade,
                 CASE WHEN EXISTS (SELECT 1 FROM cliente_foco WHERE clienteId = cli.id) THEN 1 ELSE 0 END AS clienteFoco
            FROM CLIENTE cli
            LEFT JOIN cliente_endereco endereco
                   ON endereco.id = (SELECT MIN(id) FROM cliente_endereco WHERE clienteId = cli.id)
           ${escolhidos} ${ouPrimeiro}
           ORDER BY cli.id = ${valor(filtro.primeiro ?? 0)} DESC, ${ordenado}`,
    );
    return filtro.umPorDocumento ? agrupaPor(clientes, (c) => c.cpfCnpj || c.id).map(([c]) => c) : clientes;
  }

  /** Whose client he is. */
  async findVendedores(clienteId: number): Promise<number[]> {
    const vinculos = await this.findGeneric<{ vendedorId: number }>(
      'SELECT vendedorId FROM CLIENTE_VENDEDOR WHERE clienteId = ? ORDER BY vendedorId',
      [clienteId],
    );
    return vinculos.map(({ vendedorId }) => vendedorId);
  }

  /** Finds the number only as it is stored, with its punctuation. */
  findCadastro(
    cpfCnpj: string,
    { consultaRamoDoCliente }: Pick<Integracao, 'consultaRamoDoCliente'>,
  ): Promise<CadastroExistente | undefined> {
    const comCard = this.flags.usaCardContatosCadastroCliente && consultaRamoDoCliente;
    return this.findGenericSingle(
      sql`SELECT cli.razaoSocial, cli.fantasia AS nomeFantasia, email.contato AS email, fone.contato AS telefone,
                 ${colunas('endereco', DO_ENDERECO)}, cli.inscricaoEstadual, cli.id AS clienteId
                 ${comCard && sql`, cli.descricaoBandeira, cli.descricaoRamoAtividade`}
            FROM CLIENTE cli
            LEFT JOIN cliente_contato email ON email.clienteId = cli.id AND email.tipoContato = 6
            LEFT JOIN cliente_contato fone ON fone.clienteId = cli.id AND fone.tipoContato = 2 AND fone.principal = 1
            LEFT JOIN cliente_endereco endereco ON endereco.clienteId = cli.id
           WHERE cli.cpfCnpj = ${valor(cpfCnpj)} LIMIT 1`,
    );
  }

  /** The state that taxes go by: of his first address, and of the client himself while he has none. */
  async findUf(clienteId: number): Promise<string | undefined> {
    const id = valor(clienteId);
    const [primeira] = await this.findGeneric<{ uf: string }>(
      sql`SELECT uf FROM (SELECT 0 AS vez, id, uf FROM cliente_endereco WHERE clienteId = ${id}
                          UNION ALL SELECT 1 AS vez, id, uf FROM CLIENTE WHERE id = ${id}) estados
           WHERE uf <> '' ORDER BY vez, id LIMIT 1`,
    );
    return primeira?.uf;
  }

  /** What a client has in a table that no repository of its own reads. */
  findAllDoCliente<
    T extends 'cliente_documento' | 'cliente_financeiro' | 'cliente_foco' | 'cliente_classificacao_fiscal',
  >(tabela: T, clienteId: number): Promise<LinhaDe<T>[]> {
    return this.findGeneric(`SELECT * FROM ${tabela} WHERE clienteId = ?`, [clienteId]);
  }

  findAllDocumentosObrigatorios(): Promise<LinhaDe<'documento_obrigatorio'>[]> {
    return this.findGeneric('SELECT * FROM documento_obrigatorio');
  }

  /** Documents of all clients that may have expired; a date of the form dd/mm/yyyy may lie on either side of today. */
  findAllDocumentosVencidos(): Promise<LinhaDe<'cliente_documento'>[]> {
    return this.findGeneric(
      `SELECT * FROM cliente_documento
        WHERE dataVencimento IS NULL OR dataVencimento <> '' AND (dataVencimento < ? OR dataVencimento LIKE '%/%')`,
      [this.hoje()],
    );
  }

  buscaTotalDeClientes(vendedorId?: number): Promise<{ total: number }[]> {
    return this.findGeneric(sql`SELECT COUNT(*) AS total FROM CLIENTE cli${onde([clienteDoVendedor(vendedorId)])}`);
  }

  /** Clients with an order this month, of a seller those whom he serves; nothing before the first download. */
  async findAllByPositivadosNoMes(vendedorId?: number): Promise<{ positivado: number }[] | undefined> {
    if (!(await this.tableExists())) return undefined;
    const doMes = onde([
      sql`ped.dataPedido >= ${valor(this.hoje().slice(0, 7))}`,
      doVendedor('ped.vendedorId', vendedorId),
      clienteDoVendedor(vendedorId),
    ]);
    return this.findGeneric(
      sql`SELECT COUNT(DISTINCT cli.id) AS positivado FROM pedido ped JOIN CLIENTE cli ON cli.id = ped.clienteId${doMes}`,
    );
  }

  /** Clients with open bills: number and balance of those to fall due and, with a 1, of the overdue ones. */
  findAllFaturas({ inicio = '', fim = '', texto, codigoPagador }: FiltroFaturas = {}): Promise<
    DoRelatorio<{ quantidade: number; saldo: number; quantidade1: number; saldo1: number }>[]
  > {
    return this.relatorio(
      sql`SELECT clienteId, SUM(1 - vencido) AS quantidade, SUM(saldo * (1 - vencido)) AS saldo,
                 SUM(vencido) AS quantidade1, SUM(saldo * vencido) AS saldo1
            FROM (SELECT clienteId, saldo, CASE WHEN ${venceuAntesDe(this.hoje())} THEN 1 ELSE 0 END AS vencido
                    FROM TITULO WHERE ${periodo('dataVencimento', inicio, fim)}) titulo`,
      [...buscaNoRelatorio(texto), ...condicoesDeClientes({ codigoPagador })],
    );
  }

  /** Clients with overdue bills, of one seller or of all. `valorMulta` is the fine in percent of the debt. */
  findAllInadimplentes({ inicio = '', fim = '', texto, vendedorId }: FiltroInadimplentes = {}): Promise<
    DoRelatorio<{ saldoDevedorTotal: number; valorMulta: number }>[]
  > {
    const vencidos = onde([
      venceuAntesDe(this.hoje()),
      periodo('dataVencimento', inicio, fim),
      doVendedor('vendedorId', vendedorId),
    ]);
    return this.relatorio(
      sql`SELECT clienteId, SUM(saldo) AS saldoDevedorTotal,
                 COALESCE(ROUND(SUM(valorMulta) * 100.0 / NULLIF(SUM(valorTitulo), 0), 2), 0) AS valorMulta
            FROM TITULO${vencidos}`,
      buscaNoRelatorio(texto),
    );
  }

  /** Clients with orders in the period; with suppliers, what orders hold of them, by the net value of the lines. */
  findAllByPositivados(
    filtro: FiltroPositivados & { fornecedores?: readonly string[] },
  ): Promise<DoRelatorio<{ valorCliente: number; dataUltimaFatura: string }>[]> {
    const deles = filtro.fornecedores?.length ? emLista('fabricanteNome', filtro.fornecedores) : undefined;
    const pedidos = onde([
      periodo('dataPedido', filtro.inicio, filtro.fim),
      doVendedor('vendedorId', filtro.vendedorId),
      deles && sql`EXISTS (SELECT 1 FROM item_pedido WHERE pedidoId = pedido.id AND ${deles})`,
    ]);
    const liquido = sql`quantidade * valorLiquidoItem`;
    const parte =
      deles &&
      sql`* (SELECT COALESCE(SUM(CASE WHEN ${deles} THEN ${liquido} END) / SUM(${liquido}), 0)
               FROM item_pedido WHERE pedidoId = pedido.id AND ${liquido} > 0)`;
    return this.relatorio(
      sql`SELECT clienteId, SUM(valor ${parte}) AS valorCliente, MAX(dataPedido) AS dataUltimaFatura FROM pedido${pedidos}`,
      buscaNoRelatorio(filtro.texto),
    );
  }

  /**
   * Clients without orders in the period: of a seller, those whom he serves and who bought nothing from him. The last order
   * is the last one with him.
   */
  findAllByNaoPositivados(filtro: FiltroPositivados): Promise<DoRelatorio<{ dataUltimaFatura: string | null }>[]> {
    const pedidos = onde([
      sql`clienteId IS NOT NULL`,
      periodo('dataPedido', filtro.inicio, filtro.fim),
      doVendedor('vendedorId', filtro.vendedorId),
    ]);
    // The sign keeps SQLite from the index of the seller, whose orders it would go through for each client.
    const doCliente = onde([sql`clienteId = cli.id`, doVendedor('+vendedorId', filtro.vendedorId)]);
    const outros = onde([
      sql`cli.id NOT IN (SELECT clienteId FROM pedido${pedidos})`,
      clienteDoVendedor(filtro.vendedorId),
      ...buscaNoRelatorio(filtro.texto),
    ]);
    return this.findGeneric(
      sql`SELECT ${colunas('cli', NO_RELATORIO)}, ${CIDADE},
                 (SELECT MAX(dataPedido) FROM pedido${doCliente}) AS dataUltimaFatura
            FROM CLIENTE cli${outros} ORDER BY ${fixo(POR_NOME)}`,
    );
  }

  /** A row for each client of the sums, which stand by `clienteId`. */
  private relatorio<R>(somas: Trecho, condicoes: readonly Opcional[]): Promise<DoRelatorio<R>[]> {
    return this.findGeneric(
      sql`SELECT ${colunas('cli', NO_RELATORIO)}, ${CIDADE}, soma.*
            FROM (${somas} GROUP BY clienteId) soma JOIN CLIENTE cli ON cli.id = soma.clienteId${onde(condicoes)}
           ORDER BY ${fixo(POR_NOME)}`,
    );
  }

  private hoje(): string {
    return dataDoBanco(this.relogio.agora());
  }
}

function colunas(alias: string, nomes: readonly string[]): Trecho {
  return fixo(nomes.map((nome) => `${alias}.${nome}`).join(', '));
}

function clienteDoVendedor(vendedorId: number | undefined): Opcional {
  const dele = doVendedor('vendedorId', vendedorId);
  return dele && sql`cli.id IN (SELECT clienteId FROM CLIENTE_VENDEDOR WHERE ${dele})`;
}
