/*
 * Follows a receipt from its registration to the server against a test database and a fake server.
 * The cases cover what counts as an open receipt, when it can still be deleted, and how failures
 * differ from refusals: a failure keeps the receipt waiting, a refusal ends it and frees the bill.
 * Each test starts with two bills of the same client and number that differ in their instalment.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../../testes/celular-de-teste';
import { ServidorFalso } from '../../../../../testes/servidor-falso';
import { Rede } from '../../../../public/aparelho/rede';
import { CargaInicialUtil, type DadosGerais } from '../../../../public/conta/carga-inicial.util';
import type { TituloModel } from '../../../model/cliente.model';
import {
  EnumEnvioRecebimento,
  RecebimentoTitulosClienteRepository,
} from '../../../repositories/recebimento-titulos-cliente.repository';
import { TituloRepository } from '../../../repositories/titulo.repository';
import { EnvioDeRecebimentos } from './envio-de-recebimentos';

const RECEBIMENTO = 'POST http://fabricante.test/api/titulo/recebimento';
const { GUARDADO, ENVIADO, RECUSADO } = EnumEnvioRecebimento;

describe('EnvioDeRecebimentos', () => {
  let servidor: ServidorFalso;
  let celular: CelularDeTeste;
  let envio: EnvioDeRecebimentos;
  let primeira: TituloModel;
  let segunda: TituloModel;

  beforeEach(async () => {
    // Accepts by default; a test swaps `respostas` to make the server fail or refuse.
    servidor = new ServidorFalso({ [RECEBIMENTO]: { id: 1 } });
    celular = new CelularDeTeste();
    TestBed.configureTestingModule({ providers: [servidor.provedores, celular.provedores] });
    await abreBancoDeTeste();
    TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
    // Both bills share the number, so a receipt can be told apart only by its instalment. The
    // leading zeros are there because the receipt stores the number as 123.
    const titulo = { clienteId: 5, numeroTitulo: '00123', saldo: 100 };
    await insere('TITULO', { id: 1, ...titulo, tituloParcela: '1' }, { id: 2, ...titulo, tituloParcela: '2' });
    [primeira, segunda] = await TestBed.inject(TituloRepository).findAllOrderingBy(['id']);
    envio = TestBed.inject(EnvioDeRecebimentos);
  });

  // Reduces the receipts that still count to the id of the bill with the amount paid and the
  // state.
  const recebimentos = async () => {
    const achados = await TestBed.inject(RecebimentoTitulosClienteRepository).findAllDosTitulos(5);
    return Object.fromEntries([...achados].map(([titulo, { valorPago, enviado }]) => [titulo, [valorPago, enviado]]));
  };

  it('counts for the bill that was tapped, until the distributor has booked it', async () => {
    await envio.registra(primeira, 30);
    expect(await recebimentos()).toEqual({ 1: [30, ENVIADO] });
    // The second bill has the same number and client, yet it is accepted right after this one is
    // turned away.
    await expect(envio.registra(primeira, 10)).rejects.toThrow('já tem um recebimento');
    await envio.registra(segunda, 100);
    expect(servidor.pedidos.map(({ body }) => body)).toMatchObject([
      { numeroTitulo: 123, tituloParcela: '1', clienteId: 5, vendedorId: 57, valorPago: 30 },
      { numeroTitulo: 123, tituloParcela: '2', valorPago: 100 },
    ]);
    // The balance falls from 100 to 70, the 30 that were paid: the distributor has booked the
    // receipt, so it no longer counts.
    await TestBed.inject(TituloRepository).update({ id: 1, saldo: 70 });
    expect(await recebimentos()).toEqual({ 2: [100, ENVIADO] });
  });

  // In SQL null equals nothing, so a plain comparison of instalments would miss the first receipt
  // and let the bill be paid twice.
  it('counts once also for a bill without an instalment', async () => {
    await insere('TITULO', {
      id: 3,
      clienteId: 5,
      numeroTitulo: '9',
      saldo: 50,
      tituloParcela: null as unknown as string,
    });
    const unico = (await TestBed.inject(TituloRepository).findOne(3)) as TituloModel;
    await envio.registra(unico, 50);
    await expect(envio.registra(unico, 50)).rejects.toThrow('já tem um recebimento');
  });

  it('can be taken back until it has been on its way', async () => {
    // Out of reach no request leaves the device, so the receipt may still be deleted.
    servidor.aoAlcance = false;
    const errado = await envio.registra(primeira, 26.2);
    // The elements are evaluated from left to right: the receipts are read after the deletion, not
    // before.
    expect([servidor.pedidos, await envio.exclui(errado), await recebimentos()]).toEqual([[], true, {}]);
    servidor.aoAlcance = true;
    // Status 0 means a request without an answer. The server may have the receipt all the same, so
    // deleting fails and it stays stored.
    servidor.respostas = { [RECEBIMENTO]: 0 };
    const tentado = await envio.registra(primeira, 100);
    expect([await envio.exclui(tentado), await recebimentos()]).toEqual([false, { 1: [100, GUARDADO] }]);
  });

  it('stays here when another window takes it back while the server is looked for', async () => {
    const recebimentos = TestBed.inject(RecebimentoTitulosClienteRepository);
    const { id } = await recebimentos.insert({ enviado: GUARDADO, naoSaiu: 1 });
    // The deletion falls between the reading of the queue and the request, where a send working on
    // its old copy would still post a receipt that is gone.
    vi.spyOn(TestBed.inject(Rede), 'alcanca').mockImplementation(async () => {
      await recebimentos.delete(id);
      return true;
    });
    await envio.enviaGuardados();
    expect([servidor.pedidos, await recebimentos.findAll()]).toEqual([[], []]);
  });

  // A 404 without a word comes from a proxy, whose server is just starting.
  it.each([0, 401, 403, 404, 429, 500])(
    'after a failure %i it waits, and goes again as the same receipt',
    async (falha) => {
      // A number stands for a failure with that status and no explanation. This is why 404 is both
      // here and among the refusals below, where the answer carries a message.
      servidor.respostas = { [RECEBIMENTO]: falha };
      expect(await envio.registra(primeira, 30)).toMatchObject({ enviado: GUARDADO });
      servidor.respostas = { [RECEBIMENTO]: { id: 1 } };
      // Two runs at once and a third after them must add just one request to the failed one.
      await Promise.all([envio.enviaGuardados(), envio.enviaGuardados()]);
      await envio.enviaGuardados();
      expect(await recebimentos()).toEqual({ 1: [30, ENVIADO] });
      // The first request is the failed one, the second its repetition; anything after that lands
      // in `outros`, which must be empty.
      const [antes, depois, ...outros] = servidor.pedidos.map(({ headers, body }) => [
        headers.get('Idempotency-Key'),
        body,
      ]);
      // The same key and the same body let the server recognise the repetition as the receipt it
      // may already have.
      expect([depois, outros]).toEqual([antes, []]);
    },
  );

  it.each([400, 404, 409, 422])(
    'refused with %i it is told, never goes again and makes room for another',
    async (recusa) => {
      const status = recusa;
      servidor.respostas = { [RECEBIMENTO]: new HttpErrorResponse({ status, error: { mensagem: 'Título pago.' } }) };
      // The refusal does not throw: `registra` returns the receipt with its new state, and the
      // user gets one message.
      expect(await envio.registra(primeira, 30)).toMatchObject({ enviado: RECUSADO });
      expect(celular.avisos).toHaveLength(1);
      servidor.respostas = { [RECEBIMENTO]: { id: 1 } };
      await envio.enviaGuardados();
      // Still the one request from before: a refused receipt is no longer in the queue.
      expect(servidor.pedidos).toHaveLength(1);
      await envio.registra(primeira, 20);
      expect(await recebimentos()).toEqual({ 1: [20, ENVIADO] });
    },
  );
});
