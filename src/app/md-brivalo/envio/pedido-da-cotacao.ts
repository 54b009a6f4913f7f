import { inject, Service } from '@angular/core';
import { linhaVazia } from '../../esquema/tabela';
import { VENDAS_MANTIDAS, VENDAS_TRABALHO } from '../../esquema/vendas-aparelho';
import { DateUtil } from '../../public/util/date.util';
import { IntegracaoDaConta } from '../contrato/integracao-da-conta';
import { EnumCotacao, EnumStatusPedido, type PedidoTempModel } from '../model/pedido.model';
import { travado } from '../regras/permissoes-do-pedido';
import { ItemPedidoTempRepository } from '../repositories/item-pedido-temp.repository';
import { LinhasDoDestino } from '../repositories/linhas-do-destino';
import { PedidoNovo } from '../repositories/pedido-novo';
import { PedidoTempMultiempresaRepository } from '../repositories/pedido-temp-multiempresa.repository';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { PedidoUtil } from '../util/pedido.util';
import { chaveDoPedido } from './corpo-do-pedido';
import { type Cotacao, CotacaoService, type ItemCotado, type PedidoCotado, recusados } from './cotacao.service';
import { CustosDasLinhas } from './custos-das-linhas';

const TABELAS = { ...VENDAS_MANTIDAS, ...VENDAS_TRABALHO };
/** The promotion that closes an order ends with its products. */
const SEM_PROMOCAO_FECHADA = { promocaoId: 0, promocaoFechada: 0 };

/** The order that a quotation turns into. It has the key of the quotation, so there is only one. */
@Service()
export class PedidoDaCotacao {
  private readonly cotacaoService = inject(CotacaoService);
  private readonly custosDasLinhas = inject(CustosDasLinhas);
  private readonly dateUtil = inject(DateUtil);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly linhasDoDestino = inject(LinhasDoDestino);
  private readonly parteRepository = inject(PedidoTempMultiempresaRepository);
  private readonly pedidoNovo = inject(PedidoNovo);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly pedidoUtil = inject(PedidoUtil);

  async encontra(uuid: string): Promise<number | undefined> {
    return (await this.parteRepository.findOneBy({ pedidoZeltUUID: uuid }))?.pedidoTempId;
  }

  /** The client can't answer the quotation any more: an order that stayed open beside it waits for nobody. */
  async esquece(uuid: string): Promise<void> {
    const id = await this.encontra(uuid);
    if (id) await this.pedidoTempRepository.update({ id, cotacao: null });
  }

  /** As an open order of today, without the lines that the client has rejected, at the prices quoted. */
  async cria(cotado: PedidoCotado, { uuid, status }: Pick<Cotacao, 'uuid' | 'status'>): Promise<number> {
    const fora = recusados(cotado.itemPedidoDTOs);
    const aceitos = cotado.itemPedidoDTOs.filter((item) => !fora.includes(item));
    const doCabecalho = comColunas('pedido_temp', cotado);
    const pedido = {
      ...doCabecalho,
      ...(doCabecalho.promocaoFechada && !aceitos.length && SEM_PROMOCAO_FECHADA),
      statusPedido: EnumStatusPedido.ABERTO,
      dataPedido: this.dateUtil.hoje(),
      dataEnvioPedido: '',
      // The visit at which it was quoted has sold after all.
      agendaId: cotado.agendaId ?? 0,
      cotacao: status === 'PENDENTE' ? EnumCotacao.FORA : EnumCotacao.RESPONDIDA,
    };
    const partes = cotado.pedidosTempMultiempresa.map((parte, i) => ({
      ...comColunas('pedido_temp_multiempresa', parte),
      ...(i === 0 && { pedidoZeltUUID: uuid }),
    }));
    // The client reads the quotation, so it does not tell what the lines cost.
    const itens = await this.custosDasLinhas.completa(
      // What a kit allows is found out again when the order opens. A line of none stays one.
      aceitos.map((item) => ({ ...comColunas('item_pedido_temp', item), kitId: item.kitId === 0 ? 0 : null })),
      pedido,
    );
    const { digitaTermos } = this.integracaoDaConta.atual;
    const parcelas = (cotado.parcelas ?? []).map((parcela) => ({
      ...comColunas('parcela_pedido_temp', parcela),
      // Of the days on offer the quotation has only those that were ticked. Typed ones have no ticks.
      isChecked: Number(!parcela.vencimentoParcela && !digitaTermos),
    }));
    const locais = (cotado.pedidosNEmpresas ?? []).map((local) => comColunas('pedido_n_empresa_temp', local));
    await this.pedidoNovo.grava({ pedido, partes, itens, parcelas, locais });
    return (await this.encontra(uuid)) as number;
  }

  /**
   * Brings the client's answer into an order that stayed open beside its quotation, and names the products that went.
   * Once: what the seller puts back afterwards has been talked over.
   */
  async levaResposta(id: number, { itemPedidoDTOs }: PedidoCotado): Promise<string[]> {
    const pedido = await this.pedidoTempRepository.findOne(id);
    if (!pedido || pedido.cotacao === EnumCotacao.RESPONDIDA || travado(pedido)) return [];
    await this.pedidoUtil.abrePedidoSelecionado(id);
    const saem = await this.linhasRecusadas(id, itemPedidoDTOs);
    const ids = saem.map((linha) => linha.id);
    if (ids.length) await this.pedidoUtil.mudaLinhas(() => this.linhasDoDestino.excluir('venda', id, ids));
    await this.pedidoTempRepository.update({ id, cotacao: EnumCotacao.RESPONDIDA });
    await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
    if (pedido.promocaoFechada && !this.pedidoUtil.produtosInseridosPedido().length) {
      await this.pedidoUtil.salvarPedidoTemp(SEM_PROMOCAO_FECHADA, this.pedidoUtil.pedidosTempMultiempresa());
    }
    this.pedidoUtil.limpaPedidoTemp();
    return saem.map(({ produtoNomeStr }) => produtoNomeStr);
  }

  /**
   * Asks what became of a quotation that is out. Answers what the client has refused in it and the order still has; the
   * quotation stays out until that has gone.
   */
  async confere({ id, cotacao, dataEnvioPedido }: PedidoTempModel): Promise<string[]> {
    if (cotacao !== EnumCotacao.FORA) return [];
    const uuid = chaveDoPedido({ partes: await this.parteRepository.findAllByPedido(id) });
    const atual = (await this.cotacaoService.doLogin()).find((outra) => outra.uuid === uuid);
    // Another device may have deleted it, and with it the client's answer: the seller is asked then too.
    const semResposta = atual ? atual.status === 'PENDENTE' : !dataEnvioPedido;
    if (semResposta) return [];
    const { itemPedidoDTOs = [] } = atual ? (JSON.parse(atual.json) as PedidoCotado) : {};
    const recusadas = await this.linhasRecusadas(id, itemPedidoDTOs);
    if (!recusadas.length) {
      await this.pedidoTempRepository.update({ id, cotacao: atual ? EnumCotacao.RESPONDIDA : null });
    }
    return recusadas.map(({ produtoNomeStr }) => produtoNomeStr);
  }

  private async linhasRecusadas(pedidoTempId: number, cotados: readonly ItemCotado[]) {
    const fora = recusados(cotados);
    const linhas = await this.itemPedidoTempRepository.findAllByOrderingBy(['id'], { pedidoTempId });
    return linhas.filter(({ produtoId, empresaId, kitId }) =>
      fora.some(
        (item) =>
          item.produtoId === produtoId &&
          item.empresaId === empresaId &&
          // Unless nobody knows yet whether a kit has brought the line.
          (kitId === null || kitId === (item.kitId ?? 0)),
      ),
    );
  }
}

/** Only what the table has of it: the text comes from outside. */
function comColunas<T extends keyof typeof TABELAS>(tabela: T, dados: object) {
  const { id: _, ...vazia } = linhaVazia(TABELAS[tabela]);
  const daTabela = Object.entries(dados).filter(([coluna]) => coluna in vazia);
  return { ...vazia, ...Object.fromEntries(daTabela) };
}
