import { semAcento } from '../../esquema/tabela';
import { contem, emLista, juntaTrechos, type Trecho, type ValorSql } from '../../public/providers/banco/trecho';
import { soNumero } from '../regras/busca-clientes';

/** Where the client reports search: code, number with and without its punctuation, both names. */
const CODIGO_E_NOMES = [
  'cli.id',
  'cli.cpfCnpj',
  `REPLACE(REPLACE(REPLACE(cli.cpfCnpj, '.', ''), '/', ''), '-', '')`,
  'cli.razaoSocial',
  'cli.fantasia',
];

/** The client reports name a client by his trade name, where he has one. */
export const POR_FANTASIA = semAcento(`COALESCE(NULLIF(cli.fantasia, ''), cli.razaoSocial)`);

const POR_NOME = semAcento('cli.razaoSocial');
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
export function condicoesDeClientes(filtro: FiltroClientes): Trecho[] {
  const condicoes: Trecho[] = [];
  const exige = (sql: string, ...valores: ValorSql[]) => condicoes.push({ sql, valores });
  const { diasSemComprar: dias } = filtro;

  if (filtro.id) exige('cli.id = ?', filtro.id);
  if (filtro.cidade) exige('endereco.cidade = ?', filtro.cidade);
  if (filtro.bairros?.length) condicoes.push(emLista('endereco.bairro', filtro.bairros));
  if (filtro.codigoBandeira) exige('cli.codigoBandeira = ?', filtro.codigoBandeira);
  for (const { cod_tipo_atributo, descricao = null } of filtro.atributos ?? []) {
    exige(
      `cli.id IN (SELECT clienteId FROM MSG_ATRIBUTOS_CLIENTE
                   WHERE cod_tipo_atributo = ? AND descricao = COALESCE(?, descricao))`,
      cod_tipo_atributo,
      descricao,
    );
  }
  if (dias?.acimaDe !== undefined) exige('cli.quantidadeDiasSemComprar > ?', dias.acimaDe);
  if (dias?.ate !== undefined) exige('cli.quantidadeDiasSemComprar <= ?', dias.ate);
  if (filtro.tabelaPreco?.tabelaPrecoId) {
    const { tabelaPrecoId, empresaId } = filtro.tabelaPreco;
    exige(
      `cli.id IN (SELECT clienteId FROM CLIENTE_TABELA_PRECO WHERE tabelaPrecoId = ? AND empresaId = ?)
       OR EXISTS (SELECT 1 FROM TABELA_PRECO WHERE id = ? AND empresaId = ? AND COALESCE(restringeCliente, 0) = 0)`,
      ...[tabelaPrecoId, empresaId, tabelaPrecoId, empresaId],
    );
  }
  const parentes: Trecho[] = [];
  // Clients without a payer are no relatives of each other.
  if (filtro.codigoPagador !== undefined) {
    parentes.push({ sql: `cli.codigoPagador = ? AND cli.codigoPagador <> ''`, valores: [filtro.codigoPagador] });
  }
  if (filtro.idMatriz) {
    parentes.push({ sql: 'cli.idMatriz = ? OR cli.id = ?', valores: [filtro.idMatriz, filtro.idMatriz] });
  }
  if (parentes.length) condicoes.push(juntaTrechos(parentes, ' OR '));
  return condicoes;
}

export function buscaNoRelatorio(texto = ''): Trecho[] {
  const palavras = soNumero(texto) ? [texto] : texto.split(/[^\p{L}\p{N}]+/u).filter(Boolean);
  return palavras.map((palavra) => contem(CODIGO_E_NOMES, palavra));
}
