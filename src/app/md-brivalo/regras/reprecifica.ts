import { arredonda } from '../../public/util/arredonda';
import type { ItemPedidoTempModel } from '../model/pedido.model';
import { divide } from './numero';

/** A stored line at another price before discount. Discounts in percent stay, so everything else moves in proportion. */
export function reprecifica(linha: ItemPedidoTempModel, valor: number, casasDecimais: number): ItemPedidoTempModel {
  const razao = divide(valor, linha.valor);
  const move = (quantia: number, casas: number) => arredonda(quantia * razao, casas);
  return {
    ...linha,
    valor,
    valorLiquidoItem: move(linha.valorLiquidoItem, casasDecimais),
    valorSt: move(linha.valorSt, 4),
    valorProdutoRessarcimento: move(linha.valorProdutoRessarcimento, 4),
    valorComissao: move(linha.valorComissao, 2),
    valorVerbaGerado: move(linha.valorVerbaGerado, casasDecimais),
    valorVerbaConsumido: move(linha.valorVerbaConsumido, casasDecimais),
  };
}
