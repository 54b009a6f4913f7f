/*
 * Tests the basket as its tab holds it, with a test database, a test server and a device whose
 * messages, presses and files can be read. Rows are written straight into the tables, so a test
 * has to call carrega before the basket's signals show them. abre sets up three baskets without
 * product rows; comProdutos builds on it and leaves two open ones with products, suppliers and a
 * client. A unit counts valorLiquidoItem 9 plus valorSt 1, so 4 units make 40 and 15 make 150.
 */
import { TestBed } from '@angular/core/testing';
import { abreAbaDoPedido } from '../../../../../testes/abre-aba-do-pedido';
import { insere } from '../../../../../testes/abre-banco-de-teste';
import { ServidorDePedidos } from '../../../../../testes/servidor-de-pedidos';
import { SubpedidosRepository } from '../../../repositories/subpedidos.repository';
import { ItensPage } from './paginas';

/** Baskets of three suppliers under two policies, of which only the first has a term of 60 days. One was sent. */
async function abre(emTipoIntegracao?: string) {
  const servidor = new ServidorDePedidos();
  // Has to come before anything is injected, since the testing module can't be configured after
  // that.
  TestBed.configureTestingModule({ providers: [servidor.provedores] });
  const { aba, banco, celular, pedidoUtil } = await abreAbaDoPedido(ItensPage, {
    emTipoIntegracao,
    flags: { usaOl: true, valStatusCliente: true },
    toques: ['Excluir'],
  });
  // The rows below name pedidoTempId 1, so they rely on this being the first order in the
  // database.
  await pedidoUtil.salvarPedidoTemp({ clienteId: 7, empresaId: 1 }, [{ empresaId: 1 }]);
  await insere('COND_OL', { id: 1, descricao: 'OL Norte', valorMinimoPedido: 150, valorMinimoParcela: 60 }, { id: 2 });
  const prazo = { empresaId: 1, tabelaPrecoId: 1, quantidadeParcela: 1 };
  // Code 28 exists in price tables 1 and 2 with different texts, 60 in table 1 alone, and 7
  // belongs to another company. The tests tell by this whose term a basket was given.
  await insere(
    'PRAZO_OL',
    { ...prazo, codigoPrazo: 28, descricao: '28 dias' },
    { ...prazo, codigoPrazo: 60, descricao: '30/60 dias', quantidadeParcela: 2 },
    { ...prazo, codigoPrazo: 28, descricao: '28 dias fora o mês', tabelaPrecoId: 2 },
    { ...prazo, codigoPrazo: 7, descricao: '7 dias da filial', empresaId: 2 },
  );
  const cesta = { pedidoTempId: 1, statusPedido: 2, codigoPrazo: 0, tabelaPrecoId: 1 };
  // Baskets 10 and 11 are open and have no term yet, as 0 counts as none. Basket 12 is sent and
  // has to keep its 7.
  await insere(
    'pedido_temp_ol',
    { ...cesta, id: 10, fabricanteNome: 'Alfa' },
    { ...cesta, id: 11, fabricanteNome: 'Beta', tabelaPrecoId: 2 },
    { ...cesta, id: 12, fabricanteNome: 'Gama', statusPedido: 1, codigoPrazo: 7 },
  );
  const linha = { pedidoTempId: 1, produtoId: 5, quantidadeComprada: 4, valorLiquidoItem: 9, valorSt: 1 };
  await insere(
    'item_pedido_temp_ol',
    { ...linha, pedidoTempOlId: 11, tabelaPrecoId: 2 },
    { ...linha, pedidoTempOlId: 12, tabelaPrecoId: 1 },
    { ...linha, pedidoTempOlId: 10, tabelaPrecoId: 1 },
  );
  // Loads the basket, because usaOl is on. The rows above came in after the tab was opened.
  await aba.ionViewWillEnter();
  const prazos = () => banco.findGeneric('SELECT codigoPrazo, descricaoPrazo FROM pedido_temp_ol ORDER BY id');
  const enviadas = () => [...servidor.guardados.values()].map(({ corpo }) => corpo.valorTotal);
  return { aba, banco, cesta: aba.cesta, celular, pedidoUtil, prazos, enviadas };
}

/** The products behind the lines, so that they count for their suppliers. */
async function comProdutos(emTipoIntegracao = 'PC_SISTEMAS') {
  const aberta = await abre(emTipoIntegracao);
  const { banco, cesta } = aberta;
  await insere('fabricante', { id: 40, nome: 'Alfa' }, { id: 12, nome: 'Beta/Gama' });
  await insere('PRODUTO', { id: 5, nome: 'Soro', fabricanteId: 40 }, { id: 6, nome: 'Gaze', fabricanteId: 12 });
  // Without basket 12 nothing is sent any more: two open baskets are left, with one product each.
  await banco.executeSql('DELETE FROM item_pedido_temp_ol WHERE pedidoTempOlId = 12');
  await banco.executeSql('DELETE FROM pedido_temp_ol WHERE id = 12');
  await banco.executeSql('UPDATE item_pedido_temp_ol SET produtoId = 6 WHERE pedidoTempOlId = 11');
  // Basket 10 goes to supplier 40 and basket 11 to supplier 12, whose number has nothing to do
  // with the basket 12 deleted above.
  await banco.executeSql('UPDATE pedido_temp_ol SET fabricanteId = CASE id WHEN 10 THEN 40 ELSE 12 END');
  await insere('CLIENTE', { id: 7, razaoSocial: 'Farmácia São João' });
  await cesta.carrega();
  // Looks the supplier up at each call. A result kept across a choice or a reload would be the old
  // object.
  const de = (fabricante: number) => cesta.totaisOl().find(({ fabricanteId }) => fabricanteId === fabricante)!;
  return { ...aberta, de };
}

describe('CestaOl', () => {
  it('keeps a term for each supplier, who is offered those of the company', async () => {
    const { banco, cesta, de } = await comProdutos();
    await banco.executeSql('UPDATE item_pedido_temp_ol SET quantidadeComprada = 15');
    await cesta.carrega();
    expect(de(40).prazos.map(({ descricao }) => descricao)).toEqual(['28 dias', '30/60 dias']);
    await cesta.setPrazoPedidoOl(de(40), de(40).prazos[0]);
    // The second choice replaces the first: one row stays for supplier 40, and supplier 12 still
    // has no term.
    await cesta.setPrazoPedidoOl(de(40), de(40).prazos[1]);
    expect([de(40).descricaoPrazo, de(12).descricaoPrazo]).toEqual(['30/60 dias', undefined]);
    expect(await banco.findGeneric('SELECT fabricanteId, codigoPrazo FROM PRAZOS_OL_TEMP')).toEqual([
      { fabricanteId: 40, codigoPrazo: '60' },
    ]);
  });

  it('offers a supplier only terms whose instalments his policy takes, and lets no basket leave without any', async () => {
    const { banco, celular, cesta, de } = await comProdutos();
    const comQuantidade = async (quantidade: number) => {
      await banco.executeSql(`UPDATE item_pedido_temp_ol SET quantidadeComprada = ${quantidade} WHERE produtoId = 5`);
      await cesta.carrega();
      return de(40).prazos.map(({ codigoPrazo }) => codigoPrazo);
    };
    await banco.executeSql('UPDATE COND_OL SET valorMinimoParcela = 90 WHERE id = 1');
    // 18 units are 180, two instalments of 90, which just reaches the minimum. 17 units are 170,
    // or 85 each, so the term of two instalments drops out.
    expect([await comQuantidade(18), await comQuantidade(17)]).toEqual([[28, 60], [28]]);
    // What is left for Alfa needs 2 × 90, the 180,00 that the message names.
    await banco.executeSql('DELETE FROM PRAZO_OL WHERE codigoPrazo = 28');
    expect(await comQuantidade(17)).toEqual([]);
    cesta.setExportPedidoOL(de(40));
    await cesta.getPedidoOlPdf();
    expect(celular.avisos).toEqual([expect.stringMatching(/OL Norte<.*180,00/)]);
  });

  it('writes the marked suppliers to a file once they reach their minimums, each at its own term', async () => {
    const { banco, celular, cesta, de, prazos } = await comProdutos();
    // Nothing is marked yet, hence the first message. The second comes with Alfa marked, whose 40
    // is short of 150.
    await cesta.getPedidoOlCsv();
    cesta.setExportPedidoOL(de(40));
    await cesta.getPedidoOlCsv();
    expect(celular.avisos).toEqual([
      expect.stringContaining('Marque os fornecedores'),
      expect.stringMatching(/<b>Alfa<\/b> exige um valor mínimo/),
    ]);
    await banco.executeSql('UPDATE item_pedido_temp_ol SET quantidadeComprada = 15 WHERE produtoId = 5');
    // This clears Alfa's mark, so the PDF below holds just Beta/Gama, marked after it.
    await cesta.carrega();
    await cesta.setPrazoPedidoOl(de(40), de(40).prazos[1]);
    await cesta.setPrazoPedidoOl(de(12), de(12).prazos[0]);
    cesta.setExportPedidoOL(de(12));
    const falta = () => TestBed.inject(SubpedidosRepository).faltaEnviar(1);
    celular.toques = ['WhatsApp'];
    // The file is still made and kept in guardados, but it doesn't count as having left.
    celular.desiste = true;
    await cesta.getPedidoOlPdf();
    // The mark of supplier 12 has outlived the PDF, so this one puts both suppliers into the CSV.
    cesta.setExportPedidoOL(de(40));
    await cesta.getPedidoOlCsv();
    // The seller has sent neither of them on.
    expect(await falta()).toEqual([{ tipoEnvio: 'CESTA_OL', pedidoTempId: 1 }]);
    celular.desiste = false;
    await cesta.getPedidoOlCsv();
    // These two come from the attempts that were given up; the third file isn't looked at.
    const [pdf, csv] = celular.guardados;
    // Both have left in a file: the order may go from the device, until a basket changes.
    expect(await falta()).toEqual([]);
    // One line without the mark is enough to hold the order back.
    await banco.executeSql('UPDATE item_pedido_temp_ol SET exportado = NULL WHERE produtoId = 5');
    expect(await falta()).toEqual([{ tipoEnvio: 'CESTA_OL', pedidoTempId: 1 }]);
    // The slash in the supplier's name has become a hyphen.
    expect(pdf.name).toBe('pedido-cesta-ol-Beta-Gama-Farmácia São João.pdf');
    const texto = await csv.text();
    expect(texto).toContain('Soro');
    // 15 × 10 for Alfa and 4 × 10 for Beta.
    expect(texto).toContain('Total do pedido;190');
    // The names beside the terms come from the basket rows, so it is "Beta" here and not the
    // supplier's "Beta/Gama".
    expect(texto).toMatch(/Prazo;.*Alfa: 30\/60 dias, Beta: 28 dias fora o mês/);
    expect(await prazos()).toMatchObject([
      { codigoPrazo: 60, descricaoPrazo: '30/60 dias' },
      { codigoPrazo: 28, descricaoPrazo: '28 dias fora o mês' },
    ]);
  });

  it('a basket that loses a product after its file was written has to leave again', async () => {
    const { banco, celular, cesta } = await comProdutos();
    // Both products now lie in basket 10. Basket 11 is empty and goes with the next load.
    await banco.executeSql('UPDATE item_pedido_temp_ol SET pedidoTempOlId = 10, exportado = 1');
    await cesta.carrega();
    const falta = () => TestBed.inject(SubpedidosRepository).faltaEnviar(1);
    expect(await falta()).toEqual([]);
    await cesta.deleteProductOl(cesta.produtosOlInseridosPedido().find(({ produtoId }) => produtoId === 6)!);
    expect(celular.avisos.at(-1)).toContain('avise quem o recebeu');
    // Product 5 was marked as exported as well, so the deletion has to take that mark back from
    // what remains.
    expect(await falta()).toEqual([{ tipoEnvio: 'CESTA_OL', pedidoTempId: 1 }]);
  });

  it('writes the basket of the only supplier without a mark', async () => {
    const { banco, celular, cesta, de } = await comProdutos();
    // This was the one product of supplier 12. His basket goes with it, and Alfa is left alone.
    await cesta.deleteProductOl(cesta.produtosOlInseridosPedido().find(({ produtoId }) => produtoId === 6)!);
    await banco.executeSql('UPDATE item_pedido_temp_ol SET quantidadeComprada = 15');
    await cesta.carrega();
    await cesta.setPrazoPedidoOl(de(40), de(40).prazos[0]);
    await cesta.getPedidoOlCsv();
    expect(await celular.guardados[0].text()).toContain('Total do pedido;150');
  });

  it('offers the terms that the value of the basket reaches, or says from which value on there are any', async () => {
    const { banco, cesta } = await abre();
    expect(cesta.prazosOl().map(({ codigoPrazo }) => codigoPrazo)).toEqual([60]);
    // One unit brings each line down to 10. The 120 expected below is two instalments of 60.
    await banco.executeSql('UPDATE item_pedido_temp_ol SET quantidadeComprada = 1');
    await cesta.carrega();
    expect(cesta.prazosOl()).toEqual([]);
    expect(cesta.prazosForaDeAlcance()).toEqual({ politica: 'OL Norte', valorMinimo: 120 });
  });

  it('sends what its suppliers take, after one question', async () => {
    const { banco, celular, cesta, enviadas } = await comProdutos('SANKHYA');
    // Empties the messages first, so that each attempt answers for itself.
    const tenta = async () => {
      celular.avisos.length = 0;
      await cesta.touchEnviarPedidoOlEmail();
      return celular.avisos.join();
    };
    expect(await tenta()).toMatch(/<b>Alfa<\/b> exige um valor mínimo/);
    // Alfa now has 150 and reaches his minimum, so the next refusal is about the term.
    await banco.executeSql('UPDATE item_pedido_temp_ol SET quantidadeComprada = 15 WHERE produtoId = 5');
    await cesta.carrega();
    expect(await tenta()).toContain('Escolha um prazo para <b>Alfa</b>!');
    // The seller doesn't wait until the term is written.
    const escolha = cesta.touchAtualizarPrazo(28);
    // The refresh at the start of sending queues behind the choice, so the question already shows
    // 28 days. "Enviar" isn't among the presses yet, and nothing leaves.
    expect(await tenta()).toMatch(/R\$\s190,00[^]*28 dias/);
    await escolha;
    expect(enviadas()).toEqual([]);
    expect(cesta.prazoOlSelecionado()).toBe(28);
    // One open supplier without a term is enough for the common choice to show as empty.
    await banco.executeSql('UPDATE pedido_temp_ol SET codigoPrazo = NULL, descricaoPrazo = NULL WHERE id = 11');
    await cesta.carrega();
    expect(cesta.prazoOlSelecionado()).toBeUndefined();
    await cesta.touchAtualizarPrazo(28);
    celular.toques = ['Enviar'];
    expect(await tenta()).toContain('Pedido OL enviado!');
    // One body for each basket, 15 × 10 and 4 × 10.
    expect(enviadas()).toEqual([150, 40]);
  });

  it('lets each supplier choose when they have no term in common', async () => {
    const { banco, celular, cesta, de, enviadas } = await comProdutos('SANKHYA');
    // Table 1 has 28 and 60, table 2 now 45 alone: no code serves both.
    await banco.executeSql("UPDATE PRAZO_OL SET codigoPrazo = 45, descricao = '45 dias' WHERE tabelaPrecoId = 2");
    await banco.executeSql('UPDATE item_pedido_temp_ol SET quantidadeComprada = 15');
    await cesta.carrega();
    celular.toques = ['Enviar'];
    await cesta.setPrazoPedidoOl(de(40), de(40).prazos[0]);
    await cesta.touchEnviarPedidoOlEmail();
    expect([cesta.prazoPorFornecedor(), celular.avisos.splice(0)]).toEqual([
      true,
      ['Escolha um prazo para <b>Beta/Gama</b>!'],
    ]);
    await cesta.setPrazoPedidoOl(de(12), de(12).prazos[0]);
    await cesta.touchEnviarPedidoOlEmail();
    expect(celular.avisos[0]).toMatch(/Beta\/Gama · <b>45 dias<\/b>[^]*Alfa · <b>28 dias<\/b>/);
    expect(enviadas()).toEqual([150, 150]);
  });

  it('keeps the basket of a client who was blocked meanwhile', async () => {
    const { banco, celular, cesta, enviadas } = await comProdutos('SANKHYA');
    // The baskets also lack value and terms, yet the block is the one thing told, because it is
    // checked first.
    await banco.executeSql('UPDATE CLIENTE SET statusAtivo = 1');
    celular.toques = ['Enviar'];
    await cesta.touchEnviarPedidoOlEmail();
    expect([celular.avisos, enviadas()]).toEqual([['Cliente está bloqueado para fazer pedido!'], []]);
  });

  it('gives each open basket the term of its own policy, and tells where there is none', async () => {
    const { cesta, celular, prazos } = await abre();
    // The same code takes its text from the price table of each basket; the sent one stays at 7.
    await cesta.touchAtualizarPrazo(28);
    expect(await prazos()).toMatchObject([
      { codigoPrazo: 28, descricaoPrazo: '28 dias' },
      { codigoPrazo: 28, descricaoPrazo: '28 dias fora o mês' },
      { codigoPrazo: 7 },
    ]);
    // Table 2 has no 60, so Beta keeps 28 and is named in the message.
    await cesta.touchAtualizarPrazo(60);
    expect(await prazos()).toMatchObject([{ codigoPrazo: 60 }, { codigoPrazo: 28 }, { codigoPrazo: 7 }]);
    expect(celular.avisos).toEqual([expect.stringContaining('<b>Beta</b>')]);
  });

  it('takes products beside a sent order as long as one of the baskets is still here', async () => {
    const { aba, banco, cesta, pedidoUtil } = await abre();
    pedidoUtil.pedidoTemp.update((pedido) => pedido && { ...pedido, statusPedido: 1 });
    // Each function switches the segment before it reads, so the same pair can be asked again
    // after the baskets change.
    const recebe = (['venda', 'cestaOl'] as const).map((segmento) => () => {
      aba.touchSegmentChanged(segmento);
      return aba.recebeProdutos();
    });
    expect(recebe.map((le) => le())).toEqual([false, true]);
    await banco.executeSql('UPDATE pedido_temp_ol SET statusPedido = 1');
    await cesta.carrega();
    expect(recebe.map((le) => le())).toEqual([false, false]);
  });

  it('deletes a product from every basket that was not sent', async () => {
    const { cesta } = await abre();
    // All three lines are product 5. Baskets 10 and 11 lose it and vanish as empty, so the sent
    // basket 12 is the one left.
    await cesta.deleteProductOl(cesta.produtosOlInseridosPedido()[0]);
    expect(cesta.produtosOlInseridosPedido().map(({ pedidoTempOlId }) => pedidoTempOlId)).toEqual([12]);
    expect(cesta.pedidosOlEnviados()).toBe(true);
  });
});
