/// <reference lib="dom" />
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { bancoDeVendas } from '../e2e/banco-de-vendas.ts';
import { criaRascunho } from '../e2e/guarda-pedidos.ts';
import { baixaContaGrande, comContaGrande, LENTIDAO } from './conta-grande.ts';

/**
 * A single opening says little, so each figure in the table is the lowest of these openings, with
 * the first time shown apart.
 */
const VEZES = 3;

const RELATORIOS = ['vendas', 'rel-status-pedidos', 'faturas', 'inadimplentes', 'positivados', 'nao-positivados'];
const DE_PRODUTOS = ['produtos-positivados', 'entradas', 'fabricantes', 'nfe', 'precos'];
const TELAS = [
  ...['cliente', 'pedido', 'produto', 'agenda', 'promotor-clientes', 'home'],
  ...[...RELATORIOS, ...DE_PRODUTOS].map((nome) => `relatorios/${nome}`),
];

interface Abertura {
  ms: number;
  /** The longest time for which the screen stood still. */
  parada: number;
}

/** Each screen over the large account: when it shows what was asked for, and how long a further tap may have waited. */
export async function medeTelas(): Promise<void> {
  await comContaGrande(async ({ pagina, origem, pasta }) => {
    await pagina.goto(`${origem}/?ionic:animated=false`);
    await baixaContaGrande(pagina);
    await pagina.waitForURL('**/home');
    // Opens the database file on disk directly, so the download above has to be over. The
    // connection is closed again before the page goes on to the draft.
    const vendas = new DatabaseSync(join(pasta, 'bancos', `${bancoDeVendas()}.db`));
    const pedido = `pedido-generico/${criaRascunho(vendas, 57)}/dados`;
    vendas.close();
    const cdp = await pagina.context().newCDPSession(pagina);
    // Comes after the download and the draft, so that this slowdown falls on the measured screens
    // alone.
    await cdp.send('Emulation.setCPUThrottlingRate', { rate: LENTIDAO });
    const medidas = [];
    for (const tela of [...TELAS, pedido]) {
      const vezes: Abertura[] = [];
      for (let n = 0; n < VEZES; n++) {
        // Every opening starts from the same other screen. Its own figures are dropped, but
        // waiting for it keeps its remaining work out of the next measurement.
        await pagina.evaluate(abreTela, '/relatorios');
        vezes.push(await pagina.evaluate(abreTela, `/${tela}`));
      }
      // Takes the minimum of each field by itself: openings of 420, 310 and 335 ms with pauses of
      // 90, 120 and 80 ms give 310 and 80, from two different openings.
      const melhor = (campo: keyof Abertura) => Math.round(Math.min(...vezes.map((vez) => vez[campo])));
      medidas.push({
        tela,
        'primeira vez, ms': Math.round(vezes[0].ms),
        ms: melhor('ms'),
        'parada, ms': melhor('parada'),
      });
    }
    console.table(medidas);
  });
}

/** Runs in the page. A screen is there once nothing has changed for a while and nothing stands in for its rows. */
async function abreTela(endereco: string): Promise<Abertura> {
  const QUIETA_MS = 500;
  let parada = 0;
  const tarefas = new PerformanceObserver((lista) => {
    // The browser reports only tasks of 50 ms or more here, so 0 means that none was that long.
    parada = Math.max(parada, ...lista.getEntries().map(({ duration }) => duration));
  });
  tarefas.observe({ entryTypes: ['longtask'] });
  const inicio = performance.now();
  // Until the first change is seen, the time since `fim` is minus infinity, which keeps the loop
  // below waiting.
  let fim = Infinity;
  const mudancas = new MutationObserver(() => {
    // The observer is called before the browser paints. The timeout inside the frame callback
    // moves the moment to after that frame.
    requestAnimationFrame(() => setTimeout(() => (fim = performance.now())));
  });
  mudancas.observe(document.querySelector('#conteudo')!, { childList: true, subtree: true, characterData: true });
  history.pushState(null, '', endereco);
  // pushState changes the address without telling the router, which listens for this event.
  dispatchEvent(new PopStateEvent('popstate'));
  const espera = () =>
    [...document.querySelectorAll('#conteudo ion-skeleton-text')].some((linha) => linha.checkVisibility());
  // With a last change at 800 ms the loop ends at about 1300 ms, yet `ms` is 800: the quiet time
  // is not counted.
  while (espera() || performance.now() - fim < QUIETA_MS) await new Promise((pausa) => setTimeout(pausa, 50));
  mudancas.disconnect();
  tarefas.disconnect();
  return { ms: fim - inicio, parada };
}
