import { Component, computed, inject } from '@angular/core';
import { CONTEUDO_PADRAO } from '../../components/negociacao/conteudo-padrao';
import type { ConteudoDaJanela } from '../../components/negociacao/conteudo-da-janela';
import type { DadosDaNegociacao } from '../../precos/dados-da-negociacao';
import type { Negociacao } from '../../precos/passos-da-negociacao';
import { brinde } from '../../components/negociacao/fatos-da-tabela';
import { EstoqueReguladorBotaoComponent } from '../../components/negociacao/ferramentas/estoque-regulador-botao.component';
import { FaixasBotaoComponent } from '../../components/negociacao/ferramentas/faixas-botao.component';
import { MixBotaoComponent } from '../../components/negociacao/ferramentas/mix-botao.component';
import { JanelaNegociacaoComponent } from '../../components/negociacao/janela-negociacao.component';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';
import { toque } from '../../../public/lib/zumel/toque';
import { PedidoUtil } from '../../util/pedido.util';
import { BonificaComVerbaComponent } from './bonifica-com-verba.component';
import { CampoDescontoFinanceiroComponent } from './campo-desconto-financeiro.component';

@Component({
  selector: 'app-negociacao-pireth',
  imports: [JanelaNegociacaoComponent],
  template: '<janela-negociacao [p]="this" />',
})
export default class NegociacaoPirethComponent extends NegociacaoBase {
  private readonly pedidoUtil = inject(PedidoUtil);

  readonly conteudo: ConteudoDaJanela = {
    ...CONTEUDO_PADRAO,
    ferramentas: [FaixasBotaoComponent, EstoqueReguladorBotaoComponent, MixBotaoComponent],
    campos: [...CONTEUDO_PADRAO.campos, CampoDescontoFinanceiroComponent, BonificaComVerbaComponent],
    fatosDaTabela: [brinde, ...CONTEUDO_PADRAO.fatosDaTabela],
    fatosDaEscolhida: [brinde, ...CONTEUDO_PADRAO.fatosDaEscolhida],
  };

  /** An item of the sale can be given away instead, paid from the seller's budget. */
  readonly ofereceBonus = computed(() => this.flags.usaBonificacao && this.destino() === 'venda');
  /** The order has one bonus line for a product, which its own tab changes. */
  readonly jaBonificado = computed(() =>
    this.pedidoUtil.produtosBonificados().some(({ id }) => id === this.produto()?.id),
  );
  readonly produtoBonificado = computed(() => this.negociacao()?.dados.destino === 'bonificacao');

  /** What the bonus stands for. */
  private venda?: Negociacao;

  readonly setProdutoParaBonificacao = toque('bonificar o item!', async () => {
    const atual = this.negociacao();
    if (!atual) return;
    if (this.produtoBonificado()) return this.voltaPara(this.venda ?? atual);
    this.venda = atual;
    this.bonifica(atual);
    const recusa = this.negociacao()?.item.recusa;
    if (recusa?.checagem !== 'verba') return;
    await this.messageService.alertaComOk('atencao', recusa.texto);
    this.voltaPara(atual);
  });

  digitaDescontoFinanceiro(digitado: number | null): void {
    this.muda((negociacao) => this.passos().comDescontoFinanceiro(negociacao, Math.min(digitado ?? 0, 100)));
  }

  /** The same price, promotion and quantity, with the discount that they open with. */
  private bonifica(venda: Negociacao): void {
    const bonus = { ...venda, dados: comoBonus(venda.dados) };
    this.negociacao.set(this.passos().escolhePromocao(bonus, 'padrao', venda.promocoes.at(0)));
  }

  /** As it was agreed on, in the quantity that stands there now. */
  private voltaPara(venda: Negociacao): void {
    const { quantidadeInserida = null } = this.negociacao()?.item ?? venda.item;
    this.negociacao.set(this.passos().digita(venda, 'quantidadeInserida', quantidadeInserida));
  }
}

/** The order as if the item had no line in its sale: neither stock nor budget of it count any more. */
function comoBonus(dados: DadosDaNegociacao): DadosDaNegociacao {
  const { itemPedidoTemp: venda, linhasDoPedido, verbas } = dados;
  const bonus = { ...dados, destino: 'bonificacao', itemPedidoTemp: null } as const;
  if (!venda) return bonus;
  const { empresaId, valorVerbaGerado, valorVerbaConsumido } = venda;
  const devolvida = { empresaId, valorVerba: -(valorVerbaGerado ?? 0) - (valorVerbaConsumido ?? 0) };
  return {
    ...bonus,
    vendaBonificada: venda.id,
    linhasDoPedido: linhasDoPedido.filter(({ id }) => id !== venda.id),
    verbas: { ...verbas, retidos: [...verbas.retidos, devolvida] },
  };
}
