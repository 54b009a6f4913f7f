import { inject, Service } from '@angular/core';
import { paramIn } from '../../../public/providers/banco/condicao';
import { faixasDaLinha, usaFaixasDaLinha } from '../../regras/faixas';
import type { ProdutoEmCaixas } from '../../regras/kit';
import { soma } from '../../regras/numero';
import { LinhasDoDestino } from '../../repositories/linhas-do-destino';
import { ProdutoRepository } from '../../repositories/produto.repository';
import {
  CondKitBrindeRepository,
  CondKitProdFixoRepository,
  CondKitProdRepository,
  ItemKitPedidoTempRepository,
  KitPedidoTempRepository,
} from '../../repositories/repositorios-simples';
import { TabelaPrecoProdutoRepository } from '../../repositories/tabela-preco-produto.repository';
import type { KitVorlan } from '../../util/kit-vorlan.util';
import { PedidoUtil } from '../../util/pedido.util';
import { SbtVorlanUtil } from '../negociacao/sbt-vorlan.util';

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
  quantBrinde: number;
}

export interface KitLido {
  itens: readonly ItemKitVorlan[];
  brindes: readonly BrindeDoKit[];
  /** A product that has to be taken, but that the seller cannot sell. */
  incompleto: boolean;
  codigoPrazo: number | undefined;
}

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

  async carrega({ cod_cond, tabelaPrecoId, empresaId }: KitVorlan): Promise<KitLido> {
    const pedidoTempId = this.pedidoUtil.pedidoTemp()?.id ?? 0;
    const [doKit, brindes, fixos, inserido, salvas] = await Promise.all([
      this.condKitProdRepository.findAllByOrderingBy(['id'], { cod_cond, tabelaPrecoId }),
      this.condKitBrindeRepository.findAllByOrderingBy(['id'], { cod_cond }),
      this.condKitProdFixoRepository.findAllBy({ cod_cond }),
      this.kitPedidoTempRepository.findOneBy({ pedidoTempId, cod_cond, empresaId }),
      this.itemRepository.findAllBy({ pedidoTempId, cod_cond }),
    ]);
    const ids = [...doKit, ...brindes].map(({ produtoId }) => produtoId);
    const [listados, ipis, precos, dosSubpedidos] = await Promise.all([
      this.produtos(ids, empresaId),
      this.produtoRepository.findAllDistinctSelectingBy(['id', 'ipi'], { id: paramIn(ids) }),
      this.precoRepository.findAllBy({ tabelaPrecoId, empresaId, produtoId: paramIn(ids) }),
      this.linhasDoDestino.noEstoque(pedidoTempId),
    ]);
    const outras = [
      ...this.pedidoUtil.produtosInseridosPedido(),
      ...dosSubpedidos.filter(({ destino, id }) => destino !== 'kit' || !salvas.some((salva) => salva.id === id)),
    ].filter((linha) => linha.empresaId === empresaId);
    const noResto = (produtoId: number) =>
      soma(outras, (linha) => (linha.produtoId === produtoId ? linha.quantidadeComprada : 0));
    const eFixo = (produtoId: number) => fixos.some((fixo) => fixo.produtoId === produtoId);
    const itens = doKit.map(async ({ produtoId, preco, quantidadeFechada, quantidadeMaxima }) => {
      const produto = listados.get(produtoId);
      if (!produto) return [];
      const daTabela = precos.find((linha) => linha.produtoId === produtoId);
      const comFaixas = daTabela && usaFaixasDaLinha(daTabela, true);
      const salva = inserido && salvas.find((linha) => linha.produtoId === produtoId);
      const ipi = ipis.find(({ id }) => id === produtoId)?.ipi ?? 0;
      const fixo = eFixo(produtoId);
      return {
        ...produto,
        estoque: produto.estoque - noResto(produtoId),
        preco,
        quantidadeFechada,
        quantidadeMaxima,
        faixas: comFaixas ? faixasDaLinha({ ...daTabela, precoProduto: preco }) : [],
        impostos: await this.sbtVorlanUtil.impostos(this.clienteId, { id: produtoId, ipi }, empresaId),
        fixo,
        caixas: inserido ? (salva?.quantidadeComprada ?? 0) / (quantidadeFechada || 1) : Number(fixo),
      };
    });
    return {
      itens: (await Promise.all(itens)).flat(),
      brindes: brindes.flatMap(({ produtoId, quantBrinde }) => {
        const produto = listados.get(produtoId);
        return produto ? { ...produto, quantBrinde: quantBrinde || 1 } : [];
      }),
      incompleto: fixos.some(({ produtoId }) => !listados.has(produtoId)),
      codigoPrazo: inserido?.codigoPrazo,
    };
  }

  private get clienteId(): number {
    return this.pedidoUtil.pedidoTemp()?.clienteId ?? 0;
  }

  private async produtos(ids: readonly number[], empresaId: number): Promise<Map<number, ProdutoListado>> {
    const pedido = this.pedidoUtil.pedidoTemp();
    const produtos = await this.produtoRepository.findByIds(ids, pedido, undefined, String(empresaId));
    return new Map(
      produtos.map((produto) => [produto.id, { ...produto, produtoId: produto.id, estoque: produto.estoque ?? 0 }]),
    );
  }
}
