import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { Relogio } from '../../../public/relogio';
import { ContagemProdutoTempRepository } from '../../repositories/contagem-produto-temp.repository';
import { ContagemAberta } from './contagem-aberta';

const SOL = { id: 5, razaoSocial: 'DROGARIA SOL' };
const LUA = { id: 6, razaoSocial: 'DROGARIA LUA' };

describe('a shelf count', () => {
  let contagem: ContagemAberta;
  let agora = new Date(2026, 4, 4, 9, 30);

  /** As if the app had been closed in between. */
  const reabre = async () => {
    contagem = TestBed.runInInjectionContext(() => new ContagemAberta());
    await contagem.restaura();
  };
  const envio = () => contagem.paraEnvio(contagem.cliente()!, new Set(contagem.contados().keys()));

  beforeEach(async () => {
    TestBed.configureTestingModule({ providers: [{ provide: Relogio, useValue: { agora: () => agora } }] });
    TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
    await abreBancoDeTeste();
    await insere('CLIENTE', SOL, LUA);
    await reabre();
  });

  it('outlives the app key by key, in the order in which the keys came', async () => {
    await contagem.troca(SOL, false);
    const teclas = [1, 12, 120].map((quantidade) => contagem.conta(101, { quantidade }));
    await Promise.all([...teclas, contagem.conta(102, { valorGondola: 12.5 })]);
    await reabre();
    expect(contagem.cliente()).toMatchObject(SOL);
    expect([...contagem.contados()]).toEqual([
      [101, { quantidade: 120, valorGondola: null }],
      [102, { quantidade: null, valorGondola: 12.5 }],
    ]);
    expect(contagem.incompleta()).toBe(true);
    await contagem.tira(102);
    expect(contagem.incompleta()).toBe(false);
  });

  it.each([
    {
      caso: 'is kept for the client who was meant',
      nova: false,
      itens: [{ produtoId: 101, quantidade: 3, valorGondola: 0 }],
    },
    { caso: 'does not follow to the next client', nova: true, itens: [] },
  ])('$caso', async ({ nova, itens }) => {
    await contagem.conta(101, { quantidade: 3 });
    expect(contagem.ehDeOutro(SOL)).toBe(false);
    await contagem.troca(SOL, false);
    expect([contagem.ehDeOutro(SOL), contagem.ehDeOutro(LUA)]).toEqual([false, true]);
    await contagem.troca(LUA, nova);
    expect(envio()).toMatchObject({ clienteId: 6, vendedorId: 57, itens });
    await reabre();
    expect(contagem.cliente()?.id).toBe(nova ? undefined : 6);
  });

  it('is the same one whenever it is sent again, and the next shelf another', async () => {
    await contagem.troca(SOL, false);
    await contagem.conta(101, { quantidade: 3 });
    const primeiro = envio();
    agora = new Date(2026, 4, 5, 8, 0);
    await reabre();
    await contagem.conta(102, { quantidade: 1 });
    expect(envio()).toMatchObject({ clienteId: 5, dataContagem: primeiro.dataContagem });
    await contagem.esvazia();
    await contagem.troca(SOL, false);
    await contagem.conta(101, { quantidade: 3 });
    expect(envio().dataContagem).toBe('2026-05-05 08:00:00');
  });

  it('is not written over by a window that has not seen all of it, nor after a reading that failed', async () => {
    const outraJanela = contagem;
    await reabre();
    await contagem.conta(101, { quantidade: 3 });
    await outraJanela.conta(102, { quantidade: 4 });
    await outraJanela.guarda();
    await reabre();
    expect([...contagem.contados().keys()]).toEqual([101, 102]);

    const repositorio = TestBed.inject(ContagemProdutoTempRepository);
    const semBanco = vi.spyOn(repositorio, 'findAllOrderingBy').mockRejectedValue(new Error('database is locked'));
    await expect(reabre()).rejects.toThrow('locked');
    expect(contagem.lida()).toBe(false);
    semBanco.mockRestore();
    await contagem.restaura();
    expect([contagem.lida(), contagem.contados().size]).toEqual([true, 2]);
  });

  it('still belongs to a client whom the last download left out', async () => {
    await contagem.troca({ id: 7, razaoSocial: 'DROGARIA MAR' }, false);
    await contagem.conta(101, { quantidade: 3 });
    await reabre();
    expect(contagem.ehDeOutro(SOL)).toBe(true);
  });
});
