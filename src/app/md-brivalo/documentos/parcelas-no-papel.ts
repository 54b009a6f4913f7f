import type { Dado } from '../../public/arquivos/documento';
import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import { reais } from '../../public/util/reais';
import type { ParcelaPedidoTempDto, PedidoTempModel } from '../model/pedido.model';
import { parcelasCombinadas } from '../regras/parcelas';

/** When the client pays: each due date with its amount, else the days alone. */
export function parcelasNoPapel(
  gravadas: readonly ParcelaPedidoTempDto[],
  { valorSt }: Pick<PedidoTempModel, 'valorSt'>,
  flags: Pick<FlagsDaConta, 'usaParcelamentoPedidoIntuitivo' | 'valorBoletoParcelaPedido'>,
): Dado {
  const comDatas = gravadas.filter(({ vencimentoParcela }) => vencimentoParcela);
  if (!comDatas.length) {
    const dias = parcelasCombinadas(gravadas).map(({ isChecked, dias, parcela }) => (isChecked ? dias : parcela));
    return ['Parcelas', dias.length ? `${dias.join('/')} dias` : null];
  }
  const datas = comDatas.map(({ vencimentoParcela, valorParcela }) => `${vencimentoParcela} ${reais(valorParcela)}`);
  // Amounts of a ready plan hold the whole order and the fee for the slip, others the net value of the lines.
  const { usaParcelamentoPedidoIntuitivo: plano, valorBoletoParcelaPedido: taxa } = flags;
  const base = plano ? taxa && ` com taxa de boleto de ${reais(taxa)}` : valorSt && ' sem ST';
  return [`Parcelas${base || ''}`, datas.join(' · ')];
}
