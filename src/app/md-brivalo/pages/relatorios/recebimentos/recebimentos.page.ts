/*
 * Lists payments taken for bills in a period, with a total that leaves the refused ones out. The
 * search can also bring payments of other days, so busca keeps the period it was given and totais
 * uses it to tell the two kinds apart. A tap opens the client at the bills, and once that window
 * closes the report component is told through muda that the data may have changed.
 */
import { Component, inject, viewChild } from '@angular/core';
import { textoDe } from '../../../../public/arquivos/documento';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { Relogio } from '../../../../public/relogio';
import { codigoENome } from '../../../../public/util/codigo-e-nome';
import { esteMes, noPeriodo, type Periodo } from '../../../../public/util/periodo';
import { soma } from '../../../../public/util/soma';
import {
  EnumEnvioRecebimento,
  type RecebimentoDoRelatorio,
  RecebimentoTitulosClienteRepository,
} from '../../../repositories/recebimento-titulos-cliente.repository';
import { DetalheClientePage } from '../../cliente/detalhe/detalhe-cliente.page';
import { ESTADO_DO_RECEBIMENTO } from '../../titulo/recebimento/estado-do-recebimento';
import { fantasiaDe } from '../base/linha-do-cliente';
import type { Relatorio } from '../base/relatorio';
import { RelatorioBaseComponent } from '../base/relatorio-base.component';

const { RECUSADO } = EnumEnvioRecebimento;

/** The payments that the seller took for bills. */
@Component({
  selector: 'app-recebimentos',
  template: '<app-relatorio [relatorio]="relatorio" />',
  imports: [RelatorioBaseComponent],
})
export class RecebimentosPage {
  private readonly janelaService = inject(JanelaService);
  private readonly recebimentoTitulosClienteRepository = inject(RecebimentoTitulosClienteRepository);

  /**
   * It can be read only once the view exists, which holds for its one use, after a tap on a row.
   */
  private readonly tela = viewChild.required(RelatorioBaseComponent);
  /**
   * The period of the last search, kept for totais, which is handed rows but no filter.
   */
  private dias?: Periodo;

  protected readonly relatorio: Relatorio<RecebimentoDoRelatorio> = {
    titulo: 'Recebimentos',
    vazio: 'Nenhum lançamento encontrado!',
    altura: 120,
    periodo: esteMes(inject(Relogio).agora()),
    busca: (dias) => {
      this.dias = dias;
      return this.recebimentoTitulosClienteRepository.findAllComCliente(dias);
    },
    campos: ({ clienteId, razaoSocial, fantasia, numeroDoTitulo }) => [
      clienteId,
      razaoSocial,
      fantasia,
      numeroDoTitulo,
    ],
    linha: (recebimento) => ({
      titulo: codigoENome(recebimento.clienteId, recebimento.razaoSocial),
      valor: recebimento.valorPago,
      fatos: [
        fantasiaDe(recebimento),
        `Título ${recebimento.numeroDoTitulo} · ${textoDe(recebimento.dataRecebimento, 'data')}`,
        ESTADO_DO_RECEBIMENTO[recebimento.enviado].texto,
      ],
    }),
    abre:
      ({ clienteId }) =>
      async () => {
        // Opening and closing are two separate waits: the tap is over when the window stands, and
        // void lets the wait for its closing run on alone.
        const { fechou } = await this.janelaService.mostraJanela(DetalheClientePage, {
          clienteId,
          segmentValue: 'TITULOS',
        });
        // There it can be taken back, and another one taken.
        void fechou.then(() => this.tela().muda());
      },
    totais: (recebimentos) => {
      // Refused money counts in neither of the two sums.
      const aceitos = recebimentos.filter(({ enviado }) => enviado !== RECUSADO);
      // Adds the accepted payments inside the period for true and those outside it for false. With
      // 100.5 from March and 30 from February, a search for March gives 100.5 and 30.
      const total = (doPeriodo: boolean) =>
        soma(aceitos, (r) => (noPeriodo(r.dataRecebimento, this.dias) === doPeriodo ? r.valorPago : 0));
      // Those that still wait to be sent.
      const outros = total(false);
      // The second line appears only when its sum is not 0, so an ordinary month shows just the
      // total.
      return [['Total', total(true)], ...(outros ? [['A enviar de outros dias', outros] as const] : [])];
    },
  };
}
