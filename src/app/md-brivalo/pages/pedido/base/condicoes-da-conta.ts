/*
 * Resolves the class through the injector: the default export that the integration's `condicoes`
 * loads on request, or `CondicoesDoCliente` itself without one. The integration is looked up anew
 * on each call.
 */
import { inject, Injector, Service, type Type } from '@angular/core';
import { IntegracaoDaConta } from '../../../contrato/integracao-da-conta';
import { CondicoesDoCliente } from './condicoes-do-cliente';

/** Finds the conditions of the account's ERP. */
@Service()
export class CondicoesDaConta {
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly injector = inject(Injector);

  async atuais(): Promise<CondicoesDoCliente> {
    const { condicoes } = this.integracaoDaConta.atual;
    return this.injector.get(
      condicoes ? ((await condicoes()).default as Type<CondicoesDoCliente>) : CondicoesDoCliente,
    );
  }
}
