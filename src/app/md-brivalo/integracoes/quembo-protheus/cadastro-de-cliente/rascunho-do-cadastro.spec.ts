/*
 * Takes two registrations through the draft store, from the first save to the last send, against a
 * fake server that at first loses its answers. What arrived there is compared with what the device
 * still keeps, to show that a repeated send reuses its key.
 */
import type { HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste } from '../../../../../testes/abre-banco-de-teste';
import { ServidorFalso } from '../../../../../testes/servidor-falso';
import { TrabalhoPorEnviar } from '../../../repositories/trabalho-por-enviar';
import { CADASTRO_VAZIO, type DadosCliente, RascunhoDoCadastro } from './rascunho-do-cadastro';

it('registrations wait side by side, each as it was and under its own key', async () => {
  const chegaram: [chave: string | null, razao: string][] = [];
  // While this is true the request arrives but its answer does not, so the device cannot count it
  // as sent.
  let perde = true;
  const servidor = new ServidorFalso({
    'POST http://fabricante.test/api/cadastro/clienteProtheus': (
      pedido: HttpRequest<{ dadosCliente: DadosCliente }>,
    ) => {
      // Noted before the answer is chosen, so that lost attempts are counted too.
      chegaram.push([pedido.headers.get('Idempotency-Key'), pedido.body!.dadosCliente.razao]);
      return perde ? 0 : { id: 1 };
    },
  });
  TestBed.configureTestingModule({ providers: [servidor.provedores] });
  await abreBancoDeTeste();
  const rascunho = TestBed.inject(RascunhoDoCadastro);
  const achado = { cpfcnpj: '11.222.333/0001-81' };
  const cadastro = (razao: string) => ({ ...CADASTRO_VAZIO, razao, formapagamentoid: [{ id: '7' }] });

  // Nothing is stored yet, so reading also creates the row whose id the next steps use.
  const { id } = await rascunho.le();
  await rascunho.grava(id, cadastro('SOL'), achado);
  expect(await rascunho.le()).toEqual({ id, dadosCliente: cadastro('SOL'), achado });
  await rascunho.poeDeLado(id, true);
  // SOL is put aside, so this read begins a new row with another id and key.
  const lua = (await rascunho.le()).id;
  await rascunho.grava(lua, cadastro('LUA'));
  await rascunho.poeDeLado(lua);
  // The form keeps an empty one for the next client.
  expect((await rascunho.le()).dadosCliente).toEqual(CADASTRO_VAZIO);
  // The empty row that the read above began must not appear, and LUA is not ready because it was
  // put aside without the second argument.
  expect((await rascunho.lista()).map(({ nome, pronto }) => [nome, pronto])).toEqual([
    ['SOL', true],
    ['LUA', false],
  ]);
  expect(await TestBed.inject(TrabalhoPorEnviar).lista('brivalo')).toEqual(['2 cadastros de cliente']);

  // This attempt fails after reaching the server, which is why SOL arrives twice below.
  await expect(rascunho.envia(String(id))).rejects.toThrow('está guardado neste aparelho');
  perde = false;
  for (const guardado of await rascunho.lista()) await rascunho.envia(guardado.id);
  expect(chegaram.map(([, razao]) => razao)).toEqual(['SOL', 'SOL', 'LUA']);
  // The retry has to carry the key of the lost attempt, so that a server can recognise the two as
  // one; LUA needs a key of its own.
  const [primeira, repetida, outra] = chegaram.map(([chave]) => chave);
  expect([repetida === primeira, outra === primeira]).toEqual([true, false]);
  // A row is deleted once its send succeeds.
  expect(await rascunho.lista()).toEqual([]);
});
