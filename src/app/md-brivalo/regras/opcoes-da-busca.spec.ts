/*
 * Checks which places the product search offers to different accounts, and which texts pass for a
 * barcode. The integrations are the app's own, so a change to their `opcoesDeBusca` changes the
 * lists expected here.
 */
import { integracaoDe } from '../integracoes/integracoes';
import { FLAGS_PADRAO } from '../../public/conta/flags-da-conta';
import { eCodigoDeBarras, opcoesPadrao } from './opcoes-da-busca';

it.each([
  {
    caso: 'car parts',
    conta: { integracao: integracaoDe('SAP', ''), flags: { ramoAtuacao: 'AUTOMOTIVO' } },
    esperado: 'Cód Orig Aplic Desc Forn Ref Prom',
  },
  {
    caso: 'car parts with barcodes',
    conta: {
      integracao: integracaoDe('DEMO', ''),
      flags: { ramoAtuacao: 'AUTOMOTIVO', utilizaRegraPadraoQuarvoDois: true },
    },
    esperado: 'Cód Orig Barra Desc Forn Ref',
  },
  {
    caso: 'brands',
    conta: { integracao: integracaoDe('PC_SISTEMAS', '') },
    esperado: 'Cód Barra Desc Forn P.A Desc. Marca',
  },
  {
    caso: 'groups',
    conta: { integracao: integracaoDe('BONTEL_WEB', '') },
    esperado: 'Cód Barra Desc Forn P.A G. Prod',
  },
])('options of the search: $caso', ({ conta, esperado }) => {
  // The flags of the case come last to win over the defaults; a case without flags runs on the
  // defaults alone.
  const opcoes = opcoesPadrao({ ...conta, flags: { ...FLAGS_PADRAO, ...conta.flags } });
  // The order counts: the places of the trade come first, then those of the integration, as "Prom"
  // after "Ref".
  expect(opcoes.map(({ val }) => val).join(' ')).toBe(esperado);
  expect(opcoes.filter(({ isChecked }) => isChecked)).toEqual([{ val: 'Desc', isChecked: true }]);
});

// The lengths lie on both sides of the limits: 10 and 15 digits fail, 11 and 14 pass.
it.each([
  ['1234567890', false],
  ['12345678901', true],
  ['78912345678901', true],
  ['789123456789012', false],
  ['DIPIRONA 500', false],
])('%s is a barcode: %s', (texto, esperado) => expect(eCodigoDeBarras(texto)).toBe(esperado));
