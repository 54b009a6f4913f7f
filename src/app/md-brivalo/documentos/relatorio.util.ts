/*
 * Turns the rows of a screen's list into a document with heading data, one block of rows and
 * totals, and offers it as a PDF. One method asks the user and, on yes, hands its arguments
 * unchanged to the other, which builds the document and asks nothing when called directly. Rows
 * are printed in the order they arrive, so sorting them is a separate call that has to come
 * before.
 */
import { inject, Service } from '@angular/core';
import { ArquivosUtil } from '../../public/arquivos/arquivos.util';
import { type Coluna, type Documento, textoDe, type Total } from '../../public/arquivos/documento';
import { rodape } from '../../public/arquivos/monta-pdf';
import { html } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import { DateUtil } from '../../public/util/date.util';

/** One figure, none, or what is overdue and what will fall due. */
export type TotalDoRelatorio = number | '' | readonly [vencido: number, aVencer: number];

/** What a list on paper has of its own. */
export interface FormaDaLista<L> {
  colunas: readonly Coluna<L>[];
  /** What else narrows the list, in words. */
  filtros?: string;
  /** Adds what the list tells beside its rows. */
  completa?(documento: Documento<L>): Documento<L> | Promise<Documento<L>>;
}

/**
 * A tuple lets both methods share one argument list and forward it whole. The question reads the
 * name by its position, so an entry put before it would shift that.
 */
type ListaParaPdf<L> = [
  arrayRelatorio: readonly L[],
  nomeRelatorio: string,
  total: TotalDoRelatorio,
  /** yyyy-mm-dd, empty without a period. */
  startDate: string,
  endDate: string,
  vendedorSelecionado: { id: number; nome: string } | undefined,
  forma: FormaDaLista<L>,
];

const ORDENS: Record<string, { campo: string; sentido: 1 | -1 }> = {
  Crescente: { campo: 'dataUltimaFatura', sentido: 1 },
  Decrescente: { campo: 'dataUltimaFatura', sentido: -1 },
  'Menor Valor': { campo: 'totalValor', sentido: 1 },
  'Maior Valor': { campo: 'totalValor', sentido: -1 },
};

/** Lists of the screens as PDF. */
@Service()
export class RelatorioUtil {
  private readonly messageService = inject(MessageService);
  private readonly arquivosUtil = inject(ArquivosUtil);
  private readonly dateUtil = inject(DateUtil);

  readonly footer = rodape;

  /** Asks first. */
  async montarRelatorioPdf<L extends object>(...relatorio: ListaParaPdf<L>): Promise<void> {
    const texto = html`<b>Você deseja exportar o PDF de <text>${relatorio[1]}</text>?</b>`;
    if (await this.messageService.alertaComRetorno('atencao', texto, 'Sim', 'Não')) {
      await this.gerandoRelatorio(...relatorio);
    }
  }

  async gerandoRelatorio<L extends object>(...relatorio: ListaParaPdf<L>): Promise<void> {
    const [arrayRelatorio, nomeRelatorio, total, startDate, endDate, vendedorSelecionado, forma] = relatorio;
    // Days that come out empty are dropped before joining: two are joined by " a ", a single one
    // stands alone.
    const dias = [startDate, endDate].map((dia) => this.dateUtil.padronizeDate(dia)).filter(Boolean);
    const documento: Documento<L> = {
      titulo: nomeRelatorio,
      dados: [
        ['Data', this.dateUtil.hoje()],
        ['Período', dias.join(' a ')],
        ['Vendedor', vendedorSelecionado && `${vendedorSelecionado.id} - ${vendedorSelecionado.nome}`],
        ['Filtros', forma.filtros],
        ['Registros', textoDe(arrayRelatorio.length, 'numero')],
      ],
      colunas: forma.colunas,
      blocos: [{ linhas: arrayRelatorio }],
      totais: totaisDe(total),
    };
    // What `completa` returns, at once or later, replaces the document; without it the plain one
    // goes out.
    await this.arquivosUtil.oferecePdf((await forma.completa?.(documento)) ?? documento);
  }

  /** A sorted copy; in an order that is not known the rows stay as they are. */
  async ordernarRelatorio<L extends object>(listaParaOrdenar: readonly L[], tipoOrdenacao: string): Promise<L[]> {
    const ordem = ORDENS[tipoOrdenacao];
    if (!ordem) return [...listaParaOrdenar];
    const { campo, sentido } = ordem;
    // A missing value counts as '', which sorts before other text and compares as 0 with numbers.
    const chave = (linha: L) => ((linha as Record<string, unknown>)[campo] ?? '') as string | number;
    // Comparing instead of subtracting works for text too. For "Maior Valor" with 5 and 8 the
    // difference is -1, times -1 gives 1, so 8 goes first; equal rows keep their order.
    return [...listaParaOrdenar].sort((a, b) => sentido * (Number(chave(a) > chave(b)) - Number(chave(a) < chave(b))));
  }
}

function totaisDe(total: TotalDoRelatorio): readonly Total[] {
  if (typeof total === 'object') {
    return [
      ['Vencido', total[0]],
      ['A vencer', total[1]],
    ];
  }
  // Zero gives no total line, whereas the pair above prints both figures even at 0.
  return total ? [['Total', total]] : [];
}
