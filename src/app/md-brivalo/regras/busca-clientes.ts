import { semCaixaNemAcento } from '../../public/util/contem-texto';
import type { ClienteEnderecoModel, ClienteModel } from '../model/cliente.model';
import type { Colunas } from './numero';

type ClienteBuscado = Colunas<ClienteModel, 'id' | 'razaoSocial' | 'fantasia' | 'cpfCnpj'> &
  Colunas<ClienteEnderecoModel, 'logradouro' | 'bairro' | 'cidade' | 'uf'>;

/** The options of the client search, as the screens name them, and where each one looks. */
const ONDE = {
  'Código / CNPJ': (c: ClienteBuscado) => [c.id, c.cpfCnpj, c.cpfCnpj?.replace(/\D/g, '')],
  'Razão / Fantasia': (c: ClienteBuscado) => [c.razaoSocial, c.fantasia],
  Endereço: (c: ClienteBuscado) => [c.logradouro],
  Bairro: (c: ClienteBuscado) => [c.bairro],
  'Cidade / UF': (c: ClienteBuscado) => [c.cidade, c.uf],
};

export type OpcaoDeBusca = keyof typeof ONDE;

export const OPCOES_DE_BUSCA = Object.keys(ONDE) as OpcaoDeBusca[];

/** Also a CNPJ with the signs that it is printed with. */
export function soNumero(texto: string): boolean {
  return /^[\d./-]*\d[\d./-]*$/.test(texto.trim());
}

/**
 * Prepares the clients once, with the first search, so that each typed key only compares texts. The function given back
 * finds those that hold any of the texts; without a text, all of them.
 */
export function preparaBusca<C extends ClienteBuscado>(
  clientes: readonly C[],
  opcoes: readonly OpcaoDeBusca[],
): (...textos: readonly string[]) => readonly C[] {
  let indice: readonly string[] | undefined;
  const prepara = () => clientes.map((c) => semCaixaNemAcento(opcoes.flatMap((opcao) => ONDE[opcao](c)).join('\n')));
  return (...textos) => {
    const procurados = textos
      .flatMap((texto) => (soNumero(texto) ? [texto, texto.replace(/\D/g, '')] : [texto]))
      .map(semCaixaNemAcento)
      .filter(Boolean);
    if (!procurados.length) return clientes;
    const preparados = (indice ??= prepara());
    return clientes.filter((_, i) => procurados.some((t) => preparados[i].includes(t)));
  };
}
