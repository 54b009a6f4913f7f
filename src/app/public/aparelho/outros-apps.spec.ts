/*
 * Tests the addresses that `OutrosApps` opens in a browser, with `window.open` replaced so that no
 * page opens.
 */
import { TestBed } from '@angular/core/testing';
import { OutrosApps } from './outros-apps';

// Without its zero the second number has 10 digits and the first has 11, so both get 55 in front.
// The third has 13 and stays as it is.
it.each([
  { caso: 'with its city code', telefone: '(11) 98765-4321', numero: '5511987654321' },
  { caso: 'with the zero of a long-distance call', telefone: '011 3456-7890', numero: '551134567890' },
  { caso: 'with the code of the country', telefone: '+55 11 98765-4321', numero: '5511987654321' },
])('opens the chat of a number $caso', ({ telefone, numero }) => {
  const abre = vi.spyOn(window, 'open').mockReturnValue(null);
  TestBed.inject(OutrosApps).abrirWhatsappCliente(telefone, 'Zé & Cia');
  // An "&" left as it is would end the text at "Zé ".
  expect(abre).toHaveBeenLastCalledWith(`https://wa.me/${numero}?text=Ol%C3%A1%2C%20Z%C3%A9%20%26%20Cia!`, '_blank');
});

it('leaves out what an address lacks', async () => {
  const abre = vi.spyOn(window, 'open').mockReturnValue(null);
  await TestBed.inject(OutrosApps).iniciarNavegacao({ logradouro: 'Rua A', numero: null, cidade: 'Santos' });
  expect(abre).toHaveBeenLastCalledWith('https://www.google.com/maps?q=Rua%20A%2C%20Santos', '_blank');
});
