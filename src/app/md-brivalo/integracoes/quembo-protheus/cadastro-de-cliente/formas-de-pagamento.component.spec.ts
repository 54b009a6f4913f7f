/*
 * Renders the payment form component over a test database and checks which checkboxes it offers,
 * and what it leaves in `dados`, as forms and terms are tapped.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../../testes/abre-banco-de-teste';
import { espera } from '../../../../../testes/espera';
import { FormasDePagamentoComponent } from './formas-de-pagamento.component';
import { CADASTRO_VAZIO } from './rascunho-do-cadastro';

it('offers each term once, and drops those whose payment form is taken back', async () => {
  await abreBancoDeTeste();
  // B and C share term 28, so it must be offered once; P alone leads to term 1, so taking P back
  // must remove that term.
  await insere(
    'tipo_operacao',
    { codigo: 'B', descricao: 'BOLETO', codigoPrazo: 28 },
    { codigo: 'C', descricao: 'CARTEIRA', codigoPrazo: 28 },
    { codigo: 'P', descricao: 'PIX', codigoPrazo: 1 },
  );
  // Each term exists for two companies: four rows that must end as two checkboxes.
  await insere(
    'prazo',
    ...[1, 2].flatMap((empresaId) => [
      { codigoPrazo: 28, descricao: '28 DIAS', empresaId },
      { codigoPrazo: 1, descricao: 'À VISTA', empresaId },
    ]),
  );
  const tela = TestBed.createComponent(FormasDePagamentoComponent);
  tela.componentRef.setInput('dados', CADASTRO_VAZIO);
  const opcoes = () => [...(tela.nativeElement as HTMLElement).querySelectorAll('ion-checkbox')];
  const mostra = (...esperados: string[]) =>
    espera(() => expect(opcoes().map((opcao) => opcao.textContent.trim())).toEqual(esperados));
  // Positions run over all checkboxes on the screen: 0 to 2 are the forms, 3 and 4 the terms below
  // them.
  const toca = (posicao: number) => opcoes()[posicao].dispatchEvent(new CustomEvent('ionChange'));

  await mostra('BOLETO', 'CARTEIRA', 'PIX');
  // The taps do not wait for each other, so their term lookups overlap and the last one has to
  // win.
  [0, 1, 2].forEach(toca);
  await mostra('BOLETO', 'CARTEIRA', 'PIX', '28 DIAS', 'À VISTA');
  [3, 4].forEach(toca);
  expect(tela.componentInstance.dados().prazoid).toEqual([{ id: 28 }, { id: 1 }]);
  // PIX goes, and with it the chosen term 1, while 28 stays because B and C still offer it.
  toca(2);
  await mostra('BOLETO', 'CARTEIRA', 'PIX', '28 DIAS');
  expect(tela.componentInstance.dados()).toMatchObject({
    formapagamentoid: [{ id: 'B' }, { id: 'C' }],
    prazoid: [{ id: 28 }],
  });
});
