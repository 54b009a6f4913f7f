/*
 * Builds the complete data of one account: tables first, then the rows theme by theme, then the
 * indexes and the panels. Products, clients and orders are returned by their generators and handed
 * on to later ones, and this fixes much of the order. All of them write through the same Gerador,
 * which skips the tables that the account's integration does not send.
 */
import { geraAgenda } from './agenda.ts';
import { geraBloqueios } from './bloqueios.ts';
import { geraClientes } from './clientes.ts';
import { geraCondicoes } from './condicoes.ts';
import { geraEmpresas } from './empresas.ts';
import { geraEscolhas } from './escolhas.ts';
import { geraEstoque } from './estoque.ts';
import { geraFinanceiro } from './financeiro.ts';
import { type Bancos, Gerador, type Origem } from './gerador.ts';
import { geraImpostos } from './impostos.ts';
import { geraDaIntegracao } from './integracoes.ts';
import { geraMetas } from './metas.ts';
import { geraNoticias } from './noticias.ts';
import { geraOperadorLogistico } from './operador-logistico.ts';
import { geraPaineis } from './paineis.ts';
import { geraPedidos } from './pedidos.ts';
import { geraPrazos } from './prazos.ts';
import { geraPrecos } from './precos.ts';
import { geraProdutos } from './produtos.ts';
import { geraPromocoes } from './promocoes.ts';
import { geraOrcamentos, geraRetornos } from './retornos.ts';
import { geraSugestoes } from './sugestoes.ts';
import { geraVerbas } from './verbas.ts';
import { geraVinculos } from './vinculos.ts';

/** Makes the server's tables of an account and fills them. The same day gives the same data. */
export function geraConta(bancos: Bancos, origem: Origem): void {
  const gerador = new Gerador(bancos, origem);
  gerador.criaTabelas();
  // Both databases may be one.
  const abertos = new Set([bancos.vendas, bancos.agenda]);
  // One transaction around all inserts spares a commit for each row. The set matters when both
  // names point to one database, since a second BEGIN inside an open transaction fails.
  for (const banco of abertos) banco.exec('BEGIN');
  geraEmpresas(gerador);
  geraEscolhas(gerador);
  const produtos = geraProdutos(gerador);
  geraEstoque(gerador, produtos);
  geraPrecos(gerador, produtos);
  geraPrazos(gerador);
  const clientes = geraClientes(gerador);
  geraImpostos(gerador);
  // Needs clients and products; returns, quotes, bills, suggestions, targets and the agenda are
  // then made from these orders.
  const pedidos = geraPedidos(gerador, clientes, produtos);
  geraRetornos(gerador, pedidos);
  geraOrcamentos(gerador, pedidos);
  geraFinanceiro(gerador, clientes, pedidos);
  geraVinculos(gerador, clientes, produtos);
  geraVerbas(gerador, produtos);
  geraPromocoes(gerador, produtos, clientes);
  geraOperadorLogistico(gerador, produtos, clientes);
  geraBloqueios(gerador, produtos, clientes);
  geraSugestoes(gerador, produtos, pedidos);
  geraMetas(gerador, pedidos);
  geraCondicoes(gerador, produtos);
  geraNoticias(gerador);
  geraAgenda(gerador, clientes, pedidos);
  geraDaIntegracao(gerador, { produtos, clientes });
  // Placed after the bulk of the rows, so that the indexes are built in one go.
  gerador.criaIndices();
  // Runs once the other themes have written their rows and the sales indexes exist, and is given
  // nothing but the gerador.
  geraPaineis(gerador);
  // Goes over the same set as BEGIN, so each database is committed once.
  for (const banco of abertos) banco.exec('COMMIT');
}
