import { afterNextRender, Component, computed, type ElementRef, input, output, signal, viewChild } from '@angular/core';
import { numeroDe } from '../../util/numero-de';

const MILHARES = /^\d{1,3}(\.\d{3})+(,\d*)?$/;

/**
 * A number under a big thumb. A tap empties the field; until something is typed the former value stands behind it in
 * grey and goes on counting, so that an emptied field never changes a figure.
 *
 * `<app-campo-numero rotulo="Quantidade" [valor]="quantidade()" (digita)="quantidade.set($event)" />`
 */
@Component({
  selector: 'app-campo-numero',
  template: `
    <label>
      <span>{{ rotulo() }}</span>
      <input
        #campo
        type="text"
        [inputMode]="inteiro() ? 'numeric' : 'decimal'"
        enterkeyhint="done"
        autocomplete="off"
        [id]="nome()"
        [readOnly]="bloqueado()"
        [value]="digitado() ?? texto()"
        [placeholder]="anterior()"
        (focus)="entra(campo)"
        (click)="recomeca(campo)"
        (input)="muda(campo)"
        (keyup.enter)="campo.blur()"
        (blur)="sai(campo)"
      />
    </label>
  `,
  styleUrl: './campo-numero.component.css',
  host: { '[class.bloqueado]': 'bloqueado()' },
})
export class CampoNumeroComponent {
  readonly rotulo = input.required<string>();
  readonly valor = input<number | null>();
  /** Of the element, for whoever looks it up. */
  readonly nome = input('');
  /** Decimal places that always show, and the most that can be typed; 0: up to four, as needed. */
  readonly casas = input(0);
  /** Nothing behind a comma counts. */
  readonly inteiro = input(false);
  /** "1.000" is a thousand, as it is written here, and not 1 with three decimals. */
  readonly milhares = input(false);
  /** A tap leaves a value other than 0 where it is, selected: the next key writes over it. */
  readonly mantem = input(false);
  /** What counts once everything typed is deleted again; the former value unless given. */
  readonly vazio = input<number>();
  readonly bloqueado = input(false);
  /** Ready to be typed into as soon as it shows. */
  readonly foca = input(false);
  readonly digita = output<number | null>();
  /** The field was left; whether something had been typed. */
  readonly deixa = output<boolean>();

  /** Undefined while the seller is elsewhere. */
  protected readonly digitado = signal<string | undefined>(undefined);
  /** The value at the last tap into the field. */
  private readonly valorAnterior = signal<number | null | undefined>(undefined);
  private readonly formato = computed(
    () => new Intl.NumberFormat('pt-BR', { minimumFractionDigits: this.casas(), maximumFractionDigits: 4 }),
  );
  protected readonly texto = computed(() => this.formata(this.valor()));
  protected readonly anterior = computed(() => this.formata(this.valorAnterior()));

  private readonly campo = viewChild.required<ElementRef<HTMLInputElement>>('campo');

  constructor() {
    afterNextRender(() => {
      if (!this.foca()) return;
      const campo = this.campo().nativeElement;
      const foca = () => campo.focus({ preventScroll: true });
      // What doesn't show yet can't take the focus.
      const janela = campo.closest('ion-modal.overlay-hidden');
      if (janela) janela.addEventListener('ionModalDidPresent', foca, { once: true });
      else foca();
    });
  }

  protected entra(campo: HTMLInputElement): void {
    if (this.bloqueado()) return;
    this.valorAnterior.set(this.valor());
    const inicio = this.mantem() && this.valor() ? this.texto() : '';
    this.digitado.set(inicio);
    // At once: a key that comes before the screen is drawn would land in the middle of the former value.
    campo.value = inicio;
    campo.select();
  }

  /** The cursor would stand before what was just typed, and make 1210 of a 10 that should be 12. */
  protected recomeca(campo: HTMLInputElement): void {
    if (!this.digitado()) return;
    if (this.mantem()) return campo.select();
    this.sai(campo);
    this.entra(campo);
  }

  protected muda(campo: HTMLInputElement): void {
    const numerico = campo.value.replace(/[^\d.,]/g, '');
    // One separator, or points between thousands: nothing else can be typed or pasted.
    const umSeparador = MILHARES.test(numerico) ? numerico : numerico.replace(/([.,].*?)[.,]+/g, '$1');
    const limpo = this.cortaCasas(umSeparador);
    if (limpo !== campo.value) campo.value = limpo;
    this.digitado.set(limpo);
    if (!limpo && this.vazio() !== undefined) this.valorAnterior.set(this.vazio());
    const numero = numeroDe(limpo, this.milhares()) ?? this.valorAnterior() ?? null;
    this.digita.emit(this.inteiro() && numero !== null ? Math.trunc(numero) : numero);
  }

  protected sai(campo: HTMLInputElement): void {
    const digitou = Boolean(this.digitado());
    if (this.digitado() === undefined) return;
    // Left before the screen was drawn, the field would stay as empty as the tap has made it.
    campo.value = this.texto();
    this.digitado.set(undefined);
    this.deixa.emit(digitou);
  }

  private cortaCasas(texto: string): string {
    if (this.inteiro()) return texto.replace(/,.*/, ',');
    const semDecimais = this.milhares() && MILHARES.test(texto) && !texto.includes(',');
    if (!this.casas() || semDecimais) return texto;
    const fim = texto.lastIndexOf(texto.includes(',') ? ',' : '.');
    return fim < 0 ? texto : texto.slice(0, fim + 1 + this.casas());
  }

  private formata(valor: number | null | undefined): string {
    return valor == null ? '' : this.formato().format(valor);
  }
}
