import { TestBed } from '@angular/core/testing';
import { spawn } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { ExternoUtil } from '../app/public/conta/externo.util';
import { ConnectorExternoProvider } from '../app/public/providers/connector-externo.provider';

/** The back end of the browser mode on a free port, with a folder that goes when it ends. */
export async function iniciaBackEndDeTeste() {
  const pasta = mkdtempSync(join(tmpdir(), 'backend-'));
  const processo = spawn(process.execPath, ['backend/principal.ts'], {
    env: {
      ...process.env,
      BACKEND_PORTA: '0',
      BACKEND_PASTA: pasta,
      BACKEND_ORIGENS: location.origin,
      BACKEND_CHAVE_SECRETA: 'segredo-de-22-letras-x',
    },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  const endereco = await new Promise<string>((aberto) => {
    processo.stdout.once('data', (linha) => aberto(String(linha).trim()));
  });
  return {
    pasta,
    /** Lets the app of the running test in. */
    async entra(): Promise<void> {
      localStorage.setItem('backEndLocalAplication', 'true');
      TestBed.inject(ExternoUtil).endpointServidor = endereco;
      await TestBed.inject(ConnectorExternoProvider).authToken(57);
    },
    async fecha(): Promise<void> {
      await new Promise((terminou) => processo.once('exit', terminou).kill());
      rmSync(pasta, { recursive: true });
    },
  };
}
