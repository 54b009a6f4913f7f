import { computed, inject, Service, signal } from '@angular/core';
import { OpcoesGuardadas } from '../../public/conta/opcoes-guardadas';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { IntegracaoDaConta } from '../contrato/integracao-da-conta';
import type { PedidoTempModel } from '../model/pedido.model';
import { escolheOpcao, type CampoDaBuscaDeProdutos, opcoesPadrao } from '../regras/opcoes-da-busca';
import { ProdutoRepository } from '../repositories/produto.repository';

/** What the screens around products share. */
@Service()
export class ProdutoUtil {
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly produtoRepository = inject(ProdutoRepository);

  /** Where the product search looks; the last choice of each integration outlives the app. */
  readonly opcoesDeFiltro = signal<readonly CampoDaBuscaDeProdutos[]>([]);
  private readonly opcoesGuardadas = new OpcoesGuardadas<CampoDaBuscaDeProdutos>('novoFiltroConsultaProdutos');
  /** The products that the search can show. */
  readonly qutProdutos = signal(0);

  /** The last choice, unless the account offers other places by now. */
  filtrosDisponiveis(): void {
    const padrao = this.opcoesPadrao();
    const ultimas = this.opcoesGuardadas.le();
    const nomes = (opcoes: readonly CampoDaBuscaDeProdutos[]) => opcoes.map(({ val }) => val).join();
    this.opcoesDeFiltro.set(nomes(ultimas) === nomes(padrao) ? ultimas : padrao);
  }

  /** Answers the tap on an option. A search always looks somewhere. */
  checkIfFiltroSelecionado(val: string): void {
    const opcoes = escolheOpcao(this.opcoesDeFiltro(), val, this.validaFlagsUtil.usaFiltroProdutosDinamico);
    this.opcoesDeFiltro.set(opcoes.some(({ isChecked }) => isChecked) ? opcoes : this.opcoesPadrao());
    this.opcoesGuardadas.guarda(this.opcoesDeFiltro());
  }

  limpaOpcoes(): void {
    this.opcoesDeFiltro.set(this.opcoesPadrao());
    this.opcoesGuardadas.guarda(this.opcoesDeFiltro());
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

  private opcoesPadrao(): CampoDaBuscaDeProdutos[] {
    return opcoesPadrao({ integracao: this.integracaoDaConta.atual, flags: this.validaFlagsUtil });
  }
}
