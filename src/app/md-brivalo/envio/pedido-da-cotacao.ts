import { inject, Service } from '@angular/core';
import { linhaVazia } from '../../esquema/tabela';
import { VENDAS_MANTIDAS } from '../../esquema/vendas-aparelho';
import { DateUtil } from '../../public/util/date.util';
import { EnumStatusPedido } from '../model/pedido.model';
import { PedidoNovo } from '../repositories/pedido-novo';
import { PedidoTempMultiempresaRepository } from '../repositories/pedido-temp-multiempresa.repository';
import { type PedidoCotado, rejeitado } from './cotacao.service';
import { CustosDasLinhas } from './custos-das-linhas';

/** The order that a quotation turns into. It has the key of the quotation, so there is only one. */
@Service()
export class PedidoDaCotacao {
  private readonly custosDasLinhas = inject(CustosDasLinhas);
  private readonly dateUtil = inject(DateUtil);
  private readonly parteRepository = inject(PedidoTempMultiempresaRepository);
  private readonly pedidoNovo = inject(PedidoNovo);

  async encontra(uuid: string): Promise<number | undefined> {
    return (await this.parteRepository.findOneBy({ pedidoZeltUUID: uuid }))?.pedidoTempId;
  }

  /** As an open order of today, without the lines that the client has rejected, at the prices quoted. */
  async cria(cotado: PedidoCotado, uuid: string): Promise<number> {
    const pedido = {
      ...comColunas('pedido_temp', cotado),
      statusPedido: EnumStatusPedido.ABERTO,
      dataPedido: this.dateUtil.hoje(),
      dataEnvioPedido: '',
      // The visit at which it was quoted has sold after all.
      agendaId: cotado.agendaId ?? 0,
    };
    const partes = cotado.pedidosTempMultiempresa.map((parte, i) => ({
      ...comColunas('pedido_temp_multiempresa', parte),
      ...(i === 0 && { pedidoZeltUUID: uuid }),
    }));
    const aceitos = cotado.itemPedidoDTOs.filter((item) => !rejeitado(item));
    // The client reads the quotation, so it does not tell what the lines cost.
    const itens = await this.custosDasLinhas.completa(
      aceitos.map((item) => comColunas('item_pedido_temp', item)),
      cotado.clienteId,
    );
    const parcelas = (cotado.parcelas ?? []).map((parcela) => ({
      ...comColunas('parcela_pedido_temp', parcela),
      // Of the days on offer the quotation has only those that were ticked.
      isChecked: Number(!parcela.vencimentoParcela),
    }));
    await this.pedidoNovo.grava({ pedido, partes, itens, parcelas });
    return (await this.encontra(uuid)) as number;
  }
}

/** Only what the table has of it: the text comes from outside. */
function comColunas<T extends keyof typeof VENDAS_MANTIDAS>(tabela: T, dados: object) {
  const { id: _, ...vazia } = linhaVazia(VENDAS_MANTIDAS[tabela]);
  const daTabela = Object.entries(dados).filter(([coluna]) => coluna in vazia);
  return { ...vazia, ...Object.fromEntries(daTabela) };
}
