import { computed, inject, signal } from '@angular/core';
import { DateUtil } from '../../../public/util/date.util';
import { Fila } from '../../../public/util/fila';
import type { ClienteModel } from '../../model/cliente.model';
import { ClienteRepository } from '../../repositories/cliente.repository';
import {
  ContagemProdutoTempRepository,
  type ProdutoContado,
} from '../../repositories/contagem-produto-temp.repository';

export type ValoresContados = Pick<ProdutoContado, 'quantidade' | 'valorGondola'>;
type Contados = ReadonlyMap<number, ValoresContados>;
type ClienteContado = Pick<ClienteModel, 'id' | 'razaoSocial'>;

/** The one shelf that is being counted. What is typed is stored key by key, so that it outlives the app. */
export class ContagemAberta {
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly contagemProdutoTempRepository = inject(ContagemProdutoTempRepository);
  private readonly dateUtil = inject(DateUtil);
  private readonly escrita = new Fila();
  /** When it began. */
  dataContagem = '';

  /** False after a reading that failed: nothing may be written over a count that nobody has seen. */
  readonly lida = signal<boolean | undefined>(undefined);
  readonly cliente = signal<ClienteContado | undefined>(undefined);
  /** By product, in the order in which they were counted. */
  readonly contados = signal<Contados>(new Map());
  /** A price alone is no count. */
  readonly incompleta = computed(() => [...this.contados().values()].some(({ quantidade }) => quantidade === null));

  /** The count as it is stored. Before its first product, the client chosen stays. */
  async restaura(): Promise<void> {
    try {
      await this.le();
      this.lida.set(true);
    } catch (erro) {
      this.lida.set(false);
      throw erro;
    }
  }

  private async le(): Promise<void> {
    const linhas = await this.escrita.naVez(() => this.contagemProdutoTempRepository.findAberta());
    this.contados.set(
      new Map(linhas.map(({ produtoId, quantidade, valorGondola }) => [produtoId, { quantidade, valorGondola }])),
    );
    if (!linhas.length) return;
    const [{ clienteId, dataContagem }] = linhas;
    this.dataContagem = dataContagem;
    this.cliente.set(clienteId === null ? undefined : await this.clienteDe(clienteId));
  }

  async conta(produtoId: number, mudanca: Partial<ValoresContados>): Promise<void> {
    const antes = this.contados();
    if (!antes.size) this.dataContagem = this.dateUtil.getDataHoraFormatadaUSA();
    const valores = { quantidade: null, valorGondola: null, ...antes.get(produtoId), ...mudanca };
    this.contados.set(new Map(antes).set(produtoId, valores));
    await this.escrita.naVez(() =>
      this.contagemProdutoTempRepository.guarda([this.linhaDe(produtoId, valores, this.cliente())]),
    );
  }

  async tira(produtoId: number): Promise<void> {
    await this.muda(new Map([...this.contados()].filter(([id]) => id !== produtoId)), this.cliente());
  }

  /** Something is counted, on the shelf of somebody else. */
  ehDeOutro({ id }: ClienteContado): boolean {
    const dono = this.cliente();
    return this.contados().size > 0 && dono !== undefined && dono.id !== id;
  }

  /** What is counted stays with the new client, unless the count begins anew. */
  async troca(cliente: ClienteContado, novaContagem: boolean): Promise<void> {
    await this.muda(novaContagem ? new Map() : this.contados(), cliente);
  }

  async esvazia(): Promise<void> {
    await this.muda(new Map(), undefined);
  }

  /** What was typed once more, in case a key could not be stored. */
  async guarda(): Promise<void> {
    const linhas = [...this.contados()].map(([produtoId, valores]) => this.linhaDe(produtoId, valores, this.cliente()));
    await this.escrita.naVez(() => this.contagemProdutoTempRepository.guarda(linhas));
  }

  /**
   * Lets it wait for the server, so that the next one can begin. Only the products on display go, so that none goes unseen.
   */
  async finaliza(produtosIds: ReadonlySet<number>): Promise<void> {
    const vistos = [...this.contados()].filter(([id]) => produtosIds.has(id));
    const linhas = vistos.map(([produtoId, valores]) => this.linhaDe(produtoId, valores, this.cliente()));
    await this.escrita.naVez(() => this.contagemProdutoTempRepository.finaliza(linhas));
    this.contados.set(new Map());
    this.cliente.set(undefined);
  }

  private async muda(contados: Contados, cliente: ClienteContado | undefined): Promise<void> {
    const linhas = [...contados].map(([produtoId, valores]) => this.linhaDe(produtoId, valores, cliente));
    await this.escrita.naVez(() => this.contagemProdutoTempRepository.substitui(linhas));
    this.contados.set(contados);
    this.cliente.set(cliente);
  }

  private linhaDe(produtoId: number, valores: ValoresContados, cliente: ClienteContado | undefined): ProdutoContado {
    return { clienteId: cliente?.id ?? null, produtoId, ...valores, dataContagem: this.dataContagem };
  }

  /** The last download may have left him out. */
  private async clienteDe(id: number): Promise<ClienteContado> {
    return (await this.clienteRepository.findOne(id)) ?? { id, razaoSocial: 'FORA DA SUA LISTA' };
  }
}
