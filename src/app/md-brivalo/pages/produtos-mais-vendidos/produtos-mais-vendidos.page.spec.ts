/*
 * Drives the page of best sellers through its rendered elements: helpers type and tap as a seller
 * would, and a test phone gives the answers to dialogs and records the notices and the saved
 * files. Each test starts with a new database of two products and an open page. What is checked is
 * the content of the exported sheet, the draft that outlives the page, and that a refusal exports
 * nothing.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { espera } from '../../../../testes/espera';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { ProdutosMaisVendidosPage } from './produtos-mais-vendidos.page';

// The tests' document does not scroll.
Element.prototype.scrollTo ??= () => undefined;

describe('the list of best sellers', () => {
  let celular: CelularDeTeste;
  let tela: HTMLElement;
  let estavel: () => Promise<unknown>;

  // Finds the button by its whole trimmed text and throws when there is none, so a wrong label
  // fails here and not in a later expectation.
  const toca = async (texto: string) => {
    [...tela.querySelectorAll<HTMLElement>('ion-button, button')].find((b) => b.textContent?.trim() === texto)!.click();
    await estavel();
  };
  // Sends focus, input and blur in the order in which a real field gets them.
  const digita = async (rotulo: string, texto: string) => {
    const campo = [...tela.querySelectorAll('app-campo-numero')].find((c) => c.textContent?.includes(rotulo))!;
    const input = campo.querySelector('input')!;
    input.dispatchEvent(new Event('focus'));
    input.value = texto;
    input.dispatchEvent(new Event('input'));
    input.dispatchEvent(new Event('blur'));
    await estavel();
  };
  const digitaProduto = async (value: string) => {
    tela.querySelector('ion-input')!.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
    await estavel();
  };

  beforeEach(async () => {
    celular = new CelularDeTeste();
    celular.toques = ['Sim'];
    TestBed.configureTestingModule({ providers: [celular.provedores] });
    await abreBancoDeTeste();
    TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorNome: 'ANA' } } as DadosGerais;
    await insere('PRODUTO', { id: 1, nome: 'ÁGUA OXIGENADA' }, { id: 2, nome: 'LUVA' });
    await abre();
  });

  // Called again within a test, it stands for coming back to the page: `tela` and `estavel` then
  // point to the new component, and so do the helpers, which read them at each call.
  async function abre(): Promise<void> {
    const componente = TestBed.createComponent(ProdutosMaisVendidosPage);
    tela = componente.nativeElement as HTMLElement;
    estavel = () => componente.whenStable();
    await espera(() => expect(tela.querySelector('ion-input')).toBeTruthy());
  }

  it('goes out once every product that was begun is complete', async () => {
    await digitaProduto('agua');
    await toca('ÁGUA OXIGENADA');
    await digita('Quantidade', '1.200');
    await digita('Preço', '3,5');
    await toca('Adicionar produto');
    // This second product has a name and nothing else, so the export stops before its question is
    // asked.
    await digitaProduto('LUVA');
    await toca('Gerar planilha');
    expect(celular.guardados).toEqual([]);
    expect(celular.avisos).toEqual(['Preencha o produto, a quantidade e o preço!']);
    await digita('Quantidade', '7');
    await digita('Preço', '10');
    // Leaves a third, blank tab behind, which must neither hold the export back nor add a row to
    // the sheet.
    await toca('Adicionar produto');
    await toca('Gerar planilha');
    await espera(() => expect(celular.guardados).toHaveLength(1));
    // Only the seller and the products are compared; other lines of the sheet may change without
    // breaking this test.
    const linhas = (await celular.guardados[0].text())
      .split(/\r?\n/)
      .filter((linha) => /^(Vendedor|ÁGUA|LUVA)/.test(linha));
    expect(linhas).toEqual(['Vendedor;ANA', 'ÁGUA OXIGENADA;1200;3,5', 'LUVA;7;10']);
  });

  it('is still there after a look elsewhere, until the seller begins another one', async () => {
    const nome = () => tela.querySelector<HTMLElement & { value: string }>('ion-input')!.value;
    const abas = () => tela.querySelectorAll('ion-segment-button').length;
    await digitaProduto('LUVA');
    await toca('Adicionar produto');
    await digitaProduto('GAZE');
    // A reopened page starts on its first tab, hence LUVA and not GAZE, which was typed last.
    await abre();
    expect([nome(), abas()]).toEqual(['LUVA', 2]);
    celular.toques = ['Nova lista'];
    await toca('Nova lista');
    expect([nome(), abas()]).toEqual(['', 1]);
    // Opening once more shows that the draft was deleted too, not just the tabs on the screen.
    await abre();
    expect([nome(), abas()]).toEqual(['', 1]);
  });

  it('stays as it is when the seller says no', async () => {
    // The product is filled in completely, as otherwise the validation would stop the export
    // before the question that is answered here.
    celular.toques = ['Não'];
    await digitaProduto('LUVA');
    await digita('Quantidade', '7');
    await digita('Preço', '10');
    await toca('Gerar PDF');
    expect(celular.avisos.join()).toContain('Você deseja gerar o PDF');
    expect(celular.guardados).toEqual([]);
  });
});
