import { inject, Injectable } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { Relogio } from '../../public/relogio';
import { agrupaPor } from '../../public/util/agrupa-por';
import { dataDoBanco } from '../../public/util/dia';
import { EnumStatusPedido } from '../model/pedido.model';
import { primeiraRecusa } from '../regras/checagens';
import { limitaAoEstoque } from '../regras/estoque';
import { type PrecoDoItem, recalculaPreco } from '../regras/preco';
import { type CamposDaEscolha, encarece } from '../regras/promocao';
import { limitesDaQuantidade } from '../regras/recalcula';
import { LeUmaVez } from '../repositories/le-uma-vez';
import { TabelaPrecoRepository } from '../repositories/tabela-preco.repository';
import type { UmOuTodos } from '../repositories/promocao.repository';
import type { PrecoNoPrazo, ProdutoEmNegociacao, PromocaoOferecida } from './dados-da-negociacao';
import type { VendaDasOfertas, VendaDoPedido } from './dados-da-negociacao';
import { chaveDaPromocao } from './le-promocoes';
import { MontaContexto } from './monta-contexto';
import { formaDaOferta, PassosDaNegociacao } from './passos-da-negociacao';

/** A product in a promotion that makes it cheaper. */
export interface Oferta {
  promocao: PromocaoOferecida;
  /** What the product costs without it. */
  linha: PrecoNoPrazo;
  /** The smallest from which it is cheaper. */
  quantidade: number;
  /** Of a unit then. */
  preco: number;
}

/** A product and how much of it goes into the order, at the price of one of its companies. */
interface Pedida {
  produtoId: number;
  empresaId: number;
  quantidade: number;
}

/** What a price row comes to for a quantity. */
export interface PrecoDaQuantidade {
  preco: number;
  descontoMaximo: number;
}

type AVenda = VendaDasOfertas & { destino: 'venda' };

/** What the promotions offer in an order, all products at once: found and priced as the negotiation window does. */
@Injectable()
export class OfertasDoPedido {
  private readonly passos = inject(PassosDaNegociacao);
  private readonly montaContexto = inject(MontaContexto);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly relogio = inject(Relogio);
  private readonly leUmaVez = inject(LeUmaVez);
  private readonly tabelaPrecoRepository = inject(TabelaPrecoRepository);
  /** A changed order is another one. */
  private readonly lidas = new WeakMap<VendaDoPedido, Promise<readonly Oferta[]>>();

  /** In the open order. What is in stock comes first, then the cheapest. */
  async doPedidoAberto(): Promise<readonly Oferta[]> {
    const venda = await this.passos.vendaDoPedido();
    const ofertas = this.lidas.get(venda) ?? this.daVenda(venda);
    this.lidas.set(venda, ofertas);
    ofertas.catch(() => this.lidas.delete(venda));
    return ofertas;
  }

  /** Under the promotion that the header names, if it does: of one product or of all. */
  async doCabecalho(produtoId: UmOuTodos = 'todos'): Promise<readonly Oferta[]> {
    const venda = await this.passos.vendaDoPedido();
    const promocaoId = this.passos.regras.promocaoDoPedido(venda.pedido);
    if (!promocaoId) return [];
    const ofertas = produtoId === 'todos' ? this.doPedidoAberto() : this.daVenda(venda, venda.partes, produtoId);
    return (await ofertas).filter(({ promocao }) => promocao.promocaoId === promocaoId);
  }

  /** A product that is new in the order, as if it had been listed under that promotion. One tapped in a list goes first. */
  async comoNoCabecalho(listado: ProdutoEmNegociacao): Promise<ProdutoEmNegociacao> {
    if (listado.promocaoOfertadaId || listado.itemPedidoTempId) return listado;
    const [oferta] = await this.doCabecalho(listado.id);
    if (!oferta || temLinha(await this.passos.vendaDoPedido(), listado.id)) return listado;
    const { promocaoId, empresaId } = oferta.promocao;
    return {
      ...listado,
      promocaoOfertadaId: promocaoId,
      empresaOfertadaId: empresaId,
      quantidadeOfertada: oferta.quantidade,
    };
  }

  /** Without an order: for whoever has the promotion, beside the company's first price table. */
  semPedido(empresaId: number): Promise<readonly Oferta[]> {
    return this.leUmaVez.le(`ofertas de ${empresaId}`, async () => {
      const tabelas = await this.tabelaPrecoRepository.findAllWithClienteVorlan(0, empresaId);
      const [tabelaPrecoId = 0] = tabelas.map(({ id }) => id).sort((a, b) => a - b);
      const pedido = { id: 0, clienteId: 'todos', empresaId, tabelaPrecoId: 0, codigoPrazo: 0, avista: 0 } as const;
      const semTabela = {
        pedido,
        partes: [{ empresaId, tabelaPrecoId: 0 }],
        cliente: undefined,
        linhasDoPedido: [],
        produtosPermitidos: undefined,
        gruposSemRentabi: undefined,
        grupoClienteId: undefined,
        noPrazo: (preco: number) => preco,
      };
      return this.daVenda(semTabela, [{ empresaId, tabelaPrecoId }]);
    });
  }

  /** By product, where so much of it costs otherwise in the open order than one does in the list. */
  async pelaQuantidade(pedidas: readonly Pedida[]): Promise<ReadonlyMap<number, PrecoDaQuantidade>> {
    const venda: AVenda = { ...(await this.passos.vendaDoPedido()), destino: 'venda' };
    const ids = pedidas.map(({ produtoId }) => produtoId);
    const precos = Map.groupBy(await this.precos(ids, venda), ({ produtoId }) => produtoId);
    // Of a product the best one.
    const doCabecalho = Map.groupBy(await this.doCabecalho(), ({ promocao }) => promocao.produtoId);
    const noPedido = pedidas.filter(({ produtoId }) => temLinha(venda, produtoId));
    const mudam = new Map((await Promise.all(noPedido.map((pedida) => this.daLinha(pedida)))).flat());
    for (const { produtoId, empresaId, quantidade } of pedidas) {
      // The order has it.
      if (mudam.has(produtoId)) continue;
      const tabelasPreco = (precos.get(produtoId) ?? []).filter((preco) => preco.empresaId === empresaId);
      const linha = this.passos.linhaInicial({ tabelasPreco, partes: venda.partes, itemPedidoTemp: null });
      if (!linha) continue;
      const { item, campos } = this.porQuantidade(linha, [], venda);
      const [um, todos] = [item(1), item(quantidade)];
      const oferta = doCabecalho.get(produtoId)?.[0];
      if (oferta && this.vale(oferta, empresaId, quantidade)) {
        const naPromocao = this.porQuantidade(oferta.linha, [oferta.promocao], venda).item(quantidade);
        if (!encarece(naPromocao, { ...todos, recusa: this.recusa(todos, linha, campos) })) {
          // Its discount is in the price.
          mudam.set(produtoId, { preco: naPromocao.precoVenda ?? 0, descontoMaximo: 0 });
          continue;
        }
      }
      if (um.precoBase === todos.precoBase && um.descontoMaximo === todos.descontoMaximo) continue;
      mudam.set(produtoId, { preco: todos.precoBase, descontoMaximo: todos.descontoMaximo ?? 0 });
    }
    return mudam;
  }

  /** What the order has of the product keeps its price and its promotion. */
  private async daLinha({ produtoId, quantidade }: Pedida): Promise<[produtoId: number, PrecoDaQuantidade][]> {
    const dados = await this.passos.carregarProduto({ id: produtoId, nome: '' }, 'venda', { comInformacoes: false });
    const aberta = dados && this.passos.abre(dados, quantidade);
    if (!aberta) return [];
    const { precoBase, precoVenda, descontoMaximo } = aberta.item;
    const emPromocao = aberta.promocoes.length > 0 || aberta.guardada;
    const daTabela = { preco: precoBase, descontoMaximo: descontoMaximo ?? 0 };
    return [[produtoId, emPromocao ? { preco: precoVenda ?? 0, descontoMaximo: 0 } : daTabela]];
  }

  /** Whether so much of a product goes in under the offer, and not through a company that has more of it. */
  private vale({ promocao, linha, quantidade: minima }: Oferta, empresaId: number, quantidade: number): boolean {
    const tem = (linha.estoque ?? 0) >= quantidade || !limitaAoEstoque(linha.empresaId, this.flags);
    return quantidade >= minima && (promocao.empresaId === empresaId || tem);
  }

  private async precos(produtosIds: readonly number[], venda: AVenda): Promise<readonly PrecoNoPrazo[]> {
    const precos = await this.passos.regras.precosDeNovasLinhas(produtosIds, venda);
    return this.passos.precosNoPrazo(precos, venda, 'venda');
  }

  private async daVenda(
    venda: VendaDasOfertas,
    partes = venda.partes,
    produtoId: UmOuTodos = 'todos',
  ): Promise<readonly Oferta[]> {
    const hoje = dataDoBanco(this.relogio.agora());
    const daqui = new Set(partes.map(({ empresaId }) => empresaId));
    const emAndamento = (await this.passos.promocoesLidas(produtoId, venda)).filter(
      ({ dataHoraFim, empresaId }) => (dataHoraFim ?? '') >= hoje && daqui.has(empresaId),
    );
    const aVenda: AVenda = { ...venda, partes, destino: 'venda' };
    const ids = [...new Set(emAndamento.map(({ produtoId }) => produtoId))];
    const doProduto = Map.groupBy(await this.precos(ids, aVenda), ({ produtoId }) => produtoId);
    return agrupaPor(emAndamento, chaveDaPromocao)
      .flatMap((formas) => {
        const promocao = this.passos.comPreco(formaDaOferta(formas)!);
        return this.oferta(promocao, doProduto.get(promocao.produtoId) ?? [], aVenda) ?? [];
      })
      .sort((a, b) => Number(this.acabou(a.linha)) - Number(this.acabou(b.linha)) || a.preco - b.preco);
  }

  private oferta(
    promocao: PromocaoOferecida,
    tabelasPreco: readonly PrecoNoPrazo[],
    venda: AVenda,
  ): Oferta | undefined {
    const { produtoId, promocaoId, empresaId } = promocao;
    const nova = { tabelasPreco, partes: venda.partes, itemPedidoTemp: null };
    const linha = this.passos.linhaInicial({ ...nova, ofertada: { promocaoId, empresaId, quantidade: 1 } });
    if (linha?.empresaId !== empresaId || venda.produtosPermitidos?.has(produtoId) === false) return undefined;
    // The order sells the product through another of its companies then, which doesn't run the promotion.
    if (this.acabou(linha) && tabelasPreco.some((outra) => !this.acabou(outra))) return undefined;
    // Without the promotion another company of the order may sell it, for less.
    const daTabela = this.porQuantidade(this.passos.linhaInicial(nova) ?? linha, [], venda);
    const naPromocao = this.porQuantidade(linha, [promocao], venda);
    for (const quantidade of this.passos.quantidadesDaOferta(linha, promocao)) {
      const item = naPromocao.item(quantidade);
      const preco = item.precoVenda ?? 0;
      const maisBarato = preco < (daTabela.item(quantidade).precoVenda ?? 0);
      if (maisBarato && !this.recusa(item, linha, naPromocao.campos, promocao)) {
        return { promocao, linha, quantidade, preco };
      }
    }
    return undefined;
  }

  /** What the window would show for a quantity, with the budget left open. */
  private porQuantidade(linha: PrecoNoPrazo, promocoes: readonly PromocaoOferecida[], dados: AVenda) {
    const campos = this.montaContexto.campos(dados, linha, promocoes);
    const base = { ofereceDescontoVerba: false, ...this.montaContexto.preco({ dados, linha, promocoes, campos }) };
    return {
      campos,
      item: (quantidadeInserida: number) => recalculaPreco({ quantidadeInserida, digitados: [] }, base),
    };
  }

  /** What the window would say to it, with stock and budget left open. */
  private recusa(item: PrecoDoItem, linha: PrecoNoPrazo, campos: CamposDaEscolha, promocao?: PromocaoOferecida) {
    const { integracao, checagens } = this.passos.regras;
    return primeiraRecusa(checagens, {
      integracao,
      flags: this.flags,
      casasDecimais: this.flags.casasDecimais,
      statusPedido: EnumStatusPedido.ABERTO,
      tabelaPrecoSelecionada: linha,
      precoMinimoTabProduto: campos.precoMinimoTabProduto,
      temPromocaoCmv: promocao?.tipo === 'cmv',
      usaPrecoPromocaoKit: false,
      temKitPercentual: false,
      produtoParaBonificacao: false,
      nomeDoProduto: '',
      itemPedidoTemp: null,
      produtoExiste: true,
      produtoPermitido: true,
      verbaInserida: 0,
      verbaDisponivel: 0,
      estoqueDisponivel: undefined,
      quantidadeNasOutrasLinhas: 0,
      ...item,
      ...limitesDaQuantidade(item, campos),
    });
  }

  private acabou({ empresaId, estoque }: PrecoNoPrazo): boolean {
    return (estoque ?? 0) <= 0 && limitaAoEstoque(empresaId, this.flags);
  }
}

/** Lines of kits aside, a product has one in an order, which keeps its price. */
function temLinha({ linhasDoPedido }: VendaDasOfertas, id: number): boolean {
  return linhasDoPedido.some(({ produtoId, kitId }) => produtoId === id && !kitId);
}
