import assert from 'node:assert/strict';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { after, afterEach } from 'node:test';
import { setTimeout as pausa } from 'node:timers/promises';
import { isDeepStrictEqual } from 'node:util';
import { type BrowserContext, chromium, type Page, type Request } from 'playwright-core';
import { iniciaBackend } from '../backend/principal.ts';
import { ClienteDeTeste } from '../demo/cliente-de-teste.ts';
import { iniciaDemonstracao } from '../demo/principal.ts';
import type { Falha } from '../demo/servidor/falhas.ts';
import { estaCompilado } from '../scripts/compila.ts';
import { serveApp } from '../scripts/serve-app.ts';
import { AGENDA_SERVIDOR } from '../src/app/esquema/agenda.ts';
import { FIGURAS_DE_QUEM_PEDE } from '../src/app/esquema/figuras-de-quem-pede.ts';
import { VENDAS_MANTIDAS } from '../src/app/esquema/vendas-aparelho.ts';
import { textoDoPdf } from '../src/testes/texto-do-pdf.ts';
import { bancoDeVendas } from './banco-de-vendas.ts';
import { figurasCortadas } from './figuras-cortadas.ts';
import { LETRAS_DO_TELEFONE, mudaLetras } from './letras-do-telefone.ts';
import { encontraNavegador, preparaNavegador } from './navegador.ts';

export const TELEFONE = { width: 360, height: 844 };
export const TABLET = { width: 1024, height: 768 };

/** In percent; the journey goes on with the last. */
const LETRAS = [130, 100];

/** Long enough for a busy machine. */
const PACIENCIA_MS = 20_000;

/** What each page has said in notices that close by themselves. */
const avisosDe = new WeakMap<Page, string[]>();
const ANOTA_AVISOS = `
  for (const tipo of ['ionToastDidPresent', 'ionLoadingDidPresent'])
    document.addEventListener(tipo, ({ target }) =>
      anotaAviso((target.shadowRoot ?? target).textContent.replace(/\\s+/g, ' ')));`;

/** The app gives some answers up after a few seconds. Beside all the other journeys they may take longer. */
const COM_PACIENCIA = `
  const prazo = AbortSignal.timeout.bind(AbortSignal);
  AbortSignal.timeout = (ms) => prazo(Math.max(ms, ${PACIENCIA_MS}));`;

/** The built app with its two servers and fresh databases, for one file of tests. */
export async function abreApp() {
  if (!estaCompilado()) console.warn('O código mudou depois da última compilação: a jornada usa o aplicativo antigo.');
  const pasta = mkdtempSync(join(tmpdir(), 'brivalo-'));
  const portas = { backEnd: 0, demonstracao: 0 };
  const servidor = await serveApp(resolve('dist'), 0, portas);
  const endereco = `http://localhost:${(servidor.address() as AddressInfo).port}`;
  const { chaveSecreta } = JSON.parse(readFileSync('public/perfil.json', 'utf8')) as { chaveSecreta: string };
  const backEnd = await iniciaBackend({ porta: 0, pasta, origens: [endereco], chaveSecreta });
  const demonstracao = await iniciaDemonstracao({ porta: 0, origens: [endereco] });
  Object.assign(portas, { backEnd: backEnd.porta, demonstracao: demonstracao.porta });
  await preparaNavegador();
  const navegador = await chromium.launch({ executablePath: encontraNavegador() });
  afterEach(async (teste) => {
    if (!('error' in teste) || !teste.error) return;
    const paginas = navegador.contexts().flatMap((contexto) => contexto.pages());
    for (const [i, pagina] of paginas.entries()) {
      await pagina.screenshot({ path: `e2e/imagens/falha-${process.pid}-${i}.png` });
    }
  });
  after(async () => {
    await navegador.close();
    servidor.closeAllConnections();
    servidor.close();
    await Promise.all([backEnd.fecha(), demonstracao.fecha()]);
    rmSync(pasta, { recursive: true, force: true });
  });

  const controla = async (oQue: string, corpo: unknown): Promise<void> => {
    const { ok } = await fetch(`http://localhost:${demonstracao.porta}/demo/${oQue}`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(corpo),
    });
    if (!ok) throw new Error(`A demonstração recusou ${oQue}`);
  };

  return {
    /** A device of its own: nothing stored, nobody logged in. */
    async aparelho(tamanho = TELEFONE, prepara?: (contexto: BrowserContext) => Promise<void>): Promise<Page> {
      const contexto = await navegador.newContext({
        viewport: tamanho,
        hasTouch: true,
        isMobile: tamanho.width < TABLET.width,
        locale: 'pt-BR',
        deviceScaleFactor: 2,
        reducedMotion: 'reduce',
      });
      contexto.setDefaultTimeout(PACIENCIA_MS);
      await contexto.addInitScript(ANOTA_AVISOS);
      await contexto.addInitScript(COM_PACIENCIA);
      await contexto.addInitScript(LETRAS_DO_TELEFONE);
      await prepara?.(contexto);
      const pagina = await contexto.newPage();
      const avisos: string[] = [];
      avisosDe.set(pagina, avisos);
      await pagina.exposeFunction('anotaAviso', (aviso: string) => avisos.push(aviso));
      pagina.on('pageerror', (erro) => console.error('Na página:', erro));
      await pagina.goto(`${endereco}/?ionic:animated=false&ionic:persistConfig=true`);
      return pagina;
    },

    /** A login on its first screen gets the data of its first download, without the screens that lead there. */
    async comDados(pagina: Page): Promise<void> {
      await pagina.waitForURL('**/home');
      const resposta = pagina.waitForResponse(/dadosGerais/);
      await pagina.reload();
      const token = (await (await resposta).request().headerValue('Authorization'))!.replace('Bearer ', '');
      const dadosGerais = (await (await resposta).json()) as {
        isUsuarioSupervisor: boolean;
        tokenToVtx: string;
        contaId: number;
        vendedorEscolhido: { vendedorId: number };
        usuarioVendedores: { vendedorId: number }[];
      };
      const { isUsuarioSupervisor, tokenToVtx, contaId, vendedorEscolhido, usuarioVendedores } = dadosGerais;
      const vendedoresIds = usuarioVendedores.map(({ vendedorId }) => vendedorId).join();
      const cliente = Object.assign(new ClienteDeTeste(demonstracao.porta), { token, tokenToVtx, vendedoresIds });
      const { vendedorId } = vendedorEscolhido;
      const tabelas = await cliente.tabelas();
      const inicio = pagina.url();
      await pagina.goto('about:blank');
      const bancos = {
        brivalo: [...tabelas.map(({ descricao }) => descricao), ...Object.keys(VENDAS_MANTIDAS)],
        agenda: Object.keys(AGENDA_SERVIDOR),
      };
      for (const [nome, doBanco] of Object.entries(bancos)) {
        const arquivo = join(pasta, 'bancos', `${vendedorId}_${contaId}_zeriviri_${nome}.db`);
        using banco = new DatabaseSync(arquivo, { timeout: PACIENCIA_MS });
        banco.exec('PRAGMA synchronous = OFF');
        for (const tabela of doBanco) {
          banco.exec(`DROP TABLE IF EXISTS ${tabela}`);
          const soDele = FIGURAS_DE_QUEM_PEDE.test(tabela) && !isUsuarioSupervisor;
          await cliente.baixa(tabela, banco, soDele ? String(vendedorId) : vendedoresIds);
        }
        const hoje = new Date().toLocaleDateString('pt-BR');
        banco.prepare('INSERT INTO SINCRONIZACAO (dataUltimaSync) VALUES (?)').run(hoje);
      }
      await pagina.goto(inicio);
      await pagina.getByText('Dados de', { exact: true }).waitFor();
    },

    /** The sales database of a seller, Marina unless named, beside the app that uses it. */
    vendas(conta?: string, vendedorId?: number): DatabaseSync {
      const arquivo = `${bancoDeVendas(conta, vendedorId)}.db`;
      return new DatabaseSync(join(pasta, 'bancos', arquivo), { timeout: PACIENCIA_MS });
    },

    /** A table as the server holds it now, for the login `demo` or that of another account. */
    async noServidor(tabela: string, conta = 'demo'): Promise<DatabaseSync> {
      return (await new ClienteDeTeste(demonstracao.porta).entra(conta, conta)).baixa(tabela);
    },

    /**
     * What the server got today as an order of the device, in the order of arrival: value and lines, each with product and
     * quantity. Its sub-orders are orders of their own.
     */
    async recebidos(conta: string, pedidoTempId = 1): Promise<unknown[]> {
      const hoje = new Intl.DateTimeFormat('en-CA').format();
      const pedidos = (await this.noServidor('pedido', conta))
        .prepare(
          'SELECT id, round(valor, 2) AS valor FROM pedido WHERE pedidoTempId = ? AND dataPedido LIKE ? ORDER BY id',
        )
        .all(pedidoTempId, `${hoje}%`);
      const itens = (await this.noServidor('item_pedido', conta)).prepare(
        'SELECT produtoId, quantidade FROM item_pedido WHERE pedidoId = ? ORDER BY id',
      );
      return pedidos.map(({ id, valor }) => [valor, ...itens.all(id as number).map((item) => Object.values(item))]);
    },

    /** Sends the first order of the list twice, since the answer to the first time gets lost. */
    async enviaSemResposta(pagina: Page): Promise<void> {
      const envia = async () => {
        await pagina.getByLabel('Opções de Pedido').first().press('Enter');
        await pagina.locator('ion-action-sheet').last().getByText('Enviar', { exact: true }).click();
      };
      await this.falha({ metodo: 'POST', caminho: 'api/pedidoTemp/salvar', vezes: 1, perdeResposta: true });
      await envia();
      await responde(pagina);
      await envia();
      await pagina.locator('ion-alert', { hasText: 'enviado com sucesso' }).waitFor();
    },

    /** The next requests of that kind fail. */
    falha: (falha: Falha) => controla('falhas', falha),

    /** The server lets the login work as these sellers alone. */
    mudaVendedores: (login: string, vendedores: number[]) =>
      controla('vendedores', { identificadorConta: 'demo', login, vendedores }),
  };
}

export async function entra(pagina: Page, login: string, senha: string, conta = 'demo'): Promise<void> {
  await pagina.getByLabel('Conta').fill(conta);
  await pagina.getByLabel('Login').fill(login);
  await pagina.getByLabel('Senha', { exact: true }).fill(senha);
  await pagina.getByRole('button', { name: 'Entrar' }).click();
}

/** Answers the question which seller code to work as. */
export async function escolhe(pagina: Page, vendedor: string): Promise<void> {
  await pagina.getByRole('radio', { name: vendedor }).click();
  await pagina.getByRole('button', { name: 'Continuar' }).click();
  await pagina.locator('app-home', { hasText: new RegExp(`Você trabalha como .*${vendedor}`) }).waitFor();
}

/** The first download of a login, as the seller makes it. */
export async function baixa(pagina: Page): Promise<void> {
  await pagina.waitForURL('**/home');
  await pagina.getByText('Baixar meus dados').click();
  await pagina.waitForURL('**/conexao?**');
  await baixou(pagina);
  await pagina.getByText('Dados de', { exact: true }).waitFor();
}

/** The first screen follows a download that went well. */
export async function baixou(pagina: Page): Promise<void> {
  await pagina.waitForURL('**/home', { timeout: 9 * PACIENCIA_MS });
}

/** Chooses in a field of an order's header; `parte` is the company's number. */
export async function marca(pagina: Page, campo: string, opcao: string, parte = 1): Promise<void> {
  await pagina
    .locator('app-escolha', { hasText: campo })
    .nth(parte - 1)
    .locator('ion-select:not(.select-disabled)')
    .click();
  const opcoes = pagina.locator('ion-action-sheet');
  await opcoes.getByText(opcao, { exact: true }).click();
  await opcoes.waitFor({ state: 'detached' });
}

/** Answers the open dialog. The screen takes the next tap once it has gone. */
export async function responde(pagina: Page, botao = 'Ok'): Promise<void> {
  const resposta = pagina.locator('ion-alert').getByRole('button', { name: botao, exact: true });
  const dialogo = await resposta.evaluateHandle((botao) => botao.closest('ion-alert')!);
  await resposta.click();
  await dialogo.waitForElementState('hidden');
}

/** Waits for a notice that closes by itself, and may have gone already. Those before it are forgotten. */
export async function avisou(pagina: Page, texto: string): Promise<void> {
  const avisos = avisosDe.get(pagina)!;
  const lugar = () => avisos.findIndex((aviso) => aviso.includes(texto));
  await espera(() => lugar() >= 0, true, `Falta o aviso "${texto}"`);
  avisos.splice(0, lugar() + 1);
}

/** The text of the PDF that a tap opens. Its window stays away: behind it the page would draw nothing. */
export async function lePdf(pagina: Page, toque: () => Promise<void>): Promise<string[]> {
  await pagina.evaluate(() => {
    Object.assign(window, { aberto: '', open: (endereco: string) => Object.assign(window, { aberto: endereco }) });
  });
  await toque();
  const aberto = await pagina.waitForFunction(() => (window as { aberto?: string }).aberto);
  const pdf = await pagina.context().request.get((await aberto.jsonValue())!);
  return textoDoPdf(new Blob([new Uint8Array(await pdf.body())]));
}

/** Reads until it finds what it should: a screen follows its data a moment later. */
export async function espera<V>(le: () => V | Promise<V>, esperado: V, falha?: string): Promise<void> {
  const fim = Date.now() + PACIENCIA_MS;
  let lido = await le();
  while (!isDeepStrictEqual(lido, esperado) && Date.now() < fim) {
    await pausa(50);
    lido = await le();
  }
  assert.deepEqual(lido, esperado, falha);
}

/** Holds back requests, and with them what the screen shows meanwhile, until the answer is called. */
export async function segura(
  pagina: Page,
  endereco: string,
  quais: (pedido: Request) => boolean = () => true,
): Promise<() => void> {
  const { promise: solto, resolve: solta } = Promise.withResolvers<void>();
  await pagina.route(endereco, async (rota) => {
    if (quais(rota.request())) await solto;
    await rota.continue();
  });
  return solta;
}

/**
 * Figures are whole on a phone, with its own letters and with those of a seller who needs them larger. With FOTOS=1
 * there are pictures to look at, in `e2e/imagens`.
 */
export async function fotografa(pagina: Page, nome: string): Promise<void> {
  const { width } = pagina.viewportSize()!;
  for (const letras of width === TELEFONE.width ? LETRAS : LETRAS.slice(-1)) {
    await mudaLetras(pagina, letras);
    if (width === TELEFONE.width)
      await espera(() => figurasCortadas(pagina), [], `Figuras cortadas em ${nome}, letras de ${letras} %`);
    if (!process.env.FOTOS) continue;
    await pagina.waitForTimeout(250);
    await pagina.screenshot({ path: `e2e/imagens/${nome}-${width}${letras === 100 ? '' : `-${letras}`}.png` });
  }
}

/** On a tablet, then on a phone, which the screen stays. */
export async function fotografaNosDois(pagina: Page, nome: string): Promise<void> {
  for (const tamanho of process.env.FOTOS ? [TABLET, TELEFONE] : [TELEFONE]) {
    await pagina.setViewportSize(tamanho);
    await fotografa(pagina, nome);
  }
}
