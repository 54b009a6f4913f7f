import { inject, Service, signal } from '@angular/core';
import { FalhaServidor } from '../../public/lib/zumel/api.service';
import { MessageService } from '../../public/lib/zumel/message.service';
import { Relogio } from '../../public/relogio';
import { dataDoBanco } from '../../public/util/dia';
import { FilaDeEnvio } from '../../public/util/fila-de-envio';
import type { Periodo } from '../../public/util/periodo';
import { ANTES_DE_CHEGAR, EnumStatusVisita } from '../enum/status-visita.enum';
import {
  type AgendamentoVisitasModel,
  type ArquivoDaVisita,
  listaDoTexto,
  type VisitasModel,
} from '../model/visitas.model';
import { AgendamentoVisitasRepository } from '../repositories/agendamento-visitas.repository';
import { VisitasRepository } from '../repositories/visitas.repository';
import { CormeloService } from '../service/cormelo.service';
import { StorageCormeloService } from '../service/storage-cormelo.service';
import { VisitaMudou } from '../service/visita-mudou';
import { VisitasUtil } from './visitas.util';

/** Days before and after today that the device knows. */
const ALCANCE_DIAS = 60;

/** The two ways between the device and the server: finished visits go up, appointments come down. */
@Service()
export class SincronizaVisitas {
  private readonly agendamentoRepository = inject(AgendamentoVisitasRepository);
  private readonly visitasRepository = inject(VisitasRepository);
  private readonly cormeloService = inject(CormeloService);
  private readonly messageService = inject(MessageService);
  private readonly relogio = inject(Relogio);
  private readonly storage = inject(StorageCormeloService);
  private readonly visitasUtil = inject(VisitasUtil);

  private readonly enviando = signal(false);
  /** Something is on its way to the server. */
  readonly syncAgendamentos = this.enviando.asReadonly();

  private readonly fila = new FilaDeEnvio<() => Promise<unknown>>(
    async () => [
      ...(await this.agendamentoRepository.findAllNovos()).map((a) => () => this.cormeloService.sendCloudAgenda(a)),
      ...(await this.agendamentoRepository.findAllAtrasados()).map(
        ({ daVisita: status, ...agendamento }) =>
          () =>
            this.cormeloService.sendCloudAgenda({ ...agendamento, status }),
      ),
      ...(await this.visitasRepository.findAllParaEnviar()).map((visita) => () => this.enviaVisita(visita)),
    ],
    (passo) => {
      this.enviando.set(true);
      return passo();
    },
  );

  /** What does not go waits for the next time. Answers why the server has refused something. */
  async envia(): Promise<string[]> {
    try {
      const falhas = (await this.fila.corre()).map(({ erro }) => erro);
      for (const erro of falhas) {
        console.warn('Visita não enviada', erro);
        // It is told only once: there is nothing left to send.
        if (erro instanceof VisitaMudou) void this.messageService.alertaComOk('atencao', erro.message);
      }
      return falhas.flatMap((erro) =>
        erro instanceof FalhaServidor && erro.recusado && erro.status !== 401 ? [erro.message] : [],
      );
    } finally {
      this.enviando.set(false);
    }
  }

  /** The appointments of the days around today, or of those that somebody looks at. */
  async baixa(dias?: Periodo): Promise<void> {
    const usuarios = (await this.visitasUtil.getIdsUsers()).split(',').filter(Boolean).map(Number);
    if (dias) return this.cormeloService.baixaAgendamentos({ dias, usuarios });
    const conhecidos = this.diasConhecidos();
    // An older copy would never hear of its analysis, and keep its technician from starting a visit.
    await this.cormeloService.baixaAgendamentos({ dias: conhecidos, usuarios }, { ...conhecidos, inicio: '' });
  }

  diasConhecidos(): Periodo {
    const hoje = this.relogio.agora();
    const dia = (distancia: number) =>
      dataDoBanco(new Date(hoje.getFullYear(), hoje.getMonth(), hoje.getDate() + distancia));
    return { inicio: dia(-ALCANCE_DIAS), fim: dia(ALCANCE_DIAS) };
  }

  /** The visit only counts as sent once all of it is there; broken off before the last step, it goes again from the start. */
  private async enviaVisita(finalizada: VisitasModel): Promise<void> {
    const { codigoAgendamento } = finalizada;
    const marcado = await this.agendamentoRepository.findOne(codigoAgendamento);
    if (!marcado) throw new Error(`A visita perdeu o agendamento ${codigoAgendamento}`);
    if (marcado.id > 0 && (await this.conclui(finalizada, marcado))) return;
    // Its files are where it was finished.
    if (finalizada.doServidor) return;
    const agendamento = await this.cormeloService.checkLocalVisita(marcado);
    if (agendamento.id < 0) throw new FalhaServidor(0, 'O agendamento ainda não chegou ao servidor.');
    const guardada = await this.visitasRepository.findOneBy({ codigoAgendamento: agendamento.id });
    const visita = await this.cormeloService.sendCloudVisita(guardada as VisitasModel);
    await this.enviaArquivos(visita);
    const status = EnumStatusVisita.PENDENTE;
    await this.cormeloService.sendCloudAgenda({ ...agendamento, status });
    await this.cormeloService.sendCloudVisita({ ...visita, status });
  }

  /**
   * The last step alone, where the server has had the others: by now somebody may have analysed the visit, and another
   * start would undo that. False when more is missing.
   */
  private async conclui(visita: VisitasModel, marcado: AgendamentoVisitasModel) {
    const noServidor = await this.cormeloService.buscaAgendamento(marcado);
    if (!noServidor || ANTES_DE_CHEGAR.includes(noServidor.status)) return false;
    const salva = noServidor.visita;
    if (salva && inicioDe(salva) !== inicioDe(visita)) {
      await this.visitasRepository.ficaComoNoServidor(noServidor);
      throw new VisitaMudou(noServidor, 'Ela foi feita em outro aparelho, e o que foi preenchido neste não vale mais.');
    }
    if (salva && !ANTES_DE_CHEGAR.includes(salva.status))
      await this.visitasRepository.recebe({ visita: { enviada: visita, salva } });
    else if (visita.id > 0) await this.cormeloService.sendCloudVisita({ ...visita, status: EnumStatusVisita.PENDENTE });
    else return false;
    return true;
  }

  /** One by one, so that a break costs no more than the file under way. */
  private async enviaArquivos({ id, arquivos }: VisitasModel): Promise<void> {
    for (const { nome, tipo, isEvidencia, url } of listaDoTexto<ArquivoDaVisita>(arquivos)) {
      const guardado = url ? undefined : await this.storage.getFile(nome);
      if (guardado) await this.cormeloService.sendCloudArquivos([{ nome, tipo, blob: guardado.blob }], id, isEvidencia);
    }
  }
}

/** To the second, in digits: no two visits to one appointment begin at the same moment. */
function inicioDe({ dataVisita }: Pick<VisitasModel, 'dataVisita'>): string {
  return dataVisita.replace(/\D/g, '').slice(0, 14);
}
