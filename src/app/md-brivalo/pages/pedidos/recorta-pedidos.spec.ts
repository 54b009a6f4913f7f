/*
 * Runs `recortaPedidos` over three made-up orders and compares the ids that come back, so both
 * what is kept and in which order it comes are checked. Each row of the table names only the
 * choices it is about, and the rest is filled in as empty. The status text is simply the number as
 * a string, which keeps the cases free of the app's real wording.
 */
import type { PedidoDoCartao } from '../../repositories/pedido-temp.repository';
import { type RecorteDePedidos, recortaPedidos } from './recorta-pedidos';

const pedido = (dados: Partial<PedidoDoCartao>) =>
  ({
    clienteId: 1,
    clienteRazaoSocial: 'X',
    retornoPedidoId: null,
    statusPedido: 2,
    valorTotal: 0,
    valorSuperOferta: 0,
    valorIpi: 0,
    numeroPedidoErp: '',
    retornos: [],
    ...dados,
  }) as PedidoDoCartao;

const PEDIDOS = [
  pedido({ id: 3, clienteId: 120, dataPedido: '31/12/2025', valorTotal: 5 }),
  pedido({
    id: 4,
    retornoPedidoId: 512,
    statusPedido: 1,
    dataPedido: '02/01/2026',
    valorTotal: 9,
    numeroPedidoErp: 'M-77',
  }),
  pedido({
    id: 5,
    clienteRazaoSocial: 'FARMÁCIA ÁGUA',
    clienteCpfCnpj: '12.345',
    dataPedido: '01/01/2026',
    valorSuperOferta: 7,
  }),
];

// Typing '12' finds client 120 and return 512 but not the tax id '12.345', which only the held
// filter looks at. By highest value, 5 comes before 3 because its super offer of 7 counts against
// a total of 5.
it.each<Partial<RecorteDePedidos> & { ids: number[] }>([
  { textSearch: '12', ids: [3, 4] },
  { textSearch: 'null', ids: [] },
  { textSearch: 'agua', ids: [5] },
  { textSearch: 'm-77', ids: [4] },
  { textoDoFiltro: '12', ids: [3, 4, 5] },
  { textoDoFiltro: '12', textSearch: 'farm', ids: [5] },
  { escolhas: { status: ['1'] }, ids: [4] },
  { escolhas: { ordem: ['Mais recentes'] }, ids: [4, 5, 3] },
  { escolhas: { ordem: ['Maior valor'], status: ['2'] }, ids: [5, 3] },
])('$textSearch $textoDoFiltro $escolhas: $ids', ({ ids, ...recorte }) => {
  const inteiro = { textSearch: '', textoDoFiltro: '', escolhas: {}, ...recorte };
  const visiveis = recortaPedidos(PEDIDOS, inteiro, ({ statusPedido }) => String(statusPedido));
  expect(visiveis.map(({ id }) => id)).toEqual(ids);
});
