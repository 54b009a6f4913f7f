import type { Linha } from '../../esquema/tabela';
import type { VENDAS_MANTIDAS, VENDAS_TRABALHO } from '../../esquema/vendas-aparelho';
import type { VENDAS_SERVIDOR } from '../../esquema/vendas-servidor';

type TabelasDeVendas = typeof VENDAS_SERVIDOR & typeof VENDAS_MANTIDAS & typeof VENDAS_TRABALHO;

export type TabelaDeVendas = keyof TabelasDeVendas;

/** A row of a table of the sales database. */
export type LinhaDe<T extends TabelaDeVendas> = Linha<TabelasDeVendas[T]>;
