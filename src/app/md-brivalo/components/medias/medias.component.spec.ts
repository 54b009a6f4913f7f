/*
 * Checks the text of the averages for a null figure, which shows as 0, and for a missing one,
 * which is left out.
 */
import { TestBed } from '@angular/core/testing';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { MediasComponent } from './medias.component';

it.each([
  {
    caso: 'a sale that lacks a figure',
    medias: { prazoMedidoTotal: 28.04, descontoMedioTotal: null },
    texto: 'Prazo: 28 dias Desconto: 0 %',
  },
  { caso: 'a quotation, which knows no discount', medias: { prazoMedidoTotal: 45 }, texto: 'Prazo: 45 dias' },
])('shows the averages of $caso', async ({ medias, texto }) => {
  // Both flags are on, so in the quotation case only the missing figure can hide the discount.
  TestBed.inject(ValidaFlagsUtil).define({
    exibePrazoMedioRelatoriosDeVendas: true,
    exibeDescontoMedioRelatoriosDeVendas: true,
  });
  const tela = TestBed.createComponent(MediasComponent);
  tela.componentRef.setInput('medias', medias);
  await tela.whenStable();
  const { children } = tela.nativeElement as HTMLElement;
  // Each child element is trimmed and joined by one space, so template whitespace does not matter.
  expect([...children].map((e) => e.textContent.trim()).join(' ')).toBe(texto);
});
