/*
 * Runs `FonteOnline.cria` against a fake server that refuses one of three visits. The refusal must
 * not stop the visits after it, and the refused one must come back to the caller.
 */
import type { HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ServidorFalso } from '../../../testes/servidor-falso';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { FonteOnline } from './fonte-online';

const AGENDA = 'http://fabricante.test/api/agenda/online/';

it('schedules whom it can: a client with a visit in an agenda out of sight is left out, and named', async () => {
  const servidor = new ServidorFalso({
    [`GET ${AGENDA}findAll`]: [],
    // The list above is empty, so client 1002 can only be left out by this 422, which `coube`
    // turns into false.
    [`POST ${AGENDA}salvar`]: ({ body }: HttpRequest<{ cliente_id: number }>) =>
      body?.cliente_id === 1002 ? 422 : { id: 1 },
  });
  TestBed.configureTestingModule({ providers: [servidor.provedores] });
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    usuarioVendedores: [{ usuarioId: 157 }, { usuarioId: 158 }],
  } as DadosGerais;
  const novas = [1001, 1002, 1003].map((cliente_id) => {
    return { cliente_id, dataAgenda: '2026-03-10', usuario_id: 157, objetivoVisita_id: 1 };
  });
  expect(await TestBed.inject(FonteOnline).cria(novas)).toEqual([novas[1]]);
  // The list is asked for first, then each visit is posted in order, the refused one included.
  const [lista, ...feitas] = servidor.pedidos;
  expect(lista.params.get('usuarioId')).toBe('157,158');
  expect(feitas.map(({ body }) => body)).toEqual(novas);
});
