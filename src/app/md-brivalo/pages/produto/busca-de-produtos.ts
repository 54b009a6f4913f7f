import { computed, effect, inject, signal, type Signal, untracked } from '@angular/core';
import { Lista, type Pagina } from '../../../public/lista/lista';
import { Relogio } from '../../../public/relogio';
import { dataDoBanco } from '../../../public/util/dia';
import { listaDe } from '../../../public/util/lista-de';
import {
  type ConfigFiltro,
  CONTROLADOS,
  guardaFiltro,
  NOME_DA_ORDEM,
  SEM_FILTRO,
} from '../../components/busca-produto/config-filtro';
import { InsercaoDaConta } from '../../precos/insercao-da-conta';
import type { PedidoTempModel } from '../../model/pedido.model';
import type { ProdutoListagemDto } from '../../model/produto-listagem.dto';
import type { FiltroProdutos } from '../../repositories/filtro-produtos';
import type { Destino } from '../../repositories/linhas-do-destino';
import { ProdutoRepository } from '../../repositories/produto.repository';
import { PedidoUtil } from '../../util/pedido.util';
import { PrecosDaLista } from '../../util/precos-da-lista';
import { ProdutoUtil } from '../../util/produto.util';

const POR_PAGINA = 50;
/** A product counts as new so many days after its first arrival. */
const DIAS_DE_LANCAMENTO = 30;

/** For which order and where the list looks. */
export interface AlcanceDaBusca {
  pedidoTemp?: PedidoTempModel;
  destino: Destino;
  exibePrecoListaProduto: boolean;
  listaIdsEmpresas: string;
  /** Of the promotions segment; empty for what is in any of them. */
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

  readonly textoDoFiltro = signal('');
  readonly comecaCom = signal(false);
  readonly filtro = signal<ConfigFiltro>(SEM_FILTRO);
  /** Active ingredient whose products are listed. */
  readonly similares = signal('');
  readonly produtoLancamento = signal(false);

  readonly lista = new Lista((pagina) => this.busca(pagina), POR_PAGINA);

  private readonly condicoes = computed((): FiltroProdutos => {
    const { promocoesIds, listaIdsEmpresas = '' } = this.alcance() ?? {};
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
      emPromocao:
        promocoesIds?.length === 0
          ? { dia: this.diaHa(0), empresasIds: listaDe(listaIdsEmpresas, ',').map(Number) }
          : undefined,
    };
  });

  private readonly consulta = computed(() => ({
    alcance: this.alcance(),
    filtro: this.condicoes(),
    exibeMelhorPreco: this.filtro().exibeMelhorPreco,
  }));
  private emCurso?: object;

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
    await this.lista.carrega();
    if (consulta === this.emCurso) this.aoTopo();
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
  async todos(maximo: number): Promise<ProdutoListagemDto[] | undefined> {
    const linhas = await this.busca({ limite: maximo + 1 });
    return linhas.length > maximo ? undefined : linhas;
  }

  private async busca(pagina: Pagina): Promise<ProdutoListagemDto[]> {
    const { alcance, filtro, exibeMelhorPreco } = this.consulta();
    if (!alcance) return [];
    const { pedidoTemp, destino, exibePrecoListaProduto, promocoesIds, listaIdsEmpresas } = alcance;
    if (pedidoTemp && destino === 'superOferta') {
      const daPagina = { ...filtro, ...pagina };
      // The term of the order is not that of its super offer.
      return this.comOferta(await this.produtoRepository.findAllSuperOferta(daPagina, listaIdsEmpresas, pedidoTemp));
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
          promocoesIds,
          pedidoTemp,
          paraBonificacao,
          precos,
        ));
    const comPreco = exibePrecoListaProduto
      ? await this.precosDaLista.completa(produtos, pedidoTemp, exibeMelhorPreco)
      : produtos;
    return promocoesIds === undefined ? comPreco : this.comOferta(comPreco, pedidoTemp);
  }

  private async comOferta(
    produtos: readonly ProdutoListagemDto[],
    pedidoTemp?: PedidoTempModel,
  ): Promise<ProdutoListagemDto[]> {
    const { passos } = await this.insercaoDaConta.insercao();
    const venda = pedidoTemp ? await passos.vendaDoPedido() : {};
    const comPassos = passos.regras.integracao.promocoes.includes('cmv');
    return produtos.map((produto) => {
      const { precoOfertado, descontoOfertado, quantidadeOfertada } = produto;
      if (!precoOfertado) return produto;
      const promocao = { ...produto, precoProduto: precoOfertado, percentualDesconto: descontoOfertado ?? 0 };
      return {
        ...produto,
        precoPromocao: passos.comPreco(promocao, venda).precoVenda,
        quantidadeOfertada: comPassos && (quantidadeOfertada ?? 0) > 1 ? quantidadeOfertada : undefined,
      };
    });
  }

  private diaHa(dias: number): string {
    const dia = this.relogio.agora();
    dia.setDate(dia.getDate() - dias);
    return dataDoBanco(dia);
  }
}
