import { inject, Service } from '@angular/core';
import { AGENDA_SERVIDOR } from '../../esquema/agenda';
import { BaixaTabelas, FalhaNaTabela, type TabelaDaSync } from '../../public/sincronizacao/baixa-tabelas';
import { ConexaoUtil } from '../../public/conta/conexao.util';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import type { OpcoesDaSync } from '../../public/sincronizacao/corrida-da-sync';
import { DatabaseUtil } from '../../public/suporte/database.util';
import { DateUtil } from '../../public/util/date.util';
import { PedidosDaVisitaRepository } from '../repositories/pedidos-da-visita.repository';
import { AgendaUtil } from '../util/agenda.util';
import { EnvioDaAgenda } from './envio-da-agenda';

const TABELAS: readonly TabelaDaSync[] = Object.keys(AGENDA_SERVIDOR).map((descricao, i) => {
  return { id: i + 1, descricao, banco: 'agenda' };
});
/** Kept on the server alone by accounts with an online agenda. */
const DAS_VISITAS = ['AGENDA', 'relatorio_agenda'];

/** Brings the agenda of the server, after everything that was done here has reached it. */
@Service()
export class SincronizaAgenda {
  private readonly agendaUtil = inject(AgendaUtil);
  private readonly baixaTabelas = inject(BaixaTabelas);
  private readonly conexaoUtil = inject(ConexaoUtil);
  private readonly databaseUtil = inject(DatabaseUtil);
  private readonly dateUtil = inject(DateUtil);
  private readonly envioDaAgenda = inject(EnvioDaAgenda);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly pedidosDaVisita = inject(PedidosDaVisitaRepository);

  /** What the last run left undone. */
  tabelasRestantes: readonly TabelaDaSync[] = [];

  async executa(opcoes: OpcoesDaSync): Promise<void> {
    const dia = this.dateUtil.hoje();
    this.tabelasRestantes = TABELAS;
    this.conexaoUtil.auditoriaId = 0;
    try {
      await this.envioDaAgenda.envia();
      await this.baixaTabelas.baixar('agenda', TABELAS, opcoes);
    } catch (erro) {
      if (erro instanceof FalhaNaTabela) {
        const { tabela, status, message: mensagem } = erro;
        this.tabelasRestantes = TABELAS.slice(TABELAS.indexOf(tabela));
        await this.conexaoUtil.registraAuditoria({ status, mensagem, banco: 'agenda', tabela: tabela.descricao });
      }
      throw erro;
    }
    this.tabelasRestantes = [];
    await this.registraData(TABELAS, dia);
  }

  /** For a download of everything: the tables that may go with it. None while a visit is not finished. */
  async tabelasParaBaixar(): Promise<readonly TabelaDaSync[]> {
    try {
      const { usaAgendaOnline } = this.flags;
      if (!usaAgendaOnline && (await this.impedida())) {
        await this.envioDaAgenda.enviaAvulsos();
        return [];
      }
      await this.envioDaAgenda.envia();
      return usaAgendaOnline ? TABELAS.filter(({ descricao }) => !DAS_VISITAS.includes(descricao)) : TABELAS;
    } catch (erro) {
      console.warn('A agenda fica para a próxima sincronização', erro);
      return [];
    }
  }

  /** Counts as the agenda's synchronisation of that day when the visits were among the tables. */
  async registraData(tabelas: readonly TabelaDaSync[], dia: string): Promise<void> {
    if (!tabelas.some(({ descricao }) => descricao === 'AGENDA')) return;
    await this.databaseUtil.registraUltimaSync('agenda', dia);
  }

  private async impedida(): Promise<boolean> {
    return (await this.pedidosDaVisita.countNaoEnviados()) > 0 || (await this.agendaUtil.emAndamento()).length > 0;
  }
}
