import { EnumStatusPedido } from '../../app/md-brivalo/model/pedido.model';
import { sorteio } from '../sorteio';
import { Aparelho, assenta, PRODUTOS } from './aparelho';
import { Conferencia, semMarcas } from './conferencia';
import { notaDe, type Percalco } from './distribuidora';
import { Vendedor } from './vendedor';

/*
 * Random walks of a seller, his clients and the office through a few orders. Whatever they do, and whatever breaks off
 * meanwhile: what was finished arrives once and as it is shown, what a client pays and answers stands under his order, no
 * notice says what is not so, and there is always a way on. A walk that goes wrong is told by its shortest form, one step
 * a line with what the seller read; "(não)": he agreed to nothing. `CAMINHADAS=400 SEMENTE=1001` looks further.
 */

const CAMINHADAS = Number(process.env['CAMINHADAS'] ?? 15);
const SEMENTE = Number(process.env['SEMENTE'] ?? 1);
const PASSOS = 10;

/** The buttons that go on. */
const SEGUE = ['Abrir', 'Excluir', 'Enviar', 'CRIAR', 'Cobrar', 'sim', 'Sim', 'Excluir os itens', 'OK'];

/** Of single steps. */
const SEMENTES = Array.from({ length: 100_000 }, (_, i) => i);
const PERCALCOS: readonly Percalco[] = ['cai', 'perde', 'quebra', 'barra', ...Array<undefined>(4).fill(undefined)];

/** Undefined: there was nothing to do. */
type Ato = readonly [nome: string, faz: () => Promise<string | undefined>];

/** Every step has a seed of its own, so that the others stay what they are when it is left out. */
class Caminhada {
  readonly diario: string[] = [];
  private readonly aparelho = new Aparelho();
  private readonly servidor = this.aparelho.servidor;
  private readonly vendedor = new Vendedor(this.aparelho);
  private readonly conferencia = new Conferencia(this.aparelho);
  /** Notes of the orders that the server had and has lost. */
  private readonly perdidas = new Set<string>();

  private readonly atos = [
    ...this.vendedor.atos,
    [1, 'reinicia', async () => (await this.aparelho.reinicia(), '')],
    [6, 'cliente responde', async () => this.servidor.clienteResponde(this.vendedor.um)],
    [6, 'cliente paga', async () => this.servidor.clientePaga(this.vendedor.um)],
    [6, 'outro aparelho envia', async () => this.servidor.outroAparelhoEnvia(this.vendedor.um)],
    [1, 'ERP decide', async () => this.servidor.erpDecide(this.vendedor.um)],
    [1, 'fora de venda', async () => String((this.servidor.foraDeVenda = this.vendedor.um(PRODUTOS)))],
    [1, 'servidor perde', () => this.servidorPerde()],
    [1, 'código retirado', async () => this.mudaVendedores(this.vendedor.um([[57], [57, 58]]))],
  ].flatMap(([vezes, ...ato]) => Array<Ato>(vezes as number).fill(ato as unknown as Ato));

  /** `semente` makes the first order. Undefined: all was well. */
  async anda(semente: number, passos: readonly number[]): Promise<string | undefined> {
    await this.aparelho.comeca();
    this.vendedor.um = sorteio(semente);
    await this.passo(['novo', () => this.vendedor.novo()]);
    for (const passo of passos) {
      const um = (this.vendedor.um = sorteio(passo));
      const segue = um([true, true, true, true, false]);
      this.servidor.percalcos = [
        ...Array<undefined>(um([0, 0, 1, 2, 3])).fill(undefined),
        ...Array<Percalco>(um([1, 1, 9])).fill(um(PERCALCOS)),
      ];
      for (let vez = 0, feitos = this.diario.length; vez < 9 && this.diario.length === feitos; vez++) {
        const quebra = await this.passo(um(this.atos), segue);
        if (quebra) return quebra;
      }
      this.servidor.percalcos = [];
    }
    return this.encerra();
  }

  private async passo([nome, faz]: Ato, segue = true): Promise<string | undefined> {
    const { celular } = this.aparelho;
    const antes = await this.aparelho.cartoes();
    const lidos = celular.avisos.length;
    const pagas = new Set(this.servidor.links.flatMap(({ estado, nota }) => (estado === 'pago' ? nota : [])));
    celular.toques = segue ? SEGUE : [];
    const feito = await faz().catch(String);
    await assenta();
    if (feito === undefined) return undefined;
    const avisos = celular.avisos.slice(lidos).map(semMarcas);
    const caidos = this.servidor.caidos.splice(0).map((caido) => ` [${caido}]`);
    const ditos = avisos.map((aviso) => `\n      "${aviso}"`);
    this.diario.push([`${nome} ${feito}`, segue ? '' : ' (não)', ...caidos, ...ditos].join(''));
    if (this.vendedor.mudouAoOlhar) return `só olhou, e mudou: ${this.vendedor.mudouAoOlhar}`;
    if (this.vendedor.naoCombinado) return `finalizou sem combinar: ${this.vendedor.naoCombinado}`;
    const cartoes = [...antes, ...(await this.aparelho.cartoes())];
    return this.conferencia.aposPasso({ avisos, cartoes, pagas });
  }

  private async servidorPerde(): Promise<string | undefined> {
    const perdidas = this.servidor.perdeOUltimo();
    if (!perdidas) return undefined;
    const noAparelho = (await this.aparelho.cartoes()).map(({ observacaoPedido }) => observacaoPedido);
    for (const nota of perdidas) {
      this.perdidas.add(nota);
      // Nobody but the server had it.
      if (!noAparelho.includes(nota)) this.vendedor.desistidos.add(nota);
    }
    return perdidas.join() || 'uma parte';
  }

  private mudaVendedores(vendedores: number[]): string {
    this.servidor.vendedores = vendedores;
    this.aparelho.entra();
    return vendedores.join();
  }

  /** All failures end, and the seller does what the screens tell him. */
  private async encerra(): Promise<string | undefined> {
    this.vendedor.um = ([primeiro]) => primeiro;
    this.mudaVendedores([57, 58]);
    for (let vez = 0; vez < 4; vez++) {
      for (const ato of await this.arremate(vez)) {
        const quebra = await this.passo(ato);
        if (quebra) return quebra;
      }
      if ((await this.abertos()).length) continue;
      await this.vendedor.olhaRetornos();
      const { notas: todas, desistidos } = this.vendedor;
      return this.conferencia.noFim({ todas, desistidos, perdidas: this.perdidas });
    }
    return `sem saída: ${(await this.abertos()).join()}`;
  }

  private async arremate(vez: number): Promise<Ato[]> {
    const cotacoes = this.servidor.abertas();
    // The seller was told that there is none, or the client wants nothing of it.
    const sobram = cotacoes.filter(({ uuid }) => vez > 0 || !this.servidor.compartilhadas.has(uuid));
    return [
      ...this.servidor
        .pendentes()
        .map((): Ato => ['cliente responde', async () => this.servidor.clienteResponde(this.vendedor.um, 'tudo')]),
      ...cotacoes.map(({ id }): Ato => ['pedido da cotação', () => this.vendedor.pedidoDaCotacao(id)]),
      ...sobram.map(({ id }): Ato => ['exclui cotação', () => this.vendedor.excluiCotacao(id)]),
      ['olha pagamentos', async () => (await this.vendedor.olhaPagamentos(), '')],
      ...(await this.aSair()).map((cartao): Ato => ['corrige e envia', () => this.vendedor.corrigeEEnvia(cartao)]),
      ['sincroniza', () => this.vendedor.sincroniza(true)],
    ];
  }

  /** Notes of what has not come to its end. */
  private async abertos(): Promise<string[]> {
    const aSair = (await this.aSair()).map(({ observacaoPedido }) => observacaoPedido);
    return [...aSair, ...this.servidor.abertas().map(notaDe)];
  }

  private async aSair() {
    return (await this.aparelho.cartoes()).filter(({ statusPedido }) => statusPedido !== EnumStatusPedido.ENVIADO);
  }
}

/** Leaves out one step after the other, as long as the same goes wrong. */
async function encurta(semente: number, passos: readonly number[], quebra: string): Promise<string> {
  const [tipo] = quebra.split(':');
  let curta = passos;
  let diario: readonly string[] = [];
  for (let i = passos.length; i >= 0; i--) {
    const sem = curta.filter((_, n) => n !== i);
    const caminhada = new Caminhada();
    if ((await caminhada.anda(semente, sem))?.split(':')[0] === tipo) [curta, diario] = [sem, caminhada.diario];
  }
  return diario.join('\n');
}

it.each(Array.from({ length: CAMINHADAS }, (_, i) => SEMENTE + i))(
  'keeps orders, money and answers together on walk %i',
  { timeout: 120_000 },
  async (semente) => {
    const um = sorteio(semente);
    const passos = Array.from({ length: PASSOS }, () => um(SEMENTES));
    const quebra = await new Caminhada().anda(semente, passos);
    if (quebra) expect.fail(`${quebra}\n${await encurta(semente, passos, quebra)}`);
  },
);
