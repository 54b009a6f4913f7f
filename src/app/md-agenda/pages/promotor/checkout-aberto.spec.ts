/*
 * Tests the life of a promoter's check-out from its start through answers and finishing to its
 * arrival at the server, using a test database and a fake server. The helper liga sets up the
 * seller and a form with one step, and lets each test decide how the server responds. The cases
 * follow check-outs that wait for a connection, one refused after the next has begun, and one
 * reopened while a sending run is under way. EnvioDeCheckouts is run by hand to stand for a later
 * attempt.
 */
import type { HttpRequest } from '@angular/common/http';
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { ServidorFalso } from '../../../../testes/servidor-falso';
import { CheckoutTempRepository } from '../../../md-brivalo/repositories/checkout-temp.repository';
import { Rede } from '../../../public/aparelho/rede';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { EnvioDeCheckouts } from '../../sync/envio-de-checkouts';
import { CheckoutAberto } from './checkout-aberto';

const LOJA = { id: 1, descricao: 'Loja' };

interface Corpo {
  passos: { resposta: string }[];
}

/**
 * The callback is asked for each request that gets through, so a test can change the outcome
 * midway through a variable it closes over.
 */
async function liga(responde: (pedido: HttpRequest<Corpo>) => unknown) {
  const avisos: string[] = [];
  // Keeps only the text of each alert, so a test can look for the server's message in it.
  const alertaComOk = async (_: string, texto: object) => void avisos.push(String(texto));
  const servidor = new ServidorFalso({ 'POST http://fabricante.test/api/promotorCheckout/salvar': responde });
  TestBed.configureTestingModule({
    providers: [servidor.provedores, { provide: MessageService, useValue: { alertaComOk } }],
  });
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
  await abreBancoDeTeste();
  // One step is enough: comeca copies it into each new check-out with an empty answer.
  await insere('CHEKOUT_PASSO', { id: 1, checkoutId: 1, descricao: 'Fachada' });
  return { aberto: TestBed.inject(CheckoutAberto), avisos, servidor };
}

it('check-outs of two shops without a connection both arrive, each once and with its own answers', async () => {
  // Requests by idempotency key. A repeated attempt lands on the same entry, so the size of the
  // map counts check-outs, not attempts.
  const chegaram = new Map<string | null, string>();
  let perde = true;
  const { aberto } = await liga(({ headers, body }) => {
    const [chave, conteudo] = [headers.get('Idempotency-Key'), JSON.stringify(body)];
    // An attempt under a known key must carry the same body as the first; a new key is compared
    // with itself and passes.
    expect(chegaram.get(chave) ?? conteudo).toBe(conteudo);
    chegaram.set(chave, conteudo);
    // The request is recorded even when the reply is 0, as if it had arrived and the response was
    // lost.
    return perde ? 0 : { id: 1 };
  });

  await aberto.comeca(LOJA);
  const checkout = (await aberto.busca())!;
  const [passo] = await aberto.passos(checkout);
  await aberto.responde(passo, { resposta: 'limpa' });
  // Another window shows the forms to choose from still.
  await aberto.comeca(LOJA);
  // The second comeca found the open check-out and left its answer alone.
  expect(await aberto.passos(checkout)).toMatchObject([{ resposta: 'limpa' }]);
  expect(await aberto.finaliza(checkout)).toBe('espera');

  // The next shop, without a connection too.
  await aberto.comeca(LOJA);
  const seguinte = (await aberto.busca())!;
  const [doSeguinte] = await aberto.passos(seguinte);
  // The same form begun again has fresh steps; the answer of the first shop does not carry over.
  expect(doSeguinte).toMatchObject({ resposta: null });
  await aberto.responde(doSeguinte, { resposta: 'suja' });
  expect(await aberto.finaliza(seguinte)).toBe('espera');

  perde = false;
  await TestBed.inject(EnvioDeCheckouts).enviaPendentes();
  const respostas = [...chegaram.values()].map((corpo) => (JSON.parse(corpo) as Corpo).passos[0].resposta);
  // Two entries in order of first arrival, although the first check-out may have been sent more
  // than once.
  expect(respostas).toEqual(['limpa', 'suja']);
  expect(await TestBed.inject(CheckoutTempRepository).findAll()).toEqual([]);
});

it('a check-out that the server refuses later opens again, behind the one begun since', async () => {
  // Read at each request: 0 keeps the first check-out waiting, and the 422 set further down
  // refuses it.
  let resposta: unknown = 0;
  const { aberto, avisos } = await liga(() => resposta);
  await aberto.comeca(LOJA);
  const checkout = (await aberto.busca())!;
  await aberto.finaliza(checkout);
  await aberto.comeca(LOJA);
  const seguinte = (await aberto.busca())!;
  resposta = new HttpErrorResponse({ status: 422, error: { mensagem: 'Falta a foto.' } });
  await TestBed.inject(EnvioDeCheckouts).enviaPendentes();
  expect(avisos.join()).toContain('Falta a foto.');
  // The refused one is open again too, but the newer one keeps its place on the screen.
  expect(await aberto.busca()).toEqual(seguinte);
  await aberto.descarta(seguinte);
  // With the newer one discarded, the refused one comes up with its step still stored.
  expect(await aberto.passos((await aberto.busca())!)).toHaveLength(1);
  expect((await aberto.busca())?.uuid).toBe(checkout.uuid);
});

it('can be corrected as long as no server was in reach', async () => {
  const { aberto, servidor } = await liga(() => 0);
  const envio = TestBed.inject(EnvioDeCheckouts);
  servidor.aoAlcance = false;
  await aberto.comeca(LOJA);
  const checkout = (await aberto.busca())!;
  expect(await aberto.finaliza(checkout)).toBe('espera');
  // No request reached a server, so reopening is allowed and the same check-out is open again.
  expect([await envio.reabre(checkout), (await aberto.busca())?.uuid]).toEqual([true, checkout.uuid]);
  // While a run looks for the server too: what is open again stays, what is corrected by then goes corrected.
  await aberto.finaliza(checkout);
  const repositorio = TestBed.inject(CheckoutTempRepository);
  // Reopens the check-out at the moment the run checks the connection. reabre resolves to true, so
  // the run goes on as if the server were in reach, yet must send nothing.
  const alcance = vi.spyOn(TestBed.inject(Rede), 'alcanca').mockImplementation(() => envio.reabre(checkout));
  await envio.enviaPendentes();
  expect([servidor.pedidos, await aberto.busca()]).toEqual([[], { ...checkout, finalizado: null }]);
  // Finishes through the repository, because finaliza of CheckoutAberto would start a sending run
  // of its own.
  await repositorio.finaliza(checkout);
  // This time the check-out is reopened, corrected and finished again within the connection check,
  // so the run must read the answers after it.
  alcance.mockImplementation(async () => {
    await envio.reabre(checkout);
    await aberto.responde((await aberto.passos(checkout))[0], { resposta: 'corrigida' });
    await repositorio.finaliza(checkout);
    return true;
  });
  await envio.enviaPendentes();
  // One request in total, carrying the corrected answer.
  expect(servidor.pedidos.map(({ body }) => (body as Corpo).passos[0].resposta)).toEqual(['corrigida']);
  // Now it may have arrived.
  expect([await envio.reabre(checkout), await aberto.busca()]).toEqual([false, undefined]);
});
