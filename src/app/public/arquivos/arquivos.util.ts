import { inject, Service } from '@angular/core';
import { html, type TextoHtml } from '../lib/zumel/html';
import { MessageService } from '../lib/zumel/message.service';
import { ArquivosDoApp } from './arquivos-do-app';

/** What follows when a file is made: the seller opens it or sends it on. */
@Service()
export class ArquivosUtil {
  private readonly arquivos = inject(ArquivosDoApp);
  private readonly messageService = inject(MessageService);

  /** Opens it at once where nothing else can be done with it. */
  async ofereceArquivo(arquivo: File, feito = 'Arquivo gerado com sucesso!'): Promise<void> {
    await this.arquivos.guarda(arquivo);
    const { envio } = this.arquivos;
    if (!envio) return this.abre(arquivo.name);
    const { botao } = await this.messageService.pergunta({
      imagem: 'check',
      texto: html`${feito}<br /><br /><b>O que você deseja fazer?</b>`,
      botoes: ['Voltar', envio, { text: 'Download', cssClass: 'okButton' }],
    });
    if (botao === 'Download') await this.abre(arquivo.name);
    if (botao === envio) await this.compartilha(arquivo.name);
  }

  private abre(nome: string): Promise<void> {
    const texto = html`Ops! Não conseguimos abrir o arquivo!`;
    return this.arquivos.abre(nome).catch((erro: unknown) => this.errorCompartilhar(nome, texto, erro));
  }

  private compartilha(nome: string): Promise<void> {
    const texto = html`Ops! Não conseguimos compartilhar com o Whatsapp!`;
    return this.arquivos.envia(nome).catch((erro: unknown) => this.errorCompartilhar(nome, texto, erro));
  }

  /** What cannot be opened or sent can still be kept. */
  private async errorCompartilhar(nome: string, falha: TextoHtml, erro: unknown): Promise<void> {
    console.error(nome, erro);
    if (!this.arquivos.temDownloads) {
      const causa = erro instanceof Error ? erro.message : String(erro);
      return this.messageService.alertaComOk('atencao', html`${falha}<br /><br />Erro: ${causa}`);
    }
    const { botao } = await this.messageService.pergunta({
      imagem: 'check',
      texto: html`<text>${falha}</text><br /><br />
        <b>Deseja salvar ${nome.endsWith('.pdf') ? 'o pdf' : 'a planilha'} no aparelho?</b>`,
      botoes: ['NÃO', { text: 'SIM', cssClass: 'salvarEnviarButton' }],
    });
    if (botao === 'SIM') await this.salvarLocal(nome);
  }

  private async salvarLocal(nome: string): Promise<void> {
    try {
      await this.arquivos.copiaParaDownloads(nome);
      await this.messageService.sucssesLoading('Salvo com sucesso!');
    } catch (erro) {
      console.error(nome, erro);
      await this.messageService.alertaComOk(
        'atencao',
        html`Ops! Isso acontece!<br /><br /><b>Erro ao salvar no aparelho!</b>`,
      );
    }
  }
}
