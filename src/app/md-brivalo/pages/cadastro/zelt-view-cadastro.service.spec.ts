/*
 * Sends registrations through the real service to a fake server and looks at what arrives and what
 * the seller is told. The answer for the one address is a value or a function of the request, and
 * the seller's reply to a question is fixed beforehand. The last test plays through lost answers,
 * where the idempotency key decides whether a registration is stored once or twice.
 */
import type { HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ServidorFalso } from '../../../../testes/servidor-falso';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { ZeltViewCadastroService } from './zelt-view-cadastro.service';

const ENDERECO = 'POST http://fabricante.test/api/cadastro/cliente';
/**
 * For tests in which the key does not matter: a new one would simply be dropped.
 */
const FORMULARIO = { chave: 'chave', trocaChave: () => undefined };
const chaveDe = ({ headers }: HttpRequest<unknown>) => headers.get('Idempotency-Key');

/**
 * botao is the text of the button the seller presses; left out, it matches no choice.
 */
function cadastroCom(resposta: unknown, botao = '') {
  const servidor = new ServidorFalso({ [ENDERECO]: resposta });
  const pergunta = () => Promise.resolve({ botao, valores: {} });
  TestBed.configureTestingModule({
    providers: [servidor.provedores, { provide: MessageService, useValue: { pergunta } }],
  });
  return { servidor, service: TestBed.inject(ZeltViewCadastroService) };
}

it('a registration carries its pictures, the others in their order', async () => {
  const { servidor, service } = cadastroCom({ id: 1 });
  const foto = (texto: string) => new Blob([texto], { type: 'image/png' });
  // Two files under one name must arrive as two entries in the same order, which is why getAll
  // reads them below.
  const arquivos = { licencaCRF: [foto('crf')], outros: [foto('a'), foto('b')] };
  await service.enviaCadastro({ razaoSocial: 'Farmácia São João' }, arquivos, FORMULARIO);
  const corpo = servidor.pedidos[0].body as FormData;
  expect(JSON.parse(corpo.get('cadastro') as string)).toEqual({ razaoSocial: 'Farmácia São João' });
  const textos = (nome: string) => Promise.all(corpo.getAll(nome).map((arquivo) => (arquivo as File).text()));
  expect([await textos('licencaCRF'), await textos('outros')]).toEqual([['crf'], ['a', 'b']]);
});

it('without a connection it says what to do', async () => {
  // The answer 0 plays the missing connection.
  await expect(cadastroCom(0).service.enviaCadastro({}, {}, FORMULARIO)).rejects.toThrow(
    'está guardado neste aparelho',
  );
});

it('a form changed after a lost answer goes as another one only when the seller wants it, once whatever gets lost then', async () => {
  // Holds the key from the start, as if an earlier attempt had arrived and only its answer was
  // lost.
  const guardados = new Set(['chave']);
  let perde = true;
  const servidor = (pedido: HttpRequest<unknown>) => {
    const chave = chaveDe(pedido) ?? '';
    if (chave === 'chave') return 409;
    // Stored before the answer is given, so with perde the registration arrives although the
    // sender hears nothing of it.
    guardados.add(chave);
    return perde ? 0 : { id: 2 };
  };
  await expect(cadastroCom(servidor).service.enviaCadastro({}, {}, FORMULARIO)).rejects.toThrow();
  // What has arrived is settled, and waits no longer.
  TestBed.resetTestingModule();
  // The seller leaves it as it arrived: the call resolves, and no second key is stored.
  await cadastroCom(servidor, 'Deixar como chegou').service.enviaCadastro({}, {}, FORMULARIO);
  expect(guardados.size).toBe(1);

  TestBed.resetTestingModule();
  const { service } = cadastroCom(servidor, 'Enviar outro');
  // Keeps the new key as a draft would, for the second attempt to use.
  const formulario = { chave: 'chave', trocaChave: (nova: string) => (formulario.chave = nova) };
  await expect(service.enviaCadastro({}, {}, formulario)).rejects.toThrow('Sem conexão');
  perde = false;
  await service.enviaCadastro({}, {}, formulario);
  // The first key and one new one. Had the new key not been kept, the second attempt would have
  // met 409 again and stored a third.
  expect(guardados.size).toBe(2);
});
