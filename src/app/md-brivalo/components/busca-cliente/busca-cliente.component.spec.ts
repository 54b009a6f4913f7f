/*
 * Drives the client filter window through its DOM, against a test database and the real local
 * storage. Each test opens the window with `abre`, acts with `toca` and `digita`, and then reads
 * either the screen or `respondido`, the answer given on closing. The variables below are shared
 * by the helpers and set again before each test.
 */
import type { ComponentFixture } from '@angular/core/testing';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { espera } from '../../../../testes/espera';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { BuscaClienteComponent, type FiltroDaBusca } from './busca-cliente.component';
import type { CONTEXTOS } from './contextos';

let tela: ComponentFixture<BuscaClienteComponent>;
let respondido: FiltroDaBusca | undefined;
let avisos: string[];

/**
 * Opening again replaces `tela`, so the helpers then act on the newest window; what it still shows
 * of an earlier one came through local storage.
 */
async function abre(contexto: keyof typeof CONTEXTOS): Promise<void> {
  tela = TestBed.createComponent(BuscaClienteComponent);
  tela.componentRef.setInput('contexto', contexto);
  await tela.whenStable();
}

const elementos = (seletor: string) => [...(tela.nativeElement as HTMLElement).querySelectorAll<HTMLElement>(seletor)];
const textos = (seletor: string) => elementos(seletor).map((e) => e.textContent.trim());

/**
 * Without a matching element nothing is clicked and no error is thrown; a wrong label shows up
 * only in a later expectation.
 */
async function toca(seletor: string, texto: string): Promise<void> {
  elementos(seletor)
    .find((e) => e.textContent.trim() === texto)
    ?.click();
  await tela.whenStable();
}

async function digita(texto: string): Promise<void> {
  elementos('ion-input')[0].dispatchEvent(new CustomEvent('ionInput', { detail: { value: texto } }));
  elementos('form')[0].dispatchEvent(new Event('submit', { cancelable: true }));
  await tela.whenStable();
}

describe('BuscaClienteComponent', () => {
  beforeEach(async () => {
    // The window restores its last filter from here, so a leftover entry would change the next
    // test.
    localStorage.clear();
    respondido = undefined;
    avisos = [];
    const janela = new Janela<FiltroDaBusca>(async (filtro) => void (respondido = filtro));
    TestBed.configureTestingModule({ providers: [{ provide: Janela, useValue: janela }] });
    // The warnings are gathered instead of shown, so no test has to press OK.
    vi.spyOn(TestBed.inject(MessageService), 'alertaComOk').mockImplementation(async (_, texto) => {
      avisos.push(String(texto));
    });
    await abreBancoDeTeste();
    await insere('CLIENTE_BANDEIRA', { codigoBandeira: '7', nomeBandeira: 'Rede Boa' });
    await insere('fabricante', { nome: 'Alfa' }, { nome: 'Beta' });
  });

  it('keeps what was applied for the next time, until it is cleared', async () => {
    await abre('clientesFiltro');
    // The first text becomes the chip ABC, the second is refused as its duplicate once in
    // capitals, and the blank one is refused as empty.
    for (const texto of ['abc', 'ABC', ' ']) await digita(texto);
    expect(textos('app-ficha')).toEqual(['ABC']);
    expect(avisos).toEqual([expect.stringContaining('já existe'), expect.stringContaining('Preencha')]);
    await toca('[role=radio]', 'Cidade');
    await toca('[role=radio]', 'Rede Boa');
    await toca('ion-button', 'Aplicar');
    expect(respondido).toMatchObject({ ordernar: 'endereco.cidade', filtros: ['ABC'] });
    // The sort comes last in the words, although its section is the first on the screen.
    expect(respondido?.descricao).toBe('ABC, Rede Boa, por Cidade');

    await abre('clientesFiltro');
    // Removing the chip changes only this window: nothing is stored before Aplicar, so the next
    // opening shows ABC again.
    await toca('app-ficha button', 'ABC');
    expect(textos('app-ficha')).toEqual([]);
    await abre('clientesFiltro');
    expect(textos('app-ficha')).toEqual(['ABC']);
    // The Bandeira section is read from the database after the window opens, hence the wait.
    await espera(() => expect(textos('[aria-checked=true]')).toEqual(['Cidade', 'Rede Boa']));

    await toca('ion-button', 'Limpar');
    await abre('clientesFiltro');
    expect(textos('app-ficha, [aria-checked=true]')).toEqual([]);
  });

  it('counts a text that is still in the field, and no choice that this account does not offer', async () => {
    // The account offers only flag 7, so the kept 8 matches no option and is dropped from the
    // answer.
    const escolhas = { bandeiraSelecionada: ['8'] };
    localStorage.setItem('filtroCliente', JSON.stringify({ ordernar: 'cli.id', filtros: [], escolhas }));
    await abre('clientesFiltro');
    // There is no submit here: Aplicar itself has to take in the unfinished text.
    elementos('ion-input')[0].dispatchEvent(new CustomEvent('ionInput', { detail: { value: 'centro' } }));
    await toca('ion-button', 'Aplicar');
    await espera(() => expect(respondido?.descricao).toBe('CENTRO, por Código'));
    expect(respondido?.escolhas['bandeiraSelecionada']).toEqual([]);
  });

  it('adds each chosen supplier once', async () => {
    await abre('clienteRelatorioPositivacao');
    const fornecedores = async (...nomes: string[]) => {
      await toca('ion-item', 'Fornecedores');
      await espera(() => expect(textos('[role=checkbox]')).toEqual(['Alfa', 'Beta']));
      for (const nome of nomes) await toca('[role=checkbox]', nome);
    };
    // The second tap on Alfa unchecks it, which leaves Beta alone.
    await fornecedores('Alfa', 'Beta', 'Alfa');
    expect(textos('ion-footer ion-button')).toEqual(['Aplicar fornecedor']);
    await toca('ion-button', 'Aplicar fornecedor');
    // Beta is still chosen from before. On applying, the texts that are supplier names are taken
    // out and the whole choice is added again, so Beta does not appear twice.
    await fornecedores('Alfa');
    await toca('ion-button', 'Aplicar fornecedor');
    expect(textos('app-ficha')).toEqual(['Beta', 'Alfa']);

    // Removing the chip also unchecks Beta; the next tap unchecks Alfa, and with nothing chosen
    // the button reads Voltar.
    await toca('app-ficha button', 'Beta');
    await fornecedores('Alfa');
    await toca('ion-button', 'Voltar');
    expect(textos('app-ficha')).toEqual([]);

    await fornecedores('Alfa');
    await toca('ion-button', 'Aplicar fornecedor');
    await toca('ion-button', 'Limpar');
    await toca('ion-button', 'Aplicar');
    expect(respondido).toMatchObject({ filtros: [], escolhas: { fornecedoresSelecionados: [] }, descricao: '' });
  });
});
