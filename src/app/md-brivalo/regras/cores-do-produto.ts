import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import type { ProdutoDaContagem } from '../model/produto-listagem.dto';
import type { Numero } from './numero';

type FlagsDaCor = Pick<FlagsDaConta, 'exibeCorVencimentoEstoque' | 'sinalizaVencimentoMenorUmAno'>;

/** `statusVencimento`: 0 without a date, 1 later than the others. */
const EM_BREVE = 2;
const EM_UM_ANO = 3;

export type CorDoVencimento = 'dark' | 'success' | 'warning' | 'expiring' | 'danger';

/** Of a product, as a colour of the theme. */
export function corStatusVencimento(statusVencimento: Numero, flags: FlagsDaCor): CorDoVencimento {
  if (statusVencimento === 0) return 'dark';
  if (statusVencimento === EM_BREVE) return 'warning';
  return statusVencimento === EM_UM_ANO && flags.sinalizaVencimentoMenorUmAno ? 'expiring' : 'success';
}

/** The same where the account watches its batches. */
export function getCorVencimentoLote(statusVencimento: Numero): CorDoVencimento {
  return (['dark', 'success', 'warning', 'danger'] as const)[statusVencimento ?? 0] ?? 'dark';
}

export type ClasseDoProduto =
  | 'corValidadeLote'
  | 'corValidadeLote2'
  | 'corPromocional'
  | 'corPositivado'
  | 'corSugestao'
  | 'corTemMetaAssociada'
  | 'corTemPromocaoPorLote';

type Marcas = Pick<
  ProdutoDaContagem,
  'statusVencimento' | 'promocional' | 'positivado' | 'sugestao' | 'temMetaAssociada' | 'promocaoDeLote'
>;

/** The one mark that colours the row of a product: the first that holds. */
export function classeDivProduto(produto: Marcas, flags: FlagsDaCor): ClasseDoProduto | '' {
  const { statusVencimento } = produto;
  if (flags.exibeCorVencimentoEstoque && statusVencimento === EM_BREVE) return 'corValidadeLote';
  if (flags.exibeCorVencimentoEstoque && flags.sinalizaVencimentoMenorUmAno && statusVencimento === EM_UM_ANO) {
    return 'corValidadeLote2';
  }
  if (produto.promocional) return 'corPromocional';
  if (produto.positivado) return 'corPositivado';
  if (produto.sugestao) return 'corSugestao';
  if (produto.temMetaAssociada) return 'corTemMetaAssociada';
  return produto.promocaoDeLote ? 'corTemPromocaoPorLote' : '';
}
