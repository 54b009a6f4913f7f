import type { ConheceProdutos } from './catalogo';
import { ehCodigoProprio, ehConta } from './coluna-da-quantidade';
import { comCorrecao, pareceCorrecao } from './correcao';
import { semConversa } from './enfeites-da-linha';
import type { Leitura } from './fim-da-linha';
import {
  abre,
  comCentavos,
  comRecado,
  leFrente,
  type LinhaAberta,
  pedeComUnidade,
  semFrente,
  semPreco,
  separadas,
  SO_QUANTIDADE,
} from './linha-aberta';
import { semNumeroDaLinha } from './numeros-na-frente';
import { ehUnidade, type ItemEscrito, quantasDitas, type QuantidadeLida } from './quantidade-escrita';

type Lado = 'frente' | 'atras';

/** Smaller numbers in front of a name are quantities, as a rule. */
const MENOR_CODIGO = 1000;
/** Lines that greet or thank. */
const CONVERSA =
  /^(?:bom dia|boa tarde|boa noite|ol[aá]|oi+|obrigad[oa]|grat[oa]|att|segue|abra[cç]os?|por favor|favor)\b[^\d]*$/i;
/** "6 de cada" */
const DE_CADA = /^cada(?:\s+(?:uma?|item|produto))?$/i;
/** The sum of a list names no product. */
const TOTAL =
  /^(?:sub)?tota(?:l|is)(?:\s+(?:geral|final|d[aeo]s?\s+\p{L}+|r\$|un\.?|unidades))*[\s:=.-]*(?:r\$)?[\s\d.,]*$/iu;
/** Headings of what belongs to another order: that of a shop, or what is not bought. */
const LOJA = /^(?:loja|filial|matriz|lj|farm[aá]cia|drogaria|mercado)(?!\p{L})/iu;
const SEM_VENDA = /^(?:bonifica\p{L}*|brindes?|trocas?|devolu\p{L}*)(?!\p{L})\D{0,40}$/iu;
/** Headings that may divide a list, or just stand in it. */
const PARTE = /^(?:cnpj|semana|entrega|pedido)/i;

/** "Pedido em caixas fechadas:" above or below what is ordered. */
const EM_CAIXAS = /(?<!\p{L})(?:(?:em|por) (?:caixas?|cxs?)|(?:caixas?|cxs?) fechadas?)(?!\p{L})/iu;

export function pedeEmCaixas(texto: string): boolean {
  return EM_CAIXAS.test(texto) && texto.length < 60 && !/\d/.test(texto);
}

export function ehTotal(texto: string): boolean {
  return TOTAL.test(texto);
}

export function ehParte(texto: string): boolean {
  return [LOJA, SEM_VENDA, PARTE].some((forma) => forma.test(texto)) && texto.length < 60;
}

/** Whether parts of these names cannot all be for one order. */
export function saoPedidosDiferentes(partes: readonly string[]): boolean {
  return partes.some((parte) => SEM_VENDA.test(parte)) || partes.filter((parte) => LOJA.test(parte)).length > 1;
}

/** Lines of text, each of which names a product and, in front of it or behind, how many are wanted. */
export function leLinhas(linhas: readonly string[], produtos: ConheceProdutos): ItemEscrito[] {
  const ditas = numerosAoLado(comNomesJuntos(semConversa(linhas), produtos));
  const itens = leItens(
    ditas.filter((linha) => !pareceCorrecao(linha)),
    produtos,
  );
  return ditas
    .filter(pareceCorrecao)
    .reduce((lidos, linha) => comCorrecao(lidos, linha) ?? [...lidos, ...leItens([linha], produtos)], itens);
}

/** Below a barcode the name of its product may stand in several lines. */
function comNomesJuntos(linhas: readonly string[], produtos: ConheceProdutos): readonly string[] {
  const juntas: string[] = [];
  let ids: readonly number[] = [];
  let nome = '';
  for (const linha of linhas) {
    const { codigo, inteira } = abre(linha);
    const soQuantidade = SO_QUANTIDADE.test(inteira);
    if (codigo) ids = !inteira || soQuantidade ? produtos.procura(codigo) : [];
    const junta = `${nome} ${linha}`;
    // Behind "C/" a number is that of the pack.
    const podeSeguir = nome && !codigo && (!soQuantidade || /\bc\/$/i.test(nome));
    const segue = podeSeguir && nomeia(abre(junta), ids, produtos);
    if (segue) juntas.pop();
    juntas.push(segue ? junta : linha);
    nome = codigo || !ids.length ? '' : juntas.at(-1)!;
  }
  return juntas;
}

function nomeia({ inteira, atras }: LinhaAberta, ids: readonly number[], produtos: ConheceProdutos): boolean {
  return produtos.cabe(inteira, ids) || (atras !== undefined && produtos.cabe(atras.resto, ids));
}

/** The text of a photo may have all products first, then all their numbers. */
function numerosAoLado(linhas: readonly string[]): readonly string[] {
  const ehNumero = (linha: string) => SO_QUANTIDADE.test(linha.trim());
  const quantos = linhas.filter(ehNumero).length;
  const inicio = linhas.findIndex(ehNumero);
  const nomes = linhas.slice(0, inicio).filter((linha) => /\p{L}{3}/u.test(linha));
  const juntos = quantos > 1 && linhas.slice(inicio, inicio + quantos).every(ehNumero) && nomes.length === quantos;
  return juntos
    ? [...nomes.map((nome, i) => `${nome} - ${linhas[inicio + i]}`), ...linhas.slice(inicio + quantos)]
    : linhas;
}

/** The lines with those numbers alone that may be quantities. */
function abreLinhas(linhas: readonly string[], produtos: ConheceProdutos): readonly LinhaAberta[] {
  const lidas = semNumeroDaLinha(linhas, produtos)
    .filter((linha) => !ehUnidade(linha))
    .flatMap((linha) => separadas(comRecado(abre(linha), produtos), produtos));
  const haPrecos = temPrecos(lidas);
  const ehPreco = (linha: LinhaAberta) => linha.fim.comoPreco && (haPrecos || fechaConta(linha));
  const poucas = lidas.filter(({ frente, atras }) => frente ?? atras).length < 3;
  const abertas = lidas
    .map((linha) => (ehPreco(linha) ? semPreco(linha) : poucas ? comCentavos(linha) : linha))
    .map((linha) => (linha.fim.certa && linha.atras ? semFrente(linha) : linha));
  const numeradas = abertas.some(({ frente }) => frente) && (saoContadas(abertas) || temCodigos(abertas, produtos));
  return semNumeroDoPedido(numeradas ? abertas.map(semFrente) : abertas);
}

function leItens(linhas: readonly string[], produtos: ConheceProdutos): ItemEscrito[] {
  const abertas = abreLinhas(linhas, produtos);
  const lado = ladoDaLista(abertas, produtos);
  const itens: ItemEscrito[] = [];
  let parte: string | undefined;
  let acima = quantidadesAcima(abertas, produtos) ? {} : undefined;
  for (const [i, linha] of abertas.entries()) {
    const lida = decide(linha, lado, produtos);
    const divide = ehCabecalho(linha, lida) && !produtos.cabe(lida.nome);
    if (divide) {
      parte = linha.inteira.replace(/[\s:]+$/, '');
      continue;
    }
    const item = { ...lida, ...(parte && { parte }) };
    const antes = itens.at(-1);
    if (!item.codigo && !item.nome) {
      // The quantity has a line of its own.
      if (acima) acima = item;
      else if (antes && temQuantidade(item)) {
        const { frente, inteira: nome } = abertas[i - 1];
        if (!temQuantidade(antes)) itens[itens.length - 1] = { ...antes, ...quantidadeDo(item) };
        // Below "ciclo 21" stands how many, or the sum of a list.
        else if (!frente && produtos.cabe(nome))
          itens[itens.length - 1] = { ...antes, nome, unidades: undefined, escrita: `${dita(antes)} ou ${dita(item)}` };
      }
      continue;
    }
    if (acima && !temQuantidade(item)) Object.assign(item, quantidadeDo(acima));
    if (acima) acima = {};
    if (!item.codigo && (CONVERSA.test(linha.inteira) || ehTotal(linha.inteira)) && !produtos.cabe(item.nome)) continue;
    if (antes && mesmo(antes, item, produtos)) {
      itens[itens.length - 1] = {
        ...antes,
        codigo: antes.codigo || item.codigo,
        nome: antes.nome || item.nome,
        ...quantidadeDo(temQuantidade(item) ? item : antes),
      };
    } else if (antes && !linha.frente && continua(antes, item, produtos)) {
      itens[itens.length - 1] = { ...antes, ...quantidadeDo(item), nome: `${antes.nome} ${item.nome}` };
    } else itens.push(item);
  }
  const deCada = itens.find(({ nome }) => DE_CADA.test(nome));
  if (!deCada) return itens;
  return itens
    .filter((item) => item !== deCada)
    .map((item) => (temQuantidade(item) ? item : { ...item, ...quantidadeDo(deCada) }));
}

/** "Pedido 1" above some lines and "Pedido 2" above others: no quantities. */
function semNumeroDoPedido(linhas: readonly LinhaAberta[]): readonly LinhaAberta[] {
  const numero = ({ inteira }: LinhaAberta) => /^pedido (\d{1,2})$/i.exec(inteira)?.[1];
  const numeros = linhas.flatMap((linha) => numero(linha) ?? []);
  if (numeros.length < 2 || numeros.some((escrito, i) => escrito !== String(i + 1))) return linhas;
  return linhas.map((linha) => (numero(linha) ? { ...linha, frente: undefined, atras: undefined } : linha));
}

/** "12 un", and the product in the next line: so begin and end the pairs. */
function quantidadesAcima(linhas: readonly LinhaAberta[], produtos: ConheceProdutos): boolean {
  const quantidades = linhas.map(({ codigo, inteira }) => !codigo && SO_QUANTIDADE.test(inteira));
  if (!quantidades.includes(true)) return false;
  const nomeados = linhas.map(({ codigo, inteira }) => codigo !== '' || produtos.cabe(inteira));
  return (
    quantidades.indexOf(true) < nomeados.indexOf(true) && quantidades.lastIndexOf(true) < nomeados.lastIndexOf(true)
  );
}

/** Among prices "12,00" is one of them, unless each line has one more behind it; so it is behind quantities. */
function temPrecos(linhas: readonly LinhaAberta[]): boolean {
  if (linhas.some(({ fim }) => fim.temPreco)) {
    return !linhas.every(({ fim }) => !fim.leitura || (fim.comoPreco && fim.seguida));
  }
  const comNumeros = linhas.filter(({ frente, fim }) => frente ?? fim.leitura);
  return (
    comNumeros.some(({ fim }) => fim.leitura) &&
    !saoContadas(linhas) &&
    comNumeros.every(
      ({ frente, fim }) =>
        frente && (frente.quantidade.unidades ?? 0) < MENOR_CODIGO && (!fim.leitura || (fim.comoPreco && !fim.seguida)),
    )
  );
}

/** "14 … 35,00 490,00": times the number in front, the first price is the second. */
function fechaConta({ frente, fim: { valores } }: LinhaAberta): boolean {
  const { escrita, unidades = quantasDitas(escrita) } = frente?.quantidade ?? {};
  return valores.some((preco, i) => valores.slice(i + 1).some((total) => ehConta(unidades, preco, total)));
}

/** "Loja Centro" or "Loja 1", whose number is no quantity. */
function ehCabecalho({ inteira }: LinhaAberta, { codigo, nome, ...quantidade }: ItemEscrito): boolean {
  return !codigo && nome !== '' && ehParte(inteira) && (!temQuantidade(quantidade) || /^\D+\d{1,4}$/.test(inteira));
}

export function temQuantidade({ unidades, escrita }: QuantidadeLida): boolean {
  return unidades !== undefined || escrita !== undefined;
}

function quantidadeDo({ unidades, escrita }: QuantidadeLida): QuantidadeLida {
  return { ...(unidades !== undefined && { unidades }), ...(escrita !== undefined && { escrita }) };
}

function dita({ unidades, escrita }: QuantidadeLida): string | number | undefined {
  return escrita ?? unidades;
}

/** A barcode and a name in two lines, or a name that goes on in the next, as far as the product is known. */
function mesmo(antes: ItemEscrito, item: ItemEscrito, produtos: ConheceProdutos): boolean {
  if (temQuantidade(antes) && temQuantidade(item)) return false;
  if (antes.codigo && antes.nome && !item.codigo && !temQuantidade(antes)) {
    const [id] = produtos.procura(antes.codigo);
    return id !== undefined && produtos.procura(`${antes.nome} ${item.nome}`).includes(id);
  }
  const [comCodigo, comNome] = antes.codigo ? [antes, item] : [item, antes];
  if (!comCodigo.codigo || comCodigo.nome || comNome.codigo || !comNome.nome) return false;
  const [id] = produtos.procura(comCodigo.codigo);
  return id !== undefined && produtos.procura(comNome.nome).includes(id);
}

/** "C/ 30 COMP GENÉRICO" goes on with the name above it, "10 LOSARTANA 100MG". A maker alone may be the next heading. */
function continua(antes: ItemEscrito, item: ItemEscrito, produtos: ConheceProdutos): boolean {
  if (antes.codigo || item.codigo || (temQuantidade(antes) && temQuantidade(item))) return false;
  const daApresentacao = /\d|comp|caps|gen[eé]rico(?!s)/i.test(item.nome);
  return daApresentacao && !produtos.cabe(item.nome) && produtos.cabe(`${antes.nome} ${item.nome}`);
}

/** "1. …", "2. …": so many lines, and not so many products. */
function saoContadas(linhas: readonly LinhaAberta[]): boolean {
  const frentes = linhas.flatMap(({ frente, contada, atras }) =>
    frente ? [{ numero: frente.quantidade.unidades, contada, atras }] : [],
  );
  return (
    frentes.length > 2 &&
    frentes.every(({ numero }, i) => numero === (frentes[0].numero ?? 0) + i) &&
    (frentes.every(({ contada }) => contada) || frentes.filter(({ atras }) => atras).length >= frentes.length * 0.8)
  );
}

/** "4512 dipirona 500mg 10": in front stands the shop's own code, so that only what is left between the numbers is a name. */
function temCodigos(linhas: readonly LinhaAberta[], produtos: ConheceProdutos): boolean {
  const entreNumeros = linhas.flatMap(({ frente, atras }) => (frente && atras ? [{ frente, atras }] : []));
  const valores = entreNumeros.map(({ frente }) => frente.quantidade.unidades);
  if (ehCodigoProprio({ valores }) && valores.length > 2 && valores.length > linhas.length / 2) return true;
  const comCodigo = entreNumeros.filter(({ frente, atras }) => {
    const nome = leFrente(atras.resto)?.resto;
    return nome && produtos.cabe(nome) && ![frente, atras].some(({ resto }) => produtos.cabe(resto));
  });
  return comCodigo.length > entreNumeros.length / 2 && entreNumeros.length > linhas.length / 2;
}

/** Where the list has its quantities, as far as some lines allow one reading only. */
function ladoDaLista(linhas: readonly LinhaAberta[], produtos: ConheceProdutos): Lado | undefined {
  const votos = { frente: 0, atras: 0 };
  for (const linha of linhas) {
    const { frente, atras, inteira } = linha;
    if (frente && !atras) votos.frente++;
    else if (atras && !frente && (linha.codigo || !produtos.cabe(inteira) || foraDoNome(atras, inteira))) votos.atras++;
    else if (frente && atras) {
      const [naFrente, noFim] = [frente, atras].map(({ resto }) => produtos.cabe(resto));
      if (naFrente && !noFim && !linha.fim.aposDecimal) votos.frente++;
      if (noFim && !naFrente) votos.atras++;
    }
  }
  if (votos.frente === votos.atras) return undefined;
  return votos.frente > votos.atras ? 'frente' : 'atras';
}

/** "… C/ 10 CAPS 10" or "… R$ 6,34 - 10": the number is no part of the name, which has it already or ends before it. */
function foraDoNome({ quantidade, resto }: Leitura, inteira: string): boolean {
  const { unidades } = quantidade;
  return unidades !== undefined && (resto === inteira || new RegExp(`(?<!\\d)${unidades}(?!\\d)`).test(resto));
}

/** "4512 gaze": so many, or the shop's own code. */
function ehCodigoOuPedido(linha: LinhaAberta): boolean {
  return /^\d{4}/.test(linha.inteira) && !pedeComUnidade(linha);
}

function decide(linha: LinhaAberta, lado: Lado | undefined, produtos: ConheceProdutos): ItemEscrito {
  const { codigo, inteira, frente, atras } = linha;
  const com = (leitura: Leitura | undefined): ItemEscrito =>
    leitura ? { codigo, nome: leitura.resto, ...leitura.quantidade } : { codigo, nome: inteira };
  const daFrente = () =>
    ehCodigoOuPedido(linha)
      ? { codigo, nome: frente!.resto, escrita: String(frente!.quantidade.unidades) }
      : com(frente);
  if (frente && atras) {
    const [naFrente, noFim] = [frente, atras].map(({ resto }) => produtos.cabe(resto));
    const [primeira, ultima] = [frente, atras].map(({ quantidade }) => dita(quantidade));
    const entre = leFrente(atras.resto)?.resto ?? '';
    // "1 - … 48 un": the first line of a list, or one pack of 48. "4510 … 12": a code in front, or a size behind.
    const contada = linha.contada && (frente.quantidade.unidades ?? 3) < 3;
    const semNome = !naFrente && !noFim && lado !== 'frente' && (codigo !== '' || produtos.cabe(entre));
    // "899 … 6,34 12" has a code and a price, "10 … 0,5 30" a dose and its pack.
    const aposDecimal = linha.fim.aposDecimal && lado !== 'frente' && !pedeComUnidade(linha);
    if (contada || semNome || aposDecimal) {
      const quantidade = primeira === ultima ? frente.quantidade : { escrita: `${primeira} ou ${ultima}` };
      return { codigo, nome: produtos.cabe(entre) ? entre : frente.resto, ...quantidade };
    }
    if (naFrente !== noFim) return naFrente ? daFrente() : com(atras);
    // A name hardly begins with a number.
    return lado === 'atras' && !/^\d+\s/.test(atras.resto) ? com(atras) : daFrente();
  }
  if (frente) return daFrente();
  if (!atras) return com(undefined);
  if (codigo || lado === 'atras' || foraDoNome(atras, inteira) || !produtos.cabe(inteira)) return com(atras);
  // "Dipirona 500mg 10" may be a pack of 10, or 10 packs.
  return { codigo, nome: inteira, escrita: atras.quantidade.escrita ?? String(atras.quantidade.unidades) };
}
