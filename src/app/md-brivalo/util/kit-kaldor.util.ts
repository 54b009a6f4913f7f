import { inject, Service, signal } from '@angular/core';
import { html } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import { Relogio } from '../../public/relogio';
import { agrupaPor } from '../../public/util/agrupa-por';
import { carimboDoDia, dataDoBanco } from '../../public/util/dia';
import type { LinhaDe } from '../model/linha';
import { paramIn } from '../../public/providers/banco/condicao';
import type { PedidoTempModel } from '../model/pedido.model';
import { kitsNoPedido, vendidoAssim } from '../regras/kit';
import { ItemPedidoTempRepository } from '../repositories/item-pedido-temp.repository';
import { KitRepository } from '../repositories/kit.repository';
import { KitProdutoRepository } from '../repositories/kit-produto.repository';
import { PromocaoProdutoRepository } from '../repositories/promocao-produto.repository';
import { PromocaoRepository } from '../repositories/promocao.repository';
import type { ItemDaLista } from '../repositories/repositorio-itens';
import { PedidoUtil } from './pedido.util';
import { PrecosNoPrazo } from './precos-no-prazo';

/** Products sold together; `id` is the promotion that their lines carry. */
export interface Kit {
  id: number;
  empresaId: number;
  descricao: string;
  tipoPromocao?: string;
  /** Accounts that know their kits only as promotions have no value. */
  valor?: number | null;
  /** The end of its promotion. */
  dataHoraFim?: string | null;
  estaInseridoPedido?: boolean;
  quantidadeInseridaKit?: number;
  /** It lies in the order, but is no longer sold like that: it can only be taken out. */
  soSai?: boolean;
}

export interface ProdutoDoKit {
  produtoId: number;
  /** Units in one kit. */
  quantidadeNoKit: number;
  /** The price that the promotion sets, if it sets one. */
  promocao: LinhaDe<'promocao_produto'> | undefined;
}

/** The kits of every integration but VORLAN and TEMBRA. */
@Service()
export class KitKaldorUtil {
  private readonly kitRepository = inject(KitRepository);
  private readonly kitProdutoRepository = inject(KitProdutoRepository);
  private readonly promocaoRepository = inject(PromocaoRepository);
  private readonly promocaoProdutoRepository = inject(PromocaoProdutoRepository);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly precosNoPrazo = inject(PrecosNoPrazo);
  private readonly relogio = inject(Relogio);
  private readonly messageService = inject(MessageService);

  /** A tap on a kit opens nothing meanwhile. */
  readonly deletandoKit = signal(false);

  async kitsDasEmpresas(empresasIds: readonly number[], pedidoTemp?: PedidoTempModel): Promise<Kit[]> {
    const kits: Kit[] = (await this.kitRepository.tableExists())
      ? await this.kitRepository.findAllComFim({ empresaId: paramIn(empresasIds) })
      : await this.promocaoRepository.findAllPromocaoFechadaWithEmpresa(empresasIds);
    const marcados = await Promise.all(kits.map((kit) => this.setarIconeKitInserido(kit, pedidoTemp)));
    return marcados.filter((kit) => kit.estaInseridoPedido || !this.acabou(kit));
  }

  /** One that the order holds. The last download may have taken it away. */
  async kit(id: number, empresaId: number): Promise<Kit> {
    const [kit] = (await this.kitRepository.tableExists())
      ? await this.kitRepository.findAllComFim({ id, empresaId })
      : [];
    return (
      kit ?? (await this.promocaoRepository.findOneBy({ id, empresaId })) ?? { id, empresaId, descricao: `Kit ${id}` }
    );
  }

  /** What the kit that has brought a line is called; nothing for one that stands alone. */
  async nomesDosKits(
    linhas: readonly Pick<ItemDaLista, 'kitId' | 'empresaId'>[],
  ): Promise<(linha: Pick<ItemDaLista, 'kitId' | 'empresaId'>) => string | undefined> {
    const chave = ({ kitId, empresaId }: (typeof linhas)[number]) => `${kitId} ${empresaId}`;
    const deKits = new Map(linhas.filter(({ kitId }) => kitId).map((linha) => [chave(linha), linha]));
    const lidos = [...deKits].map(async ([kit, { kitId, empresaId }]) => {
      return [kit, (await this.kit(kitId!, empresaId)).descricao] as const;
    });
    const nomes = new Map(await Promise.all(lidos));
    return (linha) => nomes.get(chave(linha));
  }

  /** Its lines in the open order. */
  noPedido({ id, empresaId }: Pick<Kit, 'id' | 'empresaId'>): ItemDaLista[] {
    return this.pedidoUtil
      .produtosInseridosPedido()
      .filter((linha) => linha.kitId === id && linha.empresaId === empresaId);
  }

  /** With the marks whether, and how often, the order holds the kit. */
  async setarIconeKitInserido(kit: Kit, pedidoTemp?: PedidoTempModel): Promise<Kit> {
    const linhas = pedidoTemp ? this.noPedido(kit) : [];
    if (!linhas.length) return { ...kit, quantidadeInseridaKit: 0, estaInseridoPedido: false, soSai: false };
    const [produtos, faltam] = await Promise.all([this.produtosDoKit(kit), this.produtosForaDaLista(kit)]);
    return {
      ...kit,
      quantidadeInseridaKit: kitsNoPedido(produtos, linhas),
      estaInseridoPedido: true,
      soSai: this.acabou(kit) || faltam.length > 0 || !vendidoAssim(produtos, linhas),
    };
  }

  /** At the end of its last day. */
  private acabou({ dataHoraFim }: Kit): boolean {
    return !!dataHoraFim && carimboDoDia(dataHoraFim) < carimboDoDia(dataDoBanco(this.relogio.agora()));
  }

  /** With the prices that the kit sets under the payment condition of the open order. */
  async produtosDoKit(kit: Pick<Kit, 'id' | 'empresaId'>): Promise<ProdutoDoKit[]> {
    const { id, empresaId } = kit;
    const [noPrazo, degraus, doKit] = await Promise.all([
      this.precosNoPrazo.fixosNoPrazo(this.pedidoUtil.pedidoTemp()),
      this.promocaoProdutoRepository.findAllByOrderingBy(['quantidadeCombo', 'id'], { promocaoId: id, empresaId }),
      this.kitProdutoRepository.findAllByKitProduto(id, empresaId),
    ]);
    const vendidos = degraus.filter(({ brinde }) => brinde !== 'S');
    const daPromocao = new Map(
      agrupaPor(vendidos, ({ produtoId }) => produtoId).map((passos) => [passos[0].produtoId, passos[0]]),
    );
    // Accounts without a table of kits know them as promotions.
    return (doKit.length ? doKit : [...daPromocao.values()]).map(({ produtoId }) => {
      const promocao = daPromocao.get(produtoId);
      return {
        produtoId,
        quantidadeNoKit: promocao?.quantidadeCombo || 1,
        promocao: promocao && { ...promocao, precoProduto: noPrazo(promocao.precoProduto) },
      };
    });
  }

  /** The products of the kit that the seller cannot sell. */
  async produtosForaDaLista(kit: Pick<Kit, 'id' | 'empresaId'>): Promise<{ produtoId: number }[]> {
    return (await this.temTabelaDeKits(kit))
      ? this.kitProdutoRepository.findAllProdutosDoKit(kit.id, kit.empresaId)
      : this.promocaoProdutoRepository.findAllProdutosDaPromocao(kit.id, kit.empresaId);
  }

  /** Whether the kit is gone from the order after the question. */
  async perguntaEExclui(kit: Kit): Promise<boolean> {
    this.deletandoKit.set(true);
    try {
      const texto = html`Deseja excluir o <text>KIT<br /><br /><b>${kit.descricao}</b></text
        ><br /><br />
        do pedido?`;
      if (!(await this.messageService.alertaComRetorno('deleteItem', texto, 'Excluir'))) return false;
      await this.deletandoKitDoPedido(kit.id, kit.empresaId);
      await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
      return true;
    } finally {
      this.deletandoKit.set(false);
    }
  }

  /** Lines of the same products that were sold apart stay. */
  async deletandoKitDoPedido(kitId: number, empresaId: number): Promise<void> {
    const pedidoTempId = this.pedidoUtil.pedidoTemp()?.id;
    if (!pedidoTempId) return;
    const doKit = { pedidoTempId, empresaId, kitId };
    await this.pedidoUtil.mudaLinhas(() => this.itemPedidoTempRepository.deleteBy(doKit));
  }

  private async temTabelaDeKits({ id: kitId, empresaId }: Pick<Kit, 'id' | 'empresaId'>): Promise<boolean> {
    if (!(await this.kitProdutoRepository.tableExists())) return false;
    return (await this.kitProdutoRepository.findOneBy({ kitId, empresaId })) !== undefined;
  }
}
