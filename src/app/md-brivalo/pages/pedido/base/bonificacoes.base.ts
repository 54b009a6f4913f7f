/*
 * Gives the bonus tab of an order wizard its data and actions; the wizards extend it. The lists
 * are signals of `PedidoUtil`, shared with the rest of the order. Each entering prepares the
 * working tables and updates the order's header. Adding, changing or deleting a single product
 * ends with that same header update, while a product that came from a combo is changed by opening
 * its combo.
 */
import { computed, Directive, inject, signal, type Type } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { html } from '../../../../public/lib/zumel/html';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { SQLiteBrivaloProvider } from '../../../../public/providers/sqlite-brivalo.provider';
import { GRUPO_BONIFICACAO_VERBA } from '../../../../public/providers/tabelas-de-trabalho';
import { ItensBonificacaoQuarvoComponent } from '../../../components/combo/itens-bonificacao-quarvo.component';
import { AbreNegociacao } from '../../../components/negociacao/abre-negociacao';
import { ItemPedidoBonificacaoTempRepository } from '../../../repositories/item-pedido-bonificacao-temp.repository';
import type { ItemDaLista } from '../../../repositories/repositorio-itens';
import type { ComboDoPedido } from '../../../util/combo-pedido-bonificacao.util';
import type { Bonificado } from '../../../util/pedido-aberto';
import { ProdutoPage } from '../../produto/produto.page';
import { AbaDoPedido } from './aba-do-pedido';

/** What goes with an order for free: paid from the seller's budget, or earned by what it sells. */
@Directive()
export abstract class BonificacoesBase extends AbaDoPedido implements ViewWillEnter {
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly janelaService = inject(JanelaService);
  private readonly abreNegociacao = inject(AbreNegociacao);
  private readonly bonificacaoRepository = inject(ItemPedidoBonificacaoTempRepository);
  private readonly banco = inject(SQLiteBrivaloProvider);

  /** What the ERP adds above the list. */
  readonly blocos: readonly Type<unknown>[] = [];

  /**
   * The same signal object as in `PedidoUtil` and not a copy, so a change made there shows here
   * without a reload.
   */
  readonly produtosBonificados = this.pedidoUtil.produtosBonificados;
  /** Undefined where the account has none; then the tab has no segments. */
  readonly combos = this.pedidoUtil.combos;
  readonly segmentValue = signal<'combos' | 'produtos'>('combos');
  readonly bonificados = this.pedidoUtil.bonificados;
  /**
   * An ERP without `botaoBonusPorLinha` allows bonuses outright; one with it also needs
   * `linhaDeProdutosParaBonificacao` to be set for the account.
   */
  readonly podeBonificar = computed(
    () => !this.v.botaoBonusPorLinha || Boolean(this.validaFlagsUtil.linhaDeProdutosParaBonificacao),
  );

  readonly carregar = toque('carregar as bonificações!', async () => {
    // Awaited first, so that the tables of this group are there by the time the header is updated.
    await this.banco.criaGrupos(GRUPO_BONIFICACAO_VERBA);
    await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
  });

  touchSegmentChanged(segmento: unknown): void {
    // The cast checks nothing at run time: the template has to pass "combos" or "produtos".
    this.segmentValue.set(segmento as 'combos' | 'produtos');
  }

  /**
   * The field wraps a call to the protected method, so a wizard can override `abrirCombo` and keep
   * the wrapper with its error text. The other pairs of field and method here work the same way.
   */
  readonly touchInserirItensBonificacao = toque('abrir o combo!', (combo: ComboDoPedido) => this.abrirCombo(combo));

  protected async abrirCombo(comboEscolhido: ComboDoPedido): Promise<void> {
    if (this.enviado()) {
      const texto = 'Você não pode abrir ou alterar um combo de bonificação já enviado!';
      return this.messageService.alertaComOkGif('atencao', texto);
    }
    // The `!` relies on an open order; without one this line throws.
    const empresaId = this.pedidoTemp()!.empresaId;
    await this.janelaService.abreJanela(ItensBonificacaoQuarvoComponent, { comboEscolhido, empresaId });
  }

  readonly touchAbrirListaDeProdutos = toque('abrir a lista de produtos!', () => this.abrirListaDeProdutos());

  protected async abrirListaDeProdutos(): Promise<void> {
    // `destino` marks the chosen products as bonuses. The products already in the order go along
    // for the list to take into account.
    await this.janelaService.abreJanela(ProdutoPage, {
      pedidoTemp: this.pedidoTemp(),
      itensPedidoTemp: this.pedidoUtil.produtosInseridosPedido(),
      exibePrecoListaProduto: this.validaFlagsUtil.exibePrecoListaProduto,
      exibeListaMultiItensPedido: true,
      destino: 'bonificacao',
    });
    await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
  }

  /** What a combo gives is changed there. */
  readonly touchAlterarProdutoBonificadoSelecionado = toque('alterar a bonificação!', async (produto: Bonificado) => {
    // `Bonificado` covers two shapes, and `codigoCombo` tells them apart: a product without it is
    // a single bonus with a line of its own, to be changed directly.
    if (!('codigoCombo' in produto)) return this.alterarProduto(produto);
    // Where the account has no combos, or none with this code, nothing opens.
    const combo = this.combos()?.combos.find(({ codigoCombo }) => codigoCombo === produto.codigoCombo);
    if (combo) await this.abrirCombo(combo);
  });

  protected async alterarProduto(produto: ItemDaLista): Promise<void> {
    // `podeAlterar` tells the seller the reason itself, so a plain return is enough.
    if (!(await this.podeAlterar())) return;
    await this.abreNegociacao.abre({ produtoListagem: produto, destino: 'bonificacao' });
    await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
  }

  readonly touchExcluirProdutoBonificadoSelecionado = toque('excluir a bonificação!', (produto: ItemDaLista) =>
    this.excluirProduto(produto),
  );

  protected async excluirProduto(produto: ItemDaLista): Promise<void> {
    // Permission is checked before the question, so nobody confirms a deletion that would then be
    // refused.
    if (!(await this.podeAlterar())) return;
    const texto = html`Deseja excluir o produto bonificado abaixo?<br /><br /><b>${produto.nome}.</b>`;
    if (!(await this.messageService.alertaComRetorno('deleteItem', texto, 'Excluir'))) return;
    // Handed over as a function, so that the deletion runs inside `mudaLinhas`. It goes by the id
    // of the line, not by that of the product.
    await this.pedidoUtil.mudaLinhas(() => this.bonificacaoRepository.delete(produto.itemPedidoTempId));
    await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
  }

  ionViewWillEnter(): Promise<void> {
    // Ionic keeps pages alive in its navigation stack, so this hook also runs on coming back, when
    // `ngOnInit` would not.
    return this.carregar();
  }
}
