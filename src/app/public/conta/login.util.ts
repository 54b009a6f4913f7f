import { inject, Service, signal } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { ApiService } from '../lib/zumel/api.service';
import { html } from '../lib/zumel/html';
import { MessageService } from '../lib/zumel/message.service';
import { BancosDoVendedor } from '../providers/bancos-do-vendedor';
import { bancosLivres } from '../providers/bancos-em-uso';
import { BaseStorageProvider, EmStorage } from '../providers/base-storage.provider';
import { ConnectorExternoProvider } from '../providers/connector-externo.provider';
import { DatabaseUtil } from '../suporte/database.util';
import { AtualizaAppUtil } from './atualiza-app.util';
import { CargaInicialUtil, type DadosGerais, type VendedorDoLogin } from './carga-inicial.util';
import { type ContaConfigurada, ExternoUtil } from './externo.util';
import { TrabalhoAberto } from './trabalho-aberto';
import { ValidaFlagsUtil } from './valida-flags.util';

/** What the device keeps of a login, so that the seller can start without a connection. */
export interface UsuarioLogado {
  login: string;
  /** Session with the server; empty when the password has to be typed again. */
  token: string;
  appConfig: ContaConfigurada;
  dadosGerais: DadosGerais;
}

/** What the server panel of the login screen edits. */
export type ServidorRemoto = Pick<ExternoUtil, 'endpointServidor' | 'endpointVtx' | 'instanceDbServerName'>;

/** From the login to the open databases of a seller, and back. */
@Service()
export class LoginUtil {
  private readonly api = inject(ApiService);
  private readonly storage = inject(BaseStorageProvider);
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
  private readonly trabalhoAberto = inject(TrabalhoAberto);

  readonly usuarioLogado = signal<UsuarioLogado | null>(null);
  /** Everybody who has logged in on this device, the last one first. */
  readonly usuariosSalvos = signal<UsuarioLogado[]>([]);
  token = '';

  /** Before the first screen: the servers typed at a former login, then the stored login. */
  async inicia(): Promise<void> {
    if (localStorage.getItem('backEndLocalAplication') === null) localStorage.setItem('backEndLocalAplication', 'true');
    const servidor = await this.storage.getItem<ServidorRemoto>(EmStorage.DADOS_SERVIDOR_REMOTO);
    if (servidor) Object.assign(this.externoUtil, servidor);
    this.usuariosSalvos.set((await this.storage.getItem<UsuarioLogado[]>(EmStorage.LISTA_USUARIOS)) ?? []);
    void this.databaseUtil.excluiArquivosAntigos();
    if (await this.buscaUsuarioLogado()) void this.atualizaDadosGerais();
  }

  async guardaServidores(servidores: ServidorRemoto, backEndLocal: boolean): Promise<void> {
    Object.assign(this.externoUtil, servidores);
    localStorage.setItem('backEndLocalAplication', JSON.stringify(backEndLocal));
    await this.storage.setItem(servidores, EmStorage.DADOS_SERVIDOR_REMOTO);
  }

  /** Opens a session. The sellers that it may work as stand in the login data afterwards. */
  async entra(identificadorConta: string, login: string, senha: string): Promise<UsuarioLogado> {
    const { flags, ...appConfig } = await this.validaFlagsUtil.buscaConfiguracao(identificadorConta);
    const url = `${this.externoUtil.ipZeltTecnologia}api/usuarioConta/login`;
    const corpo = { identificadorConta: appConfig.identificadorConta, login, senha };
    // What is on its way goes under the former login.
    await bancosLivres();
    this.token = (await this.api.post<{ token: string }>(url, corpo, { exige: 'token', semLoader: true })).token;
    const dadosGerais = await this.cargaInicialUtil.dadosEmpresa(null);
    await this.validaFlagsUtil.guarda(appConfig.identificadorConta, flags);
    return { login, token: this.token, appConfig, dadosGerais };
  }

  /** Makes a seller code of the login the one that the app works as; also the change to another one. */
  async escolheVendedor(usuario: UsuarioLogado, vendedorEscolhido: VendedorDoLogin): Promise<void> {
    await this.guarda({ ...usuario, dadosGerais: { ...usuario.dadosGerais, vendedorEscolhido } });
    await this.buscaUsuarioLogado();
  }

  /** Goes on where this login stopped, without a password and without a connection. */
  async entraSalvo(usuario: UsuarioLogado): Promise<void> {
    await this.escolheVendedor(usuario, usuario.dadosGerais.vendedorEscolhido);
    void this.atualizaDadosGerais();
  }

  /** Takes up the stored login: its databases, its flags. False when nobody is logged in. */
  async buscaUsuarioLogado(): Promise<boolean> {
    const usuario = await this.storage.getItem<UsuarioLogado>(EmStorage.USUARIO_LOGADO);
    if (!usuario) return false;
    await bancosLivres();
    this.token = usuario.token;
    this.externoUtil.appConfig = usuario.appConfig;
    this.externoUtil.exigeSenha = false;
    this.externoUtil.isDeveloperTeam.update((ligado) => ligado || usuario.dadosGerais.isDeveloperTeam);
    this.cargaInicialUtil.dadosGerais = usuario.dadosGerais;
    await this.getTokenWeb();
    // An order left open would be written over that of another seller with the same number.
    this.trabalhoAberto.larga();
    const { vendedorId } = usuario.dadosGerais.vendedorEscolhido;
    if (await this.bancosDoVendedor.abre(vendedorId, usuario.appConfig.idConta)) {
      for (const tipo of ['brivalo', 'agenda'] as const) {
        await this.databaseUtil.acertaUltimaSync(tipo).catch((erro: unknown) => console.error(erro));
      }
    } else {
      void this.messageService.alertaComOk('atencao', 'Ops! Não conseguimos abrir os dados deste aparelho.');
    }
    await this.validaFlagsUtil.validaFlags(usuario.appConfig.identificadorConta);
    this.usuarioLogado.set(usuario);
    await this.menu.enable(true);
    void this.atualizaAppUtil.enviaVersao().catch((erro: unknown) => console.warn('A versão não foi enviada', erro));
    return true;
  }

  /** Rights, sellers and working days as the server knows them now. Without a connection the stored ones hold. */
  async atualizaDadosGerais(): Promise<void> {
    const usuario = this.usuarioLogado();
    if (!usuario) return;
    try {
      const dadosGerais = await this.cargaInicialUtil.busca(usuario.dadosGerais.vendedorEscolhido.vendedorId);
      // Meanwhile the seller may have changed or left.
      if (this.usuarioLogado() !== usuario) return;
      const atual = { ...usuario, dadosGerais };
      if (dadosGerais.vendedorEscolhido.vendedorId !== usuario.dadosGerais.vendedorEscolhido.vendedorId) {
        return await this.perdeVendedor(usuario, atual);
      }
      this.cargaInicialUtil.dadosGerais = dadosGerais;
      this.usuarioLogado.set(atual);
      await this.guarda(atual);
    } catch (erro) {
      console.warn('Os dados do login não vieram; valem os guardados', erro);
    }
  }

  /**
   * The server has taken the chosen seller from the login. Another one has other databases: nothing leads back to these,
   * so that what was not sent has to be settled first.
   */
  private async perdeVendedor(usuario: UsuarioLogado, atual: UsuarioLogado): Promise<void> {
    if (this.trabalhoAberto.aberto()) return;
    const { vendedorEscolhido: antes } = usuario.dadosGerais;
    const { vendedorEscolhido: agora } = atual.dadosGerais;
    const porEnviar = await this.databaseUtil.porEnviar();
    if (!porEnviar.length) await this.escolheVendedor(atual, agora);
    const texto = html`Seu login não trabalha mais como
      <b>${antes.vendedorId} - ${antes.vendedorNome}</b>.<br /><br />`;
    void this.messageService.alertaComOk(
      'atencao',
      porEnviar.length
        ? html`${texto}Ainda não foram enviados: ${porEnviar.join(', ')}.<br /><br />Envie ou exclua. Depois o
            aplicativo passa para ${agora.vendedorId} - ${agora.vendedorNome}.`
        : html`${texto}Agora você trabalha como ${agora.vendedorId} - ${agora.vendedorNome}.`,
    );
  }

  /** What was not sent and would go with a saved login, a line for each seller. */
  async perdasAoExcluir(usuario: UsuarioLogado): Promise<string[]> {
    const perdas: string[] = [];
    for (const vendedorId of await this.vendedoresSoDe(usuario)) {
      await this.bancosDoVendedor.abre(vendedorId, usuario.appConfig.idConta);
      const porEnviar = await this.databaseUtil.porEnviar().catch(() => ['dados que não abriram']);
      if (porEnviar.length) perdas.push(`Vendedor ${vendedorId}: ${porEnviar.join(', ')}`);
    }
    return perdas;
  }

  /** Takes a login off this device, with all that its sellers have here. */
  async excluiSalvo(usuario: UsuarioLogado): Promise<void> {
    const vendedores = await this.vendedoresSoDe(usuario);
    await this.guardaLista(this.usuariosSalvos().filter((u) => !mesmoLogin(u, usuario)));
    for (const vendedorId of vendedores) {
      await this.databaseUtil.excluiVendedor(vendedorId, usuario.appConfig.idConta);
    }
  }

  /** With data on this device, and no other saved login that works as them. Those that the login has lost are among them. */
  private async vendedoresSoDe(usuario: UsuarioLogado): Promise<number[]> {
    const { idConta } = usuario.appConfig;
    const outros = this.usuariosSalvos().filter((u) => u.appConfig.idConta === idConta && !mesmoLogin(u, usuario));
    const deOutros = outros.flatMap(({ dadosGerais: { usuarioVendedores, vendedorEscolhido } }) =>
      [...usuarioVendedores, vendedorEscolhido].map((v) => v.vendedorId),
    );
    const aqui = await this.bancosDoVendedor.vendedoresNoAparelho(idConta);
    return aqui.filter((vendedorId) => !deOutros.includes(vendedorId));
  }

  /** Leaves the session open, so that a tap on the saved login is enough to come back. */
  async trocaDeConta(): Promise<void> {
    this.token = '';
    await this.menu.enable(false);
    await this.storage.removeItem(EmStorage.USUARIO_LOGADO);
    this.usuarioLogado.set(null);
    this.externoUtil.isDeveloperTeam.set(false);
    await this.nav.navigateRoot('/login', { queryParams: { params: false }, replaceUrl: true });
  }

  /** Ends the session: the account asks for a password again, also after a restart. */
  async logoutTelevendas(): Promise<void> {
    const idConta = this.externoUtil.appConfig?.idConta ?? null;
    this.token = '';
    this.externoUtil.exigeSenha = true;
    this.externoUtil.contaIdExigeSenha = idConta;
    localStorage.removeItem('fraseSecArray');
    await this.guardaLista(
      this.usuariosSalvos().map((u) => (u.appConfig.idConta === idConta ? { ...u, token: '' } : u)),
    );
    await this.trocaDeConta();
  }

  private async guarda(usuario: UsuarioLogado): Promise<void> {
    await this.storage.setItem(usuario, EmStorage.USUARIO_LOGADO);
    const { diasTrabalho } = usuario.dadosGerais;
    if (diasTrabalho) await this.storage.setItem(diasTrabalho, EmStorage.DIAS_TRABALHO);
    await this.guardaLista([usuario, ...this.usuariosSalvos().filter((u) => !mesmoLogin(u, usuario))]);
  }

  private async guardaLista(usuarios: UsuarioLogado[]): Promise<void> {
    this.usuariosSalvos.set(usuarios);
    await this.storage.setItem(usuarios, EmStorage.LISTA_USUARIOS);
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
}

function mesmoLogin(a: UsuarioLogado, b: UsuarioLogado): boolean {
  return a.login === b.login && a.appConfig.idConta === b.appConfig.idConta;
}
