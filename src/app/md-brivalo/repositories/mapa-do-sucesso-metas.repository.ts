import { Service } from '@angular/core';
import { repositorioDe } from './generic.repository';

/** What a shop promoter sold; every row carries the total of all promoters. */
export interface VendaPromotor {
  nome_promo: string;
  valor_mercadoria: number;
  valor_total_mercadoria: number;
}

@Service()
export class MapaDoSucessoMetasRepository extends repositorioDe('MAPA_SUCESSO_METAS') {
  findAllVendasPromotor() {
    return this.findGeneric<VendaPromotor>(
      `SELECT nome_promo, valor_mercadoria, SUM(valor_mercadoria) OVER () AS valor_total_mercadoria
         FROM mapa_sucesso_promovend_2023`,
    );
  }
}
