import { computed, inject, Service, signal } from '@angular/core';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { IntegracaoDaConta } from '../integracoes/integracao-da-conta';
import type { PedidoTempModel } from '../model/pedido.model';
import { escolheOpcao, type CampoDaBuscaDeProdutos, opcoesPadrao } from '../regras/opcoes-da-busca';
import { ProdutoRepository } from '../repositories/produto.repository';

const CHAVE = 'novoFiltroConsultaProdutos';

interface FiltrosDaIntegracao {
  integracao: string;
  filtros: CampoDaBuscaDeProdutos[];
}

/** What the screens around products share. */
@Service()
export class ProdutoUtil {
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly produtoRepository = inject(ProdutoRepository);

  /** Where the product search looks; the last choice of each integration outlives the app. */
  readonly opcoesDeFiltro = signal<readonly CampoDaBuscaDeProdutos[]>([]);
  /** The products that the search can show. */
  readonly qutProdutos = signal(0);

  /** The last choice, unless the account offers other places by now. */
  filtrosDisponiveis(): void {
    const padrao = this.opcoesPadrao();
    const ultimas = ultimosFiltros().find(({ integracao }) => integracao === this.integracao)?.filtros ?? [];
    const nomes = (opcoes: readonly CampoDaBuscaDeProdutos[]) => opcoes.map(({ val }) => val).join();
    this.opcoesDeFiltro.set(nomes(ultimas) === nomes(padrao) ? ultimas : padrao);
  }

  /** Answers the tap on an option. A search always looks somewhere. */
  checkIfFiltroSelecionado(val: string): void {
    const opcoes = escolheOpcao(this.opcoesDeFiltro(), val, this.validaFlagsUtil.usaFiltroProdutosDinamico);
    this.opcoesDeFiltro.set(opcoes.some(({ isChecked }) => isChecked) ? opcoes : this.opcoesPadrao());
    this.salvarUltimoFiltroProduto();
  }

  limpaOpcoes(): void {
    this.opcoesDeFiltro.set(this.opcoesPadrao());
    this.salvarUltimoFiltroProduto();
  }

  /** Only numbers are searched for. */
  readonly checkIsMarkNumber = computed(() =>
    this.opcoesDeFiltro().every(({ val, isChecked }) => !isChecked || val === 'Cód' || val === 'Barra'),
  );

  /** Without an order: those of a company. */
  async countQutProdutosExistentes(
    pedidoTemp?: PedidoTempModel,
    apenasParaBonificacao = false,
    empresasIds?: string,
  ): Promise<void> {
    const [{ qutProdutos }] = await this.produtoRepository.countAllProdutos(
      pedidoTemp,
      apenasParaBonificacao,
      empresasIds,
    );
    this.qutProdutos.set(qutProdutos);
  }

  private salvarUltimoFiltroProduto(): void {
    const dasOutras = ultimosFiltros().filter(({ integracao }) => integracao !== this.integracao);
    const desta = { integracao: this.integracao, filtros: this.opcoesDeFiltro() };
    localStorage.setItem(CHAVE, JSON.stringify([...dasOutras, desta]));
  }

  private opcoesPadrao(): CampoDaBuscaDeProdutos[] {
    return opcoesPadrao({ integracao: this.integracaoDaConta.atual, flags: this.validaFlagsUtil });
  }

  private get integracao(): string {
    return this.cargaInicialUtil.dadosGerais.emTipoIntegracao;
  }
}

function ultimosFiltros(): FiltrosDaIntegracao[] {
  return JSON.parse(localStorage.getItem(CHAVE) ?? '[]') as FiltrosDaIntegracao[];
}
