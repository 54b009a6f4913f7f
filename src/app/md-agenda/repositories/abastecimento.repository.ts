/*
 * Lists the refuellings of the agenda database, each with the model of its vehicle.
 */
import { Service } from '@angular/core';
import { type LinhaDaAgenda, repositorioDaAgenda } from './generic-agenda.repository';

@Service()
export class AbastecimentoRepository extends repositorioDaAgenda('ABASTECIMENTO') {
  /** The last refuelling first. A private vehicle has no model. */
  buscaListaAbastecimentoComVeiculo(): Promise<(LinhaDaAgenda<'ABASTECIMENTO'> & { modelo: string | null })[]> {
    // The subquery gives null where no VEICULO row has the plate, so such a refuelling still comes
    // out.
    return this.findGeneric(
      `SELECT abast.*, (SELECT modelo FROM VEICULO WHERE placa = abast.placa) AS modelo
         FROM ABASTECIMENTO abast ORDER BY abast.id DESC`,
    );
  }
}
