import { DestroyRef, inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ToquesEmCurso } from '../lib/zumel/toque';
import { BaseStorageProvider, EmStorage } from '../providers/base-storage.provider';
import { Fila } from '../util/fila';
import { LoginUtil } from './login.util';
import { LoginsSalvos, mesmoLogin } from './logins-salvos';

/** The tabs of a browser end the session of a login together, and take up a new one together. */
@Service()
export class OutrasAbas {
  private readonly loginUtil = inject(LoginUtil);
  private readonly loginsSalvos = inject(LoginsSalvos);
  private readonly nav = inject(NavController);
  private readonly storage = inject(BaseStorageProvider);
  private readonly destroyRef = inject(DestroyRef);
  private readonly toquesEmCurso = inject(ToquesEmCurso);
  private readonly fila = new Fila();

  escuta(): void {
    this.destroyRef.onDestroy(this.storage.aoMudarEmOutraAba(EmStorage.LISTA_USUARIOS, () => void this.segue()));
  }

  async segue(): Promise<void> {
    await this.loginsSalvos.carrega();
    const usuario = this.loginUtil.usuarioLogado();
    if (usuario) {
      const token = this.loginsSalvos.lista().find((u) => mesmoLogin(u, usuario))?.token;
      if (token) return this.loginUtil.trocaSessao(token);
      await this.loginUtil.pedeSenha();
    }
    // Databases open when nothing is under way, and what is may be waiting for this.
    void this.fila
      .naVez(() => this.volta())
      .catch((erro: unknown) => console.error('O login de outra aba não abriu aqui', erro));
  }

  /** The password was typed in another tab. Who is logging in here goes first. */
  private async volta(): Promise<void> {
    await this.toquesEmCurso.terminam();
    if (this.loginUtil.usuarioLogado() || !this.loginsSalvos.destaAba()) return;
    if (await this.loginUtil.buscaUsuarioLogado()) await this.nav.navigateRoot('/home');
  }
}
