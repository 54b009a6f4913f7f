/*
 * Works out what a kit sells and gives, and joins it with what the open order has stored of it.
 * `carrega` first reads the kit's definition and the stored rows, then decides whether the kit is
 * over, and that decision picks the source of the products: the stored lines or today's
 * definition. Only then are the ids known, so stock, bands and taxes are read in a second step and
 * put together by product id. `semEstoque` goes through the same load and looks only at the
 * result. The open order is taken from `PedidoUtil` at each step and not kept here.
 */
import { inject, Service } from '@angular/core';
import { paramIn } from '../../../public/providers/banco/condicao';
import { soma } from '../../../public/util/soma';
import { type FaixaDeDesconto, faixaEmVigor, faixasDaLinha, usaFaixasDaLinha } from '../../regras/faixas';
import type { LinhaDe } from '../../model/linha';
import type { CalculaImpostos } from '../../regras/impostos';
import { maximoDeCaixas, type ProdutoEmCaixas } from '../../regras/kit';
import { LinhasDoDestino } from '../../repositories/linhas-do-destino';
import { ProdutoRepository } from '../../repositories/produto.repository';
import {
  BrindeItemKitPedidoTempRepository,
  CondKitBrindeRepository,
  CondKitProdFixoRepository,
  CondKitProdRepository,
  ItemKitPedidoTempRepository,
  KitPedidoTempRepository,
} from '../../repositories/repositorios-simples';
import { TabelaPrecoProdutoRepository } from '../../repositories/tabela-preco-produto.repository';
import type { KitVorlan } from '../../util/kit-vorlan.util';
import { PedidoUtil } from '../../util/pedido.util';
import { SbtVorlanUtil } from '../../precos/sbt-vorlan.util';

interface ProdutoListado {
  produtoId: number;
  nome: string;
  codigoBarra: string;
  principioAtivo: string | null;
  nomeFabricante: string | null;
  controlado: number;
  estoque: number;
}

/** A product of a kit as its window shows it. */
export interface ItemKitVorlan extends ProdutoListado, ProdutoEmCaixas {
  /** Goes with every kit. */
  fixo: boolean;
  /** Whole ones only. */
  caixas: number;
}

/** Given with the kit. */
export interface BrindeDoKit extends ProdutoListado {
  /**
   * A 0 or a missing value in the row becomes 1 when `carrega` builds the gift.
   */
  quantBrinde: number;
}

/**
 * Products and gifts that the product repository does not return are left out of both lists;
 * `incompleto` tells when one of the fixed products is among them.
 */
export interface KitLido {
  itens: readonly ItemKitVorlan[];
  brindes: readonly BrindeDoKit[];
  /** No longer sold as the order has it: it can only be taken out. */
  acabou: boolean;
  /** A product that has to be taken, but that the seller cannot sell. */
  incompleto: boolean;
  /**
   * Comes from the kit's stored header, so it is undefined while the order does not have the kit.
   */
  codigoPrazo: number | undefined;
}

type ItemSalvo = LinhaDe<'ITEM_KIT_PEDIDO_TEMP'>;

/**
 * `cod_cond` tells the kit's own lines from the others, and `empresaId` limits the count to the
 * stock of one company.
 */
type DoKit = Pick<KitVorlan, 'cod_cond' | 'empresaId'>;

/** Reads what a kit sells and gives, with what the open order has of it. */
@Service()
export class ItensDoKitVorlan {
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly sbtVorlanUtil = inject(SbtVorlanUtil);
  private readonly linhasDoDestino = inject(LinhasDoDestino);
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly precoRepository = inject(TabelaPrecoProdutoRepository);
  private readonly condKitProdRepository = inject(CondKitProdRepository);
  private readonly condKitBrindeRepository = inject(CondKitBrindeRepository);
  private readonly condKitProdFixoRepository = inject(CondKitProdFixoRepository);
  private readonly kitPedidoTempRepository = inject(KitPedidoTempRepository);
  private readonly itemRepository = inject(ItemKitPedidoTempRepository);
  private readonly brindeRepository = inject(BrindeItemKitPedidoTempRepository);

  /**
   * A kit that is not in the order comes with today's prices and bands; one that is there keeps
   * its stored price, discount and quantity over them.
   */
  async carrega(kit: KitVorlan): Promise<KitLido> {
    const { cod_cond, tabelaPrecoId, empresaId } = kit;
    const pedidoTempId = this.pedidoUtil.pedidoTemp()?.id ?? 0;
    const [aVenda, aDar, fixos, inserido] = await Promise.all([
      this.condKitProdRepository.findAllByOrderingBy(['id'], { cod_cond, tabelaPrecoId }),
      this.condKitBrindeRepository.findAllByOrderingBy(['id'], { cod_cond }),
      this.condKitProdFixoRepository.findAllBy({ cod_cond }),
      this.kitPedidoTempRepository.findOneBy({ pedidoTempId, cod_cond, empresaId }),
    ]);
    // The header row decides whether the kit is in the order. Without it no lines are read, and
    // the kit opens as a new one.
    const salvas = inserido ? await this.itemRepository.findAllBy({ pedidoTempId, cod_cond }) : [];
    const dados = inserido ? await this.brindeRepository.findAllBy({ pedidoTempId, cod_cond }) : [];
    // `every` is true for an empty list, so a kit that is not in the order is over only when
    // `kit.acabou` says so. With stored lines, a single one that no longer fits is enough.
    const acabou = !!kit.acabou || !salvas.every((salva) => vendidaAssim(salva, aVenda));
    // One that is over is shown as the order has it.
    const doKit = acabou
      ? salvas.map(({ produtoId, valor: preco }) => ({ produtoId, preco, quantidadeFechada: 0, quantidadeMaxima: 0 }))
      : aVenda;
    const brindes = acabou
      ? dados.map(({ produtoId, quantidadeBrinde: quantBrinde }) => ({ produtoId, quantBrinde }))
      : aDar;
    const ids = [...doKit, ...brindes].map(({ produtoId }) => produtoId);
    const [listados, faixas, impostos] = await Promise.all([
      this.produtos(ids, { cod_cond, empresaId }),
      this.faixas(ids, { tabelaPrecoId, empresaId }),
      this.impostos(ids, empresaId),
    ]);
    // `flatMap` lets a product that was not found vanish by giving an empty list, where `map`
    // would leave a hole.
    const itens = doKit.flatMap((linha) => {
      const { produtoId, quantidadeFechada } = linha;
      const produto = listados.get(produtoId);
      if (!produto) return [];
      const fixo = fixos.some((outro) => outro.produtoId === produtoId);
      const salva = salvas.find((outra) => outra.produtoId === produtoId);
      // In the order it keeps the price that it came with.
      const preco = salva?.valor ?? linha.preco;
      // A kit that is over gets none of today's bands, so only the discount of the stored line can
      // remain.
      const deHoje = acabou ? [] : faixas(produtoId);
      // Order matters: the listed product overrides the kit's row, and `preco` comes after both. A
      // stored 24 in boxes of 12 gives 2 boxes. A kit that is over has `quantidadeFechada` 0,
      // divided as 1, so its `caixas` are plain units. A kit not yet in the order starts with 1
      // box of each fixed product and 0 of the others. The `!` relies on the tax query finding the
      // same products as the listing.
      return {
        ...linha,
        ...produto,
        preco,
        faixas: salva ? comODesconto(deHoje, salva) : deHoje,
        impostos: impostos.get(produtoId)!,
        fixo,
        caixas: inserido ? Math.floor((salva?.quantidadeComprada ?? 0) / (quantidadeFechada || 1)) : Number(fixo),
      };
    });
    // `incompleto` looks at the listed products, so a fixed product whose id was never asked for,
    // because neither the lines nor the gifts name it, counts as missing too.
    return {
      itens,
      acabou,
      brindes: brindes.flatMap(({ produtoId, quantBrinde }) => {
        const produto = listados.get(produtoId);
        return produto ? { ...produto, quantBrinde: quantBrinde || 1 } : [];
      }),
      incompleto: fixos.some(({ produtoId }) => !listados.has(produtoId)),
      codigoPrazo: inserido?.codigoPrazo,
    };
  }

  /** Whether there is no whole box of a product that has to be taken. */
  async semEstoque(kit: KitVorlan): Promise<boolean> {
    // Lines of a kit that is over have no box size to measure stock by, so it is never reported
    // here.
    const { itens, acabou } = await this.carrega(kit);
    return !acabou && itens.some((item) => item.fixo && maximoDeCaixas(item) < 1);
  }

  /** Their stock is what the rest of the order leaves. */
  private async produtos(ids: readonly number[], kit: DoKit): Promise<Map<number, ProdutoListado>> {
    const pedido = this.pedidoUtil.pedidoTemp();
    const [produtos, outras] = await Promise.all([
      this.produtoRepository.findByIds(ids, pedido, undefined, String(kit.empresaId)),
      this.outrasLinhas(pedido?.id ?? 0, kit),
    ]);
    return new Map(
      produtos.map((produto) => {
        // With 100 in stock and other lines of 30 and 10, 60 are left. The result may go below
        // zero, and a missing stock counts as 0.
        const daqui = outras.filter(({ produtoId }) => produtoId === produto.id);
        const estoque = (produto.estoque ?? 0) - soma(daqui, ({ quantidadeComprada }) => quantidadeComprada);
        return [produto.id, { ...produto, produtoId: produto.id, estoque }];
      }),
    );
  }

  /** Those of the product in the kit's price table. */
  private async faixas(ids: readonly number[], politica: { tabelaPrecoId: number; empresaId: number }) {
    // One query serves all the ids, and the function returned picks from its rows. A product
    // without a row, or whose row does not use its own bands, gets an empty list.
    const precos = await this.precoRepository.findAllBy({ ...politica, produtoId: paramIn(ids) });
    return (produtoId: number): FaixaDeDesconto[] => {
      const linha = precos.find((preco) => preco.produtoId === produtoId);
      return linha && usaFaixasDaLinha(linha, true) ? faixasDaLinha(linha) : [];
    };
  }

  /**
   * Gives one tax calculation per product id, for the client of the open order, or client 0 when
   * there is none.
   */
  private async impostos(ids: readonly number[], empresaId: number): Promise<Map<number, CalculaImpostos>> {
    const clienteId = this.pedidoUtil.pedidoTemp()?.clienteId ?? 0;
    const produtos = await this.produtoRepository.findAllDistinctSelectingBy(['id', 'ipi'], { id: paramIn(ids) });
    const doProduto = produtos.map(async (produto) => {
      return [produto.id, await this.sbtVorlanUtil.impostos(clienteId, produto, empresaId)] as const;
    });
    return new Map(await Promise.all(doProduto));
  }

  /**
   * The lines that compete with this kit for stock. Its own lines in the suborders are left out:
   * if they counted, reopening a kit that holds 24 would show 24 fewer than it can have.
   */
  private async outrasLinhas(pedidoTempId: number, { cod_cond, empresaId }: DoKit) {
    const dosSubpedidos = await this.linhasDoDestino.noEstoque(pedidoTempId);
    return [
      ...this.pedidoUtil.produtosInseridosPedido(),
      ...dosSubpedidos.filter((linha) => linha.cod_cond !== cod_cond),
    ].filter((linha) => linha.empresaId === empresaId);
  }
}

/** Whether a line of the order is whole boxes of a product that the kit still has. */
function vendidaAssim(
  { produtoId, quantidadeComprada }: ItemSalvo,
  aVenda: readonly Pick<ItemKitVorlan, 'produtoId' | 'quantidadeFechada'>[],
): boolean {
  // In boxes of 12, a line of 24 passes and one of 30 leaves 6 over and fails. A box size of 0 is
  // taken as 1, since a remainder by 0 is NaN and would fail every quantity.
  const produto = aVenda.find((outro) => outro.produtoId === produtoId);
  return !!produto && quantidadeComprada % (produto.quantidadeFechada || 1) === 0;
}

/** The bands, but for the discount that the line was sold with. */
function comODesconto(faixas: readonly FaixaDeDesconto[], salva: ItemSalvo): FaixaDeDesconto[] {
  // If the band from 10 is in force for a line of 12 that was sold at 7%, that band shows 7% and
  // the others stay. With no band in force, one from 1 unit with the line's discount goes in
  // front. The comparison is by identity, so `faixaEmVigor` has to return an element of the list
  // it was given.
  const { quantidadeComprada, percDescontoAplicado: desconto } = salva;
  const emVigor = faixaEmVigor(faixas, quantidadeComprada);
  if (!emVigor) return [{ quantidade: 1, desconto }, ...faixas];
  return faixas.map((faixa) => (faixa === emVigor ? { ...faixa, desconto } : faixa));
}
