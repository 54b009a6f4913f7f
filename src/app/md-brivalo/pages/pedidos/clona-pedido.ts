/*
 * Lets the seller choose clients and makes a copy of one order for each, one after the other. What
 * a copy cannot carry over is collected on the way: first what stays with the source order, then,
 * client by client, what he has no right to and the operation types he lacks. It is shown in one
 * message at the end, before a single copy opens or the number of copies is announced. The terms
 * of a copy are worked out in a callback that receives the order and its parts.
 */
import { inject, Service } from '@angular/core';
import { html, type TextoHtml } from '../../../public/lib/zumel/html';
import { LoaderService } from '../../../public/lib/zumel/loader.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import type { PedidoDoCartao } from '../../repositories/pedido-temp.repository';
import type { SemDireito } from '../../precos/direitos-do-cliente';
import { ehBonificacao } from '../../regras/tipo-de-venda';
import { ClienteRepository } from '../../repositories/cliente.repository';
import { PedidoInteiro } from '../../repositories/pedido-inteiro';
import { PedidoUtil } from '../../util/pedido.util';
import { EscolheClientes } from '../cliente/escolhe-clientes';
import { AbrePedido } from '../pedido/abre-pedido';
import { CondicoesDaConta } from '../pedido/base/condicoes-da-conta';
import { porMotivo } from '../pedido/base/sem-direito';

/** Copies an order for the clients that the seller chooses. */
@Service()
export class ClonaPedido {
  private readonly abrePedido = inject(AbrePedido);
  private readonly condicoesDaConta = inject(CondicoesDaConta);
  private readonly escolheClientes = inject(EscolheClientes);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly loaderService = inject(LoaderService);
  private readonly messageService = inject(MessageService);
  private readonly pedidoInteiro = inject(PedidoInteiro);
  private readonly pedidoUtil = inject(PedidoUtil);

  /** A single copy opens, so that it can be finished. */
  async clona({ id, clienteId, vendedorId, empresaId, tabelaPrecoId }: PedidoDoCartao): Promise<void> {
    if (!(await this.abrePedido.podeComecar())) return;
    const pedido = { pedidoTempId: id, clienteId, empresaId, tabelaPrecoId };
    const clientesIds = (await this.escolheClientes.paraClonar(pedido, vendedorId)).map((cliente) => cliente.id);
    // The check is told how many orders are about to be added, and is not run for an empty choice.
    if (!clientesIds.length || !(await this.abrePedido.validaAberturaPedido(clientesIds.length))) return;

    // One other client is enough: with source client 5 and the choices 5 and 6 this is true.
    const paraOutro = clientesIds.some((destino) => destino !== clienteId);
    const naoCopiados = await this.pedidoInteiro.foraDaCopia(id, paraOutro);
    const foraDaCopia = porMotivo(naoCopiados.map((nome) => ({ nome, por: 'Só no pedido de origem' })));
    const copias = await this.loaderService.durante(async () => {
      const feitas: number[] = [];
      // In turn, not at once, so that ids and messages follow the order of the choice.
      for (const destino of clientesIds) {
        const copia = await this.copia(id, destino);
        feitas.push(copia.id);
        if (copia.falta) foraDaCopia.push(copia.falta);
      }
      return feitas;
    });
    if (foraDaCopia.length) {
      await this.messageService.alertaComOk('atencao', html`<b>Ficou fora da cópia:</b>${foraDaCopia}`);
    }
    // At least one copy was made by now, since an empty choice returned above.
    if (copias.length === 1) await this.abrePedido.abrirPedido(copias[0]);
    else await this.messageService.sucssesLoading(`Pedido clonado para ${copias.length} clientes!`);
  }

  /** `falta`: what the client may not buy. */
  private async copia(pedidoId: number, clienteId: number): Promise<{ id: number; falta?: TextoHtml }> {
    const cliente = await this.clienteRepository.findOne(clienteId);
    if (!cliente) throw new Error(`O cliente ${clienteId} não está mais neste aparelho.`);
    const condicoes = await this.condicoesDaConta.atuais();
    const tipos: SemDireito[] = [];
    const { id, semDireito } = await this.pedidoUtil.clonar(pedidoId, cliente, async ({ pedido, partes }) => {
      // Whoever orders the same again has it on the same terms.
      if (pedido.clienteId === clienteId) return { mudancas: {}, partes };
      const cabecalho = await condicoes.cabecalho(cliente, { pedido, partes, comItens: true });
      if (ehBonificacao(pedido) && !ehBonificacao(cabecalho.mudancas))
        tipos.push({ por: 'Bonificação', nome: 'Para este cliente, é uma venda.' });
      // What his state or price table asks for instead is none that he lacks.
      const dele = condicoes.tiposDeOperacao(cabecalho.opcoes, cabecalho.mudancas.codigoPrazo);
      for (const { id, tipoOperacaoIdStr, tipoOperacaoDescricaoStr: nome } of partes) {
        // A part without a type description is passed over. Where a part has 'Venda' with code 1
        // and the client is offered just 3, 'Venda' is missing.
        const falta = nome && !dele.some(({ codigo }) => codigo === tipoOperacaoIdStr);
        // A part that the new header drops is not in the copy, so its type is not reported.
        if (falta && cabecalho.partes.some((parte) => parte.id === id)) tipos.push({ por: 'Tipo de operação', nome });
      }
      return cabecalho;
    });
    // `tipos` is filled by the callback, so it is complete only once `clonar` has resolved.
    const fora = [...semDireito, ...tipos];
    const falta = html`<br /><br />${cliente.razaoSocial}${porMotivo(fora)}`;
    // Tested by the list and not by the text, which holds the client's name even when nothing is
    // missing. A length of 0 spreads to nothing, so the property is then absent.
    return { id, ...(fora.length && { falta }) };
  }
}
