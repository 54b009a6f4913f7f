import { chmodSync, mkdirSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { join, resolve } from 'node:path';
import { Arquivos } from './arquivos.ts';
import { Bancos } from './bancos.ts';
import { criaServidor } from './servidor.ts';
import { Sessoes } from './sessoes.ts';

/* In a browser the app has neither databases nor files of its own. This program keeps both, on the same machine. */

export interface OpcoesDoBackEnd {
  /** 0 for any free one. */
  porta: number;
  /** Everything that the back end stores is below it. */
  pasta: string;
  /** Pages that may call the back end. */
  origens: readonly string[];
  /** Opens a session; the app has the same one in its profile. */
  chaveSecreta: string;
}

export async function iniciaBackend({ porta, pasta, origens, chaveSecreta }: OpcoesDoBackEnd) {
  const [pastaDosBancos, pastaDosArquivos] = ['bancos', 'arquivos'].map((nome) => join(resolve(pasta), nome));
  for (const dele of [pastaDosBancos, pastaDosArquivos]) {
    mkdirSync(dele, { recursive: true });
    // Other users of the machine have no business there.
    chmodSync(dele, 0o700);
  }
  const bancos = new Bancos(pastaDosBancos);
  const arquivos = new Arquivos(pastaDosArquivos);
  const servidor = criaServidor({ bancos, arquivos, sessoes: new Sessoes(chaveSecreta), origens });
  await new Promise<void>((abriu, falhou) => servidor.once('error', falhou).listen(porta, '127.0.0.1', abriu));
  return {
    porta: (servidor.address() as AddressInfo).port,
    async fecha(): Promise<void> {
      servidor.closeAllConnections();
      await new Promise((fechou) => servidor.close(fechou));
      bancos.fecha();
    },
  };
}

if (import.meta.main) {
  // Whoever started it has ended.
  process.on('disconnect', () => process.exit(0));
  const { BACKEND_PORTA = '8101', BACKEND_PASTA = '.dados', BACKEND_ORIGENS = '', BACKEND_CHAVE_SECRETA } = process.env;
  if (!BACKEND_CHAVE_SECRETA) throw new Error('Falta a variável BACKEND_CHAVE_SECRETA');
  const { porta } = await iniciaBackend({
    porta: Number(BACKEND_PORTA),
    pasta: BACKEND_PASTA,
    origens: BACKEND_ORIGENS.split(','),
    chaveSecreta: BACKEND_CHAVE_SECRETA,
  });
  console.log(`http://localhost:${porta}`);
}
