import { DestroyRef, inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { ApiService, FalhaServidor } from '../lib/zumel/api.service';
import { FalhaExplicada } from '../lib/zumel/falha-explicada';
import { html } from '../lib/zumel/html';
import { MessageService } from '../lib/zumel/message.service';
import { toquesEmCurso } from '../lib/zumel/toque';
import { BancosDoVendedor } from '../providers/bancos-do-vendedor';
import { bancosLivres } from '../providers/bancos-em-uso';
import { BaseStorageProvider, EmStorage } from '../providers/base-storage.provider';
import { ConnectorExternoProvider } from '../providers/connector-externo.provider';
import { DatabaseUtil } from '../suporte/database.util';
import { mensagemDe } from '../util/mensagem-de';
import { AtualizaAppUtil } from './atualiza-app.util';
import { CargaInicialUtil, type DadosGerais, type VendedorDoLogin } from './carga-inicial.util';
import { type ContaConfigurada, ExternoUtil } from './externo.util';
import { TrabalhoAberto } from './trabalho-aberto';
import { TrabalhoDeixado } from './trabalho-deixado';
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

/** Whom a tab of an office computer works as. It outlives a reload, and other tabs have their own. */
const DESTA_ABA = 'VENDEDOR_DESTA_ABA';

const VER_PEDIDOS = 'Pedidos em PDF';

class SemVendedor extends FalhaExplicada {}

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
  private readonly router = inject(Router);
  private readonly trabalhoAberto = inject(TrabalhoAberto);
  private readonly trabalhoDeixado = inject(TrabalhoDeixado);
  private readonly destroyRef = inject(DestroyRef);

  readonly usuarioLogado = signal<UsuarioLogado | null>(null);
  /** Everybody who has logged in on this device, the last one first. */
  readonly usuariosSalvos = signal<UsuarioLogado[]>([]);
  token = '';
  /** Ends when the databases of the last seller chosen are open. */
  troca: Promise<void> = Promise.resolve();
  private perda?: Promise<void>;

  /** Before the first screen: the servers typed at a former login, then the stored login. */
  async inicia(): Promise<void> {
    if (localStorage.getItem('backEndLocalAplication') === null) localStorage.setItem('backEndLocalAplication', 'true');
    const { LISTA_USUARIOS, DADOS_SERVIDOR_REMOTO } = EmStorage;
    this.destroyRef.onDestroy(this.storage.aoMudarEmOutraAba(LISTA_USUARIOS, () => void this.segueOutrasAbas()));
    try {
      const servidor = await this.storage.getItem<ServidorRemoto>(DADOS_SERVIDOR_REMOTO);
      if (servidor) Object.assign(this.externoUtil, servidor);
      this.usuariosSalvos.set(await this.leSalvos());
      void this.databaseUtil.excluiArquivosAntigos();
      if (await this.buscaUsuarioLogado()) void this.atualizaDadosGerais();
    } catch (erro) {
      // The login screen has a way on, an empty page has none.
      console.error('O último login não abriu', erro);
      this.usuarioLogado.set(null);
    }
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
    await this.guarda(escolhido);
    await this.abre(escolhido);
  }

  /** Goes on where this login stopped, without a password and without a connection. */
  async entraSalvo(usuario: UsuarioLogado): Promise<void> {
    await this.escolheVendedor(usuario, usuario.dadosGerais.vendedorEscolhido);
    void this.atualizaDadosGerais();
  }

  /** Takes up the stored login. False when nobody is logged in. */
  async buscaUsuarioLogado(): Promise<boolean> {
    const usuario = this.usuarioDestaAba() ?? (await this.storage.getItem<UsuarioLogado>(EmStorage.USUARIO_LOGADO));
    if (!usuario || !temVendedor(usuario)) return false;
    await this.abre(usuario);
    return true;
  }

  private usuarioDestaAba(): UsuarioLogado | undefined {
    const { login, idConta, vendedorId } = JSON.parse(sessionStorage.getItem(DESTA_ABA) ?? '{}') as Partial<DaAba>;
    const salvo = this.usuariosSalvos().find((u) => u.token && u.login === login && u.appConfig.idConta === idConta);
    const vendedorEscolhido = salvo?.dadosGerais.usuarioVendedores.find((v) => v.vendedorId === vendedorId);
    return salvo && vendedorEscolhido && { ...salvo, dadosGerais: { ...salvo.dadosGerais, vendedorEscolhido } };
  }

  private abre(usuario: UsuarioLogado): Promise<void> {
    const troca = this.abreBancos(usuario);
    this.troca = troca.catch(() => undefined);
    return troca;
  }

  /** The databases and the flags of a seller. */
  private async abreBancos(usuario: UsuarioLogado): Promise<void> {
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

  /**
   * Rights, sellers and working days as the server knows them now. Without a connection the stored ones hold. False when
   * the seller is not this login's any more, which he is told next.
   */
  async atualizaDadosGerais(): Promise<boolean> {
    const usuario = this.usuarioLogado();
    if (!usuario) return true;
    try {
      const { vendedorId } = usuario.dadosGerais.vendedorEscolhido;
      const dadosGerais = await this.cargaInicialUtil.busca(vendedorId).catch((erro: unknown) => {
        // He is not this login's any more. Without a seller the server names one who is.
        if (erro instanceof FalhaServidor && erro.status === 403) return this.cargaInicialUtil.busca(null);
        throw erro;
      });
      // Meanwhile the seller may have changed or left.
      if (this.usuarioLogado() !== usuario) return true;
      const atual = { ...usuario, dadosGerais };
      if (!temVendedor(atual) || dadosGerais.vendedorEscolhido.vendedorId !== vendedorId) {
        this.perda ??= this.perdeVendedor(usuario, atual)
          .catch((erro: unknown) => console.error('O vendedor perdido não foi trocado', erro))
          .finally(() => (this.perda = undefined));
        return false;
      }
      this.cargaInicialUtil.dadosGerais = dadosGerais;
      this.usuarioLogado.set(atual);
      await this.guarda(atual);
    } catch (erro) {
      console.warn('Os dados do login não vieram; valem os guardados', erro);
    }
    return true;
  }

  /**
   * The server has taken the chosen seller from the login and refuses what he made. It stays on this device, where the
   * login goes on as another one.
   */
  private async perdeVendedor(usuario: UsuarioLogado, atual: UsuarioLogado): Promise<void> {
    await toquesEmCurso.terminam();
    if (this.trabalhoAberto.aberto() || this.usuarioLogado() !== usuario) return;
    const { vendedorEscolhido: antes } = usuario.dadosGerais;
    const agora = temVendedor(atual) ? atual.dadosGerais.vendedorEscolhido : undefined;
    const deixado = await this.trabalhoDeixado.anota(usuario);
    const ficou = html`Não foram enviados e ficam guardados neste aparelho: ${deixado?.porEnviar.join(', ')}. Combine
      com a distribuidora como entregá-los.<br /><br />`;
    const { botao } = await this.messageService.pergunta({
      imagem: 'atencao',
      texto: html`Seu login não trabalha mais como <b>${antes.vendedorId} - ${antes.vendedorNome}</b>.<br /><br />${
          deixado ? ficou : ''
        }${agora ? html`Agora você trabalha como <b>${agora.vendedorId} - ${agora.vendedorNome}</b>.` : 'Fale com a distribuidora.'}`,
      botoes: [...(deixado ? [VER_PEDIDOS] : []), { text: 'Ok', cssClass: 'okButton' }],
    });
    if (deixado && botao === VER_PEDIDOS) {
      // Home offers it again.
      await this.trabalhoDeixado
        .oferecePdf(deixado)
        .catch((erro: unknown) => this.messageService.alertaComOk('atencao', `Ops! ${mensagemDe(erro)}`));
    }
    if (!agora) return this.trocaDeConta();
    // A screen that holds what he typed may refuse to be left. Then the next request that is refused asks again.
    await this.nav.navigateRoot('/home');
    if (this.router.url === '/home') await this.escolheVendedor(atual, agora);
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
    await this.guardaLista((salvos) => salvos.filter((u) => !mesmoLogin(u, usuario)));
    const { idConta } = usuario.appConfig;
    for (const vendedorId of vendedores) {
      await this.databaseUtil.excluiVendedor(vendedorId, idConta);
      await this.trabalhoDeixado.esquece({ idConta, vendedorId });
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
    await this.deixaVendedor();
    sessionStorage.removeItem(DESTA_ABA);
    await this.menu.enable(false);
    await this.storage.removeItem(EmStorage.USUARIO_LOGADO);
    this.usuarioLogado.set(null);
    this.externoUtil.isDeveloperTeam.set(false);
    await this.nav.navigateRoot('/login', { queryParams: { params: false }, replaceUrl: true });
  }

  /** Ends the session: the account asks for a password again, also after a restart and in other tabs. */
  async logoutTelevendas(): Promise<void> {
    this.token = '';
    const idConta = this.externoUtil.appConfig?.idConta;
    await this.guardaLista((salvos) => salvos.map((u) => (u.appConfig.idConta === idConta ? { ...u, token: '' } : u)));
    await this.pedeSenha();
  }

  private async pedeSenha(): Promise<void> {
    this.externoUtil.exigeSenha = true;
    this.externoUtil.contaIdExigeSenha = this.externoUtil.appConfig?.idConta ?? null;
    localStorage.removeItem('fraseSecArray');
    await this.trocaDeConta();
  }

  /** Another tab has ended the session of this login, or opened a new one. */
  async segueOutrasAbas(): Promise<void> {
    const salvos = await this.leSalvos();
    this.usuariosSalvos.set(salvos);
    const usuario = this.usuarioLogado();
    if (!usuario) return;
    const token = salvos.find((u) => mesmoLogin(u, usuario))?.token;
    if (!token) return this.pedeSenha();
    if (token === this.token) return;
    this.token = token;
    this.usuarioLogado.set({ ...usuario, token });
  }

  private async guarda(usuario: UsuarioLogado): Promise<void> {
    const { diasTrabalho, vendedorEscolhido } = usuario.dadosGerais;
    const daAba: DaAba = {
      login: usuario.login,
      idConta: usuario.appConfig.idConta,
      vendedorId: vendedorEscolhido.vendedorId,
    };
    sessionStorage.setItem(DESTA_ABA, JSON.stringify(daAba));
    await this.storage.setItem(usuario, EmStorage.USUARIO_LOGADO);
    if (diasTrabalho) await this.storage.setItem(diasTrabalho, EmStorage.DIAS_TRABALHO);
    await this.guardaLista((salvos) => [usuario, ...salvos.filter((u) => !mesmoLogin(u, usuario))]);
  }

  /** Other tabs write it too. */
  private async guardaLista(muda: (salvos: UsuarioLogado[]) => UsuarioLogado[]): Promise<void> {
    const usuarios = muda(await this.leSalvos());
    this.usuariosSalvos.set(usuarios);
    await this.storage.setItem(usuarios, EmStorage.LISTA_USUARIOS);
  }

  /** Earlier versions of the app have stored logins without a seller, which open nothing. */
  private async leSalvos(): Promise<UsuarioLogado[]> {
    return ((await this.storage.getItem<UsuarioLogado[]>(EmStorage.LISTA_USUARIOS)) ?? []).filter(temVendedor);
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

interface DaAba {
  login: string;
  idConta: number;
  vendedorId: number;
}

function temVendedor({ dadosGerais }: UsuarioLogado): boolean {
  return (dadosGerais.vendedorEscolhido as VendedorDoLogin | undefined) !== undefined;
}

function mesmoLogin(a: UsuarioLogado, b: UsuarioLogado): boolean {
  return a.login === b.login && a.appConfig.idConta === b.appConfig.idConta;
}
