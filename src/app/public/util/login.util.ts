import { inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { MenuController } from '@ionic/angular';
import { ApiService } from '../lib/zumel/api.service';
import { MessageService } from '../lib/zumel/message.service';
import { APP_CONFIG_DEFAULT } from '../perfil';
import { BancosDoVendedor } from '../providers/bancos-do-vendedor';
import { BaseStorageProvider, EmStorage } from '../providers/base-storage.provider';
import { ConnectorExternoProvider } from '../providers/connector-externo.provider';
import { CargaInicialUtil, type DadosGerais, type VendedorDoLogin } from './carga-inicial.util';
import { type ContaConfigurada, ExternoUtil } from './externo.util';
import { ValidaFlagsUtil } from './valida-flags.util';

/** What the device keeps of a login, so that the seller can start without a connection. */
export interface UsuarioLogado {
  login: string;
  /** Session of the maker's server. */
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
  private readonly messageService = inject(MessageService);
  private readonly menu = inject(MenuController);
  private readonly router = inject(Router);
  private readonly enderecos = inject(APP_CONFIG_DEFAULT).enderecos;

  readonly usuarioLogado = signal<UsuarioLogado | null>(null);
  token = '';

  /** Before the first screen: the servers typed at a former login, then the stored login. */
  async inicia(): Promise<void> {
    const servidor = await this.storage.getItem<ServidorRemoto>(EmStorage.DADOS_SERVIDOR_REMOTO);
    if (servidor) Object.assign(this.externoUtil, servidor);
    await this.buscaUsuarioLogado();
  }

  /** Opens a session. The sellers that it may work as stand in the login data afterwards. */
  async entra(identificadorConta: string, login: string, senha: string): Promise<UsuarioLogado> {
    const conta = encodeURIComponent(identificadorConta);
    const appConfig = await this.api.get<ContaConfigurada>(`${this.enderecos.nuvem}appConfig/${conta}.json`, {
      params: { isHeader: 'no' },
    });
    const url = `${this.externoUtil.ipZeltTecnologia}api/usuarioConta/login`;
    this.token = (await this.api.post<{ token: string }>(url, { identificadorConta, login, senha })).token;
    const dadosGerais = await this.cargaInicialUtil.dadosEmpresa(null);
    const { idConta, nome } = appConfig;
    return { login, token: this.token, appConfig: { idConta, identificadorConta, nome }, dadosGerais };
  }

  /** Makes a seller code of the login the one that the app works as; also the change to another one. */
  async escolheVendedor(usuario: UsuarioLogado, vendedorEscolhido: VendedorDoLogin): Promise<void> {
    const dadosGerais = { ...usuario.dadosGerais, vendedorEscolhido };
    await this.storage.setItem({ ...usuario, dadosGerais }, EmStorage.USUARIO_LOGADO);
    await this.storage.setItem(dadosGerais.diasTrabalho, EmStorage.DIAS_TRABALHO);
    await this.buscaUsuarioLogado();
  }

  /** Takes up the stored login: its databases, its flags. False when nobody is logged in. */
  async buscaUsuarioLogado(): Promise<boolean> {
    const usuario = await this.storage.getItem<UsuarioLogado>(EmStorage.USUARIO_LOGADO);
    if (!usuario) return false;
    this.token = usuario.token;
    this.externoUtil.appConfig = usuario.appConfig;
    this.externoUtil.isDeveloperTeam.set(usuario.dadosGerais.isDeveloperTeam);
    this.cargaInicialUtil.dadosGerais = usuario.dadosGerais;
    await this.getTokenWeb();
    const { vendedorId } = usuario.dadosGerais.vendedorEscolhido;
    if (!(await this.bancosDoVendedor.abre(vendedorId, usuario.appConfig.idConta))) {
      void this.messageService.alertaComOk('atencao', 'Ops! Não conseguimos abrir os dados deste aparelho.');
    }
    await this.validaFlagsUtil.validaFlags(usuario.appConfig.identificadorConta);
    this.usuarioLogado.set(usuario);
    await this.menu.enable(true);
    return true;
  }

  async logoutTelevendas(): Promise<void> {
    await this.menu.enable(false);
    this.externoUtil.exigeSenha = true;
    this.externoUtil.contaIdExigeSenha = this.externoUtil.appConfig?.idConta ?? null;
    localStorage.removeItem('fraseSecArray');
    await this.storage.removeItem(EmStorage.USUARIO_LOGADO);
    this.token = '';
    this.usuarioLogado.set(null);
    await this.router.navigate(['/login'], { queryParams: { params: false }, replaceUrl: true });
  }

  /** In a browser the databases stand behind a back end that wants a token of its own. */
  async getTokenWeb(): Promise<void> {
    if (Capacitor.isNativePlatform()) return;
    await this.connector
      .authToken(this.cargaInicialUtil.dadosGerais.vendedorEscolhido.vendedorId)
      .catch((erro: unknown) => {
        console.error('O servidor local não respondeu', erro);
      });
  }
}
