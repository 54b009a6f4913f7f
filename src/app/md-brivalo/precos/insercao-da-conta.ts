import { createEnvironmentInjector, EnvironmentInjector, inject, Service } from '@angular/core';
import { INTEGRACAO, type Integracao } from '../contrato/integracao';
import { IntegracaoDaConta } from '../contrato/integracao-da-conta';
import type { Destino } from '../repositories/linhas-do-destino';
import { InsercaoDeItens } from './insercao-de-itens';
import { MontaContexto } from './monta-contexto';
import { NegociaSemJanela } from './negocia-sem-janela';
import { OfertasDoPedido } from './ofertas-do-pedido';
import { PassosDaNegociacao } from './passos-da-negociacao';
import { RegrasDaNegociacao } from './regras-da-negociacao';

/** Finds the rules by which an ERP prices the items of an order. */
@Service()
export class InsercaoDaConta {
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly injector = inject(EnvironmentInjector);
  private readonly insercoes = new WeakMap<Integracao, Promise<InsercaoDeItens>>();

  /** The steps of an insertion by the rules of the account's ERP, or of another one. */
  insercao(integracao = this.integracaoDaConta.atual): Promise<InsercaoDeItens> {
    const feita = this.insercoes.get(integracao) ?? this.faz(integracao);
    this.insercoes.set(integracao, feita);
    // Code that did not load is asked for again.
    feita.catch(() => this.insercoes.delete(integracao));
    return feita;
  }

  /** Whose rules a line follows. */
  doDestino(destino: Destino | undefined): Integracao {
    const { atual } = this.integracaoDaConta;
    return (destino === 'bonificacao' && atual.integracaoDoBonus) || atual;
  }

  private async faz(integracao: Integracao): Promise<InsercaoDeItens> {
    const provedores = [
      { provide: INTEGRACAO, useValue: integracao },
      { provide: RegrasDaNegociacao, useClass: (await integracao.regras?.())?.default ?? RegrasDaNegociacao },
      MontaContexto,
      PassosDaNegociacao,
      NegociaSemJanela,
      OfertasDoPedido,
      InsercaoDeItens,
    ];
    return createEnvironmentInjector(provedores, this.injector).get(InsercaoDeItens);
  }
}
