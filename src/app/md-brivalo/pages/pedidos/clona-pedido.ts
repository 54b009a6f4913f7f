import { inject, Service } from '@angular/core';
import { html } from '../../../public/lib/zumel/html';
import { LoaderService } from '../../../public/lib/zumel/loader.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { IntegracaoDaConta } from '../../integracoes/integracao-da-conta';
import type { ItemPedidoTempModel } from '../../model/pedido.model';
import { ItemPedidoTempRepository } from '../../repositories/item-pedido-temp.repository';
import { PedidoInteiro } from '../../repositories/pedido-inteiro';
import type { PedidoDoCartao } from '../../repositories/pedido-temp.repository';
import { PromocaoRepository } from '../../repositories/promocao.repository';
import { PedidoUtil } from '../../util/pedido.util';
import { EscolheClientes } from '../cliente/escolhe-clientes';
import { AbrePedido } from '../pedido/abre-pedido';

/** Copies an order for the clients that the seller chooses. */
@Service()
export class ClonaPedido {
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly abrePedido = inject(AbrePedido);
  private readonly escolheClientes = inject(EscolheClientes);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly loaderService = inject(LoaderService);
  private readonly messageService = inject(MessageService);
  private readonly pedidoInteiro = inject(PedidoInteiro);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly promocaoRepository = inject(PromocaoRepository);

  /** A single copy opens, so that it can be finished. */
  async clona({ id, clienteId, empresaId, tabelaPrecoId }: PedidoDoCartao): Promise<void> {
    if (!(await this.abrePedido.podeComecar())) return;
    const escolha = await this.escolheClientes.paraClonar({ pedidoTempId: id, empresaId, tabelaPrecoId });
    if (!escolha) return;
    const clientesIds = escolha === 'manterCliente' ? [clienteId] : escolha.map((cliente) => cliente.id);
    if (!(await this.abrePedido.validaAberturaPedido(clientesIds.length))) return;

    const foraDaCopia = new Set<string>();
    const copias = await this.loaderService.durante(async () => {
      const feitas: number[] = [];
      for (const destino of clientesIds) {
        const proibidas = await this.linhasProibidas(id, destino);
        const semLinhas = proibidas.map((linha) => linha.id);
        feitas.push(await this.pedidoInteiro.clonar(id, destino, semLinhas));
        await this.pedidoUtil.atualizarTotais(feitas[feitas.length - 1]);
        for (const { produtoNomeStr } of proibidas) foraDaCopia.add(produtoNomeStr);
      }
      return feitas;
    });
    if (foraDaCopia.size) {
      const nomes = [...foraDaCopia].map((nome) => html`<br />${nome}`);
      const texto = html`<b>Ficaram fora da cópia, por serem de promoções que o cliente não tem:</b><br />${nomes}`;
      await this.messageService.alertaComOk('atencao', texto);
    }
    if (copias.length === 1) await this.abrePedido.abrirPedido(copias[0]);
    else await this.messageService.sucssesLoading(`Pedido clonado para ${copias.length} clientes!`);
  }

  /** Lines of promotions that the client may not use. */
  private async linhasProibidas(pedidoId: number, clienteId: number): Promise<ItemPedidoTempModel[]> {
    const proibidas: ItemPedidoTempModel[] = [];
    const { promocoesDoClone } = this.integracaoDaConta.atual;
    if (!promocoesDoClone) return proibidas;
    const concedidas = ({ produtoId, promocaoId, empresaId }: ItemPedidoTempModel) =>
      promocoesDoClone === 'cliente'
        ? this.promocaoRepository.getPromocaoClienteClonePedidoSap(clienteId, produtoId, promocaoId!, empresaId)
        : this.promocaoRepository.getPromocaoClienteClonePedidoPireth(clienteId, produtoId, promocaoId!, empresaId);
    const itens = await this.itemPedidoTempRepository.findAllBy({ pedidoTempId: pedidoId });
    for (const linha of itens) {
      if (linha.promocaoId && !(await concedidas(linha)).length) proibidas.push(linha);
    }
    return proibidas;
  }
}
