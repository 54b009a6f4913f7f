import { FalhaServidor } from '../../lib/zumel/api.service';
import { proximaTarefa } from '../../util/proxima-tarefa';
import type { ConnectorExternoProvider, RespostaSql } from '../connector-externo.provider';

interface Pendente {
  sql: string;
  responde: (resposta: RespostaSql) => void;
  recusa: (motivo: unknown) => void;
}

/**
 * The back end answers one request at a time, so what is asked of a database meanwhile goes in the next one, together.
 * Each statement still stands alone: it fails for itself and undoes no other.
 */
export class ComandosJuntos {
  private pendentes: Pendente[] = [];
  private enviando = false;

  constructor(
    private readonly connector: ConnectorExternoProvider,
    private readonly banco: string,
  ) {}

  executa(sql: string): Promise<RespostaSql> {
    return new Promise((responde, recusa) => {
      this.pendentes.push({ sql, responde, recusa });
      if (!this.enviando) void this.envia();
    });
  }

  private async envia(): Promise<void> {
    this.enviando = true;
    do {
      // What the same step of the app asks for, or an answer leads to, is here by then.
      await proximaTarefa();
      await this.enviaJuntos(this.pendentes.splice(0));
    } while (this.pendentes.length);
    this.enviando = false;
  }

  private async enviaJuntos(juntos: readonly Pendente[]): Promise<void> {
    try {
      const comandos = juntos.map(({ sql }) => sql);
      const respostas = await this.connector.executaCada(comandos, this.banco);
      juntos.forEach(({ responde, recusa }, i) => {
        const { resposta, mensagem } = respostas[i];
        if (resposta) responde(resposta);
        else recusa(new FalhaServidor(400, mensagem ?? ''));
      });
    } catch (erro) {
      for (const { recusa } of juntos) recusa(erro);
    }
  }
}
