/*
 * Reads the products suggested for an order in one of three segments. `le` is the way in: it picks
 * the reader of the segment from `fontes`, runs it beside the permission lookup and drops what is
 * not permitted. The readers choose their table by whether it exists in the account's database,
 * not by whether it has rows. Nothing is kept between calls, so a caller that wants to reuse a
 * result must hold it.
 */
import { inject, Service } from '@angular/core';
import { IntegracaoDaConta } from '../../../contrato/integracao-da-conta';
import type { PedidoTempModel } from '../../../model/pedido.model';
import {
  CheckFocoRepository,
  CheckReposicaoGarantida2Repository,
  CheckReposicaoGarantidaRepository,
  CheckVendaGarantidaRepository,
  GanheMaisRepository,
  type ProdutoSugerido,
  ReposicaoGarantidaRepository,
  VendaGarantidaRepository,
} from '../../../repositories/repositorios-de-sugestoes';
import { ClienteUtil } from '../../../util/cliente.util';

/**
 * `Segmento` is derived from this list, so a new entry does not compile until `fontes` has a
 * reader for it.
 */
export const SEGMENTOS = ['reposicao-garantida', 'venda-garantida', 'ganhe-mais'] as const;
export type Segmento = (typeof SEGMENTOS)[number];

export interface Sugestoes {
  produtos: readonly ProdutoSugerido[];
  /** What the rows call their price by. */
  checkMostraCampo: string;
}

/** What the account suggests for an order. Newer tables come before the older ones. */
@Service()
export class FontesDoCheck {
  private readonly checkReposicaoGarantida2Repository = inject(CheckReposicaoGarantida2Repository);
  private readonly checkReposicaoGarantidaRepository = inject(CheckReposicaoGarantidaRepository);
  private readonly reposicaoGarantidaRepository = inject(ReposicaoGarantidaRepository);
  private readonly checkVendaGarantidaRepository = inject(CheckVendaGarantidaRepository);
  private readonly vendaGarantidaRepository = inject(VendaGarantidaRepository);
  private readonly checkFocoRepository = inject(CheckFocoRepository);
  private readonly ganheMaisRepository = inject(GanheMaisRepository);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly clienteUtil = inject(ClienteUtil);

  /**
   * The arrow functions keep `this` on the service; a bare method called through the record would
   * get the record as its `this`.
   */
  private readonly fontes: Record<Segmento, (pedido: PedidoTempModel) => Promise<Sugestoes>> = {
    'reposicao-garantida': (pedido) => this.buscarReposicaoGarantida(pedido),
    'venda-garantida': (pedido) => this.buscarVendaGarantida(pedido),
    'ganhe-mais': (pedido) => this.buscarGanheMais(pedido),
  };

  /** Without what the client may not buy. */
  async le(segmento: Segmento, pedido: PedidoTempModel): Promise<Sugestoes> {
    const { clienteId, vendedorId } = pedido;
    // Neither read needs the other, so they run together; if one fails, `le` fails.
    const [sugestoes, permitidos] = await Promise.all([
      this.fontes[segmento](pedido),
      this.clienteUtil.buscaPermissaoVendaClienteSAP(clienteId, vendedorId),
    ]);
    // No set at all means no restriction, and everything stays. With the set {2}, suggestions 3,
    // 2, 1 shrink to 2; an empty set leaves none.
    const produtos = sugestoes.produtos.filter(({ id }) => permitidos?.has(id) ?? true);
    return { ...sugestoes, produtos };
  }

  private async buscarReposicaoGarantida({ clienteId }: PedidoTempModel): Promise<Sugestoes> {
    const checkMostraCampo = 'Reposicao Garantida';
    const nova = this.checkReposicaoGarantida2Repository;
    // An empty newer table still wins over the older ones, and the client then has no suggestions
    // here.
    if (await nova.tableExists()) {
      // Not every account has this column, so the query is told whether it can use it.
      const porOrdem = await nova.columnExists('qtdOrdem');
      const produtos = await nova.findAllWithWhereCheckReposicaoGarantida2(clienteId, porOrdem);
      return { produtos, checkMostraCampo };
    }
    const antiga = this.checkReposicaoGarantidaRepository;
    if (await antiga.tableExists()) {
      return { produtos: await antiga.findCheckReposicaoGarantida(clienteId), checkMostraCampo };
    }
    return { produtos: await this.reposicaoGarantidaRepository.findAllWithClienteId(clienteId), checkMostraCampo: '' };
  }

  /**
   * Here the fallback comes first: without the newer table, `maisVendidosPorEmpresa` decides
   * whether the older one is asked by client and company or by client alone.
   */
  private async buscarVendaGarantida({ clienteId, empresaId }: PedidoTempModel): Promise<Sugestoes> {
    const nova = this.checkVendaGarantidaRepository;
    if (!(await nova.tableExists())) {
      const antiga = this.vendaGarantidaRepository;
      const produtos = await (this.integracaoDaConta.atual.maisVendidosPorEmpresa
        ? antiga.findAllVendaGarantida(clienteId, empresaId)
        : antiga.findAllNotInClientId(clienteId));
      return { produtos, checkMostraCampo: '' };
    }
    const orderByQuantidade = await nova.columnExists('quantidade');
    const produtos = await nova.findAllCheckVendaGarantida(clienteId, empresaId, orderByQuantidade);
    return { produtos, checkMostraCampo: 'Venda Garantida' };
  }

  /**
   * The client plays no part in this choice; only the permission filter in `le` takes him into
   * account.
   */
  private async buscarGanheMais({ empresaId }: PedidoTempModel): Promise<Sugestoes> {
    const produtos = (await this.checkFocoRepository.tableExists())
      ? await this.checkFocoRepository.findAllCheckFoco(empresaId)
      : await this.ganheMaisRepository.findAllMultiEmpresaSemFiltro();
    return { produtos, checkMostraCampo: '' };
  }
}
