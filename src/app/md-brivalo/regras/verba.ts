import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import { arredonda } from '../../public/util/arredonda';
import { soma } from '../../public/util/soma';
import type { Integracao } from '../contrato/integracao';
import type { Numero } from './numero';
import { parteDe } from './preco-com-desconto';

/* A seller earns budget by selling above the price at the maximum discount, and spends it by selling below. */

export interface VendaDoItem {
  precoBase: number;
  descontoMaximo: Numero;
  precoVenda: Numero;
  quantidadeInserida: Numero;
}

/** Above 0 the item generates budget, below 0 it consumes it. */
export type ValorDaVerba = number;

/** Runs with every key. */
export type CalculaVerba = (venda: VendaDoItem, casasDecimais: number) => ValorDaVerba;

export interface DescontoEVerba {
  /** Money of the maximum discount. */
  precoXDesconto: number;
  /** Lowest price reached without budget. */
  precoDescontado: number;
  verbaProduto: ValorDaVerba;
}

/** `estoque`: budget is earned only on the units in stock. `casasDoDesconto`: null leaves the discount unrounded (SAP). */
export function calculaDescontoEVerba(
  venda: VendaDoItem,
  opcoes: { precoVendaParaVerba: number; estoque: Numero; casasDecimais: number; casasDoDesconto?: number | null },
): DescontoEVerba {
  const { precoVendaParaVerba, estoque, casasDecimais, casasDoDesconto = 4 } = opcoes;
  const quantidade = venda.quantidadeInserida ?? 0;
  const precoXDesconto = parteDe(venda.precoBase, venda.descontoMaximo, casasDoDesconto ?? undefined);
  const precoDescontado = arredonda(precoVendaParaVerba - precoXDesconto, casasDecimais);
  const unitaria = arredonda((venda.precoVenda ?? 0) - precoDescontado, casasDecimais);
  const unidades = unitaria > 0 && estoque && estoque > 0 ? Math.min(quantidade, estoque) : quantidade;
  return { precoXDesconto, precoDescontado, verbaProduto: unitaria * unidades };
}

/** The two columns of an order's line. */
export function colunasDaVerba(verba: ValorDaVerba) {
  return { valorVerbaGerado: Math.max(verba, 0), valorVerbaConsumido: Math.min(verba, 0) };
}

export interface LinhaComVerba {
  valorVerbaGerado: Numero;
  /** Stored negative; a positive amount counts the same. */
  valorVerbaConsumido: Numero;
}

/** What the lines generate less what they consume. */
export function saldoDaVerba(linhas: readonly LinhaComVerba[], casasDecimais: number): number {
  const gerada = soma(linhas, (linha) => linha.valorVerbaGerado ?? 0);
  const consumida = soma(linhas, (linha) => linha.valorVerbaConsumido ?? 0);
  return arredonda(gerada - Math.abs(consumida), casasDecimais);
}

interface Orcamentos {
  /** VERBA_VENDEDOR in the order of its rows. */
  doVendedor: readonly { empresaId: number; valorDisponivel: Numero }[];
  retidos: readonly { empresaId: number; valorVerba: Numero }[];
}

/** The budget that a company leaves the seller, with what his orders hold back. One budget may serve all companies. */
export function verbaDisponivel(
  { doVendedor, retidos }: Orcamentos,
  empresaId: number,
  { usaVerbaUnicaMultiempresa }: Pick<FlagsDaConta, 'usaVerbaUnicaMultiempresa'>,
  casasDecimais: number,
): number {
  const conta = (linha: { empresaId: number }) => usaVerbaUnicaMultiempresa || linha.empresaId === empresaId;
  const saldo = doVendedor.find(conta)?.valorDisponivel ?? 0;
  return arredonda(saldo + soma(retidos.filter(conta), (retido) => retido.valorVerba ?? 0), casasDecimais);
}

/** What an item may take: the balance without its stored line, which neither holds any back nor has earned it. */
export function verbaParaOItem({
  verbaDisponivel: saldo,
  itemPedidoTemp,
}: {
  verbaDisponivel: number;
  itemPedidoTemp: LinhaComVerba | null;
}): number {
  const { valorVerbaConsumido, valorVerbaGerado } = itemPedidoTemp ?? {};
  return saldo + Math.abs(valorVerbaConsumido ?? 0) - (valorVerbaGerado ?? 0);
}

/** What an order takes of the budget beyond what the seller has. */
export interface VerbaExcedida {
  consumo: number;
  disponivel: number;
  /** The lines that take most. */
  itens: readonly { nome: string; consumo: number }[];
}

/** Of one company; a few are enough to begin with. */
export function queMaisConsomem(
  linhas: readonly (LinhaComVerba & { nome: string; empresaId: number })[],
  daEmpresa: number,
): VerbaExcedida['itens'] {
  return linhas
    .filter(({ empresaId, valorVerbaConsumido }) => empresaId === daEmpresa && valorVerbaConsumido)
    .map(({ nome, valorVerbaConsumido }) => ({ nome, consumo: Math.abs(valorVerbaConsumido ?? 0) }))
    .sort((a, b) => b.consumo - a.consumo)
    .slice(0, 2);
}

/** Whether the seller may spend no more than he has. `bonus`: he gives goods away. */
export function verbaTemLimite(
  { limiteDaVerba }: Pick<Integracao, 'limiteDaVerba'>,
  { usaBonificacao }: Pick<FlagsDaConta, 'usaBonificacao'>,
  bonus: boolean,
): boolean {
  return { nenhum: false, bonus, comBonificacao: usaBonificacao, sempre: true }[limiteDaVerba];
}

/** Accounts without a balance refuse a price below the maximum discount; in the others it consumes budget. */
export function contaTemSaldoDeVerba(
  { saldoDeVerba }: Pick<Integracao, 'saldoDeVerba'>,
  flags: Pick<FlagsDaConta, 'utilizaCalculoVerba' | 'utilizaRegraPadraoQuarvo'>,
): boolean {
  return saldoDeVerba !== false && saldoDeVerba.every((flag) => flags[flag]);
}
