/*
 * Writes the agreements of each client to their tables, one table after another. Which clients get
 * what follows from their ids and their chain, with no random draw, so the same clients give the
 * same rows. Rules that must agree between tables share a predicate or a constant, as the bonus
 * orders do.
 */
import { type Cliente, pagaCedo } from './clientes.ts';
import { EMPRESAS, FILIAL } from './empresas.ts';
import { FORNECEDORES } from './fornecedores.ts';
import type { Gerador } from './gerador.ts';
import { PRAZO_DA_BONIFICACAO, PRAZO_RESERVADO } from './prazos.ts';
import { ATACADO, GERAL, tabelasDe } from './precos.ts';
import type { Produto } from './produtos.ts';
import { umEmCada } from './sorteio.ts';

const GRUPOS = [901, 902, 903];
/** Its clients buy without negotiation. */
export const GRUPO_SEM_NEGOCIACAO = 904;
const ATRIBUTOS = ['TEM DELIVERY', 'FARMÁCIA DE MANIPULAÇÃO', 'CAMPANHA DE INVERNO'].map((descricao, i) => {
  return { cod_tipo_atributo: i + 1, descricao };
});

/** The term that comes with a price table. */
const PRAZO_DA_TABELA: Record<number, number> = { [GERAL]: 3, 2: 4, 3: 7, 4: 1, 5: 6 };

/** The client also gets orders of bonus goods, with a term of their own. */
const recebeBonificacao = umEmCada(4);

/** What is agreed with each client: price tables, terms, groups and budgets. */
export function geraVinculos(gerador: Gerador, clientes: readonly Cliente[], produtos: readonly Produto[]): void {
  // An open table goes to each client in each company. A restricted one goes to chain members in
  // each company, and otherwise to ids divisible by 7 in the branch alone. A `matrizId` of 0
  // counts as no chain.
  gerador.insere(
    'CLIENTE_TABELA_PRECO',
    clientes.flatMap(({ id, matrizId }) =>
      tabelasDe(gerador)
        // Some clients buy as part of a chain in the branch alone.
        .flatMap((tabela) =>
          EMPRESAS.filter((e) => !tabela.restrita || matrizId || (e === FILIAL && umEmCada(7)({ id }))).map((e) => {
            return {
              clienteId: id,
              empresaId: e.id,
              tabelaPrecoId: tabela.id,
              prazoId: PRAZO_DA_TABELA[tabela.id] ?? 3,
            };
          }),
        ),
    ),
  );
  gerador.insere(
    'PRAZO_CLIENTE',
    clientes.flatMap(({ id }) => [1, 3, 4].map((codigoPrazo) => ({ clienteId: id, codigoPrazo }))),
  );
  // A second source of terms beside CLIENTE_TABELA_PRECO: client 25 has term 3 for GERAL there and
  // term 1 here.
  gerador.insere(
    'prazo_cliente_tabela_preco',
    clientes.filter(umEmCada(25)).flatMap(({ id }) => [
      { clienteId: id, tabelaPrecoId: GERAL, prazoId: 1 },
      { clienteId: id, tabelaPrecoId: ATACADO, prazoId: 2 },
    ]),
  );
  // One row per client, even where both conditions hold: client 100 is divisible by 50 and by 4,
  // and the reserved term wins.
  gerador.insere(
    'restricao_plano_pagamento',
    clientes
      .filter((cliente) => umEmCada(50)(cliente) || recebeBonificacao(cliente))
      .map((cliente) => ({
        planoPagamentoId: umEmCada(50)(cliente) ? PRAZO_RESERVADO : PRAZO_DA_BONIFICACAO,
        tipoRestricao: 'CL',
        restricaoId: cliente.id,
      })),
  );
  // Client 40 lands in group 904; client 41 has remainder 2 and lands in 903.
  gerador.insere(
    'CLIENTE_GRUPO_CLIENTE',
    clientes.map(({ id }) => ({
      clienteId: id,
      grupoClienteId: umEmCada(40)({ id }) ? GRUPO_SEM_NEGOCIACAO : GRUPOS[id % GRUPOS.length],
      quantidadePrazoMaximo: pagaCedo({ id }) ? 42 : 60,
    })),
  );
  // The chain's own id serves as the group id. The limit depends on it alone, so members of a
  // chain agree: chain 7 has 12000, chain 6 has nothing left.
  gerador.insere(
    'grupo_cliente_financeiro',
    clientes
      .filter(({ matrizId }) => matrizId)
      .map(({ id, matrizId, fantasia }) => {
        return { grupoClienteId: matrizId, clienteId: id, fantasia, limiteDisponivel: matrizId % 3 ? 12_000 : 0 };
      }),
  );
  // Must use the same predicate as restricao_plano_pagamento, or a client could have the bonus
  // term without the sale type it is meant for.
  gerador.insere(
    'CLIENTE_TIPO_VENDA',
    clientes.flatMap((cliente) => [
      { clienteId: cliente.id, tipoVendaId: 1, tipoVendaDescricao: 'VENDA' },
      ...(recebeBonificacao(cliente)
        ? [{ clienteId: cliente.id, tipoVendaId: 2, tipoVendaDescricao: 'BONIFICAÇÃO' }]
        : []),
    ]),
  );
  // Ids divisible by 4 give budgets from 100 to 196; client 204 gets 104.
  gerador.insere(
    'CLIENTE_VERBA',
    clientes.filter(umEmCada(4)).map(({ id }) => ({ clienteId: id, empresaId: 1, valorDisponivel: 100 + (id % 100) })),
  );
  gerador.insere(
    'CLIENTE_VENDA_RESSARCIMENTO',
    clientes.filter(umEmCada(7)).map(({ id }) => ({ clienteId: id, empresaId: 1 })),
  );
  // Counts run 0, 4, 8, 12, 16, so the first product is one counted as having no stock.
  gerador.insere(
    'CLIENTE_CONTAGEM_ESTOQUE',
    clientes.filter(umEmCada(30)).flatMap(({ id }) =>
      produtos.slice(0, 5).map((produto, i) => {
        return { clienteId: id, produtoId: produto.id, nomeProduto: produto.nome, qnt: 4 * i };
      }),
    ),
  );
  gerador.insere(
    'cliente_foco',
    clientes.filter(umEmCada(6)).map(({ id }) => {
      return { clienteId: id, nomeTipoParceiro: FORNECEDORES[id % FORNECEDORES.length].nome };
    }),
  );
  gerador.insere('MSG_ATRIBUTOS', ATRIBUTOS);
  gerador.insere('msg_atributos_campanha', ATRIBUTOS);
  // Half of the clients get one attribute each: client 4 has remainder 1 and gets code 2.
  gerador.insere(
    'MSG_ATRIBUTOS_CLIENTE',
    clientes.filter(umEmCada(2)).map(({ id }) => ({ clienteId: id, ...ATRIBUTOS[id % ATRIBUTOS.length] })),
  );
}
