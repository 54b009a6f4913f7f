import { inject, Service } from '@angular/core';
import { html } from '../../../public/lib/zumel/html';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { EstoqueReguladorComponent } from '../../components/estoque-regulador/estoque-regulador.component';
import { AbreNegociacao } from '../../components/negociacao/abre-negociacao';
import type { Desfecho } from '../../components/negociacao/negociacao-base';
import { paramIn } from '../../../public/providers/banco/condicao';
import type { ProdutoEmNegociacao } from '../../precos/dados-da-negociacao';
import { KitRepository } from '../../repositories/repositorios-simples';
import type { Destino } from '../../repositories/linhas-do-destino';
import { PedidoUtil } from '../../util/pedido.util';

/** The ways from a listed product into the open order. */
@Service()
export class ProdutoNoPedido {
  private readonly abreNegociacao = inject(AbreNegociacao);
  private readonly janelaService = inject(JanelaService);
  private readonly kitRepository = inject(KitRepository);
  private readonly messageService = inject(MessageService);
  private readonly pedidoUtil = inject(PedidoUtil);

  negocia(
    produtoListagem: ProdutoEmNegociacao,
    destino: Destino,
    qutEstoqueRegulador = 0,
  ): Promise<Desfecho | undefined> {
    return this.abreNegociacao.abre({ produtoListagem, destino, qutEstoqueRegulador });
  }

  async negociaVarios(multiProdutos: readonly ProdutoEmNegociacao[], destino: Destino): Promise<void> {
    await this.abreNegociacao.abre({ validaMultiItensDetalhes: true, multiProdutos, destino });
  }

  async peloEstoqueRegulador(produto: ProdutoEmNegociacao, destino: Destino): Promise<void> {
    const escolha = await this.janelaService.abreJanela(EstoqueReguladorComponent, { produto, destino });
    if (!escolha || !(await this.verificaSeProdutoJaEstaInseridoEmKit(escolha.produto))) return;
    await this.negocia(escolha.produto, destino, escolha.qutEstoque);
  }

  /** False when the seller leaves it at what the order takes of the product in a kit. */
  private async verificaSeProdutoJaEstaInseridoEmKit({ id, nome }: ProdutoEmNegociacao): Promise<boolean> {
    const linhas = this.pedidoUtil.produtosInseridosPedido().filter((linha) => linha.id === id && linha.promocaoId);
    const kits = await this.kitRepository.findAllBySeExiste({ id: paramIn(linhas.map((linha) => linha.promocaoId)) });
    const kit = kits.find(({ id: kitId, empresaId }) =>
      linhas.some((linha) => linha.promocaoId === kitId && linha.empresaId === empresaId),
    );
    if (!kit) return true;
    const texto = html`<b>${nome}</b> já está no pedido pelo kit <text>${kit.descricao}</text>.<br /><br />Deseja
      inserir também fora do kit?`;
    return this.messageService.alertaComRetorno('atencao', texto, 'Inserir');
  }
}
