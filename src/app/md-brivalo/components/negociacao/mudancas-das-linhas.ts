/*
 * Compares the lines of an order with the promotions and prices now stored, and gives a notice for
 * each line whose promotion has ended or whose price has moved. Two checks are prepared first,
 * each from queries for all lines at once. Only a line that neither of them settles goes on to
 * mudouDePreco, which reads its product and begins a negotiation to see the price it would get
 * now.
 */
import { inject, Service } from '@angular/core';
import { paramIn } from '../../../public/providers/banco/condicao';
import { IntegracaoDaConta } from '../../integracoes/integracao-da-conta';
import type { PedidoTempModel } from '../../model/pedido.model';
import { PromocaoRepository } from '../../repositories/promocao.repository';
import type { ItemDaLista } from '../../repositories/repositorio-itens';
import { KitRepository } from '../../repositories/repositorios-simples';
import { TabelaPrecoProdutoRepository } from '../../repositories/tabela-preco-produto.repository';
import { PrecosNoPrazo } from '../../util/precos-no-prazo';
import { AbreNegociacao } from './abre-negociacao';
import { kitDaLinha } from './linha-do-pedido';
import type { PassosDaNegociacao } from './passos-da-negociacao';

/** What downloads have changed behind the lines of an order that is still here. The lines keep their prices. */
@Service()
export class MudancasDasLinhas {
  private readonly abreNegociacao = inject(AbreNegociacao);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly precosNoPrazo = inject(PrecosNoPrazo);
  private readonly kitRepository = inject(KitRepository);
  private readonly precoRepository = inject(TabelaPrecoProdutoRepository);
  private readonly promocaoRepository = inject(PromocaoRepository);

  /** By line; those that nothing has changed for are missing. */
  async le(pedido: PedidoTempModel, itens: readonly ItemDaLista[]): Promise<ReadonlyMap<number, string>> {
    // Lines out of sale get no notice, and an order with nothing else needs no query.
    const aVenda = itens.filter(({ foraDeVenda }) => !foraDeVenda);
    if (!aVenda.length) return new Map();
    const [encerrada, noPrecoDaTabela] = await Promise.all([
      this.promocoesEncerradas(aVenda),
      this.noPrecoDaTabela(pedido, aVenda),
    ]);
    const { passos } = await this.abreNegociacao.insercao();
    const avisos = aVenda.map(async (item): Promise<[number, string] | undefined> => {
      // An ended promotion comes before a changed price, so a line gets one notice at most.
      if (encerrada(item)) return [item.itemPedidoTempId, 'A promoção acabou'];
      // The lookup in memory stands first, since the right side reads the product from the
      // database.
      if (noPrecoDaTabela(item) || !(await this.mudouDePreco(item, passos))) return undefined;
      return [item.itemPedidoTempId, 'O preço mudou'];
    });
    return new Map((await Promise.all(avisos)).filter((aviso) => aviso !== undefined));
  }

  private async promocoesEncerradas(itens: readonly ItemDaLista[]): Promise<(item: ItemDaLista) => boolean> {
    const { umaPromocaoPorLinha } = this.integracaoDaConta.atual;
    // Empty ids and 0 drop out, so a line without a promotion cannot count as ended. Where a line
    // takes only one promotion, promocaoCmvId is ignored.
    const doItem = ({ promocaoId, promocaoCmvId }: ItemDaLista) =>
      [promocaoId, umaPromocaoPorLinha ? 0 : promocaoCmvId].filter((id) => id);
    const ids = { id: paramIn([...new Set(itens.flatMap(doItem))]) };
    // An id may belong to a promotion or to a kit, so both are asked, and a hit in either keeps it
    // in force.
    const [promocoes, kits] = await Promise.all([
      this.promocaoRepository.findAllBy(ids),
      this.kitRepository.findAllBySeExiste(ids),
    ]);
    const emVigor = new Set([...promocoes, ...kits].map(({ id, empresaId }) => `${id} ${empresaId}`));
    // One missing id is enough: a line of company 1 with the ids 12 and 30 needs both "12 1" and
    // "30 1". The same id in force for company 2 does not help it.
    return (item) => doItem(item).some((id) => !emVigor.has(`${id} ${item.empresaId}`));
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
    const chave = (tabela: Pick<ItemDaLista, 'produtoId' | 'tabelaPrecoId' | 'empresaId'>, valor: number) =>
      [tabela.produtoId, tabela.tabelaPrecoId, tabela.empresaId, valor].join();
    // Product 7 in table 2 of company 1, at 10.5 after noPrazo, gives the key "7,2,1,10.5". The
    // line has to match it to the last digit; a miss is no notice yet, it only leads to the closer
    // look.
    const deHoje = new Set(precos.map((preco) => chave(preco, noPrazo(preco.precoProduto))));
    return (item) => deHoje.has(chave(item, item.valor));
  }

  /** Whether the window would start from another price than the line did. A kit has prices of its own. */
  private async mudouDePreco(item: ItemDaLista, passos: PassosDaNegociacao): Promise<boolean> {
    const dados = await passos.carregarProduto(item, 'venda', { comInformacoes: false });
    const linha = dados && passos.linhaInicial(dados);
    // Without a line to start from there is no price to compare, so no change is reported.
    if (!linha || kitDaLinha(dados) !== null) return false;
    return passos.comeca(dados, linha).item.precoBase !== item.valor;
  }
}
