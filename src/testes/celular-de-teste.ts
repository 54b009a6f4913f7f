import type { Provider } from '@angular/core';
import { ArquivosDoApp } from '../app/public/arquivos/arquivos-do-app';
import { html, type TextoHtml } from '../app/public/lib/zumel/html';
import { MessageService, type Pergunta } from '../app/public/lib/zumel/message.service';

/** A phone whose files and dialogs a test can look at. The seller taps the first button that the test names. */
export class CelularDeTeste extends ArquivosDoApp {
  readonly envio = 'WhatsApp';
  readonly temDownloads = true;
  readonly guardados: File[] = [];
  /** What was done with the files, as in "abre x.pdf". */
  readonly feito: string[] = [];
  readonly avisos: string[] = [];
  toques: string[] = [];
  /** What the seller types into dialogs. */
  valores: Record<string, string> = {};
  falhas: string[] = [];
  /** The seller closes the sheet in which he would choose who gets a file. */
  desiste = false;

  readonly provedores: Provider[] = [
    { provide: ArquivosDoApp, useValue: this },
    {
      provide: MessageService,
      useValue: {
        pergunta: async ({ texto, botoes }: Pergunta) => {
          this.avisos.push(html`${texto}`.texto);
          const textos = botoes.map((botao) => (typeof botao === 'string' ? botao : botao.text));
          return { botao: textos.find((botao) => this.toques.includes(botao)) ?? textos[0], valores: this.valores };
        },
        alertaComRetorno: async (_: string, texto: string, legenda: string) => {
          this.avisos.push(html`${texto}`.texto);
          return this.toques.includes(legenda);
        },
        alertaComOk: async (_: string, texto: string) => void this.avisos.push(html`${texto}`.texto),
        alertaComOkGif: async (_: string, texto: string) => void this.avisos.push(html`${texto}`.texto),
        sucssesLoading: async (texto: string) => void this.avisos.push(texto),
        aviso: async (texto: TextoHtml) => void this.avisos.push(texto.texto),
        usaToast: async (texto: string) => void this.avisos.push(texto),
        errorLoading: async (texto: string) => void this.avisos.push(texto),
      },
    },
  ];

  async guarda(arquivo: File): Promise<void> {
    this.guardados.push(arquivo);
  }

  abre = async (nome: string) => void (await this.faz('abre', nome));
  envia = (nome: string) => this.faz('envia', nome);
  compartilha = (arquivos: readonly File[], mensagem: string) =>
    this.faz('compartilha', `${arquivos.map(({ name }) => name).join()}: ${mensagem}`);
  copiaParaDownloads = async (nome: string) => void (await this.faz('copia', nome));

  private async faz(acao: string, nome: string): Promise<boolean> {
    if (this.falhas.includes(acao)) throw new Error(`${acao} falhou`);
    this.feito.push(`${acao} ${nome}`);
    return !this.desiste;
  }
}
