import { inject, Service } from '@angular/core';
import { SEM_IMAGEM } from '../../public/aparelho/imagens-guardadas';
import { ExternoUtil } from '../../public/conta/externo.util';
import { ApiService } from '../../public/lib/zumel/api.service';
import { SQLiteCormeloProvider } from '../../public/providers/sqlite-cormelo.provider';
import { EnumStatusVisita } from '../enum/status-visita.enum';
import type {
  AgendamentoDoServidor,
  AgendamentoVisitasModel,
  ArquivoDaVisita,
  FichaTecnicaModel,
  MunicipioVisitaModel,
  UsuarioDeVisitas,
  VisitaDoServidor,
  VisitasModel,
} from '../model/visitas.model';
import { AgendamentoVisitasRepository } from '../repositories/agendamento-visitas.repository';
import { type AlcanceDoDownload, VisitasRepository } from '../repositories/visitas.repository';
import { FileCormeloService } from './file-cormelo.service';
import { StorageCormeloService } from './storage-cormelo.service';
import { VisitaMudou } from './visita-mudou';

interface Lista<I> {
  content?: I[];
}

/** A file of a visit on its way to the server. */
export type ArquivoParaEnvio = Pick<ArquivoDaVisita, 'nome' | 'tipo'> & { blob: Blob };

/** Without the overlay: the screens show what they wait for. */
const CALADO = { semLoader: true };

/** The visits of the server, and their copies in the visits database. */
@Service()
export class CormeloService {
  private readonly api = inject(ApiService);
  private readonly agendamentoRepository = inject(AgendamentoVisitasRepository);
  private readonly visitasRepository = inject(VisitasRepository);
  private readonly banco = inject(SQLiteCormeloProvider);
  private readonly fileService = inject(FileCormeloService);
  private readonly storage = inject(StorageCormeloService);
  readonly apiUrl = inject(ExternoUtil).ipZeltTecnologia;

  private readonly urlProdutos = new Map<string, string>();
  /** Counts what the server has stored for this device: an older list knows nothing of it. */
  private mudancas = 0;

  /** The users only count together with the days. */
  async getAgendamentos(dataInicio?: string, dataFim?: string, users?: string): Promise<AgendamentoDoServidor[]> {
    const params = dataInicio && dataFim ? { dataInicio, dataFim, usuarioIds: users } : {};
    return this.lista('visitas-agendamentos', params);
  }

  async getVisitas(
    dataInicio?: string,
    dataFim?: string,
    clienteId?: number,
    users?: string,
  ): Promise<VisitaDoServidor[]> {
    const dias = dataInicio && dataFim ? { dataInicio, dataFim } : {};
    return this.lista('visitas', { ...dias, clienteId, usuarioIds: users });
  }

  getFichasTecnicas(): Promise<FichaTecnicaModel[]> {
    return this.lista('visitas-fichas-tecnicas');
  }

  /** Those of one access level, or all. */
  getUsers(acessos = ''): Promise<UsuarioDeVisitas[]> {
    return this.api.get(`${this.apiUrl}api/visitas-usuarios`, { ...CALADO, params: { acessos } });
  }

  getMunicipios(): Promise<MunicipioVisitaModel[]> {
    return this.api.get(`${this.apiUrl}api/visitas-municipios`, CALADO);
  }

  downloadFile(url: string, tipo?: string): Promise<Blob> {
    return this.fileService.downloadFile(`${this.apiUrl}api/${url}`, tipo);
  }

  /** The row as it is stored on the device. */
  async sendCloudAgenda(agendamento: AgendamentoVisitasModel): Promise<AgendamentoVisitasModel> {
    const salvo = await this.postaAgendamento(agendamento);
    await this.visitasRepository.recebe({ agendamento: { idEnviado: agendamento.id, salvo } });
    return (await this.agendamentoRepository.findOne(salvo.id)) as AgendamentoVisitasModel;
  }

  /** The row as it is stored on the device. Files travel by themselves. */
  async sendCloudVisita(enviada: VisitasModel): Promise<VisitasModel> {
    const salva = await this.postaVisita(enviada);
    await this.visitasRepository.recebe({ visita: { enviada, salva } });
    return (await this.visitasRepository.findOne(salva.id)) as VisitasModel;
  }

  /** An appointment with its visit as the server has them at this moment. */
  async buscaAgendamento(daqui: AgendamentoVisitasModel): Promise<AgendamentoDoServidor | undefined> {
    const dia = daqui.dataAgendamento.slice(0, 10);
    const doDia = await this.getAgendamentos(dia, dia, String(daqui.usuarioId));
    return doDia.find(({ id }) => id === daqui.id);
  }

  /** A new state of an appointment and its visit. Nothing changes on the device unless the server has taken both. */
  async mudaEstado(agendamento: AgendamentoVisitasModel, visita: VisitasModel | undefined, status: number) {
    await this.confereEstado(agendamento);
    // The server knows no visit without its appointment.
    const { id } = agendamento.id < 0 && visita ? await this.sendCloudAgenda(agendamento) : agendamento;
    const enviada = visita && { ...visita, codigoAgendamento: id, status };
    const salva = enviada && (await this.postaVisita(enviada));
    const salvo = await this.postaAgendamento({ ...agendamento, id, status });
    await this.visitasRepository.recebe({
      agendamento: { idEnviado: id, salvo },
      visita: enviada && salva && { enviada, salva },
    });
  }

  /** Whoever decides on an older state would undo what others have done since. */
  private async confereEstado(agendamento: AgendamentoVisitasModel): Promise<void> {
    const atual = agendamento.id > 0 ? await this.buscaAgendamento(agendamento) : undefined;
    if (!atual || porFazer(atual) === porFazer(agendamento)) return;
    await this.visitasRepository.ficaComoNoServidor(atual);
    throw new VisitaMudou(atual);
  }

  /** All of one call are evidence, or none is. */
  async sendCloudArquivos(arquivos: readonly ArquivoParaEnvio[], codigo: number, isEvidencia: boolean): Promise<void> {
    const corpo = new FormData();
    for (const { blob, tipo } of arquivos) corpo.append('arquivos', new Blob([blob], { type: tipo }));
    const entradas = arquivos.map(({ nome, tipo }) => ({ codigo, nome, tipo, isEvidencia }));
    corpo.append('arquivosVisitas', new Blob([JSON.stringify(entradas)], { type: 'application/json' }));
    await this.api.post(`${this.apiUrl}api/visitas-arquivos`, corpo, CALADO);
  }

  /** Tells the server that a finished visit is coming. Never fails: the visit's own way shows what is wrong. */
  async checkLocalVisita(agendamento: AgendamentoVisitasModel): Promise<AgendamentoVisitasModel> {
    try {
      const visita = await this.visitasRepository.findOneBy({ codigoAgendamento: agendamento.id });
      if (visita?.status !== EnumStatusVisita.ENVIAR) return agendamento;
      return await this.sendCloudAgenda({ ...agendamento, status: EnumStatusVisita.ENVIAR });
    } catch (erro) {
      console.warn('O agendamento não foi enviado', erro);
      return agendamento;
    }
  }

  /** Copies of what the server lists. Visits under way or waiting on this device stay as they are. */
  insertTableAgendamento(agendamentos: readonly AgendamentoDoServidor[], alcance?: AlcanceDoDownload): Promise<void> {
    return this.visitasRepository.copiaAgendamentos(agendamentos, alcance);
  }

  /** For integrations: the app itself does not call this. The visits come with their appointments. */
  insertTableVisita(visitas: readonly VisitaDoServidor[]): Promise<void> {
    return this.visitasRepository.copiaVisitas(visitas);
  }

  /** Brings the appointments of these days and users to the device, in the place of those that it has of `dispensa`. */
  async baixaAgendamentos({ dias, usuarios }: AlcanceDoDownload, dispensa = dias): Promise<void> {
    for (;;) {
      const antes = this.mudancas;
      const lista = await this.paraEsteBanco(this.getAgendamentos(dias.inicio, dias.fim, usuarios.join()));
      if (antes === this.mudancas) return this.insertTableAgendamento(lista, { dias: dispensa, usuarios });
    }
  }

  /** For an image element: the picture of the device, else the sign that there is none. */
  async getProdutoImageUrl({ codigoBarra }: { codigoBarra: string }): Promise<string> {
    const guardada = this.urlProdutos.get(codigoBarra) ?? (await this.storage.enderecoDoProduto(codigoBarra));
    if (guardada) this.urlProdutos.set(codigoBarra, guardada);
    return guardada ?? SEM_IMAGEM;
  }

  /** The same at once: what is not known to be on the device comes from the server. */
  getUrlProduto(codigoBarra: string): string {
    return this.urlProdutos.get(codigoBarra) ?? this.getUrlDoServidor(codigoBarra);
  }

  getUrlDoServidor(codigoBarra: string): string {
    return `${this.apiUrl}open/visitas-produtos/${encodeURIComponent(codigoBarra)}`;
  }

  private async postaAgendamento(agendamento: AgendamentoVisitasModel) {
    const { id, uuid, status, razaoSocial, cnpj, endereco, cidade, uf, usuarioId, dataAgendamento } = agendamento;
    const empresa = { razaoSocial, cnpj, endereco, cidade, uf };
    const corpo = paraServidor({ id, uuid, status, ...empresa, usuarioId, dataAgendamento });
    const url = `${this.apiUrl}api/visitas-agendamentos`;
    const opcoes = { ...CALADO, exige: 'id' };
    const salvo = await this.paraEsteBanco(this.api.post<AgendamentoDoServidor>(url, corpo, opcoes));
    this.mudancas++;
    return salvo;
  }

  private async postaVisita({ doServidor: _, ...visita }: VisitasModel) {
    const corpo = { ...paraServidor(visita), arquivos: null };
    const opcoes = { ...CALADO, exige: 'id' };
    const salva = await this.paraEsteBanco(this.api.post<VisitaDoServidor>(`${this.apiUrl}api/visitas`, corpo, opcoes));
    this.mudancas++;
    return salva;
  }

  /** The answer for a seller who is not at work any more belongs into no other's database. */
  private async paraEsteBanco<R>(pedido: Promise<R>): Promise<R> {
    const { nomeDataBase } = this.banco;
    const resposta = await pedido;
    if (nomeDataBase !== this.banco.nomeDataBase) throw new Error('O vendedor mudou enquanto o servidor respondia');
    return resposta;
  }

  private async lista<I>(caminho: string, params = {}): Promise<I[]> {
    return (await this.api.get<Lista<I>>(`${this.apiUrl}api/${caminho}`, { ...CALADO, params })).content ?? [];
  }
}

/** The start of a visit is known to its own device alone. */
function porFazer({ status }: AgendamentoVisitasModel): number {
  return status === EnumStatusVisita.INICIADO ? EnumStatusVisita.AGENDADO : status;
}

/** An id of this device means nothing to the server. */
function paraServidor<R extends { id: number }>({ id, ...registro }: R) {
  return id < 0 ? registro : { id, ...registro };
}
