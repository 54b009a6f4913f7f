/*
 * Keeps pictures through `ConnectorExternoProvider`, under a path of the seller's key, the folder
 * and the file name. The calls that ask something, in `nomes` and `existe`, leave their answer in
 * `connector.resultado` instead of returning it. It has to be read straight after the await,
 * before another call can use the same field.
 */
import { inject } from '@angular/core';
import { ExternoUtil } from '../conta/externo.util';
import { ConnectorExternoProvider, type PastaListada } from '../providers/connector-externo.provider';
import { base64De } from './base64';
import { ImagensGuardadas } from './imagens-guardadas';

/** The local back end keeps the files. */
export class ImagensGuardadasNavegador extends ImagensGuardadas {
  private readonly connector = inject(ConnectorExternoProvider);
  private readonly externoUtil = inject(ExternoUtil);

  async criaPasta(pasta: string): Promise<void> {
    await this.connector.gerenciarPastas(`${this.chaveDoVendedor}/${pasta}`, 'criarPasta');
  }

  async nomes(pasta: string): Promise<string[]> {
    // Only the listing wants the prefix "arquivos_"; the other calls take the bare key.
    const caminho = `arquivos_${this.chaveDoVendedor}/${pasta}`;
    await this.connector.getListArquivos(this.externoUtil.endpointServidor, 'getListDir', caminho);
    const { arquivos } = this.connector.resultado as PastaListada;
    return arquivos.filter(({ nome }) => nome.endsWith('.png')).map(({ nome }) => nome.slice(0, -4));
  }

  async existe(pasta: string, nome: string): Promise<boolean> {
    await this.connector.checkFile(`${this.chaveDoVendedor}/${pasta}/${this.arquivo(nome)}`);
    return Boolean(this.connector.resultado);
  }

  async guarda(pasta: string, nome: string, imagem: Blob): Promise<void> {
    // The whole picture goes as one base64 string, not in parts as on the phone.
    const conteudo = await base64De(imagem);
    await this.connector.arquivoGeral(pasta, this.arquivo(nome), conteudo, 'base64', this.chaveDoVendedor);
  }

  async apaga(pasta: string, nome: string): Promise<void> {
    // The same action deletes a single file here and a whole folder in `apagaPasta`; the path
    // alone makes the difference.
    await this.connector.gerenciarPastas(`${this.chaveDoVendedor}/${pasta}/${this.arquivo(nome)}`, 'deletarPasta');
  }

  async endereco(pasta: string, nome: string): Promise<string> {
    return this.connector.getUrlImg(this.chaveDoVendedor, pasta, this.arquivo(nome));
  }

  async apagaPasta(pasta: string): Promise<void> {
    await this.connector.gerenciarPastas(`${this.chaveDoVendedor}/${pasta}`, 'deletarPasta');
  }
}
