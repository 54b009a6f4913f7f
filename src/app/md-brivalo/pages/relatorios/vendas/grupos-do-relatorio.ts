/*
 * Holds the table of the ways to group sales: an entry pairs the grouping asked of the repository
 * with the title of its card, the title of its PDF and an icon. `satisfies` checks the entries
 * against the interface yet keeps their literal keys, and the union of names is derived from those
 * keys, so a new entry widens it by itself.
 */
import {
  businessOutline,
  cubeOutline,
  gridOutline,
  locationOutline,
  peopleOutline,
  personOutline,
  pricetagOutline,
  receiptOutline,
  ribbonOutline,
} from 'ionicons/icons';
import type { GrupoDeVendas } from '../../../repositories/vendas.repository';

interface GrupoDoRelatorio {
  titulo: string;
  agrupa: GrupoDeVendas;
  pdf: string;
  icone: string;
}

/** The ways to look at the sales, in the order of the screen. */
export const GRUPOS_DO_RELATORIO = {
  clientes: { titulo: 'Por Cliente', agrupa: 'cliente', pdf: 'Vendas por Cliente', icone: peopleOutline },
  cidades: { titulo: 'Por Cidade', agrupa: 'cidade', pdf: 'Vendas por Cidade', icone: locationOutline },
  pedidos: { titulo: 'Por Pedido', agrupa: 'pedido', pdf: 'Vendas por Pedido', icone: receiptOutline },
  produtos: { titulo: 'Por Produto', agrupa: 'produto', pdf: 'Vendas por Produto', icone: cubeOutline },
  fornecedores: {
    titulo: 'Por Fornecedor',
    agrupa: 'fornecedor',
    pdf: 'Vendas por Fornecedor',
    icone: businessOutline,
  },
  marca: { titulo: 'Por Marca', agrupa: 'marca', pdf: 'Vendas por Marca', icone: ribbonOutline },
  grupos: { titulo: 'Por Grupo', agrupa: 'grupo', pdf: 'Vendas por Grupo', icone: gridOutline },
  políticas: { titulo: 'Por Política', agrupa: 'politica', pdf: 'Vendas por Política', icone: pricetagOutline },
  vendedores: { titulo: 'Por Vendedor', agrupa: 'vendedor', pdf: 'Vendas por Vendedor', icone: personOutline },
} satisfies Record<string, GrupoDoRelatorio>;

/**
 * The key, not the value of `agrupa`: `clientes` stands for 'cliente', and `políticas` has an
 * accent that 'politica' lacks.
 */
export type NomeDoGrupo = keyof typeof GRUPOS_DO_RELATORIO;
