import { lstatSync, realpathSync } from 'node:fs';
import { mkdir, readdir, readFile, rm, stat, writeFile } from 'node:fs/promises';
import { basename, dirname, extname, join, relative, resolve, sep } from 'node:path';
import { Arquivo, Recusa } from '../http/resposta.ts';

/** What the browser may show itself. Anything else is downloaded, so that no stored page can run. */
const ABRE_NO_NAVEGADOR: Record<string, string> = {
  '.pdf': 'application/pdf',
  '.csv': 'text/csv; charset=utf-8',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
};

const CODIFICACOES = { binary: 'latin1', base64: 'base64', utf8: 'utf8' } as const;

/** The folders of the sellers, `arquivos_` and the seller key. No path leads out of them. */
export class Arquivos {
  private readonly raiz: string;

  constructor(raiz: string) {
    this.raiz = realpathSync(raiz);
  }

  async existe(caminho: string): Promise<boolean> {
    return (await this.tipo(doVendedor(caminho))) !== undefined;
  }

  /** The entries of a folder, or the path of a file to download. */
  async lista(caminho: string): Promise<object> {
    const lastPath = relative(this.raiz, this.resolve(caminho)).replaceAll(sep, '/');
    const tipo = await this.tipo(caminho);
    if (!tipo) throw new Recusa(404, 'Pasta não encontrada.');
    if (tipo === 'arquivo') return { downloadFile: lastPath };
    const entradas = await readdir(this.resolve(caminho), { withFileTypes: true });
    return { arquivos: entradas.map((e) => ({ nome: e.name, isPasta: e.isDirectory() })), lastPath };
  }

  async criaPasta(caminho: string): Promise<void> {
    await mkdir(this.resolve(doVendedor(caminho)), { recursive: true });
  }

  async deletaPasta(caminho: string): Promise<void> {
    const pasta = this.resolve(doVendedor(caminho));
    if (pasta === this.raiz) throw foraDaPasta();
    await rm(pasta, { recursive: true, force: true });
  }

  async guarda(caminho: string, conteudo: string, codificacao: string): Promise<void> {
    if (!Object.hasOwn(CODIFICACOES, codificacao)) throw new Recusa(400, 'Codificação de arquivo desconhecida.');
    const arquivo = this.resolve(doVendedor(caminho));
    await mkdir(dirname(arquivo), { recursive: true });
    await writeFile(arquivo, conteudo, CODIFICACOES[codificacao as keyof typeof CODIFICACOES]);
  }

  async le(caminho: string): Promise<Arquivo> {
    if ((await this.tipo(caminho)) !== 'arquivo') throw new Recusa(404, 'Arquivo não encontrado.');
    const tipo = ABRE_NO_NAVEGADOR[extname(caminho).toLowerCase()];
    return new Arquivo(tipo ?? 'application/octet-stream', await readFile(this.resolve(caminho)), {
      // A spreadsheet is saved under this name; without it every one would be called "getFile".
      'Content-Disposition': `${tipo ? 'inline' : 'attachment'}; filename*=UTF-8''${encodeURIComponent(basename(caminho))}`,
      'X-Content-Type-Options': 'nosniff',
    });
  }

  private async tipo(caminho: string): Promise<'pasta' | 'arquivo' | undefined> {
    const entrada = await stat(this.resolve(caminho)).catch(() => undefined);
    return entrada && (entrada.isDirectory() ? 'pasta' : 'arquivo');
  }

  /** The real place of a path, which may not exist yet. */
  private resolve(caminho: string): string {
    if (typeof caminho !== 'string' || caminho.includes('\0')) throw new Recusa(400, 'Caminho inválido.');
    const pedido = resolve(this.raiz, caminho);
    let existente = pedido;
    while (!lstatSync(existente, { throwIfNoEntry: false })) existente = dirname(existente);
    const real = join(realpathSync(existente), relative(existente, pedido));
    if (real !== this.raiz && !real.startsWith(this.raiz + sep)) throw foraDaPasta();
    return real;
  }
}

/** `57_12/imgAws` stands for `arquivos_57_12/imgAws`. */
function doVendedor(caminho: string): string {
  return `arquivos_${caminho}`;
}

function foraDaPasta(): Recusa {
  return new Recusa(403, 'Este caminho fica fora da pasta de arquivos.');
}
