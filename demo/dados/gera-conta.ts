import { geraClientes } from './clientes.ts';
import { geraEmpresas } from './empresas.ts';
import { geraEscolhas } from './escolhas.ts';
import { geraEstoque } from './estoque.ts';
import { type Bancos, Gerador, type Origem } from './gerador.ts';
import { geraPrazos } from './prazos.ts';
import { geraPrecos } from './precos.ts';
import { geraProdutos } from './produtos.ts';

/** Makes the server's tables of an account and fills them. The same day gives the same data. */
export function geraConta(bancos: Bancos, origem: Origem): void {
  const gerador = new Gerador(bancos, origem);
  gerador.criaTabelas();
  // Both databases may be one.
  const abertos = new Set([bancos.vendas, bancos.agenda]);
  for (const banco of abertos) banco.exec('BEGIN');
  geraEmpresas(gerador);
  geraEscolhas(gerador);
  const produtos = geraProdutos(gerador);
  geraEstoque(gerador, produtos);
  geraPrecos(gerador, produtos);
  geraPrazos(gerador);
  geraClientes(gerador);
  gerador.criaIndices();
  for (const banco of abertos) banco.exec('COMMIT');
}
