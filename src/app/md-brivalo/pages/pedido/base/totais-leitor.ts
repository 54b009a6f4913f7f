/*
 * Collects in one pass what an order adds up to and the limits it is held against, and hands it
 * back as one flat object. The entry method starts its reads side by side; the private helpers
 * each answer with a few fields, which are spread into the result. Nothing about the order is kept
 * between calls: the order, its parts and the integration come in as arguments, while the other
 * figures are read from storage. The reads for today's other orders and for the product mix turn a
 * failure into an empty list, but a rejection of any other read fails the whole call.
 */
import { inject, Service } from '@angular/core';
import { arredonda } from '../../../../public/util/arredonda';
import { listaDe } from '../../../../public/util/lista-de';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import type { Integracao } from '../../../contrato/integracao';
import type { PedidoTempModel, PedidoTempMultiEmpresaModel } from '../../../model/pedido.model';
import { type CondicaoDoPedido, partesComItens, type PedidoAFinalizar } from '../../../regras/checagens-do-pedido';
import { calculaCmvDoPedido, type CmvDoPedido } from '../../../regras/cmv';
import { corDaFaixa, corDaRentabilidade } from '../../../regras/rentabilidade';
import { ClienteRepository } from '../../../repositories/cliente.repository';
import { ItemPedidoTempOlRepository } from '../../../repositories/item-pedido-temp-ol.repository';
import { ItemPedidoTempRepository } from '../../../repositories/item-pedido-temp.repository';
import { PedidoRepository } from '../../../repositories/pedido.repository';
import { PedidoTempRepository } from '../../../repositories/pedido-temp.repository';
import { ProdutoMixRepository, type StatusProdutoMix } from '../../../repositories/produto-mix.repository';
import {
  type PromocaoRequisito,
  PromocaoRequisitosRepository,
} from '../../../repositories/promocao-requisitos.repository';
import type { TotalPedido } from '../../../repositories/repositorio-itens';
import {
  RentabilidadeFaixasRepository,
  ValorPedidoVendedorRepository,
} from '../../../repositories/repositorios-simples';
import { TabelaPrecoRepository } from '../../../repositories/tabela-preco.repository';
import { ChecagensDoCliente } from '../../../util/checagens-do-cliente';
import { type PrazosOferecidos, PrazosDaSuperOferta } from '../../../util/prazos-da-super-oferta';
import { RentabilidadeUtil } from '../../../util/rentabilidade.util';
import { VerbaUtil } from '../../../util/verba.util';

type Parte = PedidoTempMultiEmpresaModel;

/** What an order comes to, and what it has to reach, as the stored rows have it. */
export interface TotaisLidos {
  total: TotalPedido;
  /** The sale type of an order that gives its goods away. */
  bonificacao: string | null;
  clienteBloqueado: boolean;
  /** Of the baskets that are still here: they leave from a segment of their own. */
  valorCestaOl: number;
  valorMinimoPedido: number;
  /** Undefined: the price table's own counts. */
  valorMinimoDoVendedor: number | undefined;
  valorMinimoParcela: number;
  condicoes: readonly CondicaoDoPedido[];
  requisitos: readonly PromocaoRequisito[];
  prazosDaSuperOferta: PrazosOferecidos;
  ePedidoComplementar: boolean;
  /** What the client was sent today besides. */
  valoresEnviadosHoje: readonly number[];
  listaProdutoMix: readonly StatusProdutoMix[];
  verbaDisponivel: number;
  /**
   * Borrows its type from the input of the finishing checks, so the two cannot drift apart.
   */
  verbaExcedida: PedidoAFinalizar['verbaExcedida'];
  cmv: CmvDoPedido;
  /** Percent. */
  valorRentabilidadePedido: number;
  /** As the labels show it: of the order, or of each of its parts. */
  rentabilidades: readonly { valor: number; cor: string | undefined }[];
  /** Days. */
  prazoMedioCliente: number;
  prazoMedioPedido: number;
}

@Service()
export class LeitorDosTotais {
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly itemPedidoTempOlRepository = inject(ItemPedidoTempOlRepository);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly pedidoRepository = inject(PedidoRepository);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly tabelaPrecoRepository = inject(TabelaPrecoRepository);
  private readonly valorPedidoVendedorRepository = inject(ValorPedidoVendedorRepository);
  private readonly requisitosRepository = inject(PromocaoRequisitosRepository);
  private readonly produtoMixRepository = inject(ProdutoMixRepository);
  private readonly faixasRepository = inject(RentabilidadeFaixasRepository);
  private readonly rentabilidadeUtil = inject(RentabilidadeUtil);
  private readonly verbaUtil = inject(VerbaUtil);
  private readonly prazosDaSuperOferta = inject(PrazosDaSuperOferta);
  private readonly checagensDoCliente = inject(ChecagensDoCliente);

  async le(pedido: PedidoTempModel, partes: readonly Parte[], v: Integracao): Promise<TotaisLidos> {
    // Names and reads are paired by position, so a new read needs the same place in both lists.
    // The minimums are read for the first part that has items: if only the second company sells,
    // its price table counts. The other helpers get all parts.
    const [
      [total],
      bonificacao,
      clienteBloqueado,
      valorCestaOl,
      minimos,
      exigencias,
      medias,
      indicadores,
      valoresEnviadosHoje,
      listaProdutoMix,
    ] = await Promise.all([
      this.itemPedidoTempRepository.getTotalPedido(pedido.id),
      this.pedidoTempRepository.findBonificacao(pedido.id),
      this.checagensDoCliente.bloqueado(pedido.clienteId),
      this.itemPedidoTempOlRepository.valorPorEnviar(pedido.id),
      this.leMinimos(pedido, partesComItens(partes)[0]),
      this.leExigencias(pedido, partes, v),
      this.lePrazosMedios(pedido, v),
      this.leIndicadores(pedido, partes, v),
      this.valoresEnviadosHoje(pedido),
      this.getStatusPedidoComProdutoMix(pedido, v),
    ]);
    // The complementary flag is derived from the list beside it, so the two cannot disagree. When
    // that read fails, the list is empty and the flag false.
    return {
      total,
      bonificacao,
      clienteBloqueado,
      valorCestaOl,
      ...minimos,
      ...exigencias,
      ...medias,
      ...indicadores,
      ePedidoComplementar: valoresEnviadosHoje.length > 0,
      valoresEnviadosHoje,
      listaProdutoMix,
    };
  }

  /** The seller's own minimum comes before that of the price table. */
  private async leMinimos({ vendedorId }: PedidoTempModel, { tabelaPrecoId, empresaId }: Parte) {
    // The price table is looked up by id and company together, as two companies may use the same
    // id.
    const [tabela, doVendedor] = await Promise.all([
      this.tabelaPrecoRepository.findOneBy({ id: tabelaPrecoId, empresaId }),
      this.getValorMinimoPedidoVendedorTabela(vendedorId, tabelaPrecoId),
    ]);
    // With 300 for the seller and 250 in the table the order has to reach 300; without the
    // seller's it is 250, and without either 0. A seller's minimum of 0 also wins, since only null
    // and undefined fall through. The minimum instalment knows no seller's value.
    return {
      valorMinimoDoVendedor: doVendedor?.valorMinimoPedido,
      valorMinimoPedido: doVendedor?.valorMinimoPedido ?? tabela?.valorMinimoPedido ?? 0,
      valorMinimoParcela: tabela?.valorMinimoParcela ?? 0,
    };
  }

  /** For the order's price table, where he has several. */
  private async getValorMinimoPedidoVendedorTabela(vendedorId: number, tabelaPrecoId: number) {
    // With the flag off the seller's rows aren't even read, and the price table decides.
    if (!this.validaFlagsUtil.usaValorMinimoPedidoPorTabela) return undefined;
    const doVendedor = await this.valorPedidoVendedorRepository.findAllBySeExiste({ vendedorId });
    // Without a row for this price table the seller's first row holds, whichever table that one is
    // for. Undefined when he has none.
    return doVendedor.find((minimo) => minimo.tabelaPrecoId === tabelaPrecoId) ?? doVendedor.at(0);
  }

  private async leExigencias({ id, vendedorId }: PedidoTempModel, partes: readonly Parte[], v: Integracao) {
    // The requirements and the available allowance go by the first part, whether or not it has
    // items. There has to be at least one part, as its company is read below.
    const [parte] = partes;
    const [minimos, requisitos, verbas, prazosDaSuperOferta] = await Promise.all([
      this.itemPedidoTempRepository.getValorMinimoCondicao(id),
      this.leRequisitos(parte, v),
      this.verbaUtil.carregarVerbas(vendedorId),
      this.prazosDaSuperOferta.carrega(id),
    ]);
    const nomeDa = (empresaId: number) => partes.find((p) => p.empresaId === empresaId)?.empresaDescricaoStr ?? '';
    // The company's name is filled in only where several parts need telling apart; with a single
    // part it stays empty.
    const condicoes = minimos.map((minimo) => {
      return { ...minimo, empresaDescricaoStr: partes.length > 1 ? nomeDa(minimo.empresaId) : '' };
    });
    const verbaDisponivel = this.verbaUtil.verbaDisponivel(verbas, parte.empresaId);
    const verbaExcedida = this.verbaUtil.verbaExcedida(verbas);
    return { condicoes, requisitos, verbaDisponivel, verbaExcedida, prazosDaSuperOferta };
  }

  private async leRequisitos({ id }: Parte, v: Integracao): Promise<PromocaoRequisito[]> {
    // The table may be absent from the device's database. Then there are no requirements, instead
    // of a query that fails.
    const existem = await this.requisitosRepository.tableExists();
    return existem ? this.requisitosRepository.findAllPromocaoRequisitosByPedidoTempId(id, v) : [];
  }

  private async lePrazosMedios({ id, clienteId }: PedidoTempModel, v: Integracao) {
    // The client may have no financial row, which is allowed for below. The average term of the
    // order is taken apart at once, so that query has to answer with a row, though its value may
    // be null.
    const [[financeiro], [{ prazoMedio }]] = await Promise.all([
      this.clienteRepository.findAllDoCliente('cliente_financeiro', clienteId),
      this.itemPedidoTempRepository.findPrazoMedioPedidoSAP(id, v),
    ]);
    // The client's average keeps two decimals and the order's is in whole days: 27.456 becomes
    // 27.46 for the one and 27 for the other. A missing value counts as 0.
    return {
      prazoMedioCliente: arredonda((financeiro as typeof financeiro | undefined)?.prazoMedio ?? 0, 2),
      prazoMedioPedido: arredonda(prazoMedio ?? 0, 0),
    };
  }

  private async leIndicadores({ id, empresaId }: PedidoTempModel, partes: readonly Parte[], v: Integracao) {
    // The reads for the parts come last and are gathered by the rest element. Where the
    // integration doesn't ask for them there are none, and the label falls back to the figure of
    // the order.
    const [linhas, doPedido, ...porParte] = await Promise.all([
      this.itemPedidoTempRepository.findAllComCusto(id),
      this.leRentabilidade({ empresaId }, v),
      ...(v.rentabilidadePorParte ? partes : []).map((parte) => this.leRentabilidade(parte, v)),
    ]);
    return {
      cmv: calculaCmvDoPedido(linhas),
      valorRentabilidadePedido: doPedido.valor,
      rentabilidades: porParte.length ? porParte : [doPedido],
    };
  }

  /**
   * Without an `id` the figure is that of the whole order, with one that of the part. The company
   * only picks the colour bands.
   */
  private async leRentabilidade({ id, empresaId }: { id?: number; empresaId: number }, v: Integracao) {
    const [valor, faixas] = await Promise.all([
      this.rentabilidadeUtil.rentabilidadeDoPedido(id),
      v.faixasRentabilidade !== 'versao7' ? this.faixasRepository.findAllBySeExiste({ empresaId }) : [],
    ]);
    // A band's colour comes first; the one worked out from the account's flags stands in where no
    // band gives any.
    return { valor, cor: corDaFaixa(valor, faixas) ?? corDaRentabilidade(valor, this.validaFlagsUtil) };
  }

  /** An order completes another one of today. While that is unknown, the minimum values hold. */
  private async valoresEnviadosHoje({ id, clienteId }: PedidoTempModel): Promise<number[]> {
    // The statuses are stored as one text: "4:5" becomes 4 and 5. An empty list is passed on as
    // undefined.
    const status = listaDe(this.validaFlagsUtil.statusPedidosComplementares, ':').map(Number);
    const estados = status.length ? status : undefined;
    try {
      const enviados = [
        await this.pedidoTempRepository.findAllPedidosEnviadosHoje(String(clienteId), estados),
        await this.pedidoRepository.findAllPedidosEnviadosHojeTabelaPedido(clienteId, estados),
      ];
      // The order itself is left out by its id, or it would complete itself. With order 7 of 300
      // and order 9 of 120 sent today, reading order 9 gives only 300.
      return enviados.flat().flatMap((enviado) => (enviado.id === id ? [] : enviado.valorTotal));
    } catch (erro) {
      console.error('Não se sabe se o pedido complementa outro', erro);
      return [];
    }
  }

  private async getStatusPedidoComProdutoMix({ id }: PedidoTempModel, v: Integracao): Promise<StatusProdutoMix[]> {
    // A failure here costs the mix list alone, and the totals still appear.
    return this.produtoMixRepository.findAllStausPedidoComProdutoMix(id, v).catch((erro: unknown) => {
      console.error('A situação do mix não veio', erro);
      return [];
    });
  }
}
