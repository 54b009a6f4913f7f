import { Service } from '@angular/core';
import type { WorkBook } from '@e965/xlsx';
import { lePlanilha, type PlanilhaLida } from './le-planilha';

@Service()
export class XlsXlsxCsvImportService {
  importDataFromExcelCsv(arquivo: File): Promise<PlanilhaLida> {
    return lePlanilha(arquivo);
  }

  /** For integrations: the app itself does not call this. The workbook as the bytes of an Excel file. */
  async exportBlobMobile(planilha: WorkBook): Promise<ArrayBuffer> {
    const { write } = await import('@e965/xlsx');
    return write(planilha, { type: 'array', compression: true }) as ArrayBuffer;
  }
}
