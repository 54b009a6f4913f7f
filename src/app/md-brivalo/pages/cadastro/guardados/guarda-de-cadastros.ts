import type { ParaEnviar } from '../../../components/para-enviar/para-enviar.component';

/** A registration of a client, or his contacts, that waits on the device. */
export type CadastroGuardado = ParaEnviar & { id: string };

/** Where such forms are kept. */
export interface GuardaDeCadastros {
  lista(): Promise<CadastroGuardado[]>;
  /** Sends a finished one. When that fails, it waits on. */
  envia(id: string): Promise<void>;
  /** Until its form is closed again. */
  abre(id: string): Promise<void>;
}

/** What a list says of one that has a number already, or has none yet. */
export function cadastroGuardado(id: string, nome: string, detalhes: readonly string[], pronto: boolean) {
  const detalhe = [...detalhes, !pronto && 'falta terminar'].filter(Boolean).join(' · ');
  return { id, nome: nome || 'Cliente novo', detalhe, pronto };
}
