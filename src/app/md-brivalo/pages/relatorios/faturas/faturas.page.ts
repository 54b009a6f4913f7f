/*
 * Lists clients with open bills and shows what is overdue, what is still to fall due, or both.
 * `busca` turns the chosen band into due dates, reads the rows and records the band in `faixa`;
 * rows, totals and PDF then consult that signal to decide which of the two kinds they show. The
 * page can also open itself for the clients who share a payer.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { Relogio } from '../../../../public/relogio';
import { type Periodo, ultimosDias } from '../../../../public/util/periodo';
import { reais } from '../../../../public/util/reais';
import { soma } from '../../../../public/util/soma';
import { ClienteRepository } from '../../../repositories/cliente.repository';
import { DetalheClientePage } from '../../cliente/detalhe/detalhe-cliente.page';
import { camposDoCliente, COLUNAS_DO_CLIENTE, fantasiaDe, tituloDoCliente } from '../base/linha-do-cliente';
import type { FiltroDoRelatorio, Relatorio } from '../base/relatorio';
import { RelatorioBaseComponent } from '../base/relatorio-base.component';

/**
 * Taken from what the repository returns, so a field renamed there shows up here as a type error.
 */
type Fatura = Awaited<ReturnType<ClienteRepository['findAllFaturas']>>[number];

/** The first of the bands. */
const A_VENCER = '0';

/** Who has open bills, overdue and to fall due. */
@Component({
  selector: 'app-faturas',
  template: '<app-relatorio [relatorio]="relatorio()" />',
  imports: [RelatorioBaseComponent],
})
export class FaturasPage {
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly janelaService = inject(JanelaService);
  private readonly relogio = inject(Relogio);

  /** Only those who share the payer of this client. */
  readonly coligadosDe = input<Fatura>();

  /** The one that the rows were read for: they know nothing of other bills. */
  private readonly faixa = signal<string | undefined>(undefined);
  /**
   * Without a band both this and `comAVencer` hold. Band '0' leaves only `comAVencer`, and '1' to
   * '3' leave only this one.
   */
  private readonly comVencidas = computed(() => this.faixa() !== A_VENCER);
  private readonly comAVencer = computed(() => [undefined, A_VENCER].includes(this.faixa()));

  /**
   * Only `coligadosDe` is read while the object is built. The functions in it read the band when
   * they are called, so a new band needs no new object.
   */
  protected readonly relatorio = computed<Relatorio<Fatura>>(() => {
    const coligado = this.coligadosDe();
    return {
      titulo: coligado ? `Coligados de ${coligado.razaoSocial}` : 'Faturas',
      tabela: 'TITULO',
      vazio: 'Nenhum lançamento encontrado!',
      altura: 112,
      deTodosOsVendedores: true,
      filtro: { contexto: 'clienteRelatorioFatura' },
      busca: (filtro) => this.busca(filtro),
      campos: camposDoCliente,
      // `quantidade1` and `saldo1` belong to the overdue bills, `quantidade` and `saldo` to those
      // still to fall due. A kind outside the band yields false and its line is left out.
      linha: (fatura) => ({
        titulo: tituloDoCliente(fatura),
        fatos: [
          fantasiaDe(fatura),
          this.comVencidas() &&
            (fatura.quantidade1
              ? `Vencidos: ${fatura.quantidade1} · Valor Total: ${reais(fatura.saldo1)}`
              : 'Não há faturas vencidas'),
          this.comAVencer() &&
            (fatura.quantidade ? `A vencer: ${fatura.quantidade} · ${reais(fatura.saldo)}` : 'Não há faturas a vencer'),
        ],
      }),
      totais: (faturas) => [
        ...(this.comVencidas() ? [['Vencido', soma(faturas, ({ saldo1 }) => saldo1)] as const] : []),
        ...(this.comAVencer() ? [['A vencer', soma(faturas, ({ saldo }) => saldo)] as const] : []),
      ],
      abre:
        ({ id: clienteId }) =>
        () =>
          this.janelaService.mostraJanela(DetalheClientePage, { clienteId, segmentValue: 'TITULOS' }),
      acoes: coligado
        ? []
        : [
            {
              texto: 'Coligados',
              // The row itself becomes the input of the new window. There the action is missing,
              // so these windows do not open one another endlessly.
              faz: (coligadosDe) => this.janelaService.mostraJanela(FaturasPage, { coligadosDe }),
            },
          ],
      // The columns follow the band in the same way as the rows. Without a band the total is a
      // pair, overdue first, in the order of the columns.
      pdf: (faturas) => ({
        nome: 'Faturas',
        colunas: [
          ...COLUNAS_DO_CLIENTE,
          ...(this.comVencidas()
            ? ([
                { titulo: 'Vencidos', campo: 'quantidade1', formato: 'numero' },
                { titulo: 'Valor vencido', campo: 'saldo1', formato: 'reais' },
              ] as const)
            : []),
          ...(this.comAVencer()
            ? ([
                { titulo: 'A vencer', campo: 'quantidade', formato: 'numero' },
                { titulo: 'Valor a vencer', campo: 'saldo', formato: 'reais' },
              ] as const)
            : []),
        ],
        total: this.faixa()
          ? soma(faturas, ({ saldo, saldo1 }) => saldo + saldo1)
          : [soma(faturas, ({ saldo1 }) => saldo1), soma(faturas, ({ saldo }) => saldo)],
        filtro: coligado && `Coligados de ${coligado.razaoSocial}`,
      }),
    };
  });

  private async busca({ escolhas, ordernar }: FiltroDoRelatorio): Promise<Fatura[]> {
    // Band '0' survives the `||` because it is a non-empty string; as the number 0 it would be
    // taken for no band.
    const faixa = escolhas['filtroFinanceiroSelecionado']?.[0] || undefined;
    // A condition that does not hold spreads to nothing and so sets no limit. A client without a
    // payer code passes an empty one rather than dropping the condition, which would list
    // everybody.
    const faturas = await this.clienteRepository.findAllFaturas({
      ...(faixa && this.vencimentos(Number(faixa))),
      ...(this.coligadosDe() && { codigoPagador: this.coligadosDe()?.codigoPagador ?? '' }),
    });
    // Set only once the rows are there, so the labels do not run ahead of them. If the read fails,
    // the previous band stays.
    this.faixa.set(faixa);
    const ordem = escolhas['tipoOrdenacaoDataSelecionada']?.[0];
    if (!ordem && !ordernar) return faturas;
    // A band has bills of one kind only.
    const vencidas = faixa ? faixa !== A_VENCER : ordernar === 'vencidos';
    // Sorts by the balance of the kind in view. With no band, 'vencidos' picks the overdue balance
    // and anything else the one to fall due.
    const saldoDe = (fatura: Fatura) => (vencidas ? fatura.saldo1 : fatura.saldo);
    // Only 'Crescente' puts the smallest first. A sort asked for through `ordernar` alone
    // therefore runs from the largest down.
    const sentido = ordem === 'Crescente' ? 1 : -1;
    return faturas.sort((a, b) => sentido * (saldoDe(a) - saldoDe(b)));
  }

  /** To fall due, overdue for up to 30 days, for 30 to 60, for longer. */
  private vencimentos(faixa: number): Partial<Periodo> {
    // The band is the index into the list: 1 runs from `atras(30)` to `atras(1)`. Band 0 has no
    // end and band 3 no beginning, so each is open on that side. An index outside the list gives
    // undefined, which the caller spreads to no limit.
    const atras = (dias: number) => ultimosDias(this.relogio.agora(), dias).inicio;
    return [
      { inicio: atras(0) },
      { inicio: atras(30), fim: atras(1) },
      { inicio: atras(60), fim: atras(30) },
      { fim: atras(61) },
    ][faixa];
  }
}
