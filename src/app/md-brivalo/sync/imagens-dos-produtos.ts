import { Service } from '@angular/core';
import type { OpcoesDaBaixa } from './baixa-tabelas';

@Service()
export class ImagensDosProdutos {
  async baixa(opcoes: OpcoesDaBaixa): Promise<void> {
    await Promise.resolve(opcoes);
  }
}
