import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { MessageService } from '../../../public/lib/zumel/message.service';
import type { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import { Relogio } from '../../../public/relogio';
import type { ClienteDaLista } from '../../repositories/cliente.repository';
import { CloneParaClientes } from './clone-para-clientes';

const PEDIDO = { pedidoTempId: 1, clienteId: 99, empresaId: 1, tabelaPrecoId: 5 };
const cliente = (id: number, razaoSocial: string, statusAtivo = 0) =>
  ({ id, razaoSocial, statusAtivo }) as ClienteDaLista;
const CLIENTES = [
  cliente(1, 'Livre'),
  cliente(2, 'Devedor'),
  cliente(3, 'Bloqueado', 1),
  cliente(4, 'Sem alvará'),
  cliente(5, 'Outra tabela'),
  cliente(6, 'Devedor recente'),
  cliente(7, 'Sem prazo'),
];

describe('CloneParaClientes', () => {
  let banco: SQLiteBrivaloProvider;
  let avisos: string[];
  let continua: boolean;

  beforeEach(async () => {
    banco = await abreBancoDeTeste();
    TestBed.inject(Relogio).agora = () => new Date(2026, 2, 31, 12);
    TestBed.inject(ValidaFlagsUtil).define({ qutDiasBloqueioTituloVencido: 30, valStatusCliente: true });
    avisos = [];
    vi.spyOn(TestBed.inject(MessageService), 'alertaComOk').mockImplementation(async (_, texto) => {
      avisos.push(String(texto));
    });
    continua = true;
    vi.spyOn(TestBed.inject(MessageService), 'alertaComRetorno').mockImplementation(async (_, texto) => {
      avisos.push(String(texto));
      return continua;
    });
    TestBed.inject(CargaInicialUtil).dadosGerais = { emTipoIntegracao: 'WENDRO' } as DadosGerais;
    await insere('TABELA_PRECO', { id: 5, empresaId: 1, restringeCliente: 1, dataHoraFim: '2999-01-01' });
    await insere('pedido_temp', { id: 1 });
    const daParte = { pedidoTempId: 1, empresaId: 1, tabelaPrecoId: 5, tabelaPrecoNomeStr: 'Varejo' };
    await insere('pedido_temp_multiempresa', daParte);
    await insere('PRODUTO', { id: 11, controlado: 1 });
    await insere('item_pedido_temp', { pedidoTempId: 1, produtoId: 11, tabelaPrecoId: 5, empresaId: 1 });
    await insere('documento_obrigatorio', { descricaoTipoDocumento: 'AE', controlado: 1 });
    for (const { id } of CLIENTES) {
      if (id !== 4)
        await insere('cliente_documento', { clienteId: id, descricaoTipoDocumento: 'AE', dataVencimento: '' });
      const prazos = { prazoIdEtico: id === 7 ? 0 : 1, prazoIdGenerico: 1 };
      await insere('CLIENTE', { id, codigoPlanoPagamento: 1, utilizaPlanoPagamentoMedicamento: 'S', ...prazos });
      await insere('CLIENTE_TABELA_PRECO', { clienteId: id, tabelaPrecoId: 5, empresaId: id === 5 ? 2 : 1 });
    }
    await insere('PRAZO_PAGAMENTO', { id: 101, codigoPrazo: 1, descricao: 'À vista' });
    await insere(
      'TITULO',
      { clienteId: 2, dataVencimento: '2026-02-28' },
      { clienteId: 6, dataVencimento: '2026-03-01' },
    );
  });

  it('leaves out whom the order may not go to, and says why in one notice', async () => {
    const aceitos = await TestBed.inject(CloneParaClientes).valida(PEDIDO, CLIENTES);
    expect(aceitos.map(({ razaoSocial }) => razaoSocial)).toEqual(['Livre', 'Devedor recente']);
    expect(avisos).toHaveLength(1);
    const razoes = avisos[0]
      .split('<b>')
      .slice(1)
      .map((parte) => parte.replace(/<[^>]+>/g, ': ').replace(/[: ]+$/, ''));
    expect(razoes).toEqual([
      'Devedor: : Título vencido há mais de 30 dias.',
      'Bloqueado: : Cliente bloqueado.',
      'Sem alvará: : Falta um documento em dia que os produtos exigem.',
      'Outra tabela: : Não compra pela tabela de preço Varejo.',
      'Sem prazo',
      'Cliente sem prazo ético cadastrado.: : : Confira o cadastro do cliente!',
    ]);
  });

  it.each([
    { flags: { bloqueiaClienteSemLimite: true }, razao: 'Cliente sem limite de crédito.' },
    { flags: { obrigaClienteContatoNoPedido: true }, razao: 'Cliente sem contato cadastrado.' },
  ])('asks what a new order asks: $razao', async ({ flags, razao }) => {
    await insere('cliente_financeiro', { clienteId: 1, limiteDisponivel: 0 });
    expect(await TestBed.inject(CloneParaClientes).valida(PEDIDO, [CLIENTES[0]])).toHaveLength(1);
    TestBed.inject(ValidaFlagsUtil).define(flags);
    expect(await TestBed.inject(CloneParaClientes).valida(PEDIDO, [CLIENTES[0]])).toEqual([]);
    expect(avisos.at(-1)).toContain(razao);
  });

  it('lets a client order the same again from a price table that he has lost, if nothing keeps him from a new order', async () => {
    const mesmo = (id: number) =>
      TestBed.inject(CloneParaClientes).valida({ ...PEDIDO, clienteId: id }, [CLIENTES[id - 1]]);
    const aceitos = [await mesmo(2), await mesmo(3), await mesmo(4), await mesmo(5)];
    expect(aceitos.flat().map(({ razaoSocial }) => razaoSocial)).toEqual(['Sem alvará', 'Outra tabela']);
  });

  it.each([
    { clienteId: 1, pode: true },
    { clienteId: 2, pode: false, aviso: /A cotação não pode virar pedido.*Devedor.*Título vencido há mais de 30 dias/ },
    { clienteId: 88, pode: false, aviso: /não está mais neste aparelho/ },
  ])('asks the same about the client $clienteId of a quotation', async ({ clienteId, pode, aviso }) => {
    await banco.executeSql(`UPDATE CLIENTE SET razaoSocial = 'Devedor' WHERE id = 2`);
    expect(await TestBed.inject(CloneParaClientes).validaCotacao({ ...PEDIDO, clienteId })).toBe(pode);
    expect(avisos).toEqual(aviso ? [expect.stringMatching(aviso)] : []);
  });

  it('sells to everybody from a table that is open to all', async () => {
    await banco.executeSql('UPDATE TABELA_PRECO SET restringeCliente = 0');
    expect(await TestBed.inject(CloneParaClientes).valida(PEDIDO, [CLIENTES[4]])).toHaveLength(1);
  });

  it('asks once before clients without credit or with overdue bills get their copies', async () => {
    await insere('cliente_financeiro', { clienteId: 1, limiteDisponivel: -500 });
    const clientes = [CLIENTES[0], { ...CLIENTES[5], quantidade: 2 }];
    expect(await TestBed.inject(CloneParaClientes).valida(PEDIDO, clientes)).toEqual(clientes);
    expect(avisos).toEqual([expect.stringMatching(/Livre.*sem limite.*Devedor recente.*títulos vencidos/)]);
    continua = false;
    expect(await TestBed.inject(CloneParaClientes).valida(PEDIDO, clientes)).toEqual([]);
  });

  it('goes on when the bills cannot be read, and fails when another check does', async () => {
    await banco.executaComoVieram(['ALTER TABLE TITULO RENAME clienteId TO outro']);
    expect(await TestBed.inject(CloneParaClientes).valida(PEDIDO, [CLIENTES[1]])).toHaveLength(1);
    await banco.executaComoVieram(['ALTER TABLE cliente_documento RENAME clienteId TO outro']);
    await expect(TestBed.inject(CloneParaClientes).valida(PEDIDO, [CLIENTES[0]])).rejects.toThrow();
  });
});
