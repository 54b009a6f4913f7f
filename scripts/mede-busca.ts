/// <reference lib="dom" />
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import type { Page } from 'playwright-core';
import { criaRascunho } from '../e2e/app.ts';
import { baixaContaGrande, comContaGrande } from './conta-grande.ts';
import { casas } from './roda-medida.ts';

/** How much slower than this machine a seller's phone is. */
const LENTIDAO = 4;
const TEXTOS = ['dip', 'aci', 'xar', 'par', 'gel', 'amo'];

/** The product search of an order over 30,000 products: from a typed key to the list that answers it. */
export async function medeBusca(): Promise<void> {
  await comContaGrande(async ({ pagina, origem, pasta }) => {
    await pagina.goto(origem);
    await baixaContaGrande(pagina);
    await pagina.waitForURL('**/home');
    const vendas = new DatabaseSync(join(pasta, 'bancos', '57_1_zeriviri_brivalo.db'));
    const pedido = criaRascunho(vendas, 57);
    vendas.close();
    await pagina.goto(`${origem}/pedido-generico/${pedido}/itens`);
    await pagina.getByText('Adicionar produtos').click();
    await pagina.getByText('Existem 30.000 produtos').waitFor();

    const cdp = await pagina.context().newCDPSession(pagina);
    const medidas = [];
    for (const rate of [1, LENTIDAO]) {
      await cdp.send('Emulation.setCPUThrottlingRate', { rate });
      const tempos = (await teclas(pagina)).sort((a, b) => a - b);
      const em = (parte: number) => casas(tempos[Math.floor(tempos.length * parte)]);
      medidas.push({
        processador: rate === 1 ? 'inteiro' : `${rate} vezes mais lento`,
        mediana: em(0.5),
        p90: em(0.9),
      });
    }
    console.log('Da tecla à lista, ms');
    console.table(medidas);
  });
}

async function teclas(pagina: Page): Promise<number[]> {
  await pagina.evaluate(observa);
  const campo = pagina.locator('app-produto').getByRole('searchbox');
  const tempos: number[] = [];
  for (const texto of TEXTOS) {
    await campo.fill('');
    await pagina.waitForTimeout(500);
    for (const tecla of texto) {
      await campo.press(tecla);
      await pagina.waitForTimeout(400);
      tempos.push(await pagina.evaluate(() => globalThis.medida.fim - globalThis.medida.inicio));
    }
  }
  return tempos.filter((tempo) => tempo > 0); // the list may stay the same
}

declare global {
  var medida: { inicio: number; fim: number };
}

/** Runs in the page: notes each key, and the frame that shows the last change of the list. */
function observa(): void {
  globalThis.medida = { inicio: 0, fim: 0 };
  document.addEventListener('keydown', () => (globalThis.medida = { inicio: performance.now(), fim: 0 }), true);
  const pintada = () => requestAnimationFrame(() => setTimeout(() => (globalThis.medida.fim = performance.now())));
  new MutationObserver(pintada).observe(document.querySelector('app-produto app-lista')!, {
    childList: true,
    subtree: true,
    characterData: true,
  });
}
