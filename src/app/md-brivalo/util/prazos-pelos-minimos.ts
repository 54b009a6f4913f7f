import { inject, Service } from '@angular/core';
import type { PedidoTempMultiEmpresaModel, PrazoOferecido } from '../model/pedido.model';
import { menorPedido, prazosPelosMinimos } from '../regras/prazos';
import { PrazoRepository } from '../repositories/prazo.repository';
import { TabelaPrecoRepository } from '../repositories/tabela-preco.repository';

type Parte = Pick<PedidoTempMultiEmpresaModel, 'empresaId' | 'tabelaPrecoId' | 'valorTotal'>;

/** The payment terms of a company part whose price table asks for an order, or an instalment, of some size. */
@Service()
export class PrazosPelosMinimos {
  private readonly prazoRepository = inject(PrazoRepository);
  private readonly tabelaPrecoRepository = inject(TabelaPrecoRepository);

  /** `doVendedor`: his own minimum order, which comes before that of the price table. */
  async getPrazosVorlan(
    { empresaId, tabelaPrecoId, valorTotal }: Parte,
    clienteId: number,
    doVendedor: number | undefined,
  ): Promise<PrazoOferecido[]> {
    const [prazos, tabela] = await Promise.all([
      this.prazoRepository.findAllWithPrazoKitVorlan({ empresaId, tabelaPrecoId, clienteId }),
      this.tabelaPrecoRepository.findOneBy({ id: tabelaPrecoId, empresaId }),
    ]);
    const minimos = {
      valorMinimoPedido: doVendedor ?? tabela?.valorMinimoPedido,
      valorMinimoParcela: tabela?.valorMinimoParcela,
    };
    return prazosPelosMinimos(prazos, minimos, valorTotal).map((prazo) => {
      return { ...prazo, menorPedido: menorPedido(prazo, minimos) };
    });
  }
}
