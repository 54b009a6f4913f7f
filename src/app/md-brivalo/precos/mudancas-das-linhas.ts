/*
 * Compares the lines of an order with the stock, promotions and price tables as the device holds
 * them now, and gives a warning text for those that no longer agree. Stock and price are checked
 * side by side and their texts joined per line. The price check first reads what many lines share,
 * such as valid tables, promotions and kits, and settles most lines from that. What remains is
 * opened through the steps of the negotiation, which costs more, and its base price is compared
 * with the stored one.
 */
import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { paramIn } from '../../public/providers/banco/condicao';
import { emParalelo } from '../../public/util/em-paralelo';
import { IntegracaoDaConta } from '../contrato/integracao-da-conta';
import type { PedidoTempModel } from '../model/pedido.model';
import { limitaAoEstoque } from '../regras/estoque';
import { type Destino, LinhasDoDestino } from '../repositories/linhas-do-destino';
import { ProdutoRepository } from '../repositories/produto.repository';
import { TabelaPrecoRepository } from '../repositories/tabela-preco.repository';
import { TabelaPrecoSORepository } from '../repositories/tabela-preco-so.repository';
import { LeUmaVez } from '../repositories/le-uma-vez';
import { PromocaoRepository } from '../repositories/promocao.repository';
import type { ItemDaLista } from '../repositories/repositorio-itens';
import { TabelaPrecoProdutoSORepository } from '../repositories/tabela-preco-produto-so.repository';
import { TabelaPrecoProdutoRepository } from '../repositories/tabela-preco-produto.repository';
import { KitKaldorUtil } from '../util/kit-kaldor.util';
import { PrecosNoPrazo } from '../util/precos-no-prazo';
import { InsercaoDaConta } from './insercao-da-conta';
import type { PassosDaNegociacao } from './passos-da-negociacao';

/** What the price of a line depends on, besides its order. */
const DO_PRECO = [
  'itemPedidoTempId',
  'empresaId',
  'tabelaPrecoId',
  'promocaoId',
  'promocaoCmvId',
  'quantidadeComprada',
  'valor',
] as const;

/** After a new price list it may be all lines of a long order: the seller goes on working meanwhile. */
const JUNTAS = 24;

/** What downloads have changed behind the lines of an order that is still here. The lines keep their prices. */
@Service()
export class MudancasDasLinhas {
  private readonly insercaoDaConta = inject(InsercaoDaConta);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly kitKaldorUtil = inject(KitKaldorUtil);
  private readonly leUmaVez = inject(LeUmaVez);
  private readonly linhasDoDestino = inject(LinhasDoDestino);
  private readonly precosNoPrazo = inject(PrecosNoPrazo);
  private readonly precoRepository = inject(TabelaPrecoProdutoRepository);
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly promocaoRepository = inject(PromocaoRepository);
  private readonly precoSORepository = inject(TabelaPrecoProdutoSORepository);
  private readonly tabelaPrecoRepository = inject(TabelaPrecoRepository);
  private readonly tabelaPrecoSORepository = inject(TabelaPrecoSORepository);

  /** By line; those that nothing has changed for are missing. */
  async le(
    pedido: PedidoTempModel,
    itens: readonly ItemDaLista[],
    destino: Destino = 'venda',
  ): Promise<ReadonlyMap<number, string>> {
    // Lines marked as out of sale get no warning from here. If none are left, nothing is read.
    const aVenda = itens.filter(({ foraDeVenda }) => !foraDeVenda);
    if (!aVenda.length) return new Map();
    const [doEstoque, doPreco] = await Promise.all([
      this.doEstoque(pedido, aVenda),
      this.doPreco(pedido, aVenda, destino),
    ]);
    return new Map(
      aVenda.flatMap((item) => {
        // The stock comes first in the text. A check with nothing to say gives undefined, which
        // must be dropped before joining.
        const avisos = [doEstoque(item), doPreco.get(item.itemPedidoTempId)].filter(Boolean);
        return avisos.length ? [[item.itemPedidoTempId, avisos.join(' · ')]] : [];
      }),
    );
  }

  /** Of which the order takes more than is left by now. */
  private async doEstoque(pedido: PedidoTempModel, itens: readonly ItemDaLista[]) {
    // Needed for the number of stock units that one sold unit takes.
    const { passos } = await this.insercaoDaConta.insercao();
    // A set, so a company is read once however many lines it has. Companies that may sell beyond
    // their stock are left out and give no warning.
    const limitadas = new Set(itens.map(({ empresaId }) => empresaId).filter((id) => limitaAoEstoque(id, this.flags)));
    const avisos = new Map<string, string>();
    for (const empresaId of limitadas) {
      const ids = itens.filter((item) => item.empresaId === empresaId).map(({ produtoId }) => produtoId);
      const [produtos, noPedido] = await Promise.all([
        this.produtoRepository.findByIds(ids, pedido, undefined, String(empresaId)),
        this.linhasDoDestino.noPedido(pedido.id, empresaId),
      ]);
      for (const produto of produtos) {
        // Counted in units of sale and rounded down: 7 in stock at 2 per unit leave 3. A product
        // without a stock figure counts as 0.
        const ha = Math.floor((produto.estoque ?? 0) / passos.regras.unidadesNoEstoque(produto));
        // What the order takes of the product at this company is compared, not the quantity of one
        // line. Lines that share both therefore get the same warning. Taking exactly what is left
        // is still fine.
        if (noPedido(produto.id) <= ha) continue;
        const texto = ha > 0 ? `Só há ${ha.toLocaleString('pt-BR')} em estoque` : 'O estoque acabou';
        avisos.set(`${produto.id} ${empresaId}`, texto);
      }
    }
    // Product and company together make the key: the same product sold by another company has a
    // stock of its own.
    return ({ produtoId, empresaId }: ItemDaLista) => avisos.get(`${produtoId} ${empresaId}`);
  }

  /**
   * At most one text per line, by its id. Gifts and exchanges get none, and a super offer is
   * compared with its own price rows, without the payment term.
   */
  private async doPreco(
    pedido: PedidoTempModel,
    aVenda: readonly ItemDaLista[],
    destino: Destino,
  ): Promise<ReadonlyMap<number, string>> {
    if (destino === 'bonificacao' || destino === 'troca') return new Map();
    const semTabela = await this.semTabela(destino);
    if (destino === 'superOferta') {
      const precoDeHoje = await this.naSuperOferta(aVenda);
      return new Map(
        aVenda.flatMap((item) => {
          // An ended table and a missing price row both become undefined and read as the end of
          // the offer. A row of 72 against a stored 70 is a changed price.
          const preco = semTabela(item) ? undefined : precoDeHoje(item);
          if (preco === item.valor) return [];
          return [[item.itemPedidoTempId, preco === undefined ? 'A super oferta acabou' : 'O preço mudou'] as const];
        }),
      );
    }
    const [encerrada, noPrecoDoKit, noPrecoDaTabela] = await Promise.all([
      this.lePromocoes(aVenda),
      this.noPrecoDoKit(aVenda),
      this.noPrecoDaTabela(pedido, aVenda),
    ]);
    const { passos } = await this.insercaoDaConta.insercao();
    const avisos = new Map<number, string>();
    // The tests go from the cheapest to the dearest, and the first that applies settles the line.
    // An ended promotion comes before the price, since it would explain a different one anyway.
    await emParalelo(JUNTAS, aVenda, async (item) => {
      if (encerrada(item)) return void avisos.set(item.itemPedidoTempId, 'A promoção acabou');
      // A kit line stops here whatever the outcome: neither the end of the price table nor a new
      // table price concerns it.
      if (item.kitId) {
        if (!noPrecoDoKit(item)) avisos.set(item.itemPedidoTempId, 'O preço mudou');
        return;
      }
      if (semTabela(item)) return void avisos.set(item.itemPedidoTempId, 'A tabela de preço acabou');
      if (noPrecoDaTabela(item)) return;
      const { clienteId, codigoPrazo, avista } = pedido;
      // Whatever the answer depends on must be in this key, from the header as well as from the
      // line, or a line could be given the answer of another. A new input of `avisoDoPreco` needs
      // its place here or in `DO_PRECO`.
      const chave = [clienteId, codigoPrazo, avista, ...DO_PRECO.map((coluna) => item[coluna])].join();
      const aviso = await this.leUmaVez.le(`preço da linha ${chave}`, () => this.avisoDoPreco(item, passos));
      if (aviso) avisos.set(item.itemPedidoTempId, aviso);
    });
    return avisos;
  }

  /** Whose price table is over. */
  private async semTabela(destino: 'venda' | 'superOferta'): Promise<(item: ItemDaLista) => boolean> {
    const repositorio = { venda: this.tabelaPrecoRepository, superOferta: this.tabelaPrecoSORepository }[destino];
    const validas = await repositorio.findAllValidas();
    // Id and company must both match: a table that is valid at one company does not keep the lines
    // of another.
    return ({ tabelaPrecoId, empresaId }) =>
      !validas.some((tabela) => tabela.id === tabelaPrecoId && tabela.empresaId === empresaId);
  }

  private async naSuperOferta(itens: readonly ItemDaLista[]): Promise<(item: ItemDaLista) => number | undefined> {
    const precos = await this.precoSORepository.findAllBy({ produtoId: paramIn(itens.map((item) => item.produtoId)) });
    return (item) =>
      precos.find(
        ({ produtoId, tabelaPrecoId, empresaId }) =>
          produtoId === item.produtoId && tabelaPrecoId === item.tabelaPrecoId && empresaId === item.empresaId,
      )?.precoProduto;
  }

  /**
   * Gives a test for lines that name a promotion no longer found at their company. A line without
   * any passes, as there is no id to look for.
   */
  private async lePromocoes(itens: readonly ItemDaLista[]) {
    const { umaPromocaoPorLinha } = this.integracaoDaConta.atual;
    // An id of 0 or null means no promotion. Where a line takes one promotion at most,
    // promocaoCmvId is not looked at.
    const doItem = ({ promocaoId, promocaoCmvId }: ItemDaLista) =>
      [promocaoId, umaPromocaoPorLinha ? 0 : promocaoCmvId].filter((id) => id);
    const [promocoes, kits] = await Promise.all([
      this.promocaoRepository.findAllBy({ id: paramIn([...new Set(itens.flatMap(doItem))]) }),
      this.promocaoRepository.findAllKits(),
    ]);
    const chave = (id: number | null, empresaId: number) => `${id} ${empresaId}`;
    const chaves = (lista: readonly { id: number; empresaId: number }[]) =>
      new Set(lista.map(({ id, empresaId }) => chave(id, empresaId)));
    // Kits count as well, so an id that belongs to a kit is not taken for an ended promotion.
    const emVigor = chaves([...promocoes, ...kits]);
    return (item: ItemDaLista) => doItem(item).some((id) => !emVigor.has(chave(id, item.empresaId)));
  }

  /** The price and the discount that a kit sets; any other follows the price table. */
  private async noPrecoDoKit(itens: readonly ItemDaLista[]): Promise<(item: ItemDaLista) => boolean> {
    const chave = ({ kitId, empresaId }: ItemDaLista) => `${kitId} ${empresaId}`;
    // Keeps one line per kit and company, so that a kit with ten lines is read once.
    const deKits = new Map(itens.filter(({ kitId }) => kitId).map((item) => [chave(item), item]));
    const lidos = [...deKits].map(async ([kit, { kitId, empresaId }]) => {
      return [kit, await this.kitKaldorUtil.produtosDoKit({ id: kitId!, empresaId })] as const;
    });
    const produtos = new Map(await Promise.all(lidos));
    return (item) => {
      const { precoProduto, percentualDesconto } =
        produtos.get(chave(item))?.find(({ produtoId }) => produtoId === item.produtoId)?.promocao ?? {};
      const { valor, descontoPermitido } = item;
      // What the kit leaves open counts as unchanged: a price of 0 or none falls back to that of
      // the line, and so does a missing discount. A discount of 0 is a value of its own and
      // differs from a stored 20.
      return (precoProduto || valor) === valor && (percentualDesconto ?? descontoPermitido) === descontoPermitido;
    };
  }

  /** Most lines are, which spares them a closer look. */
  private async noPrecoDaTabela(
    pedido: PedidoTempModel,
    itens: readonly ItemDaLista[],
  ): Promise<(item: ItemDaLista) => boolean> {
    const [precos, noPrazo] = await Promise.all([
      this.precoRepository.findAllBy({ produtoId: paramIn(itens.map(({ id }) => id)) }),
      this.precosNoPrazo.noPrazo(pedido),
    ]);
    // The price is part of the key, so finding the key is the whole comparison: product 1, table
    // 10, company 1 and price 105 give "1,10,1,105".
    const chave = (tabela: Pick<ItemDaLista, 'produtoId' | 'tabelaPrecoId' | 'empresaId'>, valor: number) =>
      [tabela.produtoId, tabela.tabelaPrecoId, tabela.empresaId, valor].join();
    // Stored lines hold the price under the payment term, so the table price is converted first. A
    // line that is not found has not necessarily changed: a promotion or a price by quantity may
    // have set it, which `avisoDoPreco` finds out.
    const deHoje = new Set(precos.map((preco) => chave(preco, noPrazo(preco.precoProduto))));
    return (item) => deHoje.has(chave(item, item.valor));
  }

  /** Where the window of a new line would not start from the price of this one. */
  private async avisoDoPreco(item: ItemDaLista, passos: PassosDaNegociacao): Promise<string | undefined> {
    const dados = await passos.carregarProduto(item, 'venda', { comInformacoes: false });
    const linha = dados && passos.linhaInicial(dados);
    // Without product data or a row to start from there is nothing to compare, and the line gets
    // no warning.
    if (!linha) return undefined;
    if (linha.retirado) return 'Saiu da tabela de preço';
    // The line is rebuilt as it was saved, with its quantity and promotions. Where that gives
    // nothing, a newly opened one takes its place.
    const deHoje = passos.comoFoiSalva(dados, linha) ?? passos.comeca(dados, linha);
    // Base prices are compared, so a discount that the seller gave is no change.
    return deHoje.item.precoBase === item.valor ? undefined : 'O preço mudou';
  }
}
