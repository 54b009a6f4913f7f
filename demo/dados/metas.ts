import { vendedoresDe } from './empresas.ts';
import type { Gerador } from './gerador.ts';
import { doVendedor, metaDoMes, total } from './paineis.ts';
import { type Pedido, valorDosItens } from './pedidos.ts';
import { centavos } from './sorteio.ts';

const CLASSES = ['OURO', 'PRATA', 'BRONZE'];
const POR_CLASSE = 4;

/** Goals and premiums, with what the orders of the last 90 days reached of them. */
export function geraMetas(gerador: Gerador, pedidos: readonly Pedido[]): void {
  const doTrimestre = pedidos.filter(({ diasAtras }) => diasAtras < 90);
  const itens = doTrimestre.flatMap((pedido) => pedido.itens);
  const porFornecedor = maiores(
    Map.groupBy(itens, ({ produto }) => produto.fornecedor.nome),
    valorDosItens,
  );
  const porProduto = maiores(
    Map.groupBy(itens, ({ produto }) => produto.nome),
    valorDosItens,
  );
  const porCliente = maiores(
    Map.groupBy(doTrimestre, ({ cliente }) => cliente),
    total,
  );

  gerador.insere(
    'META_VENDEDOR',
    vendedoresDe(gerador.conta).map(({ vendedorId }) => {
      return { vendedorId, valorMeta: metaDoMes(doVendedor(pedidos, vendedorId)) };
    }),
  );
  gerador.insere(
    'META_FORNECEDOR',
    porFornecedor.map(([fornecedor, venda], i) => ({ fornecedor, ...metaDe(venda, i) })),
  );
  gerador.insere(
    'META_PRODUTO',
    porProduto.slice(0, 30).map(([produto, venda], i) => ({ produto, ...metaDe(venda, i) })),
  );
  gerador.insere(
    'META_CLIENTE',
    porCliente.map(([{ id, razaoSocial }, venda], i) => ({ cliente: razaoSocial, clienteId: id, ...metaDe(venda, i) })),
  );
  gerador.insere(
    'FABRICANTE_INDICADORES',
    porFornecedor.flatMap(([nomeFabricante, venda], i) => [
      { nomeFabricante, descricao: 'VENDA EM 90 DIAS', valor: venda.toLocaleString('pt-BR') },
      { nomeFabricante, descricao: 'POSIÇÃO', valor: `${i + 1}º` },
    ]),
  );

  const doMapa = porFornecedor.slice(0, CLASSES.length * POR_CLASSE).map(([fornecedor, venda], i) => {
    return { classe: CLASSES[Math.floor(i / POR_CLASSE)], fornecedor, ...metaDe(venda, i), premio: 150 };
  });
  gerador.insere('MAPA_SUCESSO_FORNECEDOR', doMapa);
  gerador.insere(
    'MAPA_SUCESSO_METAS',
    CLASSES.map((classe) => {
      const daClasse = doMapa.filter((linha) => linha.classe === classe);
      const soma = (coluna: 'objetivo' | 'venda' | 'premio') => daClasse.reduce((s, linha) => s + linha[coluna], 0);
      return { classe, objetivo: soma('objetivo'), venda: centavos(soma('venda')), premio: soma('premio') };
    }),
  );
  gerador.insere('mapa_sucesso_promovend_2023', [
    { nome_promo: 'CAMILA ROCHA', valor_mercadoria: 18_450.9 },
    { nome_promo: 'JONAS PADILHA', valor_mercadoria: 12_310 },
    { nome_promo: 'TÂNIA MELO', valor_mercadoria: 9_875.35 },
  ]);
}

/** What the sellers earned in the last months, and the orders that it comes from. */
export function geraComissoes(gerador: Gerador, pedidos: readonly Pedido[]): void {
  const primeiroMes = gerador.dia(-90).slice(0, 7);
  const linhas = pedidos
    .map(({ id, cliente, diasAtras, comissao }) => ({
      vendedorId: cliente.vendedor.vendedorId,
      data: gerador.dia(-diasAtras),
      descricao: `PEDIDO ${id} - ${cliente.razaoSocial}`,
      valor_comissao: comissao,
    }))
    .filter(({ data }) => data >= primeiroMes);
  gerador.insere('VENDEDOR_COMISSAO_DETALHE', linhas);
  gerador.insere(
    'VENDEDOR_COMISSAO',
    [...Map.groupBy(linhas, ({ vendedorId, data }) => `${vendedorId} ${data.slice(0, 7)}`).values()].map((doMes) => ({
      vendedorId: doMes[0].vendedorId,
      mes_ano_int: Number(doMes[0].data.slice(0, 7).replace('-', '')),
      valor_comissao: centavos(doMes.reduce((soma, { valor_comissao }) => soma + valor_comissao, 0)),
    })),
  );
}

function maiores<C, L>(grupos: Map<C, L[]>, soma: (linhas: L[]) => number): [chave: C, valor: number][] {
  return [...grupos].map(([chave, linhas]): [C, number] => [chave, soma(linhas)]).sort(([, a], [, b]) => b - a);
}

/** Every third goal is exceeded. */
function metaDe(venda: number, i: number) {
  const objetivo = Math.ceil((venda * (i % 3 ? 1.25 : 0.9)) / 100) * 100;
  return { objetivo, venda, falta: centavos(objetivo - venda) };
}
