/*
 * Fills an account's database with appointments for its technicians. For each technician it
 * gathers up to 12 client rows, lets geraVisitas make the visits from them and the shared
 * products, and stores appointment, visit, photo record and photo bytes in that order, because
 * each step uses the id that storing an earlier one returned.
 */
import { randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { type EmpresaVisitada, geraVisitas, type ProdutoOferecido, TECNICOS } from '../dados/visitas.ts';
import type { BancoDaConta } from './banco-da-conta.ts';

const FOTOS = ['novo-deposito', 'higiene-beleza', 'campanha-inverno'];

/** Appointments and visits of the technicians, which no table of the download holds. */
export function marcaPrimeirasVisitas(banco: BancoDaConta, hoje: Date): void {
  const produtos = banco.linhas<ProdutoOferecido>('SELECT id, nome, codigoBarra FROM PRODUTO ORDER BY id LIMIT 20');
  const fotos = FOTOS.map((nome) => readFileSync(new URL(`../dados/noticia-${nome}.jpg`, import.meta.url)));
  for (const { usuarioId } of TECNICOS) {
    const nomeUsuario = banco.conta.logins.find(({ loginId }) => loginId === usuarioId)?.usuarioNome;
    const visitas = geraVisitas(usuarioId, empresasDe(banco, usuarioId), produtos, hoje);
    for (const { agendamento, visita, fotos: quantas } of visitas) {
      const uuid = randomUUID();
      const id = banco.guarda('agendamento', { ...agendamento, nomeUsuario, uuid }, { chave: uuid });
      // An appointment without a visit is kept, but has nothing further to store.
      if (!visita) continue;
      const codigo = banco.guarda('visita', { ...visita, codigoAgendamento: id }, { chave: id });
      for (let i = 0; i < quantas; i++) {
        const foto = { codigo, nome: `${uuid}_foto-${i + 1}`, tipo: 'image/jpeg', isEvidencia: true };
        const arquivo = banco.guarda('arquivoDaVisita', foto, { chave: `${codigo} ${foto.nome}` });
        // The 3 is the length of FOTOS. With id 7 the pictures are number 1, 2, 0 and so on, so
        // appointments with neighbouring ids begin with different ones.
        banco.guardaArquivo(`visitas-arquivos/${arquivo}`, { tipo: foto.tipo, conteudo: fotos[(id + i) % 3] });
      }
    }
  }
}

function empresasDe(banco: BancoDaConta, usuarioId: number): EmpresaVisitada[] {
  // 18 characters is the length of a CNPJ written with its punctuation; a CPF written so has 14
  // and drops out.
  return banco.linhas<EmpresaVisitada>(
    `SELECT c.razaoSocial, c.cpfCnpj AS cnpj, e.logradouro || ', ' || e.numero AS endereco, e.cidade, e.uf,
            c.nomeContatoUm, c.telefoneContatoUm, c.emailContatoUm
       FROM CLIENTE c JOIN CLIENTE_VENDEDOR v ON v.clienteId = c.id JOIN VENDEDOR s ON s.id = v.vendedorId
       JOIN cliente_endereco e ON e.clienteId = c.id
      WHERE s.usuarioId = ? AND length(c.cpfCnpj) = 18 ORDER BY c.id LIMIT 12`,
    usuarioId,
  );
}
