/*
 * Turns sales into what the report base needs: rows and totals for the list on screen, columns for
 * the document. The grouping of a sale, `agrupa`, decides its shape: an order has a date, a seller
 * and a note, while the other groupings count orders and units. The height of a row is computed
 * apart from its facts, so a change to the facts in `linhaDaVenda` needs the same change in
 * `alturaDaVenda`.
 */
import { type Coluna, textoDe, type Total } from '../../../../public/arquivos/documento';
import { letrasGrandes } from '../../../../public/lista/escala-da-letra';
import { reais } from '../../../../public/util/reais';
import { soma } from '../../../../public/util/soma';
import type { GrupoDeVendas, Venda } from '../../../repositories/vendas.repository';
import { junta } from '../base/junta';
import type { LinhaDoRelatorio, Relatorio } from '../base/relatorio';

/**
 * Groupings whose key is shown to the user, as a column of its own and in front of the name in a
 * row.
 */
const COM_CODIGO: readonly GrupoDeVendas[] = ['cliente', 'produto', 'vendedor'];

const CODIGO: Coluna<Venda> = { titulo: 'Cód.', campo: 'chave', formato: 'codigo' };
const FORNECEDOR: Coluna<Venda> = { titulo: 'Fornecedor', campo: 'detalhe', opcional: true };
const VALORES: readonly Coluna<Venda>[] = [
  { titulo: 'Peso (kg)', campo: 'pesoBruto', formato: 'numero', opcional: true },
  { titulo: 'Comissão', campo: 'comissao', formato: 'reais', opcional: true },
  { titulo: 'Valor', campo: 'valor', formato: 'reais' },
];

/** What all lists of sales have in common. */
export const LISTA_DE_VENDAS = {
  vazio: 'Nenhum lançamento encontrado!',
  altura: alturaDaVenda,
  campos: ({ chave, rotulo, detalhe }) => [chave, rotulo, detalhe],
  linha: linhaDaVenda,
  totais: totaisDasVendas,
} satisfies Partial<Relatorio<Venda>>;

export function colunasDasVendas(agrupa: GrupoDeVendas): readonly Coluna<Venda>[] {
  if (agrupa === 'pedido') {
    return [
      { titulo: 'Pedido', campo: 'chave', formato: 'codigo' },
      { titulo: 'Data', campo: 'dataPedido', formato: 'data' },
      { titulo: 'Cliente', campo: 'rotulo' },
      { titulo: 'Vendedor', campo: 'nomeVendedor' },
      ...VALORES,
    ];
  }
  // The conditional spreads keep the order of the columns: a code comes before the name, and the
  // supplier, for 'politica' only, right after it.
  return [
    ...(COM_CODIGO.includes(agrupa) ? [CODIGO] : []),
    { titulo: 'Nome', campo: 'rotulo' },
    ...(agrupa === 'politica' ? [FORNECEDOR] : []),
    { titulo: 'Pedidos', campo: 'pedidos', formato: 'numero' },
    { titulo: 'Qtd.', campo: 'quantidade', formato: 'numero', opcional: true },
    ...VALORES,
  ];
}

function totaisDasVendas(vendas: readonly Venda[]): readonly Total[] {
  // One commission that is not null is enough for the total to appear, even if it is zero; in the
  // sum the null ones count as zero.
  const comissao = vendas.some((venda) => venda.comissao !== null);
  return [
    ['Registros', textoDe(vendas.length, 'numero')],
    ['Total', soma(vendas, ({ valor }) => valor)],
    ...(comissao ? [['Total Comissão:', soma(vendas, ({ comissao }) => comissao ?? 0)] as const] : []),
  ];
}

function linhaDaVenda(venda: Venda): LinhaDoRelatorio {
  const { agrupa, chave, detalhe, valor, quantidade } = venda;
  // `||` and not `??`, so that an empty name is replaced as well as a missing one.
  const nome = venda.rotulo || 'NÃO DECLARADO';
  // Compared with null, so a commission of zero still gets its text; false marks a fact that does
  // not apply.
  const comissao = venda.comissao !== null && `Comissão: ${reais(venda.comissao)}`;
  if (agrupa === 'pedido') {
    const peso = venda.pesoBruto !== null && `${textoDe(venda.pesoBruto, 'numero')} KG`;
    return {
      titulo: `#${chave} · ${textoDe(venda.dataPedido, 'data')}`,
      valor,
      fatos: [
        nome,
        eParte(venda) && `Parte do pedido de ${reais(venda.valorDoPedido ?? 0)}`,
        junta(`Vendedor: ${venda.nomeVendedor || 'NÃO DECLARADO'}`, venda.empresaNome),
        venda.obsNota && `Obs. Nota: ${venda.obsNota}`,
        junta(peso, comissao),
      ],
      medias: venda,
    };
  }
  const pedidos = `Pedidos: ${venda.pedidos}`;
  // False without a quantity. The price of one unit is added for products only.
  const unidades =
    quantidade !== null &&
    junta(`Quantidade: ${textoDe(quantidade, 'numero')}`, agrupa === 'produto' && valorUnitario(venda));
  // The code goes in front only when there is one: a product with key 12 and name X becomes "12 -
  // X", a city just its name.
  return {
    titulo: COM_CODIGO.includes(agrupa) && chave ? `${chave} - ${nome}` : nome,
    valor,
    fatos: [
      agrupa === 'cliente' ? `Fantasia: ${detalhe || 'NÃO DECLARADO'}` : detalhe,
      // Beside the value there is room for one figure.
      ...(agrupa === 'cliente' || detalhe ? [junta(pedidos, unidades)] : [pedidos, unidades]),
      comissao,
    ],
    medias: venda,
  };
}

/** Each fact takes a line of 20 pixels; a name may take two. */
function alturaDaVenda(venda: Venda): number {
  // The base height already covers the facts a row has at least, so only the extra lines are
  // counted. Outside orders, the number of orders is in the base; a detail, a client's trade name
  // or a quantity brings one more line between them, not one each.
  const { agrupa, detalhe, comissao, obsNota, quantidade } = venda;
  const { prazoMedidoTotal, descontoMedioTotal, comissaoMediaTotal } = venda;
  const medias = [prazoMedidoTotal, descontoMedioTotal, comissaoMediaTotal];
  const fatos = [
    ...(agrupa === 'pedido'
      ? [obsNota, eParte(venda)]
      : [detalhe || agrupa === 'cliente' || quantidade !== null, comissao !== null]),
    // All three take two lines.
    letrasGrandes() && medias.every((media) => media !== null),
  ];
  // A group with a quantity and a commission takes 88 + 2 × 20 = 128, without the commission 108.
  // An order that is a part and has no note takes 128 + 20 = 148.
  return (agrupa === 'pedido' ? 128 : 88) + 20 * fatos.filter(Boolean).length;
}

/** The shares of an order's lines are no whole cents. */
function eParte({ valor, valorDoPedido = valor }: Venda): boolean {
  // Half a cent of tolerance: an order of 100.004 against a value of 100 is still whole, one of
  // 3850.22 is not. Without `valorDoPedido` the default makes the difference zero.
  return valorDoPedido - valor > 0.005;
}

/**
 * False for a quantity of null or zero, which avoids the division by zero. A value of 100 for 8
 * units gives 12.50 each.
 */
export function valorUnitario({ valor, quantidade }: Venda): string | false {
  return !!quantidade && `Valor: ${reais(valor / quantidade)}`;
}
