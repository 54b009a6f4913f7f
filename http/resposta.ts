import type { ServerResponse } from 'node:http';

/** An answer that is no JSON. */
export class Arquivo {
  readonly tipo: string;
  readonly conteudo: Uint8Array | string;
  readonly cabecalhos: Record<string, string | number>;

  constructor(tipo: string, conteudo: Uint8Array | string, cabecalhos: Record<string, string | number> = {}) {
    this.tipo = tipo;
    this.conteudo = conteudo;
    this.cabecalhos = cabecalhos;
  }
}

/** Ends a request with an HTTP status and a sentence that the app can show. */
export class Recusa extends Error {
  readonly status: number;
  readonly dados: object;

  constructor(status: number, mensagem: string, dados: object = {}) {
    super(mensagem);
    this.status = status;
    this.dados = dados;
  }
}

/** A route without a result answers {}, "nothing" is null. */
export function responde(resposta: ServerResponse, valor: unknown = {}): void {
  if (valor instanceof Recusa) {
    envia(resposta, valor.status, json({ mensagem: valor.message, ...valor.dados }));
  } else {
    envia(resposta, 200, valor instanceof Arquivo ? valor : json(valor));
  }
}

function json(valor: unknown): Arquivo {
  return new Arquivo('application/json; charset=utf-8', JSON.stringify(valor));
}

function envia(resposta: ServerResponse, status: number, { tipo, conteudo, cabecalhos }: Arquivo): void {
  const tamanho = Buffer.byteLength(conteudo);
  const fixos = { 'Content-Type': tipo, 'Content-Length': tamanho, 'Cache-Control': 'no-store' };
  resposta.writeHead(status, { ...fixos, ...cabecalhos }).end(conteudo);
}
