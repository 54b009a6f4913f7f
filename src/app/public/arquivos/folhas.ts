import * as pdfkit from 'pdfkit';
import Helvetica from 'pdfkit/standard-fonts/Helvetica';
import HelveticaBold from 'pdfkit/standard-fonts/HelveticaBold';
import { soma } from '../util/soma';
import { numeroDaPagina } from './documento';

/** The package's types know the class alone. */
const { PDFDocument, registerStdFonts } = pdfkit as unknown as {
  PDFDocument: new (opcoes: PDFKit.PDFDocumentOptions) => PDFKit.PDFDocument;
  registerStdFonts: (...fontes: unknown[]) => void;
};
registerStdFonts(Helvetica, HelveticaBold);

/** In points, as all measures here. */
const A4 = [595.28, 841.89] as const;
const MARGEM = 32;
/** With the number of the page. */
const RODAPE = 40;
/** Of the size of the letters. */
const ALTURA_DA_LINHA = 1.17;
const LINHA_DE_BASE = 0.93;
/** Every PDF reader has these fonts, with the letters of western Europe; they take no room in the file. */
const SEM_LETRA = /[^\n -~\u00a0-ÿ€‚ƒ„…†‡ˆ‰Š‹ŒŽ‘’“”•–—˜™š›œžŸ]/gu;

export interface Estilo {
  corpo: number;
  cor: string;
  fonte: 'Helvetica' | 'Helvetica-Bold';
}

export interface Trecho {
  texto: string;
  estilo: Estilo;
}

export interface Celula {
  trechos: readonly Trecho[];
  /** From the margin; without it the text has the whole line. */
  x?: number;
  largura?: number;
  aDireita?: boolean;
  /** Never broken, however wide it is. */
  inteira?: boolean;
}

interface Moldura {
  antes?: number;
  depois?: number;
  /** Colour behind the texts. */
  fundo?: string;
  /** Colour of a thin line above them. */
  fio?: string;
}

/** Texts beside each other, which always stand on one page. */
export interface Peca {
  altura: number;
  desenha: (y: number) => void;
}

const DO_RODAPE: Estilo = { corpo: 8, cor: '#1b2430', fonte: 'Helvetica' };

/** The pages of a PDF. What stands on each is settled first, and drawn at the end one page after the other. */
export class Folhas {
  readonly largura: number;
  private readonly fim: number;
  private readonly pdf: PDFKit.PDFDocument;
  private readonly pedacos: BlobPart[] = [];
  private readonly paginas: [peca: Peca, y: number][][] = [];
  private y = Infinity;
  private readonly letras = { Helvetica: new Map<string, number>(), 'Helvetica-Bold': new Map<string, number>() };

  constructor(titulo: string, deitadas: boolean) {
    const [largura, altura] = deitadas ? [A4[1], A4[0]] : A4;
    this.largura = largura - 2 * MARGEM;
    this.fim = altura - RODAPE;
    this.pdf = new PDFDocument({ size: [largura, altura], margin: 0, autoFirstPage: false, info: { Title: titulo } });
    this.pdf.on('data', (pedaco: BlobPart) => this.pedacos.push(pedaco));
  }

  /** All of them on one page: the next one, under its heads, where this one has no room. */
  poe(pecas: readonly Peca[], cabecas: readonly Peca[] = []): void {
    if (this.y + soma(pecas, ({ altura }) => altura) > this.fim) {
      this.paginas.push([]);
      this.y = MARGEM;
      pecas = [...cabecas, ...pecas];
    }
    for (const peca of pecas) {
      this.paginas.at(-1)!.push([peca, this.y]);
      this.y += peca.altura;
    }
  }

  pula(altura: number): void {
    this.y += altura;
  }

  peca(celulas: readonly Celula[], { antes = 0, depois = 0, fundo, fio }: Moldura = {}): Peca {
    const textos = celulas.map(({ trechos, x = 0, largura = this.largura, aDireita, inteira }) => {
      const linhas = this.linhasDe(trechos, inteira ? Infinity : largura);
      return { linhas, x: MARGEM + x, largura: aDireita && largura };
    });
    const altura = antes + Math.max(...textos.map(({ linhas }) => alturaDe(linhas))) + depois;
    return {
      altura,
      desenha: (y) => {
        if (fundo) this.pdf.rect(MARGEM, y, this.largura, altura).fill(fundo);
        if (fio) this.pdf.rect(MARGEM, y, this.largura, 0.5).fill(fio);
        for (const { linhas, x, largura } of textos) this.escreve(linhas, x, y + antes, largura);
      },
    };
  }

  /** `nome`: of the document, on each page but the first. */
  imprime(nome: string, avisa: (feito: number) => void = () => undefined): Promise<Blob> {
    const { length } = this.paginas;
    for (const [i, pecas] of this.paginas.entries()) {
      this.pdf.addPage();
      for (const [peca, y] of pecas) peca.desenha(y);
      const numero = { texto: numeroDaPagina(i + 1, length), estilo: DO_RODAPE };
      const rodape = i ? [{ texto: `${this.emUmaLinha(nome, numero)}     `, estilo: DO_RODAPE }, numero] : [numero];
      this.escreve([rodape], MARGEM + (this.largura - this.larguraDaLinha(rodape)) / 2, this.fim + 12);
      avisa((i + 1) / length);
    }
    return new Promise((pronto) => {
      this.pdf.on('end', () => pronto(new Blob(this.pedacos, { type: 'application/pdf' })));
      this.pdf.end();
    });
  }

  /** As much of a text as stands beside another one. */
  private emUmaLinha(texto: string, aoLado: Trecho): string {
    const { estilo } = aoLado;
    const livre = this.largura - this.larguraDaLinha([aoLado, { texto: '…     ', estilo }]);
    const [[inicio], ...resto] = this.linhasDe([{ texto, estilo }], livre);
    return resto.length ? `${inicio.texto.trim()}…` : inicio.texto;
  }

  /** At the right end of a width, where one is given. */
  private escreve(linhas: readonly Trecho[][], inicio: number, y: number, largura?: number | false): void {
    for (const linha of linhas) {
      const altura = alturaDe([linha]);
      let x = largura ? inicio + largura - this.larguraDaLinha(linha) : inicio;
      for (const { texto, estilo } of linha) {
        this.pdf.font(estilo.fonte).fontSize(estilo.corpo).fillColor(estilo.cor);
        const base = y + (altura / ALTURA_DA_LINHA) * LINHA_DE_BASE;
        this.pdf.text(texto, x, base, { lineBreak: false, baseline: 'alphabetic' });
        x += this.larguraDe(texto, estilo);
      }
      y += altura;
    }
  }

  /** A word that is wider than a line is cut. */
  private linhasDe(trechos: readonly Trecho[], largura: number): Trecho[][] {
    const linhas: Trecho[][] = [[]];
    let usada = 0;
    const quebra = () => {
      linhas.push([]);
      usada = 0;
    };
    const junta = (texto: string, estilo: Estilo) => {
      const ultimo = linhas.at(-1)!.at(-1);
      if (ultimo?.estilo === estilo) ultimo.texto += texto;
      else linhas.at(-1)!.push({ texto, estilo });
      usada += this.larguraDe(texto, estilo);
    };
    for (const { texto, estilo } of trechos) {
      for (const palavra of comLetras(texto).split(/(?<=[ \n])/)) {
        let resto = palavra.replace('\n', '');
        const ocupa = () => this.larguraDe(resto.replace(/ +$/, ''), estilo);
        if (usada && usada + ocupa() > largura) quebra();
        while (ocupa() > largura) {
          const cabem = this.quantasCabem(resto, estilo, largura);
          junta(resto.slice(0, cabem), estilo);
          resto = resto.slice(cabem);
          quebra();
        }
        if (resto) junta(resto, estilo);
        if (palavra.endsWith('\n')) quebra();
      }
    }
    return linhas;
  }

  private quantasCabem(texto: string, estilo: Estilo, largura: number): number {
    let cabem = 1;
    while (this.larguraDe(texto.slice(0, cabem + 1), estilo) <= largura) cabem++;
    return cabem;
  }

  private larguraDaLinha(linha: readonly Trecho[]): number {
    return soma(linha, ({ texto, estilo }) => this.larguraDe(texto, estilo));
  }

  private larguraDe(texto: string, { fonte, corpo }: Estilo): number {
    const letras = this.letras[fonte];
    let largura = 0;
    for (const letra of texto) {
      if (!letras.has(letra)) letras.set(letra, this.pdf.font(fonte).fontSize(1).widthOfString(letra));
      largura += letras.get(letra)!;
    }
    return largura * corpo;
  }
}

function alturaDe(linhas: readonly (readonly Trecho[])[]): number {
  const corpos = linhas.map((linha) => Math.max(0, ...linha.map(({ estilo }) => estilo.corpo)));
  return soma(corpos, (corpo) => corpo * ALTURA_DA_LINHA);
}

/** What the fonts lack, in its plain form. Emojis have none and are left out. */
function comLetras(texto: string): string {
  const semEnfeite = (letra: string) => {
    if (/\s/.test(letra)) return ' ';
    const simples = letra.normalize('NFKD').replace(/[^ -~]/g, '');
    return simples || (/[\p{So}\p{Emoji}\p{Emoji_Component}\p{C}]/u.test(letra) ? '' : '?');
  };
  return texto.normalize('NFC').replace(SEM_LETRA, semEnfeite);
}
