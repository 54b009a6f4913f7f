import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { createInterface } from 'node:readline';
import { setTimeout as espera } from 'node:timers/promises';
import { encontraNavegador } from '../e2e/navegador.ts';

/**
 * A browser that runs one expression in the page at `endereco` and is otherwise left alone. Playwright has it copy every
 * request, which makes a download 40 % slower.
 */
export async function avaliaSozinho<R>(endereco: string, perfil: string, expressao: string): Promise<R> {
  const opcoes = ['--headless', '--no-sandbox', '--remote-debugging-port=0', `--user-data-dir=${perfil}`];
  const navegador = spawn(encontraNavegador(), [...opcoes, endereco], { stdio: ['ignore', 'ignore', 'pipe'] });
  try {
    const [, porta] = await linhaCom(navegador.stderr, /^DevTools listening on ws:\/\/[^:]+:(\d+)/);
    const aba = new WebSocket(await abaDoApp(Number(porta)));
    await once(aba, 'open');
    const params = { expression: expressao, awaitPromise: true, returnByValue: true };
    aba.send(JSON.stringify({ id: 1, method: 'Runtime.evaluate', params }));
    const [{ data }] = (await once(aba, 'message')) as [MessageEvent<string>];
    const { result } = JSON.parse(data) as { result?: { result: { value?: R } } };
    if (result?.result.value === undefined) throw new Error(data);
    return result.result.value;
  } finally {
    navegador.kill();
    await once(navegador, 'exit');
  }
}

/** Once the app is there; until then its address is all that the title says. */
async function abaDoApp(porta: number): Promise<string> {
  for (;;) {
    const abas = (await (await fetch(`http://127.0.0.1:${porta}/json/list`)).json()) as Record<string, string>[];
    const aba = abas.find(({ title }) => title === 'Brivalo');
    if (aba) return aba.webSocketDebuggerUrl;
    await espera(50);
  }
}

async function linhaCom(saida: NodeJS.ReadableStream, sinal: RegExp): Promise<RegExpExecArray> {
  for await (const linha of createInterface(saida)) {
    const achado = sinal.exec(linha);
    if (achado) return achado;
  }
  throw new Error('O navegador não abriu.');
}
