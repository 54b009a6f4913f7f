import { inject, Service } from '@angular/core';
import { PdfFileUtil } from '../../md-brivalo/documentos/pdf-file.util';
import type { TipoDeBanco } from '../providers/bancos-do-vendedor';
import { DatabaseUtil } from './database.util';

/** What support gets when a synchronisation has failed. */
@Service()
export class ErroSuporteUtil {
  private readonly pdfFileUtil = inject(PdfFileUtil);
  private readonly databaseUtil = inject(DatabaseUtil);

  /** A notice for the seller to pass on, and the database for support. Only the latter can fail. */
  async enviaErroSuporte(banco: TipoDeBanco, titulo: string, mensagem: string): Promise<void> {
    await this.pdfFileUtil
      .criarPdfNotificacao(titulo, mensagem)
      .catch((erro: unknown) => console.warn('O aviso não foi gerado', erro));
    await this.databaseUtil.enviaDatabase(banco, true);
  }
}
