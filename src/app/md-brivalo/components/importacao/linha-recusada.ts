import type { CelulaLida } from '../../../public/arquivos/le-planilha';
import type { Coluna } from './coluna';
import { ehNao, texto, vazia } from './quantidade-escrita';
import { cheias } from './titulos-da-folha';

/** A column with marks that say whether a row is wanted. */
export interface ColunaDeMarcas {
  i: number;
  /** The mark takes the row back. */
  recusa: boolean;
  /** Without a mark nothing is wanted. */
  soMarcadas: boolean;
}

const DITA = '(?<!n[ãa]o )(?:cancelad|exclu[ií]d|recusad|reprovad|rejeitad)[oa]s?';
/** "Cancelado pelo comprador", "Gaze (cancelada)", "não pedir" or, out of a chat, "~12 gaze~" and "❌ gaze". */
const RECUSADA = new RegExp(
  `^\\W*(?:(?:item|produto|pedido) )?${DITA}(?!\\p{L})|(?<!\\p{L})${DITA}\\W*$|` +
    '^(?:cancelar?|canc\\.?|excluir|n[ãa]o (?:vai )?(?:pedir|pediu|comprar?|quer\\p{L}*|precisa\\p{L}*|mandar?|enviar?|incluir))\\W*$|' +
    '^\\W*~[^~]+~\\W*$|[❌✖✗✘🚫⛔]',
  'iu',
);

function ehRecusa(escrito: string): boolean {
  return RECUSADA.test(escrito);
}

/** Of a list to tick off, what is left without a mark while others have one. */
export function recusadasDoTexto(linhas: readonly string[]): readonly string[] {
  const haMarcadas = linhas.some((linha) => /^\s*(?:[[(]\s?x\s?[\])]|[☑☒✅])/iu.test(linha));
  return linhas.filter((linha) => ehRecusa(linha) || (haMarcadas && /^\s*(?:[[(]\s*[\])]|☐)/u.test(linha)));
}

export function colunasDeMarcas(colunas: readonly Coluna[], temTitulos: boolean): ColunaDeMarcas[] {
  return colunas.flatMap(({ i, titulo, marcas, emPalavras }) => {
    const recusa = titulo?.papel === 'recusa';
    // "Pedir" may stand above marks or above quantities.
    const pedir = titulo?.papel === 'quantidade' && marcas >= 0.5;
    if (!recusa && !pedir && titulo?.papel !== 'aceite' && (temTitulos || marcas < 0.5)) return [];
    return [{ i, recusa, soMarcadas: pedir && emPalavras > 0 }];
  });
}

/** The customer has named the product, and does not want it. */
export function foiRecusada(linha: readonly CelulaLida[], marcas: readonly ColunaDeMarcas[]): boolean {
  return (
    linha.some((celula) => ehRecusa(texto(celula))) ||
    marcas.some(({ i, recusa, soMarcadas }) => {
      const marca = texto(linha[i]);
      if (!marca) return soMarcadas && cheias(linha).length > 1;
      return recusa ? !vazia(marca) : ehNao(marca);
    })
  );
}
