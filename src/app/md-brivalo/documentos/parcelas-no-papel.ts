import type { Dado } from '../../public/arquivos/documento';
import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import { reais } from '../../public/util/reais';
import type { ParcelaPedidoTempDto } from '../model/pedido.model';
import { parcelasCombinadas } from '../regras/parcelas';

/** What is paid beside the net value of the lines. */
interface ForaDoLiquido {
  st: number;
  despesas: number;
}

/** When the client pays: each due date with its amount, else the days alone. */
export function parcelasNoPapel(
  gravadas: readonly ParcelaPedidoTempDto[],
  { st, despesas }: ForaDoLiquido,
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
  const aParte = [st && 'ST', despesas && 'despesas acessórias'].filter(Boolean).join(' e ');
  const base = plano ? taxa && ` com taxa de boleto de ${reais(taxa)}` : aParte && ` sem ${aParte}`;
  return [`Parcelas${base || ''}`, datas.join(' · ')];
}
