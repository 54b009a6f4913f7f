import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { DateUtil } from '../../public/util/date.util';
import type { ClienteDocumentoModel } from '../model/cliente.model';
import { alvarasVencidos, documentosFaltantes, temDocumentosDoPedido } from '../regras/documentos';
import { tabelaProibida } from '../regras/tabela-preco';
import { ClienteRepository } from '../repositories/cliente.repository';
import { ItemPedidoTempRepository } from '../repositories/item-pedido-temp.repository';
import { PedidoTempMultiempresaRepository } from '../repositories/pedido-temp-multiempresa.repository';
import { TabelaPrecoRepository } from '../repositories/tabela-preco.repository';
import { TituloRepository } from '../repositories/titulo.repository';

/** An order that is being copied to other clients. */
export interface PedidoParaClone {
  pedidoTempId: number;
  clienteId: number;
  empresaId: number;
  tabelaPrecoId: number;
}

/** What speaks against selling to a client: permits, documents, bills, price tables. */
@Service()
export class ChecagensDoCliente {
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly tabelaPrecoRepository = inject(TabelaPrecoRepository);
  private readonly tituloRepository = inject(TituloRepository);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly parteRepository = inject(PedidoTempMultiempresaRepository);
  private readonly dateUtil = inject(DateUtil);
  private readonly flags = inject(ValidaFlagsUtil);

  /** He may have been blocked since his order was begun. */
  async bloqueado(clienteId: number): Promise<boolean> {
    if (!this.flags.valStatusCliente) return false;
    return (await this.clienteRepository.findOne(clienteId))?.statusAtivo === 1;
  }

  /** Descriptions of the client's expired permits. */
  async getAlvarasVencidos(clienteId: number): Promise<string[]> {
    return this.buscaAlvarasVencidos(await this.clienteRepository.findAllDoCliente('cliente_documento', clienteId));
  }

  buscaAlvarasVencidos(documentos: readonly ClienteDocumentoModel[]): string[] {
    return alvarasVencidos(documentos, this.dateUtil.hoje(), this.flags);
  }

  /** All clients with an expired permit, for the marks of a list. */
  async clientesComAlvaraVencido(): Promise<ReadonlySet<number>> {
    const documentos = await this.clienteRepository.findAllDocumentosVencidos();
    const vencidos = documentos.filter((documento) => this.buscaAlvarasVencidos([documento]).length);
    return new Set(vencidos.map(({ clienteId }) => clienteId));
  }

  /** The kinds of documents that the client lacks, in one text. */
  async verificaExistenciaDeDocuemntosDoCliente(documentos: readonly ClienteDocumentoModel[]): Promise<string> {
    return documentosFaltantes(documentos, await this.clienteRepository.findAllDocumentosObrigatorios());
  }

  /** Whether the client has a bill that is overdue for longer than the account allows. */
  async validaCloneClienteInadimplente({ id }: { id: number }): Promise<boolean> {
    const dias = this.flags.qutDiasBloqueioTituloVencido;
    return dias > 0 && (await this.tituloRepository.findOneVencidoHaMaisDe(dias, id)) !== undefined;
  }

  /** Whether the client has the documents that the order's products ask for. */
  async validaCloneDocumentoObrigatorioProdutoClienteEscolhido(
    { pedidoTempId }: PedidoParaClone,
    { id }: { id: number },
  ): Promise<boolean> {
    const [documentos, obrigatorios, itens] = await Promise.all([
      this.clienteRepository.findAllDoCliente('cliente_documento', id),
      this.clienteRepository.findAllDocumentosObrigatorios(),
      this.itemPedidoTempRepository.findAllItemPedidoTemp(pedidoTempId),
    ]);
    const temControlado = itens.some(({ controlado }) => controlado === 1);
    return temDocumentosDoPedido(documentos, obrigatorios, temControlado, this.dateUtil.hoje());
  }

  /** The order's own price table that the client may not use; empty when there is none. Lines of others stay out of his copy. */
  async validaCloneTabelaPrecoClienteEscolhido(
    { pedidoTempId }: PedidoParaClone,
    { id }: { id: number },
  ): Promise<string> {
    if (this.flags.naoValidaClonePedidoPorTabelaPreco) return '';
    const [permitidas, partes] = await Promise.all([
      this.tabelaPrecoRepository.findAllAbertas(id),
      this.parteRepository.findAllByPedido(pedidoTempId),
    ]);
    return tabelaProibida(permitidas, partes);
  }
}
