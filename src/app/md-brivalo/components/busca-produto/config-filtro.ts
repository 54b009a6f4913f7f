import type { CampoDaBuscaDeProdutos } from '../../regras/opcoes-da-busca';
import type { OpcaoBuscaProduto } from '../../model/opcao-busca-produto';

/** What the filter window answers, and keeps for the next time. */
export interface ConfigFiltro {
  /** A key of `ORDEM_DE_PRODUTOS`. */
  ordernar: string;
  /** Name of a product group. */
  classificacao: string;
  /** Typed texts and names chosen from lists; a product matches with any of them. */
  filtros: readonly string[];
  /** Where each chosen name came from. */
  origens: Readonly<Record<string, OpcaoBuscaProduto | undefined>>;
  estoqueZero: boolean;
  /** At most one. */
  tabelasPrecoSelecionadas: readonly string[];
  exibeMelhorPreco: boolean;
  opcoesDeFiltro: readonly CampoDaBuscaDeProdutos[];
  tipMedicamento: string;
  maisVendidosCidade: boolean;
}

export const SEM_FILTRO: ConfigFiltro = {
  ordernar: '',
  classificacao: '',
  filtros: [],
  origens: {},
  estoqueZero: false,
  tabelasPrecoSelecionadas: [],
  exibeMelhorPreco: false,
  opcoesDeFiltro: [],
  tipMedicamento: '',
  maisVendidosCidade: false,
};

/** Of the keys of `ORDEM_DE_PRODUTOS`. */
export const NOME_DA_ORDEM: Readonly<Record<string, string>> = {
  '': 'Nome',
  codigo: 'Código',
  fornecedor: 'Fornecedor',
  estoque: 'Maior estoque',
};

export const CONTROLADOS = 'Controlados';
export const TIPOS_DE_MEDICAMENTO = [CONTROLADOS, 'Não controlados'];

const CHAVE = 'filtroProduto';

/** The city is that of the next client. */
export function ultimoFiltro(): ConfigFiltro {
  const ultimo = JSON.parse(localStorage.getItem(CHAVE) ?? '{}') as Partial<ConfigFiltro>;
  return { ...SEM_FILTRO, ...ultimo, maisVendidosCidade: false };
}

export function guardaFiltro(filtro: ConfigFiltro): void {
  localStorage.setItem(CHAVE, JSON.stringify(filtro));
}

export function esqueceFiltro(): void {
  localStorage.removeItem(CHAVE);
}
