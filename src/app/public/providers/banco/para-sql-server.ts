/* The statements of the app are SQLite's. This writes them as SQL Server understands them. */

/** A word, sign or text; what stands between brackets is a list of its own. */
type Pedaco = string | Pedaco[];

const PEDACO = /'(?:[^']|'')*'|-?[\w.]+(?:(?<=\.)\*)?|\|\||[<>!]=|<>|\S/gu;

const OUTRO_NOME: Record<string, string> = {
  substr: 'SUBSTRING',
  ifnull: 'COALESCE',
  length: 'LEN',
  char: 'NCHAR',
  // SQLite makes a number of any text.
  CAST: 'TRY_CAST',
  '||': '+',
  NOCASE: 'Latin1_General_CI_AS',
  GLOB: 'LIKE',
  TEXT: 'NVARCHAR(MAX)',
  // INTEGER stays: the driver for Node.js would hand over a BIGINT as a text.
  REAL: 'FLOAT',
  PRIMARY: 'IDENTITY PRIMARY',
};

const TABELAS = `WITH sqlite_master AS (SELECT 'table' AS type, name, name AS tbl_name FROM sys.tables) `;
const COLUNAS = ['SELECT', 'name', 'FROM', 'sys.columns', 'WHERE', 'object_id', '=', 'OBJECT_ID'];

const FIM_DA_LISTA = /^(FROM|WHERE|HAVING|ORDER|OFFSET|UNION)$/;
const CONDICAO = /^([<>=]|<>|[<>!]=|IS|IN|LIKE|BETWEEN|EXISTS|NOT|AND|OR)$/;

export function paraSqlServer(sql: string): string {
  const traduzido = escreve(traduz(comOutraOrdem(le(sql))));
  return /\bsqlite_master\b/.test(sql) ? TABELAS + traduzido : traduzido;
}

function le(sql: string): Pedaco[] {
  const abertos: Pedaco[][] = [[]];
  for (const [pedaco] of sql.matchAll(PEDACO)) {
    if (pedaco === '(') abertos.push([]);
    else if (pedaco === ')') {
      const grupo = abertos.pop() ?? [];
      abertos.at(-1)?.push(grupo);
    } else abertos.at(-1)?.push(pedaco);
  }
  return abertos[0];
}

function escreve(pedacos: readonly Pedaco[]): string {
  return pedacos
    .map((pedaco) => (typeof pedaco === 'string' ? pedaco : `(${escreve(pedaco)})`))
    .reduce((texto, pedaco) => (texto && pedaco !== ',' ? `${texto} ${pedaco}` : texto + pedaco), '');
}

/** Statements whose parts stand elsewhere there. */
function comOutraOrdem(pedacos: Pedaco[]): Pedaco[] {
  const [verbo, tabela, palavra, apelido] = pedacos;
  if (verbo === 'CREATE' && palavra === 'IF') {
    const [nome, colunas] = pedacos.slice(5);
    return ['IF', 'OBJECT_ID', [`'${String(nome)}'`], 'IS', 'NULL', 'CREATE', 'TABLE', nome, colunas];
  }
  if (verbo === 'UPDATE' && palavra === 'AS') {
    const onde = [...pedacos, 'WHERE'].indexOf('WHERE');
    return ['UPDATE', apelido, ...pedacos.slice(4, onde), 'FROM', tabela, apelido, ...pedacos.slice(onde)];
  }
  // There only new rows would get it.
  if (verbo === 'ALTER' && pedacos.includes('DEFAULT')) return [...pedacos, 'WITH', 'VALUES'];
  return pedacos;
}

function traduz(pedacos: readonly Pedaco[]): Pedaco[] {
  const comGrupos = pedacos.map((pedaco) => (typeof pedaco === 'string' ? pedaco : traduz(pedaco)));
  return comCondicoesComoValores(comLimite(comOutrosNomes(comGrupos)));
}

function comOutrosNomes(pedacos: readonly Pedaco[]): Pedaco[] {
  return pedacos.flatMap<Pedaco>((pedaco, i) => {
    const anterior = pedacos[i - 1];
    if (anterior === 'pragma_table_info') return [[...COLUNAS, pedaco]];
    if (typeof pedaco !== 'string') return [pedaco];
    if (pedaco === 'pragma_table_info') return [];
    // Only this word lets a joined query look at the rows before it.
    if (pedaco === 'JOIN' && pedacos[i + 1] === 'pragma_table_info') return ['CROSS', 'APPLY'];
    if (pedaco === 'AUTOINCREMENT' || (pedaco === 'COLUMN' && anterior === 'ADD')) return [];
    if (pedaco.startsWith(`'`)) return [texto(pedaco, anterior)];
    return [OUTRO_NOME[pedaco] ?? pedaco];
  });
}

function texto(literal: string, anterior: Pedaco): string {
  let padrao = literal;
  if (anterior === 'GLOB') padrao = literal.replace(/\[[^\]]+\]|[*?%_]/g, (parte) => COMO_LIKE[parte] ?? parte);
  else if (anterior === 'LIKE') padrao = literal.replaceAll('[', '[[]');
  // Without the mark SQL Server reads a text in the letters of one region.
  const marca = /[^\0-~]/.test(padrao) ? 'N' : '';
  // It takes a backslash at the end of a line for a line that goes on.
  return marca + padrao.replace(/\\(?=\r?\n)/g, `\\' + ${marca}'`);
}

const COMO_LIKE: Record<string, string> = { '*': '%', '?': '_', '%': '[%]', _: '[_]', '[*]': '*', '[?]': '?' };

/** LIMIT n OFFSET m; a negative n is no limit. */
function comLimite(pedacos: readonly Pedaco[]): Pedaco[] {
  const i = pedacos.indexOf('LIMIT');
  if (i < 0) return [...pedacos];
  const [, limite, , inicio = '0'] = pedacos.slice(i);
  const consulta = pedacos.slice(0, i);
  const ordem = consulta.includes('ORDER') ? [] : ['ORDER', 'BY', ['SELECT', 'NULL']];
  const quantas = String(limite).startsWith('-') ? [] : ['FETCH', 'NEXT', limite, 'ROWS', 'ONLY'];
  return [...consulta, ...ordem, 'OFFSET', inicio, 'ROWS', ...quantas];
}

/** What is true or false is no value there: `SELECT EXISTS (…)`, `ORDER BY x IS NULL`. */
function comCondicoesComoValores(pedacos: readonly Pedaco[]): Pedaco[] {
  const saida: Pedaco[] = [];
  let item: Pedaco[] = [];
  let naLista = false;
  for (const pedaco of pedacos) {
    const fimDaLista = FIM_DA_LISTA.test(String(pedaco));
    if (naLista && pedaco !== ',' && !fimDaLista) item.push(pedaco);
    else {
      saida.push(...comoValor(item), pedaco);
      item = [];
      naLista = pedaco === ',' ? naLista : pedaco === 'SELECT' || pedaco === 'BY';
    }
  }
  return [...saida, ...comoValor(item)];
}

function comoValor(item: Pedaco[]): Pedaco[] {
  if (!temCondicao(item)) return item;
  const fim = item.findIndex((pedaco) => /^(AS|ASC|DESC)$/.test(String(pedaco)));
  const condicao = item.slice(0, fim < 0 ? undefined : fim);
  const falso = condicao.includes('EXISTS') ? ['ELSE'] : ['WHEN', 'NOT', condicao, 'THEN'];
  return ['CASE', 'WHEN', ...condicao, 'THEN', '1', ...falso, '0', 'END', ...item.slice(condicao.length)];
}

/** Outside of CASE … END, which already makes a value of it. */
function temCondicao(item: readonly Pedaco[]): boolean {
  let casos = 0;
  return item.some((pedaco) => {
    if (pedaco === 'CASE') casos++;
    if (pedaco === 'END') casos--;
    return casos === 0 && CONDICAO.test(String(pedaco));
  });
}
