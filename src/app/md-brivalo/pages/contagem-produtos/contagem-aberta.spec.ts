/*
 * Follows a shelf count from its first key to its arrival at the server, with a test database and
 * with the clock, the network check and the sending replaced. Closing the app is imitated by
 * building a new ContagemAberta and restoring it, so whatever a test still finds afterwards came
 * from the database. The cases cover changing clients, waiting without a connection, correcting,
 * refusals, lost answers and two windows on one count.
 */
import { TestBed } from '@angular/core/testing';
import type { MockInstance } from 'vitest';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { Rede } from '../../../public/aparelho/rede';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { FalhaServidor } from '../../../public/lib/zumel/api.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { Relogio } from '../../../public/relogio';
import { ContagemProdutoTempRepository } from '../../repositories/contagem-produto-temp.repository';
import { ContagemAberta } from './contagem-aberta';
import { EnvioDeContagens } from './envio-de-contagens';
import { ProtheusService } from './protheus.service';

const SOL = { id: 5, razaoSocial: 'DROGARIA SOL' };
const LUA = { id: 6, razaoSocial: 'DROGARIA LUA' };

describe('a shelf count', () => {
  let contagem: ContagemAberta;
  // Months start at 0, so this is 4 May, 09:30. The clock below reads the variable at each call,
  // which lets a test move time on by assigning to it.
  let agora = new Date(2026, 4, 4, 9, 30);
  let alcance: MockInstance<Rede['alcanca']>;

  /** As if the app had been closed in between. */
  const reabre = async () => {
    // ContagemAberta calls inject() in its fields, so it can only be built inside an injection
    // context.
    contagem = TestBed.runInInjectionContext(() => new ContagemAberta());
    await contagem.restaura();
  };
  const todos = () => new Set(contagem.contados().keys());

  beforeEach(async () => {
    TestBed.configureTestingModule({ providers: [{ provide: Relogio, useValue: { agora: () => agora } }] });
    TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
    await abreBancoDeTeste();
    await insere('CLIENTE', SOL, LUA);
    // In reach unless a test says otherwise; the runs that send need this answer first.
    alcance = vi.spyOn(TestBed.inject(Rede), 'alcanca').mockResolvedValue(true);
    await reabre();
  });

  it('outlives the app key by key, in the order in which the keys came', async () => {
    await contagem.troca(SOL, false);
    // The three writes start without waiting for each other. If they overtook one another, 1 or 12
    // could be what is stored in the end instead of 120.
    const teclas = [1, 12, 120].map((quantidade) => contagem.conta(101, { quantidade }));
    await Promise.all([...teclas, contagem.conta(102, { valorGondola: 12.5 })]);
    await reabre();
    expect(contagem.cliente()).toMatchObject(SOL);
    expect([...contagem.contados()]).toEqual([
      [101, { quantidade: 120, valorGondola: null }],
      [102, { quantidade: null, valorGondola: 12.5 }],
    ]);
    // Product 102 has a price but no quantity, which is what makes the count incomplete; taking it
    // out leaves only 101 with its 120.
    expect(contagem.incompleta()).toBe(true);
    await contagem.tira(102);
    expect(contagem.incompleta()).toBe(false);
  });

  it.each([
    { caso: 'is kept for the client who was meant', nova: false, produtos: [101] },
    { caso: 'does not follow to the next client', nova: true, produtos: [] },
  ])('$caso', async ({ nova, produtos }) => {
    await contagem.conta(101, { quantidade: 3 });
    // Products counted before a client was chosen belong to nobody, so SOL may take them over
    // without a question.
    expect(contagem.ehDeOutro(SOL)).toBe(false);
    await contagem.troca(SOL, false);
    expect([contagem.ehDeOutro(SOL), contagem.ehDeOutro(LUA)]).toEqual([false, true]);
    await contagem.troca(LUA, nova);
    expect([contagem.cliente()?.id, [...todos()]]).toEqual([6, produtos]);
    // The client is stored only within the product rows. A count begun anew for LUA has no rows
    // yet, so the choice of LUA does not survive the restart.
    await reabre();
    expect(contagem.cliente()?.id).toBe(nova ? undefined : 6);
  });

  it('waits for a connection while the next shelf is counted, and arrives as the same one whenever it is sent', async () => {
    const envio = TestBed.inject(EnvioDeContagens);
    const recebidas: unknown[] = [];
    let falha: FalhaServidor | undefined = new FalhaServidor(0, 'Sem conexão');
    // Records the body before failing, so attempts that got no answer are seen as well.
    vi.spyOn(TestBed.inject(ProtheusService), 'envia').mockImplementation(async (_, corpo) => {
      recebidas.push(corpo);
      if (falha) throw falha;
    });
    const conta = async (cliente: typeof SOL, quantidade: number) => {
      await contagem.troca(cliente, false);
      await contagem.conta(101, { quantidade });
      await contagem.finaliza(todos());
      await envio.enviaPendentes();
    };
    await conta(SOL, 3);
    // The second shelf begins half an hour later, which gives it a start time of its own.
    agora = new Date(2026, 4, 4, 10, 0);
    await reabre();
    // A finished count is no longer the open one, so the restart finds neither client nor products
    // although SOL still waits.
    expect([contagem.cliente(), contagem.contados().size]).toEqual([undefined, 0]);
    await conta(LUA, 5);
    expect((await envio.esperam()).map(({ nomeCliente }) => nomeCliente)).toEqual(['DROGARIA SOL', 'DROGARIA LUA']);

    falha = undefined;
    // Forgets the failed attempts, so that only the bodies of the last run are compared.
    recebidas.length = 0;
    await envio.enviaPendentes();
    // A price that was never typed is null in the count and goes out as 0. The dates expected
    // below are those of the first product, not of the sending.
    const itens = (quantidade: number) => [{ produtoId: 101, quantidade, valorGondola: 0 }];
    expect(recebidas).toEqual([
      { clienteId: 5, vendedorId: 57, dataContagem: '2026-05-04 09:30:00', itens: itens(3) },
      { clienteId: 6, vendedorId: 57, dataContagem: '2026-05-04 10:00:00', itens: itens(5) },
    ]);
    expect(await TestBed.inject(ContagemProdutoTempRepository).findAll()).toEqual([]);
  });

  it('can be corrected as long as no server was in reach', async () => {
    const envio = TestBed.inject(EnvioDeContagens);
    const recebidas: unknown[] = [];
    vi.spyOn(TestBed.inject(ProtheusService), 'envia').mockImplementation(async (_, corpo) => {
      recebidas.push(corpo);
      throw new FalhaServidor(0, 'Sem conexão');
    });
    // With no server in reach the run ends before anything is sent, and therefore the count may
    // still be taken back.
    alcance.mockResolvedValue(false);
    await contagem.troca(SOL, false);
    await contagem.conta(101, { quantidade: 3 });
    await contagem.finaliza(todos());
    await envio.enviaPendentes();
    // Read once and used for each correction: the count keeps its client and start time, since a
    // new start time is only set when the first product is counted.
    const [guardada] = await envio.esperam();
    const corrige = async (quantidade: number) => {
      expect(await envio.reabre(guardada)).toBe(true);
      await reabre();
      expect([contagem.cliente()?.id, [...todos()]]).toEqual([5, [101]]);
      await contagem.conta(101, { quantidade });
      await contagem.finaliza(todos());
    };
    await corrige(4);
    // While a run looks for the server too: what is corrected by then goes corrected.
    alcance.mockImplementation(async () => {
      // Corrects from 4 to 5 in the middle of the run, before the check answers. The single body
      // with 5 shows that the rows are read after the check, not before.
      await corrige(5);
      return true;
    });
    await envio.enviaPendentes();
    expect(recebidas).toMatchObject([{ itens: [{ quantidade: 5 }] }]);
    // Now it may have arrived.
    expect([await envio.reabre(guardada), (await envio.esperam()).length]).toEqual([false, 1]);
  });

  it('waits once also after an end whose answer got lost', async () => {
    await contagem.troca(SOL, false);
    await contagem.conta(101, { quantidade: 3 });
    const repositorio = TestBed.inject(ContagemProdutoTempRepository);
    // Bound before the spy takes its place, so the replacement can still call the real method.
    const finaliza = repositorio.finaliza.bind(repositorio);
    // The rows are stored and only the answer fails. The count on screen is emptied after the
    // answer, so it is still there for a second try.
    vi.spyOn(repositorio, 'finaliza').mockImplementationOnce(async (linhas) => {
      await finaliza(linhas);
      throw new Error('Sem resposta');
    });
    await expect(contagem.finaliza(todos())).rejects.toThrow('Sem resposta');
    await contagem.finaliza(todos());
    // Both tries carry the same client, product and start time, and they must end as one waiting
    // count, not two.
    expect(await repositorio.findFinalizadas()).toMatchObject([[{ produtoId: 101, quantidade: 3 }]]);
  });

  it('that is refused later opens again after the one begun since', async () => {
    const aviso = vi.spyOn(TestBed.inject(MessageService), 'alertaComOk').mockResolvedValue();
    const recusa = new FalhaServidor(422, 'O servidor respondeu com o erro 422.', { errorMessage: 'Em inventário' });
    vi.spyOn(TestBed.inject(ProtheusService), 'envia').mockRejectedValue(recusa);
    await contagem.troca(SOL, false);
    await contagem.conta(101, { quantidade: 3 });
    // Finished but not sent yet, so LUA's count is already open when the refusal of SOL arrives.
    await contagem.finaliza(todos());
    await contagem.troca(LUA, false);
    await contagem.conta(102, { quantidade: 4 });
    await TestBed.inject(EnvioDeContagens).enviaPendentes();
    expect(String(aviso.mock.lastCall?.[1])).toContain('DROGARIA SOL');
    await reabre();
    // The refused count must not push itself in front of the one in progress; it shows up only
    // after that one has been emptied.
    expect([contagem.cliente()?.id, [...todos()]]).toEqual([6, [102]]);
    await contagem.esvazia();
    await reabre();
    expect([contagem.cliente()?.id, [...todos()]]).toEqual([5, [101]]);
  });

  it('is not written over by a window that has not seen all of it, nor after a reading that failed', async () => {
    // The window from beforeEach, opened while nothing was stored. It never learns of product 101.
    const outraJanela = contagem;
    await reabre();
    await contagem.conta(101, { quantidade: 3 });
    await outraJanela.conta(102, { quantidade: 4 });
    // Stores again all that this window knows, which is 102 alone. Product 101 survives because
    // storing adds or updates rows and does not replace the whole count.
    await outraJanela.guarda();
    await reabre();
    expect([...contagem.contados().keys()]).toEqual([101, 102]);

    const repositorio = TestBed.inject(ContagemProdutoTempRepository);
    const semBanco = vi.spyOn(repositorio, 'findAberta').mockRejectedValue(new Error('database is locked'));
    await expect(reabre()).rejects.toThrow('locked');
    // The new instance was assigned before its reading failed, so this looks at the one that has
    // seen nothing.
    expect(contagem.lida()).toBe(false);
    semBanco.mockRestore();
    await contagem.restaura();
    expect([contagem.lida(), contagem.contados().size]).toEqual([true, 2]);
  });

  it('still belongs to a client whom the last download left out', async () => {
    // Client 7 is not in the table. After the restart a substitute with the same id stands for
    // him; without it the count would seem to belong to nobody and SOL could take it unasked.
    await contagem.troca({ id: 7, razaoSocial: 'DROGARIA MAR' }, false);
    await contagem.conta(101, { quantidade: 3 });
    await reabre();
    expect(contagem.ehDeOutro(SOL)).toBe(true);
  });
});
