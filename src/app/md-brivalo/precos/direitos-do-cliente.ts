import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { IntegracaoDaConta } from '../contrato/integracao-da-conta';
import type { ItemPedidoTempModel, PedidoComPartes } from '../model/pedido.model';
import type { Destino } from '../repositories/linhas-do-destino';
import { PromocaoRepository } from '../repositories/promocao.repository';
import { TabelaPrecoSORepository } from '../repositories/tabela-preco-so.repository';
import { TabelaPrecoRepository } from '../repositories/tabela-preco.repository';
import type { PromocaoOferecida } from './dados-da-negociacao';

interface DaEmpresa {
  id: number;
  empresaId: number;
}

/** Something that the next client of an order could not buy, or not all of it. */
export interface SemDireito {
  nome: string;
  /** The price table, promotion or company that is closed to him, or what else is in the way. */
  por: string;
}

interface OQueHa {
  /** Open to the client. */
  tabelas: readonly DaEmpresa[];
  superOfertas: readonly DaEmpresa[];
  kits: readonly DaEmpresa[];
  promocoes: readonly (DaEmpresa & { descricao: string })[];
  /** Whoever orders the same again keeps the price table of his lines, even one that is over. */
  mantemTabelas: boolean;
  umaPromocaoPorLinha: boolean;
}

type Oferecida = Pick<PromocaoOferecida, 'tipo' | 'promocaoId' | 'empresaId'>;

/** Whether a client may buy a line as it stands. What is closed to him is named; undefined: nothing. */
export class DireitosDoCliente {
  constructor(
    private readonly antes: PedidoComPartes,
    private readonly depois: PedidoComPartes,
    private readonly ha: OQueHa,
  ) {}

  /** `oferecidas`: the promotions in which he can have the product. */
  falta(linha: ItemPedidoTempModel, destino: Destino, oferecidas: readonly Oferecida[]): string | undefined {
    return (
      this.faltaEmpresa(linha.empresaId) ?? this.faltaTabela(linha, destino) ?? this.faltaPromocao(linha, oferecidas)
    );
  }

  /** The parts of his order are with the companies that sell to him. */
  faltaEmpresa(empresaId: number): string | undefined {
    if (this.depois.partes.some((parte) => parte.empresaId === empresaId)) return undefined;
    const parte = this.antes.partes.find((outra) => outra.empresaId === empresaId);
    return parte?.empresaDescricaoStr || `Empresa ${empresaId}`;
  }

  private faltaTabela(linha: ItemPedidoTempModel, destino: Destino): string | undefined {
    const abertas = destino === 'superOferta' ? this.ha.superOfertas : this.ha.tabelas;
    if (this.ha.mantemTabelas || acha(abertas, linha.tabelaPrecoId, linha.empresaId)) return undefined;
    return `Tabela de preço ${linha.tabelaPrecoNomeStr}`;
  }

  private faltaPromocao(linha: ItemPedidoTempModel, oferecidas: readonly Oferecida[]): string | undefined {
    const negada = this.promocaoNegada(linha, oferecidas);
    // What a list has brought costs no line: that goes on without it.
    return negada && negada !== linha.promocaoDaLista ? this.nomeDaPromocao(negada, linha.empresaId) : undefined;
  }

  nomeDaPromocao(id: number, empresaId: number): string {
    return `Promoção ${acha(this.ha.promocoes, id, empresaId)?.descricao || id}`;
  }

  /** The one under which the line stands and the client can't have it. */
  promocaoNegada(linha: ItemPedidoTempModel, oferecidas: readonly Oferecida[]): number | undefined {
    const { promocaoId, promocaoCmvId, kitId, empresaId } = linha;
    const { kits, promocoes, umaPromocaoPorLinha } = this.ha;
    const { pedido } = this.depois;
    // A kit is open to all.
    const noKit = kitId && acha(kits, kitId, empresaId);
    // The order itself is made under it, which another client's is not.
    const doPedido = pedido.promocaoFechada === 1 && promocaoId === pedido.promocaoId;
    const noPacote = doPedido && acha(promocoes, promocaoId, empresaId);
    const daLinha = [
      { tipo: 'padrao', id: noKit || noPacote ? 0 : promocaoId },
      { tipo: 'cmv', id: umaPromocaoPorLinha ? 0 : promocaoCmvId },
    ];
    const concedida = (tipo: string, id: number) =>
      oferecidas.some((outra) => outra.tipo === tipo && outra.promocaoId === id && outra.empresaId === empresaId);
    return daLinha.find(({ tipo, id }) => id && !concedida(tipo, id))?.id || undefined;
  }

  /** What a line of a kit goes with. */
  nomeDoKit({ kitId, empresaId }: Pick<ItemPedidoTempModel, 'kitId' | 'empresaId'>): string {
    return `Produto do kit ${acha(this.ha.promocoes, kitId, empresaId)?.descricao ?? kitId}`;
  }
}

function acha<L extends DaEmpresa>(lista: readonly L[], id: number | null, empresaId: number): L | undefined {
  return lista.find((linha) => linha.id === id && linha.empresaId === empresaId);
}

@Service()
export class LeDireitos {
  private readonly tabelaPrecoRepository = inject(TabelaPrecoRepository);
  private readonly tabelaPrecoSORepository = inject(TabelaPrecoSORepository);
  private readonly promocaoRepository = inject(PromocaoRepository);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly flags = inject(ValidaFlagsUtil);

  async le(antes: PedidoComPartes, depois: PedidoComPartes, copia: boolean): Promise<DireitosDoCliente> {
    const { clienteId } = depois.pedido;
    const [tabelas, superOfertas, kits, promocoes] = await Promise.all([
      this.tabelaPrecoRepository.findAllAbertas(clienteId),
      this.tabelaPrecoSORepository.findAllAbertas(clienteId),
      this.promocaoRepository.findAllKits(),
      this.promocaoRepository.findAllDistinctSelectingBy(['id', 'empresaId', 'descricao']),
    ]);
    const copiaComTabelas = copia && this.flags.naoValidaClonePedidoPorTabelaPreco;
    const mantemTabelas = antes.pedido.clienteId === clienteId || copiaComTabelas;
    const { umaPromocaoPorLinha } = this.integracaoDaConta.atual;
    const ha = { tabelas, superOfertas, kits, promocoes, mantemTabelas, umaPromocaoPorLinha };
    return new DireitosDoCliente(antes, depois, ha);
  }
}
