import type { SQLInputValue } from 'node:sqlite';
import { vendedoresDe } from './empresas.ts';
import type { Gerador } from './gerador.ts';
import type { Pedido } from './pedidos.ts';
import { centavos } from './sorteio.ts';
import { type Recorte, vendasAosClientes, vendasPor } from './vendas.ts';

type Linhas = Record<string, SQLInputValue>[];
type Por = 'fornecedor' | 'produto' | 'cliente';

const CLASSES = ['OURO', 'PRATA', 'BRONZE'];
const POR_CLASSE = 4;
const PRODUTOS_COM_META = 30;
const MESES_COM_COMISSAO = 4;

/** What each seller should sell in a month: a little more than he did on average. */
export function geraMetas(gerador: Gerador, pedidos: readonly Pedido[]): void {
  const porVendedor = Map.groupBy(pedidos, ({ cliente }) => cliente.vendedor.vendedorId);
  gerador.insere(
    'META_VENDEDOR',
    vendedoresDe(gerador.conta).map(({ vendedorId }) => {
      const doAno = (porVendedor.get(vendedorId) ?? []).reduce((total, { valor }) => total + valor, 0);
      return { vendedorId, valorMeta: Math.ceil((doAno * 1.1) / 12 / 1000) * 1000 };
    }),
  );
  gerador.insere('mapa_sucesso_promovend_2023', [
    { nome_promo: 'CAMILA ROCHA', valor_mercadoria: 18_450.9 },
    { nome_promo: 'JONAS PADILHA', valor_mercadoria: 12_310 },
    { nome_promo: 'TÂNIA MELO', valor_mercadoria: 9_875.35 },
  ]);
}

/** Goals from the last three months, with what this one has reached of them. Every fourth counts units. */
export function metas(gerador: Gerador, recorte: Recorte, por: Por): Linhas {
  const agora = new Map(vendasDe(gerador, recorte, por).map((venda) => [venda.nome, venda]));
  const antes = vendasDe(gerador, tresMesesAntes(gerador, recorte), por);
  return antes.slice(0, por === 'produto' ? PRODUTOS_COM_META : undefined).map((venda, i) => {
    const emQuantidade = por !== 'cliente' && i % 4 === 3;
    const conta = emQuantidade ? 'unidades' : 'valor';
    return {
      ...(por === 'cliente' ? { cliente: venda.razaoSocial, clienteId: venda.nome } : { [por]: venda.nome }),
      emQuantidade: Number(emQuantidade),
      ...metaDe(venda[conta], agora.get(venda.nome)?.[conta], i),
    };
  });
}

/** The suppliers that sell most, in classes with a premium each. */
export function mapaDoSucesso(gerador: Gerador, recorte: Recorte) {
  const agora = new Map(vendasPor(gerador, recorte, 'fabricanteNome').map(({ nome, valor }) => [nome, valor]));
  const antes = vendasPor(gerador, tresMesesAntes(gerador, recorte), 'fabricanteNome');
  const fornecedores = antes.slice(0, CLASSES.length * POR_CLASSE).map(({ nome, valor }, i) => {
    const { objetivo, venda } = metaDe(valor, agora.get(nome), i);
    return { classe: CLASSES[Math.floor(i / POR_CLASSE)], fornecedor: nome, objetivo, venda, premio: 150 };
  });
  const classes = CLASSES.map((classe) => {
    const daClasse = fornecedores.filter((linha) => linha.classe === classe);
    const soma = (coluna: 'objetivo' | 'venda' | 'premio') =>
      centavos(daClasse.reduce((total, linha) => total + linha[coluna], 0));
    return { classe, objetivo: soma('objetivo'), venda: soma('venda'), premio: soma('premio') };
  });
  return { fornecedores, classes };
}

export function indicadoresDosFabricantes(gerador: Gerador, { vendedores }: Recorte): Linhas {
  const em90Dias = { vendedores, de: gerador.dia(-90), ate: gerador.dia(0) };
  return vendasPor(gerador, em90Dias, 'fabricanteNome').flatMap(({ nome: nomeFabricante, valor }, i) => [
    { nomeFabricante, descricao: 'VENDA EM 90 DIAS', valor: valor.toLocaleString('pt-BR') },
    { nomeFabricante, descricao: 'POSIÇÃO', valor: `${i + 1}º` },
  ]);
}

/** What the sellers earned in the last months. */
export function comissoes(gerador: Gerador): Linhas {
  return gerador.linhas(
    `SELECT vendedorId, CAST(replace(substr(dataPedido, 1, 7), '-', '') AS INTEGER) AS mes_ano_int,
            round(sum(valor_comissao), 2) AS valor_comissao
       FROM pedido WHERE dataPedido >= ? GROUP BY 1, 2 ORDER BY 1, 2`,
    gerador.mes(1 - MESES_COM_COMISSAO),
  );
}

/** The orders that it comes from. */
export function detalheDasComissoes(gerador: Gerador): Linhas {
  return gerador.linhas(
    `SELECT ped.vendedorId, substr(ped.dataPedido, 1, 10) AS data, ped.valor_comissao,
            'PEDIDO ' || ped.id || ' - ' || cli.razaoSocial AS descricao
       FROM pedido ped JOIN CLIENTE cli ON cli.id = ped.clienteId WHERE ped.dataPedido >= ? ORDER BY ped.id`,
    gerador.mes(1 - MESES_COM_COMISSAO),
  );
}

interface Venda {
  nome: string | number;
  razaoSocial?: string;
  unidades: number;
  valor: number;
}

/** A product's goal counts the net prices. */
function vendasDe(gerador: Gerador, recorte: Recorte, por: Por): Venda[] {
  if (por === 'cliente') return vendasAosClientes(gerador, recorte, 'cli.id').map((v) => ({ ...v, unidades: 0 }));
  if (por === 'fornecedor') return vendasPor(gerador, recorte, 'fabricanteNome');
  return vendasPor(gerador, recorte, 'produtoNome').map((v) => ({ ...v, valor: v.liquido }));
}

function tresMesesAntes(gerador: Gerador, { vendedores }: Recorte): Recorte {
  return { vendedores, de: gerador.mes(-3), ate: gerador.mes(-1) };
}

/** Every third goal is an easy one. */
function metaDe(emTresMeses: number, venda = 0, i: number) {
  const media = emTresMeses / 3;
  const passo = media < 1000 ? 10 : 100;
  const objetivo = Math.ceil((media * (i % 3 ? 1.25 : 0.7)) / passo) * passo;
  return { objetivo, venda: centavos(venda), falta: centavos(objetivo - venda) };
}
