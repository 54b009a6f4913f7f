import { inject, Service } from '@angular/core';
import { Fila } from '../../public/util/fila';
import { AgendaRepository } from '../repositories/agenda.repository';
import { PedidosDaVisitaRepository } from '../repositories/pedidos-da-visita.repository';
import { MarcacaoAvulsaRepository } from '../repositories/repositorios-da-agenda';
import { PontoDoCliente } from '../util/ponto-do-cliente';
import { SyncAbastecimentoService } from './sync-abastecimento.service';
import { SyncAgendaService } from './sync-agenda.service';

/** Reports to the server what was done on the device. It may break off anywhere: the next run goes on from there. */
@Service()
export class EnvioDaAgenda {
  private readonly syncAgendaService = inject(SyncAgendaService);
  private readonly agendaRepository = inject(AgendaRepository);
  private readonly marcacaoAvulsaRepository = inject(MarcacaoAvulsaRepository);
  private readonly pedidosDaVisita = inject(PedidosDaVisitaRepository);
  private readonly pontoDoCliente = inject(PontoDoCliente);
  private readonly syncAbastecimentoService = inject(SyncAbastecimentoService);
  private readonly fila = new Fila();

  envia(): Promise<void> {
    return this.fila.naVez(async () => {
      await this.enviaVisitas();
      await this.enviaMarcacoes();
      await this.pontoDoCliente.enviaPendentes();
      await this.syncAbastecimentoService.enviaPendentes();
    });
  }

  private async enviaVisitas(): Promise<void> {
    if (!(await this.agendaRepository.tableExists())) return;
    const { registros: mudados, ultimaMarca } = await this.agendaRepository.findAllParaEnvio();
    if (!mudados.length) return;
    const resposta = await this.syncAgendaService.envia('AGENDA', mudados);
    const novosIds = new Map<number, number>();
    for (const { id, uuid } of mudados) {
      const guardado = resposta.registros.find((registro) => (uuid ? registro.uuid === uuid : registro.id === id));
      if (uuid && guardado) novosIds.set(id, guardado.id);
      if (!guardado && !resposta.idsASeremExcluidos.includes(id)) {
        throw new Error('O servidor não confirmou todos os agendamentos.');
      }
    }
    // The orders first: after a break the same answer comes again, and finds the visit still here.
    await this.pedidosDaVisita.renumera(novosIds);
    await this.agendaRepository.aplicaResposta(resposta, novosIds, ultimaMarca);
  }

  private async enviaMarcacoes(): Promise<void> {
    const marcacoes = await this.marcacaoAvulsaRepository.findAllBy({ cliente_id: null });
    if (!marcacoes.length) return;
    const { idsASeremExcluidos } = await this.syncAgendaService.envia('MARCACAO_AVULSA', marcacoes);
    for (const id of idsASeremExcluidos) await this.marcacaoAvulsaRepository.delete(id);
  }
}
