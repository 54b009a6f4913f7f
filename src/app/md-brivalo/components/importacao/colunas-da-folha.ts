import type { CelulaLida } from '../../../public/arquivos/le-planilha';
import { semCaixaNemAcento } from '../../../public/util/contem-texto';
import { numeroDe } from '../../../public/util/numero-de';
import { ehEmbalagem, ehUnidade, pareceQuantidade, separaMilhares, texto, vazia } from './quantidade-escrita';
import { leTitulo, leTituloSolto, type Titulo } from './titulos';

/** A column that is read, and what the seller knows it by. */
export interface ColunaLida {
  i: number;
  nome: string;
}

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
  /** Says of each quantity whether units or boxes are meant. */
  unidade: number;
  /** Names the shop of each row. */
  loja: number;
  /** The rows before it are headings. */
  primeiraLinha: number;
  /** In the columns of quantities "1.000" is a thousand. */
  milhares: boolean;
  /** The titles of those that may hold the quantities, while the list does not say which one does. */
  possiveis: readonly string[];
}

interface Coluna extends ColunaLida {
  titulo?: Titulo;
  /** How large a part of its cells is what the name says. */
  codigos: number;
  numeros: number;
  arredondados: number;
  nomes: number;
  medidas: number;
  quantidades: number;
  /** Words with numbers, such as "12 agora, 5 em janeiro". */
  emPalavras: number;
  alheias: number;
  letras: number;
  milhares: boolean;
  /** By row, as far as they are numbers. */
  valores: readonly (number | undefined)[];
}

const LINHAS_COM_TITULO = 40;
/** Rows that are enough to see how columns hang together. */
const AMOSTRA = 200;

export function temTexto(linha: readonly CelulaLida[]): boolean {
  return linha.some((celula) => texto(celula));
}

function cheias(linha: readonly CelulaLida[]): string[] {
  return linha.map(texto).filter(Boolean);
}

function ehNumero(celula: string): boolean {
  return /^(R\$)?\s*-?[\d.,]+$/.test(celula);
}

/** How many titles a row has. A number is none, nor is what stands alone above several columns. */
export function quantosTitulos(linha: readonly CelulaLida[], largura: number): number {
  const celulas = cheias(linha);
  if (celulas.length < Math.min(2, largura) || celulas.some(ehNumero)) return 0;
  const titulos = celulas.flatMap((celula) => {
    const titulo = leTitulo(celula);
    return titulo ? [{ titulo, nome: semCaixaNemAcento(celula) }] : [];
  });
  const diz = titulos.some(({ titulo: { papel } }) => ['codigo', 'nome', 'quantidade', 'caixas'].includes(papel));
  return diz ? new Set(titulos.map(({ nome }) => nome)).size : 0;
}

export function larguraDe(linhas: readonly CelulaLida[][]): number {
  return Math.max(0, ...linhas.map((linha) => cheias(linha).length));
}

/** The row with the most titles, or that which stands above the first numbers. */
function linhaDosTitulos(linhas: readonly CelulaLida[][]): number {
  const largura = larguraDe(linhas);
  const titulos = linhas.slice(0, LINHAS_COM_TITULO).map((linha) => quantosTitulos(linha, largura));
  const mais = Math.max(0, ...titulos);
  if (mais) return titulos.indexOf(mais);
  const dados = linhas.findIndex((linha) => cheias(linha).length > 1 && cheias(linha).some(ehNumero));
  const acima = linhas[dados - 1] ?? [];
  const abaixo = linhas.slice(dados, dados + AMOSTRA);
  const numerica = (i: number) => abaixo.filter((linha) => ehNumero(texto(linha[i]))).length > abaixo.length * 0.7;
  const desconhecidos = cheias(acima).length > 1 && acima.some((celula, i) => texto(celula) && numerica(i));
  return desconhecidos && abaixo.length > 1 ? dados - 1 : -1;
}

interface Titulos {
  /** By column: what is written there, and above it for several columns. */
  nomes: readonly string[];
  grupos: readonly string[];
  primeiraLinha: number;
}

/** Titles may take two rows: "QUANTIDADE" above "LOJA 1", "LOJA 2" and "TOTAL". */
function titulosDe(linhas: readonly CelulaLida[][]): Titulos {
  const em = linhaDosTitulos(linhas);
  if (em < 0) return { nomes: [], grupos: [], primeiraLinha: 0 };
  const nomes = linhas[em].map(texto);
  const doProduto = (i: number) => ['codigo', 'nome'].includes(leTitulo(nomes[i] ?? '')?.papel ?? '');
  const acrescenta = (linha: readonly CelulaLida[] | undefined, minimo: number): linha is CelulaLida[] =>
    linha !== undefined &&
    cheias(linha).length >= minimo &&
    !cheias(linha).some(ehNumero) &&
    linha.every((celula, i) => !texto(celula) || (i > 0 && !doProduto(i)));
  const abaixo = linhas[em + 1];
  if (acrescenta(abaixo, 2)) {
    return {
      nomes: Array.from(
        { length: Math.max(nomes.length, abaixo.length) },
        (_, i) => texto(abaixo[i]) || nomes[i] || '',
      ),
      grupos: paraOLado(nomes).map((grupo, i) => (texto(abaixo[i]) ? grupo : '')),
      primeiraLinha: em + 2,
    };
  }
  const acima = linhas[em - 1];
  return { nomes, grupos: acrescenta(acima, 1) ? paraOLado(acima.map(texto)) : [], primeiraLinha: em + 1 };
}

/** A merged cell has its text in the first column only. */
function paraOLado(celulas: readonly string[]): string[] {
  let ultima = '';
  return Array.from({ length: celulas.length + 20 }, (_, i) => (ultima = celulas[i] || ultima));
}

/** What a column holds, as its own title and the one above it say. */
function tituloDaColuna(nome: string, grupo: string): Titulo | undefined {
  const proprio = leTituloSolto(nome);
  const doGrupo = grupo ? leTituloSolto(grupo) : undefined;
  if (doGrupo?.papel === 'quantidade' && (!proprio || proprio.papel === 'loja')) return { papel: 'loja', peso: 0 };
  return proprio ?? doGrupo;
}

/**
 * The title says what a column holds, where there is one; what stands in the column must agree with it. `escolhida` is the
 * title under which the seller has found the quantities.
 */
export function analisaColunas(linhas: readonly CelulaLida[][], escolhida = ''): Colunas {
  const titulos = titulosDe(linhas);
  const todas = linhas.slice(titulos.primeiraLinha);
  const largura = Math.max(0, ...todas.map((linha) => linha.length));
  // Headings between the products say nothing about the columns.
  const dados = todas.filter((linha) => largura < 3 || cheias(linha).length > 1);
  const colunas = comTitulosNoLugar(
    Array.from({ length: largura }, (_, i) => leColuna(dados, i)),
    titulos,
  );
  const temTitulos = titulos.primeiraLinha > 0;

  const comCodigos =
    colunas.filter(({ titulo, numeros }) => titulo?.papel === 'codigo' && titulo.peso && numeros > 0)[0] ??
    colunas
      .filter(({ codigos, titulo }) => codigos >= 0.5 && titulo?.papel !== 'alheio')
      .sort((a, b) => b.codigos - a.codigos)[0];
  const comNomes = colunas
    .filter((coluna) => coluna !== comCodigos && coluna.nomes >= 0.5 && coluna.medidas < 0.5)
    .filter(({ titulo }) => !titulo || !['alheio', 'fabricante', 'loja', 'unidade'].includes(titulo.papel))
    .sort(
      (a, b) => (b.titulo?.papel === 'complemento' ? 0 : b.letras) - (a.titulo?.papel === 'complemento' ? 0 : a.letras),
    );
  // A name and a barcode can stand in the same column, each of which finds its product.
  const misturada = comCodigos ? undefined : colunas.find(({ codigos, nomes }) => codigos + nomes >= 0.5);
  const nome = comNomes.find(({ titulo }) => titulo?.papel === 'nome' && titulo.peso) ?? comNomes[0] ?? misturada;
  // Rounded barcodes find nothing; they are read only where the rows have no names either.
  const codigo = comCodigos ?? (nome ? undefined : colunas.find(({ arredondados }) => arredondados >= 0.5));
  const unidade = colunas.find(
    (coluna) => coluna !== nome && coluna.medidas >= 0.5 && (!coluna.titulo || coluna.titulo.papel !== 'alheio'),
  );
  const complementos = colunas.filter(
    (coluna) =>
      nome &&
      coluna !== nome &&
      coluna !== codigo &&
      coluna !== unidade &&
      coluna.letras > 0 &&
      ['complemento', 'unidade'].includes(coluna.titulo?.papel ?? ''),
  );
  const livres = colunas.filter(
    (coluna) => ![codigo, nome, unidade, ...complementos].includes(coluna) && coluna.codigos < 0.5,
  );
  const lida = temTitulos
    ? quantidadeComTitulo(livres, escolhida)
    : quantidadeSemTitulo(livres, Math.max(codigo?.i ?? -1, nome?.i ?? -1), escolhida);
  return {
    codigo: codigo?.i ?? -1,
    nomes: nome ? [nome, ...complementos].map(({ i }) => i) : [],
    fabricante: colunas.find(({ titulo }) => titulo?.papel === 'fabricante')?.i ?? -1,
    quantidades: lida.quantidades,
    caixas: lida.caixas?.i ?? -1,
    somaCaixas: lida.caixas?.valores.some((valor, r) => valor && !lida.quantidades[0]?.valores[r]) ?? false,
    unidade: unidade?.i ?? -1,
    loja: colunas.find((coluna) => coluna.titulo?.papel === 'loja' && !lida.quantidades.includes(coluna))?.i ?? -1,
    primeiraLinha: titulos.primeiraLinha,
    milhares: lida.quantidades.some(({ milhares }) => milhares),
    possiveis: lida.possiveis.map((coluna) => coluna.nome),
  };
}

function leColuna(dados: readonly CelulaLida[][], i: number): Coluna {
  const celulas = dados.map((linha) => texto(linha[i])).filter((celula) => celula);
  const pedidas = celulas.filter((celula) => !vazia(celula));
  const parte = (teste: (celula: string) => boolean, de = celulas) => de.filter(teste).length / (de.length || 1);
  const milhares = celulas.some(separaMilhares);
  const quantidades = parte((celula) => pareceQuantidade(celula, milhares), pedidas);
  return {
    i,
    nome: '',
    codigos: parte(isLikelyEAN),
    numeros: parte((celula) => /^\d{7,14}$/.test(semEspacos(celula))),
    arredondados: parte(codigoArredondado),
    nomes: parte((celula) => /\p{L}{3}/u.test(celula)),
    medidas: parte((celula) => ehEmbalagem(celula) || ehUnidade(celula)),
    quantidades,
    emPalavras: parte((celula) => /\d/.test(celula) && !/\d{5}|\d\/\d+\/|\d-\d+-/.test(celula), pedidas),
    alheias: pedidas.length ? 1 - quantidades : 1,
    letras: celulas.join('').replace(/[^\p{L}]/gu, '').length,
    milhares,
    valores: dados
      .slice(0, AMOSTRA)
      .map((linha) => numeroDe(texto(linha[i]), milhares && typeof linha[i] === 'string')),
  };
}

/** Printed reports have their numbers beside their titles. */
function comTitulosNoLugar(colunas: readonly Coluna[], { nomes, grupos }: Titulos): Coluna[] {
  const vazias = colunas.map(
    ({ letras, valores, codigos }) => !letras && !codigos && valores.every((v) => v === undefined),
  );
  const lugar = new Map<number, number>();
  for (const [i, nome] of nomes.entries()) {
    if (!nome) continue;
    const livre = (j: number) => j >= 0 && j < colunas.length && !nomes[j] && !vazias[j] && !lugar.has(j);
    const perto = vazias[i] ? [i + 1, i - 1, i + 2].find(livre) : undefined;
    lugar.set(perto ?? i, i);
  }
  const escritos = colunas.map(({ i }) => nomes[lugar.get(i) ?? -1] ?? '');
  return colunas.map((coluna) => {
    const { i } = coluna;
    const grupo = grupos[lugar.get(i) ?? i] ?? '';
    const nome = escritos[i];
    const iguais = escritos.filter((outro) => outro && outro === nome).length;
    const vez = escritos.slice(0, i).filter((outro) => outro === nome).length;
    // Two shops of the customer may each have a column of the same title.
    const distinto = grupo && iguais > 1 ? `${grupo} ${nome}` : vez && nome ? `${nome} (${vez + 1}ª)` : nome;
    return { ...coluna, nome: distinto, titulo: nome || grupo ? tituloDaColuna(nome, grupo) : undefined };
  });
}

interface QuantidadeAchada {
  quantidades: readonly Coluna[];
  caixas?: Coluna;
  possiveis: readonly Coluna[];
}

function quantidadeComTitulo(livres: readonly Coluna[], escolhida: string): QuantidadeAchada {
  const papel = (coluna: Coluna) => coluna.titulo?.papel;
  const inteiras = livres.filter((coluna) => coluna.nome && coluna.quantidades >= 0.5);
  const aEscolher = inteiras.filter((coluna) => papel(coluna) !== 'alheio');
  const doVendedor = inteiras.find(({ nome }) => nome === escolhida);
  const caixas = inteiras.find((coluna) => papel(coluna) === 'caixas');
  const lojas = lojasDe(aEscolher.filter((coluna) => coluna !== caixas));
  if (lojas.length && !doVendedor) return { quantidades: lojas, possiveis: [] };
  const comTitulo = livres
    .filter((coluna) => ['quantidade', 'unidade'].includes(papel(coluna) ?? ''))
    .filter((coluna) => coluna.quantidades > 0 || coluna.emPalavras >= 0.5)
    .filter((coluna) => coluna.titulo!.peso > 0)
    .sort((a, b) => b.titulo!.peso - a.titulo!.peso || a.alheias - b.alheias);
  const pedidas = comTitulo.filter((coluna) => !ehNumeroDoPedido(coluna, comTitulo.length > 1));
  const conta = pelaConta(livres);
  const melhor = pedidas.find((coluna) => coluna === conta) ?? pedidas.at(0);
  if (!melhor) {
    const unica = caixas ?? (conta && papel(conta) !== 'alheio' ? conta : undefined);
    const quantidades = doVendedor ?? (unica === caixas ? undefined : unica);
    return {
      quantidades: quantidades ? [quantidades] : [],
      caixas: doVendedor ? undefined : caixas,
      possiveis: aEscolher.length > 1 || !unica ? aEscolher : [],
    };
  }
  const { peso } = melhor.titulo!;
  const rivais = pedidas.filter(
    (outra) => outra !== melhor && melhor !== conta && peso < 4 && outra.titulo!.peso > 1 && !iguais(outra, melhor),
  );
  const duvidosa = peso < 2 || rivais.length > 0;
  return {
    quantidades: [doVendedor ?? melhor],
    caixas: doVendedor ? undefined : caixas,
    possiveis: duvidosa ? (peso < 2 ? aEscolher : [melhor, ...rivais].sort((a, b) => a.i - b.i)) : [],
  };
}

/** Without titles the quantity stands behind the product; what comes before is some code. */
function quantidadeSemTitulo(livres: readonly Coluna[], fim: number, escolhida: string): QuantidadeAchada {
  const inteiras = livres
    .filter(({ quantidades }) => quantidades >= 0.5)
    .map((coluna) => ({
      ...coluna,
      nome: `${coluna.i + 1}ª coluna: ${coluna.valores.filter(Boolean).slice(0, 3).join(', ')}…`,
    }));
  const conta = pelaConta(livres);
  const depois = inteiras.filter(({ i }) => i > fim);
  const antes = inteiras.filter((coluna) => coluna.i < fim && !ehContagem(coluna) && !ehCodigoProprio(coluna));
  const melhor =
    inteiras.find(({ i }) => i === conta?.i) ?? depois.find((coluna) => !constante(coluna)) ?? depois[0] ?? antes[0];
  const rivais = conta ? [] : (depois.length ? depois : antes).filter((outra) => outra !== melhor && !constante(outra));
  const doVendedor = inteiras.find(({ nome }) => nome === escolhida);
  return {
    quantidades: melhor ? [doVendedor ?? melhor] : [],
    possiveis: rivais.length ? [melhor, ...rivais].sort((a, b) => a.i - b.i) : [],
  };
}

/** The columns of several shops: together they make a total, or they have the same title. */
function lojasDe(colunas: readonly Coluna[]): readonly Coluna[] {
  const papel = (coluna: Coluna) => coluna.titulo?.papel;
  const abertas = colunas.filter(
    (coluna) => papel(coluna) !== 'total' && (papel(coluna) !== 'quantidade' || coluna.titulo!.peso > 1),
  );
  for (const total of colunas) {
    if (papel(total) === 'loja') continue;
    const outras = abertas.filter((coluna) => coluna !== total);
    if (outras.length > 1 && somam(outras, total)) return outras;
  }
  const lojas = colunas.filter((coluna) => papel(coluna) === 'loja');
  if (lojas.length > 1 && !colunas.some((coluna) => papel(coluna) === 'quantidade')) return lojas;
  const iguais = colunas.filter(
    (coluna) => papel(coluna) === 'quantidade' && coluna.titulo!.peso > 1 && repetida(coluna, colunas),
  );
  return iguais.length > 1 ? iguais : [];
}

function repetida({ nome, titulo }: Coluna, colunas: readonly Coluna[]): boolean {
  const ultima = (outro: string) =>
    outro
      .replace(/ \(\dª\)$/, '')
      .split(' ')
      .at(-1);
  return colunas.some(
    (outra) => outra.nome !== nome && outra.titulo?.peso === titulo?.peso && ultima(outra.nome) === ultima(nome),
  );
}

function somam(parcelas: readonly Coluna[], total: Coluna): boolean {
  const linhas = total.valores.flatMap((valor, r) => (valor ? [r] : []));
  const certas = linhas.filter(
    (r) => parcelas.reduce((soma, { valores }) => soma + (valores[r] ?? 0), 0) === total.valores[r],
  );
  const juntas = linhas.filter((r) => parcelas.filter(({ valores }) => valores[r]).length > 1);
  return certas.length > 0 && certas.length >= linhas.length * 0.9 && juntas.length > 0;
}

function iguais(uma: Coluna, outra: Coluna): boolean {
  return uma.valores.every((valor, r) => valor === outra.valores[r]);
}

/** The column that times a price gives a total. */
function pelaConta(colunas: readonly Coluna[]): Coluna | undefined {
  const comNumeros = colunas.filter(({ valores }) => valores.some(Boolean));
  const quebradas = comNumeros.filter(({ valores }) => valores.some((valor) => valor && !Number.isInteger(valor)));
  return comNumeros.find(
    (quantidade) =>
      quantidade.quantidades >= 0.5 &&
      quebradas.some(
        (preco) =>
          preco !== quantidade &&
          comNumeros.some((total) => total !== preco && total !== quantidade && multiplica(quantidade, preco, total)),
      ),
  );
}

function multiplica(quantidade: Coluna, preco: Coluna, total: Coluna): boolean {
  const linhas = quantidade.valores.flatMap((q, r) => {
    const [p, t] = [preco.valores[r], total.valores[r]];
    return q && p && t ? [{ q, p, t }] : [];
  });
  const certas = linhas.filter(({ q, p, t }) => ehConta(q, p, t));
  return certas.some(({ q }) => q > 1) && certas.length >= linhas.length * 0.8;
}

/** A quantity times a price, which may have been rounded, is the total. Neither times 1 nor without cents does that say much. */
export function ehConta(quantidade = 0, preco = 0, total = 0): boolean {
  return quantidade * preco * total > 0 && Math.abs(quantidade * preco - total) <= 0.006 * quantidade + 0.01;
}

/** Of one order, the same in each of its rows. */
function ehNumeroDoPedido(coluna: Coluna, haOutras: boolean): boolean {
  const [numero = 0] = coluna.valores.filter(Boolean);
  return coluna.titulo?.peso === 2 && constante(coluna) && (haOutras || (numero as number) >= 1000);
}

function constante({ valores }: Coluna): boolean {
  const cheios = valores.filter((valor) => valor !== undefined);
  return cheios.length > 1 && new Set(cheios).size === 1;
}

/** 1, 2, 3… */
function ehContagem({ valores }: Coluna): boolean {
  const cheios = valores.filter((valor) => valor !== undefined);
  return cheios.length > 2 && cheios.every((valor, i) => valor === cheios[0] + i);
}

/** Numbers of four digits and more, none of them twice. */
function ehCodigoProprio({ valores }: Coluna): boolean {
  const cheios = valores.filter((valor) => valor !== undefined);
  return new Set(cheios).size === cheios.length && cheios.some((valor) => valor >= 1000);
}

/** A barcode may be written in groups: "7 891000 315507", or with points as a number. */
function semEspacos(celula: string): string {
  return celula.replace(/^\d{1,3}(\.\d{3}){4}$/, (numero) => numero.replaceAll('.', '')).replace(/\s/g, '');
}

/** A barcode has 8, 12, 13 or 14 digits, the last of which checks the others. */
export function isLikelyEAN(celula: string): boolean {
  const codigo = semEspacos(celula);
  if (!/^(\d{8}|\d{12,14})$/.test(codigo)) return false;
  const soma = [...codigo].reverse().reduce((total, digito, i) => total + Number(digito) * (i % 2 ? 3 : 1), 0);
  return soma % 10 === 0;
}

/** "7,89E+12": the spreadsheet has thrown the last digits of the barcode away. */
export function codigoArredondado(codigo: string): boolean {
  return /^\d([.,]\d+)?E\+?\d+$/i.test(codigo);
}
