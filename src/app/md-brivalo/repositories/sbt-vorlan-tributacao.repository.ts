import { Service } from '@angular/core';
import { repositorioDe } from './generic.repository';

@Service()
export class SbtVorlanTributacaoRepository extends repositorioDe('SBT_VORLAN_TRIBUTACAO') {
  /** The tax rules of a branch for a client's and a product's invoice tax group. */
  findAllTributacao(codFilial: number, idNfCliente: number, idNfProduto: number) {
    return this.findAllDaChave('idNfProduto', idNfProduto, { codFilial, idNfCliente });
  }
}
