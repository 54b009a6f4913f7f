/*
 * Simulates a seller's device: the app's screens run as plain objects on a database in memory,
 * against a pretend server. `comeca` configures the TestBed, fills the tables and logs in;
 * `reinicia` configures and logs in again over what was stored. A test then walks through an order
 * with `assistenteNovo` or `assistenteAberto`, whose steps get a function that creates screens
 * around one shared wizard. `clienteEscolhido` and `escolhePrazo` answer the windows on the way,
 * and `rota` carries a navigation to the next walk. `cartoes`, `guardado` and `chaveDe` read the
 * outcome.
 */
import { createEnvironmentInjector, EnvironmentInjector, runInInjectionContext, type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';
import type { Integracao } from '../../app/md-brivalo/contrato/integracao';
import { INTEGRACAO_DE } from '../../app/md-brivalo/contrato/integracao-da-conta';
import { integracaoDe } from '../../app/md-brivalo/integracoes/integracoes';
import type { PrazoModel } from '../../app/md-brivalo/model/pedido.model';
import { ClientePage } from '../../app/md-brivalo/pages/cliente/cliente.page';
import { DetalhePedidoPage } from '../../app/md-brivalo/pages/pedido/base/detalhe-pedido.page';
import { LinhasDoDestino } from '../../app/md-brivalo/repositories/linhas-do-destino';
import { PedidoTempMultiempresaRepository } from '../../app/md-brivalo/repositories/pedido-temp-multiempresa.repository';
import { type PedidoDoCartao, PedidoTempRepository } from '../../app/md-brivalo/repositories/pedido-temp.repository';
import { SincronizacaoDiaria } from '../../app/md-brivalo/sync/sincronizacao-diaria';
import { CargaInicialUtil, type DadosGerais } from '../../app/public/conta/carga-inicial.util';
import { LoginUtil } from '../../app/public/conta/login.util';
import type { UsuarioLogado } from '../../app/public/conta/logins-salvos';
import { ValidaFlagsUtil } from '../../app/public/conta/valida-flags.util';
import { Janela, JanelaService } from '../../app/public/lib/zumel/janela.service';
import { DriverSqlite } from '../../app/public/providers/banco/driver-sqlite';
import { SQLiteBrivaloProvider } from '../../app/public/providers/sqlite-brivalo.provider';
import { BaixaTabelas } from '../../app/public/sincronizacao/baixa-tabelas';
import { CorridaDaSync } from '../../app/public/sincronizacao/corrida-da-sync';
import { abreBancoDeTeste, insere } from '../abre-banco-de-teste';
import { CelularDeTeste } from '../celular-de-teste';
import { DriverMemoria } from '../driver-memoria';
import { Distribuidora } from './distribuidora';

export const CLIENTES = [5, 6];
export const PRODUTOS = [1, 2, 3];
/** Sold by the second company alone, from which only the first client buys. */
export const DA_FILIAL = 4;
/** Its products are sold in no other way. */
export const KIT = { id: 500, empresaId: 1, produtos: [5, 6] };
export const SUPER_OFERTA = { produtoId: 7, tabelaPrecoId: 90 };
/** Two units of the first product earn one of this. */
export const COMBO = { codigo: 'C1', vende: 1, da: 3 };

const DA_MATRIZ = [...PRODUTOS, ...KIT.produtos, SUPER_OFERTA.produtoId];
/** The second price table lacks most terms of the first, of which no header offers the longest. */
const TABELAS = [
  { empresaId: 1, id: 10, nome: 'Matriz', produtos: DA_MATRIZ, prazos: [28, 56, 84] },
  { empresaId: 1, id: 11, nome: 'Promoção', produtos: DA_MATRIZ, prazos: [28] },
  { empresaId: 2, id: 20, nome: 'Filial', produtos: [DA_FILIAL], prazos: [28, 56] },
];

export type Tela = <T>(tipo: Type<T>) => T;

/**
 * `carregaApp` hands this out for whatever account is asked, so combos are on throughout.
 */
const COM_COMBOS: Integracao = { ...integracaoDe('DEMONSTRACAO', ''), combos: true };

/** Of the windows that the walks answer. */
interface Entradas {
  /**
   * If set, the client window answers with a list instead of a single client.
   */
  pedidoParaClone?: unknown;
  /**
   * If set, `escolhePrazo` answers, whichever window was opened.
   */
  listaDePrazos?: readonly PrazoModel[];
}

/** A seller's device, with the app's own screens without their views. */
export class Aparelho {
  readonly celular = new CelularDeTeste();
  readonly servidor = new Distribuidora();
  /** Whom the seller picks in the list of clients. 0: he goes back. */
  clienteEscolhido = 0;
  /** What he picks where the totals tab has terms to choose from. */
  escolhePrazo: (prazos: readonly PrazoModel[]) => PrazoModel | undefined = () => undefined;
  /**
   * One instance for the life of the device, given to every TestBed that `carregaApp` configures.
   * A new one per load would lose the stored orders on `reinicia`.
   */
  private readonly driver = new DriverMemoria();
  /** Where the last tap has led. */
  private rota = '';

  /** A new one with today's data. */
  async comeca(): Promise<void> {
    // Has to come first: it resets the TestBed, and with it would go the login that `entra` puts
    // into the injected services.
    this.carregaApp();
    await baixaDados();
    this.entra();
  }

  /** What was in memory is gone, and what was stored is still there. */
  async reinicia(): Promise<void> {
    this.carregaApp();
    // Nothing is filled in here, unlike in `comeca`: the rows are those that the driver still
    // holds.
    const banco = TestBed.inject(SQLiteBrivaloProvider);
    banco.nomeDataBase = 'teste.db';
    await banco.initDatabase();
    this.entra();
  }

  /** The login as the server knows it now. */
  entra(): void {
    // Read anew on each call, so a test can change the server's sellers and log in again without a
    // restart. The first one becomes the chosen seller; seller 3 would get the user 103.
    const usuarioVendedores = this.servidor.vendedores.map((vendedorId) => {
      return { vendedorId, vendedorNome: `Vendedor ${vendedorId}`, usuarioId: 100 + vendedorId };
    });
    const dadosGerais = {
      ...{ contaId: 12, emTipoIntegracao: 'DEMONSTRACAO', isDesabilitaGps: true },
      ...{ vendedorEscolhido: usuarioVendedores[0], usuarioVendedores },
    } as DadosGerais;
    // Both services get the same object, so they agree on the account and on the chosen seller.
    TestBed.inject(CargaInicialUtil).dadosGerais = dadosGerais;
    TestBed.inject(LoginUtil).usuarioLogado.set({ dadosGerais } as UsuarioLogado);
    TestBed.inject(ValidaFlagsUtil).define({
      ...{ casasDecimais: 2, usaBonificacao: true, usaPedidoMultiempresa: true, utilizaClienteEmpresa: true },
    });
  }

  readonly tela: Tela = (tipo) => telaEm(TestBed.inject(EnvironmentInjector), tipo);

  /** The wizard of a new order. */
  assistenteNovo(passos: (tela: Tela, assistente: DetalhePedidoPage) => Promise<string>): Promise<string> {
    // 0 means that there is no stored order: `noAssistente` then clears the history state instead
    // of putting an id there.
    return this.noAssistente(0, passos);
  }

  /** The wizard that the last tap has opened, if it has. */
  async assistenteAberto(passos: (tela: Tela, assistente: DetalhePedidoPage) => Promise<string>): Promise<string> {
    // From `/pedido-x/12/dados` it takes 12. The route is cleared at once, so one tap opens the
    // wizard once; a second call without a new tap answers `não abre`.
    const [, id] = /^\/pedido-\w+\/(\d+)\/dados/.exec(this.rota) ?? [];
    this.rota = '';
    return id ? `#${id} ${await this.noAssistente(Number(id), passos)}` : 'não abre';
  }

  /**
   * Loads the wizard, lets `passos` walk through it and answers what they report. An order that
   * was already sent is not walked through and gives `só leitura`.
   */
  private async noAssistente(
    pedidoId: number,
    passos: (tela: Tela, assistente: DetalhePedidoPage) => Promise<string>,
  ): Promise<string> {
    // The id reaches the page by this state alone, so it must be set before `recuperarPedido`.
    // Null also removes the id that an earlier walk left.
    history.replaceState(pedidoId ? { pedidoId } : null, '');
    // The screens of `passos` get children of this injector, so they find the same
    // `DetalhePedidoPage` and work on one order. Taken from the app's injector, they would not
    // share this wizard.
    const injector = createEnvironmentInjector(
      [{ provide: DetalhePedidoPage, useFactory: () => new DetalhePedidoPage() }],
      TestBed.inject(EnvironmentInjector),
    );
    const assistente = injector.get(DetalhePedidoPage);
    await assistente.recuperarPedido();
    const feito = assistente.enviado() ? 'só leitura' : await passos((tipo) => telaEm(injector, tipo), assistente);
    // Work that a step started without waiting for it may still need the injector, so it gets a
    // turn before the injector goes.
    await assenta();
    injector.destroy();
    return feito;
  }

  cartoes(): Promise<PedidoDoCartao[]> {
    return TestBed.inject(PedidoTempRepository).findAllPedidosDoCartao();
  }

  /** All that is stored of an order and its lines. */
  async guardado(pedidoTempId: number): Promise<string> {
    // The order comes first, then its parts by company, then its lines, one JSON text per row; two
    // snapshots can thus be compared as plain text.
    const linhas = [
      await TestBed.inject(PedidoTempRepository).findOne(pedidoTempId),
      ...(await TestBed.inject(PedidoTempMultiempresaRepository).findAllByPedido(pedidoTempId)),
      ...(await TestBed.inject(LinhasDoDestino).doPedido(pedidoTempId)),
    ];
    return linhas.map((linha) => JSON.stringify(linha)).join('\n');
  }

  /**
   * The key of the first part, or undefined if the order has no parts. `Conferencia` finds what
   * the server received for an order by keys that start with it.
   */
  async chaveDe(pedidoTempId: number): Promise<string | undefined> {
    const partes = await TestBed.inject(PedidoTempMultiempresaRepository).findAllByPedido(pedidoTempId);
    return partes.at(0)?.pedidoZeltUUID;
  }

  private carregaApp(): void {
    vi.spyOn(window, 'open').mockImplementation((url) => {
      // The address holds another one in encoded form, with `%2F` for each slash:
      // `open%2Fcotacao%2F12%2Fab-1` marks `ab-1` as shared. Other addresses are ignored.
      const [, uuid] = /open%2Fcotacao%2F\d+%2F([\w-]+)/.exec(String(url)) ?? [];
      if (uuid) this.servidor.compartilhadas.add(uuid);
      return null;
    });
    const nav = {
      // Only a forward navigation is remembered, for `assistenteAberto`; the other two leave
      // `rota` as it was.
      navigateForward: async (rota: string) => (this.rota = rota),
      navigateRoot: async () => true,
      navigateBack: async () => true,
    };
    const janelas = {
      abreJanela: async (janela: unknown, { pedidoParaClone, listaDePrazos }: Entradas = {}) => {
        // Terms are looked at before the kind of window. Undefined stands for a window closed
        // without a choice, which is also the answer of any window other than these two.
        if (listaDePrazos) return this.escolhePrazo(listaDePrazos);
        if (janela !== ClientePage || !this.clienteEscolhido) return undefined;
        return pedidoParaClone ? [{ id: this.clienteEscolhido }] : { id: this.clienteEscolhido };
      },
      mostraJanela: async () => undefined,
    };
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        this.celular.provedores,
        this.servidor.provedores,
        { provide: DriverSqlite, useValue: this.driver },
        { provide: INTEGRACAO_DE, useValue: () => COM_COMBOS },
        { provide: MenuController, useValue: { enable: async () => undefined } },
        { provide: NavController, useValue: nav },
        { provide: JanelaService, useValue: janelas },
        { provide: SincronizacaoDiaria, useValue: { executa: async () => undefined, tabelasDaConta: async () => [] } },
        { provide: BaixaTabelas, useValue: { baixar: async () => undefined } },
      ],
    });
    // Lets the server look up an order in the device's own tables: the key leads to a part, and
    // the part to its order. The TestBed is asked at the time of the call; without a matching
    // part, the empty result is passed on.
    this.servidor.pedidoDe = async (pedidoZeltUUID) => {
      const parte = await TestBed.inject(PedidoTempMultiempresaRepository).findOneBy({ pedidoZeltUUID });
      return parte && TestBed.inject(PedidoTempRepository).findOne(parte.pedidoTempId);
    };
  }
}

/**
 * Creates the screen with `new` inside an injection context, so its `inject` calls work without a
 * template. Each screen gets its own `CorridaDaSync` and a `Janela` whose closing does nothing.
 */
function telaEm<T>(injector: EnvironmentInjector, tipo: Type<T>): T {
  const janela = { provide: Janela, useValue: { fecha: async () => undefined } };
  return runInInjectionContext(createEnvironmentInjector([CorridaDaSync, janela], injector), () => new tipo());
}

/** What goes on by itself after a tap has ended. */
export function assenta(): Promise<void> {
  // A timer fires after the pending promise callbacks, so chains that wait for promises alone have
  // run to their end by then.
  return new Promise((assentou) => setTimeout(assentou));
}

/**
 * Fills the tables with the constants above, so tests can name products, clients and offers by the
 * same ids.
 */
async function baixaDados(): Promise<void> {
  await abreBancoDeTeste();
  await insere('empresa', { id: 1, fantasia: 'Matriz' }, { id: 2, fantasia: 'Filial' });
  for (const { empresaId, id: tabelaPrecoId, nome, produtos, prazos } of TABELAS) {
    const tabela = { empresaId, dataHoraFim: '2999-01-01', restringeCliente: 0, acessaOutrasCondicoes: 1 };
    await insere('TABELA_PRECO', { ...tabela, id: tabelaPrecoId, descricao: `De ${nome}`, valorMinimoPedido: 0 });
    for (const dias of prazos) {
      const prazo = { codigoPrazo: dias, descricao: `${dias} dias`, quantidadeDias: dias, tipoPrazo: 'V' };
      // The ids must stay distinct across tables: 10 + 28 = 38, 11 + 28 = 39, 20 + 28 = 48. A new
      // table or term must not hit an existing sum.
      await insere('prazo', { ...prazo, id: tabelaPrecoId + dias, empresaId, tabelaPrecoId });
    }
    for (const produtoId of produtos) {
      const preco = { produtoId, tabelaPrecoId, empresaId, percentualDesconto: 0, precoCusto: 1 };
      // The price tells product and company apart: product 3 of company 1 costs 31, product 4 of
      // company 2 costs 42. Both tables of the first company have equal prices.
      await insere('TABELA_PRECO_PRODUTO', { ...preco, precoProduto: 10 * produtoId + empresaId });
    }
  }
  for (const produtoId of [...DA_MATRIZ, DA_FILIAL]) {
    // Each product has stock in one company only, the one whose tables list it.
    const empresaId = produtoId === DA_FILIAL ? 2 : 1;
    await insere('PRODUTO', { id: produtoId, nome: `PRODUTO ${produtoId}`, fabricanteId: 9, controlado: 0 });
    await insere('estoque_lote', { produtoId, empresaId, quantidade: 9000, lote: 'A1' });
  }
  const { codigo: codCombo } = COMBO;
  await insere('COMBOCAB', { codCombo, tipoCombo: 'B', descricao: 'LEVE 2', quantidadeVenda: 2, quantidadeBonus: 1 });
  await insere('COMBODETVDA', { codCombo, tipoCombo: 'B', produtoId: COMBO.vende, codCliTipo: 'F' });
  await insere('COMBODETBON', { codCombo, tipoCombo: 'B', produtoId: COMBO.da });
  await insere('promocao', { id: KIT.id, empresaId: KIT.empresaId, descricao: 'KIT', tipoPromocao: 'F' });
  for (const produtoId of KIT.produtos) {
    await insere('promocao_produto', { promocaoId: KIT.id, empresaId: KIT.empresaId, produtoId, brinde: 'N' });
  }
  await insere('TABELA_PRECO_SO', { id: SUPER_OFERTA.tabelaPrecoId, empresaId: 1, dataHoraFim: '2999-01-01' });
  // Product 7 costs 17 here but 71 in the ordinary tables, so the price shows which way it was
  // sold.
  await insere('tabela_preco_produto_so', { ...SUPER_OFERTA, empresaId: 1, precoProduto: 17 });
  for (const id of CLIENTES) {
    // The type `F` is the one that the combo's sale row names. The plan 56 equals the code of a
    // term in tables 10 and 20, which table 11 lacks.
    await insere('CLIENTE', {
      id,
      razaoSocial: `Farmácia ${id}`,
      codCliTipo: 'F',
      codigoPlanoPagamento: 56,
      statusAtivo: 0,
      uf: 'PR',
    });
    await insere('CLIENTE_TIPO_VENDA', { clienteId: id, tipoVendaId: 1 }, { clienteId: id, tipoVendaId: 2 });
    await insere('cliente_contato', { clienteId: id, tipoContato: 2, contato: '41999998888' });
    await insere('cliente_empresa', { clienteId: id, empresaId: 1 });
    await insere('cliente_promocao', { clienteId: id, promocaoId: KIT.id, tabelaPrecoId: 10 });
  }
  // Client 5 thus has both companies, client 6 the first alone.
  await insere('cliente_empresa', { clienteId: CLIENTES[0], empresaId: 2 });
}
