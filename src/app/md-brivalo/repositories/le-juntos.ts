import { Service } from '@angular/core';
import { proximaTarefa } from '../../public/util/proxima-tarefa';

interface Pergunta {
  chaves: Set<number>;
  linhas: Promise<Map<string, unknown[]>>;
}

/**
 * For rows that many ask for one by one at the same time, as the lines of an order do with their products. On a phone each
 * statement takes a way of its own to the database, so one brings the rows of all. Nothing is kept.
 */
@Service()
export class LeJuntos {
  private readonly perguntas = new Map<string, Pergunta>();

  /** `pergunta` names whatever else the statement depends on, `chaveDa` the key that a row belongs to. */
  async le<L>(
    pergunta: string,
    chave: number,
    busca: (chaves: readonly number[]) => Promise<readonly L[]>,
    chaveDa: (linha: L) => number | null,
  ): Promise<L[]> {
    const aberta = this.perguntas.get(pergunta) ?? this.abre(pergunta, busca, chaveDa);
    aberta.chaves.add(chave);
    return ((await aberta.linhas).get(String(chave)) ?? []) as L[];
  }

  private abre<L>(
    pergunta: string,
    busca: (chaves: readonly number[]) => Promise<readonly L[]>,
    chaveDa: (linha: L) => number | null,
  ): Pergunta {
    const chaves = new Set<number>();
    const linhas = proximaTarefa().then(async () => {
      this.perguntas.delete(pergunta);
      // One table may have a key as text, and another one as number.
      return Map.groupBy(await busca([...chaves]), (linha) => String(chaveDa(linha)));
    });
    const aberta = { chaves, linhas };
    this.perguntas.set(pergunta, aberta);
    return aberta;
  }
}
