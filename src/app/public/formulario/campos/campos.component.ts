import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { temMascara } from '../../util/mascara.util';
import { EsvaziaAoFocarDirective } from '../esvazia-ao-focar/esvazia-ao-focar.directive';
import { type Campo, falhasDe, mascaraAoDigitar, type NomeDe, type Tipo } from './campo';

const TECLADO = { type: 'text', inputmode: 'text', autocapitalize: 'words' } as const;
const TECLADOS: Partial<Record<Tipo, Pick<Partial<HTMLIonInputElement>, keyof typeof TECLADO>>> = {
  // The CNPJ may hold letters.
  documento: { autocapitalize: 'characters' },
  cnpj: { autocapitalize: 'characters' },
  inteiro: { inputmode: 'numeric' },
  cep: { inputmode: 'numeric' },
  data: { inputmode: 'numeric' },
  telefone: { type: 'tel', inputmode: 'tel' },
  email: { type: 'email', inputmode: 'email', autocapitalize: 'off' },
  uf: { autocapitalize: 'characters' },
};

/** The fields of a form: each with its keyboard, its mask and, under it, what is wrong. */
@Component({
  selector: 'app-campos',
  templateUrl: './campos.component.html',
  styleUrl: './campos.component.css',
  imports: [EsvaziaAoFocarDirective, IonInput, IonSelect, IonSelectOption, IonToggle],
})
export class CamposComponent<D extends object> {
  readonly campos = input.required<readonly Campo<D>[]>();
  readonly dados = input.required<D>();
  /** Also under fields that nobody has touched, as after an attempt to send. */
  readonly mostraFalhas = input(false);
  /** The changed value alone: a look-up may fill in others while the seller types. */
  readonly mudou = output<Partial<D>>();
  /** A changed value, once the field is left or Enter is typed. */
  readonly confirmado = output<NomeDe<D>>();

  /** A form that starts again starts untouched. */
  private readonly tocados = linkedSignal<boolean, ReadonlySet<string>>({
    source: this.mostraFalhas,
    computation: () => new Set(),
  });
  protected readonly falhas = computed(() => {
    const falhas = falhasDe(this.campos(), this.dados());
    const visiveis = Object.entries(falhas).filter(([nome]) => this.mostraFalhas() || this.tocados().has(nome));
    return Object.fromEntries(visiveis) as typeof falhas;
  });

  protected tecladoDe({ tipo }: Campo<D>) {
    return { ...TECLADO, ...(tipo && TECLADOS[tipo]) };
  }

  protected classesDe({ nome, meia, bloqueado }: Campo<D>) {
    const falha = Boolean(this.falhas()[nome]);
    // Each blur makes the ion- marks anew from those that Angular's own forms set.
    const marcas = { 'ng-invalid': falha, 'ng-touched': falha, 'ion-invalid': falha, 'ion-touched': falha };
    return { ...marcas, meia, bloqueado };
  }

  protected texto({ nome }: Campo<D>): string {
    return (this.dados()[nome] as string | undefined) ?? '';
  }

  protected marcado({ nome }: Campo<D>): boolean {
    return Boolean(this.dados()[nome]);
  }

  protected muda({ nome }: Campo<D>, valor: unknown): void {
    this.mudou.emit({ [nome]: valor } as Partial<D>);
  }

  protected digita(campo: Campo<D>, { target }: Event): void {
    const ionInput = target as HTMLIonInputElement;
    const digitado = ionInput.querySelector('input');
    if (digitado && temMascara(campo.tipo)) ionInput.value = mascaraAoDigitar(campo.tipo, digitado);
    this.muda(campo, ionInput.value);
  }

  protected escolhe(campo: Campo<D>, valor: string): void {
    this.muda(campo, valor);
    this.confirmado.emit(campo.nome);
  }

  protected toca({ nome }: Campo<D>): void {
    this.tocados.update((tocados) => new Set(tocados).add(nome));
  }

  /** What Enter does on a phone: the change is confirmed and the keyboard goes. */
  protected termina({ target }: Event): void {
    (target as HTMLElement).blur();
  }
}

/** Scrolls to it; a focus could empty the field. */
export function mostraPrimeiraFalha(tela: HTMLElement): void {
  // The marks come with the next drawing.
  setTimeout(() => tela.querySelector('.ion-invalid')?.scrollIntoView({ block: 'center', behavior: 'smooth' }));
}
