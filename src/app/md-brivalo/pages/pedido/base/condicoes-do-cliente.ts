import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { html, type TextoHtml } from '../../../../public/lib/zumel/html';
import { agrupaPor } from '../../../../public/util/agrupa-por';
import { IntegracaoDaConta } from '../../../contrato/integracao-da-conta';
import type { ClienteModel, ClienteTipoVendaModel, EmpresaModel } from '../../../model/cliente.model';
import type { LinhaDe } from '../../../model/linha';
import type {
  PedidoTempModel,
  PedidoTempMultiEmpresaModel as Parte,
  PrazoModel,
  PrazoOferecido,
  TipoOperacaoModel,
} from '../../../model/pedido.model';
import type { LinhasNoPrazo } from '../../../regras/checagens-do-pedido';
import { ehBonificacao, VENDA } from '../../../regras/tipo-de-venda';
import { ClienteRepository } from '../../../repositories/cliente.repository';
import { EmpresaRepository } from '../../../repositories/empresa.repository';
import { PrazoRepository } from '../../../repositories/prazo.repository';
import { ClienteTipoVendaRepository, TipoOperacaoRepository } from '../../../repositories/repositorios-simples';
import { TabelaPrecoRepository } from '../../../repositories/tabela-preco.repository';
import { UfxesKaldorRepository } from '../../../repositories/ufxes-kaldor.repository';
import { PrazosPelosMinimos } from '../../../util/prazos-pelos-minimos';
import { colunasDoTipo, type OpcoesDoPedido, partesAbertas, type TipoOferecido } from './dados-opcoes';
import type { ParteEscolhida } from './detalhe-pedido.page';
import type { TotaisLidos } from './totais-leitor';

/** What the header of an order held before it gets a client. */
export interface CabecalhoAnterior {
  pedido: Partial<PedidoTempModel> | undefined;
  partes: readonly ParteEscolhida[];
  /** There are lines, which were priced at its term. */
  comItens: boolean;
}

/** What the terms of a company part depend on besides it. */
export interface VendaNoPrazo {
  pedido: PedidoTempModel;
  cliente: ClienteModel | undefined;
  lidos: TotaisLidos | undefined;
}

/** The header that the order has with him. */
export interface CabecalhoDoCliente {
  opcoes: OpcoesDoPedido;
  prazos: readonly PrazoModel[];
  mudancas: Partial<PedidoTempModel>;
  partes: readonly ParteEscolhida[];
  /** Why he gets no order. */
  recusa: TextoHtml | undefined;
}

/** On what conditions an ERP sells to a client, whether he is chosen in a header or gets a copy of an order. */
@Service()
export class CondicoesDoCliente {
  protected readonly flags = inject(ValidaFlagsUtil);
  protected readonly prazoRepository = inject(PrazoRepository);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly empresaRepository = inject(EmpresaRepository);
  private readonly tabelaPrecoRepository = inject(TabelaPrecoRepository);
  private readonly tipoOperacaoRepository = inject(TipoOperacaoRepository);
  private readonly tipoVendaRepository = inject(ClienteTipoVendaRepository);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly ufxesKaldorRepository = inject(UfxesKaldorRepository);
  private readonly prazosPelosMinimos = inject(PrazosPelosMinimos);

  /** What was chosen before stays as far as he may have it. */
  async cabecalho(cliente: ClienteModel, { pedido, partes, comItens }: CabecalhoAnterior): Promise<CabecalhoDoCliente> {
    const opcoes = await this.opcoes(cliente);
    const tipoVendaId = this.tipoVenda(opcoes, pedido?.tipoVendaId)?.tipoVendaId ?? VENDA;
    const prazos = await this.prazos(cliente, tipoVendaId, partesAbertas(partes, opcoes).at(0));
    const escolhido = prazos.find(({ codigoPrazo }) => codigoPrazo === pedido?.codigoPrazo)?.codigoPrazo;
    // Whoever chooses the client of a stored order once more has only looked: its terms stay, also none.
    const fica = pedido?.id && pedido.clienteId === cliente.id && (escolhido || !pedido.codigoPrazo);
    const iniciais = fica
      ? { codigoPrazo: pedido.codigoPrazo, codigoPrazoEtico: pedido.codigoPrazoEtico }
      : await this.prazosIniciais(cliente, prazos, escolhido, comItens);
    const abertas = await this.abrePartes(partes, cliente, opcoes, iniciais.codigoPrazo);
    return {
      opcoes,
      prazos,
      mudancas: { tipoVendaId, ...iniciais, ...(await this.promocaoMantida(pedido, cliente, abertas[0])) },
      partes: abertas,
      recusa: this.recusaDosPrazos(cliente, prazos),
    };
  }

  /** The promotions that the header offers. */
  promocoesDoPedido(_clienteId: number, _parte: ParteEscolhida): Promise<readonly LinhaDe<'promocao'>[]> {
    return Promise.resolve([]);
  }

  /** That of the header, when he has it too. */
  private async promocaoMantida(
    { promocaoId, promocaoFechada, promocaoCmvId }: Partial<PedidoTempModel> = {},
    { id: clienteId }: ClienteModel,
    parte: ParteEscolhida = {},
  ): Promise<Partial<PedidoTempModel>> {
    if (!promocaoId && !promocaoCmvId) return {};
    const dele = new Set((await this.promocoesDoPedido(clienteId, parte)).map(({ id }) => id));
    return {
      ...(promocaoId && dele.has(promocaoId) && { promocaoId, promocaoFechada }),
      ...(promocaoCmvId && dele.has(promocaoCmvId) && { promocaoCmvId }),
    };
  }

  async opcoes({ id: clienteId }: ClienteModel): Promise<OpcoesDoPedido> {
    const [unidades, tiposOperacao, tiposVenda] = await Promise.all([
      this.buscaUnidadesDeEstabelecimentos(clienteId),
      this.tipoOperacaoRepository.findAll(),
      this.tipoVendaRepository.findAllBy({ clienteId }),
    ]);
    const tabelas = await Promise.all(
      unidades.map(({ id }) => this.tabelaPrecoRepository.findAllWithClienteVorlan(clienteId, id)),
    );
    return {
      unidades,
      tabelasPreco: new Map(unidades.map(({ id }, i) => [id, tabelas[i]])),
      tiposOperacao,
      tiposVenda,
    };
  }

  /** Of the sale types agreed with the client, that of the order. */
  tipoVenda({ tiposVenda }: OpcoesDoPedido, escolhido: number | null = VENDA): ClienteTipoVendaModel | undefined {
    return tiposVenda.find(({ tipoVendaId }) => tipoVendaId === (escolhido ?? VENDA)) ?? tiposVenda.at(0);
  }

  /** The payment terms that the header offers. */
  async prazos(cliente: ClienteModel, tipoVendaId = VENDA, parte: ParteEscolhida = {}): Promise<readonly PrazoModel[]> {
    const { escolhePrazoNoCabecalho } = this.integracaoDaConta.atual;
    return escolhePrazoNoCabecalho ? this.prazosDoCabecalho(cliente, ehBonificacao({ tipoVendaId }), parte) : [];
  }

  /** Those that his payment plan allows. */
  protected async prazosDoCabecalho(
    { id: clienteId, codigoPlanoPagamento: prazoId }: ClienteModel,
    isPrazoBonificado: boolean,
    { empresaId = 0, tabelaPrecoId = 0 }: ParteEscolhida,
  ): Promise<readonly PrazoModel[]> {
    const politica = { empresaId, tabelaPrecoId };
    return this.prazoRepository.findAllUnicos({ clienteId, prazoId, isPrazoBonificado, politica });
  }

  /** The terms offered to a company part that comes to its `valorTotal`. */
  async prazosDaParte(parte: Parte, { pedido, cliente, lidos }: VendaNoPrazo): Promise<readonly PrazoOferecido[]> {
    const { clienteId } = pedido;
    const { prazosPelosMinimos, escolheAvista } = this.integracaoDaConta.atual;
    if (prazosPelosMinimos) {
      const doVendedor = prazosPelosMinimos === 'doVendedor' ? lidos?.valorMinimoDoVendedor : undefined;
      return this.prazosPelosMinimos.getPrazosVorlan(parte, clienteId, doVendedor);
    }
    if (!escolheAvista) return this.prazoRepository.buscaListaPrazos({ ...parte, clienteId });
    if (!cliente) return [];
    const prazos = await this.prazoRepository.findBontelWeb(cliente, parte.empresaId, pedido.avista === 1);
    // They are those of all price tables, each with minimums of its own.
    const daParte = ({ empresaId, tabelaPrecoId }: PrazoModel) =>
      empresaId === parte.empresaId && tabelaPrecoId === parte.tabelaPrecoId;
    return agrupaPor(prazos, ({ codigoPrazo, descricao }) => `${codigoPrazo} ${descricao}`).map(
      (iguais) => iguais.find(({ id }) => id === parte.codigoPrazo) ?? iguais.find(daParte) ?? iguais[0],
    );
  }

  /** Those that the open order has beside the terms of its company parts. */
  outrosPrazos(_pedido: PedidoTempModel, _partes: readonly Parte[]): Promise<readonly LinhasNoPrazo[]> {
    return Promise.resolve([]);
  }

  /** Asked where a company part has no terms at all; undefined: terms don't depend on the operation type. */
  tiposComPrazo(_parte: Parte): Promise<readonly string[] | undefined> {
    return Promise.resolve(undefined);
  }

  /** A client without a payment term gets no order. */
  protected recusaSemPrazo(): boolean {
    return this.integracaoDaConta.atual.escolhePrazoNoCabecalho;
  }

  /** Why the client gets no order on the terms that there are for him. */
  protected recusaDosPrazos(_cliente: ClienteModel, prazos: readonly PrazoModel[]): TextoHtml | undefined {
    const faltam = this.recusaSemPrazo() && !prazos.length;
    return faltam ? html`<b>Nenhum prazo encontrado para esse cliente!</b>` : undefined;
  }

  /** The terms that the order begins with. `escolhido`: the one it had, if he has a right to it. */
  async prazosIniciais(
    _cliente: ClienteModel,
    _prazos: readonly PrazoModel[],
    escolhido: number | undefined,
    _comItens: boolean,
  ): Promise<Partial<PedidoTempModel>> {
    return { codigoPrazo: escolhido ?? 0 };
  }

  /** Of the operation types, those that an order at the term may have. */
  tiposDeOperacao({ tiposOperacao }: OpcoesDoPedido, _codigoPrazo: number | undefined): readonly TipoOferecido[] {
    return tiposOperacao;
  }

  /** Of these, those that a company part may begin with. */
  protected tiposIniciais(
    parte: ParteEscolhida,
    opcoes: OpcoesDoPedido,
    codigoPrazo: number | undefined,
  ): readonly TipoOferecido[] {
    const doPacote = this.tipoDoPacote(parte, opcoes);
    return doPacote ? [doPacote] : this.tiposDeOperacao(opcoes, codigoPrazo);
  }

  /** Some accounts have a type for each package value of a price table. */
  tipoDoPacote(
    { empresaId = 0, tabelaPrecoId }: ParteEscolhida,
    { tabelasPreco, tiposOperacao }: OpcoesDoPedido,
  ): TipoOperacaoModel | undefined {
    const { tipoOperacao } = this.integracaoDaConta.atual;
    if (tipoOperacao !== 'pacote' || !this.flags.usaRegraPadraoZendara) return undefined;
    const tabela = tabelasPreco.get(empresaId)?.find(({ id }) => id === tabelaPrecoId);
    return tabela && tiposOperacao.find(({ vendaFiscal }) => vendaFiscal === tabela.valorPacote);
  }

  /** The parts as far as the client may buy from them, with their operation types. */
  abrePartes(
    partes: readonly ParteEscolhida[],
    cliente: ClienteModel,
    opcoes: OpcoesDoPedido,
    codigoPrazo: number | undefined,
  ): Promise<ParteEscolhida[]> {
    return Promise.all(
      partesAbertas(partes, opcoes).map(async (parte, n) => {
        if (!parte.empresaId) return parte;
        const doEstado = n === 0 ? await this.tipoDoEstado(parte, cliente) : undefined;
        return this.comTipo(parte, opcoes, codigoPrazo, doEstado);
      }),
    );
  }

  /**
   * A part whose client, company or price table has changed, with its operation type: the one chosen before, else the
   * account's own.
   */
  comTipo(
    parte: ParteEscolhida,
    opcoes: OpcoesDoPedido,
    codigoPrazo: number | undefined,
    doEstado?: string,
  ): ParteEscolhida {
    const tipos = this.tiposIniciais(parte, opcoes, codigoPrazo);
    const codigos = [doEstado, parte.tipoOperacaoIdStr];
    const [escolhido] = codigos.flatMap((codigo) => tipos.find((tipo) => tipo.codigo === codigo) ?? []);
    // Where the state should have told, the first of several would be a guess.
    const porEstado = this.integracaoDaConta.atual.tipoOperacao === 'estado';
    const unico = porEstado && tipos.length > 1 ? undefined : tipos.at(0);
    return { ...parte, ...colunasDoTipo(escolhido ?? tipos.find(({ padrao }) => padrao) ?? unico) };
  }

  /** Others sell into each state with one type. */
  private async tipoDoEstado({ empresaId }: ParteEscolhida, { id: clienteId }: ClienteModel) {
    const porEstado = this.integracaoDaConta.atual.tipoOperacao === 'estado' && this.flags.usaRepasseKaldor;
    const uf = porEstado ? await this.clienteRepository.findUf(clienteId) : undefined;
    if (!uf || !empresaId) return undefined;
    return (await this.ufxesKaldorRepository.findUfxesByEmpresaUf(empresaId, uf))?.cod_opesai;
  }

  private async buscaUnidadesDeEstabelecimentos(clienteId: number): Promise<EmpresaModel[]> {
    if (this.integracaoDaConta.atual.unidadesComVendedor) {
      const comVendedor = await this.empresaRepository.findAllComVendedor();
      return comVendedor.length ? comVendedor : this.empresaRepository.findAll();
    }
    return this.flags.utilizaClienteEmpresa
      ? this.empresaRepository.findAllWithWhereClienteEmpresa(clienteId)
      : this.empresaRepository.findAll();
  }
}
