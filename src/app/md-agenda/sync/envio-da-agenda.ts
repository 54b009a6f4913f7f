import { inject, Service } from '@angular/core';
import { html } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import { usaOsBancos } from '../../public/providers/bancos-em-uso';
import { DateUtil } from '../../public/util/date.util';
import { Fila } from '../../public/util/fila';
import { FilaDeEnvio } from '../../public/util/fila-de-envio';
import { FonteDoAparelho } from '../fonte/fonte-do-aparelho';
import { type AgendaDto, finalizada } from '../model/agenda.model';
import type { LinhaDaAgenda } from '../repositories/generic-agenda.repository';
import { type AgendaParaEnvio, AgendaRepository, type RespostaDaAgenda } from '../repositories/agenda.repository';
import { PedidosDaVisitaRepository } from '../repositories/pedidos-da-visita.repository';
import { MarcacaoAvulsaRepository } from '../repositories/repositorios-da-agenda';
import { EstadosDaAgenda } from '../util/estados-da-agenda';
import { PontoDoCliente } from '../util/ponto-do-cliente';
import { EnvioDeCheckouts } from './envio-de-checkouts';
import { SyncAbastecimentoService } from './sync-abastecimento.service';
import { SyncAgendaService } from './sync-agenda.service';

/** Reports to the server what was done on the device. It may break off anywhere: the next run goes on from there. */
@Service()
export class EnvioDaAgenda {
  private readonly syncAgendaService = inject(SyncAgendaService);
  private readonly agendaRepository = inject(AgendaRepository);
  private readonly dateUtil = inject(DateUtil);
  private readonly envioDeCheckouts = inject(EnvioDeCheckouts);
  private readonly estadosDaAgenda = inject(EstadosDaAgenda);
  private readonly fonteDoAparelho = inject(FonteDoAparelho);
  private readonly marcacaoAvulsaRepository = inject(MarcacaoAvulsaRepository);
  private readonly messageService = inject(MessageService);
  private readonly pedidosDaVisita = inject(PedidosDaVisitaRepository);
  private readonly pontoDoCliente = inject(PontoDoCliente);
  private readonly syncAbastecimentoService = inject(SyncAbastecimentoService);
  private readonly fila = new Fila();
  /** Marks of their own; the point of a client goes another way. */
  private readonly marcacoes = new FilaDeEnvio<LinhaDaAgenda<'MARCACAO_AVULSA'>>(
    () => this.marcacaoAvulsaRepository.findAllBy({ cliente_id: null }),
    async (marcacao) => {
      const { idsASeremExcluidos } = await this.syncAgendaService.envia('MARCACAO_AVULSA', [marcacao]);
      for (const id of idsASeremExcluidos) await this.marcacaoAvulsaRepository.delete(id);
    },
  );

  async envia(): Promise<void> {
    await this.enviaAvulsos();
    await usaOsBancos(this.fila.naVez(() => this.enviaVisitas()));
  }

  /** What belongs to no visit, and need not wait until one is finished. What does not go waits on. */
  async enviaAvulsos(): Promise<void> {
    await this.envioDeCheckouts.enviaPendentes();
    await this.marcacoes.corre();
    await this.pontoDoCliente.enviaPendentes();
    await this.syncAbastecimentoService.enviaPendentes();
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
    const perdidas = await this.perdidas(mudados, resposta);
    await this.agendaRepository.aplicaResposta(resposta, novosIds, ultimaMarca);
    if (perdidas.length) void this.avisaPerdidas(perdidas).catch((erro: unknown) => console.error(erro));
  }

  /** Visits that ended here in another way than the server has them now: meanwhile somebody else has changed them. */
  private async perdidas(
    mudados: readonly AgendaParaEnvio[],
    { registros }: RespostaDaAgenda,
  ): Promise<readonly AgendaDto[]> {
    const trocadas = mudados.filter((mudado) => {
      const guardado = registros.find((registro) => mesma(mudado, registro));
      return finalizada(mudado) && guardado?.emStatusAgendamento !== mudado.emStatusAgendamento;
    });
    const visitas = await Promise.all(trocadas.map(({ id }) => this.fonteDoAparelho.uma(id)));
    return visitas.filter((visita) => visita !== undefined);
  }

  /** The download need not wait until it is read. */
  private async avisaPerdidas(visitas: readonly AgendaDto[]): Promise<void> {
    const motivos = await this.fonteDoAparelho.justificativas();
    const lista = visitas.map((visita) => {
      const { clienteId, clienteRazaoSocial, justificativa_id, obsCancelamento } = visita;
      const resultado = [
        this.estadosDaAgenda.de(visita.emStatusAgendamento).texto,
        motivos.find(({ id }) => id === justificativa_id)?.descricao,
        obsCancelamento,
      ];
      return html`<br /><br /><text>${clienteId} - ${clienteRazaoSocial}</text>,
        ${this.dateUtil.padronizeDate(visita.dataAgenda)}<br />${resultado.filter(Boolean).join(' · ')}`;
    });
    const texto = html`O que você registrou nestas visitas não foi aceito, porque elas mudaram no servidor. Se ainda
    valer, avise o escritório:${lista}`;
    await this.messageService.alertaComOk('atencao', texto);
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
}

/** A new entry comes back under another id. */
function mesma(mudado: AgendaParaEnvio, guardado: AgendaParaEnvio): boolean {
  return mudado.uuid ? mudado.uuid === guardado.uuid : mudado.id === guardado.id;
}
