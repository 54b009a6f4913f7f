import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { html } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import type { ClienteDaLista } from '../../repositories/cliente.repository';
import { ChecagensDoCliente, type PedidoParaClone } from '../../util/checagens-do-cliente';

/** The steps of every client list from which an order is copied to other clients. */
@Service()
export class CloneParaClientes {
  private readonly checagensDoCliente = inject(ChecagensDoCliente);
  private readonly messageService = inject(MessageService);
  private readonly flags = inject(ValidaFlagsUtil);

  confirma(clientes: readonly ClienteDaLista[]): Promise<boolean> {
    const nomes = clientes.map(({ razaoSocial }) => html`<br /><b>${razaoSocial}</b>`);
    const texto = html`<b>Deseja clonar o pedido para o(s) cliente(s)?</b><br />${nomes}`;
    return this.messageService.alertaComRetorno('newPerson', texto, 'Sim', 'Não');
  }

  /** What to do when the seller leaves without a choice. */
  async perguntaSemCliente(): Promise<string> {
    const { botao } = await this.messageService.pergunta({
      imagem: 'sameClient',
      texto: html`<b>Você não selecionou nenhum cliente!</b><br /><br />Escolha uma das opções!`,
      botoes: ['Cancelar Clone', 'Manter Cliente', 'Voltar'],
    });
    return botao;
  }

  /** The clients that may get a copy. The others are named to the seller, each with the reason. */
  async valida(pedido: PedidoParaClone, clientes: readonly ClienteDaLista[]): Promise<ClienteDaLista[]> {
    const aceitos: ClienteDaLista[] = [];
    const recusados = [];
    for (const cliente of clientes) {
      const razao = await this.impedimento(pedido, cliente);
      if (razao) recusados.push(html`<br /><br /><b>${cliente.razaoSocial}</b><br />${razao}`);
      else aceitos.push(cliente);
    }
    if (recusados.length) {
      await this.messageService.alertaComOk('atencao', html`O pedido não pode ser clonado para:${recusados}`);
    }
    return aceitos;
  }

  private async impedimento(pedido: PedidoParaClone, cliente: ClienteDaLista): Promise<string> {
    const { qutDiasBloqueioTituloVencido: dias, valStatusCliente } = this.flags;
    if (dias > 0 && (await this.inadimplente(cliente))) return `Título vencido há mais de ${dias} dias.`;
    if (valStatusCliente && cliente.statusAtivo === 1) return 'Cliente bloqueado.';
    const checagens = this.checagensDoCliente;
    if (!(await checagens.validaCloneDocumentoObrigatorioProdutoClienteEscolhido(pedido, cliente))) {
      return 'Falta um documento em dia que os produtos exigem.';
    }
    const tabela = await checagens.validaCloneTabelaPrecoClienteEscolhido(pedido, cliente);
    return tabela && `Não compra pela tabela de preço ${tabela}.`;
  }

  /** A check that fails keeps nobody out. */
  private async inadimplente(cliente: ClienteDaLista): Promise<boolean> {
    try {
      return await this.checagensDoCliente.validaCloneClienteInadimplente(cliente);
    } catch (erro) {
      console.error('Os títulos do cliente não foram lidos', erro);
      return false;
    }
  }
}
