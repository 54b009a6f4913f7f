/*
 * Checks which stored documents count as expired permits on a fixed day, with validaCrf switched
 * on, for the whole list and for one client.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { Relogio } from '../../public/relogio';
import { ChecagensDoCliente } from './checagens-do-cliente';

it('marks the clients with an expired permit, however its date is written', async () => {
  await abreBancoDeTeste();
  TestBed.inject(Relogio).agora = () => new Date(2026, 2, 10, 12);
  TestBed.inject(ValidaFlagsUtil).define({ validaCrf: true });
  const datas = ['2026-03-09', '2026-03-10', '', null, '31/12/2025', '01/04/2026'];
  await insere(
    'cliente_documento',
    ...datas.map((dataVencimento, i) => ({
      clienteId: i + 1,
      descricaoTipoDocumento: 'CRF',
      dataVencimento: dataVencimento as string,
    })),
    { clienteId: 7, descricaoTipoDocumento: 'Outro', dataVencimento: '2020-01-01' },
  );
  const checagens = TestBed.inject(ChecagensDoCliente);
  // Ids follow the order of the dates, from 1. Yesterday's date (1), null (4) and 31/12/2025 (5)
  // are expired; a permit that ends today (2) still holds, and the old document of client 7 is of
  // another kind.
  expect([...(await checagens.clientesComAlvaraVencido())]).toEqual([1, 4, 5]);
  expect(await checagens.getAlvarasVencidos(5)).toEqual(['CRF']);
});
