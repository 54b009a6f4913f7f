/** A fault that was ordered. */
export interface Falha {
  metodo: string;
  /** With a query only requests that carry the same values fail, such as one page of one table. */
  caminho: string;
  vezes: number;
  status?: number;
  mensagem?: string;
  /** The request is carried out, but its answer gets lost. */
  perdeResposta?: boolean;
}

export class Falhas {
  private marcadas: Falha[] = [];

  marca(falha: Falha): void {
    this.marcadas.push({ ...falha });
  }

  limpa(): void {
    this.marcadas = [];
  }

  /** The fault that meets this request, which uses up one of its times. */
  proxima(metodo: string, endereco: URL, corpo: unknown): Falha | undefined {
    const falha = this.marcadas.find((f) => f.vezes > 0 && f.metodo === metodo && atinge(f.caminho, endereco, corpo));
    if (falha) falha.vezes--;
    return falha;
  }
}

function atinge(caminho: string, { pathname, searchParams }: URL, corpo: unknown): boolean {
  const alvo = new URL(caminho, 'http://localhost');
  const dados: Record<string, unknown> = { ...Object(corpo), ...Object.fromEntries(searchParams) };
  return alvo.pathname === pathname && [...alvo.searchParams].every(([nome, valor]) => String(dados[nome]) === valor);
}
