/*
 * Loads two lists for the first company part of the open order, the mix products and the promotion
 * requirements, and groups the latter by promotion. The load follows that part: when it changes,
 * both lists are read again. A tap on a requirement runs a separate query and names the obligatory
 * products still lacking in an alert.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { html } from '../../../public/lib/zumel/html';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { FalhaComponent } from '../../../public/lista/falha.component';
import { agrupaPor } from '../../../public/util/agrupa-por';
import { ContaPipe } from '../../../public/util/conta.pipe';
import { IntegracaoDaConta } from '../../contrato/integracao-da-conta';
import { ProdutoMixRepository } from '../../repositories/produto-mix.repository';
import {
  type PromocaoRequisito,
  PromocaoRequisitosRepository,
} from '../../repositories/promocao-requisitos.repository';
import { PedidoUtil } from '../../util/pedido.util';

/** What the open order still lacks to earn its promotions: products of a supplier's mix, and their other requirements. */
@Component({
  selector: 'app-produto-mix',
  templateUrl: './produto-mix.component.html',
  styleUrl: './produto-mix.component.css',
  imports: [CabecalhoComponent, ContaPipe, FalhaComponent, IonButton, IonContent],
})
export class ProdutoMixComponent {
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly produtoMixRepository = inject(ProdutoMixRepository);
  private readonly requisitosRepository = inject(PromocaoRequisitosRepository);
  private readonly messageService = inject(MessageService);

  /**
   * Undefined while the order has no parts.
   */
  private readonly parte = computed(() => this.pedidoUtil.pedidosTempMultiempresa().at(0));
  protected readonly carga = resource({
    // With undefined params a resource stays idle, so the loader can destructure the part without
    // a check.
    params: () => this.parte(),
    loader: async ({ params: { id, pedidoTempId } }) => {
      const integracao = this.integracaoDaConta.atual;
      // The two queries take different keys: the mix wants the id of the whole order, the
      // requirements that of the part. They run together, and if either fails the whole resource
      // goes into error.
      const [listaProdutoMix, requisitos] = await Promise.all([
        this.produtoMixRepository.findAllStausPedidoComProdutoMix(pedidoTempId, integracao),
        this.requisitosRepository.findAllPromocaoRequisitosByPedidoTempId(id, integracao),
      ]);
      return { listaProdutoMix, listaPromocaoRequisitos: agrupaPor(requisitos, ({ promocaoId }) => promocaoId) };
    },
  });

  protected readonly touchOpenListProducts = toque('carregar os produtos!', async (requisito: PromocaoRequisito) => {
    const pedidoTempId = this.parte()?.pedidoTempId ?? 0;
    const { promocaoId, empresaId } = requisito;
    const faltam = await this.produtoMixRepository.findAllProdutoObrigatorioNaPromocao(
      promocaoId,
      empresaId,
      pedidoTempId,
    );
    // Each name brings its own line break in front, so A and B become a break, A, a break, B. With
    // the break after the heading, an empty line sets the names apart.
    const nomes = faltam.reduce((texto, { nome }) => html`${texto}<br />${nome}`, html``);
    const texto = faltam.length
      ? html`<b>Ainda não estão no pedido:</b><br />${nomes}`
      : html`Todos os produtos obrigatórios da promoção já estão no pedido.`;
    await this.messageService.alertaComOk('resumoPedido', texto);
  });
}
