import { inject, Service, signal } from '@angular/core';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { html } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { mensagemDe } from '../../../public/util/mensagem-de';
import { PedidosEnviados } from '../../envio/pedidos-enviados';
import type { ProgressoDaSync } from '../../../public/sincronizacao/corrida-da-sync';
import { BaixaTabelas, FalhaNaTabela } from '../../sync/baixa-tabelas';
import { ConexaoUtil } from '../../../public/conta/conexao.util';

/** Settled orders no longer hold budget back, so the balance that already counts them has to be there first. */
const VERBAS = { id: 0, descricao: 'VERBA_VENDEDOR' };

const NOMES: Readonly<Record<string, string>> = {
  [VERBAS.descricao]: 'Verbas',
  pedido: 'Pedidos',
  item_pedido: 'Itens dos pedidos',
  retorno_status_pedido: 'Situação dos pedidos',
  retorno_status_item_pedido: 'Situação dos itens',
};
const TABELAS = Object.keys(NOMES).map((descricao) => ({ id: 0, descricao }));

/** Brings what the ERP has made of the orders sent. */
@Service()
export class AtualizaRetornos {
  private readonly baixaTabelas = inject(BaixaTabelas);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly conexaoUtil = inject(ConexaoUtil);
  private readonly messageService = inject(MessageService);
  private readonly pedidosEnviados = inject(PedidosEnviados);

  /** Set while the tables are being fetched. */
  readonly progresso = signal<ProgressoDaSync | undefined>(undefined);
  private cancelamento = new AbortController();

  /** Only the orders of this device. */
  async verifica(): Promise<void> {
    await this.conexaoUtil.refreshTokenVtx(this.cargaInicialUtil.dadosGerais);
    await this.baixaTabelas.baixar('brivalo', [VERBAS]);
    await this.pedidosEnviados.verificaStatusPedidoJaEnviado();
  }

  /** All orders of the seller, as the daily download brings them. Names the tables that keep their former rows. */
  async baixa(): Promise<void> {
    const { signal: sinal } = (this.cancelamento = new AbortController());
    this.progresso.set({ tabela: '', feitas: 0, total: TABELAS.length, pagina: 0, paginas: 0, inserindo: false });
    try {
      await this.conexaoUtil.refreshTokenVtx(this.cargaInicialUtil.dadosGerais);
      await this.baixaTabelas.baixar('brivalo', TABELAS, { progresso: this.progresso, sinal });
    } catch (erro) {
      if (sinal.aborted) return;
      console.error(erro);
      await this.contaFalha(erro);
    } finally {
      this.progresso.set(undefined);
    }
  }

  cancela(): void {
    this.cancelamento.abort();
  }

  private async contaFalha(erro: unknown): Promise<void> {
    const restantes = TABELAS.slice(this.progresso()?.feitas).map(({ descricao }) => html`<br />${NOMES[descricao]}`);
    if (erro instanceof FalhaNaTabela) {
      const { status, message: mensagem, tabela } = erro;
      this.conexaoUtil.auditoriaId = 0;
      await this.conexaoUtil.registraAuditoria({ status, mensagem, tabela: tabela.descricao });
    }
    const texto = html`<b>Não foram atualizados:</b><br />${restantes}<br /><br />${mensagemDe(erro)}`;
    await this.messageService.alertaComOk('atencao', texto);
  }
}
