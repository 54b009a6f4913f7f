/*
 * Opens the visits database under a chosen access level and makes appointments and visits with
 * default fields. The two makers return plain objects and store nothing; a test that needs them in
 * the database has to save them itself.
 */
import { TestBed } from '@angular/core/testing';
import type { AgendamentoVisitasModel, VisitasModel } from '../app/md-cormelo/model/visitas.model';
import { AgendamentoVisitasRepository } from '../app/md-cormelo/repositories/agendamento-visitas.repository';
import { VisitasRepository } from '../app/md-cormelo/repositories/visitas.repository';
import { CargaInicialUtil, type DadosGerais } from '../app/public/conta/carga-inicial.util';
import { SQLiteCormeloProvider } from '../app/public/providers/sqlite-cormelo.provider';

/** The visits database of the technician 157, without rows. */
export async function abreVisitas(usuarioVisitaAcesso = 'TECNICO') {
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    contaId: 1,
    usuarioNome: 'Marina',
    usuarioVisitaAcesso,
    vendedorEscolhido: { vendedorId: 57, usuarioId: 157 },
  } as DadosGerais;
  const banco = TestBed.inject(SQLiteCormeloProvider);
  banco.nomeDataBase = 'visitas.db';
  await banco.initDatabase();
  return { agendamentos: TestBed.inject(AgendamentoVisitasRepository), visitas: TestBed.inject(VisitasRepository) };
}

export function agendamento(dados: Partial<AgendamentoVisitasModel>): AgendamentoVisitasModel {
  const dia = { dataAgendamento: '2026-12-10T09:00:00' };
  // The uuid follows the id: 3 gives a3, and no id gives 1 and a1. Several appointments in one
  // test therefore need ids of their own.
  return { id: 1, uuid: `a${dados.id ?? 1}`, status: 0, usuarioId: 157, ...dia, ...dados } as AgendamentoVisitasModel;
}

export function visita(dados: Partial<VisitasModel>): VisitasModel {
  // By default it belongs to the default appointment, id 1, and takes place ten minutes after it.
  return { id: 1, codigoAgendamento: 1, status: 1, dataVisita: '2026-12-10T09:10:00', ...dados } as VisitasModel;
}
