/*
 * Runs the picture download against a gateway and a picture folder that are both kept in memory.
 * `guardadas` holds the names in the folder and `buscadas` the requests that reached the gateway,
 * so the tests can compare what was stored with what was asked for.
 */
import { TestBed } from '@angular/core/testing';
import { ImagensGuardadas } from '../../public/aparelho/imagens-guardadas';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { ApiService, FalhaServidor } from '../../public/lib/zumel/api.service';
import { ImagensDosProdutos } from './imagens-dos-produtos';

const NOMES = Array.from({ length: 40 }, (_, i) => `prod-${i + 1}-1`);

describe('ImagensDosProdutos', () => {
  const guardadas = new Set<string>();
  const buscadas: string[] = [];
  // Number of picture requests after which the connection is lost; `Infinity` never breaks it.
  let caiNa = Infinity;
  let imagens: ImagensDosProdutos;

  beforeEach(() => {
    guardadas.clear();
    buscadas.length = 0;
    const get = async (url: string) => {
      if (url.endsWith('/imgAws')) return NOMES.map((nome) => `${nome}.png`);
      // Checked before the request is noted, so that `buscadas` stops at exactly `caiNa` even with
      // several requests under way.
      if (buscadas.length >= caiNa) throw new FalhaServidor(0, 'Sem conexão com o servidor.');
      buscadas.push(url);
      // Noted above although it fails, so the missing picture counts as asked for in each run.
      if (url.endsWith('/prod-7-1.png')) throw new FalhaServidor(404, 'Imagem não encontrada.');
      return new Blob(['png']);
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: ApiService, useValue: { get } },
        {
          provide: ImagensGuardadas,
          useValue: {
            criaPasta: async () => undefined,
            nomes: async () => [...guardadas],
            guarda: async (_: string, nome: string) => guardadas.add(nome),
            apaga: async (_: string, nome: string) => guardadas.delete(nome),
          },
        },
      ],
    });
    TestBed.inject(CargaInicialUtil).dadosGerais = { enderecoIpCliente: 'http://gateway.test/' } as DadosGerais;
    imagens = TestBed.inject(ImagensDosProdutos);
  });

  it('goes on where a broken run stopped, and does without a picture that is gone', async () => {
    caiNa = 15;
    await expect(imagens.baixa({}, async () => true)).rejects.toThrow('Sem conexão com o servidor.');
    expect(buscadas).toHaveLength(15);
    caiNa = Infinity;
    await imagens.baixa({}, async () => true);
    // The first run asked for 15 pictures and stored 14. The second asks for the other 26, which
    // makes 41 requests for 40 names.
    expect(guardadas).toEqual(new Set(NOMES.filter((nome) => nome !== 'prod-7-1')));
    // Only the one that the server no longer has was asked for twice.
    expect(buscadas).toHaveLength(NOMES.length + 1);
  });

  it.each([
    { todas: true, buscou: NOMES.length },
    { todas: false, buscou: 0 },
  ])('fetches $buscou where none is missing, and drops those of the list no more', async ({ todas, buscou }) => {
    // All listed pictures are there, so the callback alone decides between 40 requests and none;
    // `prod-99-1` is not listed and must go in both cases.
    for (const nome of [...NOMES, 'prod-99-1']) guardadas.add(nome);
    await imagens.baixa({}, async () => todas);
    expect(buscadas).toHaveLength(buscou);
    expect(guardadas).toEqual(new Set(NOMES));
  });
});
