import { TestBed } from '@angular/core/testing';
import { CelularDeTeste } from '../../../testes/celular-de-teste';
import { ArquivosUtil } from './arquivos.util';

const pdf = new File(['%PDF'], 'pedido.pdf');

it.each([
  { caso: 'opens', toques: ['Download'], falhas: [], feito: ['abre pedido.pdf'] },
  { caso: 'sends', toques: ['Whatsapp'], falhas: [], feito: ['envia pedido.pdf'] },
  { caso: 'only keeps', toques: ['Voltar'], falhas: [], feito: [] },
  { caso: 'saves what could not be sent', toques: ['Whatsapp', 'SIM'], falhas: ['envia'], feito: ['copia pedido.pdf'] },
  {
    caso: 'saves what could not be opened',
    toques: ['Download', 'SIM'],
    falhas: ['abre'],
    feito: ['copia pedido.pdf'],
  },
  { caso: 'leaves what could not be opened', toques: ['Download', 'NÃO'], falhas: ['abre'], feito: [] },
])('the seller $caso a file', async ({ toques, falhas, feito }) => {
  const celular = Object.assign(new CelularDeTeste(), { toques, falhas });
  TestBed.configureTestingModule({ providers: celular.provedores });
  await TestBed.inject(ArquivosUtil).ofereceArquivo(pdf);
  expect(celular.guardados).toEqual([pdf]);
  expect(celular.feito).toEqual(feito);
});

it('says so when a file could not be saved either', async () => {
  const celular = Object.assign(new CelularDeTeste(), { toques: ['Whatsapp', 'SIM'], falhas: ['envia', 'copia'] });
  TestBed.configureTestingModule({ providers: celular.provedores });
  await TestBed.inject(ArquivosUtil).ofereceArquivo(pdf);
  expect(celular.avisos.at(-1)).toContain('Erro ao salvar no aparelho!');
});
