import { inject, Service, signal } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { ApiService } from '../lib/zumel/api.service';
import { FalhaExplicada } from '../lib/zumel/falha-explicada';
import { MessageService } from '../lib/zumel/message.service';
import { BancosDoVendedor } from '../providers/bancos-do-vendedor';
import { bancosLivres } from '../providers/bancos-em-uso';
import { ConnectorExternoProvider } from '../providers/connector-externo.provider';
import { DatabaseUtil } from '../suporte/database.util';
import { AtualizaAppUtil } from './atualiza-app.util';
import { CargaInicialUtil, type DadosGerais, type VendedorDoLogin } from './carga-inicial.util';
import { ExternoUtil } from './externo.util';
import { LoginsSalvos, type UsuarioLogado } from './logins-salvos';
import { TrabalhoAberto } from './trabalho-aberto';
import { TrabalhoDeixado } from './trabalho-deixado';
import { ValidaFlagsUtil } from './valida-flags.util';

class SemVendedor extends FalhaExplicada {}

/** From the login to the open databases of a seller, and back. */
@Service()
export class LoginUtil {
  private readonly api = inject(ApiService);
  private readonly connector = inject(ConnectorExternoProvider);
  private readonly bancosDoVendedor = inject(BancosDoVendedor);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly externoUtil = inject(ExternoUtil);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly atualizaAppUtil = inject(AtualizaAppUtil);
  private readonly databaseUtil = inject(DatabaseUtil);
  private readonly messageService = inject(MessageService);
  private readonly menu = inject(MenuController);
  private readonly nav = inject(NavController);
  private readonly loginsSalvos = inject(LoginsSalvos);
  private readonly trabalhoAberto = inject(TrabalhoAberto);
  private readonly trabalhoDeixado = inject(TrabalhoDeixado);

  readonly usuarioLogado = signal<UsuarioLogado | null>(null);
  token = '';
  /** Ends when the databases of the last seller chosen are open. */
  troca: Promise<void> = Promise.resolve();

  /** Opens a session. The sellers that it may work as stand in the login data afterwards. */
  async entra(identificadorConta: string, login: string, senha: string): Promise<UsuarioLogado> {
    const { flags, ...appConfig } = await this.validaFlagsUtil.buscaConfiguracao(identificadorConta);
    const url = `${this.externoUtil.ipZeltTecnologia}api/usuarioConta/login`;
    const corpo = { identificadorConta: appConfig.identificadorConta, login, senha };
    // What is on its way goes under the former login.
    await bancosLivres();
    this.token = (await this.api.post<{ token: string }>(url, corpo, { exige: 'token', semLoader: true })).token;
    const dadosGerais = await this.cargaInicialUtil.dadosEmpresa(null);
    if (!dadosGerais.usuarioVendedores.length) {
      this.token = '';
      throw new SemVendedor('Seu login ainda não tem um vendedor. Fale com a distribuidora.');
    }
    await this.validaFlagsUtil.guarda(appConfig.identificadorConta, flags);
    return { login, token: this.token, appConfig, dadosGerais };
  }

  /** Makes a seller code of the login the one that the app works as; also the change to another one. */
  async escolheVendedor(usuario: UsuarioLogado, vendedorEscolhido: VendedorDoLogin): Promise<void> {
    const escolhido = { ...usuario, dadosGerais: { ...usuario.dadosGerais, vendedorEscolhido } };
    await this.naVez(async () => {
      await this.loginsSalvos.guarda(escolhido);
      await this.abre(escolhido);
    });
  }

  /** What the server knows of him now, unless another seller was chosen meanwhile. */
  async renova(usuario: UsuarioLogado, dadosGerais: DadosGerais): Promise<void> {
    await this.naVez(async () => {
      if (this.usuarioLogado() !== usuario || !this.token) return;
      const atual = { ...usuario, dadosGerais };
      this.cargaInicialUtil.dadosGerais = dadosGerais;
      this.usuarioLogado.set(atual);
      await this.loginsSalvos.guarda(atual);
    });
  }

  /** Takes up the stored login. False when nobody is logged in. */
  async buscaUsuarioLogado(): Promise<boolean> {
    const usuario = await this.loginsSalvos.atual();
    if (usuario) await this.naVez(() => this.abre(usuario));
    return usuario !== undefined;
  }

  /** One after the other: another tab may bring a login back just when one is chosen here. */
  private naVez(abre: () => Promise<void>): Promise<void> {
    const troca = this.troca.then(abre);
    this.troca = troca.catch(() => undefined);
    return troca;
  }

  /** The databases and the flags of a seller. */
  private async abre(usuario: UsuarioLogado): Promise<void> {
    await bancosLivres();
    await this.deixaVendedor();
    this.token = usuario.token;
    this.externoUtil.appConfig = usuario.appConfig;
    this.externoUtil.exigeSenha = false;
    this.externoUtil.isDeveloperTeam.update((ligado) => ligado || usuario.dadosGerais.isDeveloperTeam);
    this.cargaInicialUtil.dadosGerais = usuario.dadosGerais;
    await this.getTokenWeb();
    // An order left open would be written over that of another seller with the same number.
    this.trabalhoAberto.larga();
    const { vendedorId } = usuario.dadosGerais.vendedorEscolhido;
    const { idConta } = usuario.appConfig;
    if (await this.bancosDoVendedor.abre(vendedorId, idConta)) {
      for (const tipo of ['brivalo', 'agenda'] as const) {
        await this.databaseUtil.acertaUltimaSync(tipo).catch((erro: unknown) => console.error(erro));
      }
    } else {
      void this.messageService.alertaComOk('atencao', 'Ops! Não conseguimos abrir os dados deste aparelho.');
    }
    await this.trabalhoDeixado.esquece({ idConta, vendedorId });
    await this.validaFlagsUtil.validaFlags(usuario.appConfig.identificadorConta);
    this.usuarioLogado.set(usuario);
    await this.menu.enable(true);
    void this.atualizaAppUtil.enviaVersao().catch((erro: unknown) => console.warn('A versão não foi enviada', erro));
  }

  private async deixaVendedor(): Promise<void> {
    const usuario = this.usuarioLogado();
    if (usuario) await this.trabalhoDeixado.anota(usuario);
  }

  /** In a browser the databases stand behind a back end that wants a token of its own. */
  private async getTokenWeb(): Promise<void> {
    if (Capacitor.isNativePlatform()) return;
    await this.connector
      .authToken(this.cargaInicialUtil.dadosGerais.vendedorEscolhido.vendedorId)
      .catch((erro: unknown) => {
        console.error('O servidor local não respondeu', erro);
      });
  }

  /** Another session of the same login. */
  trocaSessao(token: string): void {
    const usuario = this.usuarioLogado();
    if (!usuario || token === this.token) return;
    this.token = token;
    this.usuarioLogado.set({ ...usuario, token });
  }

  /** Leaves the session open, so that a tap on the saved login is enough to come back. */
  async trocaDeConta(): Promise<void> {
    this.loginsSalvos.esqueceDestaAba();
    await this.sai();
  }

  /** Ends the session: the account asks for a password again, also after a restart and in other tabs. */
  async logoutTelevendas(): Promise<void> {
    const idConta = this.externoUtil.appConfig?.idConta;
    await this.encerra(({ appConfig }) => appConfig.idConta === idConta);
  }

  /** The server has ended it. Other logins of the account go on with theirs. */
  async perdeSessao(): Promise<void> {
    const perdida = this.token;
    await this.encerra(({ token }) => token === perdida);
  }

  private async encerra(quais: (usuario: UsuarioLogado) => boolean): Promise<void> {
    this.token = '';
    await this.loginsSalvos.encerraSessoes(quais);
    await this.pedeSenha();
  }

  /** The session is over, and the login goes on where it was with the next one. */
  async pedeSenha(): Promise<void> {
    this.externoUtil.exigeSenha = true;
    this.externoUtil.contaIdExigeSenha = this.externoUtil.appConfig?.idConta ?? null;
    localStorage.removeItem('fraseSecArray');
    await this.sai();
  }

  private async sai(): Promise<void> {
    this.token = '';
    await this.deixaVendedor();
    await this.menu.enable(false);
    await this.loginsSalvos.esqueceAtual();
    this.usuarioLogado.set(null);
    this.externoUtil.isDeveloperTeam.set(false);
    await this.nav.navigateRoot('/login', { queryParams: { params: false }, replaceUrl: true });
  }
}
