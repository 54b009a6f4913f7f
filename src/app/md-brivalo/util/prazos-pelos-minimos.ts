import { inject, Service } from '@angular/core';
import type { PedidoTempMultiEmpresaModel, PrazoModel } from '../model/pedido.model';
import { prazosPelosMinimos } from '../regras/prazos';
import { PrazoRepository } from '../repositories/prazo.repository';
import { TabelaPrecoRepository } from '../repositories/tabela-preco.repository';

type Parte = Pick<PedidoTempMultiEmpresaModel, 'empresaId' | 'tabelaPrecoId' | 'valorTotal'>;

/** The payment terms of a company part whose price table asks for an order, or an instalment, of some size. */
@Service()
export class PrazosPelosMinimos {
  private readonly prazoRepository = inject(PrazoRepository);
  private readonly tabelaPrecoRepository = inject(TabelaPrecoRepository);

  async getPrazosVorlan({ empresaId, tabelaPrecoId, valorTotal }: Parte, clienteId: number): Promise<PrazoModel[]> {
    const [prazos, tabela] = await Promise.all([
      this.prazoRepository.findAllWithPrazoKitVorlan({ empresaId, tabelaPrecoId, clienteId }),
      this.tabelaPrecoRepository.findOneBy({ id: tabelaPrecoId, empresaId }),
    ]);
    return tabela ? prazosPelosMinimos(prazos, tabela, valorTotal) : prazos;
  }
}
