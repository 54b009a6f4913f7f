import { inject, signal } from '@angular/core';
import { LoginUtil } from '../../../public/conta/login.util';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { Fila } from '../../../public/util/fila';
import { RascunhoFormularioRepository } from '../../repositories/rascunho-formulario.repository';

/**
 * What a form holds, so that it outlives the app: until the server has it, or the seller gives it up. It is kept part by
 * part, since photos are large and a letter is not.
 */
export class RascunhoDeFormulario<F extends object> {
  private readonly loginUtil = inject(LoginUtil);
  private readonly messageService = inject(MessageService);
  private readonly repository = inject(RascunhoFormularioRepository);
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
      const linhas = await this.repository.findAllBy({ formulario });
      this.formulario = formulario;
      return Object.fromEntries(linhas.map(({ parte, conteudo }) => [parte, JSON.parse(conteudo)])) as Partial<F>;
    } finally {
      this.lido.set(true);
    }
  }

  /** Never fails, since the form still shows everything. Before it was read, nothing is written over it. */
  guarda(partes: Partial<F>): Promise<void> {
    Object.assign(this.porGuardar, partes);
    return this.escreve(async (formulario) => {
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

  /** Asked before the form is left, which gives it up. Where the session has ended, the seller has no other way. */
  async desiste(): Promise<boolean> {
    if (!this.loginUtil.token) return true;
    const texto = 'Sair sem enviar? O que você preencheu nesta tela será perdido.';
    const sai = await this.messageService.alertaComRetorno('atencao', texto, 'Sair');
    if (sai) await this.apaga();
    return sai;
  }

  apaga(): Promise<void> {
    this.porGuardar = {};
    this.porApagar = true;
    return this.escreve(() => Promise.resolve());
  }

  private async escreve(passo: (formulario: string) => Promise<void>): Promise<void> {
    const { formulario } = this;
    if (!formulario) return;
    await this.fila
      .naVez(async () => {
        if (this.porApagar) await this.repository.deleteBy({ formulario });
        this.porApagar = false;
        await passo(formulario);
      })
      .catch((erro: unknown) => console.warn(`O rascunho de ${formulario} não foi guardado`, erro));
  }
}
