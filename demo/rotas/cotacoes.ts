import { html, TextoHtml } from '../../src/app/public/lib/zumel/html.ts';
import type { BancoDaConta } from '../servidor/banco-da-conta.ts';
import type { Demonstracao } from '../servidor/demonstracao.ts';
import { exige } from '../servidor/exige.ts';
import { pagina, reais } from '../servidor/pagina.ts';
import { Recusa } from '../../http/resposta.ts';
import type { Chamada, Rotas } from '../servidor/rotas.ts';
import type { ChamadaDaConta, RotasDaConta } from '../servidor/sessao.ts';
import { umaVez } from '../servidor/uma-vez.ts';

interface Cotacao {
  uuid: string;
  clienteId: number;
  vendedorId: number;
  status: 'PENDENTE' | 'EM_ANALISE' | 'FINALIZADA';
  dataCriacao: string;
  dataAtualizacao: string;
  /** The order as JSON text. */
  json: string;
}

interface PedidoDaCotacao {
  itemPedidoDTOs: {
    produtoId: number;
    quantidadeComprada: number;
    fatorConversao: number;
    valorLiquidoItem: number;
    valorSt: number;
    /** "RE": rejected by the client. */
    itemPedidoTempHelperCodNeg?: string;
  }[];
}

export const COTACOES: RotasDaConta = {
  'POST api/cotacao': umaVez(criaCotacao, (_primeira, chamada) =>
    cotacaoDaChave(chamada)?.status === 'PENDENTE' ? 'refaz' : 'recusa',
  ),
  'GET api/cotacao': ({ banco, query }) => {
    const vendedorId = Number(exige<typeof query>(query, 'vendedorId').vendedorId);
    const cotacoes = banco.documentos<Cotacao>('cotacao');
    return cotacoes.filter((c) => c.vendedorId === vendedorId && c.status !== 'FINALIZADA');
  },
  'DELETE api/cotacao/{id}': ({ banco, partes, vendedores }) => {
    const id = Number(partes.id);
    const cotacao = banco.documentos<Cotacao>('cotacao').find((c) => c.id === id);
    if (!cotacao || !vendedores.includes(cotacao.vendedorId)) throw new Recusa(404, 'Cotação não encontrada.');
    banco.executa('DELETE FROM documento WHERE id = ?', id);
    return { id };
  },
};

/** The client answers through the link that the seller has shared, without a login. */
export const COTACAO_DO_CLIENTE: Rotas = {
  'GET open/cotacao/{contaId}/{uuid}': (chamada) => {
    const { banco, cotacao } = abreCotacao(chamada);
    if (cotacao.status !== 'PENDENTE')
      return pagina('Cotação respondida', html`<p>O vendedor já tem a sua resposta.</p>`);
    return pagina(`Cotação nº ${cotacao.id}`, formulario(banco, cotacao));
  },
  'POST open/cotacao/{contaId}/{uuid}': (chamada) => {
    const { banco, cotacao } = abreCotacao(chamada);
    if (cotacao.status !== 'PENDENTE') throw new Recusa(422, 'Esta cotação já foi respondida.');
    const { recusado = [] } = chamada.corpo as { recusado?: string[] };
    const pedido = JSON.parse(cotacao.json) as PedidoDaCotacao;
    for (const posicao of recusado) pedido.itemPedidoDTOs[Number(posicao)].itemPedidoTempHelperCodNeg = 'RE';
    altera(chamada.demo, banco, { ...cotacao, status: 'EM_ANALISE', json: JSON.stringify(pedido) });
    return pagina('Resposta enviada', html`<p>Obrigado! O vendedor recebe a sua resposta agora.</p>`);
  },
};

/** An order made from a quotation has its key. */
export function encerraCotacao(chamada: ChamadaDaConta): void {
  const { demo, banco } = chamada;
  const cotacao = cotacaoDaChave(chamada);
  if (cotacao) altera(demo, banco, { ...cotacao, status: 'FINALIZADA' });
}

/** Whoever has got the link knows the key, so it must also be one of the login's own. */
function cotacaoDaChave({ banco, cabecalhos, vendedores }: ChamadaDaConta) {
  const [cotacao] = banco.documentos<Cotacao>('cotacao', String(cabecalhos['idempotency-key']));
  return cotacao && vendedores.includes(cotacao.vendedorId) ? cotacao : undefined;
}

function criaCotacao({ demo, banco, corpo, cabecalhos }: ChamadaDaConta) {
  const cotacao = exige<Cotacao>(corpo, 'json', 'clienteId', 'vendedorId');
  const uuid = String(cabecalhos['idempotency-key']);
  const agora = demo.agora();
  const dados = { ...cotacao, uuid, status: 'PENDENTE', dataCriacao: agora, dataAtualizacao: agora };
  return { id: banco.guarda('cotacao', dados, { chave: uuid }), uuid };
}

function altera(demo: Demonstracao, banco: BancoDaConta, cotacao: Cotacao & { id: number }): void {
  banco.guarda('cotacao', { ...cotacao, dataAtualizacao: demo.agora() }, { chave: cotacao.uuid });
}

function abreCotacao({ demo, partes }: Chamada) {
  const banco = demo.bancoDe(Number(partes.contaId));
  const [cotacao] = banco.documentos<Cotacao>('cotacao', partes.uuid);
  if (!cotacao) throw new Recusa(404, 'Cotação não encontrada.');
  return { banco, cotacao };
}

function formulario(banco: BancoDaConta, { json }: Cotacao): TextoHtml {
  const { itemPedidoDTOs } = JSON.parse(json) as PedidoDaCotacao;
  const { usaRegraVolumeSankhya } = banco.conta.flags;
  const itens = itemPedidoDTOs.map(({ produtoId, quantidadeComprada, ...item }, posicao) => {
    const unidades = quantidadeComprada * ((usaRegraVolumeSankhya && item.fatorConversao) || 1);
    const produto = banco.linha<{ nome: string }>('SELECT nome FROM PRODUTO WHERE id = ?', produtoId);
    return html`<label>
      <input type="checkbox" name="recusado" value="${posicao}" />
      <span>${quantidadeComprada} × ${produto?.nome ?? produtoId}</span>
      <span>${reais(unidades * (item.valorLiquidoItem + item.valorSt))}</span>
    </label>`;
  });
  return html`<p>Marque os itens que você não quer e envie a sua resposta.</p>
    <form method="post">
      ${new TextoHtml(itens.join(''))}
      <button>Enviar resposta</button>
    </form>`;
}
