import { inject } from '@angular/core';
import { nomeDeArquivo } from '../arquivos/nome-de-arquivo';
import { CargaInicialUtil } from '../util/carga-inicial.util';

/** Pictures in the folders of the chosen seller. Their names come without the ending ".png". */
export abstract class ImagensGuardadas {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);

  /** An existing folder is no failure. */
  abstract criaPasta(pasta: string): Promise<void>;
  abstract nomes(pasta: string): Promise<string[]>;
  abstract existe(pasta: string, nome: string): Promise<boolean>;
  /** Replaces a picture of the same name. One that breaks off halfway does not count as stored. */
  abstract guarda(pasta: string, nome: string, imagem: Blob): Promise<void>;
  /** For an image element; also when there is no such picture. */
  abstract endereco(pasta: string, nome: string): Promise<string>;
  abstract apagaPasta(pasta: string): Promise<void>;

  protected get chaveDoVendedor(): string {
    return this.cargaInicialUtil.chaveDoVendedor;
  }

  protected arquivo(nome: string): string {
    return nomeDeArquivo(nome, 'png');
  }
}
