/*
 * Gathers the side information on one product of an order: what may hinder its sale to the client,
 * how the seller stands against his goal, and what the client paid before. `le` starts its reads
 * together and reshapes the rows into one plain object, with messages already worded for the
 * screen. An empty message means that there is nothing to tell. Nothing is kept between calls, so
 * each call reads again for the product and order header it is given.
 */
import { inject, Service } from '@angular/core';
import { Base64ImgUtil } from '../../public/aparelho/base64-img.util';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { textoDe } from '../../public/arquivos/documento';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { documentosFaltantes } from '../regras/documentos';
import { ClienteRepository } from '../repositories/cliente.repository';
import { ItemPedidoTempRepository } from '../repositories/item-pedido-temp.repository';
import { ItemPedidoRepository } from '../repositories/item-pedido.repository';
import type { Meta } from '../repositories/metas';
import { MetaProdutoRepository } from '../repositories/meta-produto.repository';
import { ProdutoRepository } from '../repositories/produto.repository';
import {
  DocumentoObrigatorioRepository,
  PrecoRepository,
  RestricaoVendaRepository,
} from '../repositories/repositorios-simples';
import { TabelaPrecoProdutoOlRepository } from '../repositories/tabela-preco-produto-ol.repository';
import type { DadosDaNegociacao, InformacoesDoProduto, VendaDoPedido } from './dados-da-negociacao';

type Produto = DadosDaNegociacao['produto'];

/**
 * The answer for when nothing has been read or found, with each field at its empty value. Its
 * arrays are the same instances for everyone who uses the constant, so replace them in a copy
 * instead of pushing into them.
 */
export const SEM_INFORMACOES: InformacoesDoProduto = {
  existeImagemDeProduto: false,
  mensagemRestricaoVenda: '',
  mensagemObrigaDocCliente: '',
  descricaoMetaProduto: '',
  verbaFabricanteDisponivel: undefined,
  ultimoPrecoProdutoCliente: [],
  classesDePreco: [],
  tabelasPrecoProdutoOl: [],
  lotesPorEmpresa: [],
};

/** Reads what the seller should know about a product while he sells it. */
@Service()
export class LeInformacoes {
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly base64ImgUtil = inject(Base64ImgUtil);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly itemPedidoRepository = inject(ItemPedidoRepository);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly restricaoVendaRepository = inject(RestricaoVendaRepository);
  private readonly documentoObrigatorioRepository = inject(DocumentoObrigatorioRepository);
  private readonly metaProdutoRepository = inject(MetaProdutoRepository);
  private readonly precoRepository = inject(PrecoRepository);
  private readonly olRepository = inject(TabelaPrecoProdutoOlRepository);
  private readonly produtoRepository = inject(ProdutoRepository);

  /**
   * Only the header of the sale is used: client, company, seller and the order's id. One failed
   * read rejects the whole answer, since they are joined by `Promise.all`.
   */
  async le(produto: Produto, { pedido }: VendaDoPedido): Promise<InformacoesDoProduto> {
    const { clienteId, empresaId, vendedorId } = pedido;
    // Results are matched by position. The first three get their names here and the rest are
    // unpacked from `outras` below, so a read that is added or moved has to change the same place
    // in both lists. The OL tables hold their place with an empty array when the flag is off.
    const [existeImagemDeProduto, restricoes, mensagemObrigaDocCliente, ...outras] = await Promise.all([
      this.temFoto(produto.id),
      this.restricaoVendaRepository.findAllBySeExiste({ produtoId: produto.id, empresaId }),
      this.documentosQueFaltam(produto, clienteId),
      this.metaProdutoRepository.findAllBySeExiste({ produto: produto.nome, vendedorId }),
      this.itemPedidoTempRepository.findAllResumoItensPoliticasFornecedor(
        empresaId,
        '',
        pedido.id,
        produto.nomeFabricante ?? '',
      ),
      this.itemPedidoRepository.findOneUltimoPrecoDoCliente(produto.id, clienteId),
      this.precoRepository.findAllBySeExiste({ produtoId: produto.id }),
      this.validaFlagsUtil.usaOl ? this.olRepository.findAllByProduto(produto.id, empresaId) : [],
      this.produtoRepository.findAllByEstoqueLote(produto.id),
    ]);
    // Same order as the last six reads above. Of the goals and of the manufacturer's summary only
    // the first row counts; without a goal `meta` is undefined and its text stays empty.
    const [[meta], [verba], ultimas, classes, politicas, lotesPorEmpresa] = outras;
    // The query asks by product and company, so the client is sorted out here. A row with a null
    // client applies to everyone: with rows for null and for client 7, client 9 gets the message
    // of the null row. For client 7 both fit, and the one that comes first wins.
    const restricao = restricoes.find((linha) => linha.clienteId === null || linha.clienteId === clienteId);
    return {
      existeImagemDeProduto,
      mensagemRestricaoVenda: restricao?.mensagem ?? '',
      mensagemObrigaDocCliente,
      descricaoMetaProduto: meta ? textoDaMeta(meta) : '',
      verbaFabricanteDisponivel: verba.totalVerbaGeradaConsumida ?? undefined,
      ultimoPrecoProdutoCliente: ultimas,
      classesDePreco: classes,
      tabelasPrecoProdutoOl: politicas,
      lotesPorEmpresa,
    };
  }

  /** Beside a back end nobody knows before it is asked for. */
  private async temFoto(produtoId: number): Promise<boolean> {
    // With the flag off no file is looked for.
    if (!this.validaFlagsUtil.exibeImgProd) return false;
    // Outside device mode the answer is true without a check. On a device, product 15 is looked up
    // as `prod-15-1` under `imgAws`.
    return !this.banco.isDeviceMode || this.base64ImgUtil.checkFileImg('imgAws', `prod-${produtoId}-1`);
  }

  /** Controlled products go only to clients with the papers for them. */
  private async documentosQueFaltam(produto: Produto, clienteId: number): Promise<string> {
    // The cheapest test comes first: a product that is not controlled costs no query.
    if (!produto.controlado) return '';
    const obrigatorios = await this.documentoObrigatorioRepository.findAllBySeExiste({ controlado: 1 });
    // Where no document is required none can be lacking, so the client's are not read.
    if (!obrigatorios.length) return '';
    const documentos = await this.clienteRepository.findAllDoCliente('cliente_documento', clienteId);
    const faltam = documentosFaltantes(documentos, obrigatorios);
    // An empty `faltam` is passed on as it is; otherwise the seller would see the sentence with
    // nothing after its colon.
    return faltam && `Produto controlado. O cliente não apresentou: ${faltam}`;
  }
}

/**
 * Goal and sale go through the same format, so that they can be compared: plain numbers when the
 * goal is in quantity, reais otherwise.
 */
function textoDaMeta({ objetivo, venda, emQuantidade }: Pick<Meta, 'objetivo' | 'venda' | 'emQuantidade'>): string {
  const [meta, vendido] = [objetivo, venda].map((valor) => textoDe(valor, emQuantidade ? 'numero' : 'reais'));
  return `Meta do produto: ${meta} · vendido: ${vendido}`;
}
