/*
 * Lays out the facts, lots, past purchases and price bands of one product. It reads the loaded
 * data and the negotiation around it, and changes neither. Facts and lots follow the price line
 * now chosen, while the bands are worked out with the negotiation's own context and price rules,
 * so that they match what typing each quantity would give. The flags of the account decide on
 * columns and units.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Base64ImgUtil } from '../../../public/aparelho/base64-img.util';
import { type Coluna, textoDe } from '../../../public/arquivos/documento';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { QuadroComponent } from '../../../public/lista/quadro.component';
import { DateUtil } from '../../../public/util/date.util';
import { reais } from '../../../public/util/reais';
import { estoqueExibido } from '../../regras/estoque';
import { faixasQueValem } from '../../regras/faixas';
import { recalculaPreco } from '../../regras/preco';
import { ImagemProdutoComponent } from '../../../public/aparelho/imagem-produto/imagem-produto.component';
import { ContaPipe } from '../../../public/util/conta.pipe';
import type { DadosDaNegociacao, LoteDaEmpresa } from '../../precos/dados-da-negociacao';
import type { NegociacaoBase } from './negociacao-base';

type Compra = DadosDaNegociacao['ultimoPrecoProdutoCliente'][number];
/**
 * One row of the band table. The valor is the price after the discount, with the ST on top unless
 * the account leaves it out.
 */
interface FaixaNoQuadro {
  quantidade: number;
  desconto: number;
  valor: number;
}

/** What there is to know about the product, folded until the seller asks. */
@Component({
  selector: 'app-painel-do-produto',
  templateUrl: './painel-do-produto.component.html',
  styleUrl: './painel-do-produto.component.css',
  imports: [ContaPipe, ImagemProdutoComponent, QuadroComponent],
})
export class PainelDoProdutoComponent {
  private readonly base64ImgUtil = inject(Base64ImgUtil);
  private readonly dateUtil = inject(DateUtil);
  private readonly flags = inject(ValidaFlagsUtil);

  readonly p = input.required<NegociacaoBase>();
  readonly dados = input.required<DadosDaNegociacao>();

  /** Some accounts don't tell their sellers how many units there are. */
  protected readonly colunasDosLotes = computed((): readonly Coluna<LoteDaEmpresa>[] => {
    const { hideEstoque, usaEstoqueAmb, ocultaEstoqueDetalheProduto } = this.flags;
    // One of the three flags is enough to drop the stock column; the other columns keep their
    // order.
    const semUnidades = hideEstoque || usaEstoqueAmb || ocultaEstoqueDetalheProduto;
    return [
      { titulo: 'Estabelecimento', campo: 'fantasia' },
      ...(semUnidades ? [] : [{ titulo: 'Estoque', campo: 'quantidade', formato: 'numero' } as const]),
      { titulo: 'Lote', campo: 'lote', formato: 'codigo' },
      { titulo: 'Validade', campo: 'validadeLote', formato: 'data' },
    ];
  });
  /** The distributor counts what was bought in units, also where the seller types boxes. */
  private readonly emUnidades = this.flags.usaRegraVolumeSankhya;
  protected readonly colunasDasCompras: readonly Coluna<Compra>[] = [
    { titulo: 'Data', campo: 'dataPedido', formato: 'data' },
    { titulo: this.emUnidades ? 'Unidades' : 'Quantidade', campo: 'quantidade', formato: 'numero' },
    { titulo: 'Preço', campo: 'valorLiquidoItem', formato: 'reais' },
  ];
  protected readonly resumoDe = ({ dataPedido, quantidade, valorLiquidoItem }: Compra) =>
    `${textoDe(quantidade, 'numero')}${this.emUnidades ? ' un.' : ''} × ${reais(valorLiquidoItem)} em ${textoDe(dataPedido, 'data')}`;
  protected readonly colunasDasFaixas: readonly Coluna<FaixaNoQuadro>[] = [
    { titulo: 'Qtd.', campo: 'quantidade', formato: 'numero' },
    { titulo: 'Desc. Máx.', campo: 'desconto', formato: 'porcento' },
    { titulo: 'Vlr. + Desc. + ST', campo: 'valor', formato: 'reais' },
  ];

  private readonly linha = computed(() => this.p().negociacao()?.linha);
  protected readonly fatos = computed(() => {
    const dados = this.dados();
    const linha = this.linha();
    // Until a price is chosen, the facts work with the lots as loaded. After that, the ERP's
    // estoqueLote for the chosen line takes their place.
    const produto = {
      dados,
      linha,
      lotes: linha ? this.p().regras().estoqueLote(linha, dados) : dados.lotes,
      flags: this.flags,
      data: (texto: string) => this.dateUtil.padronizeDate(texto),
    };
    // Each fact is a function of the product. One that answers null or undefined becomes an empty
    // list, which flatMap drops.
    return this.p().conteudo.fatosDoProduto.flatMap((fato) => fato(produto) ?? []);
  });
  protected readonly lotes = computed(() => {
    const numeroLote = this.linha()?.numeroLote;
    // A price tied to a lot shows that lot alone. Only undefined lets all lots through; a null
    // would be compared like a lot number.
    const doPreco = this.dados().lotesPorEmpresa.filter(({ lote }) => numeroLote === undefined || lote === numeroLote);
    const maximo = this.flags.quantidadeMaximaParaExibicaoDeEstoque;
    // The figure is replaced in a copy, so the loaded lots stay as they are. The estoqueLote
    // counts first, and quantidade steps in where it is missing or 0.
    return doPreco.map((lote) => ({
      ...lote,
      quantidade: estoqueExibido(lote.estoqueLote || lote.quantidade, maximo),
    }));
  });
  /** The same while the seller types. */
  private readonly contexto = computed(() => this.p().negociacao()?.contexto);
  /**
   * Reads nothing of the negotiation but its context. Typing makes a new negotiation around the
   * same context object, so the bands are not worked out again at each key; another price or
   * promotion brings a new context and new bands.
   */
  protected readonly faixas = computed(() => {
    const contexto = this.contexto();
    if (!contexto) return [];
    return faixasQueValem(contexto.faixasDePrecoFixo, contexto.faixasDeDesconto).map((faixa): FaixaNoQuadro => {
      const { quantidade } = faixa;
      // A fixed-price band has no discount of its own and shows 0.
      const desconto = 'desconto' in faixa ? faixa.desconto : 0;
      // Plays the band through as if the seller had typed its quantity and discount: 12% from 5
      // units on, at a base of 100, gives 88.00 before the ST.
      const digitados = [{ campo: 'descontoInserido', valor: desconto } as const];
      const venda = recalculaPreco({ quantidadeInserida: quantidade, digitados }, contexto);
      const st = this.flags.naoCalculaSt ? 0 : contexto.impostos(venda).st;
      // A price that could not be worked out counts as 0, which leaves the ST alone.
      return { quantidade, desconto, valor: (venda.precoVenda ?? 0) + st };
    });
  });

  protected async touchAbrirImgProdutoMaior(): Promise<void> {
    await this.base64ImgUtil.abrindoImgMaior('imgAws', `prod-${this.dados().produto.id}`);
  }
}
