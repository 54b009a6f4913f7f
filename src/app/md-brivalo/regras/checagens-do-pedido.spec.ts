/*
 * Runs orders through the finishing checks and asserts which one objects first, or that none does.
 * Every test copies the same passing order with some fields changed and hands it to
 * `primeiraRecusa`, which stops at the first check that returns a text; a case therefore also
 * shows that the checks ahead of it stay silent. The super offer tests first go through
 * `checagensPara`, which may swap the full record for a shorter one. The copies are shallow, so a
 * changed list or object replaces the whole of the old one.
 */
import { integracaoDe } from '../integracoes/integracoes';
import { FLAGS_PADRAO } from '../../public/conta/flags-da-conta';
import { primeiraRecusa } from './checagens';
import { CHECAGENS_DO_PEDIDO, checagensPara, type PedidoAFinalizar, saidaDoMinimo } from './checagens-do-pedido';

/**
 * No check objects to this part: it has lines, and a term is chosen where terms are offered. Its 3
 * instalments split the order's 300 into 100 each, the figure that the `parcelaDoPrazo` cases are
 * built around.
 */
const PARTE = {
  empresaDescricaoStr: 'Matriz',
  tabelaPrecoNomeStr: 'Tabela A',
  quantidadeItens: 3,
  verbaConsumida: -5,
  prazos: [{}],
  menorPedido: 0,
  saidaSemPrazo: '',
  prazoSelecionado: { descricao: '28 DIAS', quantidadeParcela: 3, valorMinimoParcela: 0, valorMinimoPrazo: 0 },
};
/**
 * Without lines a part is passed over by `partesComItens` as long as another one has some, so
 * neither its price table nor its term may turn up in a refusal.
 */
const VAZIA = { ...PARTE, empresaDescricaoStr: 'Vazia', tabelaPrecoNomeStr: 'Tabela V', quantidadeItens: 0 };
/**
 * `prazoPerdido` needs lines, `tabelaComPrazo` and `saidaSemPrazo` together. The empty `prazos`
 * keeps `prazo`, which runs earlier, from objecting: it asks for a choice only where terms are
 * offered.
 */
const SEM_PRAZO = {
  ...{ ...PARTE, empresaDescricaoStr: 'Filial', prazos: [], prazoSelecionado: undefined },
  tabelaComPrazo: 'Atacado',
  saidaSemPrazo: 'Escolha Atacado',
};
/**
 * Passes the full record, as the first case below proves, so a refusal can be put down to the
 * change made to it. The combo sits right at its limit: 5 of 5 are used, and only more than that
 * is refused. The budget balance of -5 does no harm until `bloqueiaPedidoVerbaNegativa` is on.
 */
const PEDIDO: PedidoAFinalizar = {
  dadosPreenchidos: true,
  integracao: integracaoDe('NEXILO', 'conta'),
  flags: FLAGS_PADRAO,
  partes: [PARTE],
  outrosPrazos: [],
  clienteBloqueado: false,
  produtosForaDeVenda: [],
  quantidadeItens: 3,
  quantidadeKits: 0,
  quantidadeBonificacoes: 0,
  quantidadeCestas: 0,
  quantidadeTrocas: 0,
  totalLiquido: 300,
  valorRentabilidadePedido: 20,
  verbaConsumida: -5,
  verbaDisponivel: 100,
  verbaExcedida: undefined,
  ePedidoComplementar: false,
  valorTotal: 300,
  valorMinimoPedido: 0,
  condicoes: [],
  superOferta: { quantidadeItens: 0, prazos: [], codigoPrazo: undefined, tabelas: [] },
  parcelarPedido: false,
  plano: { parcelas: [], valorParcela: 0, prazoMedioCalculado: 0 },
  valorMinimoParcela: 50,
  prazoPedido: 45,
  digitadas: undefined,
  requisitos: [],
  combos: [{ descricao: 'GANHE', quantidadeDisponivel: 5, quantidadeUtilizada: 5 }],
};
/**
 * Gives back the complete flags, since the spread into an order replaces them as a whole. Two
 * calls in one case would not add up: the later would undo the earlier.
 */
const flags = (ligadas: Partial<typeof FLAGS_PADRAO>) => ({ flags: { ...FLAGS_PADRAO, ...ligadas } });
/**
 * The term is built on that of `PARTE`, whatever `parte` is; `parte` gives just the other fields,
 * such as the 0 lines of `VAZIA`.
 */
const comPrazo = (prazo: Partial<NonNullable<(typeof PARTE)['prazoSelecionado']>>, parte = PARTE) => ({
  ...parte,
  prazoSelecionado: { ...PARTE.prazoSelecionado, ...prazo },
});
/**
 * At 300 in 3 instalments a minimum of 140 is missed, and 300 / 140 cut to a whole number gives
 * the 2 times of the notice. A minimum of 100 is met exactly. With 0 instalments the check returns
 * before it divides, so even 900 is not held against the order.
 */
const prazo = (valorMinimoParcela: number, quantidadeParcela = 3) => ({
  partes: [comPrazo({ valorMinimoParcela, quantidadeParcela })],
});
/**
 * The check adds net value and ST: 90 + 9.5 = 99.5, which misses a minimum of 100 and meets one of
 * 99.5.
 */
const condicao = (valorMinimoPedido: number, empresaDescricaoStr = '') => {
  const daTabela = { empresaDescricaoStr, empresaId: 1, tabelaPrecoId: 10, tabelaPrecoNomeStr: 'Varejo' };
  return { condicoes: [{ ...daTabela, valorLiquido: 90, valorST: 9.5, valorMinimoPedido }] };
};
/**
 * The order sets the limits for the plan, `valorMinimoParcela` 50 and `prazoPedido` 45: an
 * instalment of 50 passes, one of 49.99 is refused. Without `parcelarPedido` the plan is not
 * looked at.
 */
const parcelado = (valorParcela: number, prazoMedioCalculado: number) => {
  const parcela = { pedidoTempId: 1, parcela: '1', dias: 30, vencimentoParcela: null, valorParcela, isChecked: 0 };
  return { plano: { parcelas: [parcela], valorParcela, prazoMedioCalculado } };
};
/**
 * An average limit of 0 is skipped. The typed average of 40 exceeds a client limit of 30, which
 * the notice then names, although the order's 60 would allow it; a limit of 40 is met. `contagem`
 * is tested before `quantidade`, so the case with both at 0 gets the first notice.
 */
const digitadas = (mudancas: object) => ({
  digitadas: { contagem: 1, quantidade: 12, prazoMedio: 40, prazoMedioCliente: 0, prazoMedioPedido: 0, ...mudancas },
});

// Many cases come in pairs on either side of a limit: a minimum of 300.01 is missed by 300, while
// a total of 299.99999999999994 is rounded to 300.00 and meets 300. Others show an exemption: kits
// alone are not held to the order's minimum of 500, kits beside items are. Amounts need the
// no-break space after R$ that `reais` writes; an ordinary space would not match.
it.each<[Partial<PedidoAFinalizar>, string | undefined, string?]>([
  [{}, undefined],
  [{ dadosPreenchidos: false }, 'dados', 'Complete os dados do pedido!'],
  [{ clienteBloqueado: true }, 'cliente', 'bloqueado'],
  [{ produtosForaDeVenda: ['Água', 'Sal'] }, 'produtos', 'Água'],
  [
    { integracao: integracaoDe('SANKHYA', 'olbra'), ...prazo(140) },
    'parcelaDoPrazo',
    'Pode parcelar em até <b>2 vezes</b>',
  ],
  [{ integracao: integracaoDe('SANKHYA', 'olbra'), ...prazo(100) }, undefined],
  [{ integracao: integracaoDe('SANKHYA', 'olbra'), ...prazo(900, 0) }, undefined],
  [prazo(140), undefined],
  [
    { verbaExcedida: { consumo: 162, disponivel: -286, itens: [{ nome: 'DIPIRONA', consumo: 150 }] } },
    'verbaDoVendedor',
    'DIPIRONA: <b>R$\u00a0150,00</b>',
  ],
  [flags({ usaRentabilidade: true, valorMinimoRentabilidade: 20.5 }), 'rentabilidade'],
  [flags({ valorMinimoRentabilidade: 20.5 }), undefined],
  [{ valorRentabilidadePedido: -5, ...flags({ usaRentabilidade: true }) }, undefined],
  [flags({ usaRentabilidade: true, valorMinimoRentabilidade: 20 }), undefined],
  [flags({ qutMinimaItemPedido: 4 }), 'quantidadeMinima', '4 itens'],
  [{ quantidadeItens: 0, partes: [{ ...PARTE, quantidadeItens: 0 }] }, 'semItens'],
  [{ quantidadeItens: 0, quantidadeTrocas: 2 }, 'semItens', 'A troca segue com um pedido de venda'],
  [{ quantidadeItens: 0, quantidadeBonificacoes: 2 }, 'semItens', 'A bonificação segue'],
  [{ quantidadeItens: 0, quantidadeCestas: 1 }, 'semItens', 'só tem a cesta OL'],
  [{ quantidadeItens: 0, partes: [{ ...PARTE, quantidadeItens: 0 }], quantidadeKits: 1 }, undefined],
  [{ quantidadeKits: 3 }, undefined],
  [{ quantidadeItens: 0, quantidadeKits: 1, valorMinimoPedido: 500 }, undefined],
  [{ quantidadeKits: 1, valorMinimoPedido: 500 }, 'valorMinimo'],
  [{ partes: [{ ...PARTE, quantidadeItens: 0 }, PARTE] }, 'parteSemItens', 'Matriz'],
  [{ partes: [{ ...PARTE, quantidadeItens: 0 }, PARTE], ...flags({ usaPedidoMultiempresa: true }) }, undefined],
  [flags({ bloqueiaPedidoVerbaNegativa: true }), 'verbaNegativa'],
  [{ verbaConsumida: 0, ...flags({ bloqueiaPedidoVerbaNegativa: true }) }, undefined],
  [flags({ bloqueiaPedidoVerbaNegativa: true, usaRegraPadraoZendara: true }), undefined],
  [
    { verbaDisponivel: -1, ...flags({ bloqueiaPedidoVerbaNegativa: true, usaRegraPadraoZendara: true }) },
    'verbaNegativa',
  ],
  [{ partes: [PARTE, { ...PARTE, empresaDescricaoStr: 'Filial', prazoSelecionado: undefined }] }, 'prazo', 'Filial'],
  [{ partes: [{ ...PARTE, prazoSelecionado: undefined, prazos: [] }] }, undefined],
  [
    { partes: [PARTE, { ...PARTE, prazoSelecionado: undefined, prazos: [], menorPedido: 400 }] },
    'prazoPeloMinimo',
    'só tem prazo a partir de <b>R$\u00a0400,00',
  ],
  [{ partes: [PARTE, { ...VAZIA, prazoSelecionado: undefined, prazos: [], menorPedido: 400 }] }, undefined],
  [{ partes: [PARTE, SEM_PRAZO] }, 'prazoPerdido', 'Escolha Atacado'],
  [{ partes: [PARTE, { ...SEM_PRAZO, quantidadeItens: 0 }] }, undefined],
  [{ partes: [PARTE, { ...VAZIA, prazoSelecionado: undefined }] }, undefined],
  [{ valorMinimoPedido: 300.01 }, 'valorMinimo', 'R$\u00a0300,01'],
  [{ valorMinimoPedido: 300, valorTotal: 299.99999999999994 }, undefined],
  [{ partes: [PARTE, comPrazo({ valorMinimoPrazo: 301 })] }, 'valorMinimo', '301,00'],
  [{ partes: [PARTE, comPrazo({ valorMinimoPrazo: 301 }, VAZIA)] }, undefined],
  [{ valorMinimoPedido: 500, ePedidoComplementar: true, ...condicao(100) }, undefined],
  [condicao(100), 'valorMinimoDaCondicao', 'R$\u00a099,50</b>'],
  [
    condicao(100, 'Filial'),
    'valorMinimoDaCondicao',
    'Os de <b>Filial</b> somam <b><text>APENAS</text> R$\u00a099,50</b>',
  ],
  [condicao(99.5), undefined],
  [{ parcelarPedido: true }, 'parcelas'],
  [{ parcelarPedido: true, ...parcelado(50, 45) }, undefined],
  [{ parcelarPedido: true, ...parcelado(49.99, 45) }, 'parcelas', 'temos parcelas de <text>R$\u00a049,99'],
  [parcelado(49.99, 60), undefined],
  [digitadas({ contagem: 0, quantidade: 0 }), 'parcelasDigitadas', 'É necessário informar'],
  [digitadas({ quantidade: 0 }), 'parcelasDigitadas', 'Defina as parcelas'],
  [digitadas({ prazoMedioCliente: 30, prazoMedioPedido: 60 }), 'parcelasDigitadas', 'permitido: <text>30</text>'],
  [digitadas({ prazoMedioCliente: 40 }), undefined],
  [
    { combos: [{ descricao: 'GANHE', quantidadeDisponivel: 3, quantidadeUtilizada: 5 }] },
    'combos',
    'bonifica <b>3 un/cx</b>, e o pedido tem <b><text>5<',
  ],
  [{ requisitos: [{ nome: 'Verão', pendencia: 'Faltam 2', status: 0 }] }, undefined],
  [{ requisitos: [{ nome: 'Verão', pendencia: 'Faltam 2', status: 1 }] }, 'requisitos', 'Faltam 2<'],
])('%j is refused by %s', (mudancas, checagem, texto = '') => {
  const recusa = primeiraRecusa(CHECAGENS_DO_PEDIDO, { ...PEDIDO, ...mudancas });
  expect(recusa?.checagem).toBe(checagem);
  expect(String(recusa?.texto)).toContain(texto);
});

// `saidaDoMinimo` speaks up only if a chosen term asks for more than the order's own minimum. It
// takes the highest among the parts and `outrosPrazos`, here 3000 or 301 against 0. With 400 on
// both sides it stays silent, as another term would leave the order's 400 in force.
it.each<[Partial<PedidoAFinalizar>, string | undefined]>([
  [{ partes: [PARTE, comPrazo({ valorMinimoPrazo: 3000 })] }, '28 DIAS pede R$\u00a03.000,00. Escolha outro prazo'],
  [{ outrosPrazos: [comPrazo({ valorMinimoPrazo: 301 })] }, 'R$\u00a0301,00'],
  [{ partes: [comPrazo({ valorMinimoPrazo: 400 })], valorMinimoPedido: 400 }, undefined],
])('names the payment term that asks for more: %j', (mudancas, texto) => {
  const pedido = { ...PEDIDO, ...mudancas };
  // Makes sure that the minimum is really missed: `saidaDoMinimo` compares the minimums alone and
  // does not look at the total of 300.
  expect(primeiraRecusa(CHECAGENS_DO_PEDIDO, pedido)?.checagem).toBe('valorMinimo');
  const saida = saidaDoMinimo(pedido)?.texto;
  if (texto) expect(saida).toContain(texto);
  else expect(saida).toBeUndefined();
});

const DO_MES = { tabelaPrecoNomeStr: 'MÊS', valorTotal: 90, minimo: 50 };
const SUPER_OFERTA = { quantidadeItens: 2, prazos: [{}], codigoPrazo: 3, tabelas: [DO_MES] };
/**
 * For an order that has nothing but a super offer. The full record would refuse it at
 * `quantidadeMinima`, 0 items against 4, so a case that passes shows that the shorter record was
 * taken.
 */
const SEM_ITENS = {
  quantidadeItens: 0,
  valorTotal: 0,
  valorMinimoPedido: 150,
  partes: [{ ...PARTE, quantidadeItens: 0, prazoSelecionado: undefined }],
  ...flags({ qutMinimaItemPedido: 4 }),
};

// The price tables are checked before the term. The search goes past a table that is met, 90
// against 50, to the second, 9.90 against 10. Where no terms are offered and the minimum is 0,
// none is asked for.
it.each<[string, Partial<PedidoAFinalizar>, string | undefined]>([
  ['a term', { superOferta: SUPER_OFERTA }, undefined],
  ['no term', { superOferta: { ...SUPER_OFERTA, codigoPrazo: undefined } }, 'Escolha um prazo para a <b>Super Oferta'],
  [
    'too little for any term',
    { superOferta: { ...SUPER_OFERTA, prazos: [], codigoPrazo: undefined, tabelas: [{ ...DO_MES, minimo: 200 }] } },
    'R$\u00a0200,00',
  ],
  [
    'too little from its second price table',
    { superOferta: { ...SUPER_OFERTA, tabelas: [DO_MES, { tabelaPrecoNomeStr: 'FIM', valorTotal: 9.9, minimo: 10 }] } },
    'R$\u00a010,00</b> em <b>FIM</b>, porém tem <b><text>APENAS</text> R$\u00a09,90',
  ],
  [
    'a price table without terms',
    { superOferta: { ...SUPER_OFERTA, prazos: [], codigoPrazo: undefined, tabelas: [{ ...DO_MES, minimo: 0 }] } },
    undefined,
  ],
])('a super offer with %s, alone or beside items', (_, mudancas, texto) => {
  // `mudancas` comes last so that its super offer replaces the one without lines. The outcome must
  // be the same under both records, since `superOferta` is in each.
  for (const pedido of [
    { ...PEDIDO, ...mudancas },
    { ...PEDIDO, ...SEM_ITENS, ...mudancas },
  ]) {
    const recusa = primeiraRecusa(checagensPara(CHECAGENS_DO_PEDIDO, pedido), pedido);
    if (texto) expect(String(recusa?.texto)).toContain(texto);
    else expect(recusa).toBeUndefined();
  }
});

it.each([
  [{ verbaConsumida: -1, ...flags({ bloqueiaPedidoVerbaNegativa: true }) }, 'verbaNegativa'],
  [
    { valorRentabilidadePedido: 9, ...flags({ usaRentabilidade: true, valorMinimoRentabilidade: 10 }) },
    'rentabilidade',
  ],
])('a super offer alone is held to the budget and the profitability too: %j', (mudancas, checagem) => {
  // The flags of the case replace those of `SEM_ITENS` altogether, the minimum of 4 items
  // included.
  const pedido = { ...PEDIDO, ...SEM_ITENS, superOferta: SUPER_OFERTA, ...mudancas };
  expect(primeiraRecusa(checagensPara(CHECAGENS_DO_PEDIDO, pedido), pedido)?.checagem).toBe(checagem);
});

it('an order without items and without a super offer still needs items', () => {
  // The parts keep their 3 lines, but `semItens` goes by the order's own count. With 0 lines in
  // the super offer as well, `checagensPara` hands back the full record.
  const pedido = { ...PEDIDO, quantidadeItens: 0 };
  expect(primeiraRecusa(checagensPara(CHECAGENS_DO_PEDIDO, pedido), pedido)?.checagem).toBe('semItens');
});

// In the second case the first part is empty, so the notice has to name the table of the next one,
// not `Tabela V`. Without `usaPedidoMultiempresa` that order would be stopped at `parteSemItens`
// before its minimum is looked at. The `condicao` cases name the table of the condition and its
// 99.50 instead of the order's 300.
it.each<[Partial<PedidoAFinalizar>, string, string, string?]>([
  [{ valorMinimoPedido: 500 }, 'Tabela A exige um valor mínimo de R$\u00a0500,00', 'R$\u00a0300,00'],
  [
    { valorMinimoPedido: 500, partes: [VAZIA, PARTE], ...flags({ usaPedidoMultiempresa: true }) },
    'Tabela A exige um valor mínimo de R$\u00a0500,00',
    'R$\u00a0300,00',
  ],
  [condicao(100), 'Varejo exige um valor mínimo de R$\u00a0100,00', 'R$\u00a099,50'],
  [
    condicao(100, 'Filial'),
    'Varejo exige um valor mínimo de R$\u00a0100,00',
    'R$\u00a099,50',
    'os produtos de Filial somam',
  ],
])('%j names the price table', (mudancas, minimo, valor, quem = 'o pedido soma') => {
  const integracao = integracaoDe('HADREL_MULTI_EMPRESAS', '');
  const texto = String(primeiraRecusa(CHECAGENS_DO_PEDIDO, { ...PEDIDO, integracao, ...mudancas })?.texto);
  expect(texto).toBe(`A tabela de preço ${minimo}, e ${quem} ${valor}.`);
});

// The wording hangs on the integration's `avisoMinimo`: the three cases reach the default branch,
// `valorOuPolitica` and `dialogo` in turn.
it.each([
  { integracao: 'SAP', texto: 'O valor mínimo do pedido é: R$\u00a0500,00' },
  { integracao: 'TEMBRA', texto: 'O valor mínimo do pedido é <b>R$\u00a0500,00</b>!' },
  { integracao: 'KALDOR', texto: 'O valor mínimo do pedido é <b>R$\u00a0500,00 em produtos</b>' },
])('$integracao tells a missed minimum in its own words', ({ integracao, texto }) => {
  const pedido = { ...PEDIDO, integracao: integracaoDe(integracao, ''), valorMinimoPedido: 500 };
  expect(String(primeiraRecusa(CHECAGENS_DO_PEDIDO, pedido)?.texto)).toBe(texto);
});
