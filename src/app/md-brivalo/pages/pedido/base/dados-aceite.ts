/*
 * Decides with the seller whether a client, or a change of client or seller, can stand. First
 * objecoes gathers facts from the client and his record and turns them into a list of objections;
 * aceita then takes that list and tells each one through its entry in dialogos. The remaining
 * methods ask about goods that would have to leave the order, warn about documents and open the
 * client's bills. No state is kept between calls, so the caller passes the same client and record
 * along.
 */
import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { html, type TextoHtml } from '../../../../public/lib/zumel/html';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { reais } from '../../../../public/util/reais';
import type { ClienteModel } from '../../../model/cliente.model';
import type { SemDireito } from '../../../precos/direitos-do-cliente';
import { type Objecao, objecoesAoCliente } from '../../../regras/objecoes-ao-cliente';
import { ChecagensDoCliente } from '../../../util/checagens-do-cliente';
import { ClienteUtil } from '../../../util/cliente.util';
import { AtualizaCliente } from '../../cadastro/atualiza-cliente';
import { DetalheClientePage } from '../../cliente/detalhe/detalhe-cliente.page';
import type { FichaDoPedido } from './dados-ficha';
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

  /** How each objection is told. Answers whether the client stays. */
  private readonly dialogos: Record<Objecao, (cliente: ClienteModel, ficha: FichaDoPedido) => Promise<boolean>> = {
    // Opens the client's information instead of a question, and refuses him without waiting for an
    // answer.
    bloqueado: async () => {
      this.clienteUtil.openInfoCliente(true);
      return false;
    },
    semContato: (cliente) => this.cadastraContato(cliente),
    // Here the dialog has only an OK button, so the client is refused whatever the seller does;
    // limiteGasto shows the same balance but leaves the choice to him.
    semLimite: async (_, ficha) => {
      const recusa = html`${semLimite(ficha)}<b>Não é possível criar um pedido para esse cliente!</b>`;
      await this.messageService.alertaComOk('noCreditLimit', recusa);
      return false;
    },
    limiteGasto: (_, ficha) => {
      const pergunta = html`${semLimite(ficha)}<b>Deseja continuar?</b>`;
      return this.messageService.alertaComRetorno('noCreditLimit', pergunta, 'Sim', 'Não');
    },
    // Refuses like bloqueado, with the second argument set instead of the first.
    titulosAntigos: async () => {
      this.clienteUtil.openInfoCliente(false, true);
      return false;
    },
    titulosVencidos: (cliente) => this.perguntaDosTitulos(cliente),
  };

  /** Only a new order asks for a contact. */
  async objecoes(cliente: ClienteModel, ficha: FichaDoPedido, pedidoNovo: boolean): Promise<Objecao[]> {
    // Compares with null and not for truth, because null is what stands for no overdue bills; a
    // balance of 0 would still count as having some.
    const temTituloVencido = ficha.titulosVencidos !== null;
    // An order that is not new counts as having a contact, so semContato cannot arise from it. The
    // check for old bills is only run when there are overdue ones, which spares the call for other
    // clients.
    const fatos = {
      statusAtivo: cliente.statusAtivo,
      limiteDisponivel: ficha.clienteFinanceiro?.limiteDisponivel,
      temContato: !pedidoNovo || ficha.clienteContato.length > 0,
      temTituloVencido,
      temTituloAntigo: temTituloVencido && (await this.checagensDoCliente.validaCloneClienteInadimplente(cliente)),
    };
    return objecoesAoCliente(fatos, this.flags);
  }

  /** Whether the client stays: one dialog after the other, until the first refusal. */
  async aceita(cliente: ClienteModel, ficha: FichaDoPedido, objecoes: readonly Objecao[]): Promise<boolean> {
    // The dialogs must not run side by side, as each answer decides whether the next is shown.
    // With semContato and titulosVencidos in the list, a Não to the first ends the loop and the
    // bills are never mentioned. An empty list accepts the client without a word.
    for (const objecao of objecoes) {
      if (!(await this.dialogos[objecao](cliente, ficha))) return false;
    }
    return true;
  }

  /** Whether the order goes on without what its next client or seller may not have. `quem`: what stands before that. */
  async tiraSemDireito(quem: TextoHtml, semDireito: readonly SemDireito[]): Promise<boolean> {
    // Nothing would be lost, so the change goes ahead without a question.
    if (!semDireito.length) return true;
    const texto = html`${quem} tudo o que o pedido tem.${porMotivo(semDireito)}`;
    // True stands for the first label, so the caller may go on only after Excluir os itens. This
    // method itself removes nothing.
    return this.messageService.alertaComRetorno('atencao', texto, 'Excluir os itens', 'Manter o anterior');
  }

  /** Only informs. True when the seller should look at the documents, since some have expired. */
  async buscaAlvarasVencidos(ficha: FichaDoPedido, pedidoNovo: boolean): Promise<boolean> {
    // With this flag a new order is checked for missing documents instead of expired ones. The
    // answer is then false even if some have expired, so the caller is not sent to look at them.
    if (pedidoNovo && this.flags.validaDocumentosExistentes) {
      const { clienteDocumento } = ficha;
      const faltam = await this.checagensDoCliente.verificaExistenciaDeDocuemntosDoCliente(clienteDocumento);
      if (faltam) await this.avisaDocumentos(`Falta: ${faltam}`);
      return false;
    }
    if (!ficha.documentosVencidos.length) return false;
    // The flag and an order that is not new only silence the dialog; the answer stays true in both
    // cases.
    if (pedidoNovo && !this.flags.bloqueiaPedidoConsiderandoAlvara) {
      await this.avisaDocumentos('Cliente possui problemas com documentação!');
    }
    return true;
  }

  /** Completes once they are closed. */
  async touchAbrirModalTitulos({ id }: Pick<ClienteModel, 'id'>): Promise<void> {
    await this.janelaService.abreJanela(DetalheClientePage, { clienteId: id, segmentValue: 'TITULOS' });
  }

  private async cadastraContato(cliente: ClienteModel): Promise<boolean> {
    const texto = html`Cliente sem contato cadastrado.<br /><br />
      É obrigatório o cadastro de contato para iniciar o pedido!<br /><br /><b>Deseja cadastrar?</b>`;
    // Declining to register a contact means declining the client, since a new order needs one.
    if (!(await this.messageService.alertaComRetorno('blockPerson', texto, 'Sim', 'Não'))) return false;
    await this.atualizaCliente.atualizaDadosContatoCliente(cliente);
    return true;
  }

  /** Who has looked at them is asked again. */
  private async perguntaDosTitulos(cliente: ClienteModel): Promise<boolean> {
    const { botao } = await this.messageService.pergunta({
      imagem: 'personMoney',
      texto: html`Cliente com observação!<br /><br /><b>Razão:</b> Existem títulos vencidos!`,
      botoes: ['Ver títulos', 'Voltar', { text: 'Continuar', cssClass: 'okButton' }],
    });
    // The answer is the label of the button, so these texts must match those in botoes exactly.
    // Whatever is neither Ver títulos nor Continuar refuses the client.
    if (botao !== 'Ver títulos') return botao === 'Continuar';
    // Waits until the bills are closed, or the question would come up again on top of them.
    await this.touchAbrirModalTitulos(cliente);
    return this.perguntaDosTitulos(cliente);
  }

  private async avisaDocumentos(razao: string): Promise<void> {
    const texto = html`<b>Documentação do cliente!</b><br /><br />${razao}<br /><br />
      A venda de alguns produtos pode ser bloqueada!`;
    await this.messageService.alertaComOk('blockPerson', texto);
  }
}

/**
 * Opening shared by the refusal and the question about credit; a client without a known limit is
 * shown a balance of zero.
 */
function semLimite({ clienteFinanceiro }: FichaDoPedido): TextoHtml {
  return html`Cliente sem limite de crédito.<br /><br />Saldo: ${reais(clienteFinanceiro?.limiteDisponivel ?? 0)}<br /><br />`;
}
