import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import type { Numero } from './numero';

/** These keep a client from new orders. */
export type Recusa = 'bloqueado' | 'semContato' | 'semLimite' | 'titulosAntigos';
/** These the seller may pass over. */
export type Ressalva = 'limiteGasto' | 'titulosVencidos';
export type Objecao = Recusa | Ressalva;

export interface FatosDoCliente {
  /** 1: blocked in the ERP. */
  statusAtivo: Numero;
  /** Credit that is left; without a number there is no limit. */
  limiteDisponivel: Numero;
  temContato: boolean;
  temTituloVencido: boolean;
  /** Overdue for longer than the account allows. */
  temTituloAntigo: boolean;
}

type FlagsDoCliente = Pick<
  FlagsDaConta,
  'valStatusCliente' | 'obrigaClienteContatoNoPedido' | 'bloqueiaClienteSemLimite'
>;

/** What speaks against selling to a client, in the order in which the seller is asked. */
export function objecoesAoCliente(fatos: FatosDoCliente, flags: FlagsDoCliente): Objecao[] {
  const objecoes: Objecao[] = [];
  if (flags.valStatusCliente && fatos.statusAtivo === 1) objecoes.push('bloqueado');
  if (flags.obrigaClienteContatoNoPedido && !fatos.temContato) objecoes.push('semContato');
  if ((fatos.limiteDisponivel ?? Infinity) <= 0) {
    objecoes.push(flags.bloqueiaClienteSemLimite ? 'semLimite' : 'limiteGasto');
  }
  if (fatos.temTituloAntigo) objecoes.push('titulosAntigos');
  else if (fatos.temTituloVencido) objecoes.push('titulosVencidos');
  return objecoes;
}
