import { computed, inject, type Signal, signal } from '@angular/core';
import { LoaderService } from '../../../../public/lib/zumel/loader.service';
import { html } from '../../../../public/lib/zumel/html';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { EnvioDaCestaOl } from '../../../envio/envio-da-cesta-ol';
import type { LinhaDe } from '../../../model/linha';
import { paramIn } from '../../../../public/providers/banco/condicao';
import { EnumStatusPedido, type PedidoTempModel } from '../../../model/pedido.model';
import { soma } from '../../../regras/numero';
import { prazosPelosMinimos } from '../../../regras/prazos';
import { ItemPedidoTempOlRepository } from '../../../repositories/item-pedido-temp-ol.repository';
import { PedidoTempOlRepository } from '../../../repositories/pedido-temp-ol.repository';
import { PrazoRepository } from '../../../repositories/prazo.repository';
import { CondOlRepository, PrazoOlRepository } from '../../../repositories/repositorios-simples';
import type { TotalPorFabricante } from '../../../repositories/totais-por-fabricante';

export type ItemDaCesta = Awaited<ReturnType<ItemPedidoTempOlRepository['findAllPorPedidoTemp']>>[number];

/** What a logistics operator delivers beside the order: a basket for each supplier, with one term for all of them. */
export class CestaOl {
  private readonly envioDaCestaOl = inject(EnvioDaCestaOl);
  private readonly cestaRepository = inject(PedidoTempOlRepository);
  private readonly itemRepository = inject(ItemPedidoTempOlRepository);
  private readonly prazoRepository = inject(PrazoRepository);
  private readonly prazoOlRepository = inject(PrazoOlRepository);
  private readonly condOlRepository = inject(CondOlRepository);
  private readonly messageService = inject(MessageService);
  private readonly loader = inject(LoaderService);

  readonly produtosOlInseridosPedido = signal<readonly ItemDaCesta[]>([]);
  readonly totaisOl = signal<readonly TotalPorFabricante[]>([]);
  readonly prazosOl = signal<readonly LinhaDe<'PRAZO_OL'>[]>([]);
  private readonly cestas = signal<readonly LinhaDe<'pedido_temp_ol'>[]>([]);
  private readonly abertas = computed(() =>
    this.cestas().filter(({ statusPedido }) => statusPedido !== EnumStatusPedido.ENVIADO),
  );
  readonly prazoOlSelecionado = computed(() => (this.abertas()[0] ?? this.cestas()[0])?.codigoPrazo);
  readonly pedidosOlEnviados = computed(() => this.cestas().length > 0 && !this.abertas().length);

  constructor(private readonly pedidoTemp: Signal<PedidoTempModel | undefined>) {}

  async carrega(): Promise<void> {
    const pedido = this.pedidoTemp();
    if (!pedido?.id) return;
    await this.cestaRepository.excluiVazios(pedido.id);
    const [itens, cestas, totais] = await Promise.all([
      this.itemRepository.findAllPorPedidoTemp(pedido.id),
      this.cestaRepository.findAllByOrderingBy(['id'], { pedidoTempId: pedido.id }),
      this.itemRepository.findTotaisPorFabricante(pedido.id),
    ]);
    this.produtosOlInseridosPedido.set(itens);
    this.cestas.set(cestas);
    this.totaisOl.set(totais);
    this.prazosOl.set(itens.length ? await this.carregarPrazosOl(pedido, itens) : []);
  }

  enviado({ pedidoTempOlId }: ItemDaCesta): boolean {
    return !this.abertas().some(({ id }) => id === pedidoTempOlId);
  }

  /** Each basket that was not sent takes the term as its own policy has it. */
  readonly touchAtualizarPrazo = toque('escolher o prazo da cesta!', async (codigoPrazo: number) => {
    const { empresaId = 0 } = this.pedidoTemp() ?? {};
    const semPrazo: string[] = [];
    for (const { id, tabelaPrecoId, fabricanteNome } of this.abertas()) {
      const prazo = await this.prazoOlRepository.findOneBy({ codigoPrazo, tabelaPrecoId, empresaId });
      if (prazo) await this.cestaRepository.update({ id, codigoPrazo, descricaoPrazo: prazo.descricao });
      else semPrazo.push(fabricanteNome);
    }
    await this.carrega();
    if (!semPrazo.length) return;
    const texto = html`Esse prazo não existe na política de <b>${semPrazo.join(', ')}</b>.<br /><br />O prazo anterior
      continua valendo.`;
    await this.messageService.alertaComOk('atencao', texto);
  });

  readonly touchEnviarPedidoOlEmail = toque('enviar a cesta OL!', async () => {
    const pedidoId = this.pedidoTemp()?.id;
    if (!pedidoId) return;
    const enviada = await this.loader.durante(() => this.envioDaCestaOl.enviarPedidoOlEmail(pedidoId));
    await this.carrega();
    if (enviada) await this.messageService.sucssesLoading('Pedido OL enviado!');
  });

  readonly deleteProductOl = toque('excluir o produto da cesta!', async ({ produtoId, nome }: ItemDaCesta) => {
    const texto = html`<text>Deseja remover o produto abaixo?</text> <br /><br />
      <b>${nome}</b>`;
    if (!(await this.messageService.alertaComRetorno('deleteItem', texto, 'Excluir'))) return;
    await this.itemRepository.deleteBy({ produtoId, pedidoTempOlId: paramIn(this.abertas().map(({ id }) => id)) });
    await this.carrega();
  });

  private async carregarPrazosOl(pedido: PedidoTempModel, itens: readonly ItemDaCesta[]) {
    const { tabelaPrecoId: condOlId } = itens[itens.length - 1];
    const { clienteId, empresaId } = pedido;
    const [politica, prazos] = await Promise.all([
      this.condOlRepository.findOne(condOlId),
      this.prazoRepository.findPrazosPorPoliticaClienteEEmpresa({ condOlId, clienteId, empresaId }),
    ]);
    const total = soma(itens, (item) => (item.valorLiquidoItem + item.valorSt) * item.quantidadeComprada, 2);
    return prazosPelosMinimos(prazos, politica ?? { valorMinimoPedido: 0, valorMinimoParcela: 0 }, total);
  }
}
