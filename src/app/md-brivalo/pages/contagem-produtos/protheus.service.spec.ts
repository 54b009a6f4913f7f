/*
 * Runs ProtheusService.envia against a fake PedidoDireto and checks which answers count as
 * success, what error the others become, and the exact request. Each case gives an answer, or none
 * to stand for a broken connection.
 */
import { TestBed } from '@angular/core/testing';
import { PedidoDireto, type RespostaDireta } from '../../../public/aparelho/pedido-direto';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { ProtheusService } from './protheus.service';

it.each<{ caso: string; resposta?: RespostaDireta; falha?: object }>([
  { caso: 'any 2xx is a success', resposta: { status: 204 } },
  {
    caso: 'a refusal is told in its words',
    resposta: { status: 422, corpo: { mensagem: 'Loja fechada.' } },
    falha: { message: 'Loja fechada.' },
  },
  {
    caso: 'a page of HTML is not',
    resposta: { status: 500, corpo: '<html>' },
    falha: { message: 'O servidor respondeu com o erro 500.' },
  },
  { caso: 'no answer is no success', falha: { semConexao: true } },
  {
    caso: 'nor is the login page of a hotspot',
    resposta: { status: 200, corpo: '<!DOCTYPE html><html>Wi-Fi grátis' },
    falha: { semConexao: true },
  },
])('$caso', async ({ resposta, falha }) => {
  // A request without an answer makes the service log a warning; this keeps it out of the test
  // output.
  vi.spyOn(console, 'warn').mockReturnValue();
  const pedidos: unknown[][] = [];
  const post = async (...pedido: unknown[]) => {
    pedidos.push(pedido);
    // A plain network error, which the service has to turn into one with semConexao set.
    if (!resposta) throw new TypeError('Failed to fetch');
    return resposta;
  };
  TestBed.configureTestingModule({ providers: [{ provide: PedidoDireto, useValue: { post } }] });
  TestBed.inject(ValidaFlagsUtil).define({ urlProtheus: 'http://erp.test' });
  const headersProtheus: Record<string, string> = { Authorization: 'Basic x' };
  TestBed.inject(CargaInicialUtil).dadosGerais = { headersProtheus } as DadosGerais;
  const envio = TestBed.inject(ProtheusService).envia('/rest/x', { a: 1 });
  if (falha) await expect(envio).rejects.toMatchObject(falha);
  else await expect(envio).resolves.toBeUndefined();
  // Compared as a whole list, so each case also proves that there was a single post, with no
  // second try after a failure. The account's header has to arrive beside the content type.
  expect(pedidos).toEqual([
    ['http://erp.test/rest/x', { a: 1 }, { 'Content-Type': 'application/json', ...headersProtheus }],
  ]);
});
