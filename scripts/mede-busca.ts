/// <reference lib="dom" />
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import type { Locator, Page } from 'playwright-core';
import { bancoDeVendas } from '../e2e/banco-de-vendas.ts';
import { criaRascunho } from '../e2e/guarda-pedidos.ts';
import { baixaContaGrande, comContaGrande, LENTIDAO } from './conta-grande.ts';
import { casas } from './roda-medida.ts';

interface Digitacao {
  campo: Locator;
  /**
   * Typed one after the other, each into an emptied field; every key gives one time.
   */
  textos: readonly string[];
  /** Selector of what answers the keys. */
  resposta: string;
  /** After each key, in ms. */
  pausa: number;
}

/** An order over 30,000 products: from a typed key to the list that answers it, and to the figures of an item. */
export async function medeBusca(): Promise<void> {
  await comContaGrande(async ({ pagina, origem, pasta }) => {
    await pagina.goto(origem);
    await baixaContaGrande(pagina);
    await pagina.waitForURL('**/home');
    // The draft is written straight into the database file of the back end, and its id goes into
    // the address that `abreBusca` opens.
    const vendas = new DatabaseSync(join(pasta, 'bancos', `${bancoDeVendas()}.db`));
    const pedido = criaRascunho(vendas, 57);
    vendas.close();
    // Loads the page anew each time and returns once the number of products is shown, so the
    // loading stays out of the times.
    const abreBusca = async () => {
      await pagina.goto(`${origem}/pedido-generico/${pedido}/itens`);
      await pagina.getByText('Adicionar produtos').click();
      await pagina.getByText('Existem 30.000 produtos').waitFor();
    };
    await mostraSegmentos(pagina, abreBusca);
    await abreBusca();
    await mostra(pagina, 'Da tecla à lista, ms', {
      campo: pagina.locator('app-produto').getByRole('searchbox'),
      textos: ['dip', 'aci', 'xar', 'par', 'gel', 'amo'],
      resposta: 'app-produto app-lista',
      pausa: 400,
    });

    // Both work on the list that the typing has left open, and have to come before the click
    // below, which opens a product over it.
    await mostraAberturas(pagina);
    await mostraVarios(pagina);

    await pagina.locator('app-produto produto-listagem').first().click();
    await pagina.locator('app-entrada-do-item').waitFor();
    await mostra(pagina, 'Da quantidade aos valores do item, ms', {
      campo: pagina.getByLabel('Quantidade', { exact: true }),
      textos: ['12', '36', '144', '25', '7', '60'],
      resposta: 'app-entrada-do-item',
      pausa: 100,
    });
  });
}

/** What shows that the rows of a segment have their prices. */
const SEGMENTOS = { promocoes: 'produto-listagem .promocao', kits: 'kit-kaldor .preco', produtos: 'produto-listagem' };

/** For the first time each, since the offers of an order are kept. */
async function mostraSegmentos(pagina: Page, abreBusca: () => Promise<void>): Promise<void> {
  // The processor is slowed through the DevTools protocol, which ties these measurements to
  // Chromium.
  const cdp = await pagina.context().newCDPSession(pagina);
  const medidas = [];
  for (const rate of [1, LENTIDAO]) {
    const tempos: Record<string, number[]> = { promocoes: [], kits: [], produtos: [] };
    for (let n = 0; n < 3; n++) {
      // The page loads at full speed; the throttle is set after it and lifted at the end of the
      // round.
      await abreBusca();
      await cdp.send('Emulation.setCPUThrottlingRate', { rate });
      // The order of `SEGMENTOS` counts. Promotions are `produto-listagem` rows too, so right
      // after them the selector of produtos could match rows of the old segment and give a time
      // near zero; kits stands between them.
      for (const [segmento, linha] of Object.entries(SEGMENTOS)) {
        tempos[segmento].push(await pagina.evaluate(abreSegmento, [segmento, linha] as const));
        await pagina.waitForTimeout(500);
      }
      await cdp.send('Emulation.setCPUThrottlingRate', { rate: 1 });
    }
    const medianas = Object.entries(tempos).map(([segmento, doSegmento]) => {
      // The middle of three rounds: 90, 70 and 80 give 80. Without the comparison function, `sort`
      // would order the numbers as text.
      return [segmento, casas(doSegmento.sort((a, b) => a - b)[1])] as const;
    });
    medidas.push({
      processador: rate === 1 ? 'inteiro' : `${rate} vezes mais lento`,
      ...Object.fromEntries(medianas),
    });
  }
  console.log('Do toque no segmento ao primeiro preço, ms');
  console.table(medidas);
}

/** Runs in the page. */
async function abreSegmento([segmento, linha]: readonly [string, string]): Promise<number> {
  // Both readings come from the clock of the page, so the way between Node and the browser is not
  // counted.
  const inicio = performance.now();
  document.querySelector<HTMLElement>(`app-produto ion-segment-button[value=${segmento}]`)!.click();
  while (!document.querySelector(`app-produto ${linha}`)) {
    // Gives the page a frame to render before the next look; a loop without a pause would block
    // the rendering it waits for.
    await new Promise((pinta) => requestAnimationFrame(pinta));
  }
  return performance.now() - inicio;
}

/**
 * Opens the first seven products of the list, the same ones at either speed, so the list must have
 * at least seven rows.
 */
async function mostraAberturas(pagina: Page): Promise<void> {
  const cdp = await pagina.context().newCDPSession(pagina);
  const medidas = [];
  for (const rate of [1, LENTIDAO]) {
    await cdp.send('Emulation.setCPUThrottlingRate', { rate });
    const tempos = [];
    for (let n = 0; n < 7; n++) {
      tempos.push(await pagina.evaluate(abreProduto, n));
      const janela = pagina.locator('app-detalhe-produto');
      await janela.getByRole('button', { name: 'Voltar', exact: true }).click();
      // While the old window is still in the document, `abreProduto` would find its quantity field
      // at once and measure nothing.
      await janela.waitFor({ state: 'detached' });
      await pagina.waitForTimeout(500);
    }
    // The fourth of seven sorted times is the median.
    const mediana = tempos.sort((a, b) => a - b)[3];
    medidas.push({ processador: rate === 1 ? 'inteiro' : `${rate} vezes mais lento`, mediana: casas(mediana) });
  }
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  console.log('Do toque no produto ao campo da quantidade, ms');
  console.table(medidas);
}

async function mostraVarios(pagina: Page): Promise<void> {
  const tamanho = pagina.viewportSize()!;
  // Room for a dozen rows.
  await pagina.setViewportSize({ ...tamanho, height: 2 * tamanho.height });
  const tempos = [];
  for (const texto of ['dip', 'aci', 'par', 'gel', 'amo']) {
    await pagina.locator('app-produto').getByRole('searchbox').fill(texto);
    // Lets the list answer the new text, so that the checkboxes ticked next belong to its rows.
    await pagina.waitForTimeout(500);
    tempos.push(await insereVarios(pagina));
  }
  // Five texts give five times, and index 2 is their median.
  console.log(`Vários itens de uma vez: ${casas(tempos.sort((a, b) => a - b)[2])} ms cada um`);
  await pagina.setViewportSize(tamanho);
}

async function insereVarios(pagina: Page): Promise<number> {
  const linhas = pagina.locator('app-produto produto-listagem');
  // Needs twelve rows in the list, hence the taller window that `mostraVarios` sets.
  for (let n = 0; n < 12; n++) await linhas.nth(n).locator('ion-checkbox').click();
  // Those without stock have stayed from the last time.
  const escolhidos = pagina.getByText(/INSERIR \d+ PRODUTOS/).last();
  // The count is read from the button because more than these twelve may be chosen: 'INSERIR 14
  // PRODUTOS' gives 14.
  const quantos = Number.parseInt((await escolhidos.innerText()).slice('INSERIR '.length));
  await escolhidos.click();
  const janela = pagina.locator('app-detalhe-produto');
  await janela.getByLabel('Quantidade de cada produto').fill('1');
  const tempo = await janela.getByText(/INSERIR \d+ PRODUTOS/).evaluate(async (botao: HTMLElement) => {
    const inicio = performance.now();
    botao.click();
    // The insertion counts as done when the window offers 'Concluir'. The empty text covers a
    // moment in which the window is not in the document.
    while (!/Concluir/.test(document.querySelector('app-detalhe-produto')?.textContent ?? '')) {
      await new Promise((pinta) => requestAnimationFrame(pinta));
    }
    return performance.now() - inicio;
  });
  await janela.getByText('Concluir').click();
  await janela.waitFor({ state: 'detached' });
  // Time for each item: 600 ms for 12 products give 50.
  return tempo / quantos;
}

/** Runs in the page: from the tap on a listed product to the frame that shows where its quantity is typed. */
async function abreProduto(n: number): Promise<number> {
  const pinta = () => new Promise((pintada) => requestAnimationFrame(pintada));
  const inicio = performance.now();
  document.querySelectorAll<HTMLElement>('app-produto produto-listagem')[n].click();
  while (!document.querySelector('app-detalhe-produto app-entrada-do-item input')) await pinta();
  // A frame callback runs before its frame is painted, so one more is awaited for the field to be
  // on the screen.
  await pinta();
  return performance.now() - inicio;
}

async function mostra(pagina: Page, titulo: string, digitacao: Digitacao): Promise<void> {
  const cdp = await pagina.context().newCDPSession(pagina);
  // Has to run when the answering element is already there, and again after a page load, which
  // drops the listener and the observer.
  await pagina.evaluate(observa, digitacao.resposta);
  const medidas = [];
  for (const rate of [1, LENTIDAO]) {
    await cdp.send('Emulation.setCPUThrottlingRate', { rate });
    const tempos = (await teclas(pagina, digitacao)).sort((a, b) => a - b);
    // Takes the value at a share of the sorted times: of 18 times, 0.5 reads index 9 and 0.9 reads
    // index 16.
    const em = (parte: number) => casas(tempos[Math.floor(tempos.length * parte)]);
    medidas.push({
      processador: rate === 1 ? 'inteiro' : `${rate} vezes mais lento`,
      mediana: em(0.5),
      p90: em(0.9),
    });
  }
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  console.log(titulo);
  console.table(medidas);
}

async function teclas(pagina: Page, { campo, textos, pausa }: Digitacao): Promise<number[]> {
  const tempos: number[] = [];
  for (const texto of textos) {
    // Emptying the field changes the list as well. The wait lets that pass before the first key,
    // and `fill` presses no key, so it starts no measurement.
    await campo.fill('');
    await pagina.waitForTimeout(500);
    for (const tecla of texto) {
      await campo.press(tecla);
      // The pause has to outlast the answer, since a change that comes later is missing from the
      // time read next.
      await pagina.waitForTimeout(pausa);
      tempos.push(await pagina.evaluate(() => globalThis.medida.fim - globalThis.medida.inicio));
    }
  }
  // When nothing changes, `fim` stays 0 and the difference is negative: a key at 5000 gives -5000
  // and drops out.
  return tempos.filter((tempo) => tempo > 0); // the answer may stay the same
}

declare global {
  // Has to be `var`: TypeScript does not add a `let` or `const` to the type of `globalThis`.
  var medida: { inicio: number; fim: number };
}

/** Runs in the page: notes each key, and the frame that shows the last change of what answers it. */
function observa(resposta: string): void {
  globalThis.medida = { inicio: 0, fim: 0 };
  // Listening in the capture phase notes the time before the field handles the key. The new object
  // also clears the end of the key before.
  document.addEventListener('keydown', () => (globalThis.medida = { inicio: performance.now(), fim: 0 }), true);
  // The frame callback runs before painting and the timeout after it. Each change writes `fim`
  // again, so the last one before the reading counts.
  const pintada = () => requestAnimationFrame(() => setTimeout(() => (globalThis.medida.fim = performance.now())));
  new MutationObserver(pintada).observe(document.querySelector(resposta)!, {
    childList: true,
    subtree: true,
    characterData: true,
  });
}
