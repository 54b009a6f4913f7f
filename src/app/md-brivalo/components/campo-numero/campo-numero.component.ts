import { afterNextRender, Component, computed, type ElementRef, input, output, signal, viewChild } from '@angular/core';
import { numeroDe } from '../../../public/util/numero-de';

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
        inputmode="decimal"
        enterkeyhint="done"
        autocomplete="off"
        [id]="nome()"
        [readOnly]="bloqueado()"
        [value]="digitado() ?? texto()"
        [placeholder]="anterior()"
        (focus)="entra()"
        (input)="muda(campo)"
        (keyup.enter)="campo.blur()"
        (blur)="sai()"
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
  /** Decimal places that always show. */
  readonly casas = input(0);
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
      if (this.foca()) this.campo().nativeElement.focus({ preventScroll: true });
    });
  }

  protected entra(): void {
    if (this.bloqueado()) return;
    this.valorAnterior.set(this.valor());
    this.digitado.set('');
  }

  protected muda(campo: HTMLInputElement): void {
    // Digits and one separator: nothing else can be typed or pasted.
    const limpo = campo.value.replace(/[^\d.,]/g, '').replace(/([.,].*?)[.,]+/g, '$1');
    if (limpo !== campo.value) campo.value = limpo;
    this.digitado.set(limpo);
    this.digita.emit(numeroDe(limpo) ?? this.valorAnterior() ?? null);
  }

  protected sai(): void {
    const digitou = Boolean(this.digitado());
    if (this.digitado() === undefined) return;
    this.digitado.set(undefined);
    this.deixa.emit(digitou);
  }

  private formata(valor: number | null | undefined): string {
    return valor == null ? '' : this.formato().format(valor);
  }
}
