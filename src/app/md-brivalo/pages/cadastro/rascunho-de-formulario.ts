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
      const novas = Object.entries(this.porGuardar).map(([parte, valor]) => ({
        parte,
        conteudo: JSON.stringify(valor),
      }));
      this.porGuardar = {};
      if (novas.length) await this.repository.troca(formulario, novas);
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
    return this.escreve((formulario) => this.repository.deleteBy({ formulario }));
  }

  private async escreve(passo: (formulario: string) => Promise<void>): Promise<void> {
    const { formulario } = this;
    if (!formulario) return;
    await this.fila
      .naVez(() => passo(formulario))
      .catch((erro: unknown) => console.warn(`O rascunho de ${formulario} não foi guardado`, erro));
  }
}
