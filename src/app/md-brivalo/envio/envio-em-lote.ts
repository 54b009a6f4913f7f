import { inject, Service } from '@angular/core';
import { html } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import { FilaDeEnvio } from '../../public/util/fila-de-envio';
import type { PedidoParaEnvio } from '../repositories/repositorio-cabecalho';
import type { OpcoesDaSync } from '../../public/sincronizacao/corrida-da-sync';
import { EnvioDePedidos } from './envio-de-pedidos';
import { porMotivo } from './textos-do-envio';

/** Sends several orders one after the other. */
@Service()
export class EnvioEmLote {
  private readonly envioDePedidos = inject(EnvioDePedidos);
  private readonly messageService = inject(MessageService);

  /** One notice says how many went and names those that did not. True when all of them went. */
  async envia(pedidos: readonly PedidoParaEnvio[], { progresso, sinal }: OpcoesDaSync): Promise<boolean> {
    const total = pedidos.length;
    const fila = new FilaDeEnvio(
      async () => pedidos,
      async (pedido) => {
        sinal?.throwIfAborted();
        const tabela = `Pedido #${pedido.id} ${pedido.razaoSocial}`;
        progresso?.set({ tabela, feitas: pedidos.indexOf(pedido), total, pagina: 0, paginas: 0, inserindo: false });
        await this.envioDePedidos.montarPedidoParaEnvio(pedido.id, { semLoader: true });
      },
    );
    const falhas = await fila.corre();
    // One may have been refused before the seller stopped the rest.
    const recusados = falhas.filter(({ erro }) => erro !== sinal?.reason);
    if (!recusados.length) {
      sinal?.throwIfAborted();
      return true;
    }
    const texto = html`Pedidos enviados: ${total - falhas.length} de ${total}<br /><br /><b
        >Não foram enviados e continuam aqui:</b
      ><br /><br />${porMotivo(recusados, ({ id, razaoSocial }) => html`<text>#${id}</text> ${razaoSocial}`)}`;
    await this.messageService.alertaComOk('atencao', texto);
    sinal?.throwIfAborted();
    return false;
  }
}
