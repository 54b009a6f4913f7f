/*
 * Drives the number field through real DOM events and checks what it emits and shows. The tests
 * cover how separators are read, typing that outruns the drawing of the screen, and repeated taps
 * with and without mantem.
 */
import { TestBed } from '@angular/core/testing';
import { CampoNumeroComponent } from './campo-numero.component';

// Without milhares a point is a decimal separator: "12.345" with two places is cut to "12.34".
// With it, the same text is a complete group of thousands and stays 12345. A lone "x" is stripped
// to nothing, so the former 7.1 counts, or vazio where it is given.
it.each([
  { teclas: '6,5', valor: 6.5 },
  { teclas: '6,5,', valor: 6.5 },
  { teclas: '1.234,50', valor: 1234.5 },
  { teclas: '1.000', valor: 1 },
  { teclas: '1.000', milhares: true, valor: 1000 },
  { teclas: '1.234,567', casas: 2, milhares: true, valor: 1234.56 },
  { teclas: '12.345', casas: 2, milhares: true, valor: 12345 },
  { teclas: '12.345', casas: 2, valor: 12.34 },
  { teclas: 'x', valor: 7.1 },
  { teclas: 'x', vazio: 0, valor: 0 },
])(
  'takes $teclas for $valor, typed before the screen has answered the tap',
  async ({ teclas, milhares = false, casas = 0, vazio, valor }) => {
    const tela = TestBed.createComponent(CampoNumeroComponent);
    const entradas = { rotulo: 'Preço', valor: 7.1, milhares, casas, vazio };
    for (const [nome, entrada] of Object.entries(entradas)) tela.componentRef.setInput(nome, entrada);
    await tela.whenStable();
    const digitados: (number | null)[] = [];
    tela.componentInstance.digita.subscribe((digitado) => digitados.push(digitado));
    const campo = (tela.nativeElement as HTMLElement).querySelector('input')!;
    // Nothing waits for a redraw between here and the keys, so the focus handler itself must empty
    // the field. Otherwise the keys would be appended to the former value.
    campo.dispatchEvent(new Event('focus'));
    for (const tecla of teclas) {
      campo.value += tecla;
      campo.dispatchEvent(new Event('input'));
    }
    expect(digitados.at(-1)).toBe(valor);
  },
);

it('begins anew with a further tap, and keeps what was typed before when nothing follows', async () => {
  const tela = TestBed.createComponent(CampoNumeroComponent);
  tela.componentRef.setInput('rotulo', 'Quantidade');
  // Feeds each emitted number back as the value, as a parent would; the next tap takes its former
  // value from there.
  tela.componentInstance.digita.subscribe((digitado) => tela.componentRef.setInput('valor', digitado));
  await tela.whenStable();
  const campo = (tela.nativeElement as HTMLElement).querySelector('input')!;
  const digita = async (texto: string) => {
    campo.value += texto;
    campo.dispatchEvent(new Event('input'));
    await tela.whenStable();
  };
  campo.dispatchEvent(new Event('focus'));
  // The click that belongs to the first tap changes nothing, because nothing has been typed yet.
  campo.click();
  await digita('10');
  // Now "10" has been typed, so this tap leaves and enters the field again: 10 becomes the
  // placeholder and the field is empty. Without that, the next keys would make 1012.
  campo.click();
  await digita('12');
  campo.click();
  await tela.whenStable();
  expect([campo.value, campo.placeholder]).toEqual(['', '12']);
  // Leaving without typing writes the formatted value back, although the field was empty.
  campo.dispatchEvent(new Event('blur'));
  await tela.whenStable();
  expect(campo.value).toBe('12');
});

it('is written over at a further tap where a tap keeps the value', async () => {
  const tela = TestBed.createComponent(CampoNumeroComponent);
  for (const [nome, entrada] of Object.entries({ rotulo: 'Desconto', valor: 0, mantem: true })) {
    tela.componentRef.setInput(nome, entrada);
  }
  tela.componentInstance.digita.subscribe((digitado) => tela.componentRef.setInput('valor', digitado));
  await tela.whenStable();
  const campo = (tela.nativeElement as HTMLElement).querySelector('input')!;
  const digita = async (tecla: string) => {
    // Replaces the selection as a real key does. Appending to the value would ignore what the tap
    // has selected.
    campo.setRangeText(tecla, campo.selectionStart!, campo.selectionEnd!, 'end');
    campo.dispatchEvent(new Event('input'));
    await tela.whenStable();
  };
  campo.dispatchEvent(new Event('focus'));
  campo.click();
  await digita('2');
  // Where the thumb lands, the cursor stands.
  campo.setSelectionRange(0, 0);
  // Must select the whole "2" despite the cursor at the start, so that the 3 replaces it;
  // otherwise the result would be 32.
  campo.click();
  await digita('3');
  expect(tela.componentInstance.valor()).toBe(3);
});
