import { inject, Service } from '@angular/core';
import { linhaVazia } from '../../esquema/tabela';
import { VENDAS_MANTIDAS } from '../../esquema/vendas-aparelho';
import { paramIn } from '../../public/providers/banco/condicao';
import { novoUuid } from '../../public/util/novo-uuid';
import type { PedidoComPartes, PedidoTempModel, PedidoTempMultiEmpresaModel } from '../model/pedido.model';
import type { SemDireito } from '../precos/direitos-do-cliente';
import { colunasDoPrazo, SEM_PRAZO } from '../regras/prazos';
import { PARA_OUTRO_CLIENTE } from '../repositories/colunas-do-pedido';
import { GravaPedido } from '../repositories/grava-pedido';
import { PedidoInteiro } from '../repositories/pedido-inteiro';
import { PrazoRepository } from '../repositories/prazo.repository';
import { LinhasEmDia } from './linhas-em-dia';
import { ParcelasDoPedido } from './parcelas-do-pedido';

type Parte = PedidoTempMultiEmpresaModel;

/** What is chosen for an order; `partes` holds an entry for each company. */
export interface MudancasDoCabecalho {
  mudancas: Partial<PedidoTempModel>;
  partes: readonly Partial<Parte>[];
}

/** What another header has changed besides. */
export interface OQueFoiJunto {
  semDireito: readonly SemDireito[];
  mudouLinhas: boolean;
  semNegociados: boolean;
  /** Instalments that the next term does not allow are gone. */
  semParcelas: boolean;
}

/**
 * What the seller may have changed when his lines cost something else, before what follows from it; if none of these, it
 * is the term. Lines keep their price table, but each table has the term at conditions of its own.
 */
const MUDAM_PRECOS = {
  clienteId: 'o cliente',
  vendedorId: 'o vendedor',
  avista: 'a forma de venda',
  tipoVendaId: 'o tipo de venda',
  empresaId: 'o prazo do novo estabelecimento',
  tabelaPrecoId: 'o prazo da nova tabela de preço',
} as const;

/** Writes another header for a stored order, and with it whatever follows from one: lines, company parts, instalments. */
@Service()
export class MudaCabecalho {
  private readonly gravaPedido = inject(GravaPedido);
  private readonly pedidoInteiro = inject(PedidoInteiro);
  private readonly prazoRepository = inject(PrazoRepository);
  private readonly parcelasDoPedido = inject(ParcelasDoPedido);
  private readonly linhasEmDia = inject(LinhasEmDia);

  /** `copia`: the lines begin an order of today. */
  async muda(antes: PedidoComPartes, depois: PedidoComPartes, copia = false): Promise<OQueFoiJunto> {
    const outroCliente = antes.pedido.clienteId !== depois.pedido.clienteId;
    const outroVendedor = antes.pedido.vendedorId !== depois.pedido.vendedorId;
    const [{ gravacoes, semDireito, semNegociados = false }, partes, dependentes] = await Promise.all([
      this.linhasEmDia.recalcula(antes, depois, copia),
      this.partesNoPrazo(antes, depois),
      outroCliente || outroVendedor ? this.pedidoInteiro.sqlSegueCabecalho(depois.pedido, outroCliente) : [],
    ]);
    const parcelas = await this.parcelasDoPedido.seguePrazo(antes, { pedido: depois.pedido, partes });
    const retiradas = antes.partes.filter(({ id }) => !depois.partes.some((parte) => parte.id === id));
    await this.linhasEmDia.comDescontosEmDia(depois.pedido, () =>
      this.gravaPedido.altera(depois.pedido, partes, retiradas, [...gravacoes, ...dependentes, ...parcelas.gravacoes]),
    );
    const mudouLinhas = outroCliente || gravacoes.length > 0;
    return { semDireito, mudouLinhas, semNegociados, semParcelas: parcelas.semParcelas };
  }

  /**
   * A finished order has its term in the company parts too. Those with a term of their own keep it, and so do all where
   * the header only follows the first one.
   */
  private async partesNoPrazo(antes: PedidoComPartes, depois: PedidoComPartes): Promise<readonly Parte[]> {
    const { codigoPrazo } = antes.pedido;
    const { pedido } = depois;
    const segueParte =
      depois.partes[0]?.codigoPrazo && depois.partes[0].codigoPrazo !== antes.partes.at(0)?.codigoPrazo;
    const partes = await Promise.all(depois.partes.map((parte) => this.prazoNaTabela(parte, antes.partes)));
    if (codigoPrazo === pedido.codigoPrazo || segueParte) return partes;
    const ids = partes.map((parte) => parte.codigoPrazo);
    const doCabecalho = await this.prazoRepository.findAllBy({ id: paramIn(ids), codigoPrazo });
    return partes.map((parte) =>
      doCabecalho.some(({ id }) => id === parte.codigoPrazo) ? { ...parte, ...SEM_PRAZO } : parte,
    );
  }

  /** Each price table has the terms in rows of its own. Where the next one lacks it, the totals tab asks for another. */
  private async prazoNaTabela(parte: Parte, antes: readonly Parte[]): Promise<Parte> {
    const { id, codigoPrazo, tabelaPrecoId, empresaId } = parte;
    const anterior = antes.find((outra) => outra.id === id);
    const mesma = anterior?.tabelaPrecoId === tabelaPrecoId && anterior.empresaId === empresaId;
    // Without a price table it waits for the next one.
    const espera = !tabelaPrecoId || !codigoPrazo;
    if (!anterior || mesma || espera || codigoPrazo !== anterior.codigoPrazo) return parte;
    const escolhido = await this.prazoRepository.findOne(codigoPrazo);
    const daTabela =
      escolhido &&
      (await this.prazoRepository.findOneByCodigoPrazo(escolhido.codigoPrazo, { empresaId, tabelaPrecoId }));
    return { ...parte, ...(daTabela && colunasDoPrazo(daTabela)) };
  }
}

export function oQueMudaPrecos(antes: PedidoTempModel, depois: PedidoTempModel): string {
  const colunas = Object.keys(MUDAM_PRECOS) as (keyof typeof MUDAM_PRECOS)[];
  const mudada = colunas.find((coluna) => antes[coluna] !== depois[coluna]);
  return mudada ? MUDAM_PRECOS[mudada] : 'o prazo';
}

/** Whether an order has all of it already. */
export function nadaMuda(antes: PedidoComPartes, escolha: MudancasDoCabecalho): boolean {
  const { pedido, partes } = comMudancas(antes, escolha);
  return (
    antes.partes.length === partes.length &&
    iguais(antes.pedido, pedido) &&
    partes.every((parte) => antes.partes.some((outra) => iguais(outra, parte)))
  );
}

function iguais<L extends object>(uma: L, outra: L): boolean {
  return (Object.keys(outra) as (keyof L)[]).every((coluna) => (uma[coluna] ?? null) === (outra[coluna] ?? null));
}

/**
 * An order with what was chosen for it. It keeps its key, but for another client: the former one may still have a link to
 * a quotation that was withdrawn. An order that the server may have got is the same for good.
 */
export function comMudancas(
  { pedido: atual, partes: existentes }: PedidoComPartes,
  { mudancas, partes: escolhidas }: MudancasDoCabecalho,
): PedidoComPartes {
  const outroCliente = mudancas.clienteId !== undefined && mudancas.clienteId !== atual.clienteId;
  const chave = outroCliente && !atual.dataEnvioPedido ? novoUuid() : existentes.at(0)?.pedidoZeltUUID;
  const partes = escolhidas.map((escolhida, i) => ({
    ...linhaVazia(VENDAS_MANTIDAS.pedido_temp_multiempresa),
    pedidoZeltUUID: novoUuid(),
    ...existentes.find((parte, n) => (escolhida.id ? parte.id === escolhida.id : n === i)),
    ...escolhida,
    ...(i === 0 && existentes.length > 0 && { pedidoZeltUUID: chave }),
  }));
  const daPrimeira = partes.length ? { empresaId: partes[0].empresaId, tabelaPrecoId: partes[0].tabelaPrecoId } : {};
  return { pedido: { ...atual, ...(outroCliente && PARA_OUTRO_CLIENTE), ...daPrimeira, ...mudancas }, partes };
}
