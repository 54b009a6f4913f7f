/*
 * Takes a seller's quotation, shows it to the client at an open link, stores the answer and closes
 * the quotation once an order has been made of it. The status leads the way: PENDENTE when it is
 * sent, EM_ANALISE once the client has answered, FINALIZADA as an order. Sending it again under
 * its key brings an answered one back to PENDENTE, but a finished one is refused. The routes of
 * the login check that the seller of a stored quotation is among its own, while the client's
 * routes go by account and uuid alone.
 */
import { html } from '../../src/app/public/lib/zumel/html.ts';
import type { BancoDaConta } from '../servidor/banco-da-conta.ts';
import type { Demonstracao } from '../servidor/demonstracao.ts';
import { exige } from '../servidor/exige.ts';
import { pagina } from '../servidor/pagina.ts';
import { type Arquivo, Recusa } from '../../http/resposta.ts';
import type { Chamada, Rotas } from '../servidor/rotas.ts';
import type { ChamadaDaConta, RotasDaConta } from '../servidor/sessao.ts';
import { chaveDe } from '../servidor/uma-vez.ts';
import { chaveDoItem, paginaDaCotacao, paginaDaResposta, type PedidoNaPagina, versaoDe } from './pagina-da-cotacao.ts';

/**
 * `uuid` is the key in the store and the last part of the client's link, while `id` is the number
 * that people read and that DELETE takes.
 */
export interface Cotacao {
  uuid: string;
  clienteId: number;
  vendedorId: number;
  status: 'PENDENTE' | 'EM_ANALISE' | 'FINALIZADA';
  dataCriacao: string;
  /**
   * The client's page shows this day as that of the quotation.
   */
  dataAtualizacao: string;
  /** The order as JSON text. */
  json: string;
}

export const COTACOES: RotasDaConta = {
  'POST api/cotacao': criaCotacao,
  'GET api/cotacao': ({ banco, query }) => {
    // The query holds text, and the filter below compares with `===`, so it must become a number
    // first.
    const vendedorId = Number(exige<typeof query>(query, 'vendedorId').vendedorId);
    const cotacoes = banco.documentos<Cotacao>('cotacao');
    return cotacoes.filter((c) => c.vendedorId === vendedorId && c.status !== 'FINALIZADA');
  },
  'DELETE api/cotacao/{id}': ({ banco, partes, vendedores }) => {
    const id = Number(partes.id);
    const cotacao = banco.documentos<Cotacao>('cotacao').find((c) => c.id === id);
    // A quotation of another seller gets the same 404 as one that doesn't exist.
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
      // A browser sends only ticked boxes, so no `recusado` means that everything is accepted.
      // Without `versao` the comparison below fails and the page is shown again.
      const { recusado = [], versao = [] } = chamada.corpo as { recusado?: string[]; versao?: string[] };
      // The seller may have changed it while the page was open.
      if (versao[0] !== versaoDe(cotacao)) return paginaDaCotacao(banco, cotacao, 'O vendedor mudou a cotação.');
      const pedido = JSON.parse(cotacao.json) as PedidoNaPagina;
      // The box of a kit carries the keys of all its items with spaces between them: "1-10-5
      // 1-11-5" becomes two keys, for the products 10 and 11 of kit 5.
      const recusados = recusado.flatMap((chaves) => chaves.split(' '));
      for (const item of pedido.itemPedidoDTOs) {
        if (recusados.includes(chaveDoItem(item))) item.itemPedidoTempHelperCodNeg = 'RE';
      }
      // The new status keeps a second answer out: comCotacaoPendente then shows the stored one
      // instead of calling `responde`.
      const respondida: typeof cotacao = { ...cotacao, status: 'EM_ANALISE', json: JSON.stringify(pedido) };
      altera(chamada.demo, banco, respondida);
      return paginaDaResposta(banco, respondida, 'Obrigado! O vendedor recebe a sua resposta agora.');
    }),
};

/** Whoever can't answer, or no longer, reads why. */
function comCotacaoPendente(
  { demo, partes }: Chamada,
  responde: (banco: BancoDaConta, cotacao: Cotacao & { id: number }) => Arquivo,
): Arquivo {
  const banco = demo.bancoDe(Number(partes.contaId));
  // An unknown uuid gives an empty list, so `cotacao` is undefined and falls into the first case.
  const [cotacao] = banco.documentos<Cotacao>('cotacao', partes.uuid);
  switch (cotacao?.status) {
    case undefined:
      return pagina('Cotação encerrada', html`<p>O vendedor a retirou. Fale com ele se quiser comprar.</p>`);
    case 'PENDENTE':
      return responde(banco, cotacao);
    case 'EM_ANALISE':
      return paginaDaResposta(banco, cotacao, 'O vendedor já tem a sua resposta.');
    case 'FINALIZADA':
      return pagina('Cotação encerrada', html`<p>Ela já virou um pedido.</p>`);
  }
}

/** An order made from a quotation has its key. Whoever has got the link knows that too, so it must be of the login's own. */
export function encerraCotacao({ demo, banco, vendedores, ...chamada }: ChamadaDaConta): void {
  // The key must come about just as in criaCotacao, or the order would not find its quotation.
  // Finding none is no error: nothing is changed then.
  const [cotacao] = banco.documentos<Cotacao>('cotacao', chaveDe(chamada));
  if (cotacao && vendedores.includes(cotacao.vendedorId)) altera(demo, banco, { ...cotacao, status: 'FINALIZADA' });
}

/** Until it has become an order, whatever comes under its key is the same quotation anew. */
function criaCotacao({ demo, banco, corpo, vendedores, ...chamada }: ChamadaDaConta) {
  const cotacao = exige<Cotacao>(corpo, 'json', 'clienteId', 'vendedorId');
  const uuid = chaveDe(chamada);
  const [antes] = banco.documentos<Cotacao>('cotacao', uuid);
  // This comes before the 409, whose answer carries the id of the quotation.
  if (antes && !vendedores.includes(antes.vendedorId)) throw new Recusa(403, 'Esta cotação é de outro vendedor.');
  if (antes?.status === 'FINALIZADA') throw new Recusa(409, 'Esta cotação já virou um pedido.', { id: antes.id });
  const agora = demo.agora();
  // The body is spread first, so that uuid, status and dates from here replace whatever it says of
  // them. Both dates start anew each time that it is sent.
  const dados = { ...cotacao, uuid, status: 'PENDENTE', dataCriacao: agora, dataAtualizacao: agora };
  return { id: banco.guarda('cotacao', dados, { chave: uuid }), uuid };
}

/**
 * For changes of status after the quotation has been stored. The new date doesn't make an open
 * page outdated, as versaoDe looks at `json` alone.
 */
function altera(demo: Demonstracao, banco: BancoDaConta, cotacao: Cotacao & { id: number }): void {
  banco.guarda('cotacao', { ...cotacao, dataAtualizacao: demo.agora() }, { chave: cotacao.uuid });
}
