/*
 * Shows a kit sold in boxes, works out its price while boxes are typed, and saves it with a
 * payment term. A resource loads products, gifts and terms for the kit, and linked signals take
 * their starting boxes and term from it. The boxes give the priced products, these give the total,
 * and the total decides which terms are on offer. Saving first asks recusa for a reason to stop,
 * then passes on exactly these computed values. A new load resets both the boxes and the term.
 */
import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, linkedSignal, resource, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { addIcons } from 'ionicons';
import { trashOutline } from 'ionicons/icons';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { CampoNumeroComponent } from '../../../public/formulario/campo-numero/campo-numero.component';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html, type TextoHtml } from '../../../public/lib/zumel/html';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { EsqueletoComponent } from '../../../public/lista/esqueleto.component';
import { FalhaComponent } from '../../../public/lista/falha.component';
import { conta } from '../../../public/util/conta';
import { ContaPipe } from '../../../public/util/conta.pipe';
import { contemTexto } from '../../../public/util/contem-texto';
import { reais } from '../../../public/util/reais';
import { soma } from '../../../public/util/soma';
import { maximoDeCaixas, vendeEmCaixas } from '../../regras/kit';
import { menorPedidoComPrazo, prazosPelosMinimos } from '../../regras/prazos';
import { PrazoRepository } from '../../repositories/prazo.repository';
import { type KitVorlan, KitVorlanUtil } from '../../util/kit-vorlan.util';
import { PedidoUtil } from '../../util/pedido.util';
import { sairSemLevar } from '../sair-sem-levar';
import { type ItemKitVorlan, ItensDoKitVorlan } from './itens-do-kit-vorlan';

addIcons({ trashOutline });

/** Few products need no search. */
const COM_BUSCA = 8;

/** What a kit sells in boxes and gives away, and the way into the order and out of it. Closes with true when the order has changed. */
@Component({
  selector: 'app-detalhe-kit-vorlan',
  templateUrl: './detalhe-kit-vorlan.component.html',
  styleUrl: './detalhe-kit-vorlan.component.css',
  imports: [
    CabecalhoComponent,
    CampoNumeroComponent,
    ContaPipe,
    CurrencyPipe,
    DecimalPipe,
    EscolhaComponent,
    EsqueletoComponent,
    FalhaComponent,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    IonSearchbar,
  ],
})
export class DetalheKitVorlanComponent {
  readonly janela = inject<Janela<boolean>>(Janela);
  private readonly itensDoKit = inject(ItensDoKitVorlan);
  private readonly kitVorlanUtil = inject(KitVorlanUtil);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly messageService = inject(MessageService);
  private readonly prazoRepository = inject(PrazoRepository);
  private readonly flags = inject(ValidaFlagsUtil);

  readonly kitVorlan = input.required<KitVorlan>();

  readonly carga = resource({
    // Only the input starts a new load. The loader runs untracked, so a change in the order does
    // not reload the products or wipe typed boxes.
    params: () => this.kitVorlan(),
    loader: async ({ params: kit }) => {
      // Without an order the terms are looked up with client 0.
      const clienteId = this.pedidoUtil.pedidoTemp()?.clienteId ?? 0;
      const [lido, prazosAux] = await Promise.all([
        this.itensDoKit.carrega(kit),
        this.prazoRepository.findAllWithPrazoKitVorlan({ ...kit, clienteId }),
      ]);
      return { ...lido, prazosAux };
    },
  });
  /**
   * hasValue() is asked first because reading the value after a failed load throws. Undefined
   * therefore covers both loading and failure, and the values below fall back to empty lists.
   */
  private readonly lido = computed(() => (this.carga.hasValue() ? this.carga.value() : undefined));
  readonly acabou = computed(() => !!this.lido()?.acabou);
  /** The order holds it once, whichever company sells it. */
  protected readonly deOutraEmpresa = computed(() => {
    // Compares by code and leaves out the same company, so a kit that this company already has in
    // the order does not count.
    const { cod_cond, empresaId } = this.kitVorlan();
    return this.pedidoUtil.kits().some((kit) => kit.cod_cond === cod_cond && kit.empresaId !== empresaId);
  });
  /** Without an order there is only something to look up. */
  protected readonly comPedido = computed(() => !!this.pedidoUtil.pedidoTemp()?.id);

  /**
   * Boxes by product, kept apart from the loaded items so that mudou can compare the two. Before
   * the load it is an empty map.
   */
  private readonly caixas = linkedSignal(
    () => new Map(this.lido()?.itens.map(({ produtoId, caixas }) => [produtoId, caixas])),
  );
  readonly produtos = computed(() =>
    (this.lido()?.itens ?? []).map((item) => {
      const caixas = this.caixas().get(item.produtoId) ?? 0;
      // One that is not taken shows the price at which it would start.
      const vendido = vendeEmCaixas(item, caixas || 1, this.flags.casasDecimais);
      const { quantidadeComprada, valorLiquidoItem, valorSt } = vendido;
      // With 0 boxes this stops at 0, although vendido was worked out for one box. Two boxes of 6
      // at 9.5 with no valorSt give 12 × 9.5 = 114.
      const total = caixas && quantidadeComprada * (valorLiquidoItem + valorSt);
      // The order of the spreads matters: the sale overrides the loaded item, and the typed boxes
      // override the loaded ones.
      return { ...item, ...vendido, caixas, maximo: maximoDeCaixas(item), total };
    }),
  );
  protected readonly brindes = computed(() => this.lido()?.brindes ?? []);
  readonly totalMaisSt = computed(() => soma(this.produtos(), ({ total }) => total, 2));

  protected readonly textSearch = signal('');
  protected readonly comBusca = computed(() => this.produtos().length > COM_BUSCA);
  /**
   * Narrows only this list; the total, the checks and the saving go on using produtos, so a search
   * hides products without removing them.
   */
  protected readonly produtosLista = computed(() =>
    this.produtos().filter(({ nome, codigoBarra, principioAtivo, nomeFabricante, produtoId }) =>
      contemTexto(this.textSearch(), nome, codigoBarra, principioAtivo, nomeFabricante, produtoId),
    ),
  );

  /**
   * Renames the kit's two limits to the names that both term rules expect.
   */
  private readonly minimos = computed(() => {
    const { minValor, parcelaMinima } = this.kitVorlan();
    return { valorMinimoPedido: minValor, valorMinimoParcela: parcelaMinima };
  });
  /**
   * Depends on the total, so typing boxes can bring terms in or take them away.
   */
  readonly prazos = computed(() =>
    prazosPelosMinimos(this.lido()?.prazosAux ?? [], this.minimos(), this.totalMaisSt()),
  );
  protected readonly opcoes = computed(() =>
    this.prazos().map(({ codigoPrazo, descricao }) => ({ valor: codigoPrazo, texto: descricao })),
  );
  /**
   * Leaves the current total out, and so can tell how much a kit needs when no term is within
   * reach yet.
   */
  private readonly menorComPrazo = computed(() => menorPedidoComPrazo(this.lido()?.prazosAux ?? [], this.minimos()));
  /** What the field says without a term. */
  protected readonly semPrazo = computed(() => {
    if (this.prazos().length) return 'Escolha';
    const minimo = this.menorComPrazo();
    return minimo ? `A partir de ${reais(minimo)}` : 'NENHUM PRAZO DISPONÍVEL!';
  });
  /**
   * Keeps the chosen code even while the total is too low for it. prazo below is undefined during
   * that time and finds the term again once the total is back.
   */
  readonly codigoPrazo = linkedSignal(() => this.lido()?.codigoPrazo);
  /** None either while the kit does not reach the one chosen. */
  readonly prazo = computed(() => this.prazos().find(({ codigoPrazo }) => codigoPrazo === this.codigoPrazo()));

  /** What was typed or chosen here would be gone with the window. */
  protected readonly mudou = computed(() => {
    const lido = this.lido();
    if (!lido) return false;
    // Compares with the loaded boxes, so typing a number and then the former one again counts as
    // no change.
    const outrasCaixas = lido.itens.some(({ produtoId, caixas }) => caixas !== this.caixas().get(produtoId));
    return outrasCaixas || this.codigoPrazo() !== lido.codigoPrazo;
  });

  readonly touchVoltar = toque('sair do kit!', async () => {
    if (await sairSemLevar(this.messageService)) await this.janela.fecha();
  });

  touchDigitar({ produtoId }: ItemKitVorlan, caixas: number | null): void {
    // Makes a new Map, because a signal compares by reference and would not announce a change made
    // inside the old one. An emptied field becomes 0 boxes.
    this.caixas.update((atuais) => new Map(atuais).set(produtoId, caixas ?? 0));
  }

  readonly touchDeletarKitPedido = toque('excluir o kit do pedido!', async () => {
    if (await this.kitVorlanUtil.perguntaEExclui(this.kitVorlan())) await this.janela.fecha(true);
  });

  readonly touchSalvarKit = toque('salvar o kit!', async () => {
    const recusa = this.recusa();
    if (recusa) return this.messageService.alertaComOk('atencao', recusa);
    // Products left at 0 boxes still carry the quantity of one box, shown as a starting price, so
    // they have to be dropped before saving.
    const levados = this.produtos().filter(({ caixas }) => caixas > 0);
    await this.kitVorlanUtil.salvaKit(this.kitVorlan(), {
      prazo: this.prazo(),
      valorTotalBruto: this.totalMaisSt(),
      itens: levados.map(
        ({ produtoId, quantidadeComprada, valor, percDescontoAplicado, valorLiquidoItem, valorSt }) => {
          // Picks the fields one by one, so that boxes, limits and descriptions stay out of what
          // is saved.
          return { produtoId, quantidadeComprada, valor, percDescontoAplicado, valorLiquidoItem, valorSt };
        },
      ),
      brindes: this.brindes().map(({ produtoId, quantBrinde }) => ({ produtoId, quantidadeBrinde: quantBrinde })),
    });
    await this.janela.fecha(true);
  });

  /** The first thing that keeps the kit out of the order. */
  private recusa(): TextoHtml | undefined {
    // The order decides which message is seen: missing products come first, then limits, and the
    // term last, because it depends on a total that the earlier points can still change. Until the
    // load is done the list is empty and the request to choose products is the answer.
    const produtos = this.produtos();
    if (this.lido()?.incompleto) {
      return html`O Kit está incompleto: um produto obrigatório <text>não está na sua lista de produtos!</text>`;
    }
    const falta = produtos.find(({ fixo, caixas }) => fixo && !caixas);
    if (falta) return html`<b>${falta.nome}</b><br /><br />é obrigatório neste kit!`;
    // The limit is in boxes, not units: 40 units in boxes of six allow 6, so 7 is refused.
    const demais = produtos.find(({ caixas, maximo }) => caixas > maximo);
    if (demais)
      return html`<b>${demais.nome}</b><br /><br />O kit tem no máximo
        <b>${conta(demais.maximo, 'caixa', 'caixas')}</b>.`;
    if (!produtos.some(({ caixas }) => caixas)) return html`Escolha os produtos do kit!`;
    if (this.prazo()) return undefined;
    // Terms are on offer but none is chosen, or the chosen one is not among them at this total.
    if (this.prazos().length) return html`Escolha um prazo para o <b>kit</b>!`;
    // No term is within reach, so the message sets the smallest total that would open one against
    // the current total.
    const minimo = this.menorComPrazo();
    return minimo
      ? html`O <b>kit</b> exige um valor mínimo de <b>${reais(minimo)}</b>, porém tem
          <b><text>APENAS</text> ${reais(this.totalMaisSt())}</b>!`
      : undefined;
  }
}
