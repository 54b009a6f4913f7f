import { type Empresa, EMPRESAS, MATRIZ } from './empresas.ts';
import type { Gerador, LinhaDe } from './gerador.ts';
import { type Produto, produtoNa } from './produtos.ts';
import { centavos, Sorteio, umEmCada } from './sorteio.ts';

/** Days until the batch on sale expires, by `Produto.vencimento`. */
const VALIDADE: Record<number, readonly [de: number, ate: number]> = { 1: [400, 900], 2: [15, 110], 3: [130, 350] };

const semPrimeiroLote = umEmCada(11);

/** Where the batches of a company lie; an account that sells by location has two places in the first one. */
function locaisDe({ conta }: Gerador, { id, nomeCidade }: Empresa) {
  const daCidade = { codLocal: String(id), nomeLocal: `DEPÓSITO ${nomeCidade}` };
  const comDois = conta.flags.usaPedidoNEmpresas && id === MATRIZ.id;
  return comDois ? [daCidade, { codLocal: '3', nomeLocal: 'DEPÓSITO LONDRINA' }] : [daCidade];
}

export function geraEstoque(gerador: Gerador, produtos: readonly Produto[]): void {
  gerador.insere('estoque_lote', lotes(gerador, produtos));
}

function* lotes(gerador: Gerador, produtos: readonly Produto[]): Generator<Partial<LinhaDe<'estoque_lote'>>> {
  const sorteio = new Sorteio('estoque');
  for (const produto of produtos) {
    const emFalta = sorteio.chance(5);
    const validade = sorteio.inteiro(...VALIDADE[produto.vencimento]);
    for (const empresa of EMPRESAS) {
      const { preco, custo } = produtoNa(empresa, produto);
      const esgotado = emFalta || sorteio.chance(6);
      const quantidades = Array.from({ length: sorteio.inteiro(1, 3) }, () => sorteio.inteiro(3, 900));
      // Of some products the oldest batch is sold out, so that the next one is on sale.
      if (quantidades.length > 1 && semPrimeiroLote(produto)) quantidades[0] = 0;
      const estoqueTotal = esgotado ? 0 : quantidades.reduce((soma, quantidade) => soma + quantidade);
      const locais = locaisDe(gerador, empresa);
      for (const [i, sorteada] of quantidades.entries()) {
        const quantidade = esgotado ? 0 : sorteada;
        yield {
          produtoId: produto.id,
          empresaId: empresa.id,
          ...locais[(produto.id + i) % locais.length],
          lote: loteDe(produto, i),
          validadeLote: gerador.dia(validade + i * 120),
          dataEntrada: gerador.dia(-sorteio.inteiro(0, 150)),
          quantidade,
          estoqueTotal,
          estoqueLote: quantidade,
          precoFabrica: centavos(preco * 1.1),
          precoMaximoConsumidor: centavos(preco * 1.52),
          // Later batches were bought at other prices.
          precoCustoMedio: centavos(custo * (1 + i / 50)),
          precoCustoMedioComercial: centavos(custo * (1 + i / 40)),
          percentualDespesasVenda: 4,
          percentualDesFed: 3.65,
          codigoClatri: produto.apresentacao.generico ? 'F' : 'T',
        };
      }
    }
  }
}

/** Number of a product's batch; 0 is the one on sale. */
export function loteDe({ id, fornecedor }: Produto, posicao: number): string {
  return `${fornecedor.curto.slice(0, 2)}${id}${'ABC'[posicao]}`;
}
