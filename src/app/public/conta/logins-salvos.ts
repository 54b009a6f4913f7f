import { inject, Service, signal } from '@angular/core';
import { BaseStorageProvider, EmStorage } from '../providers/base-storage.provider';
import type { DadosGerais, VendedorDoLogin } from './carga-inicial.util';
import type { ContaConfigurada } from './externo.util';

/** What the device keeps of a login, so that the seller can start without a connection. */
export interface UsuarioLogado {
  login: string;
  /** Session with the server; empty when the password has to be typed again. */
  token: string;
  appConfig: ContaConfigurada;
  dadosGerais: DadosGerais;
}

/** Whom a tab of an office computer works as. It outlives a reload, and other tabs have their own. */
const DESTA_ABA = 'VENDEDOR_DESTA_ABA';

interface DaAba {
  login: string;
  idConta: number;
  vendedorId: number;
}

/** Everybody who has logged in on this device, and whom it works as. */
@Service()
export class LoginsSalvos {
  private readonly storage = inject(BaseStorageProvider);

  /** The last one first. */
  readonly lista = signal<readonly UsuarioLogado[]>([]);

  async carrega(): Promise<void> {
    this.lista.set(await this.guardados());
  }

  /** Whom the app works as from now on. */
  async guarda(usuario: UsuarioLogado): Promise<void> {
    const { diasTrabalho, vendedorEscolhido } = usuario.dadosGerais;
    const daAba: DaAba = {
      login: usuario.login,
      idConta: usuario.appConfig.idConta,
      vendedorId: vendedorEscolhido.vendedorId,
    };
    sessionStorage.setItem(DESTA_ABA, JSON.stringify(daAba));
    await this.storage.setItem(usuario, EmStorage.USUARIO_LOGADO);
    if (diasTrabalho) await this.storage.setItem(diasTrabalho, EmStorage.DIAS_TRABALHO);
    await this.muda((salvos) => [usuario, ...salvos.filter((u) => !mesmoLogin(u, usuario))]);
  }

  async exclui(usuario: UsuarioLogado): Promise<void> {
    await this.muda((salvos) => salvos.filter((u) => !mesmoLogin(u, usuario)));
  }

  /** The logins of the account have to type their passwords again. */
  async encerraSessoes(idConta?: number): Promise<void> {
    await this.muda((salvos) => salvos.map((u) => (u.appConfig.idConta === idConta ? { ...u, token: '' } : u)));
  }

  /** Who works in this tab, or else who was the last one to log in anywhere. */
  async atual(): Promise<UsuarioLogado | undefined> {
    const usuario = this.destaAba() ?? (await this.storage.getItem<UsuarioLogado>(EmStorage.USUARIO_LOGADO));
    return usuario && temVendedor(usuario) ? usuario : undefined;
  }

  /** With a session: while there is none, the tab waits for it. */
  destaAba(): UsuarioLogado | undefined {
    const { login, idConta, vendedorId } = JSON.parse(sessionStorage.getItem(DESTA_ABA) ?? '{}') as Partial<DaAba>;
    const salvo = this.lista().find((u) => u.token && u.login === login && u.appConfig.idConta === idConta);
    const vendedorEscolhido = salvo?.dadosGerais.usuarioVendedores.find((v) => v.vendedorId === vendedorId);
    return salvo && vendedorEscolhido && { ...salvo, dadosGerais: { ...salvo.dadosGerais, vendedorEscolhido } };
  }

  /** The next start asks who works. */
  async esqueceAtual(): Promise<void> {
    await this.storage.removeItem(EmStorage.USUARIO_LOGADO);
  }

  esqueceDestaAba(): void {
    sessionStorage.removeItem(DESTA_ABA);
  }

  /** Other tabs write them too. */
  private async muda(muda: (salvos: readonly UsuarioLogado[]) => readonly UsuarioLogado[]): Promise<void> {
    const usuarios = muda(await this.guardados());
    this.lista.set(usuarios);
    await this.storage.setItem(usuarios, EmStorage.LISTA_USUARIOS);
  }

  /** Earlier versions of the app have stored logins without a seller, which open nothing. */
  private async guardados(): Promise<UsuarioLogado[]> {
    return ((await this.storage.getItem<UsuarioLogado[]>(EmStorage.LISTA_USUARIOS)) ?? []).filter(temVendedor);
  }
}

export function temVendedor({ dadosGerais }: UsuarioLogado): boolean {
  return (dadosGerais.vendedorEscolhido as VendedorDoLogin | undefined) !== undefined;
}

export function mesmoLogin(a: UsuarioLogado, b: UsuarioLogado): boolean {
  return a.login === b.login && a.appConfig.idConta === b.appConfig.idConta;
}
