import { inject, Service } from '@angular/core';
import type { Trecho } from '../../public/providers/banco/trecho';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { ValidaFlagsUtil } from '../../public/util/valida-flags.util';
import type { PedidoTempModel, PedidoTempMultiEmpresaModel } from '../model/pedido.model';
import { soma } from '../regras/numero';
import { ItemPedidoBonificacaoTempRepository } from '../repositories/item-pedido-bonificacao-temp.repository';
import { ItemPedidoTempRepository } from '../repositories/item-pedido-temp.repository';
import { KitPedidoTempRepository } from '../repositories/repositorios-simples';

type Parte = PedidoTempMultiEmpresaModel;

/** An order whose totals are those of its lines, and the budget that its parts hold back. */
export interface PedidoSomado {
  pedido: PedidoTempModel;
  partes: Parte[];
  verbas: Trecho[];
}

/** Works the totals of an order out of its stored lines. Writes nothing. */
@Service()
export class TotaisDoPedido {
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly bonificacaoRepository = inject(ItemPedidoBonificacaoTempRepository);
  private readonly kitPedidoTempRepository = inject(KitPedidoTempRepository);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly banco = inject(SQLiteBrivaloProvider);

  async soma(pedido: PedidoTempModel, partes: readonly Parte[]): Promise<PedidoSomado> {
    const somadas = await Promise.all(partes.map((parte) => this.somaParte(parte)));
    const kits = (await this.banco.existeTabela('KIT_PEDIDO_TEMP'))
      ? await this.kitPedidoTempRepository.findAllBy({ pedidoTempId: pedido.id })
      : [];
    const quantidadeItens = soma(somadas, ({ parte }) => parte.quantidadeItens);
    return {
      pedido: {
        ...pedido,
        quantidadeItens,
        // An order of kits alone can be sent too.
        valorTotal: soma(somadas, ({ parte }) => parte.valorTotal) + soma(kits, (kit) => kit.valorTotalBruto ?? 0),
        valorSt: soma(somadas, ({ valorSt }) => valorSt),
        verbaGerada: soma(somadas, ({ verbaGerada }) => verbaGerada),
        verbaConsumida: soma(somadas, ({ parte }) => parte.verbaConsumida),
        itensPlanilha: quantidadeItens ? pedido.itensPlanilha : null,
      },
      partes: somadas.map(({ parte }) => parte),
      verbas: somadas.flatMap(({ parte, verba }) => retencao(pedido, parte, verba)),
    };
  }

  private async somaParte(parte: Parte) {
    const [itens] = await this.itemPedidoTempRepository.getSomaTotalItensPedidoMultiEmpresa(parte.id);
    const bonus = await this.bonificacaoRepository.findAllBy({ pedidoTempMultiempresaId: parte.id });
    const despesas = this.validaFlagsUtil.utilizaRegraZonaFranca ? (itens.despAcessoriasItem ?? 0) : 0;
    const verbaGerada = itens.totalVerbaGerada ?? 0;
    const verbaConsumida = itens.totalVerbaConsumida ?? 0;
    const doBonus = soma(bonus, (linha) => (linha.valorVerbaGerado ?? 0) + (linha.valorVerbaConsumido ?? 0));
    return {
      parte: {
        ...parte,
        quantidadeItens: itens.quantidadeItens,
        valorTotal: (itens.totalPedido ?? 0) + despesas,
        verbaConsumida,
      },
      valorSt: itens.stTotal ?? 0,
      verbaGerada,
      /** Undefined: nothing generates or consumes budget. */
      verba: verbaGerada || verbaConsumida || doBonus ? verbaGerada + verbaConsumida + doBonus : undefined,
    };
  }
}

/** A part with budget has exactly one row of it, any other part none. */
function retencao(pedido: PedidoTempModel, parte: Parte, verba: number | undefined): Trecho[] {
  const apaga: Trecho = { sql: 'DELETE FROM verba_retida WHERE pedidoTempMultiempresaId = ?', valores: [parte.id] };
  if (verba === undefined) return [apaga];
  const { empresaId, id } = parte;
  return [
    apaga,
    {
      sql: `INSERT INTO verba_retida (pedidoTempMultiempresaId, empresaId, statusPedido, retornoPedidoId, valorVerba)
            VALUES (?, ?, ?, ?, ?)`,
      valores: [id, empresaId, pedido.statusPedido, pedido.retornoPedidoId, verba],
    },
  ];
}
