import { semPlural } from './nome-de-produto';

/** The words of all products, to find the one that a mistyped word means. */
export class Vocabulario {
  private readonly porLetra = new Map<string, string[]>();
  private readonly certas = new Map<string, string>();

  constructor(palavras: Iterable<string>) {
    for (const palavra of new Set(palavras)) {
      const iguais = this.porLetra.get(palavra[0]);
      if (iguais) iguais.push(palavra);
      else this.porLetra.set(palavra[0], [palavra]);
    }
  }

  /** The word itself where it is known or could mean several. Short words are too much alike. */
  certa(palavra: string): string {
    if (palavra.length < 6) return palavra;
    let certa = this.certas.get(palavra);
    if (certa === undefined) this.certas.set(palavra, (certa = this.busca(palavra)));
    return certa;
  }

  private busca(palavra: string): string {
    const palavras = this.porLetra.get(palavra[0]) ?? [];
    if (palavras.some((outra) => outra.startsWith(semPlural(palavra)))) return palavra;
    const parecidas = palavras.filter((outra) => umErro(palavra, outra));
    return parecidas.length === 1 ? parecidas[0] : palavra;
  }
}

/** One letter too many, too few or another, or two that have changed places. */
function umErro(uma: string, outra: string): boolean {
  if (Math.abs(uma.length - outra.length) > 1) return false;
  let i = 0;
  while (i < uma.length && uma[i] === outra[i]) i++;
  const [a, b] = [uma.slice(i), outra.slice(i)];
  return (
    a.slice(1) === b.slice(1) ||
    a.slice(1) === b ||
    a === b.slice(1) ||
    (a[0] === b[1] && a[1] === b[0] && a.slice(2) === b.slice(2))
  );
}
