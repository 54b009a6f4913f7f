/*
 * Checks, on one page shared by all its tests, that the app can be worked by keyboard alone and
 * that a hasty finger does no harm. The tests depend on their order: the third shrinks the window
 * to a phone and leaves the product search open, the fourth goes on from there and returns to the
 * order, and the fifth opens the search again from that order. Orders are written straight into
 * the database as drafts and opened by address. Touches are sent partly through locators, which
 * wait for a button to be ready, and partly as bare coordinates, which don't.
 */
import assert from 'node:assert/strict';
import { before, test } from 'node:test';
import type { Locator, Page } from 'playwright-core';
import { abreApp, entra, escolhe, espera, TABLET, TELEFONE } from './app.ts';
import { criaRascunho } from './guarda-pedidos.ts';

const app = await abreApp();
/**
 * Set once in before and then used by every test and by vaiAte, so a test leaves its screen and
 * window size to the next.
 */
let pagina: Page;

before(async () => {
  pagina = await app.aparelho(TABLET);
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);
});

const temFoco = (campo: Locator) => campo.evaluate((alvo) => alvo.matches(':focus'));

/** Goes on with Tab until the keyboard is there. */
async function vaiAte(alvo: Locator, tecla = 'Tab'): Promise<void> {
  // Without this the focus would be asked of an element that may not be drawn yet, while the keys
  // already moved on.
  await alvo.waitFor();
  // The focus is checked before each key, so a target that has it already costs none. After 80
  // keys it gives up, so that an unreachable element fails with a message instead of going round
  // for ever.
  for (let teclas = 0; teclas < 80 && !(await temFoco(alvo)); teclas++) await pagina.keyboard.press(tecla);
  assert.ok(await temFoco(alvo), `O teclado não chega a ${alvo}`);
}

test('an order is filled and finished by keyboard alone', async () => {
  const pedido = criaRascunho(app.vendas(), 57);
  await pagina.goto(new URL(`/pedido-generico/${pedido}/itens`, pagina.url()).href);
  await vaiAte(pagina.getByRole('button', { name: 'Adicionar produtos' }));
  await pagina.keyboard.press('Enter');
  const busca = pagina.locator('app-produto').getByRole('searchbox');
  const janela = pagina.locator('janela-negociacao');
  await vaiAte(pagina.locator('app-produto app-fichas button', { hasText: 'Com estoque' }));
  await pagina.keyboard.press('Enter');
  for (const [produto, quantidade] of [
    ['dipirona', '3'],
    ['paracetamol', '4'],
  ]) {
    // Backwards, because the search box comes before the filter chips and the results in the tab
    // order.
    await vaiAte(busca, 'Shift+Tab');
    // Selects what is there, so that in the second round the new name replaces the first instead
    // of being added to it.
    await pagina.keyboard.press('ControlOrMeta+A');
    await pagina.keyboard.type(produto);
    await pagina.keyboard.press('Enter');
    // Enter in the search has to hand the focus to the first result by itself; it is polled
    // because the results take a moment.
    await espera(() => temFoco(pagina.locator('app-produto produto-listagem').first()), true);
    await pagina.keyboard.press('Enter');
    await espera(() => temFoco(janela.getByLabel('Quantidade')), true);
    await pagina.keyboard.type(quantidade);
    // The quantity is confirmed and the window closed with Enter alone; no Tab is pressed in
    // between.
    await pagina.keyboard.press('Enter');
    await pagina.keyboard.press('Enter');
    // The next round starts in the search again, which it can't do while the window holds the
    // keyboard.
    await janela.waitFor({ state: 'detached' });
  }
  // Leaves the product search, so that Tab can reach the tabs of the order.
  await pagina.keyboard.press('Escape');
  await vaiAte(pagina.locator('ion-tab-button[tab=totais]'));
  await pagina.keyboard.press('Enter');
  await vaiAte(pagina.getByRole('button', { name: 'FINALIZAR PEDIDO' }));
  await pagina.keyboard.press('Enter');
  await pagina.locator('ion-modal').getByText('Prazo de pagamento').waitFor();
});

test('a tap that comes twice leaves the question that follows unanswered', async () => {
  // The order screen takes its client from the address as encoded JSON: {"id":1002} becomes
  // %7B%22id%22%3A1002%7D.
  const cliente = encodeURIComponent(JSON.stringify({ id: 1002 }));
  await pagina.goto(new URL(`/pedido-generico/0/dados?data=${cliente}`, pagina.url()).href);
  const ok = pagina.locator('ion-alert', { hasText: 'Documentação do cliente!' }).getByRole('button', { name: 'Ok' });
  await ok.waitFor();
  // Playwright itself waits until a button answers; a finger doesn't.
  const aoAparecer = pagina.evaluate(
    () =>
      new Promise((responde) => {
        // Reads the style at the very moment the next alert reports that it is present; a later
        // look could find its button already active.
        const olha = ({ target }: Event) =>
          responde(getComputedStyle((target as Element).querySelector('button')!).pointerEvents);
        // The event bubbles up from the alert, so one listener on the document catches it without
        // knowing the alert beforehand.
        document.addEventListener('ionAlertDidPresent', olha, { once: true });
      }),
  );
  // The promise above is deliberately not awaited first: it is settled by the second alert, which
  // appears only after this click.
  await ok.click();
  // With 'none' the button lets touches pass, so the second of two quick taps can't answer the new
  // question. The click below waits until the button does take them.
  assert.equal(await aoAparecer, 'none');
  await pagina.getByRole('button', { name: 'Continuar' }).click();
});

test('the tabs of the product search stay where the finger is', async () => {
  await pagina.setViewportSize(TELEFONE);
  const pedido = criaRascunho(app.vendas(), 57);
  await pagina.goto(new URL(`/pedido-generico/${pedido}/itens`, pagina.url()).href);
  await pagina.getByRole('button', { name: 'Adicionar produtos' }).click();
  const kits = pagina.locator('app-produto ion-segment-button[value=kits]');
  // Position and size before the tap; the same box is expected after the kits have replaced the
  // products below.
  const antes = await kits.boundingBox();
  await kits.tap();
  await pagina.getByRole('searchbox', { name: 'Buscar kit' }).waitFor();
  assert.deepEqual(await kits.boundingBox(), antes);
});

test('a second tap on "Inserir" does not reach the button under the window', async () => {
  // The test needs a running animation that it can halt, so motion must not be reduced.
  await pagina.emulateMedia({ reducedMotion: 'no-preference' });
  const lista = pagina.locator('app-produto');
  await lista.locator('ion-segment-button[value=produtos]').click();
  // Measured before the window covers the button, as the tap later goes to these coordinates.
  const { x, y, width, height } = (await lista.getByText('Voltar ao pedido').boundingBox())!;
  await lista.locator('produto-listagem').first().click();
  const janela = pagina.locator('janela-negociacao');
  await janela.getByLabel('Quantidade').fill('3');
  // However busy the machine is, the tap comes before the moment has passed.
  await pagina.evaluate(() => {
    const para = () => document.getAnimations().forEach((animacao) => animacao.pause());
    // Pausing one frame after the window was dismissed catches the animations that start at that
    // moment. They then stand still, and with them the short time in which the button must not
    // react.
    document.addEventListener('ionModalDidDismiss', () => requestAnimationFrame(para), { once: true });
  });
  await janela.getByRole('button', { name: /^(Inserir|Alterar) · / }).click();
  await janela.waitFor({ state: 'detached' });
  // Tapping before something is really paused would test the wrong moment.
  await pagina.waitForFunction(() => document.getAnimations().some(({ playState }) => playState === 'paused'));
  // A bare tap on the middle of the button, with no check whether it is ready, just as a finger
  // does it.
  await pagina.touchscreen.tap(x + width / 2, y + height / 2);
  await pagina.evaluate(() => document.getAnimations().forEach((animacao) => animacao.finish()));
  // This is the proof: had the tap gone through, the search would be closing and this button would
  // not be there to click.
  await lista.getByText('Voltar ao pedido').click();
  await lista.waitFor({ state: 'detached' });
});

test('who taps on where "Inserir" was gets back to the order', async () => {
  await pagina.getByRole('button', { name: 'Adicionar produtos' }).click();
  const lista = pagina.locator('app-produto');
  await lista.locator('produto-listagem').first().click();
  const janela = pagina.locator('janela-negociacao');
  await janela.getByLabel('Quantidade').fill('3');
  const { x, y, width, height } = (await janela.getByRole('button', { name: /^(Inserir|Alterar) · / }).boundingBox())!;
  // The first taps press the insert button itself and the later ones whatever appears in its
  // place. Up to 30 taps, 300 ms apart, give about nine seconds; the loop ends as soon as the
  // search is gone and count() is 0.
  for (let toques = 0; toques < 30 && (await lista.count()); toques++) {
    await pagina.touchscreen.tap(x + width / 2, y + height / 2);
    await pagina.waitForTimeout(300);
  }
  assert.equal(await lista.count(), 0);
});
