import type { HttpRequest } from '@angular/common/http';
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { ServidorFalso } from '../../../../testes/servidor-falso';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { CheckoutAberto } from './checkout-aberto';

const LOJA = { id: 1, descricao: 'Loja' };

it('a check-out whose answer got lost counts as sent, and an answer that comes twice takes nothing of the next one', async () => {
  const chegaram = new Map<string | null, string>();
  let perde = true;
  const servidor = new ServidorFalso({
    'POST http://fabricante.test/api/promotorCheckout/salvar': ({ headers, body }: HttpRequest<object>) => {
      const [chave, conteudo] = [headers.get('Idempotency-Key'), JSON.stringify(body)];
      if ((chegaram.get(chave) ?? conteudo) !== conteudo)
        return new HttpErrorResponse({ status: 409, error: { mensagem: 'Já chegou.' } });
      chegaram.set(chave, conteudo);
      return perde ? 0 : { id: 1 };
    },
  });
  TestBed.configureTestingModule({ providers: [servidor.provedores] });
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
  await abreBancoDeTeste();
  await insere('CHEKOUT_PASSO', { id: 1, checkoutId: 1, descricao: 'Fachada' });
  const aberto = TestBed.inject(CheckoutAberto);

  await aberto.comeca(LOJA);
  const checkout = (await aberto.busca())!;
  const [passo] = await aberto.passos(checkout);
  await aberto.responde(passo, { resposta: 'limpa' });
  // Another window shows the forms to choose from still.
  await aberto.comeca(LOJA);
  expect(await aberto.passos(checkout)).toMatchObject([{ resposta: 'limpa' }]);

  await expect(aberto.envia(checkout)).rejects.toThrow('Sem conexão');
  perde = false;
  await aberto.responde(passo, { resposta: 'suja' });
  expect(await aberto.envia(checkout)).toBe(false);
  expect(await aberto.busca()).toBeUndefined();

  await aberto.comeca(LOJA);
  await aberto.descarta(checkout);
  expect(await aberto.passos((await aberto.busca())!)).toHaveLength(1);
  expect(chegaram.size).toBe(1);
});
