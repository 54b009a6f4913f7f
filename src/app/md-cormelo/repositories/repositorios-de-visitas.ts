import { Service } from '@angular/core';
import { sql, valor } from '../../public/providers/banco/trecho';
import { type LinhaDeVisitas, repositorioDeVisitas } from './generic-cormelo.repository';

type ArquivoGuardado = LinhaDeVisitas<'ARQUIVOS_VISITAS'>;

@Service()
export class ProdutosVisitaRepository extends repositorioDeVisitas('PRODUTOS_VISITA') {}
@Service()
export class FichaTecnicaRepository extends repositorioDeVisitas('FICHA_TECNICA') {}
@Service()
export class MunicipiosVisitaRepository extends repositorioDeVisitas('MUNICIPIOS_VISITA') {}
@Service()
export class ClientesVisitaRepository extends repositorioDeVisitas('CLIENTES_VISITA') {}

@Service()
export class ArquivosVisitasRepository extends repositorioDeVisitas('ARQUIVOS_VISITAS') {
  /** For integrations: the app itself does not call this. The file's bytes as the JSON list of their values. */
  async insertBlobArquivosVisitas(codigo: number, nome: string, tipo: string, dados: ArrayBuffer): Promise<void> {
    await this.insertBatch([{ codigo, nome, tipo, arquivo: JSON.stringify([...new Uint8Array(dados)]) }]);
  }

  /** Answers the rows of that name that were there. */
  async troca(novo: Pick<ArquivoGuardado, 'nome' | 'tipo' | 'arquivo'>): Promise<ArquivoGuardado[]> {
    const antes = await this.findAllBy({ nome: novo.nome });
    const apaga = sql`DELETE FROM ARQUIVOS_VISITAS WHERE nome = ${valor(novo.nome)}`;
    await this.sqliteProvider.executeBatch([apaga, this.sqlInsert(novo)]);
    return antes;
  }

  async retira(nome: string): Promise<ArquivoGuardado[]> {
    const antes = await this.findAllBy({ nome });
    await this.deleteBy({ nome });
    return antes;
  }

  /** Of visits that began before this day, yyyy-mm-dd, and wait for nothing on this device. */
  findAllEnviadosAntesDe(dia: string): Promise<Pick<ArquivoGuardado, 'nome'>[]> {
    return this.findGeneric(
      `SELECT arq.nome
         FROM ARQUIVOS_VISITAS arq
         JOIN AGENDAMENTO_VISITAS ag ON ag.uuid = substr(arq.nome, 1, length(ag.uuid)) AND ag.uuid <> ''
         JOIN VISITAS vis ON vis.codigoAgendamento = ag.id
        WHERE vis.dataVisita < ? AND vis.status NOT IN (1, 6)`,
      [dia],
    );
  }
}
