import { inject, Service } from '@angular/core';
import type { Aliquotas } from '../regras/impostos';
import { LeUmaVez } from '../repositories/le-uma-vez';
import { AliquotaIcmsRepository } from '../repositories/repositorios-simples';
import type { ProdutoNaVenda } from './dados-da-negociacao';

/** Reads the rates of `calculaSt` where they stand in ALIQUOTA_ICMS. */
@Service()
export class AliquotaIcmsUtil {
  private readonly leUmaVez = inject(LeUmaVez);
  private readonly aliquotaRepository = inject(AliquotaIcmsRepository);

  /** By the fiscal class of the client and the ICMS group of the product; without a row no ST applies. */
  async aliquotas({ cliente, produto }: Pick<ProdutoNaVenda, 'cliente' | 'produto'>): Promise<Aliquotas | undefined> {
    const grupos = {
      classificacaoCliente: cliente?.classificacaoFiscal ?? '',
      grupoProduto: produto.grupoIcmsSaida ?? '',
    };
    const taxas = await this.leUmaVez.le(`ICMS ${Object.values(grupos).join()}`, () =>
      this.aliquotaRepository.findAllBySeExiste(grupos),
    );
    return taxas.at(0);
  }
}
