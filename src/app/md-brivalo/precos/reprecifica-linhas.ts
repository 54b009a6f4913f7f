import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import type { Trecho } from '../../public/providers/banco/trecho';
import { arredonda } from '../../public/util/arredonda';
import { reais } from '../../public/util/reais';
import { soma } from '../../public/util/soma';
import type { ItemPedidoTempModel, PedidoComPartes } from '../model/pedido.model';
import { linhasDoMesmoKit } from '../regras/kit';
import { comDescontoProprio, impostosDaLinha, perdeDigitados } from '../regras/preco';
import { precoNoPrazo } from '../regras/preco-com-desconto';
import { ehBonificacao } from '../regras/tipo-de-venda';
import { type Destino, type LinhaGuardada, LinhasDoDestino } from '../repositories/linhas-do-destino';
import { PromocaoProdutoRepository } from '../repositories/promocao-produto.repository';
import { PrecosNoPrazo } from '../util/precos-no-prazo';
import { InsercaoDaConta } from './insercao-da-conta';
import type { DadosDaNegociacao, PrecoOferecido, VendaDoPedido } from './dados-da-negociacao';
import { type DireitosDoCliente, LeDireitos, type SemDireito } from './direitos-do-cliente';
import { LeVenda } from './le-venda';
import { type Colunas, LinhaReprecificada, type OQueMudou } from './linha-reprecificada';
import type { Negociacao, PassosDaNegociacao } from './passos-da-negociacao';
import { RecalculaSubpedidos } from './recalcula-subpedidos';
import type { RegrasDaNegociacao } from './regras-da-negociacao';

export interface LinhasRecalculadas {
  /** To be written together with the header. What the client has no right to is taken out. */
  gravacoes: readonly Trecho[];
  semDireito: readonly SemDireito[];
  /** The next client has not what the seller had typed for the former one. */
  semNegociados?: boolean;
}

/** What an order means for its lines now, and what has changed. */
interface Mudanca extends OQueMudou {
  venda: VendaDoPedido;
  clienteAnterior: number;
  /** It sells its goods now, or gives them away. */
  mudouTipo: boolean;
  /** Undefined: nothing has changed in them. */
  direitos?: DireitosDoCliente;
}

interface LinhaResolvida extends LinhaGuardada {
  /** Undefined: they stay. */
  colunas?: Colunas;
  falta?: string;
  /** What is left of its quantity. */
  corte?: string;
  /** The promotion that it goes on without. */
  semPromocao?: string;
}

interface LinhaARever extends LinhaResolvida {
  /** As it would be stored, where the stock and today's limits are still to be asked. */
  nova?: { negociacao: Negociacao; dados: DadosDaNegociacao; passos: PassosDaNegociacao };
}

/** Works the lines of an order out again when something changes for all of them, as the negotiation window would. */
@Service()
export class ReprecificaLinhas {
  private readonly insercaoDaConta = inject(InsercaoDaConta);
  private readonly leVenda = inject(LeVenda);
  private readonly leDireitos = inject(LeDireitos);
  private readonly recalculaSubpedidos = inject(RecalculaSubpedidos);
  private readonly precosNoPrazo = inject(PrecosNoPrazo);
  private readonly promocaoProdutoRepository = inject(PromocaoProdutoRepository);
  private readonly linhasDoDestino = inject(LinhasDoDestino);
  private readonly flags = inject(ValidaFlagsUtil);

  /**
   * Under another header: its client, its payment term, its seller. `copia`: the lines begin an order of today, in which
   * their client may have lost a right.
   */
  async reprecifica(antes: PedidoComPartes, depois: PedidoComPartes, copia = false): Promise<LinhasRecalculadas> {
    const outroCliente = antes.pedido.clienteId !== depois.pedido.clienteId;
    const direitos = outroCliente || copia ? await this.leDireitos.le(antes, depois, copia) : undefined;
    const linhas = comKitsInteiros(await this.recalcula(antes, depois, direitos), direitos);
    const saem = linhas.filter(({ falta }) => falta !== undefined);
    const ehCopia = copia && antes.pedido.vendedorId === depois.pedido.vendedorId;
    const semDireito = linhas.flatMap(({ destino, linha: { produtoNomeStr }, colunas, falta, corte, semPromocao }) => {
      const nome = `${produtoNomeStr}${SUBPEDIDO[destino]}`;
      if (falta !== undefined) return { nome, por: falta };
      // An open order tells its seller the new total.
      if (ehCopia && semPromocao)
        return { nome: `${nome}: entra a ${reais(colunas?.valorLiquidoItem ?? 0)}`, por: semPromocao };
      return corte ? { nome: `${nome}: ${corte}`, por: 'Quantidade cortada ao estoque' } : [];
    });
    const gravacoes = this.grava(depois, linhas, saem);
    if (!direitos || !outroCliente) return { gravacoes, semDireito };
    const semNegociados = linhas.some(({ linha, colunas }) => perdeDigitados(linha.comoAbriu, colunas?.comoAbriu));
    const dosSubpedidos = await this.recalculaSubpedidos.recalcula(depois, direitos);
    return {
      gravacoes: [...gravacoes, ...dosSubpedidos.gravacoes],
      semDireito: [...semDireito, ...dosSubpedidos.semDireito],
      semNegociados,
    };
  }

  /** What they cost of the budget, under the discounts that the order allows now. */
  async recalcularVerbas(pedido: PedidoComPartes): Promise<readonly Trecho[]> {
    const linhas = await this.recalcula(pedido, pedido);
    return this.grava(
      pedido,
      linhas.map(({ colunas, ...resolvida }) => {
        if (!colunas) return resolvida;
        const { valorVerbaGerado, valorVerbaConsumido, descontoPermitido } = colunas;
        const { linha } = resolvida;
        const mesmoDesconto = descontoPermitido === linha.descontoPermitido;
        const comoAbriu = mesmoDesconto ? linha.comoAbriu : comDescontoProprio(linha.comoAbriu);
        const verbas = { valorVerbaGerado, valorVerbaConsumido, descontoPermitido, comoAbriu };
        const pagava = linha.valorVerbaConsumido < 0 && !valorVerbaConsumido;
        return { ...resolvida, colunas: pagava ? { ...verbas, ...semVerba(linha) } : verbas };
      }),
    );
  }

  /** What they earn of the budget, now that the order sells its goods or gives them away. All else stays. */
  async recalcularGanhos(pedido: PedidoComPartes): Promise<readonly Trecho[]> {
    const linhas = await this.linhasDoDestino.doPedido(pedido.pedido.id);
    if (!linhas.length) return [];
    const venda = await this.leVenda.le(pedido.pedido, pedido.partes);
    return this.grava(pedido, await Promise.all(linhas.map((linha) => this.comGanho(linha, venda))));
  }

  private async comGanho(guardada: LinhaGuardada, venda: VendaDoPedido): Promise<LinhaResolvida> {
    const { passos, dados } = await this.le(guardada, venda);
    return { ...guardada, colunas: ganhoDaLinha(guardada.linha, venda, passos, dados) };
  }

  private async le({ destino, linha }: LinhaGuardada, vendaDoPedido: VendaDoPedido) {
    const { passos } = await this.insercaoDaConta.insercao(this.insercaoDaConta.doDestino(destino));
    const { produtoId, produtoNomeStr: nome, tabelaPrecoId } = linha;
    const opcoes = { comInformacoes: false, vendaDoPedido, salva: Promise.resolve(linha) };
    return { passos, dados: await passos.carregarProduto({ id: produtoId, nome, tabelaPrecoId }, destino, opcoes) };
  }

  private grava({ pedido }: PedidoComPartes, linhas: readonly LinhaResolvida[], saem: readonly LinhaResolvida[] = []) {
    const mudadas = linhas.flatMap(({ destino, linha: { id }, colunas }) =>
      colunas ? { destino, linha: { ...colunas, id } } : [],
    );
    return this.linhasDoDestino.sqlMuda(pedido.id, mudadas, saem);
  }

  private async recalcula(
    antes: PedidoComPartes,
    depois: PedidoComPartes,
    direitos?: DireitosDoCliente,
  ): Promise<LinhaResolvida[]> {
    const linhas = await this.linhasDoDestino.doPedido(depois.pedido.id);
    if (!linhas.length) return [];
    const [venda, acrescimoAntigo] = await Promise.all([
      this.leVenda.le(depois.pedido, depois.partes),
      this.precosNoPrazo.acrescimo(antes.pedido),
    ]);
    // The same term may cost something else in another price table.
    const mudouPrazo =
      antes.pedido.codigoPrazo !== depois.pedido.codigoPrazo || (acrescimoAntigo ?? 0) !== venda.acrescimoPrazo;
    const prazoAntigo = mudouPrazo ? acrescimoAntigo : (acrescimoAntigo ?? 0);
    const mudouAvista = antes.pedido.avista !== depois.pedido.avista;
    const outroCliente = antes.pedido.clienteId !== depois.pedido.clienteId;
    const clienteAnterior = antes.pedido.clienteId;
    const mudouTipo = ehBonificacao(antes.pedido) !== ehBonificacao(depois.pedido);
    const mudouTabela = antes.partes.some(
      ({ empresaId, tabelaPrecoId }) =>
        depois.partes.find((parte) => parte.empresaId === empresaId)?.tabelaPrecoId !== tabelaPrecoId,
    );
    const mudou = { mudouPrazo, mudouAvista, mudouTipo, mudouTabela, outroCliente };
    const mudanca = { venda, prazoAntigo, ...mudou, clienteAnterior, direitos };
    return entramEmOrdem(await Promise.all(linhas.map((linha) => this.resolve(linha, mudanca))));
  }

  private async resolve({ destino, linha }: LinhaGuardada, mudanca: Mudanca): Promise<LinhaARever> {
    const { venda, direitos, outroCliente } = mudanca;
    const { passos, dados } = await this.le({ destino, linha }, venda);
    const precos = dados ? await this.precosDaLinha(linha, mudanca, dados, passos) : [];
    const falta = oQueFalta({ destino, linha }, mudanca, dados?.promocoes ?? [], precos);
    if (falta) return { destino, linha, falta };
    if (!dados || !precos.length) {
      return { destino, linha, colunas: mudanca.mudouTipo ? ganhoDaLinha(linha, venda, passos, dados) : undefined };
    }
    const doKit = await this.precosDoKit(linha, passos.regras);
    const perdePreco = outroCliente && (await passos.regras.precoConcedido(linha, mudanca.clienteAnterior));
    const negada = direitos?.promocaoNegada(linha, dados.promocoes);
    const lida = { linha, dados, precos, doKit, perdePreco, perdePromocao: !!negada };
    const colunas = new LinhaReprecificada(lida, mudanca, passos, this.flags.casasDecimais).colunas();
    if (!direitos) return { destino, linha, colunas };
    const daNova = { ...dados, itemPedidoTemp: { ...linha, ...colunas } };
    // Without its promotion, or in it again, another company may sell it.
    const { valor: precoBase, tabelaPrecoId, empresaId } = daNova.itemPedidoTemp;
    const daLinha = [...precos, ...dados.tabelasPreco].find(
      (preco) => preco.tabelaPrecoId === tabelaPrecoId && preco.empresaId === empresaId,
    );
    const preco = { ...(daLinha ?? precos[0]), precoBase };
    const negociacao = passos.comoFoiSalva({ ...daNova, tabelasPreco: [preco] }, preco);
    const perdeu = negada && !colunas.promocaoId && !colunas.promocaoCmvId;
    const semPromocao = perdeu ? direitos.nomeDaPromocao(negada, linha.empresaId) : undefined;
    return { destino, linha, colunas, semPromocao, nova: negociacao && { negociacao, dados: daNova, passos } };
  }

  /** Those of its price table, as the line was sold. */
  private precosDaLinha(
    linha: ItemPedidoTempModel,
    mudanca: Mudanca,
    dados: DadosDaNegociacao,
    passos: PassosDaNegociacao,
  ): Promise<PrecoOferecido[]> {
    const daLinha = dados.tabelasPreco.filter(
      (preco) =>
        preco.tabelaPrecoId === linha.tabelaPrecoId &&
        preco.empresaId === linha.empresaId &&
        // What is no longer sold stays as it was sold, but for its payment term.
        (!preco.retirado || this.segueSoPrazo(linha, mudanca, passos.regras)),
    );
    return Promise.all(
      daLinha.map(async (deHoje) => {
        const preco = await comoVendido(deHoje, linha, dados, passos.regras);
        // Another client pays his own taxes.
        return mudanca.outroCliente ? preco : this.comSeusImpostos(preco, linha, dados, passos);
      }),
    );
  }

  /** At which its kit sells the product, where a condition in the header changes fixed prices. */
  private async precosDoKit(
    { kitId, produtoId, empresaId }: ItemPedidoTempModel,
    { integracao }: RegrasDaNegociacao,
  ): Promise<readonly { precoProduto: number }[]> {
    if (!kitId || !integracao.usaPrazoPagamento) return [];
    return this.promocaoProdutoRepository.findAllBy({ promocaoId: kitId, produtoId, empresaId });
  }

  /** A line that came back from an offer doesn't know what it was allowed: that is the largest discount of today. */
  private comSeusImpostos(
    preco: PrecoOferecido,
    linha: ItemPedidoTempModel,
    dados: DadosDaNegociacao,
    passos: PassosDaNegociacao,
  ): PrecoOferecido {
    const descontoPermitido = linha.descontoPermitido ?? passos.comoFoiSalva(dados, preco)?.item.descontoMaximo ?? null;
    const { casasDecimais } = this.flags;
    const { impostos } = preco;
    return { ...preco, impostos: impostosDaLinha({ ...linha, descontoPermitido }, { impostos, casasDecimais }) };
  }

  /** Nothing else has changed, and the term sets the price of the line: a fixed one it leaves alone. */
  private segueSoPrazo(
    { precoDaTabela, valor }: ItemPedidoTempModel,
    { mudouPrazo, mudouAvista, outroCliente, prazoAntigo }: Mudanca,
    { integracao }: RegrasDaNegociacao,
  ): boolean {
    if (!mudouPrazo || mudouAvista || outroCliente) return false;
    // A condition in the header changes fixed prices too.
    if (integracao.usaPrazoPagamento) return true;
    return !!precoDaTabela && precoNoPrazo(precoDaTabela, prazoAntigo, this.flags.casasDecimais) === valor;
  }
}

/** Why the client can't have a line; undefined: he can. */
function oQueFalta(
  { destino, linha }: LinhaGuardada,
  { venda, direitos, outroCliente }: Mudanca,
  promocoes: DadosDaNegociacao['promocoes'],
  precos: readonly PrecoOferecido[],
): string | undefined {
  if (!direitos) return undefined;
  if (venda.produtosPermitidos?.has(linha.produtoId) === false) return 'Sem permissão de venda';
  return direitos.falta(linha, destino, promocoes) ?? (outroCliente && !precos.length ? 'Sem preço' : undefined);
}

/** The price and its taxes as the table had them when the line was made: a download may have changed it since. */
async function comoVendido(
  preco: PrecoOferecido,
  linha: ItemPedidoTempModel,
  dados: DadosDaNegociacao,
  regras: RegrasDaNegociacao,
): Promise<PrecoOferecido> {
  const { precoDaTabela, quantidadeComprada, promocaoId, promocaoCmvId } = linha;
  const tetoDeHoje = regras.tetoDoDesconto(preco, quantidadeComprada);
  // What a promotion has allowed is none of the table's.
  const descontoPermitido = promocaoId || promocaoCmvId ? tetoDeHoje : linha.descontoPermitido;
  if (!precoDaTabela || (precoDaTabela === preco.precoProduto && descontoPermitido === tetoDeHoje)) return preco;
  const vendido = { ...preco, precoProduto: precoDaTabela };
  const impostos = await regras.impostos(vendido, dados);
  return {
    ...vendido,
    impostos: (venda) =>
      impostos(venda.descontoMaximo === tetoDeHoje ? { ...venda, descontoMaximo: descontoPermitido } : venda),
  };
}

/** As they would be typed: the sale takes what there is, a bonus what the sale leaves. */
function entramEmOrdem(linhas: readonly LinhaARever[]): LinhaResolvida[] {
  const noPedido = new Map<ItemPedidoTempModel, number>();
  return linhas.map(({ nova, ...resolvida }) => {
    const { linha } = resolvida;
    const outras = linhas
      .map((outra) => outra.linha)
      .filter((l) => l !== linha && l.produtoId === linha.produtoId && l.empresaId === linha.empresaId);
    const fora = soma(outras, (outra) => outra.quantidadeComprada - (noPedido.get(outra) ?? 0));
    const entrou = nova ? { ...resolvida, ...semJanela(nova, fora, linha) } : resolvida;
    const { colunas, falta } = entrou;
    if (falta === undefined) noPedido.set(linha, colunas?.quantidadeComprada ?? linha.quantidadeComprada);
    return entrou;
  });
}

/**
 * What can be asked of a line that comes into an order without the window, since it is copied or has another client: the
 * stock, and the largest discount of today. Its price stays, unless what the stock covers has another. A kit is bought
 * whole. `fora`: how many units of the order's other lines take nothing from the stock, or not yet.
 */
function semJanela(
  { negociacao: lida, dados, passos }: NonNullable<LinhaARever['nova']>,
  fora: number,
  { kitId }: ItemPedidoTempModel,
): Pick<LinhaResolvida, 'colunas' | 'falta' | 'corte'> {
  const quantidadeNasOutrasLinhas = lida.contexto.quantidadeNasOutrasLinhas - fora;
  const inteira = { ...lida, contexto: { ...lida.contexto, quantidadeNasOutrasLinhas } };
  const cortada = kitId ? inteira : passos.cortaAoEstoque(inteira);
  const { quantidadeInserida = null } = cortada.item;
  const negociacao =
    cortada === inteira
      ? inteira
      : passos.digita(passos.comeca(dados, passos.linhaInicial(dados)!), 'quantidadeInserida', quantidadeInserida);
  const recusa = (checagem: string, { contexto, item }: Negociacao) =>
    passos.regras.checagens[checagem]?.({ ...contexto, ...item });
  if (recusa('estoque', cortada)) return { colunas: undefined, falta: 'Sem estoque' };
  if ([inteira, negociacao].some((item) => recusa('descontoMaximo', item))) {
    return { colunas: undefined, falta: 'Desconto acima do máximo de hoje' };
  }
  if (negociacao === inteira) return {};
  const { precoVenda } = negociacao.item;
  const outroPreco = precoVenda === inteira.item.precoVenda ? '' : `, a ${reais(precoVenda ?? 0)}`;
  return {
    colunas: passos.linhaDoPedido(negociacao),
    corte: `${quantidadeInserida} de ${inteira.item.quantidadeInserida}${outroPreco}`,
  };
}

/** The sale of the same product may stay. */
const SUBPEDIDO: Readonly<Record<Destino, string>> = {
  venda: '',
  bonificacao: ' (bonificação)',
  troca: ' (troca)',
  superOferta: ' (super oferta)',
};

/** What a line earns of the budget at the price and the discount that it was sold at. One that costs some still does. */
function ganhoDaLinha(
  { valorVerbaConsumido }: ItemPedidoTempModel,
  { pedido }: VendaDoPedido,
  passos: PassosDaNegociacao,
  dados: DadosDaNegociacao | undefined,
): Colunas | undefined {
  if (valorVerbaConsumido) return undefined;
  if (ehBonificacao(pedido)) return { valorVerbaGerado: 0 };
  const comoVendida = dados && passos.comoFoiSalva(dados, passos.linhaInicial(dados), true);
  return comoVendida && { valorVerbaGerado: Math.max(comoVendida.item.verbaInserida, 0) };
}

/** What the budget has paid is an ordinary discount now. */
function semVerba({ percDescontoAplicado, descontoDaVerba }: ItemPedidoTempModel) {
  return { percDescontoAplicado: arredonda(percDescontoAplicado + (descontoDaVerba ?? 0), 4), descontoDaVerba: 0 };
}

/** A kit that lacks a product goes with all of them. */
function comKitsInteiros(
  linhas: readonly LinhaResolvida[],
  direitos: DireitosDoCliente | undefined,
): readonly LinhaResolvida[] {
  return linhas.map((resolvida) => {
    const { destino, linha, falta } = resolvida;
    if (falta !== undefined) return resolvida;
    const doDestino = linhas.filter((outra) => outra.destino === destino);
    const doKit = linhasDoMesmoKit(
      linha,
      doDestino.map((outra) => outra.linha),
    );
    const incompleto = doDestino.some((outra) => outra.falta !== undefined && doKit.includes(outra.linha));
    return incompleto ? { destino, linha, falta: direitos?.nomeDoKit(linha) } : resolvida;
  });
}
