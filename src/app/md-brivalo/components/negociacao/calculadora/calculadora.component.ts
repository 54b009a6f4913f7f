/*
 * Builds an expression from the keys tapped and shows its value while it grows. The result is
 * derived from the expression, and "=" puts it in the expression's place, so that a sum can go on
 * from there.
 */
import { Component, computed, signal } from '@angular/core';
import { calculaExpressao } from './calcula-expressao';

const TECLADO = [
  ['c', '%', '/'],
  ['7', '8', '9', '*'],
  ['4', '5', '6', '-'],
  ['1', '2', '3', '+'],
  ['0', ',', '='],
] as const;

const CORES: Record<string, string | undefined> = { c: 'danger', '=': 'success' };
/**
 * Without grouping, because a result becomes the next expression, and "1.000" would have no value
 * there.
 */
const NUMERO = new Intl.NumberFormat('pt-BR', { maximumFractionDigits: 6, useGrouping: false });

/** For sums on the side: nothing leaves it. */
@Component({
  selector: 'app-calculadora',
  templateUrl: './calculadora.component.html',
  styleUrl: './calculadora.component.css',
})
export class CalculadoraComponent {
  protected readonly teclado = TECLADO;
  protected readonly expressao = signal('');
  protected readonly resultado = computed(() => {
    const valor = calculaExpressao(this.expressao());
    return valor === undefined ? '' : NUMERO.format(valor);
  });

  /** The next digit begins another sum. */
  private terminou = false;

  protected cor(tecla: string): string {
    return CORES[tecla] ?? (/\d/.test(tecla) ? 'dark' : 'warning');
  }

  protected touchCalcular(num: string): void {
    // After "=" a digit or comma starts afresh, while an operator continues with the result.
    const recomeca = this.terminou && /[\d,]/.test(num);
    this.terminou = num === '=';
    // On "=", an expression without a value stays as typed, ready to be corrected.
    if (recomeca) this.expressao.set(num);
    else if (num === 'c') this.expressao.set('');
    else if (num === '=') this.expressao.set(this.resultado() || this.expressao());
    // An operator takes the place of the one before it.
    else if (/[*/+-]/.test(num)) this.expressao.update((texto) => texto.replace(/[*/+-]$/, '') + num);
    else this.expressao.update((texto) => texto + num);
  }
}
