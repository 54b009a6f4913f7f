import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Service } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ZeltViewApiPedidoCestaOlService } from '../../../md-brivalo/envio/zelt-view-api-pedido-cesta-ol.service';
import { ZeltViewUpdateAppService } from '../../conta/zelt-view-update-app.service';
import { GenericVtxService } from './generic.service';

@Service()
class ClienteDoGateway extends GenericVtxService {}

describe('clients of the servers', () => {
  let http: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClientTesting()] });
    http = TestBed.inject(HttpTestingController);
  });
  afterEach(() => http.verify());

  it('send the version as query values in their order, without a body', async () => {
    const resposta = TestBed.inject(ZeltViewUpdateAppService).salvarUpdateApp('a', '8.1', 57, 'ANDROID', '15', 'X');
    const pedido = http.expectOne({ method: 'PUT' });
    expect(pedido.request.urlWithParams).toBe(
      'http://fabricante.test/api/versao/salvar?aparelhoId=a&versaoAplicativo=8.1&vendedorId=57' +
        '&plataforma=ANDROID&versaoPlataforma=15&modeloDispositivo=X',
    );
    expect(pedido.request.body).toBeNull();
    pedido.flush({ versaoAtual: '8.2' });
    expect(await resposta).toEqual({ versaoAtual: '8.2' });
  });

  it.each([
    { caso: 'arrived', status: 200, foi: true },
    { caso: 'was refused', status: 422, foi: false },
    { caso: 'met no server', status: 0, foi: false },
  ])('tell whether a basket $caso', async ({ status, foi }) => {
    vi.spyOn(console, 'warn').mockReturnValue();
    const envio = TestBed.inject(ZeltViewApiPedidoCestaOlService).postPedidoOlSave({ id: 9 });
    const pedido = http.expectOne('http://fabricante.test/api/pedidoTemp/pedidoOl/salvar');
    if (status) pedido.flush({ id: 1 }, { status, statusText: '' });
    else pedido.error(new ProgressEvent('error'));
    expect(await envio).toBe(foi);
  });

  it('send the first file and each value as JSON', async () => {
    const arquivos = ['a.txt', 'b.txt'].map((nome) => new File(['x'], nome));
    const envio = TestBed.inject(ClienteDoGateway).postWithFile(
      'http://gateway.test/x',
      { id: 1, nome: 'é' },
      arquivos,
    );
    const pedido = http.expectOne('http://gateway.test/x');
    const partes = [...(pedido.request.body as FormData)].map(([n, v]) => [n, v instanceof File ? v.name : v]);
    expect(partes).toEqual([
      ['arquivo', 'a.txt'],
      ['id', '1'],
      ['nome', '"é"'],
    ]);
    pedido.flush({});
    await envio;
  });
});
