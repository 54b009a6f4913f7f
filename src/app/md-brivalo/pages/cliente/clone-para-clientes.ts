import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { html, type TextoHtml } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { type ClienteDaLista, ClienteRepository } from '../../repositories/cliente.repository';
import { PedidoTempMultiempresaRepository } from '../../repositories/pedido-temp-multiempresa.repository';
import { PedidoTempRepository } from '../../repositories/pedido-temp.repository';
import { ChecagensDoCliente, type PedidoParaClone } from '../../util/checagens-do-cliente';
import { CondicoesDaConta } from '../pedido/base/condicoes-da-conta';
import { type FichaDoCliente, LeFicha } from './detalhe/le-ficha';

/** The steps of every client list from which an order is copied to other clients. */
@Service()
export class CloneParaClientes {
  private readonly checagensDoCliente = inject(ChecagensDoCliente);
  private readonly messageService = inject(MessageService);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly condicoesDaConta = inject(CondicoesDaConta);
  private readonly leFicha = inject(LeFicha);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly parteRepository = inject(PedidoTempMultiempresaRepository);

  confirma(clientes: readonly ClienteDaLista[]): Promise<boolean> {
    const nomes = clientes.map(({ razaoSocial }) => html`<br /><b>${razaoSocial}</b>`);
    const texto = html`<b>Deseja clonar o pedido para:</b><br />${nomes}`;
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

  /** Whose order it is; undefined: he is no longer on this device. */
  async clienteDoPedido({ clienteId }: PedidoParaClone): Promise<ClienteDaLista | undefined> {
    const [cliente] = await this.clienteRepository.findAllWithEnderecoTitulo(0, { id: clienteId });
    return cliente;
  }

  /** The clients that get a copy. The others are named to the seller, each with the reason; then what speaks against these. */
  async valida(
    pedido: PedidoParaClone,
    clientes: readonly ClienteDaLista[],
    recusa = 'O pedido não pode ser clonado para:',
  ): Promise<ClienteDaLista[]> {
    const aceitos: ClienteDaLista[] = [];
    const recusados: TextoHtml[] = [];
    const ressalvas: TextoHtml[] = [];
    const comNome = ({ razaoSocial }: ClienteDaLista, texto: string | TextoHtml) =>
      html`<br /><br /><b>${razaoSocial}</b><br />${texto}`;
    for (const cliente of clientes) {
      const ficha = await this.leFicha.le(cliente.id);
      const razao = await this.impedimento(pedido, cliente, ficha);
      if (razao) {
        recusados.push(comNome(cliente, razao));
        continue;
      }
      aceitos.push(cliente);
      if ((ficha.clienteFinanceiro?.limiteDisponivel ?? Infinity) <= 0) {
        ressalvas.push(comNome(cliente, 'Cliente sem limite de crédito.'));
      }
      if (cliente.quantidade) ressalvas.push(comNome(cliente, 'Existem títulos vencidos.'));
    }
    if (recusados.length) {
      await this.messageService.alertaComOk('atencao', html`${recusa}${recusados}`);
    }
    if (!ressalvas.length) return aceitos;
    const continua = await this.messageService.alertaComRetorno(
      'atencao',
      html`Deseja continuar?${ressalvas}`,
      'Sim',
      'Não',
    );
    return continua ? aceitos : [];
  }

  /** Whether the client of an order that was made of his quotation may have it; says why not. */
  async validaCotacao(pedido: PedidoParaClone): Promise<boolean> {
    const cliente = await this.clienteDoPedido(pedido);
    if (!cliente) {
      await this.messageService.alertaComOk('atencao', 'O cliente da cotação não está mais neste aparelho!');
      return false;
    }
    return (await this.valida(pedido, [cliente], 'A cotação não pode virar pedido:')).length > 0;
  }

  private async impedimento(
    pedido: PedidoParaClone,
    cliente: ClienteDaLista,
    ficha: FichaDoCliente,
  ): Promise<string | TextoHtml> {
    const { qutDiasBloqueioTituloVencido: dias, valStatusCliente } = this.flags;
    if (dias > 0 && (await this.inadimplente(cliente))) return `Título vencido há mais de ${dias} dias.`;
    if (valStatusCliente && cliente.statusAtivo === 1) return 'Cliente bloqueado.';
    // Whoever orders the same again has bought it with his documents and from his price table.
    if (cliente.id !== pedido.clienteId) {
      const checagens = this.checagensDoCliente;
      if (!(await checagens.validaCloneDocumentoObrigatorioProdutoClienteEscolhido(pedido, cliente))) {
        return 'Falta um documento em dia que os produtos exigem.';
      }
      const tabela = await checagens.validaCloneTabelaPrecoClienteEscolhido(pedido, cliente);
      if (tabela) return `Não compra pela tabela de preço ${tabela}.`;
    }
    return this.semCondicoes(pedido, ficha);
  }

  /** What keeps him from a new order too. */
  private async semCondicoes(
    { pedidoTempId }: PedidoParaClone,
    { cliente, clienteFinanceiro, clienteContato }: FichaDoCliente,
  ): Promise<string | TextoHtml> {
    const [condicoes, pedido, partes] = await Promise.all([
      this.condicoesDaConta.atuais(),
      this.pedidoTempRepository.findOne(pedidoTempId),
      this.parteRepository.findAllByPedido(pedidoTempId),
    ]);
    const { bloqueiaClienteSemLimite, obrigaClienteContatoNoPedido } = this.flags;
    const saldo = clienteFinanceiro?.limiteDisponivel ?? Infinity;
    if (bloqueiaClienteSemLimite && saldo <= 0) return 'Cliente sem limite de crédito.';
    if (obrigaClienteContatoNoPedido && !clienteContato.length) return 'Cliente sem contato cadastrado.';
    const cabecalho = cliente && (await condicoes.cabecalho(cliente, { pedido, partes, comItens: true }));
    return cabecalho?.recusa ?? '';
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
