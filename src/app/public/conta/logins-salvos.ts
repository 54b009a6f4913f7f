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
    const { login, appConfig } = usuario;
    const agora: DaAba = { login, idConta: appConfig.idConta, vendedorId: vendedorEscolhido.vendedorId };
    sessionStorage.setItem(DESTA_ABA, JSON.stringify(agora));
    await this.storage.setItem(usuario, EmStorage.USUARIO_LOGADO);
    if (diasTrabalho) await this.storage.setItem(diasTrabalho, EmStorage.DIAS_TRABALHO);
    await this.muda((salvos) => [usuario, ...salvos.filter((u) => !mesmoLogin(u, usuario))]);
  }

  async exclui(usuario: UsuarioLogado): Promise<void> {
    await this.muda((salvos) => salvos.filter((u) => !mesmoLogin(u, usuario)));
  }

  /** These logins have to type their passwords again. */
  async encerraSessoes(quais: (usuario: UsuarioLogado) => boolean): Promise<void> {
    await this.muda((salvos) => salvos.map((u) => (quais(u) ? { ...u, token: '' } : u)));
  }

  /** Who works in this tab, or else who was the last one to log in anywhere. A tab without a session waits for its own. */
  async atual(): Promise<UsuarioLogado | undefined> {
    if (this.salvoDestaAba()?.token === '') return undefined;
    const usuario = this.destaAba() ?? (await this.storage.getItem<UsuarioLogado>(EmStorage.USUARIO_LOGADO));
    return usuario && temVendedor(usuario) ? usuario : undefined;
  }

  /** With a session. */
  destaAba(): UsuarioLogado | undefined {
    const salvo = this.salvoDestaAba();
    const { vendedorId } = daAba();
    const vendedorEscolhido = salvo?.dadosGerais.usuarioVendedores.find((v) => v.vendedorId === vendedorId);
    if (!salvo?.token || !vendedorEscolhido) return undefined;
    return { ...salvo, dadosGerais: { ...salvo.dadosGerais, vendedorEscolhido } };
  }

  private salvoDestaAba(): UsuarioLogado | undefined {
    const { login, idConta } = daAba();
    return this.lista().find((u) => u.login === login && u.appConfig.idConta === idConta);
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

function daAba(): Partial<DaAba> {
  return JSON.parse(sessionStorage.getItem(DESTA_ABA) ?? '{}') as Partial<DaAba>;
}

export function temVendedor({ dadosGerais }: UsuarioLogado): boolean {
  return (dadosGerais.vendedorEscolhido as VendedorDoLogin | undefined) !== undefined;
}

export function mesmoLogin(a: UsuarioLogado, b: UsuarioLogado): boolean {
  return a.login === b.login && a.appConfig.idConta === b.appConfig.idConta;
}
