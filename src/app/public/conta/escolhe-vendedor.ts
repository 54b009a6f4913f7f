import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { html, type TextoHtml } from '../lib/zumel/html';
import { LoaderService } from '../lib/zumel/loader.service';
import { MessageService } from '../lib/zumel/message.service';
import { DatabaseUtil } from '../suporte/database.util';
import type { VendedorDoLogin } from './carga-inicial.util';
import { LoginUtil } from './login.util';
import type { UsuarioLogado } from './logins-salvos';

/** Asks a login with several seller codes which one it works as now. */
@Service()
export class EscolheVendedor {
  private readonly messageService = inject(MessageService);
  private readonly loaderService = inject(LoaderService);
  private readonly loginUtil = inject(LoginUtil);
  private readonly databaseUtil = inject(DatabaseUtil);
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);

  /** Opens the home screen of the seller chosen; with a single one nothing is asked. */
  async pergunta(usuario: UsuarioLogado): Promise<void> {
    const { usuarioVendedores, vendedorEscolhido } = usuario.dadosGerais;
    let escolhido = usuarioVendedores[0];
    if (usuarioVendedores.length > 1) {
      const { botao, valores } = await this.messageService.pergunta({
        imagem: 'newUser',
        texto: html`<b>Com qual vendedor você vai trabalhar?</b>${await this.oQueFica()}`,
        campos: usuarioVendedores.map((v) => ({
          type: 'radio',
          label: `${v.vendedorId} - ${v.vendedorNome}`,
          value: String(v.vendedorId),
          checked: v.vendedorId === vendedorEscolhido.vendedorId,
        })),
        botoes: ['Voltar', { text: 'Continuar', cssClass: 'okButton' }],
      });
      const vendedor = usuarioVendedores.find((v) => String(v.vendedorId) === valores['valor']);
      if (botao !== 'Continuar' || !vendedor) return;
      escolhido = vendedor;
    }
    await this.passaPara(usuario, escolhido);
  }

  async passaPara(usuario: UsuarioLogado, escolhido: VendedorDoLogin): Promise<void> {
    if (this.loginUtil.usuarioLogado()) {
      // What the screens still hold is the former seller's. One of them may ask before it is left.
      await this.abreInicio();
      if (this.router.url !== '/home') return;
    }
    // Nothing may be tapped while the databases change.
    await this.loaderService.durante(() => this.loginUtil.escolheVendedor(usuario, escolhido));
    await this.abreInicio();
  }

  /** With the present seller, until the login comes back to him. */
  private async oQueFica(): Promise<TextoHtml | ''> {
    const usuario = this.loginUtil.usuarioLogado();
    // Out of a database that does not open there must be a way.
    const porEnviar = usuario ? await this.databaseUtil.porEnviar().catch(() => []) : [];
    if (!usuario || !porEnviar.length) return '';
    const { vendedorId, vendedorNome } = usuario.dadosGerais.vendedorEscolhido;
    return html`<br /><br />Ainda não foram enviados como ${vendedorId} - ${vendedorNome}: ${porEnviar.join(', ')}.`;
  }

  async abreInicio(): Promise<void> {
    await this.nav.navigateRoot('/home');
  }
}
