import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { html, type TextoHtml } from '../../../../public/lib/zumel/html';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { reais } from '../../../../public/util/reais';
import type { ClienteModel } from '../../../model/cliente.model';
import type { SemDireito } from '../../../precos/direitos-do-cliente';
import { ClienteRepository } from '../../../repositories/cliente.repository';
import { ChecagensDoCliente } from '../../../util/checagens-do-cliente';
import { ClienteUtil } from '../../../util/cliente.util';
import { AtualizaCliente } from '../../cadastro/atualiza-cliente';
import { DetalheClientePage } from '../../cliente/detalhe/detalhe-cliente.page';
import { type FichaDoPedido, LeFichaDoPedido } from './dados-ficha';
import { porMotivo } from './sem-direito';

/** The notices and questions between choosing a client and selling to him. */
@Service()
export class AceiteDoCliente {
  private readonly messageService = inject(MessageService);
  private readonly janelaService = inject(JanelaService);
  private readonly checagensDoCliente = inject(ChecagensDoCliente);
  private readonly atualizaCliente = inject(AtualizaCliente);
  private readonly clienteUtil = inject(ClienteUtil);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly leFicha = inject(LeFichaDoPedido);
  private readonly clienteRepository = inject(ClienteRepository);

  /** Whether the client stays: one check after the other, until the first refusal. */
  async aceita(cliente: ClienteModel, ficha: FichaDoPedido, pedidoNovo: boolean): Promise<boolean> {
    return (
      (!pedidoNovo || (await this.validaClienteSemContato(cliente, ficha))) &&
      (await this.validaLimite(ficha)) &&
      (await this.validandoStatusCliente(cliente, ficha))
    );
  }

  /** The same for an order that does not begin with the choice of its client, such as one from a quotation. */
  async aceitaPedidoDe(clienteId: number): Promise<boolean> {
    const cliente = await this.clienteRepository.findOne(clienteId);
    if (cliente) return !this.bloqueado(cliente) && this.aceita(cliente, await this.leFicha.le(clienteId), true);
    await this.messageService.alertaComOk('atencao', `O cliente ${clienteId} não está mais neste aparelho!`);
    return false;
  }

  /** A client whom the ERP has blocked gets no order at all. */
  bloqueado({ statusAtivo }: ClienteModel): boolean {
    const bloqueado = this.flags.valStatusCliente && statusAtivo === 1;
    if (bloqueado) this.clienteUtil.openInfoCliente(true);
    return bloqueado;
  }

  /** Whether the order goes on without what its next client or seller may not have. `quem`: what stands before that. */
  async tiraSemDireito(quem: TextoHtml, semDireito: readonly SemDireito[]): Promise<boolean> {
    if (!semDireito.length) return true;
    const texto = html`${quem} tudo o que o pedido tem.${porMotivo(semDireito)}`;
    return this.messageService.alertaComRetorno('atencao', texto, 'Excluir os itens', 'Manter o anterior');
  }

  /** Only informs. True when the seller should look at the documents, since some have expired. */
  async buscaAlvarasVencidos(ficha: FichaDoPedido, pedidoNovo: boolean): Promise<boolean> {
    if (pedidoNovo && this.flags.validaDocumentosExistentes) {
      const { clienteDocumento } = ficha;
      const faltam = await this.checagensDoCliente.verificaExistenciaDeDocuemntosDoCliente(clienteDocumento);
      if (faltam) await this.avisaDocumentos(`Falta: ${faltam}`);
      return false;
    }
    if (!ficha.documentosVencidos.length) return false;
    if (pedidoNovo && !this.flags.bloqueiaPedidoConsiderandoAlvara) {
      await this.avisaDocumentos('Cliente possui problemas com documentação!');
    }
    return true;
  }

  /** Completes once the bills are shown. */
  async touchAbrirModalTitulos({ id }: Pick<ClienteModel, 'id'>): Promise<void> {
    await this.janelaService.mostraJanela(DetalheClientePage, { clienteId: id, segmentValue: 'TITULOS' });
  }

  private async validaClienteSemContato(cliente: ClienteModel, { clienteContato }: FichaDoPedido): Promise<boolean> {
    if (!this.flags.obrigaClienteContatoNoPedido || clienteContato.length) return true;
    const texto = html`Cliente sem contato cadastrado.<br /><br />
      É obrigatório o cadastro de contato para iniciar o pedido!<br /><br /><b>Deseja cadastrar?</b>`;
    if (!(await this.messageService.alertaComRetorno('blockPerson', texto, 'Sim', 'Não'))) return false;
    await this.atualizaCliente.atualizaDadosContatoCliente(cliente);
    return true;
  }

  private async validaLimite({ clienteFinanceiro }: FichaDoPedido): Promise<boolean> {
    const saldo = clienteFinanceiro?.limiteDisponivel;
    if (saldo == null || saldo > 0) return true;
    const texto = html`Cliente sem limite de crédito.<br /><br />Saldo: ${reais(saldo)}<br /><br />`;
    return this.flags.bloqueiaClienteSemLimite
      ? this.validaBloqueioClienteSemLimite(texto)
      : this.validaPedidoClienteSemLimite(texto);
  }

  private async validaBloqueioClienteSemLimite(texto: TextoHtml): Promise<false> {
    const recusa = html`${texto}<b>Não é possível criar um pedido para esse cliente!</b>`;
    await this.messageService.alertaComOk('noCreditLimit', recusa);
    return false;
  }

  private validaPedidoClienteSemLimite(texto: TextoHtml): Promise<boolean> {
    const pergunta = html`${texto}<b>Deseja continuar?</b>`;
    return this.messageService.alertaComRetorno('noCreditLimit', pergunta, 'Sim', 'Não');
  }

  /** Bills overdue for too long refuse the client, others leave it to the seller. */
  private async validandoStatusCliente(cliente: ClienteModel, { titulosVencidos }: FichaDoPedido): Promise<boolean> {
    if (titulosVencidos === null) return true;
    const comBloqueio = this.flags.qutDiasBloqueioTituloVencido > 0;
    if (comBloqueio && (await this.checagensDoCliente.validaCloneClienteInadimplente(cliente))) {
      this.clienteUtil.openInfoCliente(false, true);
      return false;
    }
    return this.alertaBloquieoClienteTituloVencidoPermitePedido(cliente);
  }

  private async alertaBloquieoClienteTituloVencidoPermitePedido(cliente: ClienteModel): Promise<boolean> {
    const { botao } = await this.messageService.pergunta({
      imagem: 'personMoney',
      texto: html`Cliente com observação!<br /><br /><b>Razão:</b> Existem títulos vencidos!`,
      botoes: ['Ver títulos', 'Voltar', { text: 'Continuar', cssClass: 'okButton' }],
    });
    if (botao === 'Ver títulos') await this.touchAbrirModalTitulos(cliente);
    return botao === 'Continuar';
  }

  private async avisaDocumentos(razao: string): Promise<void> {
    const texto = html`<b>Documentação do cliente!</b><br /><br />${razao}<br /><br />
      A venda de alguns produtos pode ser bloqueada!`;
    await this.messageService.alertaComOk('blockPerson', texto);
  }
}
