import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { html, type TextoHtml } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { objecoesAoCliente, type Recusa, type Ressalva } from '../../regras/objecoes-ao-cliente';
import { type ClienteDaLista, ClienteRepository } from '../../repositories/cliente.repository';
import { PedidoTempMultiempresaRepository } from '../../repositories/pedido-temp-multiempresa.repository';
import { PedidoTempRepository } from '../../repositories/pedido-temp.repository';
import { ChecagensDoCliente, type PedidoParaClone } from '../../util/checagens-do-cliente';
import { CondicoesDaConta } from '../pedido/base/condicoes-da-conta';
import { type FichaDoCliente, LeFicha } from './detalhe/le-ficha';

const RESSALVAS: Record<Ressalva, string> = {
  limiteGasto: 'Cliente sem limite de crédito.',
  titulosVencidos: 'Existem títulos vencidos.',
};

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
    const paraQuem = clientes.length === 1 ? 'este cliente' : 'estes clientes';
    const texto = html`<b>Deseja clonar o pedido para ${paraQuem}?</b><br />${nomes}`;
    return this.messageService.alertaComRetorno('newPerson', texto, 'Sim', 'Não');
  }

  /** What to do when the seller leaves without a choice. */
  async perguntaSemCliente(): Promise<string> {
    const { botao } = await this.messageService.pergunta({
      imagem: 'sameClient',
      texto: html`<b>O pedido ainda não foi clonado!</b><br /><br />Escolha uma das opções!`,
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
      const objecoes = await this.objecoes(cliente, ficha);
      const razao = await this.impedimento(pedido, cliente, ficha, objecoes);
      if (razao) {
        recusados.push(comNome(cliente, razao));
        continue;
      }
      aceitos.push(cliente);
      for (const [objecao, texto] of Object.entries(RESSALVAS)) {
        if (objecoes.includes(objecao)) ressalvas.push(comNome(cliente, texto));
      }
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

  private async objecoes(cliente: ClienteDaLista, ficha: FichaDoCliente): Promise<readonly string[]> {
    const fatos = {
      statusAtivo: cliente.statusAtivo,
      limiteDisponivel: ficha.clienteFinanceiro?.limiteDisponivel,
      temContato: ficha.clienteContato.length > 0,
      temTituloVencido: cliente.quantidade > 0,
      temTituloAntigo: await this.inadimplente(cliente),
    };
    return objecoesAoCliente(fatos, this.flags);
  }

  /** The first reason, in this order, that keeps the client from a copy; empty when there is none. */
  private async impedimento(
    pedido: PedidoParaClone,
    cliente: ClienteDaLista,
    ficha: FichaDoCliente,
    objecoes: readonly string[],
  ): Promise<string | TextoHtml> {
    const razoes: Record<Recusa | 'semDireito' | 'semCondicoes', string | (() => Promise<string | TextoHtml>)> = {
      titulosAntigos: `Título vencido há mais de ${this.flags.qutDiasBloqueioTituloVencido} dias.`,
      bloqueado: 'Cliente bloqueado.',
      semDireito: () => this.semDireito(pedido, cliente),
      semLimite: 'Cliente sem limite de crédito.',
      semContato: 'Cliente sem contato cadastrado.',
      semCondicoes: () => this.semCondicoes(pedido, ficha),
    };
    for (const [objecao, razao] of Object.entries(razoes)) {
      const texto = typeof razao === 'function' ? await razao() : objecoes.includes(objecao) && razao;
      if (texto) return texto;
    }
    return '';
  }

  /** Whoever orders the same again has bought it with his documents and from his price table. */
  private async semDireito(pedido: PedidoParaClone, cliente: ClienteDaLista): Promise<string> {
    if (cliente.id === pedido.clienteId) return '';
    const checagens = this.checagensDoCliente;
    if (!(await checagens.validaCloneDocumentoObrigatorioProdutoClienteEscolhido(pedido, cliente))) {
      return 'Falta um documento em dia que os produtos exigem.';
    }
    const tabela = await checagens.validaCloneTabelaPrecoClienteEscolhido(pedido, cliente);
    return tabela && `Não compra pela tabela de preço ${tabela}.`;
  }

  /** Without terms he gets no new order either. */
  private async semCondicoes(
    { pedidoTempId }: PedidoParaClone,
    { cliente }: FichaDoCliente,
  ): Promise<string | TextoHtml> {
    const [condicoes, pedido, partes] = await Promise.all([
      this.condicoesDaConta.atuais(),
      this.pedidoTempRepository.findOne(pedidoTempId),
      this.parteRepository.findAllByPedido(pedidoTempId),
    ]);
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
