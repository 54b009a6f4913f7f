import { Service } from '@angular/core';
import { repositorioDeVisitas } from './generic-cormelo.repository';

@Service()
export class AgendamentoVisitasRepository extends repositorioDeVisitas('AGENDAMENTO_VISITAS') {}
@Service()
export class VisitasRepository extends repositorioDeVisitas('VISITAS') {}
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
  /** The bytes of a visit's file are kept as the JSON list of their values. */
  async insertBlobArquivosVisitas(codigo: number, nome: string, tipo: string, dados: ArrayBuffer): Promise<void> {
    await this.insertBatch([{ codigo, nome, tipo, arquivo: JSON.stringify([...new Uint8Array(dados)]) }]);
  }
}
