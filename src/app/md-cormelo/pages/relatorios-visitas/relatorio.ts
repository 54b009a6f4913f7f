/*
 * Turns visits into the two forms that the report needs: totals by product and a document for the
 * spreadsheet. Visits first pass through comProdutos, which makes a list of the products that the
 * server sends as text; both other functions rely on that list. Nothing here loads data or keeps
 * state, so the same input gives the same result.
 */
import type { Documento } from '../../../public/arquivos/documento';
import { foiAnalisada, getStatusLabel } from '../../enum/status-visita.enum';
import {
  listaDoTexto,
  type ProdutoDaVisita,
  type UsuarioDeVisitas,
  type VisitaDoServidor,
} from '../../model/visitas.model';

/**
 * Omit comes first because a plain intersection would demand that produtos be the server's type
 * and a list at once.
 */
export type VisitaDoRelatorio = Omit<VisitaDoServidor, 'produtos'> & { produtos: readonly ProdutoDaVisita[] };

export interface UsuarioDoRelatorio extends UsuarioDeVisitas {
  visitas: readonly VisitaDoRelatorio[];
}

export interface ProdutoDoRelatorio {
  id: number;
  nome: string;
  /** Left with clients, and the visits where it was. */
  quantidade: number;
  visitas: number;
  /** Visits whose analysis rejected it. */
  reprovado: number;
}

export function comProdutos(visita: VisitaDoServidor): VisitaDoRelatorio {
  return { ...visita, produtos: listaDoTexto(visita.produtos) };
}

/** The products on offer and those of older visits; what was left most comes first. */
export function produtosDoRelatorio(
  disponiveis: readonly { id: number; nome: string }[],
  visitas: readonly VisitaDoRelatorio[],
): ProdutoDoRelatorio[] {
  // Lends present names only: the rows of the result come from the products that the visits list.
  const nomes = new Map(disponiveis.map(({ id, nome }) => [id, nome]));
  const produtos = new Map<number, ProdutoDoRelatorio>();
  for (const { id, nome, quantidade, aprovado } of visitas.flatMap((visita) => visita.produtos)) {
    // A product that is no longer on offer keeps the name from the first visit that lists it.
    const antes = produtos.get(id) ?? { id, nome: nomes.get(id) ?? nome, quantidade: 0, visitas: 0, reprovado: 0 };
    produtos.set(id, {
      ...antes,
      quantidade: antes.quantidade + quantidade,
      visitas: antes.visitas + 1,
      reprovado: antes.reprovado + (aprovado ? 0 : 1),
    });
  }
  // The sort is stable, so products with equal quantities stay in the order in which the visits
  // first named them.
  return [...produtos.values()].sort((a, b) => b.quantidade - a.quantidade);
}

interface LinhaDoCsv {
  usuario: string;
  data: string;
  empresa: string;
  status: string;
  segmento: string;
  contato: string;
  produto: string;
  /**
   * Null where the visit has no product, so that the cell stays empty instead of showing 0.
   */
  quantidade: number | null;
  /**
   * SIM or NÃO once the visit has been analysed; empty before that, and in a row without product.
   */
  aprovado: string;
  codigo: string;
  justificativa: string;
}

/** A row for each product of a visit; a visit without products has one as well. */
export function documentoDoCsv(usuarios: readonly UsuarioDoRelatorio[], dias: string): Documento<LinhaDoCsv> {
  // A user without visits adds no row.
  const linhas = usuarios.flatMap(({ nome: usuario, visitas }) =>
    visitas.flatMap((visita) => {
      const { dataVisita: data, razaoSocial: empresa, segmento, nomeContatoUm: contato } = visita;
      const status = getStatusLabel(visita.status);
      // The single undefined makes the map below run once for a visit without products. That row
      // keeps the user, date, company and status, and its product cells fall back to empty values.
      const produtos: readonly (ProdutoDaVisita | undefined)[] = visita.produtos.length ? visita.produtos : [undefined];
      return produtos.map((produto) => ({
        usuario,
        data,
        empresa,
        status,
        segmento,
        contato,
        produto: produto?.nome ?? '',
        quantidade: produto?.quantidade ?? null,
        aprovado: produto && foiAnalisada(visita.status) ? (produto.aprovado ? 'SIM' : 'NÃO') : '',
        codigo: produto?.codigoProduto ?? '',
        justificativa: produto?.justificativa ?? '',
      }));
    }),
  );
  // Each campo names a field of LinhaDoCsv, and the columns appear in this order. The period
  // becomes part of the file name.
  return {
    titulo: 'Relatório de visitas',
    arquivo: `Relatório de visitas ${dias}`,
    colunas: [
      { titulo: 'Usuário', campo: 'usuario' },
      { titulo: 'Data', campo: 'data', formato: 'data' },
      { titulo: 'Empresa', campo: 'empresa' },
      { titulo: 'Status', campo: 'status' },
      { titulo: 'Segmento', campo: 'segmento' },
      { titulo: 'Contato', campo: 'contato' },
      { titulo: 'Produto', campo: 'produto' },
      { titulo: 'Quantidade', campo: 'quantidade', formato: 'numero' },
      { titulo: 'Aprovado', campo: 'aprovado' },
      { titulo: 'Código', campo: 'codigo', formato: 'codigo' },
      { titulo: 'Justificativa', campo: 'justificativa' },
    ],
    blocos: [{ linhas }],
  };
}
