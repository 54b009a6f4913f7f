/*
 * Ties each reason for a failure with a file to the Portuguese sentence that becomes its message.
 */
import { FalhaExplicada } from '../lib/zumel/falha-explicada';

/**
 * The keys are the permitted reasons: `motivo` takes its type from them, so each reason has a
 * text.
 */
const TEXTOS = {
  planilhaIlegivel: 'Não conseguimos ler essa planilha. Salve-a de novo em Excel ou CSV e tente outra vez.',
  planilhaComSenha: 'Essa planilha tem senha. Salve-a sem senha e tente outra vez.',
  semAplicativo: 'Não encontramos um aplicativo que abra esse arquivo neste aparelho.',
  janelaBloqueada: 'O navegador bloqueou a janela do arquivo. Permita janelas deste site e tente outra vez.',
  semCopia: 'Não existe uma cópia do banco de dados neste aparelho.',
  boletoInvalido: 'O boleto veio com números que não conferem. Peça outro ao financeiro.',
} as const;

/** Something that could not be done with a file, and why. */
export class FalhaArquivo extends FalhaExplicada {
  /**
   * Kept beside the message, so that a caller can compare 'semCopia' instead of a sentence.
   */
  constructor(readonly motivo: keyof typeof TEXTOS) {
    super(TEXTOS[motivo]);
  }
}
