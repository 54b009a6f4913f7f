import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { IntegracaoDaConta } from '../contrato/integracao-da-conta';
import type { PedidoTempModel } from '../model/pedido.model';
import { descontoDoCoeficiente, precoNoPrazo } from '../regras/preco-com-desconto';
import { PrazoPagamentoRepository } from '../repositories/prazo-pagamento.repository';
import { PrazoRepository } from '../repositories/prazo.repository';

type PrazoDoPedido = Pick<PedidoTempModel, 'codigoPrazo' | 'tabelaPrecoId' | 'empresaId'>;

/** What the payment term of the header does to the prices. */
@Service()
export class PrecosNoPrazo {
  private readonly prazoRepository = inject(PrazoRepository);
  private readonly prazoPagamentoRepository = inject(PrazoPagamentoRepository);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);

  /** From a table's price to that at the order's term; the same when there is no such term. */
  async noPrazo(pedido: PrazoDoPedido): Promise<(preco: number) => number> {
    const acrescimo = await this.acrescimo(pedido);
    return (preco) => (acrescimo ? precoNoPrazo(preco, acrescimo, this.validaFlagsUtil.casasDecimais) : preco);
  }

  /** The same for what a promotion or a kit sets: only a condition in the header changes that too. */
  async fixosNoPrazo(pedido: PrazoDoPedido | undefined): Promise<(preco: number) => number> {
    return pedido && this.integracaoDaConta.atual.usaPrazoPagamento ? this.noPrazo(pedido) : (preco) => preco;
  }

  /** The percentage that the order's term takes off a price; a negative one raises it. Undefined: the term is gone. */
  async acrescimo(pedido: PrazoDoPedido): Promise<number | undefined> {
    if (!pedido.codigoPrazo) return 0;
    if (this.integracaoDaConta.atual.usaPrazoPagamento) {
      const condicao = await this.prazoPagamentoRepository.findOneBy({ id: pedido.codigoPrazo });
      return condicao && descontoDoCoeficiente(condicao.coeficiente, this.validaFlagsUtil.casasDecimais);
    }
    const prazo = await this.prazoRepository.findOneByCodigoPrazo(pedido.codigoPrazo, pedido);
    return prazo && (prazo.acrescimoPrazo ?? 0);
  }
}
