import { inject, Service } from '@angular/core';
import { FalhaExplicada } from '../../../public/lib/zumel/falha-explicada';
import { html, type TextoHtml } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import type { Trecho } from '../../../public/providers/banco/trecho';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import { arredonda } from '../../../public/util/arredonda';
import { reais } from '../../../public/util/reais';
import { soma } from '../../../public/util/soma';
import { linhaVazia } from '../../../esquema/tabela';
import { VENDAS_MANTIDAS } from '../../../esquema/vendas-aparelho';
import { EnumStatusPedido, type ItemPedidoTempModel } from '../../model/pedido.model';
import {
  BonificacaoVerbaPedidoRepository,
  type LinhaBonificada,
  type VerbaDoPedido,
} from '../../repositories/bonificacao-verba-pedido.repository';
import { ItemPedidoTempRepository } from '../../repositories/item-pedido-temp.repository';
import { LinhasDoDestino } from '../../repositories/linhas-do-destino';
import { type ProdutoDaVerba, ProdutoRepository } from '../../repositories/produto.repository';
import { ehBonificacao } from '../../regras/tipo-de-venda';
import { PedidoUtil } from '../../util/pedido.util';
import { InsercaoDaConta } from '../../precos/insercao-da-conta';

/** The order cannot take the product at all. */
class SemPreco extends FalhaExplicada {}

/** Bonus units of the open order that the budgets pay which its own lines earn. */
@Service()
export class BonificacaoPorVerba {
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly messageService = inject(MessageService);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly insercaoDaConta = inject(InsercaoDaConta);
  private readonly verbaRepository = inject(BonificacaoVerbaPedidoRepository);
  private readonly itemRepository = inject(ItemPedidoTempRepository);
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly linhasDoDestino = inject(LinhasDoDestino);

  /** Brings the stored budgets of the order in line with its lines. Those of a sent order stay as they went. */
  async atualizaVerba(): Promise<readonly VerbaDoPedido[]> {
    const pedido = this.pedidoUtil.pedidoTemp();
    if (!pedido?.id) return [];
    const lidas = await this.pedidoUtil.aposGravar(() => this.verbaRepository.findAllDasLinhas(pedido));
    const ganhas = ehBonificacao(pedido) ? lidas.map((verba) => ({ ...verba, valorVerbaGerado: 0 })) : lidas;
    const verbas = ganhas.filter(
      ({ valorVerbaGerado, valorVerbaConsumido }) => valorVerbaGerado || valorVerbaConsumido,
    );
    if (pedido.statusPedido === EnumStatusPedido.ENVIADO || !(await this.verbaRepository.tableExists())) return verbas;
    await this.verbaRepository.substitui(pedido.id, verbas);
    return verbas;
  }

  /** What is left of the order's budgets, where it still pays a product. */
  async porUsar(): Promise<number> {
    const sobras = await Promise.all(
      (await this.atualizaVerba()).map(async (verba) => {
        const sobra = arredonda(verba.valorVerbaGerado - verba.valorVerbaConsumido, 2);
        if (sobra <= 0) return 0;
        const produtos = await this.produtosDaVerba(verba);
        const paga = produtos.some(({ estoque, quantidadeBonificada, multiplicadorVerba, valorVerba }) => {
          const unidades = Math.max(multiplicadorVerba, 1);
          return (estoque ?? 0) - (quantidadeBonificada ?? 0) >= unidades && unidades * valorVerba <= sobra;
        });
        return paga ? sobra : 0;
      }),
    );
    return soma(sobras, (sobra) => sobra, 2);
  }

  /** Whoever sells less after giving bonus units may owe them to a budget. */
  async recusa(): Promise<TextoHtml | undefined> {
    const verbas = await this.atualizaVerba();
    const estourada = verbas.find(
      ({ valorVerbaGerado, valorVerbaConsumido }) => valorVerbaConsumido > valorVerbaGerado,
    );
    if (!estourada) return undefined;
    const { descricao, valorVerbaGerado, valorVerbaConsumido } = estourada;
    return html`A verba <b>${descricao}</b> gerou ${reais(valorVerbaGerado)}, mas os produtos bonificados consomem
      <b>${reais(valorVerbaConsumido)}</b>!<br /><br />Bonifique menos para finalizar o pedido.`;
  }

  /** Takes bonus units back that no budget pays any more. False: the seller would rather look at them first. */
  async tiraSemVerba(): Promise<boolean> {
    const pedido = this.pedidoUtil.pedidoTemp();
    const linhas = pedido ? await this.verbaRepository.findAllSemVerba(pedido) : [];
    if (!linhas.length) return true;
    const nomes = linhas.map(({ produtoNomeStr }) => html`<br /><b>${produtoNomeStr}</b>`);
    const texto = html`Nenhuma verba deste pedido paga as unidades bonificadas de:<br />${nomes}`;
    if (!(await this.messageService.alertaComRetorno('atencao', texto, 'Tirar as unidades', 'Voltar'))) return false;
    await this.muda(linhas.flatMap((linha) => this.bonifica(linha, null)));
    return true;
  }

  /** What the budget can give, with what the order takes of it by now. Their stock is what the rest of the order leaves. */
  async produtosDaVerba(verba: Pick<VerbaDoPedido, 'verbaId' | 'empresaId'>): Promise<ProdutoDaVerba[]> {
    const pedido = this.pedidoUtil.pedidoTemp();
    if (!pedido) return [];
    const { empresaId } = verba;
    const [{ passos }, produtos, linhas, noPedido] = await Promise.all([
      this.insercaoDaConta.insercao(),
      this.produtoRepository.findAllByVerba(verba, pedido),
      this.itemRepository.findAllBy({ pedidoTempId: pedido.id, empresaId }),
      this.linhasDoDestino.noPedido(pedido.id, empresaId),
    ]);
    return produtos.map((produto) => {
      const bonificada = linhas.find((linha) => linha.produtoId === produto.id && linha.quantidadeBonificada);
      const quantidadeBonificada = bonificada?.quantidadeBonificada ?? null;
      const porCaixa = passos.regras.unidadesNoEstoque(produto);
      const daEmpresa = Math.floor((produto.estoque ?? 0) / porCaixa);
      const estoque = daEmpresa - noPedido(produto.id) + (quantidadeBonificada ?? 0);
      return { ...produto, estoque, quantidadeBonificada, porCaixa };
    });
  }

  /** Each quantity takes the place of the former one, on the line of the budget's company that sells the product if there is one. */
  async inserirItensPorVerba(
    produtos: readonly ProdutoDaVerba[],
    { empresaId }: Pick<VerbaDoPedido, 'empresaId'>,
  ): Promise<void> {
    const linhas = await this.itemRepository.findAllBy({ pedidoTempId: this.pedidoUtil.pedidoTemp()?.id, empresaId });
    const gravacoes = await Promise.all(
      produtos.map(async (produto) => {
        const quantidade = produto.quantidadeBonificada || null;
        const linha = verificaProdutosDeVendaNoPedido(linhas, produto);
        if (linha) return this.bonifica(linha, quantidade);
        return quantidade ? [await this.semCompra(produto, empresaId, quantidade)] : [];
      }),
    );
    await this.muda(gravacoes.flat());
  }

  private async muda(gravacoes: readonly Trecho[]): Promise<void> {
    await this.pedidoUtil.mudaLinhas(() => this.banco.executeBatch(gravacoes));
    await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
    await this.atualizaVerba();
  }

  /** A line that sells nothing goes with its bonus units. */
  private bonifica({ id, quantidadeComprada }: LinhaBonificada, quantidadeBonificada: number | null): Trecho[] {
    return quantidadeComprada || quantidadeBonificada
      ? [this.itemRepository.sqlUpdate({ id, quantidadeBonificada })]
      : [this.itemRepository.sqlExcluir(id)];
  }

  /** A line at the price that a sale of the company would begin with, but without a bought quantity. */
  private async semCompra(produto: ProdutoDaVerba, empresaId: number, quantidadeBonificada: number): Promise<Trecho> {
    const { passos } = await this.insercaoDaConta.insercao();
    const lidos = await passos.carregarProduto(produto, 'venda', { comInformacoes: false });
    const dados = lidos && {
      ...lidos,
      itemPedidoTemp: null,
      tabelasPreco: lidos.tabelasPreco.filter((preco) => preco.empresaId === empresaId),
    };
    const preco = dados && passos.linhaInicial(dados);
    if (!preco) throw new SemPreco(`${produto.nome} não tem preço neste pedido.`);
    const nova = { ...passos.linhaDoPedido(passos.comeca(dados, preco, 0)), quantidadeBonificada };
    return this.itemRepository.sqlInsert({ ...linhaVazia(VENDAS_MANTIDAS.item_pedido_temp), ...nova });
  }
}

/** The line that has bonus units of the product already, else the last one that sells it. */
function verificaProdutosDeVendaNoPedido(linhas: readonly ItemPedidoTempModel[], { id }: { id: number }) {
  const doProduto = linhas.filter(({ produtoId }) => produtoId === id);
  return doProduto.find(({ quantidadeBonificada }) => quantidadeBonificada) ?? doProduto.at(-1);
}
