/*
 * Lists, saves and removes the kits of the open order, which are stored apart from its ordinary
 * lines in tables for header, items and gifts. The code `cod_cond` ties these rows together within
 * an order. Each change runs through `mudaLinhas` of `PedidoUtil`, and the header of the order is
 * brought up to date after it. The questions to the seller all end in the same private method,
 * which deletes only after a yes.
 */
import { inject, Service, signal } from '@angular/core';
import { FalhaExplicada } from '../../public/lib/zumel/falha-explicada';
import { html, type TextoHtml } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import { paramIn } from '../../public/providers/banco/condicao';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import type { LinhaDe } from '../model/linha';
import type { PedidoTempModel } from '../model/pedido.model';
import {
  BrindeItemKitPedidoTempRepository,
  CondKitRepository,
  ItemKitPedidoTempRepository,
  KitPedidoTempRepository,
} from '../repositories/repositorios-simples';
import { SubpedidosRepository } from '../repositories/subpedidos.repository';
import type { Kit } from './kit-kaldor.util';
import { PedidoUtil } from './pedido.util';

/**
 * Left out of what a caller hands over: `salvaKit` puts the order and the code into each row
 * itself, so that no row can end up under another kit.
 */
type DoKit = 'id' | 'pedidoTempId' | 'cod_cond';

/** A kit with conditions of its own. An order holds it once, whichever company sells it. */
export interface KitVorlan extends Kit {
  /**
   * What the order's tables know the kit by, not the numeric `id`.
   */
  cod_cond: string;
  tabelaPrecoId: number;
  /** The smallest kit that is paid at once, and the smallest instalment. */
  minValor: number;
  parcelaMinima: number;
  /** In the order, with ST. */
  valorTotalBruto: number;
  /** No longer sold: it can only be taken out of the order. */
  acabou?: boolean;
}

/** What of a kit goes into the order. */
export interface KitNegociado {
  /**
   * Without one, `salvaKit` stores the term 0 and an empty description.
   */
  prazo: { codigoPrazo: number; descricao: string } | undefined;
  valorTotalBruto: number;
  itens: readonly Omit<LinhaDe<'ITEM_KIT_PEDIDO_TEMP'>, DoKit>[];
  brindes: readonly Omit<LinhaDe<'brinde_item_kit_pedido_temp'>, DoKit>[];
}

/**
 * Thrown before anything is written, so that the order stays as it was.
 */
class KitDeOutraEmpresa extends FalhaExplicada {}

/** The kits of an order, each known by its code. */
@Service()
export class KitVorlanUtil {
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly condKitRepository = inject(CondKitRepository);
  private readonly kitPedidoTempRepository = inject(KitPedidoTempRepository);
  private readonly itemRepository = inject(ItemKitPedidoTempRepository);
  private readonly brindeRepository = inject(BrindeItemKitPedidoTempRepository);
  private readonly subpedidosRepository = inject(SubpedidosRepository);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly messageService = inject(MessageService);

  /** A tap on a kit opens nothing meanwhile. */
  readonly deletandoKit = signal(false);

  /**
   * First the kits on sale, marked where the order holds them, then those that the order holds but
   * that are not among them. The companies should cover those of the order: a kit of one left out
   * would be listed as ended.
   */
  async kitsDasEmpresas(empresasIds: readonly number[], pedidoTemp?: PedidoTempModel): Promise<KitVorlan[]> {
    const [kits, inseridos] = await Promise.all([
      this.condKitRepository.findAllByOrderingBy(['descricao', 'id'], { empresaID: paramIn(empresasIds) }),
      this.kitPedidoTempRepository.findAllBy({ pedidoTempId: pedidoTemp?.id ?? 0 }),
    ]);
    const aVenda = kits.map(({ empresaID: empresaId, ...kit }) => {
      // Two companies may sell the same code; only the one whose kit lies in the order gets the
      // mark.
      const inserido = inseridos.find((outro) => outro.cod_cond === kit.cod_cond && outro.empresaId === empresaId);
      return {
        ...kit,
        empresaId,
        estaInseridoPedido: inserido !== undefined,
        valorTotalBruto: inserido?.valorTotalBruto ?? 0,
      };
    });
    // If the order holds code A of company 1 and only company 2 still sells A, the list has both:
    // that of company 2 as not inserted, that of company 1 as ended.
    const acabaram = inseridos
      .filter(({ cod_cond, empresaId }) => !aVenda.some((k) => k.cod_cond === cod_cond && k.empresaId === empresaId))
      .map((kit) => {
        // Name and minimums come from the table of kits on sale, where this one is not found. Its
        // total and price table come from the row in the order.
        const semCondicoes = { descricao: `Kit ${kit.cod_cond}`, minValor: 0, parcelaMinima: 0 };
        return { ...kit, ...semCondicoes, estaInseridoPedido: true, acabou: true };
      });
    return [...aVenda, ...acabaram];
  }

  /** Takes the place of what the order had of the kit. */
  async salvaKit({ cod_cond, empresaId, tabelaPrecoId }: KitVorlan, kit: KitNegociado): Promise<void> {
    const pedidoTempId = this.pedidoUtil.pedidoTemp()?.id ?? 0;
    // Searched without the company, since the order may hold a code only once.
    const inserido = await this.kitPedidoTempRepository.findOneBy({ pedidoTempId, cod_cond });
    // The deletion below goes by order and code, not by company, and would take the other
    // company's kit with it.
    if (inserido && inserido.empresaId !== empresaId) {
      throw new KitDeOutraEmpresa(`O kit ${cod_cond} já está no pedido por outro estabelecimento. Exclua-o antes.`);
    }
    const doKit = { pedidoTempId, cod_cond };
    const { prazo, valorTotalBruto, itens, brindes } = kit;
    const cabecalho = {
      ...doKit,
      empresaId,
      tabelaPrecoId,
      codigoPrazo: prazo?.codigoPrazo ?? 0,
      prazoDescricaoStr: prazo?.descricao ?? '',
      valorTotalBruto,
      retornoPedidoId: null,
    };
    // The deletion has to come first in the batch: after the inserts it would remove the new rows
    // too. For a kit that the order doesn't hold yet, it finds nothing to delete.
    await this.pedidoUtil.mudaLinhas(() =>
      this.banco.executeBatch([
        ...this.subpedidosRepository.sqlExcluir('KIT', [pedidoTempId], cod_cond),
        this.kitPedidoTempRepository.sqlInsert(cabecalho),
        ...itens.map((item) => this.itemRepository.sqlInsert({ ...doKit, ...item })),
        ...brindes.map((brinde) => this.brindeRepository.sqlInsert({ ...doKit, ...brinde })),
      ]),
    );
    // Only after the rows are written, as the header has to follow the new content.
    await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
  }

  /**
   * `kitId` is the `cod_cond` here. It asks nothing, so a caller that needs a yes goes through
   * `perguntaEExclui`.
   */
  async deletarKitPedido(kitId: string, pedidoTempId: number): Promise<void> {
    this.deletandoKit.set(true);
    try {
      await this.pedidoUtil.mudaLinhas(() => this.subpedidosRepository.excluir('KIT', [pedidoTempId], kitId));
      await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
    } finally {
      // Also after a failure, or taps on kits would stay blocked.
      this.deletandoKit.set(false);
    }
  }

  /** Whether the kit is gone from the open order after the question. */
  perguntaEExclui(kit: KitVorlan): Promise<boolean> {
    const pergunta = html`Deseja excluir o <text>KIT<br /><br /><b>${kit.descricao}</b></text
      ><br /><br />do pedido?`;
    return this.excluiDepoisDe(pergunta, kit, 'Excluir');
  }

  /**
   * Gives false if the seller keeps the kit, true once it is deleted. The signal is already set
   * while the question is open, and is cleared on either answer and on failure.
   */
  private async excluiDepoisDe(pergunta: TextoHtml, { cod_cond }: KitVorlan, exclui: string, mantem?: string) {
    this.deletandoKit.set(true);
    try {
      if (!(await this.messageService.alertaComRetorno('deleteItem', pergunta, exclui, mantem))) return false;
      await this.deletarKitPedido(cod_cond, this.pedidoUtil.pedidoTemp()?.id ?? 0);
      return true;
    } finally {
      this.deletandoKit.set(false);
    }
  }

  /** After products were taken out of the order: asks for each kit that holds one of them. */
  async perguntaPelosKitsDe(produtosIds: readonly number[]): Promise<void> {
    const pedido = this.pedidoUtil.pedidoTemp();
    const daParte = this.pedidoUtil.pedidosTempMultiempresa().map(({ empresaId }) => empresaId);
    // Read once before the first question. The kits include ended ones, so the seller is asked
    // about these as well.
    const [kits, itens] = await Promise.all([
      this.kitsDasEmpresas(daParte, pedido),
      this.itemRepository.findAllBy({ pedidoTempId: pedido?.id ?? 0, produtoId: paramIn(produtosIds) }),
    ]);
    // One after the other: each question waits for the answer, and the deletion, of the one
    // before.
    for (const kit of kits) {
      // The code is enough to compare, because the order holds it once; a kit on sale with the
      // same code from another company falls out by `estaInseridoPedido`.
      const temProduto = itens.some(({ cod_cond }) => cod_cond === kit.cod_cond);
      if (!kit.estaInseridoPedido || !temProduto) continue;
      const pergunta = html`<b>${kit.descricao}</b> continua no pedido, com um produto que você excluiu dos itens.
        <br /><br />Excluir o kit também?`;
      await this.excluiDepoisDe(pergunta, kit, 'Excluir o kit', 'Manter o kit');
    }
  }
}
