/*
 * Hands over a failed synchronisation in two steps: a PDF notice offered on the device, then the
 * upload of the database concerned. The order and the separate error handling matter, as the
 * notice must neither depend on the upload nor prevent it.
 */
import { inject, Service } from '@angular/core';
import { ArquivosUtil } from '../arquivos/arquivos.util';
import { dadosDoPdf, montaPdf, tituloDoPdf } from '../arquivos/monta-pdf';
import { CargaInicialUtil } from '../conta/carga-inicial.util';
import { VERSAO } from '../perfil';
import type { TipoDeBanco } from '../providers/bancos-do-vendedor';
import { Relogio } from '../relogio';
import { DatabaseUtil } from './database.util';

/** What support gets when a synchronisation has failed. */
@Service()
export class ErroSuporteUtil {
  private readonly arquivosUtil = inject(ArquivosUtil);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly relogio = inject(Relogio);
  private readonly databaseUtil = inject(DatabaseUtil);

  /** A notice for the seller to pass on, and the database for support. Only the latter can fail. */
  async enviaErroSuporte(banco: TipoDeBanco, titulo: string, mensagem: string): Promise<void> {
    // Caught here, so that a full device, for example, does not keep the database from support.
    await this.criarPdfNotificacao(titulo, mensagem).catch((erro: unknown) =>
      console.warn('O aviso não foi gerado', erro),
    );
    // True files the upload under "erro" instead of "copia". A rejection goes on to the caller,
    // and CorridaDaSync then keeps its message, which leaves the sending open for another attempt.
    await this.databaseUtil.enviaDatabase(banco, true);
  }

  private async criarPdfNotificacao(titulo: string, mensagem: string): Promise<void> {
    const { vendedorEscolhido, identificadorConta } = this.cargaInicialUtil.dadosGerais;
    const conteudo = [
      tituloDoPdf(titulo),
      dadosDoPdf([
        ['Conta', identificadorConta],
        ['Vendedor', `${vendedorEscolhido.vendedorId} - ${vendedorEscolhido.vendedorNome}`],
        ['Data', this.relogio.agora().toLocaleString('pt-BR')],
        ['Versão', VERSAO],
      ]),
      mensagem,
    ];
    await this.arquivosUtil.ofereceArquivo(montaPdf(titulo, { content: conteudo }));
  }
}
