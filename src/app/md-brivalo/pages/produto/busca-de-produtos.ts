import { computed, effect, inject, signal, type Signal, untracked } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { Lista, type Pagina } from '../../../public/lista/lista';
import { Relogio } from '../../../public/relogio';
import { dataDoBanco } from '../../../public/util/dia';
import {
  type ConfigFiltro,
  CONTROLADOS,
  guardaFiltro,
  NOME_DA_ORDEM,
  SEM_FILTRO,
} from '../../components/busca-produto/config-filtro';
import { InsercaoDaConta } from '../../precos/insercao-da-conta';
import { precoNaCesta } from '../../precos/na-cesta-ol';
import type { Oferta } from '../../precos/ofertas-do-pedido';
import type { RegrasDaNegociacao } from '../../precos/regras-da-negociacao';
import type { PedidoTempModel } from '../../model/pedido.model';
import type { ProdutoListagemDto } from '../../model/produto-listagem.dto';
import type { FiltroProdutos } from '../../repositories/filtro-produtos';
import { quantidadeComUnidade } from '../../regras/unidades';
import type { Destino } from '../../repositories/linhas-do-destino';
import { ProdutoRepository } from '../../repositories/produto.repository';
import { PedidoUtil } from '../../util/pedido.util';
import { PrecosDaLista } from '../../precos/precos-da-lista';
import { ProdutoUtil } from '../../util/produto.util';

const POR_PAGINA = 50;
const SEM_OFERTAS: readonly Oferta[] = [];
/** A product counts as new so many days after its first arrival. */
const DIAS_DE_LANCAMENTO = 30;

/** For which order and where the list looks. */
export interface AlcanceDaBusca {
  pedidoTemp?: PedidoTempModel;
  destino: Destino;
  /** What the basket of the logistics operator can have. */
  naCesta?: boolean;
  exibePrecoListaProduto: boolean;
  listaIdsEmpresas: string;
  /** Of the promotions segment; empty for all of them. */
  promocoesIds?: readonly number[];
}

/** A choice that narrows the list, to show and to take back. */
export interface FichaDaBusca {
  texto: string;
  limpa: () => void;
}

/** The product list and all that narrows it. Every choice holds together with the others and answers at once. */
export class BuscaDeProdutos {
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly precosDaLista = inject(PrecosDaLista);
  private readonly insercaoDaConta = inject(InsercaoDaConta);
  private readonly produtoUtil = inject(ProdutoUtil);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly relogio = inject(Relogio);
  private readonly flags = inject(ValidaFlagsUtil);

  readonly textoDoFiltro = signal('');
  readonly comecaCom = signal(false);
  readonly filtro = signal<ConfigFiltro>(SEM_FILTRO);
  /** Active ingredient whose products are listed. */
  readonly similares = signal('');
  readonly produtoLancamento = signal(false);

  readonly lista = new Lista((pagina) => this.busca(pagina), POR_PAGINA);
  /**
   * Of the promotions segment, else of the promotion that the header names, once they are read, as the order stands: what
   * goes into it may take a promotion with it.
   */
  readonly ofertas = signal<readonly Oferta[] | undefined>(undefined);
  /** Those that the seller may choose from: of the promotions segment alone, and undefined until they are read. */
  readonly promocoes = signal<readonly Oferta[] | undefined>(undefined);
  /** By which they were found. */
  private readonly regras = signal<RegrasDaNegociacao | undefined>(undefined);
  /** Where the rows on display come from. */
  private readonly listado = signal<AlcanceDaBusca | undefined>(undefined);
  readonly linhas = computed(() => this.comOfertas(this.lista.linhas(), this.listado()));

  private readonly condicoes = computed((): FiltroProdutos => {
    const filtro = this.filtro();
    const marcadas = this.produtoUtil.opcoesDeFiltro().filter(({ isChecked }) => isChecked);
    return {
      texto: this.textoDoFiltro(),
      opcoes: marcadas.map(({ val }) => val),
      comecaCom: this.comecaCom(),
      descricoes: filtro.filtros.map((nome) => ({ texto: nome, opcao: filtro.origens[nome] })),
      apenasComEstoque: filtro.estoqueZero,
      nomeGrupoProduto: filtro.classificacao,
      tabelaPreco: filtro.tabelasPrecoSelecionadas[0],
      controlado: filtro.tipMedicamento ? filtro.tipMedicamento === CONTROLADOS : undefined,
      cidadeId: filtro.maisVendidosCidade ? (this.pedidoUtil.cliente()?.cidadeId ?? 0) : undefined,
      ordem: filtro.ordernar,
      principioAtivo: this.similares(),
      novosDesde: this.produtoLancamento() ? this.diaHa(DIAS_DE_LANCAMENTO) : undefined,
    };
  });

  private readonly consulta = computed(() => ({
    alcance: this.alcance(),
    filtro: this.condicoes(),
    exibeMelhorPreco: this.filtro().exibeMelhorPreco,
  }));
  private emCurso?: object;
  /** Until the rows are those of the last key. */
  procurando: Promise<void> = Promise.resolve();

  /** What narrows the list beside text and options. */
  readonly fichas = computed((): FichaDaBusca[] => {
    const filtro = this.filtro();
    const muda = (mudanca: Partial<ConfigFiltro>) => () => this.aplica({ ...filtro, ...mudanca });
    const fichas: (FichaDaBusca | false)[] = [
      this.similares() !== '' && { texto: `Similares: ${this.similares()}`, limpa: () => this.similares.set('') },
      this.produtoLancamento() && { texto: 'Lançamentos', limpa: () => this.produtoLancamento.set(false) },
      ...filtro.filtros.map((nome) => ({
        texto: nome,
        limpa: muda({ filtros: filtro.filtros.filter((outro) => outro !== nome) }),
      })),
      filtro.classificacao !== '' && { texto: filtro.classificacao, limpa: muda({ classificacao: '' }) },
      ...filtro.tabelasPrecoSelecionadas.map((texto) => ({ texto, limpa: muda({ tabelasPrecoSelecionadas: [] }) })),
      filtro.tipMedicamento !== '' && { texto: filtro.tipMedicamento, limpa: muda({ tipMedicamento: '' }) },
      filtro.maisVendidosCidade && { texto: 'Mais vendidos na cidade', limpa: muda({ maisVendidosCidade: false }) },
      filtro.exibeMelhorPreco && { texto: 'Melhor preço', limpa: muda({ exibeMelhorPreco: false }) },
      filtro.ordernar !== '' && { texto: `Ordem: ${NOME_DA_ORDEM[filtro.ordernar]}`, limpa: muda({ ordernar: '' }) },
    ];
    return fichas.filter((ficha) => ficha !== false);
  });

  /** The list holds less than everything there is. */
  readonly estreitada = computed(() => {
    const outras = this.fichas().some(({ texto }) => !texto.startsWith('Ordem'));
    return outras || this.filtro().estoqueZero || this.textoDoFiltro().trim() !== '';
  });

  constructor(
    private readonly alcance: Signal<AlcanceDaBusca | undefined>,
    private readonly aoTopo: () => void,
  ) {
    effect(() => {
      this.consulta();
      untracked(() => void this.procura());
    });
    effect(() => {
      this.pedidoUtil.linhas.venda();
      untracked(() => void this.leOfertas(this.alcance()).catch(console.error));
    });
  }

  /** Answers a key at once instead of with the next change of the screen. */
  filtrarItens(texto: string): void {
    this.textoDoFiltro.set(texto);
    void this.procura();
  }

  private async procura(): Promise<void> {
    const consulta = this.consulta();
    if (!consulta.alcance || consulta === this.emCurso) return;
    this.emCurso = consulta;
    this.procurando = this.lista.carrega();
    await this.procurando;
    if (consulta !== this.emCurso) return;
    const nadaAchou = this.lista.estado() === 'pronta' && !this.lista.linhas().length;
    if (nadaAchou && this.similares() && this.textoDoFiltro().trim()) {
      // It is the next product that he is asked for.
      this.similares.set('');
      return this.procura();
    }
    this.listado.set(consulta.alcance);
    this.aoTopo();
  }

  /** The filter window shows the same the next time. */
  aplica(filtro: ConfigFiltro): void {
    this.filtro.set(filtro);
    guardaFiltro(filtro);
  }

  touchSelecionaFiltroComEstoque(): void {
    this.aplica({ ...this.filtro(), estoqueZero: !this.filtro().estoqueZero });
  }

  /** The search text would hide the others of the same active ingredient. */
  touchBuscaProdutosSimilares({ principioAtivo }: ProdutoListagemDto): void {
    this.textoDoFiltro.set('');
    this.similares.set(principioAtivo);
  }

  /** For another segment: text, chips and toggles go; launches, similar products, order and group stay. */
  recomeca(): void {
    this.textoDoFiltro.set('');
    this.comecaCom.set(false);
    this.filtro.update((filtro) => ({ ...filtro, filtros: [], estoqueZero: false }));
  }

  /** The products that match, unless there are more than `maximo`. */
  async todos(maximo: number): Promise<readonly ProdutoListagemDto[] | undefined> {
    const linhas = await this.busca({ limite: maximo + 1 });
    return linhas.length > maximo ? undefined : this.comOfertas(linhas, this.alcance());
  }

  private async busca(pagina: Pagina): Promise<ProdutoListagemDto[]> {
    const { alcance, filtro, exibeMelhorPreco } = this.consulta();
    if (!alcance) return [];
    const { pedidoTemp, destino, naCesta, exibePrecoListaProduto, promocoesIds, listaIdsEmpresas } = alcance;
    if (pedidoTemp && naCesta) {
      const produtos = await this.produtoRepository.findAllComPoliticaOl({ ...filtro, ...pagina }, pedidoTemp);
      return produtos.map((produto) => {
        const politica = {
          precoProduto: produto.precoOfertado ?? 0,
          percentualDesconto: produto.descontoOfertado ?? 0,
        };
        const { valorLiquidoItem } = precoNaCesta(politica, this.flags.casasDecimais);
        return { ...produto, precoPromocao: valorLiquidoItem };
      });
    }
    if (pedidoTemp && destino === 'superOferta') {
      const daPagina = { ...filtro, ...pagina };
      // The term of the order is not that of its super offer.
      return this.comSuperOferta(
        await this.produtoRepository.findAllSuperOferta(daPagina, listaIdsEmpresas, pedidoTemp),
      );
    }
    const paraBonificacao = destino === 'bonificacao';
    const precos = exibePrecoListaProduto
      ? this.precosDaLista.quais(pedidoTemp, {
          exibeMelhorPreco,
          tabelaPreco: filtro.tabelaPreco,
          empresaId: Number.parseInt(listaIdsEmpresas),
        })
      : undefined;
    const daPagina = { ...filtro, ...pagina };
    if (promocoesIds === undefined) await this.leOfertas(alcance);
    const produtos = await (promocoesIds === undefined
      ? this.produtoRepository.findAllMultiEmpresaComFiltro(
          daPagina,
          listaIdsEmpresas,
          pedidoTemp,
          paraBonificacao,
          precos,
        )
      : this.produtoRepository.findAllMultiProdutosPromocionaisComFiltro(
          daPagina,
          listaIdsEmpresas,
          [...melhores(await this.leOfertas(alcance), promocoesIds).keys()],
          pedidoTemp,
          paraBonificacao,
          precos,
        ));
    return exibePrecoListaProduto ? this.precosDaLista.completa(produtos, pedidoTemp, exibeMelhorPreco) : produtos;
  }

  /** As the negotiation window of the order finds and prices them. */
  private async leOfertas(alcance: AlcanceDaBusca | undefined): Promise<readonly Oferta[]> {
    if (!alcance) return [];
    const { pedidoTemp, promocoesIds, listaIdsEmpresas, exibePrecoListaProduto } = alcance;
    const doCabecalho = exibePrecoListaProduto && (pedidoTemp?.promocaoId || pedidoTemp?.promocaoCmvId);
    const le = async () => {
      if (!promocoesIds && !doCabecalho) return SEM_OFERTAS;
      const { ofertas, passos } = await this.insercaoDaConta.insercao();
      this.regras.set(passos.regras);
      if (!promocoesIds) return ofertas.doCabecalho();
      return pedidoTemp ? ofertas.doPedidoAberto() : ofertas.semPedido(Number.parseInt(listaIdsEmpresas));
    };
    const lidas = await le();
    if (alcance !== this.alcance()) return lidas;
    this.ofertas.set(lidas);
    this.promocoes.set(promocoesIds && lidas);
    return lidas;
  }

  /** Price and stock are those of the company that runs the promotion. A bonus begins without one. */
  private comOfertas(
    produtos: readonly ProdutoListagemDto[],
    alcance: AlcanceDaBusca | undefined,
  ): readonly ProdutoListagemDto[] {
    if (!alcance || alcance.naCesta || alcance.destino !== 'venda') return produtos;
    const ofertas = melhores(this.ofertas() ?? SEM_OFERTAS, alcance.promocoesIds);
    if (!ofertas.size) return produtos;
    return produtos.map((produto) => {
      const oferta = ofertas.get(produto.id);
      if (!oferta) return produto;
      const { promocao, linha, preco, quantidade } = oferta;
      const porCaixa = this.regras()?.unidadesNoEstoque(produto) ?? 1;
      return {
        ...produto,
        preco: produto.preco && linha.precoBase,
        estoque: linha.estoque,
        estoqueTotal: linha.estoque,
        promocaoOferecida: promocao.descricao,
        precoPromocao: preco,
        promocaoOfertadaId: promocao.promocaoId,
        empresaOfertadaId: promocao.empresaId,
        fimDaPromocao: promocao.dataHoraFim,
        ...(quantidade > 1 && {
          quantidadeOfertada: quantidade,
          minimoDaPromocao: quantidadeComUnidade(quantidade, porCaixa),
        }),
      };
    });
  }

  private async comSuperOferta(produtos: readonly ProdutoListagemDto[]): Promise<ProdutoListagemDto[]> {
    const { passos } = await this.insercaoDaConta.insercao();
    return produtos.map((produto) => {
      const { precoOfertado, descontoOfertado } = produto;
      const oferta = { precoProduto: precoOfertado ?? 0, percentualDesconto: descontoOfertado ?? 0 };
      return { ...produto, precoPromocao: passos.comPreco(oferta).precoVenda };
    });
  }

  private diaHa(dias: number): string {
    const dia = this.relogio.agora();
    dia.setDate(dia.getDate() - dias);
    return dataDoBanco(dia);
  }
}

/** The best offer of each product, of all promotions or of some. */
function melhores(ofertas: readonly Oferta[], promocoesIds: readonly number[] = []): ReadonlyMap<number, Oferta> {
  const dasPromocoes = ofertas.filter(
    ({ promocao }) => !promocoesIds.length || promocoesIds.includes(promocao.promocaoId),
  );
  return new Map(dasPromocoes.toReversed().map((oferta) => [oferta.promocao.produtoId, oferta]));
}
