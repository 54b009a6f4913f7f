import type { AddressInfo } from 'node:net';
import { fileURLToPath } from 'node:url';
import { parseArgs } from 'node:util';
import { ROTAS } from './rotas/todas.ts';
import { Demonstracao } from './servidor/demonstracao.ts';
import { criaServidor } from './servidor/servidor.ts';

/* One server in place of the maker's, its gateway, the cloud files, push, postcode and map. */

export interface OpcoesDaDemonstracao {
  /** 0 for any free one. */
  porta: number;
  /** Pages that may call the server. */
  origens: readonly string[];
  escala?: 'normal' | 'grande';
  /** Day that the dates of the data are counted from, if not today. */
  hoje?: Date;
  /** Where what the server receives outlives it. */
  pasta?: string;
  /** Milliseconds that each request is on its way, as over a mobile network. */
  atraso?: number;
}

export async function iniciaDemonstracao({
  porta,
  origens,
  escala = 'normal',
  atraso,
  ...resto
}: OpcoesDaDemonstracao) {
  const demo = new Demonstracao({ escala, ...resto });
  const servidor = criaServidor(demo, ROTAS, { origens, atraso });
  await new Promise<void>((abriu, falhou) => servidor.once('error', falhou).listen(porta, '127.0.0.1', abriu));
  const aberta = (servidor.address() as AddressInfo).port;
  demo.endereco = `http://localhost:${aberta}/`;
  return {
    porta: aberta,
    async fecha(): Promise<void> {
      servidor.closeAllConnections();
      await new Promise((fechou) => servidor.close(fechou));
      demo.fecha();
    },
  };
}

if (import.meta.main) {
  // Whoever started it has ended.
  process.on('disconnect', () => process.exit(0));
  const { values } = parseArgs({ options: { escala: { type: 'string' } } });
  const { porta } = await iniciaDemonstracao({
    porta: Number(process.env.DEMO_PORTA ?? 8102),
    origens: (process.env.DEMO_ORIGENS ?? '').split(','),
    escala: values.escala === 'grande' ? 'grande' : 'normal',
    atraso: Number(process.env.DEMO_ATRASO ?? 0),
    pasta: fileURLToPath(new URL('../.dados/demonstracao', import.meta.url)),
  });
  console.log(`http://localhost:${porta}/`);
}
