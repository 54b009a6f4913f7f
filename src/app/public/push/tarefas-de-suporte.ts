import { inject, Service } from '@angular/core';
import type { TipoDeTarefa } from './log-push.model';
import { ImagensGuardadas } from '../aparelho/imagens-guardadas';
import { CargaInicialUtil } from '../conta/carga-inicial.util';
import { ExternoUtil } from '../conta/externo.util';
import { ApiService } from '../lib/zumel/api.service';
import { EmStorage } from '../providers/base-storage.provider';
import { BancosDoVendedor, type TipoDeBanco } from '../providers/bancos-do-vendedor';
import { PushProvider } from '../providers/push.provider';
import { DatabaseUtil } from '../suporte/database.util';
import { mensagemDe } from '../util/mensagem-de';
import { RegistroDePush } from './registro-de-push';

/** What the app remembers only to spare the seller a choice or a download. */
const CACHE: Record<TipoDeBanco, readonly string[]> = {
  brivalo: [
    'filtroCliente',
    'filtroProduto',
    'filtroRelatorioClienteEntrada',
    'filtroRelatorioClienteFatura',
    'filtroRelatorioClienteInadimplente',
    'filtroRelatorioClientePositivacao',
    'novoFiltroConsultaProdutos',
  ],
  agenda: ['novoFiltroConsultaAgendas'],
};

interface Tarefa {
  tipo: TipoDeTarefa;
  banco: TipoDeBanco;
  sql?: string | null;
  autorId: number;
  autorIdentificadorConta: string;
}

/** What support has a device do. */
@Service()
export class TarefasDeSuporte {
  private readonly api = inject(ApiService);
  private readonly pushProvider = inject(PushProvider);
  private readonly registroDePush = inject(RegistroDePush);
  private readonly databaseUtil = inject(DatabaseUtil);
  private readonly imagensGuardadas = inject(ImagensGuardadas);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly externoUtil = inject(ExternoUtil);
  private readonly bancos = inject(BancosDoVendedor);

  private readonly passos: Record<TipoDeTarefa, (tarefa: Tarefa) => Promise<string>> = {
    'Enviar base de dados': async ({ banco }) => {
      await this.databaseUtil.enviaDatabase(banco, false);
      return 'Base de dados enviada!';
    },
    'Executar SQL': async ({ banco, sql }) => {
      const { linhas, rowsAffected } = await this.bancos[banco].executeSql(sql ?? '');
      return `SQL executado! Linhas: ${linhas.length || rowsAffected}`;
    },
    'Enviar push externo': async () => 'Mensagem recebida!',
    'Limpar chace': async ({ banco }) => {
      CACHE[banco].forEach((chave) => localStorage.removeItem(chave));
      if (banco === 'brivalo') await this.imagensGuardadas.apagaPasta('imgAws');
      return 'Cache limpo!';
    },
  };

  /**
   * Anybody who can push could announce a task, so only what the server tells about it is carried out, and that
   * once. Answers the kind of task, or nothing when the server does not know it. Never fails.
   */
  async executa(id: number): Promise<TipoDeTarefa | undefined> {
    const tarefa = await this.confirma(id);
    if (!tarefa) return undefined;
    const { tipo, autorId, autorIdentificadorConta } = tarefa;
    await this.registra(tarefa, 'Em execução');
    let resultado = 'A tarefa falhou!';
    let motivo: string | null = null;
    try {
      resultado = await this.passos[tipo](tarefa);
    } catch (erro) {
      console.error(`A tarefa "${tipo}" falhou`, erro);
      motivo = mensagemDe(erro);
    }
    await this.registra(tarefa, motivo === null ? 'Concluída' : `Falhou: ${motivo}`);
    await this.pushProvider.preencherRespostaTarefa(tipo, resultado, motivo, autorId, autorIdentificadorConta);
    return tipo;
  }

  private async confirma(id: number): Promise<Tarefa | undefined> {
    try {
      const url = `${this.externoUtil.ipZeltTecnologia}api/suporte/tarefa/${id}`;
      const tarefa = await this.api.get<Tarefa>(url, { semLoader: true });
      return Object.hasOwn(this.passos, tarefa.tipo) && Object.hasOwn(CACHE, tarefa.banco) ? tarefa : undefined;
    } catch (erro) {
      console.warn(`O servidor não confirmou a tarefa ${id}`, erro);
      return undefined;
    }
  }

  private async registra({ tipo, banco, sql }: Tarefa, status: string): Promise<void> {
    this.pushProvider.statusTarefa = status;
    const { identificadorConta, vendedorEscolhido } = this.cargaInicialUtil.dadosGerais;
    await this.registroDePush.acrescenta(EmStorage.LOG_TAREFAS_RECEBIDAS, {
      descricao: tipo,
      identificadorConta,
      bancoPushSelecionado: banco,
      descricaoTarefa: sql ?? undefined,
      vendedorId: vendedorEscolhido.vendedorId,
      status,
    });
  }
}
