import { exige } from '../servidor/exige.ts';
import { Recusa } from '../../http/resposta.ts';
import type { Rotas } from '../servidor/rotas.ts';
import { atende, bearer, donoDoToken } from '../servidor/sessao.ts';

interface Contagem {
  clienteId: number;
  vendedorId: number;
  dataContagem: string;
  itens: { produtoId: number; quantidade: number; valorGondola: number }[];
}

/** The customer's own server, which knows the app by the headers of the login data. */
export const PROTHEUS: Rotas = {
  'POST protheus/rest/UWSA003/incluiest': (chamada) => {
    const dono = donoDoToken(chamada.demo, bearer(chamada), 'protheus');
    if (!dono) throw new Recusa(401, 'Acesso negado.');
    const contagem = exige<Contagem>(chamada.corpo, 'clienteId', 'vendedorId', 'dataContagem', 'itens');
    const { clienteId, vendedorId, dataContagem, itens } = contagem;
    if (!itens.length) throw new Recusa(422, 'A contagem não tem produtos.');
    const { banco, login } = dono;
    const vendedores = login.vendedores.map((vendedor) => vendedor.vendedorId);
    if (!vendedores.includes(vendedorId)) throw new Recusa(403, 'Este vendedor não pertence ao seu login.');
    if (!atende(banco, vendedores, clienteId)) throw new Recusa(403, 'Este cliente não pertence ao seu login.');
    banco.transacao(() => {
      // The same count again, perhaps corrected, takes the place of the first.
      banco.guarda('contagem', contagem, { chave: `${vendedorId}/${clienteId}/${dataContagem}` });
      // The next download shows at the client what his shelf held last.
      banco.executa('DELETE FROM CLIENTE_CONTAGEM_ESTOQUE WHERE clienteId = ?', clienteId);
      for (const { produtoId, quantidade } of itens) {
        const produto = banco.linha<{ nome: string }>('SELECT nome FROM PRODUTO WHERE id = ?', produtoId);
        if (!produto) throw new Recusa(422, `O produto ${produtoId} não existe.`);
        banco.insere('CLIENTE_CONTAGEM_ESTOQUE', { clienteId, produtoId, nomeProduto: produto.nome, qnt: quantidade });
      }
    });
  },
};
