import type { Opcao } from '../../../../public/lista/secoes.component';
import type { ClienteTipoVendaModel, EmpresaModel } from '../../../model/cliente.model';
import type { TipoOperacaoModel } from '../../../model/pedido.model';
import type { TabelaPrecoModel } from '../../../model/produto.model';
import type { TipoComPrazo } from '../../../repositories/prazo.repository';
import type { ParteEscolhida } from './detalhe-pedido.page';

/** What the header of an order offers for a client. */
export interface OpcoesDoPedido {
  unidades: readonly EmpresaModel[];
  /** By company. */
  tabelasPreco: ReadonlyMap<number, readonly TabelaPrecoModel[]>;
  tiposOperacao: readonly TipoOperacaoModel[];
  /** Missing or empty where all clients have the same. */
  tiposDoCliente?: readonly TipoOferecido[];
  tiposVenda: readonly ClienteTipoVendaModel[];
  /** Where terms belong to operation types: the types that each price table has terms for. */
  tiposComPrazo?: readonly TipoComPrazo[];
}

export const SEM_OPCOES: OpcoesDoPedido = { unidades: [], tabelasPreco: new Map(), tiposOperacao: [], tiposVenda: [] };

/** The parts as far as the client may buy from them. Where there is nothing to choose, the only one is taken. */
export function partesAbertas(partes: readonly ParteEscolhida[], opcoes: OpcoesDoPedido): ParteEscolhida[] {
  const abertas = partes.filter(
    ({ empresaId }, n) =>
      opcoes.unidades.some(({ id }) => id === empresaId) &&
      partes.findIndex((parte) => parte.empresaId === empresaId) === n,
  );
  return (abertas.length ? abertas : [partes.at(0) ?? {}]).map((parte) => parteAberta(parte, opcoes));
}

function parteAberta(parte: ParteEscolhida, { unidades, tabelasPreco }: OpcoesDoPedido): ParteEscolhida {
  const unidade = umaDe(unidades, parte.empresaId);
  const tabela = umaDe(tabelasPreco.get(unidade?.id ?? 0) ?? [], parte.tabelaPrecoId);
  return { ...comTabela(parte, tabela), empresaId: unidade?.id ?? 0, empresaDescricaoStr: unidade?.fantasia ?? '' };
}

function umaDe<L extends { id: number }>(lista: readonly L[], id: number | undefined): L | undefined {
  return lista.find((linha) => linha.id === id) ?? (lista.length === 1 ? lista[0] : undefined);
}

export function comTabela(parte: ParteEscolhida, tabela: TabelaPrecoModel | undefined): ParteEscolhida {
  return { ...parte, tabelaPrecoId: tabela?.id ?? 0, tabelaPrecoNomeStr: tabela?.descricao ?? '' };
}

export function mesmaTabela(a: ParteEscolhida = {}, b: ParteEscolhida = {}): boolean {
  return (a.empresaId ?? 0) === (b.empresaId ?? 0) && (a.tabelaPrecoId ?? 0) === (b.tabelaPrecoId ?? 0);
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

/** What may be left open can be taken back. */
export function comNenhum(
  opcoes: readonly Opcao<number>[],
  escolhida: number | undefined,
  texto = 'Nenhum',
): readonly Opcao<number>[] {
  return escolhida ? [{ valor: 0, texto }, ...opcoes] : opcoes;
}
