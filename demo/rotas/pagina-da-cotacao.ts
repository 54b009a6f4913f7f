import { hash } from 'node:crypto';
import { html, type TextoHtml } from '../../src/app/public/lib/zumel/html.ts';
import { agrupaPor } from '../../src/app/public/util/agrupa-por.ts';
import type { Arquivo } from '../../http/resposta.ts';
import type { BancoDaConta } from '../servidor/banco-da-conta.ts';
import { pagina, reais } from '../servidor/pagina.ts';
import type { Cotacao } from './cotacoes.ts';

interface Item {
  produtoId: number;
  empresaId: number;
  tabelaPrecoId: number;
  promocaoId: number | null;
  quantidadeComprada: number;
  quantidadeBonificada: number | null;
  fatorConversao: number;
  /** Of one unit, as the taxes are. */
  valorLiquidoItem: number;
  valorSt: number;
  valorRepasse: number;
  /** Of the whole line. */
  despAcessoriasItem: number;
  /** Lines with the same one are sold together. */
  kitId?: number | null;
  /** "RE": rejected by the client. */
  itemPedidoTempHelperCodNeg?: string;
}

interface Parte {
  empresaId: number;
  tabelaPrecoId: number;
  /** `prazo.id`; 0: the header's term. */
  codigoPrazo: number;
  prazoDescricaoStr?: string;
}

/** What the page reads of the order that the seller has quoted. */
export interface PedidoNaPagina {
  clienteRazaoSocialStr: string;
  vendedorId: number;
  empresaId: number;
  /** As `prazo` names its terms; WENDRO has those of `PRAZO_PAGAMENTO`. */
  codigoPrazo?: number;
  /** The `codigoPrazo` of a term, in WENDRO too. */
  codigoPrazoEtico?: number;
  /** 1: a cash sale. */
  avista?: number | null;
  pedidosTempMultiempresa?: Parte[];
  pedidosNEmpresas?: { nomeLocal: string; prazoDescricaoStr: string }[];
  /** Due dates, ticked days, or days that were typed as `parcela`. */
  parcelas?: { parcela: string; dias: number; vencimentoParcela: string | null; valorParcela: number }[];
  itemPedidoDTOs: Item[];
}

/** What is ticked leaves the total. */
const TOTAL_DO_QUE_FICA = html`<script>
  const formulario = document.querySelector('form');
  const soma = () => {
    const ficam = [...formulario.querySelectorAll('input[data-valor]:not(:checked)')];
    const total = ficam.reduce((total, { dataset }) => total + Number(dataset.valor), 0);
    formulario.querySelector('.total b').textContent = total.toLocaleString('pt-BR', {
      style: 'currency',
      currency: 'BRL',
    });
  };
  formulario.addEventListener('change', soma);
  // Back on the page, the browser ticks again what was ticked.
  addEventListener('pageshow', soma);
</script>`;

/** An answer names products, alone or of a kit: their places move when the seller changes the quotation. */
export function chaveDoItem({ produtoId, empresaId, kitId }: Item): string {
  return `${empresaId}-${produtoId}${kitId ? `-${kitId}` : ''}`;
}

/** Of the content that an answer speaks of. */
export function versaoDe({ json }: Cotacao): string {
  return hash('sha256', json).slice(0, 16);
}

/** What is offered, by whom, until when and at what price, as the client will be billed. A kit is taken or refused whole. */
export function paginaDaCotacao(banco: BancoDaConta, cotacao: Cotacao & { id: number }, aviso = ''): Arquivo {
  const pedido = JSON.parse(cotacao.json) as PedidoNaPagina;
  const { itemPedidoDTOs: itens } = pedido;
  const validade = ultimoDia(banco, itens);
  return pagina(
    `Cotação nº ${cotacao.id}`,
    html`${aviso && html`<p class="aviso">${aviso} Confira de novo antes de responder.</p>`}
      <p>
        ${quemCota(banco, pedido)}<br />
        ${dia(cotacao.dataAtualizacao)}${validade && html`, preços até <b>${dia(validade)}</b>`}
      </p>
      <p>Marque o que você não quer e envie a sua resposta.</p>
      <form method="post">
        <input type="hidden" name="versao" value="${versaoDe(cotacao)}" />
        ${linhasDe(pedido).map((juntos) => linha(banco, juntos))} ${totalDe(soma(banco, itens))}
        ${prazosDe(banco, pedido)}
        <button>Enviar resposta</button>
      </form>
      ${TOTAL_DO_QUE_FICA}`,
  );
}

/** What the client has accepted, and what not. */
export function paginaDaResposta(banco: BancoDaConta, { id, json }: Cotacao & { id: number }, aviso: string): Arquivo {
  const pedido = JSON.parse(json) as PedidoNaPagina;
  const [aceitas, recusadas] = [false, true].map((recusada) =>
    linhasDe(pedido).filter(([item]) => (item.itemPedidoTempHelperCodNeg === 'RE') === recusada),
  );
  const lista = (titulo: string, linhas: readonly Item[][]) =>
    linhas.length > 0 &&
    html`<h2>${titulo}</h2>
      ${linhas.map((juntos) => html`<div class="linha">${textosDa(banco, juntos)}</div>`)}`;
  return pagina(
    `Cotação nº ${id}`,
    html`<p class="aviso">${aviso}</p>
      <p>${quemCota(banco, pedido)}</p>
      ${lista('Você aceitou', aceitas) || ''} ${totalDe(soma(banco, aceitas.flat()))}
      ${aceitas.length ? prazosDe(banco, pedido, !recusadas.length) : ''} ${lista('Você não quis', recusadas) || ''}`,
  );
}

function quemCota(banco: BancoDaConta, pedido: PedidoNaPagina): TextoHtml {
  const empresa = nomeEm(banco, 'SELECT razaoSocial AS nome FROM empresa WHERE id = ?', pedido.empresaId);
  const vendedor = nomeEm(banco, 'SELECT nome FROM VENDEDOR WHERE id = ?', pedido.vendedorId);
  return html`De <b>${empresa}</b>, por ${vendedor}<br />
    Para <b>${pedido.clienteRazaoSocialStr}</b>`;
}

/** A kit is one. */
function linhasDe({ itemPedidoDTOs: itens }: PedidoNaPagina): Item[][] {
  return agrupaPor(itens, (item) => (item.kitId ? `${item.empresaId} kit ${item.kitId}` : chaveDoItem(item)));
}

function totalDe(total: number): TextoHtml {
  return html`<p class="total"><span>Total com impostos</span><b>${reais(total)}</b></p>`;
}

function soma(banco: BancoDaConta, itens: readonly Item[]): number {
  return itens.reduce((total, item) => total + valorDe(banco, item), 0);
}

function linha(banco: BancoDaConta, itens: readonly Item[]): TextoHtml {
  return html`<label class="linha">
    <input
      type="checkbox"
      name="recusado"
      value="${itens.map(chaveDoItem).join(' ')}"
      data-valor="${soma(banco, itens)}"
    />
    ${textosDa(banco, itens)}
  </label>`;
}

function textosDa(banco: BancoDaConta, itens: readonly Item[]): TextoHtml {
  const [{ kitId, empresaId }] = itens;
  const kit =
    kitId && nomeEm(banco, 'SELECT descricao AS nome FROM promocao WHERE id = ? AND empresaId = ?', kitId, empresaId);
  const textos = itens.map((item) => {
    const { quantidadeComprada: vendidas, quantidadeBonificada: gratis } = item;
    const nome = nomeEm(banco, 'SELECT nome FROM PRODUTO WHERE id = ?', item.produtoId);
    const unidades = porCaixa(banco, item);
    const emCaixas = (n: number) => (unidades > 1 ? `${n} ${n === 1 ? 'caixa' : 'caixas'} de ${unidades}` : `${n}`);
    const preco = vendidas ? [`${emCaixas(vendidas)} × ${reais(valorDe(banco, item) / vendidas)}`] : [];
    return html`${nome}<small>${[...preco, ...(gratis ? [`${emCaixas(gratis)} grátis`] : [])].join(' + ')}</small>`;
  });
  return html`<span>${kit ? html`<b>${kit}</b><br />` : ''}${textos}</span> <span>${reais(soma(banco, itens))}</span>`;
}

/** As the order adds it up, with the taxes that some accounts keep in columns of their own. */
function valorDe(banco: BancoDaConta, item: Item): number {
  const { utilizaRegraZonaFranca, calculaStIpiPesoProduto } = banco.conta.flags;
  const unidades = item.quantidadeComprada * porCaixa(banco, item);
  const ipi = calculaStIpiPesoProduto ? item.valorRepasse : 0;
  const despesas = utilizaRegraZonaFranca ? item.despAcessoriasItem : 0;
  return unidades * (item.valorLiquidoItem + item.valorSt + ipi) + despesas;
}

/** How many units are sold as one. */
function porCaixa({ conta }: BancoDaConta, { fatorConversao }: Item): number {
  return (conta.flags.usaRegraVolumeSankhya && fatorConversao) || 1;
}

/** The prices stand until the first of their price tables or promotions ends. */
function ultimoDia(banco: BancoDaConta, itens: readonly Item[]): string {
  const fins = itens.flatMap(({ empresaId, tabelaPrecoId, promocaoId }) =>
    banco.linhas<{ fim: string }>(
      `SELECT dataHoraFim AS fim FROM TABELA_PRECO WHERE id = ?1 AND empresaId = ?3
       UNION ALL SELECT dataHoraFim FROM promocao WHERE id = ?2 AND empresaId = ?3`,
      tabelaPrecoId,
      promocaoId ?? 0,
      empresaId,
    ),
  );
  return (
    fins
      .flatMap(({ fim }) => fim || [])
      .sort()
      .at(0) ?? ''
  );
}

/** What each instalment comes to holds for the whole quotation: the page hides it once an item is refused. */
function prazosDe(banco: BancoDaConta, pedido: PedidoNaPagina, comValores = true): TextoHtml {
  const { pedidosNEmpresas: locais = [], parcelas = [], pedidosTempMultiempresa: partes = [] } = pedido;
  const datadas = parcelas.filter(({ vencimentoParcela }) => vencimentoParcela);
  const digitaDias = banco.conta.emTipoIntegracao === 'PIRETH';
  const dias = datadas.length ? [] : parcelas.map((p) => (digitaDias ? p.parcela : p.dias));
  const comItens = partes.filter(({ empresaId }) => pedido.itemPedidoDTOs.some((item) => item.empresaId === empresaId));
  // Due dates take the place of the first company's term.
  const comPrazo = comItens.filter((parte) => !datadas.length || parte !== partes[0]);
  const prazos = locais.length
    ? locais.map(({ nomeLocal, prazoDescricaoStr }) => [nomeLocal, prazoDescricaoStr])
    : comPrazo.map((parte) => [
        (comItens.length > 1 && nomeEm(banco, 'SELECT fantasia AS nome FROM empresa WHERE id = ?', parte.empresaId)) ||
          'Prazo de pagamento',
        prazoDa(banco, parte, pedido.codigoPrazo),
      ]);
  const valor = (quanto: number) => (comValores ? html`<span class="parcela">, ${reais(quanto)}</span>` : '');
  const oQueTem = datadas.length && comValores ? conteudoDasParcelas(banco, pedido) : '';
  const quando = dias.length
    ? `${dias.join('/')} dias`
    : datadas.map((p, i) => html`${i ? '; ' : ''}${p.vencimentoParcela}${valor(p.valorParcela)}`);
  const ditos = [
    ['Forma de venda', pedido.avista && 'À vista'],
    ...prazos,
    ['Prazo ético', prazoEtico(banco, pedido, comItens)],
  ];
  return html`${ditos.map(([oQue, dito]) => (dito ? html`<p>${oQue}: ${dito}</p>` : ''))}
  ${parcelas.length ? html`<p>Parcelas${oQueTem && html`<span class="parcela"> ${oQueTem}</span>`}: ${quando}</p>` : ''}`;
}

/** Why they don't add up to the total above them. */
function conteudoDasParcelas({ conta }: BancoDaConta, { itemPedidoDTOs: itens }: PedidoNaPagina): string {
  const { usaParcelamentoPedidoIntuitivo: plano, valorBoletoParcelaPedido: taxa, utilizaRegraZonaFranca } = conta.flags;
  if (plano) return taxa ? `com taxa de boleto de ${reais(taxa)}` : '';
  const comDespesas = utilizaRegraZonaFranca && itens.some(({ despAcessoriasItem }) => despAcessoriasItem);
  const aParte = [itens.some(({ valorSt }) => valorSt) && 'ST', comDespesas && 'despesas acessórias'].filter(Boolean);
  return aParte.length ? `sem ${aParte.join(' e ')}` : '';
}

function prazoDa(banco: BancoDaConta, parte: Parte, doCabecalho?: number): string {
  const { codigoPrazo, prazoDescricaoStr } = parte;
  if (prazoDescricaoStr) return prazoDescricaoStr;
  if (codigoPrazo) return nomeEm(banco, 'SELECT descricao AS nome FROM prazo WHERE id = ?', codigoPrazo);
  if (banco.conta.emTipoIntegracao === 'WENDRO') {
    return nomeEm(banco, 'SELECT descricao AS nome FROM PRAZO_PAGAMENTO WHERE id = ?', doCabecalho);
  }
  return prazoDoCodigo(banco, parte, doCabecalho);
}

/** For prescription medicines, where "Dados" asks for it and a company part has another one. */
function prazoEtico(banco: BancoDaConta, pedido: PedidoNaPagina, partes: readonly Parte[]): string | undefined {
  const { codigoPrazo, codigoPrazoEtico: codigo } = pedido;
  const { emTipoIntegracao } = banco.conta;
  if (!codigo || !['PC_SISTEMAS', 'WENDRO'].includes(emTipoIntegracao)) return undefined;
  const nomes = partes.map((parte) =>
    emTipoIntegracao === 'WENDRO'
      ? nomeEm(banco, 'SELECT descricao AS nome FROM PRAZO_PAGAMENTO WHERE codigoPrazo = ?', codigo)
      : prazoDoCodigo(banco, parte, codigo),
  );
  return nomes.find((nome, i) => nome !== prazoDa(banco, partes[i], codigoPrazo));
}

function prazoDoCodigo(banco: BancoDaConta, { empresaId, tabelaPrecoId }: Parte, codigo?: number): string {
  return nomeEm(
    banco,
    `SELECT descricao AS nome FROM prazo WHERE codigoPrazo = ?
      ORDER BY empresaId = ? AND tabelaPrecoId = ? DESC, id`,
    codigo,
    empresaId,
    tabelaPrecoId,
  );
}

function nomeEm(banco: BancoDaConta, sql: string, ...ids: (number | undefined)[]): string {
  return banco.linha<{ nome: string }>(sql, ...ids.map((id) => id ?? 0))?.nome ?? '';
}

function dia(data: string): string {
  return data.slice(0, 10).split('-').reverse().join('/');
}
