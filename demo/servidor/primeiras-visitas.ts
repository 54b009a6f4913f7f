import { randomUUID } from 'node:crypto';
import type { BancoDaConta } from './banco-da-conta.ts';

/** Hours from midnight today. */
const HORARIOS = [9, 14.5, 33, 39, 57, 81];

/** Appointments of the visits module, which no table of the download holds. */
export function marcaPrimeirasVisitas(banco: BancoDaConta, hoje: Date): void {
  const clientes = banco.linhas(
    `SELECT c.razaoSocial, c.cpfCnpj AS cnpj, e.logradouro || ', ' || e.numero AS endereco, e.cidade, e.uf,
            s.usuarioId, s.nome AS nomeUsuario
       FROM CLIENTE c JOIN CLIENTE_VENDEDOR v ON v.clienteId = c.id JOIN VENDEDOR s ON s.id = v.vendedorId
       LEFT JOIN cliente_endereco e ON e.clienteId = c.id
      ORDER BY c.id LIMIT ${HORARIOS.length}`,
  );
  clientes.forEach((cliente, i) => {
    const momento = new Date(hoje.getFullYear(), hoje.getMonth(), hoje.getDate(), 0, HORARIOS[i] * 60);
    const dataAgendamento = momento.toLocaleString('sv').replace(' ', 'T');
    const uuid = randomUUID();
    banco.guarda('agendamento', { ...cliente, uuid, status: 0, dataAgendamento }, { chave: uuid });
  });
}
