/*
 * Makes up the past and coming visits of a technician from a fixed list of states, a list of
 * companies and seeded draws. Each hour offset becomes an appointment, and those that somebody
 * attended also get a visit with its contact, place, products and photo count. The draws come from
 * one sequence, so adding, removing or reordering one changes the values after it.
 */
import { EnumStatusVisita } from '../../src/app/md-cormelo/enum/status-visita.enum.ts';
import { SEGMENTOS } from '../../src/app/md-cormelo/model/segmentos.ts';
import { CIDADES } from './cidades.ts';
import { HEITOR, MARINA } from './contas.ts';
import { Sorteio } from './sorteio.ts';

const { AGENDADO, INICIADO, PENDENTE, APROVADO, REPROVADO, CANCELADO, ENVIAR, VENDA } = EnumStatusVisita;

/** States from today back, a visit every few days. Marina has nothing under way, so that she can start a visit. */
const PASSADAS: Readonly<Record<number, readonly number[]>> = {
  [MARINA.usuarioId]: [
    ...[APROVADO, VENDA, REPROVADO, APROVADO, CANCELADO, VENDA, APROVADO, APROVADO],
    ...[REPROVADO, VENDA, APROVADO, CANCELADO, APROVADO, VENDA, APROVADO, REPROVADO],
  ],
  [HEITOR.usuarioId]: [
    ...[INICIADO, PENDENTE, PENDENTE, ENVIAR, PENDENTE, APROVADO, VENDA, REPROVADO],
    ...[APROVADO, APROVADO, CANCELADO, VENDA, APROVADO, REPROVADO],
  ],
};

/** Hours from midnight today. */
const FUTURAS = [9, 14.5, 33, 39, 57, 81];

const CARGOS = [
  ['Compradora', 'Compras'],
  ['Gerente de manutenção', 'Manutenção'],
  ['Enfermeira-chefe', 'Qualidade'],
  ['Sócio', 'Diretoria'],
] as const;
const DISTRIBUIDORES = ['Solvéria Distribuidora', 'Norte Sul Atacado', 'Comercial Bela Vista'];
const RECUSAS = ['Cliente já usa produto equivalente', 'Embalagem maior que o dosador', 'Sem registro para hospitais'];

export const TECNICOS = [MARINA, HEITOR];

/** A company that a technician visits, with its first contact. */
export interface EmpresaVisitada {
  razaoSocial: string;
  cnpj: string;
  endereco: string;
  cidade: string;
  uf: string;
  nomeContatoUm: string;
  telefoneContatoUm: string;
  emailContatoUm: string;
}

export interface ProdutoOferecido {
  id: number;
  nome: string;
  codigoBarra: string;
}

export interface VisitaGerada {
  agendamento: object;
  /** Missing where nobody has gone yet. */
  visita?: object;
  /** Number of photos taken. */
  fotos: number;
}

/** The last two months of a technician and his next days. The companies are visited in turn. */
export function geraVisitas(
  usuarioId: number,
  empresas: readonly EmpresaVisitada[],
  produtos: readonly ProdutoOferecido[],
  hoje: Date,
): VisitaGerada[] {
  // The seed holds the user id, so each technician has a sequence of his own. PASSADAS must have
  // an entry for that id, or the next lines throw.
  const sorteio = new Sorteio(`visitas ${usuarioId}`);
  const passadas = PASSADAS[usuarioId];
  const passo = 58 / passadas.length;
  // Spreads the past states over 58 days, newest first. With 16 states the step is 3.625, so the
  // first visit is 4 days back and the last 58, each between 8 and 17 hours.
  const horas = [...passadas.map((_, i) => -24 * Math.ceil((i + 1) * passo) + sorteio.inteiro(8, 17)), ...FUTURAS];
  return horas.map((hora, i) => {
    // The contact is taken off here so that it shows up in the visit but not in the appointment.
    const { nomeContatoUm, telefoneContatoUm, emailContatoUm, ...empresa } = empresas[i % empresas.length];
    // Positions past the end of the past states belong to FUTURAS.
    const status = passadas[i] ?? AGENDADO;
    const dataAgendamento = momento(hoje, hora);
    const agendamento = { ...empresa, usuarioId, status, dataAgendamento };
    // Leaves before any further draw, so changing a state to or from these two shifts the values
    // of the visits after it.
    if (status === AGENDADO || status === CANCELADO) return { agendamento, fotos: 0 };
    const [cargoContatoUm, departamentoContatoUm] = sorteio.um(CARGOS);
    const cidade = CIDADES.find(({ nome }) => nome === empresa.cidade) ?? CIDADES[0];
    // Up to 0.03 degrees either way, drawn separately for latitude and longitude.
    const perto = () => sorteio.inteiro(-300, 300) / 10_000;
    const quantidadeFuncionarios = sorteio.inteiro(4, 380);
    const visita = {
      status,
      razaoSocial: empresa.razaoSocial,
      dataVisita: momento(hoje, hora + sorteio.inteiro(1, 40) / 60),
      latitude: String(cidade.latitude + perto()),
      longitude: String(cidade.longitude + perto()),
      ...{ nomeContatoUm, telefoneContatoUm, emailContatoUm, cargoContatoUm, departamentoContatoUm },
      segmento: sorteio.um(SEGMENTOS).descricao,
      distribuidor: sorteio.um(DISTRIBUIDORES),
      quantidadeFuncionarios,
      quantidadeUsuarios: Math.ceil(quantidadeFuncionarios / 3),
      produtos: JSON.stringify(produtosDeixados(sorteio, produtos, status)),
    };
    return { agendamento, visita, fotos: status === INICIADO ? 0 : 1 + (i % 3) };
  });
}

/** A few products are left much more often than the others. */
function produtosDeixados(sorteio: Sorteio, produtos: readonly ProdutoOferecido[], status: number) {
  // The upper bound is itself drawn from 3 to 14, so positions 0 to 3 can come up each time and 14
  // seldom does. Repeats collapse in the set, so four draws may leave fewer products. The list
  // needs at least 15 entries, or the lookup below can fail.
  const ids = new Set(Array.from({ length: sorteio.inteiro(1, 4) }, () => sorteio.inteiro(0, sorteio.inteiro(3, 14))));
  return [...ids].map((lugar, i) => {
    const { id, nome, codigoBarra } = produtos[lugar];
    // A rejected visit has each product refused. An approved one keeps its first product and
    // refuses later ones 30% of the time; the other states refuse none.
    const aprovado = status !== REPROVADO && !(status === APROVADO && i > 0 && sorteio.chance(30));
    // A pending visit's products count as approved but have no code yet.
    const analisado = status === APROVADO || status === REPROVADO || status === VENDA;
    return {
      ...{ id, nome, codigoBarra, quantidade: sorteio.inteiro(1, 12), aprovado },
      justificativa: aprovado ? '' : sorteio.um(RECUSAS),
      codigoProduto: analisado && aprovado ? `SV-${id}` : '',
    };
  });
}

/** yyyy-mm-ddThh:mm:ss, local time */
function momento(hoje: Date, hora: number): string {
  // Date carries minutes over into other days: 14.5 becomes 870 minutes, 14:30 today, 33 becomes
  // 9:00 tomorrow, and negative hours reach back.
  const data = new Date(hoje.getFullYear(), hoje.getMonth(), hoje.getDate(), 0, hora * 60);
  return data.toLocaleString('sv').replace(' ', 'T');
}
