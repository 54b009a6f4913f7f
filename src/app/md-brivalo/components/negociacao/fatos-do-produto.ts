import { reais } from '../../../public/util/reais';
import type { FlagsDaConta } from '../../../public/util/flags-da-conta';
import type { EstoqueLoteModel } from '../../model/produto.model';
import { estoqueExibido, nivelDoEstoque } from '../../regras/estoque';
import { soma } from '../../regras/numero';
import type { DadosDaNegociacao, PrecoOferecido } from './dados-da-negociacao';

export interface Fato {
  rotulo: string;
  valor: string;
}

export interface ProdutoNaTela {
  dados: DadosDaNegociacao;
  /** Undefined while no price is chosen. */
  linha: PrecoOferecido | undefined;
  /** Those that the price sells; the first one stands for the product. */
  lotes: readonly EstoqueLoteModel[];
  flags: FlagsDaConta;
  data: (texto: string) => string;
}

const NAO_DECLARADO = 'NÃO DECLARADO';

/** The facts of the product card. Undefined: not shown. */
export const FATOS: readonly ((produto: ProdutoNaTela) => Fato | undefined)[] = [
  (produto) =>
    produto.flags.ocultaEstoqueDetalheProduto ? undefined : { rotulo: 'Estoque', valor: textoDoEstoque(produto) },
  ({ dados }) => ({ rotulo: 'Controlado', valor: dados.produto.controlado ? 'SIM' : 'NÃO' }),
  ({ linha, lotes: [lote] }) => preco('Preço Fábrica', linha?.valorFabrica || lote?.precoFabrica),
  ({ dados, linha }) => {
    const classe = dados.classesDePreco.find(({ empresaId }) => !linha || empresaId === linha.empresaId)?.classePreco;
    return classe ? { rotulo: 'Classe de Preço', valor: classe } : undefined;
  },
  ({ linha, lotes: [lote] }) =>
    preco('Preço Máx. Consumidor', linha?.valorMaxConsumidor || lote?.precoMaximoConsumidor),
  ({ lotes: [lote], data }) => ({
    rotulo: 'Data Validade:',
    valor: lote?.validadeLote ? data(lote.validadeLote) : NAO_DECLARADO,
  }),
  ({ dados, flags }) => ({
    rotulo: rotuloDoGenerico(flags),
    valor: dados.produto.nomeGenerico || NAO_DECLARADO,
  }),
  ({ dados }) => ({ rotulo: 'Princípio Ativo', valor: dados.produto.principioAtivo || NAO_DECLARADO }),
  ({ dados }) => ({
    rotulo: 'Produto Referencia',
    valor: dados.produto.produtoReferencia || NAO_DECLARADO,
  }),
  ({ dados }) => ({ rotulo: 'Fabricante', valor: dados.produto.nomeFabricante || NAO_DECLARADO }),
];

function preco(rotulo: string, valor: number | undefined): Fato | undefined {
  return valor ? { rotulo, valor: reais(valor) } : undefined;
}

function rotuloDoGenerico({ ramoAtuacao, utilizaRegraPadraoQuarvoDois }: FlagsDaConta): string {
  if (ramoAtuacao !== 'AUTOMOTIVO') return 'Nome Generico:';
  return utilizaRegraPadraoQuarvoDois ? 'Similar' : 'Referência:';
}

/** As the account lets its sellers see the stock: its level, whether there is any, the sum or the first batch. */
function textoDoEstoque({ lotes, flags }: ProdutoNaTela): string {
  const quantidade = flags.somaEstoqueLoteTotal ? soma(lotes, (lote) => lote.quantidade) : (lotes[0]?.quantidade ?? 0);
  const nivel = flags.usaEstoqueAmb && nivelDoEstoque({ estoque: quantidade, estoqueTotal: quantidade }, flags);
  if (nivel) return nivel.tipoEstoqueAmb;
  if (flags.hideEstoque) return quantidade > 0 ? 'Com Estoque' : 'Sem Estoque';
  return `${estoqueExibido(quantidade, flags.quantidadeMaximaParaExibicaoDeEstoque)} UN`;
}
