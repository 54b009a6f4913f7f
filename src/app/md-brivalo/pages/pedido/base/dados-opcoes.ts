import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { IntegracaoDaConta } from '../../../integracoes/integracao-da-conta';
import type { ClienteModel, ClienteTipoVendaModel, EmpresaModel } from '../../../model/cliente.model';
import type { PrazoModel, TipoOperacaoModel } from '../../../model/pedido.model';
import type { TabelaPrecoModel } from '../../../model/produto.model';
import { EmpresaRepository } from '../../../repositories/empresa.repository';
import { PrazoRepository } from '../../../repositories/prazo.repository';
import { ClienteTipoVendaRepository, TipoOperacaoRepository } from '../../../repositories/repositorios-simples';
import { TabelaPrecoRepository } from '../../../repositories/tabela-preco.repository';
import type { ParteEscolhida } from './detalhe-pedido.base';

/** What the header of an order offers for a client. */
export interface OpcoesDoPedido {
  unidades: readonly EmpresaModel[];
  /** By company. */
  tabelasPreco: ReadonlyMap<number, readonly TabelaPrecoModel[]>;
  tiposOperacao: readonly TipoOperacaoModel[];
  tiposVenda: readonly ClienteTipoVendaModel[];
}

export const SEM_OPCOES: OpcoesDoPedido = { unidades: [], tabelasPreco: new Map(), tiposOperacao: [], tiposVenda: [] };

@Service()
export class LeOpcoes {
  private readonly empresaRepository = inject(EmpresaRepository);
  private readonly tabelaPrecoRepository = inject(TabelaPrecoRepository);
  private readonly tipoOperacaoRepository = inject(TipoOperacaoRepository);
  private readonly tipoVendaRepository = inject(ClienteTipoVendaRepository);
  private readonly prazoRepository = inject(PrazoRepository);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly flags = inject(ValidaFlagsUtil);

  async le({ id: clienteId }: ClienteModel): Promise<OpcoesDoPedido> {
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

  async carregaPrazosUnicos(
    cliente: ClienteModel,
    isPrazoBonificado: boolean,
    parte: ParteEscolhida = {},
  ): Promise<PrazoModel[]> {
    const { id: clienteId, codigoPlanoPagamento: prazoId } = cliente;
    const unicos = await this.prazoRepository.findAllUnicos({ clienteId, prazoId, isPrazoBonificado });
    return this.prazoRepository.comoNaPolitica(unicos, parte);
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

/** The parts as far as the client may buy from them. Where there is nothing to choose, the only one is taken. */
export function partesAbertas(partes: readonly ParteEscolhida[], opcoes: OpcoesDoPedido): ParteEscolhida[] {
  const [primeira = {}, ...outras] = partes;
  const aberta = parteAberta(primeira, opcoes);
  const segundas = outras.filter(
    ({ empresaId }) => empresaId !== aberta.empresaId && opcoes.unidades.some(({ id }) => id === empresaId),
  );
  return [aberta, ...segundas.map((parte) => parteAberta(parte, opcoes))];
}

function parteAberta(parte: ParteEscolhida, { unidades, tabelasPreco }: OpcoesDoPedido): ParteEscolhida {
  const unidade = umaDe(unidades, parte.empresaId);
  const tabela = umaDe(tabelasPreco.get(unidade?.id ?? 0) ?? [], parte.tabelaPrecoId);
  return { ...comTabela(parte, tabela), empresaId: unidade?.id ?? 0, empresaDescricaoStr: unidade?.fantasia ?? '' };
}

function umaDe<L extends { id: number }>(lista: readonly L[], id: number | undefined): L | undefined {
  return lista.find((linha) => linha.id === id) ?? (lista.length === 1 ? lista[0] : undefined);
}

export const SEM_PRAZO = { codigoPrazo: 0, codigoPrazoStr: '', prazoDescricaoStr: '', prazoQuantidadeDiasStr: '' };

/** Each price table has terms of its own: one chosen for the former table goes with it. */
export function comTabela(parte: ParteEscolhida, tabela: TabelaPrecoModel | undefined): ParteEscolhida {
  const tabelaPrecoId = tabela?.id ?? 0;
  const prazo = tabelaPrecoId === parte.tabelaPrecoId ? {} : SEM_PRAZO;
  return { ...parte, ...prazo, tabelaPrecoId, tabelaPrecoNomeStr: tabela?.descricao ?? '' };
}

/** An operation type as a company part keeps it. */
export type TipoOferecido = Pick<TipoOperacaoModel, 'codigo' | 'descricao'> & Partial<TipoOperacaoModel>;

export function colunasDoTipo(tipo: TipoOferecido | undefined) {
  return {
    tipoOperacaoId: Number(tipo?.codigo) || 0,
    tipoOperacaoIdStr: tipo?.codigo ?? '',
    tipoOperacaoDescricaoStr: tipo?.descricao ?? '',
  };
}
