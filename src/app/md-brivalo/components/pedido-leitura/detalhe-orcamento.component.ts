/*
 * Shows one quotation on the screen made for an order, by changing only where the data comes from.
 * The inherited class keeps the loading, the signals and the row heights, and calls the methods
 * overridden here for header, lines and summary. A quotation has to be passed in without a
 * `retornoPedidoId` key: with one it would be looked up as an order of the device.
 */
import { Component, inject } from '@angular/core';
import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { FichaComponent } from '../../../public/lista/ficha.component';
import { ListaComponent } from '../../../public/lista/lista.component';
import { ClienteRepository } from '../../repositories/cliente.repository';
import { OrcamentoRepository } from '../../repositories/orcamento.repository';
import type { Agrupamento } from '../../repositories/resumo-de-itens';
import { MediasComponent } from '../medias/medias.component';
import { ProdutoListagemComponent } from '../produto-listagem/produto-listagem.component';
import { ResumoDosItensComponent } from '../resumo-dos-itens/resumo-dos-itens.component';
import { DetalhePedidoComponent } from './detalhe-pedido.component';

/** A quotation of the ERP to read. */
@Component({
  selector: 'app-detalhe-orcamento',
  templateUrl: './detalhe-pedido.component.html',
  styleUrl: './detalhe-pedido.component.css',
  imports: [
    CabecalhoComponent,
    CurrencyPipe,
    DecimalPipe,
    FichaComponent,
    IonContent,
    IonIcon,
    ListaComponent,
    MediasComponent,
    ProdutoListagemComponent,
    ResumoDosItensComponent,
  ],
})
export class DetalheOrcamentoComponent extends DetalhePedidoComponent {
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly orcamentoRepository = inject(OrcamentoRepository);

  protected override readonly titulo = 'Detalhe do Orçamento #';
  protected override readonly observacao = 'Observação:';

  protected override async buscaPedido(id: number) {
    const orcamento = await this.orcamentoRepository.findOne(id);
    // An empty list, not null, because the inherited loader flattens what it gets: a quotation
    // that isn't found simply has no header.
    if (!orcamento) return [];
    const cliente = await this.clienteRepository.findOne(orcamento.clienteId);
    // The note goes in as `obsNota`, the name that the shared header type uses. If the client
    // isn't found, `cliente` stays undefined and the header is shown all the same.
    return [{ ...orcamento, obsNota: orcamento.observacao, cliente: cliente?.razaoSocial }];
  }

  protected override buscaItens(id: number) {
    return this.orcamentoRepository.findAllItens(id);
  }

  /**
   * One number is enough: without a `retornoPedidoId` key the inherited loader puts just the
   * quotation's own id in the list.
   */
  protected override buscaResumo(agrupamento: Agrupamento, [id]: readonly number[]) {
    return this.orcamentoRepository.findAllResumoItens(agrupamento, id);
  }
}
