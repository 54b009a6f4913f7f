import { inject, Service } from '@angular/core';
import { html } from '../../../../public/lib/zumel/html';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { ProdutoSugestaoRepository } from '../../../repositories/produto-sugestao.repository';

/** A last word on the featured products, for an order that was just finished. */
@Service()
export class SplashDeVenda {
  private readonly produtoSugestaoRepository = inject(ProdutoSugestaoRepository);
  private readonly messageService = inject(MessageService);

  /** Whether the seller wants to offer what is missing. Nothing that fails here holds up the order. */
  async isProdutosSplashVenda(pedidoTempId: number): Promise<boolean> {
    try {
      if (!(await this.produtoSugestaoRepository.faltaNoPedido(pedidoTempId))) return false;
      const texto = html`<b>O pedido está finalizado.</b><br /><br />Há produtos em destaque que ele ainda não tem.
        <text>Deseja vê-los agora?</text>`;
      const { botao } = await this.messageService.pergunta({
        imagem: 'economico',
        texto,
        botoes: ['Não', { text: 'Sim', cssClass: 'okButton' }],
      });
      return botao === 'Sim';
    } catch (erro) {
      console.error('As sugestões do pedido não vieram', erro);
      return false;
    }
  }
}
