/*
 * Takes receipts for open bills and answers with boletos and invoices. A receipt finds its bill by
 * number, instalment and customer, lowers or deletes it and is then stored; umaVez wraps this so
 * that a repeated sending doesn't pay twice. Boletos and receipts read bills through the same
 * TITULO query, which adds the customer's data and sums interest and fine as encargos. The boleto
 * and invoice queries are limited to the sellers of the request.
 */
import { numerosDoBoleto } from '../servidor/boleto.ts';
import { exige } from '../servidor/exige.ts';
import { Recusa } from '../../http/resposta.ts';
import type { ChamadaDaConta, RotasDaConta } from '../servidor/sessao.ts';
import { umaVez } from '../servidor/uma-vez.ts';

interface Recebimento {
  numeroTitulo: string | number;
  tituloParcela: string;
  clienteId: number;
  valorPago: number;
}

interface Titulo {
  id: number;
  numeroTitulo: string;
  parcela: string;
  codigoBanco: string;
  saldo: number;
  /** Interest and fine. */
  encargos: number;
  dataVencimento: string;
  pagador: string;
  cpfCnpj: string;
}

const TITULO = `
  SELECT t.id, t.numeroTitulo, t.parcela, t.codigoBanco, t.saldo, t.dataVencimento,
         c.razaoSocial AS pagador, c.cpfCnpj, COALESCE(t.jurosDescontos, 0) + COALESCE(t.valorMulta, 0) AS encargos
    FROM TITULO t JOIN CLIENTE c ON c.id = t.clienteId`;
/** The device keeps bill numbers as numbers, without leading zeros. */
const DO_NUMERO = `ltrim(t.numeroTitulo, '0') = ltrim(?, '0') AND t.tituloParcela = ? AND t.clienteId = ?`;

export const TITULOS: RotasDaConta = {
  'POST api/titulo/recebimento': umaVez(recebe),
  'GET api/boleto': boletos,
  'GET api/nota': nota,
};

function recebe({ banco, corpo }: ChamadaDaConta) {
  const recebimento = exige<Recebimento>(corpo, 'numeroTitulo', 'tituloParcela', 'clienteId', 'valorPago');
  const { numeroTitulo, tituloParcela, clienteId, valorPago } = recebimento;
  const titulo = banco.linha<Titulo>(`${TITULO} WHERE ${DO_NUMERO}`, String(numeroTitulo), tituloParcela, clienteId);
  if (!titulo) throw new Recusa(422, 'O título não está mais em aberto.');
  // Elsewhere the charges don't count, and a receipt can't be higher than the balance.
  const encargos = banco.conta.emTipoIntegracao === 'PC_SISTEMAS' ? titulo.encargos : 0;
  // What is still owed after this payment, charges included. Rounding comes before the comparison
  // with 0, so that a tiny float remainder neither keeps a paid bill open nor refuses an exact
  // payment.
  const aberto = emCentavos(titulo.saldo + encargos - valorPago);
  if (valorPago <= 0 || aberto < 0) throw new Recusa(422, 'O valor recebido não cabe no saldo do título.');
  // The payment goes to the balance first and stops at 0; what is over goes to the charges.
  const saldo = Math.max(emCentavos(titulo.saldo - valorPago), 0);
  const sql = 'UPDATE TITULO SET saldo = ?, jurosDescontos = jurosDescontos - ? WHERE id = ?';
  // Takes off the part of the charges that was paid. With a balance of 100, charges of 7.50 and
  // 103 paid, aberto is 4.50 and saldo 0, so jurosDescontos falls by 7.50 - 4.50 = 3. A payment of
  // 50 leaves the charges as they are.
  if (aberto) banco.executa(sql, saldo, emCentavos(encargos - (aberto - saldo)), titulo.id);
  else banco.executa('DELETE FROM TITULO WHERE id = ?', titulo.id);
  return { id: banco.guarda('recebimento', recebimento) };
}

function emCentavos(valor: number): number {
  return Math.round(valor * 100) / 100;
}

/** Of an order, of a bill, or of a row of BOLETO_TITULO. */
function boletos(chamada: ChamadaDaConta) {
  const achados = titulosDe(chamada);
  if (!achados.length) throw new Recusa(404, 'Não há boleto em aberto.');
  const emitente = chamada.banco.linha<{ razaoSocial: string }>('SELECT razaoSocial FROM empresa ORDER BY id');
  // The charges are taken out of the answer: the boleto is for the bare balance.
  return achados.map(({ id, saldo, encargos: _, codigoBanco, ...titulo }) => {
    // Eleven digits from the bill's id, so 42 becomes 00000000042 and a bill gets the same number
    // each time.
    const nossoNumero = String(id).padStart(11, '0');
    // A bill without a bank gets its numbers as for '001', while the answer keeps codigoBanco as
    // stored.
    const numeros = numerosDoBoleto(codigoBanco || '001', nossoNumero, saldo, titulo.dataVencimento);
    return { ...titulo, beneficiario: emitente?.razaoSocial, valorTitulo: saldo, codigoBanco, nossoNumero, ...numeros };
  });
}

/**
 * The first parameter present decides: the order, then the BOLETO_TITULO row, then the bill's own
 * number. The sellers travel as one JSON text, so the SQL stays the same however many there are.
 */
function titulosDe({ banco, query, vendedores }: ChamadaDaConta): Titulo[] {
  const { pedidoId, boletoTituloId, numeroTitulo = '', tituloParcela = '', clienteId } = query;
  const doLogin = 'EXISTS (SELECT 1 FROM json_each(?) v WHERE v.value = t.vendedorId)';
  const meus = JSON.stringify(vendedores);
  if (pedidoId) {
    const doPedido = 'EXISTS (SELECT 1 FROM BOLETOS b WHERE b.pedidoId = ? AND b.numeroDocumento = t.parcela)';
    return banco.linhas(`${TITULO} WHERE ${doLogin} AND ${doPedido}`, meus, Number(pedidoId));
  }
  if (boletoTituloId) {
    const doDocumento = 't.parcela = (SELECT numeroDocumento FROM BOLETO_TITULO WHERE id = ?)';
    return banco.linhas(`${TITULO} WHERE ${doLogin} AND ${doDocumento}`, meus, Number(boletoTituloId));
  }
  return banco.linhas(
    `${TITULO} WHERE ${doLogin} AND ${DO_NUMERO}`,
    meus,
    numeroTitulo,
    tituloParcela,
    Number(clienteId),
  );
}

/**
 * Finds the invoice by order if pedidoId is given, otherwise by its number. The items take the
 * invoiced quantity and fall back to the ordered one where none is recorded: 10 ordered and 6
 * invoiced at 2.50 make 15.00, and an item invoiced at 0 drops out.
 */
function nota({ banco, query, vendedores }: ChamadaDaConta) {
  const { pedidoId, numeroNota } = query;
  const achada = banco.linha<{ pedidoId: number }>(
    `SELECT n.numeroNfe AS numeroNota, n.chnfe, n.dataEmissao, e.razaoSocial AS emitente,
            c.razaoSocial AS destinatario, c.cpfCnpj, n.valor AS valorTotal, n.pedidoId
       FROM NFE n JOIN pedido p ON p.id = n.pedidoId JOIN CLIENTE c ON c.id = n.clienteId
       LEFT JOIN empresa e ON e.id = p.empresaId
      WHERE ${pedidoId ? 'n.pedidoId' : 'n.numeroNfe'} = ? AND p.vendedorId IN (SELECT value FROM json_each(?))`,
    pedidoId ? Number(pedidoId) : (numeroNota ?? ''),
    JSON.stringify(vendedores),
  );
  // An invoice of another login's seller gets this same answer.
  if (!achada) throw new Recusa(404, 'A nota ainda não foi emitida.');
  // The paper has what was delivered.
  const itens = banco.linhas(
    `SELECT *, round(quantidade * valor, 2) AS valorTotal
       FROM (SELECT it.produtoId, it.produtoNome AS nome, it.valorLiquidoItem AS valor,
                    coalesce((SELECT quantidadeFaturada FROM retorno_status_item_pedido
                               WHERE pedidoId = it.pedidoId AND produtoId = it.produtoId), it.quantidade) AS quantidade
               FROM item_pedido it WHERE it.pedidoId = ? ORDER BY it.id)
      WHERE quantidade > 0`,
    achada.pedidoId,
  );
  return { ...achada, itens };
}
