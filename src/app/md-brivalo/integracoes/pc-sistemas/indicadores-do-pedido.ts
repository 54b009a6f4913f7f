import { arredonda } from '../../../public/util/arredonda';
import { soma } from '../../../public/util/soma';
import { divide, type Numero } from '../../regras/numero';

interface LinhaDoPedido {
  /** Of one unit. */
  valorLiquidoItem: number;
  unidades: number;
}

/** Percent: what the goods cost of what they bring, product by product, whatever the quantities. */
export function cmvFinanceiro(
  linhas: readonly (Pick<LinhaDoPedido, 'valorLiquidoItem'> & { custoFinanceiro: Numero })[],
  casas: number,
): number {
  const custo = soma(linhas, ({ custoFinanceiro }) => custoFinanceiro ?? 0);
  return arredonda(
    divide(
      custo,
      soma(linhas, ({ valorLiquidoItem }) => valorLiquidoItem),
    ) * 100,
    casas,
  );
}

/** Percent of the order's value. `perComissao` is a fraction. */
export function comissaoMedia(linhas: readonly (LinhaDoPedido & { perComissao: Numero })[], casas: number): number {
  const valorDe = (linha: LinhaDoPedido) => linha.valorLiquidoItem * linha.unidades;
  const comissao = soma(linhas, (linha) => valorDe(linha) * (linha.perComissao ?? 0));
  return arredonda(divide(comissao, soma(linhas, valorDe)) * 100, casas);
}
