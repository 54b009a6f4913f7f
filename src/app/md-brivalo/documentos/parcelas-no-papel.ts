import type { Dado } from '../../public/arquivos/documento';
import { reais } from '../../public/util/reais';
import type { ParcelaPedidoTempDto } from '../model/pedido.model';
import { parcelasCombinadas } from '../regras/parcelas';

/** When the client pays: each due date with its amount, else the days alone. `rotulo` says what is in the amounts. */
export function parcelasNoPapel(gravadas: readonly ParcelaPedidoTempDto[], rotulo: string): Dado {
  const comValor = gravadas.filter(({ vencimentoParcela, valorParcela }) => vencimentoParcela || valorParcela);
  if (!comValor.length) {
    const dias = parcelasCombinadas(gravadas).map(({ isChecked, dias, parcela }) => (isChecked ? dias : parcela));
    return ['Parcelas', dias.length ? `${dias.join('/')} dias` : null];
  }
  const datas = comValor.map(({ vencimentoParcela, valorParcela }) => {
    return `${vencimentoParcela ?? 'vencimento a escolher'} ${reais(valorParcela)}`;
  });
  return [rotulo, datas.join(' · ')];
}
