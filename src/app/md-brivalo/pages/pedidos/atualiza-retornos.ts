/*
 * Renews the token, finds out which of the wanted tables the account has, and downloads them; the
 * short check then also asks for the status of the orders sent. The full download publishes its
 * progress in a signal, which doubles as the record of how many tables were done when something
 * fails. Only the full download can be cancelled, and it reports its own failures, while the short
 * check lets them through to the caller.
 */
import { inject, Service, signal } from '@angular/core';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { html } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { mensagemDe } from '../../../public/util/mensagem-de';
import { PedidosEnviados } from '../../envio/pedidos-enviados';
import type { ProgressoDaSync } from '../../../public/sincronizacao/corrida-da-sync';
import { BaixaTabelas, FalhaNaTabela } from '../../../public/sincronizacao/baixa-tabelas';
import { SincronizacaoDiaria } from '../../sync/sincronizacao-diaria';
import { TABELAS_DOS_RETORNOS } from '../../sync/tabelas-dos-retornos';
import { ConexaoUtil } from '../../../public/conta/conexao.util';

/** Brings what the ERP has made of the orders sent. */
@Service()
export class AtualizaRetornos {
  private readonly baixaTabelas = inject(BaixaTabelas);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly conexaoUtil = inject(ConexaoUtil);
  private readonly messageService = inject(MessageService);
  private readonly pedidosEnviados = inject(PedidosEnviados);
  private readonly sincronizacaoDiaria = inject(SincronizacaoDiaria);

  /** Set while the tables are being fetched. */
  readonly progresso = signal<ProgressoDaSync | undefined>(undefined);
  private cancelamento = new AbortController();

  /** Only the orders of this device. */
  async verifica(): Promise<void> {
    await this.conexaoUtil.refreshTokenVtx(this.cargaInicialUtil.dadosGerais);
    // The seller's balance has to arrive before the states that release budget, so a failed
    // download here must keep the next line from running.
    await this.baixaTabelas.baixar('brivalo', await this.sincronizacaoDiaria.tabelasDaConta(['VERBA_VENDEDOR']));
    await this.pedidosEnviados.verificaStatusPedidoJaEnviado();
  }

  /** All orders of the seller, as the daily download brings them. Names the tables that keep their former rows. */
  async baixa(): Promise<void> {
    // An aborted controller stays aborted, so each run needs its own. `sinal` keeps this run's
    // signal for the catch.
    const { signal: sinal } = (this.cancelamento = new AbortController());
    let nomes = Object.keys(TABELAS_DOS_RETORNOS);
    this.progresso.set({ tabela: '', feitas: 0, total: nomes.length, pagina: 0, paginas: 0, inserindo: false });
    try {
      await this.conexaoUtil.refreshTokenVtx(this.cargaInicialUtil.dadosGerais);
      const tabelas = await this.sincronizacaoDiaria.tabelasDaConta(nomes);
      if (!tabelas.length) {
        return await this.messageService.alertaComOk('atencao', 'Esta conta não informa o retorno dos pedidos.');
      }
      // Same order as `tabelas`, since the catch cuts this list by the number done: with three
      // tables and one done, `slice(1)` leaves the last two.
      nomes = tabelas.map(({ descricao }) => descricao);
      await this.baixaTabelas.baixar('brivalo', tabelas, { progresso: this.progresso, sinal });
    } catch (erro) {
      if (sinal.aborted) return;
      console.error(erro);
      // The count can still be read here because `finally` clears the progress only after this
      // report.
      await this.contaFalha(erro, nomes.slice(this.progresso()?.feitas));
    } finally {
      this.progresso.set(undefined);
    }
  }

  cancela(): void {
    this.cancelamento.abort();
  }

  private async contaFalha(erro: unknown, faltam: readonly string[]): Promise<void> {
    // A table without a label goes by its own name, and tables that share a label are named once.
    const nomes = new Set(faltam.map((tabela) => TABELAS_DOS_RETORNOS[tabela] ?? tabela));
    const restantes = [...nomes].map((nome) => html`<br />${nome}`);
    if (erro instanceof FalhaNaTabela) {
      const { status, message: mensagem, tabela } = erro;
      this.conexaoUtil.auditoriaId = 0;
      await this.conexaoUtil.registraAuditoria({ status, mensagem, tabela: tabela.descricao });
    }
    const texto = html`<b>Não foram atualizados:</b><br />${restantes}<br /><br />${mensagemDe(erro)}`;
    await this.messageService.alertaComOk('atencao', texto);
  }
}
