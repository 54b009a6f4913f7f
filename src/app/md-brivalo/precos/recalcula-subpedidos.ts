/*
 * Works out what has to be stored when the client of an order changes: kits and open baskets that
 * the new client may have get their ST calculated anew, the others are deleted. `recalcula` reads
 * both kinds, passes each row to `kit` or `cesta`, and merges their answers. The SQL is returned
 * in `gravacoes` for the caller to run, and what was lost is named with its reason in
 * `semDireito`.
 */
import { inject, Service } from '@angular/core';
import type { Trecho } from '../../public/providers/banco/trecho';
import { soma } from '../../public/util/soma';
import { IntegracaoDaConta } from '../contrato/integracao-da-conta';
import type { LinhaDe } from '../model/linha';
import { EnumStatusPedido, type PedidoComPartes, type PedidoTempModel } from '../model/pedido.model';
import { ItemPedidoTempOlRepository } from '../repositories/item-pedido-temp-ol.repository';
import { PedidoTempOlRepository } from '../repositories/pedido-temp-ol.repository';
import { PrazoRepository } from '../repositories/prazo.repository';
import { ProdutoRepository } from '../repositories/produto.repository';
import {
  CondKitRepository,
  ItemKitPedidoTempRepository,
  KitPedidoTempRepository,
} from '../repositories/repositorios-simples';
import { SubpedidosRepository } from '../repositories/subpedidos.repository';
import { InsercaoDaConta } from './insercao-da-conta';
import type { VendaDoPedido } from './dados-da-negociacao';
import type { DireitosDoCliente, SemDireito } from './direitos-do-cliente';
import { LeVenda } from './le-venda';
import { stNaCesta } from './na-cesta-ol';
import type { LinhasRecalculadas } from './reprecifica-linhas';
import { SbtVorlanUtil } from './sbt-vorlan.util';

/**
 * `semDireito` is set only where `gravacoes` delete the kit or basket; otherwise they update it.
 */
interface Recalculado {
  gravacoes: readonly Trecho[];
  semDireito?: SemDireito;
}

/** Kits and baskets of an order that gets another client. Their prices are the same for all; taxes and rights are his. */
@Service()
export class RecalculaSubpedidos {
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly insercaoDaConta = inject(InsercaoDaConta);
  private readonly leVenda = inject(LeVenda);
  private readonly sbtVorlanUtil = inject(SbtVorlanUtil);
  private readonly kitRepository = inject(KitPedidoTempRepository);
  private readonly itemKitRepository = inject(ItemKitPedidoTempRepository);
  private readonly condKitRepository = inject(CondKitRepository);
  private readonly subpedidosRepository = inject(SubpedidosRepository);
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly prazoRepository = inject(PrazoRepository);
  private readonly cestaRepository = inject(PedidoTempOlRepository);
  private readonly itemOlRepository = inject(ItemPedidoTempOlRepository);

  async recalcula({ pedido, partes }: PedidoComPartes, direitos: DireitosDoCliente): Promise<LinhasRecalculadas> {
    const { id: pedidoTempId } = pedido;
    const { kitsPorCondicao } = this.integracaoDaConta.atual;
    const kits = kitsPorCondicao ? await this.kitRepository.findAllBySeExiste({ pedidoTempId }) : [];
    // Baskets in another status are not read, so their lines and taxes stay as they are.
    const cestas = await this.cestaRepository.findAllBySeExiste({
      pedidoTempId,
      statusPedido: EnumStatusPedido.ABERTO,
    });
    // Read once for all baskets, and not at all without one. The `venda!` below relies on this: it
    // is reached only when `cestas` has a row.
    const venda = cestas.length ? await this.leVenda.le(pedido, partes) : undefined;
    const recalculados = await Promise.all([
      ...kits.map((kit) => this.kit(kit, pedido, direitos)),
      ...cestas.map((cesta) => this.cesta(cesta, venda!, direitos)),
    ]);
    return {
      gravacoes: recalculados.flatMap(({ gravacoes }) => gravacoes),
      semDireito: recalculados.flatMap(({ semDireito }) => semDireito ?? []),
    };
  }

  /**
   * Taxes and terms are looked up with the client of `pedido`, so that order must already carry
   * the new one.
   */
  private async kit(
    { id, cod_cond, empresaId, tabelaPrecoId, codigoPrazo, prazoDescricaoStr }: LinhaDe<'KIT_PEDIDO_TEMP'>,
    { id: pedidoTempId, clienteId }: PedidoTempModel,
    direitos: DireitosDoCliente,
  ): Promise<Recalculado> {
    const prazos = await this.prazoRepository.findAllWithPrazoKitVorlan({ empresaId, tabelaPrecoId, clienteId });
    // A kit without a term cannot fail here. One with term 7, where the client is offered 1 and 5,
    // loses its place with the term's description as the reason.
    const semPrazo = codigoPrazo && !prazos.some((prazo) => prazo.codigoPrazo === codigoPrazo);
    // A missing company comes first: the term is named only when the company is no obstacle.
    const por = direitos.faltaEmpresa(empresaId) ?? (semPrazo ? `Prazo ${prazoDescricaoStr}` : undefined);
    if (por) {
      const kit = await this.condKitRepository.findOneBy({ cod_cond, empresaID: empresaId });
      const gravacoes = this.subpedidosRepository.sqlExcluir('KIT', [pedidoTempId], cod_cond);
      return { gravacoes, semDireito: { nome: kit?.descricao || `Kit ${cod_cond}`, por } };
    }
    const salvas = await this.itemKitRepository.findAllBy({ pedidoTempId, cod_cond });
    const itens = await Promise.all(
      salvas.map(async (item) => {
        const [produto] = await this.produtoRepository.findOneWithFabricante(item.produtoId);
        // An item whose product is not found keeps its stored ST, and still counts in the total
        // below.
        if (!produto) return item;
        const { valor: precoBase, valorLiquidoItem: precoVenda, percDescontoAplicado: desconto } = item;
        const impostos = await this.sbtVorlanUtil.impostos(clienteId, produto, empresaId);
        // The price stays as sold. The discount already applied is passed as its own maximum too,
        // so the client's current limits play no part in the tax.
        const { st } = impostos({ precoBase, precoVenda, descontoInserido: desconto, descontoMaximo: desconto });
        return { ...item, valorSt: st };
      }),
    );
    // Needs the new ST, hence `itens` and not `salvas`. Two units at 10.00 with 1.50 of ST and one
    // at 5.00 without give 23.00 + 5.00 = 28.00.
    const valorTotalBruto = soma(itens, (item) => item.quantidadeComprada * (item.valorLiquidoItem + item.valorSt), 2);
    return {
      gravacoes: [
        this.kitRepository.sqlUpdate({ id, valorTotalBruto }),
        ...itens.map((item) => this.itemKitRepository.sqlUpdate({ id: item.id, valorSt: item.valorSt })),
      ],
    };
  }

  /** A logistics operator delivers it; its products are taxed like those of the order. */
  private async cesta(
    { id: pedidoTempOlId, empresaId, fabricanteNome }: LinhaDe<'pedido_temp_ol'>,
    vendaDoPedido: VendaDoPedido,
    direitos: DireitosDoCliente,
  ): Promise<Recalculado> {
    // Read before the right is checked, since both outcomes need the lines: one to delete them by
    // id, the other to tax them.
    const itens = await this.itemOlRepository.findAllBy({ pedidoTempOlId });
    const por = direitos.faltaEmpresa(empresaId);
    if (por) {
      const linhas = itens.map(({ id }) => this.itemOlRepository.sqlExcluir(id));
      const gravacoes = [...linhas, this.cestaRepository.sqlExcluir(pedidoTempOlId)];
      return { gravacoes, semDireito: { nome: `Cesta OL de ${fabricanteNome}`, por } };
    }
    const { passos } = await this.insercaoDaConta.insercao();
    const gravacoes = await Promise.all(
      itens.map(async (item) => {
        const produto = { id: item.produtoId, nome: '' };
        const dados = await passos.carregarProduto(produto, 'venda', { comInformacoes: false, vendaDoPedido });
        // No statement for this line: it keeps its old ST and its `exportado`, and `flat` below
        // drops the empty list.
        if (!dados) return [];
        const valorSt = await stNaCesta(passos.regras, dados, empresaId, item);
        // A file that was written is the former client's.
        return this.itemOlRepository.sqlUpdate({ id: item.id, valorSt, exportado: null });
      }),
    );
    return { gravacoes: gravacoes.flat() };
  }
}
