import {
  HttpErrorResponse,
  HttpHeaders,
  HttpResponse,
  provideHttpClient,
  withInterceptors,
} from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { ApiService } from './api.service';

const recusa = { mensagem: 'A tabela não existe.' };
const texto = JSON.stringify(recusa);

it.each([
  { tipo: 'json', error: recusa },
  { tipo: 'arraybuffer', error: new TextEncoder().encode(texto).buffer },
  { tipo: 'blob', error: new Blob([texto]) },
  { tipo: 'text', error: texto },
] as const)("tells a refusal in the server's words where $tipo was asked for", async ({ tipo, error }) => {
  const recusado = () => throwError(() => new HttpErrorResponse({ status: 404, error }));
  TestBed.configureTestingModule({ providers: [provideHttpClient(withInterceptors([recusado]))] });
  const pedido = TestBed.inject(ApiService).get('http://fabricante.test/x', { tipo });
  await expect(pedido).rejects.toMatchObject({ status: 404, message: recusa.mensagem });
});

it.each([
  { caso: 'no answer at all', body: null },
  { caso: 'an empty object', body: {} },
  { caso: 'a text of somebody else', body: 'ok' },
])('$caso is no success where a number has to come back', async ({ body }) => {
  const responde = () => of(new HttpResponse({ status: 200, body }));
  TestBed.configureTestingModule({ providers: [provideHttpClient(withInterceptors([responde]))] });
  const pedido = TestBed.inject(ApiService).post('http://fabricante.test/x', {}, { exige: 'id' });
  await expect(pedido).rejects.toMatchObject({ recusado: false, ilegivel: true });
});

it('the login page of a hotspot is no picture', async () => {
  const headers = new HttpHeaders({ 'Content-Type': 'text/html; charset=utf-8' });
  const responde = () => of(new HttpResponse({ status: 200, body: new Blob(['<html>']), headers }));
  TestBed.configureTestingModule({ providers: [provideHttpClient(withInterceptors([responde]))] });
  const pedido = TestBed.inject(ApiService).get('http://fabricante.test/x.png', { tipo: 'blob' });
  await expect(pedido).rejects.toMatchObject({ ilegivel: true });
});
