import type { CelulaLida } from '../../../public/arquivos/le-planilha';
import { type Coluna, type ColunaLida, leColuna } from './coluna';
import { quantidadeComTitulo, quantidadeSemTitulo } from './coluna-da-quantidade';
import { ehTotal } from './linha-escrita';
import { colunasDeMarcas, type ColunaDeMarcas, foiRecusada } from './linha-recusada';
import { APROVADA } from './titulos';
import { cheias, comTitulosNoLugar, titulosDe } from './titulos-da-folha';

export interface Colunas {
  codigo: number;
  /** The name, and what belongs to it, such as the pack. */
  nomes: readonly number[];
  fabricante: number;
  /** As a rule one; several are those of the customer's shops. */
  quantidades: readonly ColunaLida[];
  /** In boxes, instead of the units or beside them. */
  caixas: number;
  /** Boxes and units are ordered together; else one column says the same as the other. */
  somaCaixas: boolean;
  /** How many units of each row the customer has taken back. */
  canceladas: number;
  /** Says of each quantity whether units or boxes are meant. */
  unidade: number;
  /** Names the shop of each row. */
  loja: number;
  /** They say which rows are wanted. */
  marcas: readonly ColunaDeMarcas[];
  /** The rows before it are headings. */
  primeiraLinha: number;
  /** In the columns of quantities "1.000" is a thousand. */
  milhares: boolean;
  /** The titles of those that may hold the quantities, while the list does not say which one does. */
  possiveis: readonly string[];
}

/**
 * The title says what a column holds, where there is one; what stands in the column must agree with it. `escolhida` is the
 * title under which the seller has found the quantities.
 */
export function analisaColunas(linhas: readonly CelulaLida[][], escolhida = ''): Colunas {
  const titulos = titulosDe(linhas);
  const todas = linhas.slice(titulos.primeiraLinha);
  const largura = Math.max(0, ...todas.map((linha) => linha.length));
  // Headings between the products say nothing about the columns, nor does their sum.
  const dados = todas.filter((linha) => (largura < 3 || cheias(linha).length > 1) && !cheias(linha).some(ehTotal));
  const colunas = comTitulosNoLugar(
    Array.from({ length: largura }, (_, i) => leColuna(dados, i)),
    titulos,
  );
  const temTitulos = titulos.primeiraLinha > 0;

  // Nobody sends a list of what he does not want: where each row has an "N", it means something else.
  const marcas = colunasDeMarcas(colunas, temTitulos).filter(
    (marca) => !dados.every((linha) => foiRecusada(linha, [marca])),
  );
  const ehMarca = ({ i }: Coluna) => marcas.some((marca) => marca.i === i);
  const { codigo, nome, unidade, complementos } = colunasDoProduto(colunas, ehMarca);
  const canceladas = colunas.find(({ titulo }) => titulo?.papel === 'canceladas');
  const livres = colunas.filter(
    (coluna) => ![codigo, nome, unidade, canceladas, ...complementos].includes(coluna) && coluna.codigos < 0.5,
  );
  const aLer = semMarcas(livres, ehMarca, temTitulos);
  const lida = temTitulos
    ? quantidadeComTitulo(aLer, escolhida)
    : quantidadeSemTitulo(aLer, Math.min(...[codigo, nome].flatMap((coluna) => coluna?.i ?? [])), escolhida);
  const caixas = lida.caixas && !dizOQueCabe(lida.caixas, lida.quantidades.at(0)) ? lida.caixas : undefined;
  return {
    codigo: codigo?.i ?? -1,
    nomes: nome ? [nome, ...complementos].map(({ i }) => i) : [],
    fabricante: colunas.find(({ titulo }) => titulo?.papel === 'fabricante')?.i ?? -1,
    quantidades: lida.quantidades,
    caixas: caixas?.i ?? -1,
    somaCaixas: caixas !== undefined && somam(caixas, lida.quantidades.at(0)),
    canceladas: lida.quantidades[0]?.titulo?.peso === APROVADA ? -1 : (canceladas?.i ?? -1),
    unidade: lida.quantidades.some(({ titulo }) => titulo?.emUnidades) ? -1 : (unidade?.i ?? -1),
    loja: colunas.find((coluna) => coluna.titulo?.papel === 'loja' && !lida.quantidades.includes(coluna))?.i ?? -1,
    marcas: marcas.filter(({ i }) => !lida.quantidades.some((coluna) => coluna.i === i)),
    primeiraLinha: titulos.primeiraLinha,
    milhares: lida.quantidades.some(({ milhares }) => milhares),
    possiveis: lida.possiveis.map((coluna) => coluna.nome),
  };
}

/** In every row, beside the quantities that the customer has filled in: "CX" is what a box holds. */
function dizOQueCabe({ valores }: Coluna, pedidas: Coluna | undefined): boolean {
  return !!pedidas && !pedidas.titulo?.emUnidades && pedidas.valores.some(Boolean) && valores.every(Boolean);
}

/**
 * Beside loose units ("UN") boxes come on top, unless the units are theirs; beside any other quantity where some rows have
 * nothing but boxes.
 */
function somam(caixas: Coluna, pedidas: Coluna | undefined): boolean {
  const soltas = pedidas?.titulo?.emUnidades && !/tot/i.test(pedidas.nome);
  return caixas.valores.some((valor, r) => {
    const unidades = pedidas?.valores[r];
    return valor && (!unidades || (soltas && unidades % valor > 0));
  });
}

/** "50" in a column of its own */
const DOSE = /^(?:dos(?:e|agem)|conc|gramatura)/i;

/** What tells the products apart, and the unit that they are counted in. */
function colunasDoProduto(colunas: readonly Coluna[], ehMarca: (coluna: Coluna) => boolean) {
  const comCodigos = colunaDosCodigos(colunas);
  const comNomes = colunas
    .filter((coluna) => coluna !== comCodigos && !ehMarca(coluna) && coluna.nomes >= 0.5 && coluna.medidas < 0.5)
    // "12 unidades"
    .filter(({ quantidades }) => quantidades < 0.5)
    .filter(({ titulo }) => !titulo || !['alheio', 'fabricante', 'loja', 'unidade'].includes(titulo.papel))
    .sort((a, b) => Number(ehComplemento(a)) - Number(ehComplemento(b)) || b.letras - a.letras);
  // A name and a barcode can stand in the same column, each of which finds its product.
  const misturada = comCodigos ? undefined : colunas.find(({ codigos, nomes }) => codigos + nomes >= 0.5);
  const nome = comNomes.find(({ titulo }) => titulo?.papel === 'nome' && titulo.peso) ?? comNomes[0] ?? misturada;
  // Rounded barcodes find nothing; they are read only where the rows have no names either.
  const codigo = comCodigos ?? (nome ? undefined : colunas.find(({ arredondados }) => arredondados >= 0.5));
  const unidade = colunas.find((coluna) => coluna !== nome && ehUnidadeDeVenda(coluna));
  const complementos = colunas.filter(
    (coluna) =>
      nome &&
      ![nome, codigo, unidade].includes(coluna) &&
      (coluna.letras > 0 || DOSE.test(coluna.nome)) &&
      (ehComplemento(coluna) || (coluna.titulo?.papel === 'unidade' && coluna.quantidades < 0.5)),
  );
  return { codigo, nome, unidade, complementos };
}

function colunaDosCodigos(colunas: readonly Coluna[]): Coluna | undefined {
  return (
    colunas.find(({ titulo, numeros }) => titulo?.papel === 'codigo' && titulo.peso && numeros > 0) ??
    colunas
      .filter(({ codigos, titulo }) => codigos >= 0.5 && titulo?.papel !== 'alheio')
      .sort((a, b) => b.codigos - a.codigos)[0]
  );
}

function ehComplemento({ titulo, apresentacoes }: Coluna): boolean {
  return titulo ? titulo.papel === 'complemento' : apresentacoes >= 0.5;
}

/** "CX C/ 30" is how a medicine is sold, unless the title asks for the unit. */
function ehUnidadeDeVenda({ titulo, medidas, embalagens, apresentacoes }: Coluna): boolean {
  if (titulo?.papel === 'unidade') return Math.max(medidas, embalagens) >= 0.5;
  return medidas >= 0.5 && titulo?.papel !== 'alheio' && apresentacoes < 0.5;
}

/** Beside quantities a mark is none. */
function semMarcas(
  livres: readonly Coluna[],
  ehMarca: (coluna: Coluna) => boolean,
  temTitulos: boolean,
): readonly Coluna[] {
  const outras = livres.filter((coluna) => !ehMarca(coluna));
  const comNumeros = outras.some(
    ({ quantidades, titulo }) =>
      quantidades >= 0.5 && (!temTitulos || ['quantidade', 'caixas'].includes(titulo?.papel ?? '')),
  );
  return comNumeros ? outras : livres;
}
