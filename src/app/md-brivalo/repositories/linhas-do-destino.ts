import { inject, Service } from '@angular/core';
import { linhaVazia } from '../../esquema/tabela';
import { VENDAS_MANTIDAS } from '../../esquema/vendas-aparelho';
import { paramIn } from '../../public/providers/banco/condicao';
import { sql, type Trecho, valor } from '../../public/providers/banco/trecho';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { soma } from '../../public/util/soma';
import type { LinhaDe } from '../model/linha';
import type { ItemPedidoTempModel, PedidoTempModel } from '../model/pedido.model';
import type { GenericRepository } from './generic.repository';
import { GravaSuperOferta } from './grava-super-oferta';
import { ItemPedidoBonificacaoTempRepository } from './item-pedido-bonificacao-temp.repository';
import { ItemPedidoSuperOfertaTempRepository } from './item-pedido-super-oferta-temp.repository';
import { ItemPedidoTempRepository } from './item-pedido-temp.repository';
import { ItemTrocaPedidoTempRepository } from './item-troca-pedido-temp.repository';
import type { ItemDaLista } from './repositorio-itens';

/** Sub-orders whose lines are negotiated like those of the order. */
const SUBPEDIDOS_NEGOCIADOS = ['bonificacao', 'troca', 'superOferta'] as const;

/** Where a negotiated item goes: the order, or a sub-order that hangs on it. */
export type Destino = 'venda' | (typeof SUBPEDIDOS_NEGOCIADOS)[number];

/** A line of any destination. Only an exchange has a reason, only the request for a better price the other two. */
export type LinhaDoDestino = Partial<
  ItemPedidoTempModel &
    Pick<LinhaDe<'item_troca_pedido_temp'>, 'codigoMotivoTroca'> &
    Pick<LinhaDe<'item_pedido_negociacao_temp'>, 'observacaoNegItem' | 'quantidadeNoPedido'>
>;

/** A line that takes from the stock of the order's products. */
export type LinhaNoEstoque = Pick<ItemPedidoTempModel, 'id' | 'produtoId' | 'empresaId' | 'quantidadeComprada'> & {
  destino: Destino | 'kit' | 'brinde';
  /** Of the kit that sells or gives it. */
  cod_cond?: string | null;
};

/** A line as its table has it. */
export interface LinhaGuardada {
  destino: Destino;
  linha: ItemPedidoTempModel;
}

/** The stored lines of each destination. */
@Service()
export class LinhasDoDestino {
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly gravaSuperOferta = inject(GravaSuperOferta);
  private readonly repositorios = {
    venda: inject(ItemPedidoTempRepository),
    bonificacao: inject(ItemPedidoBonificacaoTempRepository),
    troca: inject(ItemTrocaPedidoTempRepository),
    superOferta: inject(ItemPedidoSuperOfertaTempRepository),
  };

  /** As the lists show them. */
  findAll(destino: Destino, pedidoTempId: number): Promise<ItemDaLista[]> {
    return this.repositorios[destino].findAllItemPedidoTemp(pedidoTempId);
  }

  /** All lines of an order and of its sub-orders. */
  async doPedido(pedidoTempId: number): Promise<LinhaGuardada[]> {
    const destinos = Object.keys(this.repositorios) as Destino[];
    const linhas = await Promise.all(destinos.map((destino) => this.repositorios[destino].findAllBy({ pedidoTempId })));
    return destinos.flatMap((destino, i) => linhas[i].map((linha) => ({ destino, linha })));
  }

  /** To be written with what else changes in the order: columns of its lines, and those that go. */
  sqlMuda(
    pedidoTempId: number,
    mudadas: readonly { destino: Destino; linha: Partial<ItemPedidoTempModel> & { id: number } }[],
    saem: readonly LinhaGuardada[] = [],
  ): Trecho[] {
    const emSuperOferta = [...mudadas, ...saem].some(({ destino }) => destino === 'superOferta');
    const updates = mudadas.map(({ destino, linha }) =>
      (this.repositorios[destino] as GenericRepository<'item_pedido_temp'>).sqlUpdate(linha),
    );
    return [
      ...updates.filter(({ sql }) => sql),
      ...saem.map(({ destino, linha }) => this.repositorios[destino].sqlExcluir(linha.id)),
      ...(emSuperOferta ? this.gravaSuperOferta.sqlSegueAsLinhas(pedidoTempId) : []),
    ];
  }

  muda(...mudanca: Parameters<LinhasDoDestino['sqlMuda']>): Promise<void> {
    return this.banco.executeBatch(this.sqlMuda(...mudanca));
  }

  /** A sub-order has one line for a product. */
  findOne(destino: Destino, pedidoTempId: number, produtoId: number): Promise<ItemPedidoTempModel | undefined> {
    return this.repositorios[destino].findOneBy({ pedidoTempId, produtoId });
  }

  /** What takes from the same stock as the quantities that the order's own lines sell. */
  async noEstoque(pedidoTempId: number): Promise<LinhaNoEstoque[]> {
    const negociadas = SUBPEDIDOS_NEGOCIADOS.map(async (destino) => {
      const linhas: readonly ItemPedidoTempModel[] = await this.repositorios[destino].findAllBy({ pedidoTempId });
      return linhas.map((linha) => ({ ...linha, destino }));
    });
    return (await Promise.all([...negociadas, this.dosKitsEBrindes(pedidoTempId)])).flat();
  }

  /** How many units of a product the whole order takes; of one company if it is named. */
  async noPedido(pedidoTempId: number, empresaId?: number): Promise<(produtoId: number) => number> {
    const [vendidas, outras] = await Promise.all([
      this.repositorios.venda.findAllBy({ pedidoTempId }),
      this.noEstoque(pedidoTempId),
    ]);
    const linhas = [...vendidas, ...outras].filter((linha) => empresaId === undefined || linha.empresaId === empresaId);
    return (produtoId) =>
      soma(linhas, (linha) => (linha.produtoId === produtoId ? (linha.quantidadeComprada ?? 0) : 0));
  }

  /** The kits, and what a budget or a combo gives. */
  private dosKitsEBrindes(pedidoTempId: number): Promise<LinhaNoEstoque[]> {
    const pedido = valor(pedidoTempId);
    return this.banco.findGeneric(
      sql`SELECT 'kit' AS destino, item.id, item.produtoId, kit.empresaId, item.quantidadeComprada, kit.cod_cond
            FROM ITEM_KIT_PEDIDO_TEMP item
            JOIN KIT_PEDIDO_TEMP kit ON kit.pedidoTempId = item.pedidoTempId AND kit.cod_cond = item.cod_cond
           WHERE item.pedidoTempId = ${pedido}
          UNION ALL
          SELECT 'brinde', item.id, item.produtoId, kit.empresaId, item.quantidadeBrinde, kit.cod_cond
            FROM brinde_item_kit_pedido_temp item
            JOIN KIT_PEDIDO_TEMP kit ON kit.pedidoTempId = item.pedidoTempId AND kit.cod_cond = item.cod_cond
           WHERE item.pedidoTempId = ${pedido}
          UNION ALL
          SELECT 'brinde', id, produtoId, empresaId, quantidadeBonificada, NULL
            FROM item_pedido_temp WHERE quantidadeBonificada > 0 AND pedidoTempId = ${pedido}
          UNION ALL
          SELECT 'brinde', item.id, item.produtoId,
                 (SELECT empresaId FROM pedido_temp_multiempresa
                   WHERE pedidoTempId = item.pedidoTempId ORDER BY quantidadeItens = 0, id LIMIT 1), item.quantidadeComprada, NULL
            FROM ITENS_COMBO_PEDIDO_TEMP item
           WHERE item.pedidoTempId = ${pedido}`,
    );
  }

  /** Those of all sub-orders that belong to a company part. */
  async daParte(pedidoTempMultiempresaId: number): Promise<ItemPedidoTempModel[]> {
    const linhas = await Promise.all(
      SUBPEDIDOS_NEGOCIADOS.map((destino) => this.repositorios[destino].findAllBy({ pedidoTempMultiempresaId })),
    );
    return linhas.flat();
  }

  /** All or none. One without an id is new. `saem`: lines of the sale that give way to them. */
  async grava(
    destino: Destino,
    linhas: readonly LinhaDoDestino[],
    pedido: PedidoTempModel,
    saem: readonly number[] = [],
  ): Promise<void> {
    const repositorio = this.repositorios[destino] as GenericRepository<'item_pedido_temp'>;
    const gravacoes = [
      ...linhas.map(({ id, ...colunas }) =>
        id
          ? repositorio.sqlUpdate({ ...colunas, id })
          : repositorio.sqlInsert({ ...linhaVazia(VENDAS_MANTIDAS.item_pedido_temp), ...colunas }),
      ),
      ...saem.map(
        (id) => sql`DELETE FROM item_pedido_temp WHERE pedidoTempId = ${valor(pedido.id)} AND id = ${valor(id)}`,
      ),
    ];
    if (destino === 'superOferta') await this.gravaSuperOferta.linhas(gravacoes, pedido);
    else await this.banco.executeBatch(gravacoes);
  }

  async excluir(destino: Destino, pedidoTempId: number, linhas: readonly number[]): Promise<void> {
    if (destino === 'superOferta') await this.gravaSuperOferta.excluir(pedidoTempId, linhas);
    else await this.repositorios[destino].deleteBy({ pedidoTempId, id: paramIn(linhas) });
  }
}
