/*
 * Derives invoices, open bills and client credit from the orders that were billed. An order gets
 * its value from the delivered quantities, and its payment terms then decide which instalments are
 * still open. One list of open bills feeds the bill tables and the sum that each client owes,
 * which keeps them in agreement. Credit is worked out last because the limit depends on that sum.
 */
import type { Cliente } from './clientes.ts';
import { chaveNfe, cnpj } from './documentos.ts';
import type { Gerador, LinhaDe } from './gerador.ts';
import type { Pedido } from './pedidos.ts';
import { foiFaturado } from './retornos.ts';
import { centavos } from './sorteio.ts';

/**
 * Partial makes the columns optional; the fields named here are certain to be there. The order
 * travels along so that BOLETOS can take its id from it.
 */
export type Titulo = Partial<LinhaDe<'TITULO'>> & {
  pedido: Pedido;
  clienteId: number;
  saldo: number;
  diasVencido: number;
};

/** Invoices, the bills still open, and what they leave of each client's credit. */
export function geraFinanceiro(gerador: Gerador, clientes: readonly Cliente[], pedidos: readonly Pedido[]): void {
  // An order whose items were all cut is worth 0 and gets neither invoice nor bill.
  const notas = pedidos
    .filter(foiFaturado)
    .map((pedido) => ({ pedido, valor: valorDaNota(pedido) }))
    .filter(({ valor }) => valor > 0);
  const titulos = notas.flatMap(({ pedido, valor }) => titulosAbertos(gerador, pedido, valor));

  // Invoices stop at 180 days, but the bills above come from all of notas, so an old debt stays
  // even when its invoice is left out.
  const nfes = notas
    .filter(({ pedido }) => pedido.diasAtras <= 180)
    .map(({ pedido, valor }) => ({
      clienteId: pedido.cliente.id,
      pedidoId: pedido.id,
      numeroNfe: String(pedido.id),
      chnfe: chaveDe(gerador, pedido),
      dataEmissao: gerador.dia(-pedido.diasAtras),
      valor,
    }));
  gerador.insere('NFE', nfes);
  gerador.insere('CLIENTE_NFE', nfes);
  gerador.insere('TITULO', titulos);
  // numeroDocumento is the bill's parcela in both tables, such as 1234/2 for the second instalment
  // of order 1234, so their rows can be matched.
  gerador.insere(
    'BOLETO_TITULO',
    titulos.map(({ parcela }) => ({ numeroDocumento: parcela })),
  );
  gerador.insere(
    'BOLETOS',
    titulos.map(({ pedido, clienteId, parcela }) => ({ pedidoId: pedido.id, clienteId, numeroDocumento: parcela })),
  );

  // What each client owes; a client without open bills is missing here and counts as 0 below.
  const aberto = new Map<number, number>();
  for (const { clienteId, saldo } of titulos) aberto.set(clienteId, (aberto.get(clienteId) ?? 0) + saldo);
  const creditos = clientes.map((cliente) => creditoDe(gerador, cliente, aberto.get(cliente.id) ?? 0));
  gerador.insere('cliente_financeiro', creditos);
}

/** Of what was delivered, with ST. */
function valorDaNota({ itens }: Pedido): number {
  // Ten ordered and two cut, at 5.00 plus 0.50 of ST, give 5.50 * 8 = 44.00.
  return centavos(itens.reduce((soma, i) => soma + (i.precoLiquido + i.st) * (i.quantidade - i.cortada), 0));
}

/** The instalments that are still to fall due, and the one that the client forgot. */
function titulosAbertos(gerador: Gerador, pedido: Pedido, valor: number): Titulo[] {
  const { cliente, diasAtras, prazo } = pedido;
  const parcela = centavos(valor / prazo.dias.length);
  // Days are counted from today: the 28-day instalment of an order made 30 days ago stands at -2
  // and stays only if the client's atraso is exactly 2. Other past instalments count as paid. The
  // number is given before the filter, so it remains the position in the full terms.
  return prazo.dias
    .map((dias, i) => ({ vencimento: dias - diasAtras, numero: i + 1 }))
    .filter(({ vencimento }) => vencimento >= 0 || (cliente.atraso > 0 && vencimento === -cliente.atraso))
    .map(({ vencimento, numero }) => {
      const ultima = numero === prazo.dias.length;
      // The last instalment takes the rounding difference: 100.00 in three gives 33.33, 33.33 and
      // 33.34, so the parts add up to the invoice.
      const valorTitulo = ultima ? centavos(valor - parcela * (prazo.dias.length - 1)) : parcela;
      // Interest and fine apply only after the due date: 100.00 that is 10 days late bears 0.33 of
      // interest and a fine of 2.00. The balance is the whole bill, as part payments do not occur.
      return {
        pedido,
        clienteId: cliente.id,
        vendedorId: cliente.vendedor.vendedorId,
        numeroTitulo: String(pedido.id).padStart(9, '0'),
        parcela: `${pedido.id}/${numero}`,
        tituloParcela: String(numero),
        tipoTitulo: 'DUPLICATA',
        codigoBanco: '001',
        valorTitulo,
        saldo: valorTitulo,
        jurosDescontos: vencimento < 0 ? centavos(valorTitulo * 0.00033 * -vencimento) : 0,
        valorMulta: vencimento < 0 ? centavos(valorTitulo * 0.02) : 0,
        dataVencimento: gerador.dia(vencimento),
        diasVencido: Math.max(-vencimento, 0),
      };
    });
}

function creditoDe(gerador: Gerador, cliente: Cliente, aberto: number): Partial<LinhaDe<'cliente_financeiro'>> {
  const limites = { 'sem limite': 0, 'limite estourado': 500 } as Record<string, number | undefined>;
  // The ?? lets the 0 of 'sem limite' stand. In the other situations the limit is rounded up to a
  // multiple of 500: 1000 owed gives 4600, so 5000, of which 3400 is available. With 'limite
  // estourado' the 500 less the 600 set aside is below zero even without debts.
  const limiteCredito = limites[cliente.situacao] ?? Math.ceil((aberto * 1.6 + 3000) / 500) * 500;
  // The day comes as yyyy-mm-dd and is stored as dd/mm/yyyy; after more than 365 days without
  // buying it is left empty instead.
  const [ano, mes, dia] = gerador.dia(-cliente.diasSemComprar).split('-');
  return {
    clienteId: cliente.id,
    limiteCredito,
    // Orders that are not billed yet take their part too.
    limiteDisponivel: limiteCredito ? centavos(limiteCredito - aberto - 600) : 0,
    prazoMedio: 30,
    dataUltimaVenda: cliente.diasSemComprar > 365 ? '' : `${dia}/${mes}/${ano}`,
    descricaoInformacaoCredito: cliente.atraso ? 'COBRANÇA EM ANDAMENTO' : 'CLIENTE PONTUAL',
    saldoVerbaCliente: cliente.id % 4 ? 0 : 150,
  };
}

function chaveDe(gerador: Gerador, { id, empresaId, diasAtras }: Pedido): string {
  const [ano, mes] = gerador.dia(-diasAtras).split('-');
  // Only the digits of the formatted CNPJ may enter the key.
  const emitente = cnpj(31_415_926, empresaId).replace(/\D/g, '');
  // The parts have fixed widths and make 43 digits. padStart does not shorten, so id * 7 has to
  // fit in eight digits.
  return chaveNfe(
    `41${ano.slice(2)}${mes}${emitente}55001${String(id).padStart(9, '0')}1${String(id * 7).padStart(8, '0')}`,
  );
}
