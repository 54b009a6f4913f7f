import { inject, Service } from '@angular/core';
import { ArquivosUtil } from '../../public/arquivos/arquivos.util';
import type { Coluna, Documento } from '../../public/arquivos/documento';
import { geraPdf, rodape } from '../../public/arquivos/gera-pdf';
import { html } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import { DateUtil } from '../../public/util/date.util';

type Linha = Record<string, unknown>;

/** One figure, none, or what is overdue and what will fall due. */
export type TotalDoRelatorio = number | '' | readonly [vencido: number, aVencer: number];

const CLIENTE: readonly Coluna<Linha>[] = [
  { titulo: 'Cód.', campo: 'id', formato: 'codigo' },
  { titulo: 'Razão social', campo: 'razaoSocial' },
  { titulo: 'Fantasia', campo: 'fantasia' },
  { titulo: 'CPF/CNPJ', campo: 'cpfCnpj', formato: 'codigo' },
];
const PRODUTO: readonly Coluna<Linha>[] = [
  { titulo: 'Cód.', campo: 'id', formato: 'codigo' },
  { titulo: 'Produto', campo: 'nome' },
  { titulo: 'Fornecedor', campo: 'nomeFabricante' },
  { titulo: 'Estoque', campo: 'estoque', formato: 'numero' },
  { titulo: 'Unidade', campo: 'unidade', formato: 'codigo' },
];
const ULTIMA_FATURA: Coluna<Linha> = { titulo: 'Último pedido', campo: 'dataUltimaFatura', formato: 'data' };

/** By the name of the report. */
const COLUNAS = {
  Títulos: [
    { titulo: 'Número', campo: 'numeroTitulo', formato: 'codigo' },
    { titulo: 'Parcela', campo: 'parcela', formato: 'codigo' },
    { titulo: 'Tipo', campo: 'tipoTitulo' },
    { titulo: 'Vencimento', campo: 'dataVencimento', formato: 'data' },
    { titulo: 'Valor', campo: 'valorTitulo', formato: 'reais' },
    { titulo: 'Saldo', campo: 'saldo', formato: 'reais' },
  ],
  'Relatorio Produtos': [...PRODUTO, { titulo: 'Preço', campo: 'preco', formato: 'reais' }],
  Entradas: PRODUTO,
  Faturas: [
    ...CLIENTE,
    { titulo: 'Vencidos', campo: 'quantidade1', formato: 'numero' },
    { titulo: 'Valor vencido', campo: 'saldo1', formato: 'reais' },
    { titulo: 'A vencer', campo: 'quantidade', formato: 'numero' },
    { titulo: 'Valor a vencer', campo: 'saldo', formato: 'reais' },
  ],
  Inadimplentes: [
    ...CLIENTE,
    { titulo: 'Multa', campo: 'valorMulta', formato: 'porcento' },
    { titulo: 'Dívida', campo: 'saldoDevedorTotal', formato: 'reais' },
  ],
  Positivados: [...CLIENTE, ULTIMA_FATURA, { titulo: 'Valor', campo: 'valorCliente', formato: 'reais' }],
  'Não Positivados': [...CLIENTE, ULTIMA_FATURA],
  'Produtos Positivados': PRODUTO,
  'Produtos Não Positivados': PRODUTO,
} satisfies Record<string, readonly Coluna<Linha>[]>;

export type NomeDoRelatorio = keyof typeof COLUNAS;

type Relatorio = [
  arrayRelatorio: readonly object[],
  nomeRelatorio: NomeDoRelatorio,
  total: TotalDoRelatorio,
  /** yyyy-mm-dd, empty without a period. */
  startDate?: string,
  endDate?: string,
  vendedorSelecionado?: { id: number; nome: string } | null,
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
  async montarRelatorioPdf(...relatorio: Relatorio): Promise<void> {
    const texto = html`<b>Você deseja exportar o PDF de <text>${relatorio[1]}</text>!</b>`;
    if (await this.messageService.alertaComRetorno('atencao', texto, 'Sim', 'Não')) {
      await this.gerandoRelatorio(...relatorio);
    }
  }

  async gerandoRelatorio(...relatorio: Relatorio): Promise<void> {
    const [arrayRelatorio, nomeRelatorio, total, startDate = '', endDate = '', vendedorSelecionado] = relatorio;
    const dias = [startDate, endDate].map((dia) => this.dateUtil.padronizeDate(dia)).filter(Boolean);
    const documento: Documento<Linha> = {
      titulo: nomeRelatorio,
      dados: [
        ['Período', dias.join(' a ')],
        ['Vendedor', vendedorSelecionado && `${vendedorSelecionado.id} - ${vendedorSelecionado.nome}`],
        ['Registros', arrayRelatorio.length],
      ],
      colunas: COLUNAS[nomeRelatorio],
      linhas: arrayRelatorio as readonly Linha[],
      totais: totaisDe(total),
    };
    await this.arquivosUtil.ofereceArquivo(geraPdf(documento));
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
