import { type Mascara, mascara } from '../../util/mascara.util';

export type NomeDe<D> = keyof D & string;
export type Tipo = Mascara | 'email' | 'marca';

/** One field of a form. Without a kind it takes any text. */
export interface Campo<D> {
  nome: NomeDe<D>;
  rotulo: string;
  tipo?: Tipo;
  /** Makes it a choice; one that is not required may be taken back. */
  opcoes?: readonly string[];
  /** Said while it is empty. Makes it required. */
  falta?: string;
  /** Said of an unfinished value, in place of the text of its kind. */
  incompleto?: string;
  /** The kind only helps to type: an unfinished number counts too. */
  livre?: boolean;
  bloqueado?: boolean;
  /** Stands beside its neighbour. */
  meia?: boolean;
}

/** A part of a form under its own heading. */
export interface Secao<D> {
  titulo: string;
  campos: readonly Campo<D>[];
}

export type Falhas<D> = Partial<Record<NomeDe<D>, string>>;

const INTEIRO: Partial<Record<Tipo, [RegExp, string]>> = {
  documento: [/^(.{14}|.{18})$/, 'CPF ou CNPJ incompleto.'],
  cnpj: [/^.{18}$/, 'CNPJ incompleto.'],
  telefone: [/^.{14,15}$/, 'Telefone incompleto. Digite também o DDD.'],
  cep: [/^.{9}$/, 'CEP incompleto.'],
  uf: [/^..$/, 'UF incompleta.'],
  email: [/^\S+@\S+\.\S+$/, 'E-mail incompleto.'],
  data: [/^(0[1-9]|[12]\d|3[01])\/(0[1-9]|1[0-2])\/(19|20)\d\d$/, 'Data incompleta. Digite dia, mês e ano.'],
};

/** What is still wrong in the form, by field. */
export function falhasDe<D>(campos: readonly Campo<D>[], dados: D): Falhas<D> {
  const falhas: Falhas<D> = {};
  for (const { nome, tipo, falta, incompleto, livre } of campos) {
    const valor = dados[nome];
    const texto = typeof valor === 'string' ? valor.trim() : '';
    const [forma, mensagem] = (tipo && !livre && INTEIRO[tipo]) || [];
    const falha = texto ? forma?.test(texto) === false && (incompleto || mensagem) : falta;
    if (falha) falhas[nome] = falha;
  }
  return falhas;
}

/** What stands in these fields; a form may hold more than it shows. */
export function valoresDe<D>(campos: readonly Campo<D>[], dados: D): Partial<D> {
  return Object.fromEntries(campos.map(({ nome }) => [nome, dados[nome]])) as Partial<D>;
}

/** Puts in what was looked up, but for what the seller has typed himself. What the last look-up had put in goes. */
export function completa<D extends object>(dados: D, achado: Partial<D>, anterior: Partial<D> = {}): D {
  const nomes = Object.keys({ ...anterior, ...achado }) as NomeDe<D>[];
  const novos = nomes.filter((nome) => !dados[nome] || dados[nome] === anterior[nome]);
  return { ...dados, ...Object.fromEntries(novos.map((nome) => [nome, achado[nome] ?? ''])) };
}

/**
 * What was looked up, but for fields that mean something only together, such as an address, where the seller has typed
 * another value into one of them.
 */
export function semMistura<D extends object>(
  dados: D,
  achado: Partial<D>,
  anterior: Partial<D>,
  juntos: readonly NomeDe<D>[],
): Partial<D> {
  const digitou = juntos.some((nome) => dados[nome] && ![anterior[nome], achado[nome]].includes(dados[nome]));
  return digitou ? sem(achado, juntos) : achado;
}

export function sem<D extends object>(dados: Partial<D>, nomes: readonly NomeDe<D>[]): Partial<D> {
  const ficam = Object.entries(dados).filter(([nome]) => !nomes.includes(nome as NomeDe<D>));
  return Object.fromEntries(ficam) as Partial<D>;
}

/** Whether the form holds more than was looked up, but for these fields. */
export function digitou<D extends object>(dados: D, achado: Partial<D>, menos: readonly NomeDe<D>[]): boolean {
  const nomes = Object.keys(dados) as NomeDe<D>[];
  // An empty list is an empty text too.
  return nomes.some((nome) => String(dados[nome] ?? '') && dados[nome] !== achado[nome] && !menos.includes(nome));
}

/** Puts the signs in while the seller types, and leaves the cursor where he is. */
export function mascaraAoDigitar(tipo: Mascara, campo: HTMLInputElement): string {
  const inteira = mascara(tipo, campo.value);
  if (inteira === campo.value) return inteira;
  const letras = (texto: string) => texto.replace(/\W/g, '').length;
  const antes = letras(campo.value.slice(0, campo.selectionStart ?? undefined));
  let cursor = 0;
  while (cursor < inteira.length && letras(inteira.slice(0, cursor)) < antes) cursor++;
  campo.value = inteira;
  campo.setSelectionRange(cursor, cursor);
  return inteira;
}
