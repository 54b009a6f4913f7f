import { inject, Service } from '@angular/core';
import { usaOsBancos } from '../../public/providers/bancos-em-uso';
import { Fila } from '../../public/util/fila';
import { type AgendaParaEnvio, AgendaRepository, type RespostaDaAgenda } from '../repositories/agenda.repository';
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
    return usaOsBancos(
      this.fila.naVez(async () => {
        await this.enviaVisitas();
        await this.enviaMarcacoes();
        await this.pontoDoCliente.enviaPendentes();
        await this.syncAbastecimentoService.enviaPendentes();
      }),
    );
  }

  private async enviaVisitas(): Promise<void> {
    if (!(await this.agendaRepository.tableExists())) return;
    const { registros: mudados, ultimaMarca } = await this.agendaRepository.findAllParaEnvio();
    if (!mudados.length) return;
    const resposta = await this.completaCheckIns(mudados, await this.syncAgendaService.envia('AGENDA', mudados));
    const novosIds = new Map<number, number>();
    for (const mudado of mudados) {
      const { id, uuid } = mudado;
      const guardado = resposta.registros.find((registro) => mesma(mudado, registro));
      if (uuid && guardado) novosIds.set(id, guardado.id);
      if (!guardado && !resposta.idsASeremExcluidos.includes(id)) {
        throw new Error('O servidor não confirmou todos os agendamentos.');
      }
    }
    // The orders first: after a break the same answer comes again, and finds the visit still here.
    await this.pedidosDaVisita.renumera(novosIds);
    await this.agendaRepository.aplicaResposta(resposta, novosIds, ultimaMarca);
  }

  /**
   * Of two changes the server keeps the later one whole, and the arrival of a visit's order is one. By a clock that is
   * behind, or in another time zone, the check-in came before it, and goes once more on top.
   */
  private async completaCheckIns(
    mudados: readonly AgendaParaEnvio[],
    resposta: RespostaDaAgenda,
  ): Promise<RespostaDaAgenda> {
    const faltam = resposta.registros.flatMap((guardado) => {
      const { latitude, longitude, visitaNoLocal } = mudados.find((mudado) => mesma(mudado, guardado)) ?? {};
      // It is known to the server by now.
      const uuid = undefined;
      return latitude && !guardado.latitude ? [{ ...guardado, uuid, latitude, longitude, visitaNoLocal }] : [];
    });
    if (!faltam.length) return resposta;
    const { registros: completos } = await this.syncAgendaService.envia('AGENDA', faltam);
    const registros = resposta.registros.map((registro) => ({
      ...registro,
      ...completos.find(({ id }) => id === registro.id),
    }));
    return { ...resposta, registros };
  }

  private async enviaMarcacoes(): Promise<void> {
    const marcacoes = await this.marcacaoAvulsaRepository.findAllBy({ cliente_id: null });
    if (!marcacoes.length) return;
    const { idsASeremExcluidos } = await this.syncAgendaService.envia('MARCACAO_AVULSA', marcacoes);
    for (const id of idsASeremExcluidos) await this.marcacaoAvulsaRepository.delete(id);
  }
}

/** A new entry comes back under another id. */
function mesma(mudado: AgendaParaEnvio, guardado: AgendaParaEnvio): boolean {
  return mudado.uuid ? mudado.uuid === guardado.uuid : mudado.id === guardado.id;
}
