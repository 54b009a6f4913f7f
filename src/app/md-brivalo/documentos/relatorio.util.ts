import { inject, Service } from '@angular/core';
import { ArquivosUtil } from '../../public/arquivos/arquivos.util';
import type { Documento } from '../../public/arquivos/documento';
import { rodape } from '../../public/arquivos/monta-pdf';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { html } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import { DateUtil } from '../../public/util/date.util';
import { COLUNAS_DO_RELATORIO, type Linha, type NomeDoRelatorio } from './colunas-do-relatorio';
import { produtosComTabela } from './documento-dos-produtos';
import { DocumentoDosTitulos } from './documento-dos-titulos';

/** One figure, none, or what is overdue and what will fall due. */
export type TotalDoRelatorio = number | '' | readonly [vencido: number, aVencer: number];

type Relatorio = [
  arrayRelatorio: readonly object[],
  nomeRelatorio: NomeDoRelatorio,
  total: TotalDoRelatorio,
  /** yyyy-mm-dd, empty without a period. */
  startDate?: string,
  endDate?: string,
  vendedorSelecionado?: { id: number; nome: string } | null,
  /** What else narrows the list, in words. */
  filtros?: string,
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
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly documentoDosTitulos = inject(DocumentoDosTitulos);

  readonly footer = rodape;

  /** Asks first. */
  async montarRelatorioPdf(...relatorio: Relatorio): Promise<void> {
    const texto = html`<b>Você deseja exportar o PDF de <text>${relatorio[1]}</text>!</b>`;
    if (await this.messageService.alertaComRetorno('atencao', texto, 'Sim', 'Não')) {
      await this.gerandoRelatorio(...relatorio);
    }
  }

  async gerandoRelatorio(...relatorio: Relatorio): Promise<void> {
    const [arrayRelatorio, nomeRelatorio, total, startDate = '', endDate = '', vendedorSelecionado, filtros] =
      relatorio;
    const dias = [startDate, endDate].map((dia) => this.dateUtil.padronizeDate(dia)).filter(Boolean);
    const documento: Documento<Linha> = {
      titulo: nomeRelatorio,
      dados: [
        ['Data', this.dateUtil.hoje()],
        ['Período', dias.join(' a ')],
        ['Vendedor', vendedorSelecionado && `${vendedorSelecionado.id} - ${vendedorSelecionado.nome}`],
        ['Filtros', filtros],
        ['Registros', arrayRelatorio.length],
      ],
      colunas: COLUNAS_DO_RELATORIO[nomeRelatorio],
      blocos: [{ linhas: arrayRelatorio as readonly Linha[] }],
      totais: totaisDe(total),
    };
    await this.arquivosUtil.oferecePdf(await this.completa(documento, nomeRelatorio));
  }

  /** What a report tells beside its rows. */
  private async completa(documento: Documento<Linha>, nome: NomeDoRelatorio): Promise<Documento<Linha>> {
    if (nome === 'Títulos') return this.documentoDosTitulos.completa(documento);
    return nome === 'Relatorio Produtos' ? produtosComTabela(documento, this.validaFlagsUtil.casasDecimais) : documento;
  }

  /** A sorted copy; in an order that is not known the rows stay as they are. */
  async ordernarRelatorio<L extends object>(listaParaOrdenar: readonly L[], tipoOrdenacao: string): Promise<L[]> {
    const ordem = ORDENS[tipoOrdenacao];
    if (!ordem) return [...listaParaOrdenar];
    const { campo, sentido } = ordem;
    const chave = (linha: L) => ((linha as Linha)[campo] ?? '') as string | number;
    return [...listaParaOrdenar].sort((a, b) => sentido * (Number(chave(a) > chave(b)) - Number(chave(a) < chave(b))));
  }
}

function totaisDe(total: TotalDoRelatorio): Documento<Linha>['totais'] {
  if (typeof total === 'object') {
    return [
      ['Vencido', total[0]],
      ['A vencer', total[1]],
    ];
  }
  return total ? [['Total', total]] : [];
}
