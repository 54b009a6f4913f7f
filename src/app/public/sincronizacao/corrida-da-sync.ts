import { inject, Injectable, signal, type WritableSignal } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';
import { TelaAcesa } from '../aparelho/tela-acesa';
import { CargaInicialUtil } from '../conta/carga-inicial.util';
import { ConexaoUtil } from '../conta/conexao.util';
import { DireitosDoLogin } from '../conta/direitos-do-login';
import { LoginUtil } from '../conta/login.util';
import { html, type TextoHtml } from '../lib/zumel/html';
import { MessageService } from '../lib/zumel/message.service';
import { toque } from '../lib/zumel/toque';
import type { TipoDeBanco } from '../providers/bancos-do-vendedor';
import { ErroSuporteUtil } from '../suporte/erro-suporte.util';

export interface ProgressoDaSync {
  tabela: string;
  /** Tables that are done, and all of this run. */
  feitas: number;
  total: number;
  pagina: number;
  paginas: number;
  inserindo: boolean;
}

export interface OpcoesDaSync {
  progresso?: WritableSignal<ProgressoDaSync | undefined>;
  /** Cancels the run: the table under way keeps its former rows. */
  sinal?: AbortSignal;
}

/** `encerrada`: the seller is not logged in any more, and the login screen may be open. */
export type FimDaSync = 'feita' | 'cancelada' | 'encerrada' | { erro: unknown };

/** The runs of a page that synchronises. Each such page has its own. */
@Injectable()
export class CorridaDaSync {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly conexaoUtil = inject(ConexaoUtil);
  private readonly direitosDoLogin = inject(DireitosDoLogin);
  private readonly erroSuporteUtil = inject(ErroSuporteUtil);
  private readonly loginUtil = inject(LoginUtil);
  private readonly menu = inject(MenuController);
  private readonly messageService = inject(MessageService);
  private readonly telaAcesa = inject(TelaAcesa);

  readonly progresso = signal<ProgressoDaSync | undefined>(undefined);
  /** Of the last run; empty once support has it. */
  readonly mensagemDeErro = signal('');
  private banco: TipoDeBanco = 'brivalo';
  private cancelamento?: AbortController;
  private fim = new AbortController();

  /** Nothing can be fetched without the gateway's address and a fresh token. `impossivel`: home opens. */
  async verificaConexao(): Promise<'pronta' | 'semConexao' | 'impossivel'> {
    const { dadosGerais } = this.cargaInicialUtil;
    const falta = !dadosGerais.enderecoIpCliente
      ? 'Endereço IP para conexão não foi encontrado. Não é possível sincronizar.'
      : !dadosGerais.tokenToVtx && 'Token Vtx não encontrado. Não é possível sincronizar.';
    if (falta) {
      await this.messageService.alertaComOk('error', falta, '/home');
      return 'impossivel';
    }
    await this.conexaoUtil.refreshTokenVtx(dadosGerais).catch((erro: unknown) => console.warn(erro));
    if (!this.conexaoUtil.retornoToken) return 'semConexao';
    // The data are those of all sellers of the login, whom the server may have changed.
    return (await this.direitosDoLogin.atualiza()) ? 'pronta' : 'impossivel';
  }

  get emCurso(): boolean {
    return this.cancelamento !== undefined;
  }

  /** One run at a time, without a way out but to cancel it. */
  async corre(passos: (opcoes: Required<OpcoesDaSync>) => Promise<void>): Promise<FimDaSync> {
    const { signal: sinal } = (this.cancelamento = new AbortController());
    this.fim = new AbortController();
    this.progresso.set(undefined);
    await this.menu.enable(false);
    const fim = await this.telaAcesa
      .durante(() => passos({ progresso: this.progresso, sinal }))
      .then(
        (): FimDaSync => 'feita',
        (erro: unknown): FimDaSync => (sinal.aborted ? 'cancelada' : { erro }),
      );
    // Free again before any dialog shows: the seller may tap as soon as it closes.
    this.cancelamento = undefined;
    this.fim.abort();
    // A session that ends takes its token at once, and the seller a moment later.
    if (!this.loginUtil.token) return 'encerrada';
    await this.menu.enable(true);
    return fim;
  }

  async touchCancelarMigracaoPeloVendedor(): Promise<void> {
    const texto = html`Você deseja cancelar a sincronização?<br /><br />
      <b>O que ainda não chegou fica como estava.</b><br /><br />
      Para ter todos os dados de hoje, sincronize de novo.`;
    const botoes = ['Não', { text: 'Sim', cssClass: 'okButton' }];
    const { botao } = await this.messageService.pergunta({ imagem: 'atencao', texto, botoes, ate: this.fim.signal });
    if (botao === 'Sim') this.cancela();
  }

  cancela(): void {
    this.cancelamento?.abort();
  }

  /** Asked by the router. */
  podeSair(): boolean {
    return !this.emCurso || !this.loginUtil.usuarioLogado();
  }

  async avisaFalha(banco: TipoDeBanco, mensagem: string, guardado: TextoHtml | '' = ''): Promise<void> {
    this.banco = banco;
    this.mensagemDeErro.set(mensagem);
    const texto = html`Ops! A sincronização parou.${guardado}<br /><br />${mensagem}`;
    const botoes = ['Enviar erro', { text: 'Ok', cssClass: 'okButton' }];
    const { botao } = await this.messageService.pergunta({ imagem: 'error', texto, botoes });
    if (botao === 'Enviar erro') await this.touchEnviarErroSuporte();
  }

  readonly touchEnviarErroSuporte = toque('enviar o erro ao suporte!', async () => {
    await this.erroSuporteUtil.enviaErroSuporte(this.banco, 'A sincronização parou', this.mensagemDeErro());
    this.mensagemDeErro.set('');
  });
}
