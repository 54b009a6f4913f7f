/*
 * Follows a client's point from the device to the server, against a test database and a fake
 * server. The point is stored, survives an attempt to send it and a download of the former one,
 * and leaves the device once the server answers.
 */
import { TestBed } from '@angular/core/testing';
import { abreAgenda } from '../../../testes/abre-agenda';
import { ServidorFalso } from '../../../testes/servidor-falso';
import { FonteDoAparelho } from '../fonte/fonte-do-aparelho';
import { PontoDoCliente } from './ponto-do-cliente';

const URL = 'POST http://fabricante.test/api/agenda/online/enderecoCliente';

it('a point taken offline counts at once, and reaches the server with the next synchronisation', async () => {
  const servidor = new ServidorFalso({});
  TestBed.configureTestingModule({ providers: [servidor.provedores] });
  const banco = await abreAgenda();
  await banco.executeSql(
    'INSERT INTO AGENDA_CLIENTE_ENDERECO (cliente_id, latitude, longitude) VALUES (1001, -25, -49)',
  );
  const ponto = TestBed.inject(PontoDoCliente);
  const fonte = TestBed.inject(FonteDoAparelho);
  expect(await fonte.pontoDoCliente(1001)).toEqual({ latitude: -25, longitude: -49 });

  const agora = '2026-03-10 09:00:00';
  const marcacao = { latitude: '-25.5', longitude: '-49.5', precisao: 12, dataHora: agora, version: agora };
  await ponto.guarda({ ...marcacao, observacao: '', uuid: 'ponto-1', cliente_id: 1001 });
  await ponto.enviaPendentes();
  // A download brings the former point back.
  await banco.executeSql('UPDATE AGENDA_CLIENTE_ENDERECO SET latitude = -25, longitude = -49');
  // The mark is still waiting, so it wins over the address row that the download has just set back
  // to -25 and -49.
  expect(await fonte.pontoDoCliente(1001)).toEqual({ latitude: -25.5, longitude: -49.5 });

  servidor.respostas = { [URL]: {} };
  await ponto.enviaPendentes();
  // The mark holds its coordinates as text; the request carries them as numbers.
  expect(servidor.pedidos.at(-1)?.body).toEqual({ clienteId: 1001, latitude: -25.5, longitude: -49.5, precisao: 12 });
  // The mark is deleted only after the post has succeeded.
  expect(await ponto.tomadoAqui(1001)).toBeUndefined();
});
