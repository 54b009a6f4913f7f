import { semCaixaNemAcento } from '../../public/util/contem-texto';
import type { ClienteEnderecoModel, ClienteModel } from '../model/cliente.model';
import type { Colunas } from './numero';

type ClienteBuscado = Colunas<ClienteModel, 'id' | 'razaoSocial' | 'fantasia' | 'cpfCnpj'> &
  Colunas<ClienteEnderecoModel, 'logradouro' | 'bairro' | 'cidade' | 'uf'>;

/** The options of the client search, as the screens name them, and where each one looks. */
const ONDE = {
  // Bills and labels print the code with zeros in front.
  'Código / CNPJ': (c: ClienteBuscado) => [String(c.id).padStart(10, '0'), c.cpfCnpj?.replace(/\W/g, '')],
  'Razão / Fantasia': (c: ClienteBuscado) => [c.razaoSocial, c.fantasia],
  Endereço: (c: ClienteBuscado) => [c.logradouro],
  Bairro: (c: ClienteBuscado) => [c.bairro],
  'Cidade / UF': (c: ClienteBuscado) => [c.cidade, c.uf],
};

export type OpcaoDeBusca = keyof typeof ONDE;

export const OPCOES_DE_BUSCA = Object.keys(ONDE) as OpcaoDeBusca[];

/** Also a CNPJ with the signs that it is printed with. A whole one may hold letters. */
export function soNumero(texto: string): boolean {
  return /^(\d+|[\dA-Z]{12}\d\d)$/i.test(texto.trim().replace(/[./-]/g, ''));
}

/**
 * Prepares the clients once, with the first search, so that each typed key only compares texts. The function given back
 * finds those that hold all words of any of the texts; without a text, all of them.
 */
export function preparaBusca<C extends ClienteBuscado>(
  clientes: readonly C[],
  opcoes: readonly OpcaoDeBusca[],
): (...textos: readonly string[]) => readonly C[] {
  let indice: readonly string[] | undefined;
  const prepara = () => clientes.map((c) => ` ${semSinais(opcoes.flatMap((opcao) => ONDE[opcao](c)).join(' '))}`);
  return (...textos) => {
    const procurados = textos.flatMap(palavrasDe);
    if (!procurados.length) return clientes;
    const preparados = (indice ??= prepara());
    return clientes.filter((_, i) => procurados.some((palavras) => palavras.every((p) => preparados[i].includes(p))));
  };
}

/** Each way in which the text may be written. A number is one word, with its signs or without them. */
function palavrasDe(texto: string): string[][] {
  const limpo = semSinais(texto);
  if (!limpo) return [];
  if (soNumero(texto)) return [[limpo], [limpo.replaceAll(' ', '')]];
  // Inside a word, one or two letters stand in almost every name.
  return [limpo.split(' ').map((palavra) => (palavra.length > 2 ? palavra : ` ${palavra}`))];
}

/** Nobody types or speaks the signs of "BEM-TE-VI" and "OLHO D'ÁGUA" as they are stored. */
function semSinais(texto: string): string {
  return semCaixaNemAcento(texto)
    .replace(/[^a-z0-9]+/g, ' ')
    .trim();
}
