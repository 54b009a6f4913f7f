/*
 * Checks which permits count as expired and which required documents a client still lacks. Today's
 * date is passed in rather than read from the clock, so the results do not change with the day of
 * the run.
 */
import { FLAGS_PADRAO } from '../../public/conta/flags-da-conta';
import { alvarasVencidos, documentosFaltantes, temDocumentosDoPedido } from './documentos';

const HOJE = '10/03/2025';
/**
 * The default due date lies after `HOJE`, so a document is valid unless a case gives it another
 * date.
 */
const documento = (descricaoTipoDocumento: string, dataVencimento: string | null = '2026-01-01') => ({
  descricaoTipoDocumento,
  dataVencimento,
});

// The due day itself still counts as valid. Dates come in either order, year first or day first.
// An empty date never expires here, but null does.
it.each([
  { dataVencimento: '2025-03-09', vencido: true },
  { dataVencimento: '2025-03-10', vencido: false },
  { dataVencimento: '09/03/2025', vencido: true },
  { dataVencimento: '', vencido: false },
  { dataVencimento: null, vencido: true },
])('a permit due on $dataVencimento has expired: $vencido', ({ dataVencimento, vencido }) => {
  const flags = { ...FLAGS_PADRAO, validaTodosOsAlvarasExistentes: true };
  expect(alvarasVencidos([documento('CRF', dataVencimento)], HOJE, flags)).toEqual(vencido ? ['CRF'] : []);
});

// Only the first and the last spelling match: the accent in the second is enough to leave it out.
it('watches only the permits of the flags, whose spelling counts', () => {
  const tipos = ['ALVARA DE FUNCIONAMENTO', 'Alvará de funcionamento', 'Licença ANVISA', 'Alvara de Funcionamento'];
  const documentos = tipos.map((tipo) => documento(tipo, '2024-01-01'));
  const flags = { ...FLAGS_PADRAO, validaAlvaraFuncionamento: true };
  expect(alvarasVencidos(documentos, HOJE, flags)).toEqual([tipos[0], tipos[3]]);
});

it('asks for the documents of controlled products only when the order has some', () => {
  const obrigatorios = [
    { descricaoTipoDocumento: 'CRF', controlado: 0 },
    { descricaoTipoDocumento: 'AE', controlado: 1 },
  ];
  expect(documentosFaltantes([], obrigatorios)).toBe('CRF, AE');
  expect(documentosFaltantes([documento('AE')], obrigatorios)).toBe('CRF');
  // CRF alone is enough without controlled products, since AE is required only for those. A CRF
  // that ran out the day before does not count.
  expect(temDocumentosDoPedido([documento('CRF')], obrigatorios, false, HOJE)).toBe(true);
  expect(temDocumentosDoPedido([documento('CRF')], obrigatorios, true, HOJE)).toBe(false);
  expect(temDocumentosDoPedido([documento('CRF', '2025-03-09')], obrigatorios, false, HOJE)).toBe(false);
});
