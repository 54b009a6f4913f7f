import { inject, signal } from '@angular/core';
import { Fila } from '../../../public/util/fila';
import { novoUuid } from '../../../public/util/novo-uuid';
import { RascunhoFormularioRepository } from '../../repositories/rascunho-formulario.repository';
import { SaidaDoFormulario } from './saida-do-formulario';

/**
 * What a form holds, so that it outlives the app: until the server has it, or the seller gives it up. It is kept part by
 * part, since photos are large and a letter is not.
 */
export class RascunhoDeFormulario<F extends object> {
  private readonly repository = inject(RascunhoFormularioRepository);
  private readonly saida = inject(SaidaDoFormulario);
  private readonly fila = new Fila();
  private formulario?: string;
  /** The form waits for the reading, well or badly ended: what comes late would take the place of what is typed. */
  readonly lido = signal(false);
  /** While one writing is under way, letters gather for the next. */
  private porGuardar: Partial<F> = {};
  /** Until it has gone, the next form would get what this one leaves over, such as its photos. */
  private porApagar = false;

  async abre(formulario: string): Promise<Partial<F>> {
    try {
      const partes = await this.repository.findPartes<F>(formulario);
      this.formulario = formulario;
      return partes;
    } finally {
      this.lido.set(true);
    }
  }

  /** Never fails, since the form still shows everything. Before it was read, nothing is written over it. */
  async guarda(partes: Partial<F>): Promise<void> {
    Object.assign(this.porGuardar, partes);
    if (!this.formulario) return;
    await this.grava({}).catch((erro: unknown) =>
      console.warn(`O rascunho de ${this.formulario} não foi guardado`, erro),
    );
  }

  /** For what the form does not show any longer. */
  async grava(partes: Partial<F>): Promise<void> {
    Object.assign(this.porGuardar, partes);
    const { formulario } = this;
    if (!formulario) throw new Error('O rascunho não foi lido.');
    await this.fila.naVez(async () => {
      if (this.porApagar) await this.repository.deleteBy({ formulario });
      this.porApagar = false;
      const novas = this.porGuardar;
      this.porGuardar = {};
      const linhas = Object.entries(novas).map(([parte, valor]) => ({ parte, conteudo: JSON.stringify(valor) }));
      try {
        if (linhas.length) await this.repository.troca(formulario, linhas);
      } catch (erro) {
        // The next letter takes them along.
        if (!this.porApagar) this.porGuardar = { ...novas, ...this.porGuardar };
        throw erro;
      }
    });
  }

  /** It waits under a name of its own from now on, and the next one can begin here. */
  async poeDeLado(partes: Partial<F> = {}): Promise<void> {
    await this.grava(partes);
    const formulario = this.formulario!;
    const [tipo] = formulario.split(' ');
    await this.fila.naVez(() => this.repository.renomeia(formulario, `${tipo} ${novoUuid()}`));
  }

  /** Asked before the form is left. `deLado`: what is kept makes room for the next. */
  async podeSair({ deLado = false } = {}): Promise<boolean> {
    const resposta = await this.saida.pergunta();
    if (resposta === 'apaga') await this.apaga();
    // Else it stays where the form finds it again.
    if (resposta === 'guarda' && deLado) await this.poeDeLado().catch((erro: unknown) => console.warn(erro));
    return resposta !== 'fica';
  }

  apaga(): Promise<void> {
    this.porGuardar = {};
    this.porApagar = true;
    return this.guarda({});
  }
}
