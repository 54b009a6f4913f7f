/*
 * Loads one total for the chosen period and offers a card for each grouping in the table of
 * groups. The `periodo` signal is the shared state: the loader of the total reads it when it runs,
 * and a tapped card passes its two dates on to the detail window. A new period must therefore be
 * set before the total is loaded again.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { textoDe } from '../../../../public/arquivos/documento';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { CabecalhoComponent } from '../../../../public/lib/zumel/cabecalho.component';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { CargaComponent } from '../../../../public/lista/carga.component';
import { Lista } from '../../../../public/lista/lista';
import { PeriodoComponent } from '../../../../public/lista/periodo/periodo.component';
import { Relogio } from '../../../../public/relogio';
import { arredonda } from '../../../../public/util/arredonda';
import { esteMes } from '../../../../public/util/periodo';
import { vendedorInicial } from '../../../components/vendedores/ve-todos';
import { type TotalDeVendas, VendasRepository } from '../../../repositories/vendas.repository';
import { DetalheVendasPage } from './detalhe-vendas/detalhe-vendas.page';
import { GRUPOS_DO_RELATORIO, type NomeDoGrupo } from './grupos-do-relatorio';

/** The sales of a period, with a card for each way to look at them. */
@Component({
  selector: 'app-vendas',
  templateUrl: './vendas.page.html',
  styleUrl: './vendas.page.css',
  imports: [CabecalhoComponent, CargaComponent, CurrencyPipe, IonContent, IonFooter, IonIcon, PeriodoComponent],
})
export class VendasPage {
  private readonly janelaService = inject(JanelaService);
  private readonly vendasRepository = inject(VendasRepository);
  /**
   * Read once, when the page is created; later loads keep the same seller.
   */
  private readonly vendedorId = vendedorInicial();
  protected readonly flags = inject(ValidaFlagsUtil);

  /**
   * A missing weight counts as zero, and the sum is rounded to three places before it is
   * formatted.
   */
  protected readonly peso = ({ pesoBruto }: TotalDeVendas) => textoDe(arredonda(pesoBruto ?? 0, 3), 'numero');
  /**
   * The clock is read once, so a page left open past the end of the month keeps the month it began
   * with.
   */
  protected readonly inicial = esteMes(inject(Relogio).agora());
  protected readonly periodo = signal(this.inicial);
  /** All cards show the same total: each of them groups the same orders. */
  protected readonly total = new Lista(async () => [
    await this.vendasRepository.total(this.periodo(), this.vendedorId),
  ]);
  /**
   * Undefined in any state but 'pronta', so that a row is never taken from a load that is still
   * running.
   */
  protected readonly venda = computed(() => (this.total.estado() === 'pronta' ? this.total.linhas()[0] : undefined));
  /**
   * The flag decides between two cards, brand or supplier, so eight of the nine entries remain.
   * `Object.entries` widens the keys to string, hence the cast.
   */
  protected readonly cartoes = Object.entries(GRUPOS_DO_RELATORIO)
    .filter(([nome]) => nome !== (this.flags.usaMarcaRelatorioVendas ? 'fornecedores' : 'marca'))
    .map(([nome, { titulo, icone }]) => ({ nome: nome as NomeDoGrupo, titulo, icone }));

  constructor() {
    // A constructor cannot await; the state of the list tells when the total is there.
    void this.total.carrega();
  }

  /**
   * Called without a period it goes back to the initial month.
   */
  protected async touchBuscarPorDataSelecionada(periodo = this.inicial): Promise<void> {
    this.periodo.set(periodo);
    await this.total.carrega();
  }

  /**
   * The period is read at the tap, not when the handler is made, so the report opens with the
   * dates chosen last.
   */
  protected readonly touchDetalharRelatorioVenda = toque('abrir o relatório!', (nomeRelatorio: NomeDoGrupo) => {
    const { inicio: startDate, fim: endDate } = this.periodo();
    return this.janelaService.mostraJanela(DetalheVendasPage, { startDate, endDate, nomeRelatorio });
  });
}
