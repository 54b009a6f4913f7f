import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, input, resource } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { html } from '../../../../public/lib/zumel/html';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { EscolhaComponent } from '../../../../public/formulario/escolha/escolha.component';
import { EnvioDePedidos } from '../../../envio/envio-de-pedidos';
import { EnumStatusPedido } from '../../../model/pedido.model';
import { totalDasLinhas } from '../../../regras/total-das-linhas';
import { unidadesDaLinha } from '../../../regras/unidades';
import type { ItemDaLista } from '../../../repositories/repositorio-itens';
import { PedidoUtil } from '../../../util/pedido.util';
import { PrazosDaSuperOferta } from '../../../util/prazos-da-super-oferta';

/** What the lines of a super offer add up to, and the payment term of its own. */
@Component({
  selector: 'fecho-da-super-oferta',
  templateUrl: './fecho-da-super-oferta.component.html',
  styleUrl: './fecho-da-super-oferta.component.css',
  imports: [CurrencyPipe, EscolhaComponent, IonButton],
})
export class FechoDaSuperOfertaComponent {
  private readonly prazosDaSuperOferta = inject(PrazosDaSuperOferta);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly envioDePedidos = inject(EnvioDePedidos);
  private readonly messageService = inject(MessageService);
  private readonly pedidoUtil = inject(PedidoUtil);

  readonly pedidoTempId = input.required<number>();
  readonly linhas = input.required<readonly ItemDaLista[]>();
  /** The order may only be read. */
  readonly travada = input(false);

  protected readonly total = computed(() =>
    totalDasLinhas(this.linhas(), (linha) => unidadesDaLinha(linha, this.flags)),
  );
  private readonly leitura = resource({
    params: () => ({ pedidoTempId: this.pedidoTempId(), linhas: this.linhas() }),
    loader: ({ params }) => this.prazosDaSuperOferta.carrega(params.pedidoTempId),
  });
  protected readonly oferta = computed(() => (this.leitura.hasValue() ? this.leitura.value() : undefined));
  /** The order has left without it. */
  protected readonly ficou = computed(
    () => this.oferta()?.enviada === false && this.pedidoUtil.pedidoTemp()?.statusPedido === EnumStatusPedido.ENVIADO,
  );
  protected readonly opcoes = computed(() =>
    (this.oferta()?.prazos ?? []).map((prazo) => ({
      valor: prazo.codigoPrazo,
      texto: `Prazo - ${prazo.descricao}`,
    })),
  );

  protected readonly touchPrazo = toque('escolher o prazo da super oferta!', async (codigoPrazo: number) => {
    const prazo = this.oferta()?.prazos.find((outro) => outro.codigoPrazo === codigoPrazo);
    if (prazo) await this.prazosDaSuperOferta.escolhe(this.pedidoTempId(), prazo);
    this.leitura.reload();
  });

  protected readonly touchExcluir = toque('excluir a super oferta!', async () => {
    const texto = html`O pedido já foi enviado, e a super oferta não. Ela sai com o próximo envio, se o servidor a
      aceitar.<br /><br /><b>Deseja excluir a super oferta?</b>`;
    if (!(await this.messageService.alertaComRetorno('deleteItem', texto, 'Excluir'))) return;
    if (!(await this.envioDePedidos.desisteDaSuperOferta(this.pedidoTempId()))) {
      await this.messageService.alertaComOk(
        'atencao',
        'A super oferta já tinha chegado ao servidor e não foi excluída.',
      );
    }
    await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
    this.leitura.reload();
  });
}
