import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { condicaoDe } from '../../public/providers/banco/condicao';
import { fixo, onde, sql, type ValorSql } from '../../public/providers/banco/trecho';
import { periodo, type Periodo } from '../../public/util/periodo';
import { doVendedor } from './do-vendedor';
import { comissaoMedia, descontoMedio, VENDIDO } from './medias-das-vendas';
import { repositorioDe } from './generic.repository';

interface Grupo {
  /** Tells the rows apart, and narrows the sales to one of them. */
  chave: string;
  /** Column of the order that is the key. Its filter reads only the orders that it leaves. */
  coluna?: string;
  /** The key itself unless given. */
  rotulo?: string;
  detalhe?: string;
  juncoes?: readonly string[];
  /** The lines of one order may belong to several rows. */
  porLinha?: boolean;
}

const declarado = (coluna: string, sem = 'NÃO DECLARADO') => `COALESCE(NULLIF(${coluna}, ''), '${sem}')`;

const CLIENTE = 'LEFT JOIN CLIENTE cli ON cli.id = venda.clienteId';
const VENDEDOR = 'LEFT JOIN VENDEDOR ven ON ven.id = venda.vendedorId';
const POLITICA = declarado('venda.tabelaPrecoDescricao');
const FORNECEDOR = declarado('venda.fabricanteNome');

const GRUPOS = {
  cliente: {
    chave: 'venda.clienteId',
    coluna: 'clienteId',
    rotulo: 'cli.razaoSocial',
    detalhe: 'cli.fantasia',
    juncoes: [CLIENTE],
  },
  cidade: {
    chave: declarado(`NULLIF(ende.cidade || ' - ' || ende.uf, ' - ')`, 'NÃO DECLARADA'),
    juncoes: [
      `LEFT JOIN cliente_endereco ende
              ON ende.id = (SELECT MIN(id) FROM cliente_endereco WHERE clienteId = venda.clienteId) AND ende.cidade <> ''`,
    ],
  },
  pedido: {
    chave: 'venda.id',
    coluna: 'id',
    rotulo: 'cli.razaoSocial',
    juncoes: [CLIENTE, VENDEDOR, 'LEFT JOIN empresa emp ON emp.id = venda.empresaId'],
  },
  vendedor: { chave: 'venda.vendedorId', coluna: 'vendedorId', rotulo: 'ven.nome', juncoes: [VENDEDOR] },
  produto: { chave: 'COALESCE(venda.produtoId, 0)', rotulo: `NULLIF(venda.produtoNome, '')`, porLinha: true },
  fornecedor: { chave: FORNECEDOR, porLinha: true },
  marca: {
    chave: declarado('prod.descricaoMarca'),
    juncoes: ['LEFT JOIN PRODUTO prod ON prod.id = venda.produtoId'],
    porLinha: true,
  },
  grupo: { chave: declarado('venda.grupoNome'), porLinha: true },
  politica: { chave: POLITICA, porLinha: true },
  politicaFornecedor: {
    chave: `${POLITICA} || char(10) || ${FORNECEDOR}`,
    rotulo: POLITICA,
    detalhe: FORNECEDOR,
    porLinha: true,
  },
} satisfies Record<string, Grupo>;

export type GrupoDeVendas = keyof typeof GRUPOS;

export interface FiltroDeVendas {
  agrupa: GrupoDeVendas;
  periodo: Periodo;
  /** Only what belongs to these keys. Where none is chosen, everything does. */
  filtros?: Partial<Record<GrupoDeVendas, string | number | undefined>>;
}

/** What was sold to, of or by one of them. Averages are in days and in percent; what the account hides is null. */
export interface Venda {
  agrupa: GrupoDeVendas;
  chave: string | number;
  rotulo: string | null;
  detalhe: string | null;
  valor: number;
  pedidos: number;
  /** Units; null where whole orders are added up. */
  quantidade: number | null;
  /** Of the last order. */
  dataPedido: string;
  pesoBruto: number | null;
  comissao: number | null;
  prazoMedidoTotal: number | null;
  descontoMedioTotal: number | null;
  comissaoMediaTotal: number | null;
  /* Where each row is one order. */
  nomeVendedor?: string | null;
  obsNota?: string | null;
  empresaNome?: string | null;
  /** Of the whole order, of which a supplier or a group may have only a part. */
  valorDoPedido?: number;
}

export type TotalDeVendas = Pick<Venda, 'valor' | 'pedidos' | 'comissao' | 'pesoBruto'>;

const DO_PEDIDO = `, MAX(ven.nome) AS nomeVendedor, MAX(venda.obsNota) AS obsNota, MAX(emp.fantasia) AS empresaNome,
              MAX(venda.valor) AS valorDoPedido`;

const BRUTO = 'it.quantidade * it.valor';
const LIQUIDO = 'it.quantidade * it.valorLiquidoItem';
const LINHAS = `LEFT JOIN item_pedido it ON it.pedidoId = ped.id AND ${LIQUIDO} > 0`;

/** `parte` is what a row holds of its order. */
const DO_PEDIDO_INTEIRO = '1 AS parte, NULL AS quantidade, soma.bruto, soma.liquido';
const DA_LINHA = `COALESCE(${LIQUIDO} / soma.liquido, 1) AS parte, it.quantidade, ${BRUTO} AS bruto,
                         ${LIQUIDO} AS liquido, it.produtoId, it.produtoNome, it.fabricanteNome, it.grupoNome,
                         it.tabelaPrecoDescricao`;

/**
 * The sales reports. Value, commission and weight are those of the order; its lines share them by their net value, so
 * that every grouping adds up to the same total.
 */
@Service()
export class VendasRepository extends repositorioDe('pedido') {
  private readonly flags = inject(ValidaFlagsUtil);

  /** The largest first, orders by their date. */
  vendas({ agrupa, periodo: dias, filtros = {} }: FiltroDeVendas): Promise<Venda[]> {
    const grupo: Grupo = GRUPOS[agrupa];
    const filtrados = Object.entries(filtros).filter(([, chave]) => chave !== undefined) as [GrupoDeVendas, ValorSql][];
    const usados: readonly Grupo[] = [grupo, ...filtrados.map(([nome]) => GRUPOS[nome])];
    const porLinha = usados.some((usado) => usado.porLinha);
    const juncoes = new Set(usados.flatMap((usado) => usado.juncoes ?? []));
    const condicoes = filtrados.map(([nome, dele]) => {
      const { chave, coluna }: Grupo = GRUPOS[nome];
      return { doPedido: coluna && condicaoDe(`ped.${coluna}`, dele), daVenda: !coluna && condicaoDe(chave, dele) };
    });
    const pedidos = onde([
      fixo(VENDIDO),
      periodo('ped.dataPedido', dias.inicio, dias.fim),
      ...condicoes.map(({ doPedido }) => doPedido),
    ]);
    const colunas = `'${agrupa}' AS agrupa, ${grupo.chave} AS chave, MAX(${grupo.rotulo ?? grupo.chave}) AS rotulo,
                 ${grupo.detalhe ? `MAX(${grupo.detalhe})` : 'NULL'} AS detalhe, SUM(venda.valor * parte) AS valor,
                 COUNT(DISTINCT venda.id) AS pedidos, SUM(venda.quantidade) AS quantidade,
                 MAX(venda.dataPedido) AS dataPedido, ${this.visiveis()}${agrupa === 'pedido' ? DO_PEDIDO : ''}`;
    // In the order of the index on their day, the orders are added up without being sorted.
    return this.findGeneric(
      sql`SELECT ${fixo(colunas)}
            FROM (SELECT ped.*, ${fixo(porLinha ? DA_LINHA : DO_PEDIDO_INTEIRO)}
                    FROM (SELECT ped.id, SUM(${fixo(LIQUIDO)}) AS liquido, SUM(${fixo(BRUTO)}) AS bruto
                            FROM pedido ped ${fixo(LINHAS)}${pedidos} GROUP BY ped.dataPedido, ped.id) soma
                    JOIN pedido ped ON ped.id = soma.id ${fixo(porLinha ? LINHAS : '')}) venda
            ${fixo([...juncoes].join(' '))}${onde(condicoes.map(({ daVenda }) => daVenda))}
           GROUP BY ${fixo(grupo.chave)} ORDER BY ${fixo(agrupa === 'pedido' ? 'dataPedido DESC, chave' : 'valor')} DESC`,
    );
  }

  /** Of all sales, or of one seller's; zeros where there was none. */
  async total(dias: Periodo, vendedorId?: number): Promise<TotalDeVendas> {
    const vendidos = onde([
      fixo(VENDIDO),
      periodo('ped.dataPedido', dias.inicio, dias.fim),
      doVendedor('ped.vendedorId', vendedorId),
    ]);
    const [total] = await this.findGeneric<TotalDeVendas>(
      sql`SELECT COALESCE(SUM(valor), 0) AS valor, COUNT(*) AS pedidos, COALESCE(SUM(valor_comissao), 0) AS comissao,
                 COALESCE(SUM(pesoBruto), 0) AS pesoBruto
            FROM pedido ped${vendidos}`,
    );
    return total;
  }

  private visiveis(): string {
    const { flags } = this;
    const valor = 'NULLIF(SUM(venda.valor * parte), 0)';
    const colunas: readonly [nome: string, visivel: boolean, expressao: string][] = [
      ['pesoBruto', flags.sinalizaPesoPedidoRelatorio, 'SUM(venda.pesoBruto * parte)'],
      ['comissao', flags.exibeTotalComissaoRelatorio, 'SUM(valor_comissao * parte)'],
      [
        'prazoMedidoTotal',
        flags.exibePrazoMedioRelatoriosDeVendas,
        `COALESCE(SUM(prazoMedio * venda.valor * parte) / ${valor}, 0)`,
      ],
      ['descontoMedioTotal', flags.exibeDescontoMedioRelatoriosDeVendas, descontoMedio('SUM(bruto)', 'SUM(liquido)')],
      [
        'comissaoMediaTotal',
        flags.exibeComissaoMediaRelatoriosDeVendas,
        `COALESCE(${comissaoMedia('SUM(valor_comissao * parte)', 'SUM(liquido)')}, 0)`,
      ],
    ];
    return colunas.map(([nome, visivel, expressao]) => `${visivel ? expressao : 'NULL'} AS ${nome}`).join(', ');
  }
}
