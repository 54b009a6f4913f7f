import { inject, Service } from '@angular/core';
import { ImagemProdutoComponent } from '../../public/aparelho/imagem-produto/imagem-produto.component';
import { ArquivosDoApp } from '../../public/arquivos/arquivos-do-app';
import { nomeDeArquivo } from '../../public/arquivos/nome-de-arquivo';
import { html } from '../../public/lib/zumel/html';
import { JanelaService } from '../../public/lib/zumel/janela.service';
import { MessageService } from '../../public/lib/zumel/message.service';
import { mensagemDe } from '../../public/util/mensagem-de';

const EXTENSOES: Readonly<Record<string, string>> = {
  'image/jpeg': '.jpg',
  'image/png': '.png',
  'image/gif': '.gif',
  'video/mp4': '.mp4',
  'application/pdf': '.pdf',
  'text/plain': '.txt',
};

/** Other types have none. */
function getExtensionFromMime(tipo: string): string | null {
  return EXTENSOES[tipo] ?? null;
}

const DE_ESCRITORIO: Readonly<Record<string, string>> = {
  'application/msword': 'doc',
  'application/vnd.ms-excel': 'xls',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document': 'docx',
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet': 'xlsx',
  'application/vnd.openxmlformats-officedocument.presentationml.presentation': 'pptx',
};

/** What a file is called by, and under which a program for it is found. Of a type that nobody knows, its last word. */
export function extensaoDe(tipo: string): string {
  return getExtensionFromMime(tipo)?.slice(1) ?? DE_ESCRITORIO[tipo] ?? (tipo.split(/\W/).at(-1) || 'dat');
}

/** Shows a file of a visit: pictures inside the app, everything else in the program made for it. */
@Service()
export class AbreArquivo {
  private readonly arquivos = inject(ArquivosDoApp);
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);

  async abre({ nome, blob, url }: { nome: string; blob: Blob; url: string }): Promise<void> {
    try {
      if (blob.type.startsWith('image/')) {
        await this.janelaService.mostraJanela(ImagemProdutoComponent, { urlBlob: url });
        return;
      }
      const arquivo = new File([blob], nomeDeArquivo(nome, extensaoDe(blob.type)), { type: blob.type });
      await this.arquivos.guarda(arquivo);
      await this.arquivos.abre(arquivo.name);
    } catch (erro) {
      const texto = html`Não foi possível abrir o arquivo. Erro: ${mensagemDe(erro)}`;
      await this.messageService.alertaComOkGif('error', texto);
    }
  }
}
