/** Draws that come out the same for the same seed. Each theme has its own, so that one can grow without moving the others. */
export class Sorteio {
  private estado = 0x811c9dc5;

  constructor(semente: string) {
    for (const letra of semente) this.estado = Math.imul(this.estado ^ letra.codePointAt(0)!, 0x01000193);
  }

  /** Both ends included. */
  inteiro(de: number, ate: number): number {
    return de + Math.floor(this.fracao() * (ate - de + 1));
  }

  /** Money or percent, with two decimals. */
  valor(de: number, ate: number): number {
    return centavos(de + this.fracao() * (ate - de));
  }

  um<T>(lista: readonly T[]): T {
    return lista[this.inteiro(0, lista.length - 1)];
  }

  /** At least one, in the order of the list. */
  alguns<T>(lista: readonly T[]): T[] {
    const sorteados = lista.filter(() => this.chance(50));
    return sorteados.length ? sorteados : [this.um(lista)];
  }

  chance(percentual: number): boolean {
    return this.fracao() * 100 < percentual;
  }

  private fracao(): number {
    this.estado = (this.estado + 0x6d2b79f5) | 0;
    let x = Math.imul(this.estado ^ (this.estado >>> 15), 1 | this.estado);
    x = (x + Math.imul(x ^ (x >>> 7), 61 | x)) ^ x;
    return ((x ^ (x >>> 14)) >>> 0) / 2 ** 32;
  }
}

export function centavos(valor: number): number {
  return Math.round(valor * 100) / 100;
}

/** For `filter`: a share of the rows, the same ones whatever is drawn. */
export function umEmCada(quantos: number): (linha: { id: number }) => boolean {
  return ({ id }) => id % quantos === 0;
}
