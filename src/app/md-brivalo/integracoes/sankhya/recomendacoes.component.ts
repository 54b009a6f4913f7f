/*
 * Lists the reasons for which products are recommended to the client of an order, and records
 * which of them the seller has opened. A resource reads the client's recommendations, keeps the
 * arguments that have one for the order's seller, and joins each with its products, priced for
 * this order. Opening an argument for the first time writes a view event for each of its products.
 * What is open is kept in this component, but what has been seen is kept in the page, so it
 * outlives the component.
 */
import { Component, inject, resource, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { chevronDownOutline, chevronUpOutline } from 'ionicons/icons';
import { EsqueletoComponent } from '../../../public/lista/esqueleto.component';
import { FalhaComponent } from '../../../public/lista/falha.component';
import { TocavelDirective } from '../../../public/lista/tocavel.directive';
import { paramIn } from '../../../public/providers/banco/condicao';
import { agrupaPor } from '../../../public/util/agrupa-por';
import { alterna } from '../../../public/util/alterna';
import { ContaPipe } from '../../../public/util/conta.pipe';
import { ProdutoListagemComponent } from '../../components/produto-listagem/produto-listagem.component';
import type { NcRecomendacaoModel } from './negociacao.model';
import type { ProdutoListagemDto } from '../../model/produto-listagem.dto';
import { CheckPedidoBase } from '../../pages/pedido/base/check-pedido.base';
import { ProdutoRepository } from '../../repositories/produto.repository';
import { NcEventoUtil } from './nc-evento.util';
import { PrecosDaLista } from '../../precos/precos-da-lista';
import type { CheckSankhyaPage } from './check-sankhya.page';
import { getCorArgumento } from './cores-dos-argumentos';
import { NcArgumentosRepository, NcRecomendacaoRepository } from './repositories/repositorios-simples';

addIcons({ chevronDownOutline, chevronUpOutline });

/** Why some products are recommended to the client. */
interface Argumento {
  id: number;
  descricao: string;
  cor: string;
  recomendacao: NcRecomendacaoModel;
  produtos: readonly ProdutoListagemDto[];
}

/** What the distributor recommends to the client, and for which reasons. */
@Component({
  selector: 'app-recomendacoes',
  templateUrl: './recomendacoes.component.html',
  styleUrl: './recomendacoes.component.css',
  imports: [ContaPipe, EsqueletoComponent, FalhaComponent, IonIcon, ProdutoListagemComponent, TocavelDirective],
})
export class RecomendacoesComponent {
  /**
   * The page provides itself under its base class. The cast adds recomendacaoVista, and as
   * CheckSankhyaPage is imported only as a type, the page isn't loaded from here at run time.
   */
  protected readonly p = inject(CheckPedidoBase) as CheckSankhyaPage;
  private readonly ncRecomendacaoRepository = inject(NcRecomendacaoRepository);
  private readonly ncArgumentosRepository = inject(NcArgumentosRepository);
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly precosDaLista = inject(PrecosDaLista);
  private readonly ncEventosUtil = inject(NcEventoUtil);

  protected readonly argumentos = resource({
    // As a text: a change of lines makes another order, but no other recommendations.
    params: () => {
      // With no order the text still isn't undefined, so the loader does run; it then answers with
      // an empty list.
      const { clienteId, vendedorId } = this.p.pedidoTemp() ?? {};
      return `${clienteId},${vendedorId},${this.p.pedidoUtil.empresasIds()}`;
    },
    loader: () => this.buscarNcRecomendacao(),
  });
  /** Ids of the arguments whose products are open. */
  protected readonly abertos = signal<ReadonlySet<number>>(new Set());

  /** The client's, as far as one of them is meant for the seller of the order. */
  private async buscarNcRecomendacao(): Promise<Argumento[]> {
    // Read again here, since the params carry only a text and not the order itself.
    const pedido = this.p.pedidoTemp();
    if (!pedido) return [];
    // The order by id decides which recommendation comes first in its group below, and so which
    // one the view events are tied to.
    const recomendacoes = await this.ncRecomendacaoRepository.findAllByOrderingBy(['id'], {
      clienteId: pedido.clienteId,
    });
    // The seller only decides which arguments appear. Their products come from all of the client's
    // recommendations: if argument 5 names product 1 for seller 3 and product 2 for seller 4,
    // seller 3 sees both under it, while an argument meant for seller 4 alone stays hidden from
    // him.
    const doVendedor = recomendacoes.filter(({ vendedorId }) => vendedorId === pedido.vendedorId);
    const primeiras = agrupaPor(doVendedor, ({ argumentoId }) => argumentoId).map(([primeira]) => primeira);
    // Neither read needs the other's result, so they run side by side. A product that several
    // arguments recommend is read once, hence the Set.
    const [argumentos, produtos] = await Promise.all([
      this.ncArgumentosRepository.findAllBy({ id: paramIn(primeiras.map(({ argumentoId }) => argumentoId)) }),
      this.leProdutos([...new Set(recomendacoes.map(({ produtoId }) => produtoId))]),
    ]);
    return argumentos.map(({ id, descricao }) => {
      const recomendados = new Set(recomendacoes.flatMap((r) => (r.argumentoId === id ? r.produtoId : [])));
      // The find can't miss, because the arguments were read by the very ids that primeiras holds.
      // An id without a product in the answer is simply absent from the list.
      return {
        id,
        descricao,
        cor: getCorArgumento({ id }),
        recomendacao: primeiras.find(({ argumentoId }) => argumentoId === id)!,
        produtos: produtos.filter((produto) => recomendados.has(produto.id)),
      };
    });
  }

  private async leProdutos(ids: readonly number[]): Promise<ProdutoListagemDto[]> {
    const pedido = this.p.pedidoTemp()!;
    // The prices are settled from the order first, as the product query takes them along; completa
    // then works on the products that were found.
    const precos = this.precosDaLista.quais(pedido);
    const empresasIds = this.p.pedidoUtil.empresasIds();
    return this.precosDaLista.completa(
      await this.produtoRepository.findByIdsNoPedido(ids, empresasIds, pedido, precos),
      pedido,
    );
  }

  /** The item remembers what led to it. */
  protected recomendado(produto: ProdutoListagemDto, { id: argumentoId }: Argumento) {
    // A copy, since one product object may stand in the lists of several arguments and each list
    // needs its own argumentoId.
    return { ...produto, argumentoId };
  }

  protected toggleRecomendacaoVisivel(argumento: Argumento): void {
    const { id } = argumento;
    this.abertos.update((abertos) => alterna(abertos, id));
    // Only the first opening counts. The id goes into the set before anything is saved, so closing
    // and opening again while the events are still being written adds no second set of them.
    if (this.p.recomendacaoVista.has(id)) return;
    this.p.recomendacaoVista.add(id);
    void this.registraVista(argumento);
  }

  private async registraVista({ recomendacao, produtos }: Argumento): Promise<void> {
    const pedido = this.p.pedidoTemp()!;
    // One event after the other, and a single save once all of them are inserted.
    for (const produto of produtos) {
      await this.ncEventosUtil.insertEvent(pedido, recomendacao, 'view', 'view-recs', produto);
    }
    await this.ncEventosUtil.saveEvents();
  }
}
