/*
 * Sets up a test in which one tab class of the order wizard runs without a template. It configures
 * TestBed with a fake phone and inert windows, opens the test database, fills in account data and
 * flags and lets the wizard recover its order; only then is the tab constructed.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import type { AbaDoPedido } from '../app/md-brivalo/pages/pedido/base/aba-do-pedido';
import { DetalhePedidoPage } from '../app/md-brivalo/pages/pedido/base/detalhe-pedido.page';
import { PedidoUtil } from '../app/md-brivalo/util/pedido.util';
import { CargaInicialUtil, type DadosGerais } from '../app/public/conta/carga-inicial.util';
import type { FlagsDaConta } from '../app/public/conta/flags-da-conta';
import { ValidaFlagsUtil } from '../app/public/conta/valida-flags.util';
import { JanelaService } from '../app/public/lib/zumel/janela.service';
import { abreBancoDeTeste } from './abre-banco-de-teste';
import { CelularDeTeste } from './celular-de-teste';

/** Windows that the seller closes at once. */
const JANELAS = { abreJanela: async () => undefined, mostraJanela: async () => undefined };

/**
 * Without toques, a question is answered with its first button.
 */
export interface Conta {
  emTipoIntegracao?: string;
  flags?: Partial<FlagsDaConta>;
  /** Buttons that the seller taps where a dialog has them. */
  toques?: string[];
}

/** A tab of the wizard of a new order, without its view. */
export async function abreAbaDoPedido<A extends AbaDoPedido>(
  aba: Type<A>,
  { emTipoIntegracao = 'DEMONSTRACAO', flags = {}, toques = [] }: Conta = {},
) {
  history.replaceState(null, ''); // test files share it
  const celular = new CelularDeTeste();
  celular.toques = toques;
  // TestBed accepts providers only until something is injected, so this comes before the database
  // is opened.
  TestBed.configureTestingModule({
    providers: [
      celular.provedores,
      { provide: NavController, useValue: {} },
      { provide: JanelaService, useValue: JANELAS },
      { provide: DetalhePedidoPage, useFactory: () => new DetalhePedidoPage() },
    ],
  });
  const banco = await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    emTipoIntegracao,
    vendedorEscolhido: { vendedorId: 57 },
    isDesabilitaGps: true,
  } as DadosGerais;
  TestBed.inject(ValidaFlagsUtil).define(flags);
  // A tab that injects DetalhePedidoPage gets this same instance, with the order already
  // recovered.
  const assistente = TestBed.inject(DetalhePedidoPage);
  await assistente.recuperarPedido();
  // The tab is built in an injection context so that its constructor and fields may call inject.
  return {
    banco,
    celular,
    host: assistente,
    pedidoUtil: TestBed.inject(PedidoUtil),
    aba: TestBed.runInInjectionContext(() => new aba()),
  };
}
