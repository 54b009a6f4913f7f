/*
 * Converts a visit between its stored row and the form that the wizard edits, and describes the
 * wizard's contact and client fields. `abreVisita` parses the JSON lists and turns the numbers
 * into text, and `getVisitaModel` does the reverse before storing, so a field converted in one
 * needs its counterpart in the other. `nomeDoArquivo` gives a new file a name that none in the
 * given list has.
 */
import type { Campo } from '../../../public/formulario/campos/campo';
import {
  type AgendamentoVisitasModel,
  type ArquivoDaVisita,
  listaDoTexto,
  type ProdutoDaVisita,
  type VisitasModel,
} from '../../model/visitas.model';
import { SEGMENTOS } from '../../model/segmentos';

/** A visit as the wizard holds it: lists as lists, and numbers as they are typed. */
export interface VisitaAberta extends Omit<
  VisitasModel,
  'produtos' | 'arquivos' | 'quantidadeFuncionarios' | 'quantidadeUsuarios'
> {
  /**
   * Kept as text so that an empty field stays distinct from 0.
   */
  quantidadeFuncionarios: string;
  quantidadeUsuarios: string;
  produtos: readonly ProdutoDaVisita[];
  arquivos: readonly ArquivoDaVisita[];
}

export const CONTATO: readonly Campo<VisitaAberta>[] = [
  { nome: 'nomeContatoUm', rotulo: 'Nome', falta: 'Informe o nome do contato' },
  {
    nome: 'telefoneContatoUm',
    rotulo: 'Telefone',
    tipo: 'telefone',
    falta: 'Informe o telefone do contato',
    incompleto: 'Formato de telefone inválido!',
  },
  {
    nome: 'emailContatoUm',
    rotulo: 'E-mail',
    tipo: 'email',
    falta: 'Informe o e-mail do contato',
    incompleto: 'Formato de e-mail inválido!',
  },
  { nome: 'cargoContatoUm', rotulo: 'Cargo', falta: 'Informe o cargo do contato' },
  { nome: 'departamentoContatoUm', rotulo: 'Departamento', falta: 'Informe o departamento do contato' },
];

export const CLIENTE: readonly Campo<VisitaAberta>[] = [
  {
    nome: 'segmento',
    rotulo: 'Segmento',
    opcoes: SEGMENTOS.map(({ descricao }) => descricao),
    falta: 'Selecione o segmento',
  },
  { nome: 'distribuidor', rotulo: 'Distribuidor', falta: 'Informe o distribuidor' },
  {
    nome: 'quantidadeFuncionarios',
    rotulo: 'Funcionários',
    tipo: 'inteiro',
    falta: 'Informe a quantidade de funcionários',
    meia: true,
  },
  {
    nome: 'quantidadeUsuarios',
    rotulo: 'Usuários',
    tipo: 'inteiro',
    falta: 'Informe a quantidade de usuários',
    meia: true,
  },
];

/** The stored visit of an appointment, or an empty one. */
export function abreVisita(
  { id: codigoAgendamento, razaoSocial, status }: AgendamentoVisitasModel,
  linha: VisitasModel | undefined,
  idNovo: number,
): VisitaAberta {
  // The order of the spreads matters: what the stored row holds overrides these defaults, and a
  // missing row spreads to nothing.
  const vazia = { id: idNovo, codigoAgendamento, razaoSocial, status, dataVisita: '', latitude: '', longitude: '' };
  const visita = { ...vazia, ...linha } as VisitasModel;
  // `== null` catches null and undefined alike, so an unset number becomes an empty field while 0
  // becomes `0`.
  const digitado = (numero: number | null | undefined) => (numero == null ? '' : String(numero));
  return {
    ...visita,
    quantidadeFuncionarios: digitado(visita.quantidadeFuncionarios),
    quantidadeUsuarios: digitado(visita.quantidadeUsuarios),
    produtos: listaDoTexto(visita.produtos),
    arquivos: listaDoTexto(visita.arquivos),
  };
}

/** The row to store. */
export function getVisitaModel(visita: VisitaAberta): VisitasModel {
  // Tests the text and not the number: an empty field becomes null, but `0` is a non-empty text
  // and is stored as 0. The cast hides that null from the type.
  const numero = (digitado: string) => (digitado ? Number(digitado) : null) as number;
  return {
    ...visita,
    quantidadeFuncionarios: numero(visita.quantidadeFuncionarios),
    quantidadeUsuarios: numero(visita.quantidadeUsuarios),
    produtos: JSON.stringify(visita.produtos),
    arquivos: JSON.stringify(visita.arquivos),
  };
}

/** Names of the files of a visit stay apart, also within one second. */
export function nomeDoArquivo(uuid: string, agora: Date, usados: readonly Pick<ArquivoDaVisita, 'nome'>[]): string {
  // The Swedish locale writes year-month-day, a space and the time, so the text splits at the
  // space; the day is then turned round to day-month-year.
  const [dia, hora] = agora.toLocaleString('sv').split(' ');
  const base = `${uuid}_${dia.split('-').reverse().join('-')}T${hora}`;
  let nome = base;
  // The first repeat of a name gets `-2`, the next `-3`, until none in `usados` matches.
  for (let i = 2; usados.some((arquivo) => arquivo.nome === nome); i++) nome = `${base}-${i}`;
  return nome;
}
