import { html } from '../../src/app/public/lib/zumel/html.ts';
import type { BancoDaConta } from '../servidor/banco-da-conta.ts';
import type { Demonstracao } from '../servidor/demonstracao.ts';
import { exige } from '../servidor/exige.ts';
import { pagina } from '../servidor/pagina.ts';
import { type Arquivo, Recusa } from '../../http/resposta.ts';
import type { Chamada, Rotas } from '../servidor/rotas.ts';
import type { ChamadaDaConta, RotasDaConta } from '../servidor/sessao.ts';
import { umaVez } from '../servidor/uma-vez.ts';
import { chaveDoItem, paginaDaCotacao, type PedidoNaPagina, versaoDe } from './pagina-da-cotacao.ts';

export interface Cotacao {
  uuid: string;
  clienteId: number;
  vendedorId: number;
  status: 'PENDENTE' | 'EM_ANALISE' | 'FINALIZADA';
  dataCriacao: string;
  dataAtualizacao: string;
  /** The order as JSON text. */
  json: string;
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
  'GET open/cotacao/{contaId}/{uuid}': (chamada) => comCotacaoPendente(chamada, paginaDaCotacao),
  'POST open/cotacao/{contaId}/{uuid}': (chamada) =>
    comCotacaoPendente(chamada, (banco, cotacao) => {
      const { recusado = [], versao = [] } = chamada.corpo as { recusado?: string[]; versao?: string[] };
      // The seller may have changed it while the page was open.
      if (versao[0] !== versaoDe(cotacao)) return paginaDaCotacao(banco, cotacao, 'O vendedor mudou a cotação.');
      const pedido = JSON.parse(cotacao.json) as PedidoNaPagina;
      const recusados = recusado.flatMap((chaves) => chaves.split(' '));
      for (const item of pedido.itemPedidoDTOs) {
        if (recusados.includes(chaveDoItem(item))) item.itemPedidoTempHelperCodNeg = 'RE';
      }
      altera(chamada.demo, banco, { ...cotacao, status: 'EM_ANALISE', json: JSON.stringify(pedido) });
      return pagina('Resposta enviada', html`<p>Obrigado! O vendedor recebe a sua resposta agora.</p>`);
    }),
};

/** Whoever can't answer, or no longer, reads why. */
function comCotacaoPendente(
  { demo, partes }: Chamada,
  responde: (banco: BancoDaConta, cotacao: Cotacao & { id: number }) => Arquivo,
): Arquivo {
  const banco = demo.bancoDe(Number(partes.contaId));
  const [cotacao] = banco.documentos<Cotacao>('cotacao', partes.uuid);
  switch (cotacao?.status) {
    case undefined:
      return pagina('Cotação encerrada', html`<p>O vendedor a retirou. Fale com ele se quiser comprar.</p>`);
    case 'PENDENTE':
      return responde(banco, cotacao);
    case 'EM_ANALISE':
      return pagina('Cotação respondida', html`<p>O vendedor já tem a sua resposta.</p>`);
    case 'FINALIZADA':
      return pagina('Cotação encerrada', html`<p>Ela já virou um pedido.</p>`);
  }
}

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
