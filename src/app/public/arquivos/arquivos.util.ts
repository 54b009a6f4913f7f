import { inject, Service } from '@angular/core';
import { FalhaServidor } from '../lib/zumel/api.service';
import { html, type TextoHtml } from '../lib/zumel/html';
import { JanelaService } from '../lib/zumel/janela.service';
import { LoaderService } from '../lib/zumel/loader.service';
import { MessageService } from '../lib/zumel/message.service';
import { mensagemDe } from '../util/mensagem-de';
import { soma } from '../util/soma';
import { ArquivosDoApp } from './arquivos-do-app';
import type { Documento } from './documento';
import { geraPdf } from './gera-pdf';
import { PdfEmCursoComponent } from './pdf-em-curso.component';

/** Drawn in about a second on a phone. */
const LINHAS_NUM_INSTANTE = 1500;

/** Made from what the server knows. */
const DOCUMENTOS = {
  nota: { artigo: 'a', pronome: 'Ela', feito: 'Nota gerada com sucesso!' },
  boleto: { artigo: 'o', pronome: 'Ele', feito: 'Boleto gerado com sucesso!' },
} as const;

type DocumentoDoServidor = keyof typeof DOCUMENTOS;

/** What follows when a file is made: the seller opens it or sends it on. */
@Service()
export class ArquivosUtil {
  private readonly arquivos = inject(ArquivosDoApp);
  private readonly messageService = inject(MessageService);
  private readonly loaderService = inject(LoaderService);
  private readonly janelaService = inject(JanelaService);

  /**
   * Takes the file while it is being made. Opens it at once where nothing else can be done with it. Answers whether the
   * seller has it now, or somebody else.
   */
  async ofereceArquivo(arquivo: File | Promise<File>, feito = 'Arquivo gerado com sucesso!'): Promise<boolean> {
    const { name: nome } = await this.loaderService.durante(async () => {
      const pronto = await arquivo;
      await this.arquivos.guarda(pronto);
      return pronto;
    });
    const { envio } = this.arquivos;
    if (!envio) {
      const aberto = await this.abre(nome);
      // A PDF shows; anything else only goes to the downloads.
      if (!nome.endsWith('.pdf')) await this.messageService.usaToast(feito, 'success');
      return aberto;
    }
    const { botao } = await this.messageService.pergunta({
      imagem: 'check',
      texto: html`${feito}<br /><br /><b>O que você deseja fazer?</b>`,
      botoes: ['Voltar', envio, { text: 'Abrir', cssClass: 'okButton' }],
    });
    if (botao === 'Abrir') return this.abre(nome);
    return botao === envio && this.compartilha(nome);
  }

  /** A list as PDF. Where that takes longer, the seller sees how far it is and can stop it. */
  async oferecePdf<L extends object>(documento: Documento<L>): Promise<boolean> {
    const linhas = soma(documento.blocos, (bloco) => bloco.linhas.length);
    if (linhas <= LINHAS_NUM_INSTANTE) return this.ofereceArquivo(geraPdf(documento));
    const pdf = await this.janelaService.abreJanela(
      PdfEmCursoComponent,
      { documento },
      { estilo: 'modalInternoCentro' },
    );
    return pdf ? this.ofereceArquivo(pdf) : false;
  }

  /** Asks before a document of the server's is made. */
  confirma(documento: DocumentoDoServidor, qual = ''): Promise<boolean> {
    const { artigo, pronome } = DOCUMENTOS[documento];
    const texto = html`<b>Deseja gerar ${artigo} ${documento} ${qual}?</b><br /><br />
      ${pronome} vem em PDF, para abrir ou enviar.`;
    return this.messageService.alertaComRetorno('metodoPagamento', texto, 'Sim', 'Não');
  }

  /** Never fails: what went wrong is told. */
  async ofereceDocumento(documento: DocumentoDoServidor, gera: () => Promise<File>): Promise<void> {
    const { artigo, feito } = DOCUMENTOS[documento];
    try {
      await this.ofereceArquivo(gera(), feito);
    } catch (erro) {
      console.error(documento, erro);
      // It isn't there yet, or no more.
      if (erro instanceof FalhaServidor && erro.status === 404 && erro.explicado) {
        return this.messageService.alertaComOk('atencao', html`${erro.message}`);
      }
      await this.messageService.alertaComOk(
        'error',
        html`Ops! Um erro foi encontrado ao montar ${artigo} ${documento}!<br /><br />Erro: <b>${mensagemDe(erro)}</b>`,
      );
    }
  }

  private async abre(nome: string): Promise<boolean> {
    const texto = html`Ops! Não conseguimos abrir o arquivo!`;
    try {
      await this.arquivos.abre(nome);
      return true;
    } catch (erro) {
      return this.errorCompartilhar(nome, texto, erro);
    }
  }

  private compartilha(nome: string): Promise<boolean> {
    const texto = html`Ops! Não conseguimos compartilhar com o WhatsApp!`;
    return this.arquivos.envia(nome).catch((erro: unknown) => this.errorCompartilhar(nome, texto, erro));
  }

  /** What cannot be opened or sent can still be kept. */
  private async errorCompartilhar(nome: string, falha: TextoHtml, erro: unknown): Promise<boolean> {
    console.error(nome, erro);
    if (!this.arquivos.temDownloads) {
      const causa = mensagemDe(erro);
      await this.messageService.alertaComOk('atencao', html`${falha}<br /><br />Erro: ${causa}`);
      return false;
    }
    const texto = html`<text>${falha}</text><br /><br />
      <b>Deseja salvar ${nome.endsWith('.pdf') ? 'o PDF' : 'a planilha'} no aparelho?</b>`;
    return (await this.messageService.alertaComRetorno('check', texto, 'Sim', 'Não')) && this.salvarLocal(nome);
  }

  private async salvarLocal(nome: string): Promise<boolean> {
    try {
      await this.arquivos.copiaParaDownloads(nome);
      await this.messageService.sucssesLoading('Salvo com sucesso!');
      return true;
    } catch (erro) {
      console.error(nome, erro);
      await this.messageService.alertaComOk(
        'atencao',
        html`Ops! Isso acontece!<br /><br /><b>Erro ao salvar no aparelho!</b>`,
      );
      return false;
    }
  }
}
