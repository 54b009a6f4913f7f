import { inject, signal } from '@angular/core';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { Lista, type Pagina } from '../../../public/lista/lista';
import type { ProdutoDaContagem } from '../../model/produto-listagem.dto';
import { EmpresaRepository } from '../../repositories/empresa.repository';
import { type FiltroDaContagem, ProdutoRepository } from '../../repositories/produto.repository';

/** Products, each with all its rows. */
const POR_PAGINA = 40;

/** The products of all companies, from which a shelf is counted, and those counted. */
export class BuscaDaContagem {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly empresaRepository = inject(EmpresaRepository);
  private readonly produtoRepository = inject(ProdutoRepository);
  private listaIdsEmpresas = '';

  /** Texts that narrow the list one after the other, and the one that is being typed. */
  readonly filtros = signal<readonly string[]>([]);
  readonly textoPesquisa = signal('');
  readonly produtos = new Lista((pagina) => this.busca(pagina), POR_PAGINA);
  readonly contados = new Lista(() => this.acha({ apenasContados: true }));

  async abre(): Promise<void> {
    const unidades = await this.empresaRepository.findAll();
    this.listaIdsEmpresas = unidades.map(({ id }) => id).join();
    await Promise.all([this.contados.carrega(), this.produtos.carrega()]);
  }

  async pesquisa(texto: string): Promise<void> {
    this.textoPesquisa.set(texto);
    await this.produtos.carrega();
  }

  /** The text goes on narrowing the list while the next one is typed. */
  async filterProdutos(texto: string): Promise<void> {
    if (!texto.trim()) return;
    this.filtros.update((filtros) => [...filtros, texto.trim()]);
    await this.pesquisa('');
  }

  async tiraFiltro(texto: string): Promise<void> {
    this.filtros.update((filtros) => filtros.filter((outro) => outro !== texto));
    await this.produtos.carrega();
  }

  async refreshProduto(): Promise<void> {
    this.filtros.set([]);
    await this.pesquisa('');
  }

  /** What is not among the products left is looked for among all. */
  private async busca({ limite, offset }: Pagina): Promise<ProdutoDaContagem[]> {
    const digitado = this.textoPesquisa();
    const textos = [...this.filtros(), digitado].filter((texto) => texto.trim());
    const produtosLidos = offset ? new Set(this.produtos.linhas().map(({ id }) => id)).size : 0;
    const achados = await this.acha({ textos, limite, offset: produtosLidos });
    if (achados.length || offset || textos.length < 2) return achados;
    const ultimo = textos.slice(-1);
    const entreTodos = await this.acha({ textos: ultimo, limite });
    if (entreTodos.length && digitado === this.textoPesquisa()) this.filtros.set(digitado.trim() ? [] : ultimo);
    return entreTodos;
  }

  private acha(filtro: FiltroDaContagem): Promise<ProdutoDaContagem[]> {
    const { vendedorId } = this.cargaInicialUtil.dadosGerais.vendedorEscolhido;
    return this.produtoRepository.findAllWithEmpresa(this.listaIdsEmpresas, { ...filtro, vendedorId });
  }
}
