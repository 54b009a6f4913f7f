import { vendedoresDe } from './empresas.ts';
import type { Gerador } from './gerador.ts';
import { doVendedor, metaDoMes, TODOS, total } from './paineis.ts';
import { type Item, type Pedido, valorDosItens } from './pedidos.ts';
import { centavos } from './sorteio.ts';

const CLASSES = ['OURO', 'PRATA', 'BRONZE'];
const POR_CLASSE = 4;

/** Goals and premiums, with what the orders of the last 90 days reached of them. */
export function geraMetas(gerador: Gerador, pedidos: readonly Pedido[]): void {
  const doTrimestre = pedidos.filter(({ diasAtras }) => diasAtras < 90);
  const porFornecedor = maiores(itensPor(doTrimestre, 'fornecedor'), valorDosItens);

  for (const { vendedorId } of vendedoresDe(gerador.conta)) {
    const dele = doVendedor(doTrimestre, vendedorId);
    gerador.insere('META_VENDEDOR', [{ vendedorId, valorMeta: metaDoMes(doVendedor(pedidos, vendedorId)) }]);
    gerador.insere(
      'META_FORNECEDOR',
      metasDe(itensPor(dele, 'fornecedor')).map(([fornecedor, meta]) => ({ vendedorId, fornecedor, ...meta })),
    );
    gerador.insere(
      'META_PRODUTO',
      metasDe(itensPor(dele, 'produto'))
        .slice(0, 30)
        .map(([produto, meta]) => ({ vendedorId, produto, ...meta })),
    );
    gerador.insere(
      'META_CLIENTE',
      maiores(
        Map.groupBy(dele, ({ cliente }) => cliente),
        total,
      ).map(([{ id, razaoSocial }, venda], i) => {
        return { vendedorId, emQuantidade: 0, cliente: razaoSocial, clienteId: id, ...metaDe(venda, i) };
      }),
    );
    geraIndicadores(gerador, vendedorId, maiores(itensPor(dele, 'fornecedor'), valorDosItens));
  }
  geraIndicadores(gerador, TODOS, porFornecedor);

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

function geraIndicadores(gerador: Gerador, vendedorId: number, vendas: readonly [nome: string, venda: number][]) {
  gerador.insere(
    'FABRICANTE_INDICADORES',
    vendas.flatMap(([nomeFabricante, venda], i) => [
      { vendedorId, nomeFabricante, descricao: 'VENDA EM 90 DIAS', valor: venda.toLocaleString('pt-BR') },
      { vendedorId, nomeFabricante, descricao: 'POSIÇÃO', valor: `${i + 1}º` },
    ]),
  );
}

function itensPor(pedidos: readonly Pedido[], grupo: 'fornecedor' | 'produto'): Map<string, Item[]> {
  const itens = pedidos.flatMap((pedido) => pedido.itens);
  return Map.groupBy(itens, ({ produto }) => (grupo === 'produto' ? produto.nome : produto.fornecedor.nome));
}

/** Every fourth goal counts units. */
function metasDe(grupos: Map<string, Item[]>) {
  return maiores(grupos, valorDosItens).map(([nome, venda], i) => {
    const emQuantidade = Number(i % 4 === 3);
    const unidades = grupos.get(nome)!.reduce((soma, { quantidade }) => soma + quantidade, 0);
    return [nome, { emQuantidade, ...metaDe(emQuantidade ? unidades : venda, i) }] as const;
  });
}

function maiores<C, L>(grupos: Map<C, L[]>, soma: (linhas: L[]) => number): [chave: C, valor: number][] {
  return [...grupos].map(([chave, linhas]): [C, number] => [chave, soma(linhas)]).sort(([, a], [, b]) => b - a);
}

/** Every third goal is exceeded. */
function metaDe(venda: number, i: number) {
  const passo = venda < 1000 ? 10 : 100;
  const objetivo = Math.ceil((venda * (i % 3 ? 1.25 : 0.9)) / passo) * passo;
  return { objetivo, venda, falta: centavos(objetivo - venda) };
}
