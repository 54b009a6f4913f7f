/*
 * Builds the name lists that a product filter offers and turns a choice in one of them into a new
 * filter. Each list knows how to load its names, how to read from a filter which of them are
 * chosen, and how to return a copy of the filter with others in their place. The lists tied to a
 * search option share `filtros`, where `origens` tells which option each text came from. The
 * remaining lists keep their choice in a field of their own and are offered whatever the options
 * are.
 */
import { inject, Service } from '@angular/core';
import type { CampoDaBuscaDeProdutos } from '../../regras/opcoes-da-busca';
import { FabricanteRepository } from '../../repositories/fabricante.repository';
import type { OpcaoBuscaProduto } from '../../model/opcao-busca-produto';
import { ProdutoRepository } from '../../repositories/produto.repository';
import { PromocaoRepository } from '../../repositories/promocao.repository';
import { TabelaPrecoProdutoRepository } from '../../repositories/tabela-preco-produto.repository';
import { type ConfigFiltro, SEM_FILTRO } from './config-filtro';

/** A list whose names narrow the product search. */
export interface ListaDeNomes {
  titulo: string;
  /** Says that the list did not load. */
  noErro?: string;
  /** Of the button, while something is chosen. */
  aplicar?: string;
  /**
   * False: one name at a time takes the place of the former.
   */
  multipla: boolean;
  nomes: () => Promise<string[]>;
  escolhidos: (filtro: ConfigFiltro) => readonly string[];
  /** The filter with these names in the place of those chosen before. */
  escolhe: (filtro: ConfigFiltro, nomes: readonly string[]) => ConfigFiltro;
}

type Escolha = Pick<ListaDeNomes, 'multipla' | 'escolhidos' | 'escolhe'>;

/** The lists that the product filter offers. */
@Service()
export class ListasDoFiltro {
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly fabricanteRepository = inject(FabricanteRepository);
  private readonly promocaoRepository = inject(PromocaoRepository);
  private readonly precoRepository = inject(TabelaPrecoProdutoRepository);

  /**
   * Stands before the two tables below because they read it while the instance is being built, and
   * fields get their values in the order they are written.
   */
  private readonly grupos = async () =>
    (await this.produtoRepository.findAllGrupoFornecedorProduto()).map((l) => l.nome);

  /**
   * Only what differs from option to option; `da` adds the part that reads and writes the choice.
   * An option without an entry here gets no list.
   */
  private readonly porOpcao: Partial<Record<OpcaoBuscaProduto, Omit<ListaDeNomes, keyof Escolha>>> = {
    Forn: {
      titulo: 'Fornecedores',
      aplicar: 'Aplicar fornecedor',
      nomes: async () => (await this.fabricanteRepository.findAllOrderByNome()).map((l) => l.nome),
    },
    'P.A': {
      titulo: 'Princípios ativos',
      noErro: 'Princípio Ativo',
      aplicar: 'Aplicar Princípio Ativo',
      nomes: async () => (await this.produtoRepository.findAllPrincipiosAtivos()).map((l) => l.principioAtivo),
    },
    Prom: {
      titulo: 'Lista de promoções',
      noErro: 'Promoções',
      nomes: async () => (await this.promocaoRepository.findAllOrderByNome()).map((l) => l.descricao),
    },
    'G. Prod': {
      titulo: 'Grupo de fornecedores',
      noErro: 'Fornecedores',
      aplicar: 'Aplicar grupo fornecedor',
      nomes: this.grupos,
    },
    'Desc. Marca': {
      titulo: 'Marca do Produto',
      noErro: 'Marcas',
      aplicar: 'Aplicar marca',
      nomes: async () => (await this.produtoRepository.findAllByMarcaProduto()).map((l) => l.descricaoMarca),
    },
  };

  private readonly sempre: readonly ListaDeNomes[] = [
    {
      titulo: 'Grupo de produtos',
      multipla: false,
      nomes: this.grupos,
      // An empty text means no group, and must give an empty list rather than one blank name.
      escolhidos: ({ classificacao }) => [classificacao].filter(Boolean),
      // Takes the first name alone. With no name the group goes back to the empty text, and the
      // rest of the filter stays.
      escolhe: (filtro, [classificacao = '']) => ({ ...filtro, classificacao }),
    },
    {
      titulo: 'Tabela de preço',
      multipla: false,
      nomes: async () => (await this.precoRepository.findAllOrderByNome()).map((l) => l.descricao),
      escolhidos: ({ tabelasPrecoSelecionadas }) => tabelasPrecoSelecionadas,
      // A price table is a filter of its own.
      escolhe: (_, tabelasPrecoSelecionadas) => ({ ...SEM_FILTRO, tabelasPrecoSelecionadas }),
    },
  ];

  /** Those of the places that the account can search. */
  da(opcoes: readonly CampoDaBuscaDeProdutos[]): ListaDeNomes[] {
    // Follows the order of the options; an option without a list falls out through the empty
    // array.
    const dasOpcoes = opcoes.flatMap(({ val }) => {
      const lista = this.porOpcao[val];
      return lista ? [{ ...lista, ...escolhaDe(val) }] : [];
    });
    return [...dasOpcoes, ...this.sempre];
  }
}

/** One promotion at a time, any number of other names. */
function escolhaDe(opcao: OpcaoBuscaProduto): Escolha {
  // Goes by the texts in force, so an origin left over from a removed text counts for nothing.
  const desta = ({ filtros, origens }: ConfigFiltro) => filtros.filter((texto) => origens[texto] === opcao);
  return {
    multipla: opcao !== 'Prom',
    escolhidos: desta,
    escolhe: (filtro, nomes) => {
      const antes = desta(filtro);
      // Drops what this option had and also any text now chosen here that came from another
      // option, so no text stands twice. With A from Forn and B from Prom, choosing B and C in
      // Forn leaves no others: the texts become B and C, both now from Forn.
      const outros = filtro.filtros.filter((texto) => !antes.includes(texto) && !nomes.includes(texto));
      return {
        ...filtro,
        filtros: [...outros, ...nomes],
        origens: { ...filtro.origens, ...Object.fromEntries(nomes.map((nome) => [nome, opcao])) },
      };
    },
  };
}
