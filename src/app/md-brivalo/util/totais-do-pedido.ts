/*
 * Works out what an order adds up to from its stored lines and kits, and stores the result on
 * request. The path that writes settles the combos, calls the sum and hands its result to the
 * repository; the sum alone can serve a caller that must not write. The sum reads the kits and the
 * parts at the same time, then merges the parts into the order's totals. No state is held between
 * calls.
 */
import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { arredonda } from '../../public/util/arredonda';
import { soma } from '../../public/util/soma';
import type { PedidoTempModel, PedidoTempMultiEmpresaModel } from '../model/pedido.model';
import { GravaPedido, type PedidoSomado } from '../repositories/grava-pedido';
import { ItemPedidoTempRepository } from '../repositories/item-pedido-temp.repository';
import { LinhasDoDestino } from '../repositories/linhas-do-destino';
import { KitPedidoTempRepository } from '../repositories/repositorios-simples';
import { ComboPedidoBonificacaoUtil } from './combo-pedido-bonificacao.util';

type Parte = PedidoTempMultiEmpresaModel;

/** The totals of an order, worked out of its stored lines. */
@Service()
export class TotaisDoPedido {
  private readonly comboPedidoBonificacaoUtil = inject(ComboPedidoBonificacaoUtil);
  private readonly gravaPedido = inject(GravaPedido);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly linhasDoDestino = inject(LinhasDoDestino);
  private readonly kitPedidoTempRepository = inject(KitPedidoTempRepository);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);

  /** Brings them, and the combos that the order earns, in line with the lines. */
  async atualiza(pedido: PedidoTempModel, partes: readonly Parte[]): Promise<PedidoSomado> {
    // The combos come first, so that the sum reads the rows after whatever this step stores. In
    // another order the totals could miss the combos just earned.
    await this.comboPedidoBonificacaoUtil.atualiza(pedido);
    const somado = await this.soma(pedido, partes);
    await this.gravaPedido.totais(somado);
    return somado;
  }

  /** Writes nothing. */
  async soma(pedido: PedidoTempModel, partes: readonly Parte[]): Promise<PedidoSomado> {
    // Promise.all keeps the order of its input: the kits come first and the rest follow the order
    // of partes. The lists partes and verbas returned below therefore match by index.
    const [kits, ...somadas] = await Promise.all([
      this.kitPedidoTempRepository.findAllBySeExiste({ pedidoTempId: pedido.id }),
      ...partes.map((parte) => this.somaParte(parte)),
    ]);
    const { casasDecimais } = this.validaFlagsUtil;
    const quantidadeItens = soma(somadas, ({ parte }) => parte.quantidadeItens);
    // An order of kits alone can be sent too.
    const valores = [...somadas.map(({ parte }) => parte.valorTotal), ...kits.map((kit) => kit.valorTotalBruto ?? 0)];
    // Kits add to valorTotal but not to quantidadeItens: parts of 100.10 and 50 with a kit of 30
    // give 180.10. An order with kits alone thus has a quantity of 0 and, unless it is a
    // quotation, loses its itensPlanilha.
    return {
      pedido: {
        ...pedido,
        quantidadeItens,
        valorTotal: soma(valores, Number, 2),
        valorSt: soma(somadas, ({ valorSt }) => valorSt, 2),
        verbaGerada: soma(somadas, ({ verbaGerada }) => verbaGerada, casasDecimais),
        verbaConsumida: soma(somadas, ({ parte }) => parte.verbaConsumida, casasDecimais),
        // A client may refuse a whole quotation: the rest of his list stays beside what he refused.
        itensPlanilha: quantidadeItens || pedido.cotacao ? pedido.itensPlanilha : null,
      },
      partes: somadas.map(({ parte }) => parte),
      verbas: somadas.map(({ verba }) => verba),
    };
  }

  private async somaParte(parte: Parte) {
    const [[itens], dosSubpedidos] = await Promise.all([
      this.itemPedidoTempRepository.getSomaTotalItensPedidoMultiEmpresa(parte.id),
      this.linhasDoDestino.daParte(parte.id),
    ]);
    const { utilizaRegraZonaFranca, casasDecimais } = this.validaFlagsUtil;
    const despesas = utilizaRegraZonaFranca ? (itens.despAcessoriasItem ?? 0) : 0;
    const verbaGerada = itens.totalVerbaGerada ?? 0;
    const verbaConsumida = itens.totalVerbaConsumida ?? 0;
    // These lines count in verba alone, not in the order's verbaGerada or verbaConsumida.
    // Consumption is negative: 20 generated, -50 consumed and -5 here make -35.
    const outrasVerbas = soma(
      dosSubpedidos,
      (linha) => (linha.valorVerbaGerado ?? 0) + (linha.valorVerbaConsumido ?? 0),
    );
    return {
      parte: {
        ...parte,
        quantidadeItens: itens.quantidadeItens,
        valorTotal: arredonda((itens.totalPedido ?? 0) + despesas, 2),
        verbaConsumida: arredonda(verbaConsumida, casasDecimais),
      },
      valorSt: itens.stTotal ?? 0,
      verbaGerada,
      /** Undefined: nothing generates or consumes budget. */
      verba:
        verbaGerada || verbaConsumida || outrasVerbas
          ? arredonda(verbaGerada + verbaConsumida + outrasVerbas, casasDecimais)
          : undefined,
    };
  }
}
