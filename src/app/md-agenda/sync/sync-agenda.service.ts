/*
 * Posts changed rows of one table together with a summary of what the device holds, and returns
 * the server's answer with the ids to be deleted here. An empty list of changes is posted too.
 * Applying the answer is left to the caller.
 */
import { inject, Service } from '@angular/core';
import { ExternoUtil } from '../../public/conta/externo.util';
import { ApiService } from '../../public/lib/zumel/api.service';
import { AgendaRepository, type RespostaDaAgenda } from '../repositories/agenda.repository';

type Tabela = 'AGENDA' | 'MARCACAO_AVULSA';

/** Reports rows of the agenda to the server. */
@Service()
export class SyncAgendaService {
  private readonly api = inject(ApiService);
  private readonly externoUtil = inject(ExternoUtil);
  private readonly agendaRepository = inject(AgendaRepository);

  async envia(tabela: Tabela, registrosASeremAtualizados: readonly object[]): Promise<RespostaDaAgenda> {
    const url = `${this.externoUtil.ipZeltTecnologia}api/agenda/sync/${tabela}`;
    const pedido = { ...(await this.noAparelho(tabela)), registrosASeremAtualizados };
    return this.api.post(url, pedido, { exige: 'idsASeremExcluidos', semLoader: true });
  }

  /** Tells the server what the device holds; null for nothing. */
  private async noAparelho(tabela: Tabela) {
    // Rows without a version are left out of both the ids and the newest mark.
    const linhas = await this.agendaRepository.findGeneric<{ id: number; version: string }>(
      `SELECT id, version FROM ${tabela} WHERE version IS NOT NULL`,
    );
    // Sorted as text, so the last is the newest only while text order matches age: "10" comes
    // before "9".
    const versoes = linhas.map(({ version }) => version).sort();
    return { modifiedSynce: versoes.at(-1) ?? null, idsNoApp: linhas.length ? linhas.map(({ id }) => id) : null };
  }
}
