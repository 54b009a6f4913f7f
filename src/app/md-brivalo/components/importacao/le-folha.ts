import { type CelulaLida, leTexto, separa } from '../../../public/arquivos/le-planilha';
import { soma } from '../../../public/util/soma';
import type { ConheceProdutos } from './catalogo';
import { comCorrecao, pareceCorrecao } from './correcao';
import { analisaColunas, type Colunas } from './colunas-da-folha';
import { ROTULO } from './fim-da-linha';
import { foiRecusada, recusadasDoTexto } from './linha-recusada';
import { listasLadoALado } from './listas-lado-a-lado';
import { separaCodigo } from './linha-aberta';
import { ehParte, ehTotal, leLinhas, pedeEmCaixas, saoPedidosDiferentes, temQuantidade } from './linha-escrita';
import { semMensagemAnterior } from './mensagem-anterior';
import { type ItemEscrito, leNumero, leQuantidade, type QuantidadeLida, texto } from './quantidade-escrita';
import { semRotulos } from './titulos';
import { cheias, larguraDe, quantosTitulos, temTexto } from './titulos-da-folha';

/** What a row asks for. */
export interface LinhaDeBusca {
  search: string;
  quantidade: number;
  /** The name beside a barcode. */
  nome?: string;
  /** What the customer wrote, such as "12 cx", where it is no number of units: 1 is asked for. */
  quantidadeEscrita?: string;
  /** The list does not say how many: 1 is asked for. */
  semQuantidade?: boolean;
  /** The maker, where the name alone may not tell the product. */
  fabricante?: string;
  /** The shop or the sheet that asks for it, where the list has several. */
  parte?: string;
  /** The product that the seller has chosen for it. */
  produtoId?: number;
}

export interface ListaLida {
  linhas: LinhaDeBusca[];
  /** How many rows the customer has taken back, or given no quantity, while he has given others one. */
  naoPedidas: number;
  /** The titles of those that may hold the quantities, one of which the seller can name; none where there is nothing to choose. */
  colunas: readonly string[];
  /** The title of the one that was read. */
  coluna: string;
  /** Shops, weeks or sheets that ask for the same products: the seller says which of them the order is for. */
  partes: readonly string[];
  /** Those of them that were read; none while nobody can say. */
  escolhidas: readonly string[];
}

/** What the seller has chosen of a list. */
export interface EscolhaDaLista {
  coluna?: string;
  partes?: readonly string[];
}

interface Item extends ItemEscrito {
  /** The list has a column of codes: a row without one may be a heading. */
  porCodigo: boolean;
  fabricante?: string;
  /** The customer has left the quantity out, or taken the row back. */
  fora?: boolean;
  folha?: string;
}

interface FolhaLida {
  itens: readonly Item[];
  colunas: readonly string[];
  coluna: string;
  /** Each shop has a column, or its name in each of its rows. */
  porLoja: boolean;
  /** A table without quantities, such as the prices. */
  semPedido: boolean;
}

const SEM_PRODUTOS: FolhaLida = { itens: [], colunas: [], coluna: '', porLoja: false, semPedido: false };
/** What stands above the first heading. */
const SEM_NOME = 'Início da lista';
const NENHUM: ConheceProdutos = { procura: () => [], cabe: () => false };

/** Every list of every sheet in turn. A row is looked up by its barcode, or by its name where it has none. */
export function filterFromXls(
  dadosPlanilha: readonly CelulaLida[][][],
  produtos: ConheceProdutos = NENHUM,
  { coluna: escolhida = '', partes: ficam = [] }: EscolhaDaLista = {},
  nomeFolhas: readonly string[] = [],
): ListaLida {
  const mensagens = dadosPlanilha.map((linhas) => semMensagemAnterior(linhas, produtos));
  const lidas = mensagens.flatMap(({ linhas }, i) =>
    listasDaFolha(semRotulos(linhas), produtos).map((lista) => {
      const folha = processSheet(lista, produtos, escolhida);
      return { ...folha, itens: folha.itens.map((item) => ({ ...item, folha: nomeFolhas[i] ?? `Folha ${i + 1}` })) };
    }),
  );
  const haPedido = lidas.some((folha) => folha.itens.some(temQuantidade));
  const folhas = lidas.map((folha) =>
    haPedido && soExplica(folha, produtos)
      ? { ...folha, itens: folha.itens.map((item) => ({ ...item, fora: true })) }
      : folha,
  );
  const itens = folhas.flatMap((folha) => folha.itens);
  const pedidos = itens.filter(({ fora }) => !fora);
  const comPedido = nomesDe(
    folhas.filter(({ semPedido }) => !semPedido).flatMap((folha) => folha.itens.filter(temQuantidade)),
  );
  const haTabelas = comPedido.length > 0 && folhas.some(({ semPedido }) => semPedido);
  const comNumero = pedidos.filter(temQuantidade);
  const cabecalhos = [...new Set(comNumero.flatMap(({ parte }) => parte ?? []))];
  const daLoja = partesDe(
    comNumero,
    ({ parte }) => parte,
    folhas.some((folha) => folha.porLoja) || saoPedidosDiferentes(cabecalhos),
  );
  const daFolha = partesDe(pedidos, ({ folha }) => folha, haTabelas || saoPedidosDiferentes(nomesDe(pedidos)));
  const partes = daLoja.length ? daLoja : daFolha;
  const escolhidas = ficam.length || partes !== daFolha || !haTabelas ? ficam : comPedido;
  const parteDe = ({ parte, folha }: Item) => (daLoja.length ? parte : folha) ?? SEM_NOME;
  const colunas = [...new Set(folhas.flatMap((folha) => folha.colunas))];
  const coluna = folhas.find((folha) => folha.coluna)?.coluna ?? '';
  return {
    linhas: pedidos
      .filter((item) => !partes.length || !escolhidas.length || escolhidas.includes(parteDe(item)))
      .map((item) => ({ ...linhaDeBusca(item), ...(partes.length && { parte: parteDe(item) }) })),
    naoPedidas: itens.length - pedidos.length + soma(mensagens, ({ citadas }) => citadas),
    colunas,
    coluna,
    partes,
    escolhidas,
  };
}

/** A sheet that says how to fill in the others. */
function soExplica({ itens }: FolhaLida, produtos: ConheceProdutos): boolean {
  const ehFrase = ({ nome }: Item) => /(?:\S+\s+){4,}\S+[.!?:]$|(?:\S+\s+){8}/.test(nome);
  return (
    itens.some((item) => !temQuantidade(item) && ehFrase(item)) &&
    !itens.some(({ codigo, nome }) => codigo || produtos.cabe(nome))
  );
}

function nomesDe(itens: readonly Item[]): readonly string[] {
  return [...new Set(itens.flatMap(({ folha }) => folha ?? []))];
}

function linhaDeBusca({ codigo, nome, fabricante, unidades, escrita }: Item): LinhaDeBusca {
  return {
    ...(codigo ? { search: codigo, nome } : { search: nome }),
    quantidade: unidades ?? 1,
    ...(escrita !== undefined && { quantidadeEscrita: escrita }),
    ...(unidades === undefined && escrita === undefined && { semQuantidade: true }),
    ...(fabricante && !codigo && { fabricante }),
  };
}

/** The parts of a list, as far as a product stands in more than one of them. */
function partesDe(
  itens: readonly Item[],
  parteDe: (item: Item) => string | undefined,
  sempre: boolean,
): readonly string[] {
  const partes = [...new Set(itens.map(parteDe))].map((parte) => parte ?? SEM_NOME);
  if (partes.length < 2 && !saoPedidosDiferentes(partes)) return [];
  const onde = new Map<string, string>();
  const repete = (item: Item) => {
    const [produto, parte] = [item.codigo || item.nome, parteDe(item) ?? SEM_NOME];
    if (!produto) return false;
    if (!onde.has(produto)) onde.set(produto, parte);
    return onde.get(produto) !== parte;
  };
  return sempre || itens.some(repete) ? partes : [];
}

/** Tables may stand one below the other, with titles of their own, or side by side. */
function listasDaFolha(linhas: readonly CelulaLida[][], produtos: ConheceProdutos): CelulaLida[][][] {
  const largura = larguraDe(linhas);
  const comTitulos = linhas.map((linha) => quantosTitulos(linha, largura));
  const mais = Math.max(0, ...comTitulos);
  const tabelas: CelulaLida[][][] = [[]];
  let titulos = '';
  let comDados = false;
  for (const [i, linha] of linhas.entries()) {
    if (mais > 1 && comTitulos[i] > mais / 2) {
      const estes = linha.map(texto).join('\t').trimEnd();
      // Printed pages repeat the titles.
      if (estes === titulos) continue;
      if (titulos && comDados) tabelas.push([]);
      titulos = estes;
      comDados = false;
    } else comDados ||= linha.some((celula) => /\d/.test(texto(celula)));
    tabelas.at(-1)!.push([...linha]);
  }
  return tabelas.flatMap((tabela) => listasLadoALado(tabela, produtos));
}

function processSheet(sheetData: readonly CelulaLida[][], produtos: ConheceProdutos, escolhida: string): FolhaLida {
  const diz = (linha: readonly CelulaLida[]) => cheias(linha).length === 1 && pedeEmCaixas(cheias(linha)[0]);
  const folha = leFolha(
    sheetData.filter((linha) => !diz(linha)),
    produtos,
    escolhida,
  );
  if (!sheetData.some(diz)) return folha;
  const itens = folha.itens.map(({ unidades, ...item }) =>
    unidades === undefined ? item : { ...item, escrita: `${unidades} cx` },
  );
  return { ...folha, itens };
}

function leFolha(sheetData: readonly CelulaLida[][], produtos: ConheceProdutos, escolhida: string): FolhaLida {
  const linhas = sheetData.filter(temTexto);
  if (!linhas.length) return SEM_PRODUTOS;
  const emUma = linhas.filter((linha) => linha.filter((celula) => texto(celula)).length === 1).length;
  if (emUma >= linhas.length * 0.8) {
    const escritas = linhas.map((linha) => linha.map(texto).filter(Boolean).join(' '));
    const recusadas = recusadasDoTexto(escritas);
    const itens = leLinhas(
      escritas.filter((linha) => !recusadas.includes(linha)),
      produtos,
    );
    const fora = recusadas.map((nome) => ({ codigo: '', nome, fora: true }));
    return { ...SEM_PRODUTOS, itens: [...itens, ...fora].map((item) => ({ ...item, porCodigo: false })) };
  }
  const colunas = analisaColunas(linhas, escolhida);
  if (colunas.codigo < 0 && !colunas.nomes.length) {
    console.warn('No EAN or Name column found. Cannot process the sheet.');
    return SEM_PRODUTOS;
  }
  let parte: string | undefined;
  const recados: CelulaLida[][] = [];
  const pedidos = linhas.slice(colunas.primeiraLinha).flatMap((linha) => {
    const [unica, ...outras] = linha.map(texto).filter(Boolean);
    if (!outras.length && pareceCorrecao(unica)) {
      recados.push(linha);
      return [];
    }
    if (!outras.length && ehParte(unica)) {
      parte = unica;
      return [];
    }
    return leLinha(linha, colunas).map((item) => ({ ...(parte && { parte }), ...item }));
  });
  const itens = recados.reduce(
    (lidos, linha) => comCorrecao(lidos, cheias(linha)[0]) ?? [...lidos, ...leLinha(linha, colunas)],
    pedidos,
  );
  const coluna = colunas.quantidades.length === 1 ? colunas.quantidades[0].nome : '';
  return {
    itens: semQuantidadePropria(itens, colunas, produtos),
    colunas: colunas.possiveis,
    coluna,
    semPedido: colunas.primeiraLinha > 0 && !itens.some(temQuantidade),
    porLoja: colunas.quantidades.length > 1 || colunas.loja >= 0,
  };
}

/** Where no column has the quantities, they may stand at the names. */
function semQuantidadePropria(itens: readonly Item[], colunas: Colunas, produtos: ConheceProdutos): readonly Item[] {
  if (colunas.quantidades.length || colunas.caixas >= 0 || !colunas.nomes.length) return itens;
  const escritos = itens.map((item) => leLinhas([item.nome], produtos).at(0));
  if (escritos.filter((item) => item && temQuantidade(item)).length <= itens.length / 2) return itens;
  return itens.map((item, i) => ({ ...item, ...escritos[i], codigo: item.codigo || (escritos[i]?.codigo ?? '') }));
}

/** A row of a table; where several shops order, one for each of them. */
function leLinha(linha: readonly CelulaLida[], colunas: Colunas): Item[] {
  const item = produtoDaLinha(linha, colunas);
  if ((!item.codigo && !item.nome) || ehTotal(item.codigo || item.nome)) return [];
  const fora = { ...item, fora: true };
  if (foiRecusada(linha, colunas.marcas)) return [fora];
  const { quantidades, caixas, primeiraLinha } = colunas;
  if (quantidades.length > 1) {
    const pedidas = quantidades.flatMap(({ i, nome: parte }) => {
      const lida = quantidadeEm(i, linha, colunas);
      return lida ? [{ ...item, ...lida, parte }] : [];
    });
    return pedidas.length ? pedidas : [fora];
  }
  const pedida = quantidadeDaLinha(linha, colunas);
  if (pedida) return [{ ...item, ...pedida }];
  // A list for filling in names the column in which the customer writes what he wants. Elsewhere only a 0 says no.
  const preenchida = (quantidades.length > 0 || caixas >= 0) && primeiraLinha > 0;
  const zero = quantidades.some(({ i }) => texto(linha[i]));
  // A heading or a remark among rows that have barcodes.
  if (preenchida && item.porCodigo && !item.codigo && !zero) return [];
  return [preenchida || zero ? fora : item];
}

/** "4510 - …": the shop's own code, where the quantity stands in another column. */
const CODIGO_PROPRIO = /^(?:\d{1,7}\s*[-–]\s*|\d{4,7}\s+)(?=\p{L}{3})/u;

function produtoDaLinha(
  linha: readonly CelulaLida[],
  { codigo, nomes, fabricante, loja, quantidades, caixas }: Colunas,
): Item {
  const escrito = nomes
    .map((i) => texto(linha[i]))
    .filter(Boolean)
    .join(' ');
  const nome = quantidades.length || caixas >= 0 ? escrito.replace(CODIGO_PROPRIO, '') : escrito;
  const noNome = codigo < 0 ? separaCodigo(nome) : undefined;
  // "SEM GTIN" and "0" are none.
  const daColuna = /\d\d/.test(texto(linha[codigo])) ? texto(linha[codigo]) : '';
  return {
    codigo: noNome ? noNome.codigo : daColuna,
    nome: noNome?.codigo ? `${noNome.antes} ${noNome.depois}`.trim() : nome,
    porCodigo: codigo >= 0,
    ...(fabricante >= 0 && { fabricante: texto(linha[fabricante]) }),
    ...(loja >= 0 && texto(linha[loja]) && { parte: texto(linha[loja]) }),
  };
}

/** In units, in boxes or in both, less what the customer has taken back. Undefined: he has left it out. */
function quantidadeDaLinha(
  linha: readonly CelulaLida[],
  colunas: Colunas,
): Pick<Item, 'unidades' | 'escrita' | 'fora'> | undefined {
  const { quantidades, caixas, somaCaixas, canceladas, milhares } = colunas;
  const pedida = quantidades.length ? quantidadeEm(quantidades[0].i, linha, colunas) : undefined;
  const emCaixas = caixas < 0 ? undefined : leQuantidade(linha[caixas], milhares, 'cx');
  if (!pedida) return emCaixas;
  if (emCaixas && somaCaixas) {
    return { escrita: `${emCaixas.escrita} + ${pedida.escrita ?? `${pedida.unidades} un.`}` };
  }
  const tirada = canceladas < 0 ? 0 : (quantidadeEm(canceladas, linha, colunas)?.unidades ?? 0);
  if (!pedida.unidades || !tirada) return pedida;
  const unidades = pedida.unidades - tirada;
  return unidades > 0 ? { unidades } : { fora: true };
}

function quantidadeEm(
  i: number,
  linha: readonly CelulaLida[],
  { unidade, milhares }: Colunas,
): QuantidadeLida | undefined {
  return leQuantidade(linha[i], milhares, unidade < 0 ? '' : texto(linha[unidade]));
}

/** "Quantidade: 12 un" */
const ROTULO_NA_FRENTE = new RegExp(`^\\s*${ROTULO.source}`, 'i');

/** A pasted text: a product in each line, or cells of a spreadsheet. */
export async function linhasColadas(colado: string): Promise<CelulaLida[][]> {
  const partes = colado.split(/[;|\t\n]/).filter((parte) => parte.trim());
  // "12 gaze; 6 soro": each part is a product with its number, and no column.
  const ehProduto = (parte: string) =>
    /\p{L}{3}/u.test(parte) && /(^|\s)\d+(x|un)?(\s|$)/i.test(parte) && leNumero(parte)?.unidades === undefined;
  const soProdutos = partes.every((parte) => ehProduto(parte.replace(ROTULO_NA_FRENTE, '')));
  if (!soProdutos && [';', '\t', '|'].some((sinal) => separa(colado, sinal))) return leTexto(colado);
  const linhas = (soProdutos ? partes : colado.split(/\r?\n/)).map((linha) => linha.trim());
  return linhas.filter((linha) => linha).map((linha) => [linha]);
}
