import {
  afterNextRender,
  Component,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';

const COR = 'rgb(56,128,255)';
const ESPESSURA = 2.5;

interface Ponto {
  x: number;
  y: number;
}

/** A window to sign in with a finger. Closes with a PNG data URL, empty when the signature was wiped out. */
@Component({
  selector: 'app-assinatura',
  templateUrl: './assinatura.component.html',
  styleUrl: './assinatura.component.css',
  imports: [CabecalhoComponent, IonButton, IonContent, IonFooter],
})
export class AssinaturaComponent {
  readonly janela = inject<Janela<string>>(Janela);

  private readonly messageService = inject(MessageService);

  /** What is being signed. */
  readonly texto = input('');
  /** The signature so far. */
  readonly gravada = input('');
  protected readonly imagem = linkedSignal(() => this.gravada());

  private readonly elemento = viewChild.required<ElementRef<HTMLCanvasElement>>('tela');
  /** Where the stroke was drawn to, and the last point of the finger; one that never moved has drawn nothing. */
  private traco?: { ate: Ponto; dedo: Ponto; riscou?: boolean };

  constructor() {
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      // Also once the phone was turned.
      const medida = new ResizeObserver(() => this.ajusta());
      medida.observe(this.elemento().nativeElement);
      destroyRef.onDestroy(() => medida.disconnect());
    });
  }

  protected comeca(evento: PointerEvent): void {
    this.elemento().nativeElement.setPointerCapture(evento.pointerId);
    const ponto = this.pontoDe(evento);
    this.traco = { ate: ponto, dedo: ponto };
    this.traca(evento);
  }

  /** From middle to middle between the points, so that a quick hand leaves curves and no corners. */
  protected traca(evento: PointerEvent): void {
    const { lapis } = this;
    const passos = evento.getCoalescedEvents();
    for (const passo of passos.length ? passos : [evento]) {
      if (!this.traco) return;
      const { ate, dedo } = this.traco;
      const ponto = this.pontoDe(passo);
      const meio = { x: (dedo.x + ponto.x) / 2, y: (dedo.y + ponto.y) / 2 };
      lapis.beginPath();
      lapis.moveTo(ate.x, ate.y);
      lapis.quadraticCurveTo(dedo.x, dedo.y, meio.x, meio.y);
      lapis.stroke();
      const riscou = this.traco.riscou || ponto.x !== dedo.x || ponto.y !== dedo.y;
      this.traco = { ate: meio, dedo: ponto, riscou };
    }
  }

  protected termina(): void {
    const riscou = this.traco?.riscou;
    this.traco = undefined;
    if (riscou) this.imagem.set(this.elemento().nativeElement.toDataURL('image/png'));
  }

  protected readonly touchVoltar = toque('sair da assinatura!', async () => {
    const texto = 'Sair sem salvar a assinatura?';
    if (await this.messageService.alertaComRetorno('atencao', texto, 'Sair')) await this.janela.fecha();
  });

  protected touchLimpar(): void {
    const { width, height } = this.elemento().nativeElement;
    this.lapis.clearRect(0, 0, width, height);
    this.imagem.set('');
  }

  private get lapis(): CanvasRenderingContext2D {
    return this.elemento().nativeElement.getContext('2d')!;
  }

  private pontoDe({ clientX, clientY }: PointerEvent): Ponto {
    const { left, top } = this.elemento().nativeElement.getBoundingClientRect();
    return { x: (clientX - left) * devicePixelRatio, y: (clientY - top) * devicePixelRatio };
  }

  /** As fine as the screen. A canvas forgets its picture with its size. */
  private async ajusta(): Promise<void> {
    const tela = this.elemento().nativeElement;
    tela.width = tela.clientWidth * devicePixelRatio;
    tela.height = tela.clientHeight * devicePixelRatio;
    Object.assign(this.lapis, { strokeStyle: COR, lineWidth: ESPESSURA * devicePixelRatio, lineCap: 'round' });
    if (!this.imagem()) return;
    const desenho = new Image();
    desenho.src = this.imagem();
    await desenho.decode();
    this.lapis.drawImage(desenho, 0, 0, tela.width, tela.height);
  }
}
