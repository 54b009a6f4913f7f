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

/** Whether a client may buy a line as it stands. */
export interface DireitosDoCliente {
  /** What is closed to him; undefined: nothing. `oferecidas`: the promotions in which he can have the product. */
  falta(
    linha: ItemPedidoTempModel,
    destino: Destino,
    oferecidas: readonly Pick<PromocaoOferecida, 'tipo' | 'promocaoId' | 'empresaId'>[],
  ): string | undefined;
  faltaEmpresa(empresaId: number): string | undefined;
  /** What a line of a kit goes with. */
  nomeDoKit(linha: Pick<ItemPedidoTempModel, 'kitId' | 'empresaId'>): string;
}

@Service()
export class LeDireitos {
  private readonly tabelaPrecoRepository = inject(TabelaPrecoRepository);
  private readonly tabelaPrecoSORepository = inject(TabelaPrecoSORepository);
  private readonly promocaoRepository = inject(PromocaoRepository);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly flags = inject(ValidaFlagsUtil);

  /**
   * The parts of his order are with the companies that sell to him. Whoever orders the same again keeps the price table
   * of his lines, even one that is over.
   */
  async le(antes: PedidoComPartes, { pedido, partes }: PedidoComPartes, copia: boolean): Promise<DireitosDoCliente> {
    const { clienteId } = pedido;
    const [tabelas, superOfertas, kits, promocoes] = await Promise.all([
      this.tabelaPrecoRepository.findAllAbertas(clienteId),
      this.tabelaPrecoSORepository.findAllAbertas(clienteId),
      this.promocaoRepository.findAllKits(),
      this.promocaoRepository.findAllDistinctSelectingBy(['id', 'empresaId', 'descricao']),
    ]);
    const { umaPromocaoPorLinha } = this.integracaoDaConta.atual;
    const semTabelas = copia && this.flags.naoValidaClonePedidoPorTabelaPreco;
    const comTabelas = antes.pedido.clienteId !== clienteId && !semTabelas;
    const faltaEmpresa = (empresaId: number) => {
      if (partes.some((parte) => parte.empresaId === empresaId)) return undefined;
      return antes.partes.find((parte) => parte.empresaId === empresaId)?.empresaDescricaoStr || `Empresa ${empresaId}`;
    };
    const existe = (lista: readonly DaEmpresa[], id: number | null, empresaId: number) =>
      lista.some((outra) => outra.id === id && outra.empresaId === empresaId);
    const noKit = ({ kitId, empresaId }: ItemPedidoTempModel) => !!kitId && existe(kits, kitId, empresaId);
    /** The order itself is made under it, which another client's is not. */
    const noPacote = ({ promocaoId, empresaId }: ItemPedidoTempModel) =>
      pedido.promocaoFechada === 1 && promocaoId === pedido.promocaoId && existe(promocoes, promocaoId, empresaId);
    /** A kit is open to all. */
    const promocoesDa = (linha: ItemPedidoTempModel) => [
      { tipo: 'padrao', id: noKit(linha) || noPacote(linha) ? 0 : linha.promocaoId },
      { tipo: 'cmv', id: umaPromocaoPorLinha ? 0 : linha.promocaoCmvId },
    ];
    return {
      faltaEmpresa,
      nomeDoKit: ({ kitId, empresaId }) => {
        const kit = promocoes.find((outra) => outra.id === kitId && outra.empresaId === empresaId);
        return `Produto do kit ${kit?.descricao ?? kitId}`;
      },
      falta: (linha, destino, oferecidas) => {
        const { empresaId, tabelaPrecoId, tabelaPrecoNomeStr } = linha;
        const empresa = faltaEmpresa(empresaId);
        if (empresa) return empresa;
        const abertas = destino === 'superOferta' ? superOfertas : tabelas;
        if (comTabelas && !existe(abertas, tabelaPrecoId, empresaId)) return `Tabela de preço ${tabelaPrecoNomeStr}`;
        const concedida = (tipo: string, id: number) =>
          oferecidas.some((outra) => outra.tipo === tipo && outra.promocaoId === id && outra.empresaId === empresaId);
        const negada = promocoesDa(linha).find(({ tipo, id }) => id && !concedida(tipo, id))?.id;
        if (!negada) return undefined;
        const promocao = promocoes.find((outra) => outra.id === negada && outra.empresaId === empresaId);
        return `Promoção ${promocao?.descricao || negada}`;
      },
    };
  }
}
