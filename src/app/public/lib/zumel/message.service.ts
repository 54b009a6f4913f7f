import { inject, Service } from '@angular/core';
import type { AlertButton, AlertInput } from '@ionic/angular';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { ToastController } from '@ionic/angular/toast-controller';
import { AlertControllerService, type Texto } from './alert-controller.service';
import { html, type TextoHtml } from './html';

export interface Pergunta {
  /** A picture of `assets/imgs`, or an animation of `assets/gif`. */
  imagem?: string;
  animada?: boolean;
  subHeader?: string;
  texto: Texto;
  botoes: readonly (string | (Omit<AlertButton, 'handler'> & { text: string }))[];
  campos?: AlertInput[];
  /** Closes the dialog without an answer, once there is nothing left to decide. */
  ate?: AbortSignal;
}

export interface Resposta {
  botao: string;
  /** What stands in the fields, by their names; the choice of a radio list under `valor`. */
  valores: Record<string, string>;
}

/** Every dialog of the app. A tap outside never closes one. */
@Service()
export class MessageService {
  private readonly alertController = inject(AlertControllerService);
  private readonly carregamentos = inject(LoadingController);
  private readonly avisos = inject(ToastController);
  private readonly nav = inject(NavController);

  async pergunta({ imagem, animada, subHeader, texto, botoes, campos = [], ate }: Pergunta): Promise<Resposta> {
    const figura = imagem
      ? html`<img src="assets/${animada ? 'gif' : 'imgs'}/${imagem}.svg" alt="" /><br /><br />`
      : '';
    let resposta: Resposta = { botao: '', valores: {} };
    const alerta = await this.alertController.create({
      message: html`${figura}${texto}`,
      ...(subHeader && { subHeader }),
      inputs: campos,
      buttons: botoes.map((botao) => {
        const opcoes = typeof botao === 'string' ? { text: botao } : botao;
        return {
          ...opcoes,
          handler: (valor: unknown) => {
            resposta = { botao: opcoes.text, valores: valoresDe(valor) };
          },
        };
      }),
    });
    await alerta.present();
    const fecha = () => void alerta.dismiss();
    if (ate?.aborted) fecha();
    ate?.addEventListener('abort', fecha);
    calaFigura(alerta);
    // A dialog without a title is called by its text.
    const dialogo = alerta.querySelector('[role=alertdialog]');
    dialogo?.setAttribute('aria-labelledby', dialogo.getAttribute('aria-describedby') ?? '');
    alerta.querySelector<HTMLInputElement>('input.alert-input')?.focus();
    await alerta.onDidDismiss();
    return resposta;
  }

  async alertaComOk(imagem: string, texto: Texto, rota?: string): Promise<void> {
    await this.pergunta({ imagem, texto, botoes: ['Ok'] });
    await this.abre(rota);
  }

  async alertaComOkGif(imagem: string, texto: Texto): Promise<void> {
    await this.pergunta({ imagem, animada: true, texto, botoes: ['Ok'] });
  }

  /** True for the caption, false for the way back. */
  async alertaComRetorno(
    imagem: string | undefined,
    texto: Texto,
    legenda: string,
    volta = 'Voltar',
  ): Promise<boolean> {
    const apaga = imagem === 'deleteItem' || legenda.startsWith('Excluir');
    const cssClass = apaga ? ['okButton', 'apaga'] : 'okButton';
    const botoes = [volta, { text: legenda, cssClass }];
    return (await this.pergunta({ imagem: imagem ?? 'atencao', texto, botoes })).botao === legenda;
  }

  sucssesLoading(texto: string, rota?: string): Promise<void> {
    return this.mostraPor(2000, comFigura('ok', texto), rota);
  }

  errorLoading(texto: string): Promise<void> {
    return this.mostraPor(3000, comFigura('error', texto));
  }

  /** A notice that closes by itself. */
  aviso(texto: TextoHtml, duracao: number): Promise<void> {
    return this.mostraPor(duracao, texto);
  }

  /** At the bottom it leaves a search field in sight. */
  async usaToast(texto: string, color?: string, position: 'top' | 'bottom' = 'top', duration = 2000): Promise<void> {
    const aviso = await this.avisos.create({
      message: html`${texto}`.texto,
      duration,
      color,
      cssClass: ['toastCss', position],
      position,
    });
    await aviso.present();
  }

  /** Completes once it is shown, or with a route once it has closed. A tap closes it sooner. */
  private async mostraPor(duration: number, { texto: message }: TextoHtml, rota?: string): Promise<void> {
    const janela = await this.carregamentos.create({
      message,
      spinner: null,
      duration,
      backdropDismiss: true,
    });
    // Ionic closes it for a tap beside it alone. What has only just appeared lets taps through to its frame.
    janela.addEventListener('click', ({ target }) => {
      if (target !== janela) void janela.dismiss();
    });
    await janela.present();
    calaFigura(janela);
    if (!rota) return;
    await janela.onDidDismiss();
    await this.abre(rota);
  }

  private async abre(rota?: string): Promise<void> {
    if (rota) await this.nav.navigateRoot(rota);
  }
}

function comFigura(animacao: string, texto: string): TextoHtml {
  return html`<img src="assets/gif/${animacao}.svg" alt="" /><br />${texto}`;
}

/** Ionic drops the empty alt, and a screen reader would spell the file's name. */
function calaFigura(janela: HTMLElement): void {
  janela.querySelector('img')?.setAttribute('alt', '');
}

function valoresDe(valor: unknown): Record<string, string> {
  if (typeof valor === 'object' && valor !== null) return valor as Record<string, string>;
  return valor === undefined ? {} : { valor: String(valor) };
}
