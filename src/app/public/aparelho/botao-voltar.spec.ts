/*
 * Drives `BotaoVoltar` and `saidaDaTela` against stub controllers that only write down what was
 * asked of them. `prepara` turns a situation into page markup and providers, and hands back
 * `feito`, the list of recorded actions in order. The tests compare that whole list, so one action
 * too many fails just like a missing one.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { AlertController } from '@ionic/angular/alert-controller';
import { LoadingController } from '@ionic/angular/loading-controller';
import { MenuController } from '@ionic/angular/menu-controller';
import { ModalController } from '@ionic/angular/modal-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { PopoverController } from '@ionic/angular/popover-controller';
import { BotaoVoltar, saidaDaTela } from './botao-voltar';

/**
 * The numbers are overlay indexes: the higher one lies on top, and a missing one means that no
 * such window is open. `carregando` and `aviso` both put up the loading overlay, but only `aviso`
 * lets it be dismissed.
 */
interface Situacao {
  opcoes?: number;
  alerta?: number;
  modal?: number;
  carregando?: boolean;
  aviso?: boolean;
  menuAberto?: boolean;
  indo?: boolean;
  seta?: boolean;
  passo?: boolean;
  baixando?: boolean;
  url?: string;
  temPaginaAbaixo?: boolean;
}

function prepara(situacao: Situacao) {
  const { opcoes, alerta, modal, carregando, aviso, baixando, url = '/pedido', temPaginaAbaixo = true } = situacao;
  const feito: string[] = [];
  // Makes an async stub that records its name and resolves to `resposta`. The answer matters where
  // the code branches on it: `pop` resolving to false means that there was no page below.
  const faz = (nome: string, resposta?: unknown) => async () => {
    feito.push(nome);
    return resposta;
  };
  // Mimics a controller's `getTop`, undefined when nothing is open. `backdropDismiss` is set on
  // all of them, though the code reads it only from the loading overlay.
  const janela = (nome: string, overlayIndex?: number) => ({
    getTop: async () =>
      overlayIndex === undefined ? undefined : { overlayIndex, backdropDismiss: aviso, dismiss: faz(nome) },
  });
  // The page below keeps its arrow.
  document.body.innerHTML = `
    <div>${situacao.seta ? '<ion-back-button></ion-back-button>' : ''}</div>
    <div>${situacao.passo ? '<button data-volta title="o passo"></button>' : ''}</div>
    <div class="ion-page-hidden"><ion-back-button></ion-back-button></div>`;
  // The code calls `click()` on the element it found, and the click bubbles up to the body. The
  // title tells a step button from a plain arrow, and an arrow on the hidden page would be
  // recorded as 'a seta de baixo', which no case expects.
  document.body.onclick = ({ target }) =>
    feito.push(
      (target as Element).closest('.ion-page-hidden') ? 'a seta de baixo' : (target as HTMLElement).title || 'a seta',
    );
  TestBed.configureTestingModule({
    providers: [
      { provide: ActionSheetController, useValue: janela('fecha as opções', opcoes) },
      { provide: AlertController, useValue: janela('fecha o alerta', alerta) },
      { provide: ModalController, useValue: janela('fecha a janela', modal) },
      { provide: PopoverController, useValue: janela('') },
      { provide: LoadingController, useValue: janela('fecha a espera', carregando || aviso ? 9 : undefined) },
      {
        provide: MenuController,
        useValue: {
          // `volta` takes a disabled menu as a running download, except on the login page.
          isEnabled: async () => !baixando,
          isOpen: async () => situacao.menuAberto,
          close: faz('fecha o menu', true),
        },
      },
      { provide: NavController, useValue: { pop: faz('volta', temPaginaAbaixo), navigateRoot: faz('abre o início') } },
      { provide: Router, useValue: { url, currentNavigation: () => (situacao.indo ? { trigger: 'popstate' } : null) } },
    ],
  });
  // `faz` goes out too, so that a test can record its own steps in the same list.
  return { feito, faz };
}

// The order of the checks shows in the results. With alert 2 and modal 1 the higher index is
// closed and nothing else happens. With both an arrow and a `data-volta` button the last visible
// one in document order is clicked, hence 'o passo'. With no page below, `pop` is tried first and
// home opens after it, which gives two records.
it.each<{ caso: string; situacao: Situacao; feito: string[] }>([
  { caso: 'the window on top', situacao: { alerta: 2, modal: 1 }, feito: ['fecha o alerta'] },
  { caso: 'a window over an alert', situacao: { alerta: 1, modal: 2 }, feito: ['fecha a janela'] },
  { caso: 'the window under the options of a field', situacao: { opcoes: 2, modal: 1 }, feito: ['fecha as opções'] },
  { caso: 'nothing while the app works', situacao: { carregando: true, modal: 1 }, feito: [] },
  { caso: 'the screen under a notice', situacao: { aviso: true }, feito: ['fecha a espera'] },
  { caso: 'the screen under the menu', situacao: { menuAberto: true }, feito: ['fecha o menu'] },
  { caso: 'nothing more while it is going back', situacao: { indo: true, seta: true }, feito: [] },
  { caso: 'where the arrow on the screen leads', situacao: { seta: true }, feito: ['a seta'] },
  { caso: 'the step before on the same screen', situacao: { seta: true, passo: true }, feito: ['o passo'] },
  { caso: 'nothing during a download', situacao: { baixando: true, url: '/conexao' }, feito: [] },
  { caso: 'the page before', situacao: {}, feito: ['volta'] },
  { caso: 'home from a page of the menu', situacao: { temPaginaAbaixo: false }, feito: ['volta', 'abre o início'] },
])('goes back to $caso', async ({ situacao, ...esperado }) => {
  const { feito } = prepara(situacao);
  await TestBed.inject(BotaoVoltar).volta();
  expect(feito).toEqual(esperado.feito);
});

it.each([
  { caso: 'while a window is open', situacao: { indo: true, alerta: 1 }, feito: ['fecha o alerta'], sai: false },
  { caso: 'then', situacao: { indo: true }, feito: ['pergunta'], sai: true },
])("the browser's way back asks the screen only once there is no window to close: $caso", async (caso) => {
  const { feito, faz } = prepara(caso.situacao);
  const tela = { podeSair: async () => Boolean(await faz('pergunta', true)()) };
  // Fills the other arguments that the guard's type demands; `saidaDaTela` uses only the screen.
  const nada = {} as never;
  // The guard calls `inject`, so it needs an injection context. With the alert open, `ficaNaTela`
  // closes it and answers true, which stops the navigation before `podeSair` is asked.
  expect(await TestBed.runInInjectionContext(() => saidaDaTela(tela, nada, nada, nada))).toBe(caso.sai);
  expect(feito).toEqual(caso.feito);
});
