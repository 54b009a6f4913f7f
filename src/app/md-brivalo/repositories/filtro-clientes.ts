import { semAcento } from '../../esquema/tabela';
import {
  contem,
  emLista,
  juntaTrechos,
  type Opcional,
  sql,
  type Trecho,
  valor,
} from '../../public/providers/banco/trecho';
import { soNumero } from '../regras/busca-clientes';

/** Where the client reports search: code, number with and without its punctuation, both names. */
const CODIGO_E_NOMES = [
  'cli.id',
  'cli.cpfCnpj',
  `REPLACE(REPLACE(REPLACE(cli.cpfCnpj, '.', ''), '/', ''), '-', '')`,
  'cli.razaoSocial',
  'cli.fantasia',
];

export const POR_NOME = semAcento('cli.razaoSocial');
const POR_CIDADE = semAcento('endereco.cidade');

/** The orders of the client list, by the value that the screen keeps. */
export const ORDEM_DE_CLIENTES = {
  'cli.razaoSocial': POR_NOME,
  'cli.id': 'cli.id',
  'cli.cpfCnpj': 'cli.cpfCnpj',
  'endereco.cidade': `${POR_CIDADE}, ${POR_NOME}`,
  'endereco.uf': `endereco.uf, ${POR_CIDADE}, ${POR_NOME}`,
  'endereco.bairro': `${semAcento('endereco.bairro')}, ${POR_NOME}`,
  clienteFoco: `clienteFoco DESC, ${POR_NOME}`,
};

/** Without `descricao`, any attribute of the type. */
export interface AtributoDeCliente {
  cod_tipo_atributo: number;
  descricao?: string;
}

/** What narrows the client list. An empty choice narrows nothing. */
export interface FiltroClientes {
  cidade?: string;
  bairros?: readonly string[];
  codigoBandeira?: string;
  /** Each of them must be recorded for the client. */
  atributos?: readonly AtributoDeCliente[];
  /** Whole days since the last purchase. */
  diasSemComprar?: { acimaDe?: number; ate?: number };
  id?: number;
  /** Comes before all others, whether or not the rest of the filter finds him. */
  primeiro?: number;
  /** Only clients who may buy from this price table of the company. */
  tabelaPreco?: { tabelaPrecoId: number; empresaId: number };
  /** With `idMatriz`: those who share either with a client. */
  codigoPagador?: string;
  /** The head office itself is kept too. */
  idMatriz?: number;
  /** One client of each CPF or CNPJ. */
  umPorDocumento?: boolean;
}

/** Conditions on a client `cli` and his address `endereco`. */
export function condicoesDeClientes(filtro: FiltroClientes): Opcional[] {
  const { id, cidade, bairros, codigoBandeira, atributos = [], diasSemComprar: dias, tabelaPreco } = filtro;
  return [
    id && sql`cli.id = ${valor(id)}`,
    cidade && sql`endereco.cidade = ${valor(cidade)}`,
    bairros?.length && emLista('endereco.bairro', bairros),
    codigoBandeira && sql`cli.codigoBandeira = ${valor(codigoBandeira)}`,
    ...atributos.map(
      ({ cod_tipo_atributo, descricao = null }) =>
        sql`cli.id IN (SELECT clienteId FROM MSG_ATRIBUTOS_CLIENTE
                        WHERE cod_tipo_atributo = ${valor(cod_tipo_atributo)}
                          AND descricao = COALESCE(${valor(descricao)}, descricao))`,
    ),
    dias?.acimaDe !== undefined && sql`cli.quantidadeDiasSemComprar > ${valor(dias.acimaDe)}`,
    dias?.ate !== undefined && sql`cli.quantidadeDiasSemComprar <= ${valor(dias.ate)}`,
    tabelaPreco?.tabelaPrecoId && compraPelaTabela(tabelaPreco),
    juntaTrechos(parentes(filtro), ' OR '),
  ];
}

function compraPelaTabela({ tabelaPrecoId, empresaId }: NonNullable<FiltroClientes['tabelaPreco']>): Trecho {
  const [tabela, empresa] = [valor(tabelaPrecoId), valor(empresaId)];
  return sql`cli.id IN (SELECT clienteId FROM CLIENTE_TABELA_PRECO WHERE tabelaPrecoId = ${tabela} AND empresaId = ${empresa})
    OR EXISTS (SELECT 1 FROM TABELA_PRECO
                WHERE id = ${tabela} AND empresaId = ${empresa} AND COALESCE(restringeCliente, 0) = 0)`;
}

/** Clients without a payer are no relatives of each other. */
function parentes({ codigoPagador, idMatriz }: FiltroClientes): Opcional[] {
  return [
    codigoPagador !== undefined && sql`cli.codigoPagador = ${valor(codigoPagador)} AND cli.codigoPagador <> ''`,
    idMatriz && sql`cli.idMatriz = ${valor(idMatriz)} OR cli.id = ${valor(idMatriz)}`,
  ];
}

export function buscaNoRelatorio(texto = ''): Trecho[] {
  const palavras = soNumero(texto) ? [texto] : texto.split(/[^\p{L}\p{N}]+/u).filter(Boolean);
  return palavras.map((palavra) => contem(CODIGO_E_NOMES, palavra));
}
