import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { FalhaServidor } from '../lib/zumel/api.service';
import { html } from '../lib/zumel/html';
import { MessageService } from '../lib/zumel/message.service';
import { ToquesEmCurso } from '../lib/zumel/toque';
import { mensagemDe } from '../util/mensagem-de';
import { CargaInicialUtil } from './carga-inicial.util';
import { LoginUtil } from './login.util';
import { temVendedor, type UsuarioLogado } from './logins-salvos';
import { TrabalhoAberto } from './trabalho-aberto';
import { TrabalhoDeixado } from './trabalho-deixado';

const VER_PEDIDOS = 'Pedidos em PDF';

/** What the server lets a login do and whom it may work as, which changes while the app is in use. */
@Service()
export class DireitosDoLogin {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly loginUtil = inject(LoginUtil);
  private readonly messageService = inject(MessageService);
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);
  private readonly toquesEmCurso = inject(ToquesEmCurso);
  private readonly trabalhoAberto = inject(TrabalhoAberto);
  private readonly trabalhoDeixado = inject(TrabalhoDeixado);
  private perda?: Promise<void>;

  /**
   * Rights, sellers and working days as the server knows them now. Without a connection the stored ones hold. False when
   * the seller is not this login's any more, which he is told next.
   */
  async atualiza(): Promise<boolean> {
    const usuario = this.loginUtil.usuarioLogado();
    if (!usuario) return true;
    try {
      const { vendedorId } = usuario.dadosGerais.vendedorEscolhido;
      const dadosGerais = await this.cargaInicialUtil.busca(vendedorId).catch((erro: unknown) => {
        // He is not this login's any more. Without a seller the server names one who is.
        if (erro instanceof FalhaServidor && erro.status === 403) return this.cargaInicialUtil.busca(null);
        throw erro;
      });
      // Meanwhile the seller may have changed or left. What is stored now would bring his session back.
      if (this.loginUtil.usuarioLogado() !== usuario || !this.loginUtil.token) return true;
      const atual = { ...usuario, dadosGerais };
      if (!temVendedor(atual) || dadosGerais.vendedorEscolhido.vendedorId !== vendedorId) {
        this.perda ??= this.perdeVendedor(usuario, atual)
          .catch((erro: unknown) => console.error('O vendedor perdido não foi trocado', erro))
          .finally(() => (this.perda = undefined));
        return false;
      }
      await this.loginUtil.renova(usuario, dadosGerais);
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
    await this.toquesEmCurso.terminam();
    if (this.trabalhoAberto.aberto() || this.loginUtil.usuarioLogado() !== usuario) return;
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
    if (!agora) return this.loginUtil.trocaDeConta();
    // A screen that holds what he typed may refuse to be left. Then the next request that is refused asks again.
    await this.nav.navigateRoot('/home');
    if (this.router.url === '/home') await this.loginUtil.escolheVendedor(atual, agora);
  }
}
