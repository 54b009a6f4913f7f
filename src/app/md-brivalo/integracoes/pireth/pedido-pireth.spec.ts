import { abreAbaDoPedido } from '../../../../testes/abre-aba-do-pedido';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { DetalhePedidoPage, ItensPage } from '../../pages/pedido/base/paginas';
import { DadosPirethPage } from './pedido-pireth';

/** Price table 11 has a promotion of its own. */
async function abre() {
  const aberta = await abreAbaDoPedido(DadosPirethPage, { host: DetalhePedidoPage, emTipoIntegracao: 'PIRETH' });
  await insere('empresa', { id: 1, fantasia: 'Matriz' });
  const valida = { dataHoraFim: '2999-01-01', restringeCliente: 0, acessaOutrasCondicoes: 1, empresaId: 1 };
  await insere('TABELA_PRECO', { ...valida, id: 10, descricao: 'Geral' }, { ...valida, id: 11, descricao: 'Atacado' });
  await insere('prazo', { id: 1, codigoPrazo: 28, descricao: '28 dias', quantidadeDias: 28, tipoPrazo: 'V' });
  await insere('CLIENTE', { id: 5, razaoSocial: 'Farmácia São João', codigoPlanoPagamento: 28, statusAtivo: 0 });
  await insere(
    'promocao',
    { id: 1, empresaId: 1, tipoPromocao: 'A' },
    { id: 1, empresaId: 2, tipoPromocao: 'S' },
    { id: 2, empresaId: 1, tipoPromocao: 'A' },
  );
  await insere('promocao_cliente', { clienteId: 5, promocaoId: 1 }, { clienteId: 5, promocaoId: 2 });
  await insere('TABELA_PRECO_PROMOCAO', { idPromocao: 2, idCondicao: 11 });
  const { aba } = aberta;
  await aba.touchCarregarDadosCliente(5);
  await aba.completarDadosUnidTabPrecoSelecionada(0, 10);
  return { ...aberta, promocoes: (tabelaPrecoId: number) => aba.promocoesDoPedido(5, { empresaId: 2, tabelaPrecoId }) };
}

it('a closed promotion takes no further products, until another price table ends it', async () => {
  const { aba, pedidoUtil, promocoes } = await abre();
  const [fechada] = await promocoes(10);
  await aba.escolherPromocao(fechada);
  expect(pedidoUtil.pedidoTemp()).toMatchObject({ promocaoId: 1, promocaoFechada: 1 });
  await aba.completarDadosUnidTabPrecoSelecionada(0, 11);
  expect(pedidoUtil.pedidoTemp()).toMatchObject({ promocaoId: 0, promocaoFechada: 0 });
  expect(await promocoes(11)).toMatchObject([{ id: 2 }]);
});

it.each([
  { emTipoIntegracao: 'PIRETH', fechado: true },
  { emTipoIntegracao: 'SAP', fechado: false },
])('$emTipoIntegracao: closed is $fechado', async ({ emTipoIntegracao, fechado }) => {
  const { aba, pedidoUtil } = await abreAbaDoPedido(ItensPage, { host: DetalhePedidoPage, emTipoIntegracao });
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5, empresaId: 1, promocaoFechada: 1 }, [{ empresaId: 1 }]);
  expect(aba.fechado()).toBe(fechado);
});
