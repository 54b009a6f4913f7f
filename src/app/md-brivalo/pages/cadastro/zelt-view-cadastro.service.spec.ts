import type { HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ServidorFalso } from '../../../../testes/servidor-falso';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { ZeltViewCadastroService } from './zelt-view-cadastro.service';

const ENDERECO = 'POST http://fabricante.test/api/cadastro/cliente';
const chaveDe = ({ headers }: HttpRequest<unknown>) => headers.get('Idempotency-Key');

function cadastroCom(resposta: unknown, enviaDeNovo = false) {
  const servidor = new ServidorFalso({ [ENDERECO]: resposta });
  const alertaComRetorno = () => Promise.resolve(enviaDeNovo);
  TestBed.configureTestingModule({
    providers: [servidor.provedores, { provide: MessageService, useValue: { alertaComRetorno } }],
  });
  return { servidor, service: TestBed.inject(ZeltViewCadastroService) };
}

it('a registration carries its pictures, the others in their order', async () => {
  const { servidor, service } = cadastroCom({ id: 1 });
  const foto = (texto: string) => new Blob([texto], { type: 'image/png' });
  const arquivos = { licencaCRF: [foto('crf')], outros: [foto('a'), foto('b')] };
  await service.enviaCadastro({ razaoSocial: 'Farmácia São João' }, arquivos, 'chave');
  const corpo = servidor.pedidos[0].body as FormData;
  expect(JSON.parse(corpo.get('cadastro') as string)).toEqual({ razaoSocial: 'Farmácia São João' });
  const textos = (nome: string) => Promise.all(corpo.getAll(nome).map((arquivo) => (arquivo as File).text()));
  expect([await textos('licencaCRF'), await textos('outros')]).toEqual([['crf'], ['a', 'b']]);
});

it('without a connection it says what to do', async () => {
  await expect(cadastroCom(0).service.enviaCadastro({}, {}, 'chave')).rejects.toThrow('deixe esta tela aberta');
});

it('a form changed after a lost answer goes out again only when the seller wants it, under a new key', async () => {
  const recusaRepetida = (pedido: HttpRequest<unknown>) => (chaveDe(pedido) === 'chave' ? 409 : { id: 2 });
  const { servidor, service } = cadastroCom(recusaRepetida, true);
  await service.enviaCadastro({}, {}, 'chave');
  expect(servidor.pedidos).toHaveLength(2);

  TestBed.resetTestingModule();
  await expect(cadastroCom(recusaRepetida).service.enviaCadastro({}, {}, 'chave')).rejects.toThrow();
});
