import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { ServidorFalso } from '../../../../testes/servidor-falso';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { CotacaoPage } from './cotacao.page';

const API = 'http://fabricante.test/api/';
const DESCONHECIDO = new HttpErrorResponse({
  status: 404,
  error: { mensagem: 'Pedido não encontrado na base de dados.' },
});

it.each([
  {
    caso: 'nothing was paid',
    pagamento: DESCONHECIDO,
    aviso: /^Deseja excluir a cotação\?.*em nenhum pedido/s,
    exclui: true,
  },
  {
    caso: 'its client has paid',
    pagamento: { statusPagamento: 'APROVADO', valorPago: 99.9 },
    aviso: /já pagou R\$\s99,90.*só a distribuidora pode\s+devolver.*Deseja excluir/s,
    exclui: true,
  },
  { caso: 'nobody knows', pagamento: 0, aviso: /Sem conexão/, exclui: false },
  {
    caso: 'the order is still here',
    comPedido: true,
    pagamento: 0,
    aviso: /^Deseja excluir a cotação\?$/,
    exclui: true,
  },
])('deletes a quotation after a word about its money: $caso', async ({ pagamento, aviso, exclui, comPedido }) => {
  const json = JSON.stringify({ clienteIdStr: '5', itemPedidoDTOs: [] });
  const servidor = new ServidorFalso({
    [`GET ${API}cotacao`]: [{ id: 77, uuid: 'u', status: 'PENDENTE', json }],
    [`GET ${API}pagamento/u`]: pagamento,
    [`DELETE ${API}cotacao/77`]: { id: 77 },
  });
  const celular = new CelularDeTeste();
  celular.toques = ['Excluir'];
  TestBed.configureTestingModule({ providers: [celular.provedores, servidor.provedores] });
  await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = { usuarioVendedores: [{ vendedorId: 57 }] } as DadosGerais;
  if (comPedido) {
    await insere('pedido_temp', { id: 3 });
    await insere('pedido_temp_multiempresa', { pedidoTempId: 3, pedidoZeltUUID: 'u' });
  }
  const pagina = TestBed.runInInjectionContext(() => new CotacaoPage());
  await pagina['cotacaoAbertas'].carrega();
  await pagina['touchApagarCotacao'](pagina['cotacaoAbertas'].linhas()[0]);
  expect(celular.avisos[0]).toMatch(aviso);
  expect(pagina['cotacaoAbertas'].linhas()).toHaveLength(exclui ? 0 : 1);
});
