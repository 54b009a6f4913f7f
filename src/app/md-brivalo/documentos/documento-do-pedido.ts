import { type Bloco, type Coluna, comValor, type Dado, type Documento } from '../../public/arquivos/documento';
import { agrupaPor } from '../../public/util/agrupa-por';
import { arredonda } from '../../public/util/arredonda';
import { soma } from '../../public/util/soma';
import type { LinhaDe } from '../model/linha';
import type { PedidoSuperOfertaTempModel } from '../model/pedido.model';
import { descontoReal } from '../regras/desconto-real';
import { itensEmPalavras } from '../regras/itens-em-palavras';
import { ressarcimentoNoTotal } from '../regras/ressarcimento-no-total';
import type { BonusExportado, DadosDoPedido, ItemDeKitExportado } from '../repositories/pedido-temp.repository';
import type { ItemExportado } from '../repositories/repositorio-cabecalho';

type DoPedido = 'tabelaPrecoNomeStr' | 'pedidoTempMultiempresaId' | 'codLocal' | 'total' | 'unidades' | 'ipi';

/** A line of an order, or of its basket, which has no company part and no total of its own. */
export type LinhaExportada = Omit<ItemExportado, DoPedido> & Partial<Pick<ItemExportado, DoPedido>>;

/** An order as the device holds it. */
export interface PedidoExportado {
  /** The header, once for each company part. */
  partes: readonly DadosDoPedido[];
  itens: readonly LinhaExportada[];
  /** Each with its own term. */
  locais?: readonly LinhaDe<'pedido_n_empresa_temp'>[];
  itensDeKit?: readonly ItemDeKitExportado[];
  superOferta?: Pick<PedidoSuperOfertaTempModel, 'tabelaPrecoNomeStr' | 'prazoDescricaoStr'>;
  itensDaOferta?: readonly LinhaExportada[];
  bonificacoes?: readonly BonusExportado[];
  trocas?: readonly (BonusExportado & Pick<LinhaDoDocumento, 'motivo'>)[];
  /** What else is said of the order: its state, its instalments. */
  dados?: readonly Dado[];
}

/** In whole cents. */
interface ComTotal {
  total: number;
}

/** Without prices when it is given or exchanged. */
export type LinhaDoDocumento = Partial<Omit<LinhaExportada, 'pedidoTempMultiempresaId'>> & {
  /** Of an exchange. */
  motivo?: string;
};

const colunas = (casas: number): readonly Coluna<LinhaDoDocumento>[] => [
  { titulo: 'Cód.', campo: 'id', formato: 'codigo' },
  { titulo: 'Produto', campo: 'descricao' },
  { titulo: 'Fornecedor', campo: 'nome' },
  { titulo: 'Cód. de barras', campo: 'codigoBarra', formato: 'codigo' },
  { titulo: 'Tabela de preço', campo: 'tabelaPrecoNomeStr', opcional: true },
  { titulo: 'Motivo', campo: 'motivo', opcional: true },
  { titulo: 'Qtd.', campo: 'quantidadeComprada', formato: 'numero' },
  { titulo: 'Unidades', campo: 'unidades', formato: 'numero', opcional: true },
  { titulo: 'Preço', campo: 'valor', formato: 'reais', casas },
  { titulo: 'Desc.', campo: 'percDescontoAplicado', formato: 'porcento' },
  { titulo: 'Líquido', campo: 'valorLiquidoItem', formato: 'reais', casas },
  { titulo: 'ST', campo: 'valorSt', formato: 'reais', casas },
  { titulo: 'Ressarc.', campo: 'valorProdutoRessarcimento', formato: 'reais', casas, opcional: true },
  { titulo: 'Desp. acess.', campo: 'despAcessoriasItem', formato: 'reais', opcional: true },
  { titulo: 'Total', campo: 'total', formato: 'reais' },
];

/** An order as it goes to the client, on paper or in a spreadsheet: a block for all that he gets on terms of its own. */
export function documentoDoPedido(
  exportado: PedidoExportado,
  /** Decimals of the account's prices. */
  casas: number,
): Documento<LinhaDoDocumento> {
  const { partes, locais = [], itensDeKit = [], superOferta, bonificacoes = [], trocas = [], dados = [] } = exportado;
  const [pedido] = partes;
  // A line of bonus units alone sells nothing.
  const itens = exportado.itens.filter(({ quantidadeComprada }) => quantidadeComprada);
  const itensDaOferta = comTotal(exportado.itensDaOferta ?? []);
  const kits = agrupaPor(itensDeKit, ({ cod_cond }) => cod_cond);
  // As the app counts: it is an item all the same.
  const quantos = { itens: exportado.itens.length, kits: kits.length, emSuperOferta: itensDaOferta.length };
  const vendas = [
    ...partes.flatMap((parte) => blocosDaParte(parte, comTotal(doBloco(itens, parte, partes)), locais)),
    ...kits.map((doKit) => blocoDoKit(comTotal(doKit))),
    blocoDeVenda('Super Oferta', superOferta?.tabelaPrecoNomeStr, itensDaOferta, [
      ['Prazo', superOferta?.prazoDescricaoStr],
    ]),
  ].filter(({ linhas }) => linhas.length);
  const vendidas = [...itens, ...itensDaOferta];
  const doUnitario = (coluna: 'valorSt' | 'valorProdutoRessarcimento') =>
    soma(vendidas, (item) => (item.unidades ?? item.quantidadeComprada) * (item[coluna] ?? 0));
  const ressarcimentoSomado = ressarcimentoNoTotal({
    ressarcimento: doUnitario('valorProdutoRessarcimento'),
    st: doUnitario('valorSt'),
    despesas: soma(vendidas, ({ despAcessoriasItem }) => despAcessoriasItem ?? 0),
  });
  const semPreco = (titulo: string, linhas: readonly BonusExportado[]) =>
    partes.map((parte) => ({
      titulo: tituloDe(titulo, parte.empresaDescricao),
      linhas: doBloco(linhas, parte, partes),
    }));
  const cliente = `${pedido.clienteId} - ${pedido.razaoSocial}`;
  const total = arredonda(pedido.valorTotal + soma(itensDaOferta, ({ total }) => total), 2);
  const ipi = soma([...itens, ...itensDaOferta], (item) => item.ipi ?? 0, 2);
  return {
    titulo: `Pedido ${pedido.retornoPedidoId || pedido.id}`,
    assunto: cliente,
    dados: [
      ['Cliente', cliente],
      ['CPF/CNPJ', pedido.cpfCnpj],
      ['Data', pedido.dataPedido.slice(0, 10)],
      ['Vendedor', pedido.nomeVendedor],
      ['Entrega para', pedido.clienteDaEntrega],
      ['Nº do pedido do cliente', pedido.xPed],
      ['Tipo de venda', pedido.bonificacao],
      ['Forma de venda', pedido.avista ? 'À vista' : null],
      ...dados,
      ['Observação', pedido.observacaoPedido],
      ['Segunda observação', pedido.obs2],
    ],
    colunas: colunas(casas),
    blocos: [
      // The subtotal of a single block would repeat the total.
      ...(vendas.length > 1 ? vendas : vendas.map((bloco) => ({ ...bloco, totais: [] }))),
      ...[...semPreco('Bonificação', bonificacoes), ...semPreco('Troca', trocas)].filter(({ linhas }) => linhas.length),
    ].map((bloco) => ({
      ...bloco,
      linhas: bloco.linhas.map((linha: LinhaDoDocumento) => ({
        ...linha,
        ...(ressarcimentoSomado && { valorProdutoRessarcimento: undefined }),
        ...precoNoPapel(linha, casas),
      })),
    })),
    totais: [
      ['Pedido com', itensEmPalavras(quantos)],
      ['Total do pedido', total],
      ...(ipi
        ? ([
            ['IPI', ipi],
            ['Total com IPI', arredonda(total + ipi, 2)],
          ] as const)
        : []),
      ...comValor([['Já pago', pedido.valorPago]]),
    ],
  };
}

/** From the price to what the client pays: a line sold above its table begins with the price that it was sold at. */
function precoNoPapel(linha: LinhaDoDocumento, casas: number): LinhaDoDocumento {
  const { valor, valorLiquidoItem } = linha;
  if ((valorLiquidoItem ?? 0) > (valor ?? 0)) return { valor: valorLiquidoItem, percDescontoAplicado: 0 };
  return { percDescontoAplicado: descontoReal(linha, casas) };
}

/** One, or one for each stock location, which delivers and bills on its own. */
function blocosDaParte(
  { empresaDescricao, tabelaPrecoNome, prazoDescricao }: DadosDoPedido,
  itens: readonly (LinhaExportada & ComTotal)[],
  locais: NonNullable<PedidoExportado['locais']>,
): Bloco<LinhaDoDocumento>[] {
  const localDe = (item: LinhaExportada) => locais.find(({ codLocal }) => codLocal === (item.codLocal ?? ''));
  return agrupaPor(itens, localDe).map((doLocal) => {
    const local = localDe(doLocal[0]);
    return blocoDeVenda(local?.nomeLocal || (empresaDescricao ?? undefined), tabelaPrecoNome, doLocal, [
      ['Prazo', local?.prazoDescricaoStr || prazoDescricao],
      ['Forma de pagamento', local?.condicaoPagamentoDescricaoStr],
      ['Observação', local?.observacaoPedido],
    ]);
  });
}

function blocoDoKit(itens: readonly (ItemDeKitExportado & ComTotal)[]): Bloco<LinhaDoDocumento> {
  const [{ kitDescricao, empresaDescricao, prazoDescricao }] = itens;
  const nome = /^kit\b/i.test(kitDescricao) ? kitDescricao : `Kit ${kitDescricao}`;
  return blocoDeVenda(tituloDe(nome, empresaDescricao), null, itens, [['Prazo', prazoDescricao]]);
}

function blocoDeVenda(
  titulo: string | undefined,
  tabelaDePreco: string | null | undefined,
  itens: readonly ((LinhaExportada | ItemDeKitExportado) & ComTotal)[],
  dados: readonly Dado[],
): Bloco<LinhaDoDocumento> {
  const linhas = itens.map((item): LinhaDoDocumento => {
    const { tabelaPrecoNomeStr, ...linha }: Partial<LinhaExportada> = item;
    // It names its price table where that is not the one over it.
    const deOutra = tabelaDePreco && tabelaPrecoNomeStr !== tabelaDePreco;
    return { ...linha, ...(deOutra && { tabelaPrecoNomeStr }) };
  });
  return {
    titulo,
    dados: [['Tabela de preço', tabelaDePreco], ...dados],
    linhas,
    totais: [['Subtotal', soma(itens, ({ total }) => total, 2)]],
  };
}

function tituloDe(oQue: string, empresa: string | null): string {
  return empresa ? `${oQue} - ${empresa}` : oQue;
}

/** What belongs to none of the parts stands with the first, so that no line is missing. */
function doBloco<L extends { pedidoTempMultiempresaId?: number | null }>(
  linhas: readonly L[],
  parte: DadosDoPedido,
  partes: readonly DadosDoPedido[],
): L[] {
  return linhas.filter(
    ({ pedidoTempMultiempresaId: id }) => (partes.find(({ parteId }) => parteId === id) ?? partes[0]) === parte,
  );
}

/** A unit may cost fractions of a cent: the lines add up to what they come to together. */
function comTotal<L extends LinhaExportada | ItemDeKitExportado>(itens: readonly L[]): (L & ComTotal)[] {
  let exato = 0;
  return itens.map((item) => {
    const antes = arredonda(exato, 2);
    exato += item.total ?? (item.valorLiquidoItem + item.valorSt) * item.quantidadeComprada;
    return { ...item, total: arredonda(arredonda(exato, 2) - antes, 2) };
  });
}
