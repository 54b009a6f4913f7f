/*
 * Fetches an invoice from the server and lays it out as a PDF, by order id or by invoice number.
 * `touchGerarNotaPedido` asks first and then goes on to `getNotaPedido`, which can also be called
 * directly and asks nothing. Fetching and drawing both happen inside the callback given to
 * `ofereceDocumento`, so a failure in either one surfaces there.
 */
import { inject, Service } from '@angular/core';
import { ArquivosUtil } from '../../public/arquivos/arquivos.util';
import { geraPdf } from '../../public/arquivos/gera-pdf';
import { ExternoUtil } from '../../public/conta/externo.util';
import { ApiService } from '../../public/lib/zumel/api.service';
import { arredonda } from '../../public/util/arredonda';
import { soma } from '../../public/util/soma';

/** An invoice as the server describes it. */
interface Nota {
  numeroNota: string;
  /** Access key of the electronic invoice. */
  chnfe: string;
  /**
   * Year, month and day with hyphens: the PDF turns '2027-01-05' into '05/01/2027' by reversing
   * the parts.
   */
  dataEmissao: string;
  emitente: string;
  destinatario: string;
  cpfCnpj: string;
  /**
   * Covers more than the items; the difference is printed as 'ST e outros'.
   */
  valorTotal: number;
  itens: { produtoId: number; nome: string; quantidade: number; valor: number; valorTotal: number }[];
}

/** Invoices as PDF. */
@Service()
export class NotaFileUtil {
  private readonly api = inject(ApiService);
  private readonly externoUtil = inject(ExternoUtil);
  private readonly arquivosUtil = inject(ArquivosUtil);

  /** Of an order by the server's id, or of the invoice with this number. */
  async touchGerarNotaPedido(pedidoId: number | null, numeroNota?: string): Promise<void> {
    // Only null means that there is no order. Any number, even 0, counts as an order id.
    const qual = pedidoId === null ? numeroNota : `do pedido ${pedidoId}`;
    if (await this.arquivosUtil.confirma('nota', qual)) await this.getNotaPedido(pedidoId, numeroNota);
  }

  getNotaPedido(pedidoId: number | null, numeroNota?: string): Promise<void> {
    return this.arquivosUtil.ofereceDocumento('nota', async () => {
      // Sends one key only. With both given, the order id wins and the number is ignored.
      const params = pedidoId === null ? { numeroNota } : { pedidoId };
      return pdfDaNota(await this.api.get<Nota>(`${this.externoUtil.ipZeltTecnologia}api/nota`, { params }));
    });
  }
}

function pdfDaNota(nota: Nota): Promise<File> {
  // Adds up the totals of the items, so the block shows goods and other charges apart. With a
  // total of 12.3 and goods of 10, the bare subtraction gives 2.3000000000000007, hence the
  // rounding to 2.3 below.
  const produtos = soma(nota.itens, (item) => item.valorTotal, 2);
  return geraPdf({
    titulo: `Nota ${nota.numeroNota}`,
    dados: [
      ['Emitente', nota.emitente],
      ['Emissão', nota.dataEmissao.split('-').reverse().join('/')],
      ['Destinatário', nota.destinatario],
      ['CPF/CNPJ', nota.cpfCnpj],
      ['Chave de acesso', nota.chnfe],
    ],
    colunas: [
      { titulo: 'Cód.', campo: 'produtoId', formato: 'codigo' },
      { titulo: 'Produto', campo: 'nome' },
      { titulo: 'Qtd.', campo: 'quantidade', formato: 'numero' },
      { titulo: 'Valor', campo: 'valor', formato: 'reais' },
      { titulo: 'Total', campo: 'valorTotal', formato: 'reais' },
    ],
    blocos: [
      {
        linhas: nota.itens,
        totais: [
          ['Produtos', produtos],
          ['ST e outros', arredonda(nota.valorTotal - produtos, 2)],
        ],
      },
    ],
    totais: [['Total da nota', nota.valorTotal]],
  });
}
