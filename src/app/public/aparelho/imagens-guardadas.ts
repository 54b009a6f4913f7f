import { inject } from '@angular/core';
import { nomeDeArquivo } from '../arquivos/nome-de-arquivo';
import { CargaInicialUtil } from '../conta/carga-inicial.util';

/** In the place of a picture that is not there. */
export const SEM_IMAGEM = 'assets/imgs/semImagem.svg';

/** Pictures in the folders of the chosen seller. Their names come without the ending ".png". */
export abstract class ImagensGuardadas {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);

  /** An existing folder is no failure. */
  abstract criaPasta(pasta: string): Promise<void>;
  abstract nomes(pasta: string): Promise<string[]>;
  abstract existe(pasta: string, nome: string): Promise<boolean>;
  /** Replaces a picture of the same name. One that breaks off halfway does not count as stored. */
  abstract guarda(pasta: string, nome: string, imagem: Blob): Promise<void>;
  abstract apaga(pasta: string, nome: string): Promise<void>;
  /** For an image element; also when there is no such picture. */
  abstract endereco(pasta: string, nome: string): Promise<string>;
  /** A missing folder is no failure. */
  abstract apagaPasta(pasta: string): Promise<void>;
  /** All folders of a seller, such as "57_12". In a browser they stay with his databases. */
  async apagaPastasDe(_vendedor: string): Promise<void> {
    // Nothing of his is on this device.
  }

  /** The pictures of a product or a refuelling: the one of that very name, then those with "-1", "-2" and so on. */
  async enderecosDe(pasta: string, nomeBase: string): Promise<string[]> {
    const nomes = await this.nomesDe(pasta, nomeBase);
    return Promise.all(nomes.map((nome) => this.endereco(pasta, nome)));
  }

  /** The same ones. */
  async apagaTodas(pasta: string, nomeBase: string): Promise<void> {
    for (const nome of await this.nomesDe(pasta, nomeBase)) await this.apaga(pasta, nome);
  }

  private async nomesDe(pasta: string, nomeBase: string): Promise<string[]> {
    const nomes = (await this.existe(pasta, nomeBase)) ? [nomeBase] : [];
    for (let i = 1; await this.existe(pasta, `${nomeBase}-${i}`); i++) nomes.push(`${nomeBase}-${i}`);
    return nomes;
  }

  protected get chaveDoVendedor(): string {
    return this.cargaInicialUtil.chaveDoVendedor;
  }

  protected arquivo(nome: string): string {
    return nomeDeArquivo(nome, 'png');
  }
}
