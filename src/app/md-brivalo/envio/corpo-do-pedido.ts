import { linhaVazia } from '../../esquema/tabela';
import { VENDAS_MANTIDAS } from '../../esquema/vendas-aparelho';
import { agrupaPor } from '../../public/util/agrupa-por';
import { arredonda } from '../../public/util/arredonda';
import { soma } from '../../public/util/soma';
import type { LinhaDe } from '../model/linha';
import type { ItemPedidoTempModel, PedidoTempModel, PedidoTempMultiEmpresaModel } from '../model/pedido.model';
import { partesComItens } from '../regras/checagens-do-pedido';
import { parcelasCombinadas } from '../regras/parcelas';
import { unidadesDaLinha } from '../regras/unidades';
import { type ColunaDoCorpo, DA_PARTE, DO_CORPO, DO_ITEM } from '../repositories/colunas-do-pedido';
import type { Subpedido } from '../repositories/subpedidos.repository';
import type { TipoSubpedido } from '../repositories/tabelas-do-pedido';

/** An order as its rows have it. */
export interface PedidoLido {
  pedido: PedidoTempModel;
  /** First company first. */
  partes: readonly PedidoTempMultiEmpresaModel[];
  itens: readonly ItemPedidoTempModel[];
  clienteRazaoSocialStr: string;
  /** The visit as the server knows it. */
  agendaId: number | null;
  kits: readonly LinhaDe<'KIT_PEDIDO_TEMP'>[];
  parcelas: readonly LinhaDe<'parcela_pedido_temp'>[];
  assinaturas: readonly LinhaDe<'assinatura_digital_pedido_temp'>[];
  posicoes: readonly LinhaDe<'rastreamento_pedido_temp'>[];
  verbas: readonly LinhaDe<'bonificacao_verba_pedido'>[];
  justificativas: readonly LinhaDe<'justificativa_produto_temp'>[];
  locais: readonly LinhaDe<'pedido_n_empresa_temp'>[];
  /** Of the account, for sums of budget. */
  casasDecimais: number;
  /** The lines have accessory expenses, which their order is charged with. */
  somaDespesas: boolean;
  /** A line is paid for by volume. */
  contaVolume: boolean;
}

/** A line of any kind of order. A gift of a kit has a `quantidadeBrinde`. */
export type LinhaLida = Partial<ItemPedidoTempModel> & { quantidadeBrinde?: number; codigoMotivoTroca?: string };

export interface SubpedidoLido extends Subpedido {
  /** Of a kit or super offer it names the price table and the term; of a combo its type. */
  cabecalho: Partial<PedidoTempModel> & { codigoCombo?: string; tipoCombo?: string; cod_cond?: string };
  linhas: readonly LinhaLida[];
  /** Of a kit or super offer, or of what a company without a term gives: the term as each company has it. */
  prazos?: readonly { id: number; empresaId: number }[];
}

const DA_PARCELA = ['parcela', 'dias', 'vencimentoParcela', 'valorParcela'] as const;

type Item = Pick<ItemPedidoTempModel, (typeof DO_ITEM)[number]> & { codigoMotivoTroca?: string; brinde?: boolean };

/** What the server stores as one order. Its lines go with the costs that they have, so that they add up to the total. */
export type CorpoDoPedido = Pick<PedidoTempModel, ColunaDoCorpo> & {
  agendaId: number | null;
  clienteRazaoSocialStr: string;
  tipoEnvio: 'PEDIDO' | TipoSubpedido;
  /** Key of the order that a sub-order hangs on. */
  uuidPrincipal?: string;
  pedidosTempMultiempresa: Pick<PedidoTempMultiEmpresaModel, (typeof DA_PARTE)[number]>[];
  itemPedidoDTOs: Item[];
  parcelas?: Pick<LinhaDe<'parcela_pedido_temp'>, (typeof DA_PARCELA)[number]>[];
};

/** The server knows the order by this key: however often it comes, it counts once. */
export function chaveDoPedido({ partes }: Pick<PedidoLido, 'partes'>): string {
  return partes[0].pedidoZeltUUID;
}

export function chaveDoSubpedido(lido: Pick<PedidoLido, 'partes'>, { tipoEnvio, chave }: Subpedido): string {
  return `${chaveDoPedido(lido)}-${tipoEnvio === 'SUPER_OFERTA' ? 'SO' : tipoEnvio}-${chave}`;
}

/** The order without its kits and other sub-orders, which go on their own. */
export function corpoDoPedido(lido: PedidoLido): CorpoDoPedido {
  const { pedido, partes, itens, kits, parcelas, assinaturas, posicoes, verbas, justificativas, locais } = lido;
  const dosKits = soma(kits, (kit) => kit.valorTotalBruto ?? 0);
  return {
    ...cabecalhoDe(lido),
    valorTotal: arredonda(pedido.valorTotal - dosKits, 2),
    tipoEnvio: 'PEDIDO',
    pedidosTempMultiempresa: partes.map((parte) => recorta(parte, DA_PARTE)),
    itemPedidoDTOs: itens.map((item) => recorta(item, DO_ITEM)),
    ...seHouver({
      parcelas: parcelasCombinadas(parcelas).map((parcela) => recorta(parcela, DA_PARCELA)),
      assinatura: assinaturas.at(-1)?.imagem,
      rastreamento: posicoes.length
        ? recorta(posicoes[posicoes.length - 1], ['latitude', 'longitude', 'precisao', 'dataHora'])
        : undefined,
      verbas,
      justificativas,
      pedidosNEmpresas: locais,
    }),
  };
}

/** A sub-order has the client, the seller and the dates of its order, and totals of its own. */
export function corpoDoSubpedido(lido: PedidoLido, subpedido: SubpedidoLido): CorpoDoPedido {
  const { tipoEnvio, cabecalho, linhas, prazos } = subpedido;
  const parteDa = (empresaId: number) => lido.partes.find((p) => p.empresaId === empresaId) ?? lido.partes[0];
  // What the order's sales earn has no company of its own.
  const empresaId = cabecalho.empresaId ?? partesComItens(lido.partes)[0].empresaId;
  const tabelaPrecoId = cabecalho.tabelaPrecoId ?? parteDa(empresaId).tabelaPrecoId;
  // What is given away or exchanged earns none.
  const semComissao = (tipoEnvio === 'BONIFICACAO' || tipoEnvio === 'TROCA') && { valorComissao: 0 };
  const itens = linhas.map((linha) => itemDoSubpedido({ ...linha, ...semComissao }, { empresaId, tabelaPrecoId }));
  const partes = agrupaPor(itens, (item) => item.empresaId).map((daEmpresa) => {
    const [item] = daEmpresa;
    const parte = parteDa(item.empresaId);
    return {
      ...recorta(parte, DA_PARTE),
      ...totaisDe(daEmpresa, lido),
      tabelaPrecoId: item.tabelaPrecoId || tabelaPrecoId,
      ...(prazos && { codigoPrazo: prazos.find((prazo) => prazo.empresaId === parte.empresaId)?.id ?? 0 }),
    };
  });
  return {
    ...cabecalhoDe(lido),
    // A visit knows the order, not what hangs on it.
    agendaId: null,
    ...totaisDe(itens, lido),
    empresaId,
    tabelaPrecoId,
    codigoPrazo: cabecalho.codigoPrazo ?? lido.pedido.codigoPrazo,
    valorSt: soma(itens, (item) => unidadesDe(item, lido) * item.valorSt, 2),
    verbaGerada: soma(itens, (item) => item.valorVerbaGerado, lido.casasDecimais),
    tipoEnvio,
    uuidPrincipal: chaveDoPedido(lido),
    pedidosTempMultiempresa: partes,
    itemPedidoDTOs: itens,
    ...(tipoEnvio === 'COMBO' && recorta(cabecalho, ['codigoCombo', 'tipoCombo'])),
    ...(tipoEnvio === 'KIT' && recorta(cabecalho, ['cod_cond'])),
  };
}

function totaisDe(itens: readonly Item[], lido: PedidoLido) {
  const { casasDecimais, somaDespesas } = lido;
  const total = soma(itens, (item) => unidadesDe(item, lido) * (item.valorLiquidoItem + item.valorSt));
  const despesas = soma(itens, (item) => item.despAcessoriasItem);
  return {
    quantidadeItens: itens.length,
    valorTotal: arredonda(total + (somaDespesas ? despesas : 0), 2),
    verbaConsumida: soma(itens, (item) => item.valorVerbaConsumido, casasDecimais),
  };
}

function unidadesDe(item: Item, { contaVolume }: PedidoLido): number {
  return unidadesDaLinha(item, { usaRegraVolumeSankhya: contaVolume });
}

function cabecalhoDe({ pedido, agendaId, clienteRazaoSocialStr }: PedidoLido) {
  return { ...recorta(pedido, DO_CORPO), agendaId, clienteRazaoSocialStr };
}

function itemDoSubpedido(linha: LinhaLida, doCabecalho: Pick<Item, 'empresaId' | 'tabelaPrecoId'>): Item {
  const { quantidadeBrinde, codigoMotivoTroca } = linha;
  return {
    ...recorta({ ...linhaVazia(VENDAS_MANTIDAS.item_pedido_temp), ...doCabecalho, ...linha }, DO_ITEM),
    ...(codigoMotivoTroca && { codigoMotivoTroca }),
    ...(quantidadeBrinde && { quantidadeBonificada: quantidadeBrinde, brinde: true }),
  };
}

function recorta<L extends object, C extends keyof L>(linha: L, colunas: readonly C[]): Pick<L, C> {
  return Object.fromEntries(colunas.map((coluna) => [coluna, linha[coluna]])) as Pick<L, C>;
}

/** What an order does not have stays out of its body. */
function seHouver(partes: Record<string, unknown>): object {
  return Object.fromEntries(
    Object.entries(partes).filter(([, valor]) => (Array.isArray(valor) ? valor.length > 0 : valor !== undefined)),
  );
}
