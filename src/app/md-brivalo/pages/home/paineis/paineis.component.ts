import { Component, computed, inject } from '@angular/core';
import { soma } from '../../../../public/util/soma';
import { CartaoValoresComponent, type ValorDoCartao } from '../../../components/indicadores/cartao-valores.component';
import { GraficoComponentsComponent } from '../../../components/grafico/grafico-components.component';
import { PedidosNoAparelho } from '../../../envio/pedidos-no-aparelho';
import { CockPitComponent } from './cock-pit.component';
import { MapaDoSucessoComponent } from './mapa-do-sucesso.component';
import { MetasComponent } from './metas.component';
import { Paineis } from './paineis';

/** The seller's figures. Each card comes when it has something to show. */
@Component({
  selector: 'app-paineis',
  templateUrl: './paineis.component.html',
  styles: `
    .grafico {
      height: 340px;
    }
  `,
  imports: [
    CartaoValoresComponent,
    CockPitComponent,
    GraficoComponentsComponent,
    MapaDoSucessoComponent,
    MetasComponent,
  ],
})
export class PaineisComponent {
  private readonly pedidosNoAparelho = inject(PedidosNoAparelho);

  protected readonly figuras = inject(Paineis).figuras;

  protected readonly canais = computed(() => vendasDe(this.figuras().canais));
  protected readonly paineis = computed(() => vendasDe(this.figuras().paineis));
  protected readonly promotores = computed(() => {
    const promotores = this.figuras().promotores ?? [];
    return {
      linhas: promotores.map((p): ValorDoCartao => [p.nome_promo, p.valor_mercadoria]),
      total: promotores[0]?.valor_total_mercadoria,
    };
  });
  protected readonly beneficios = computed(() =>
    (this.figuras().beneficios ?? []).map(({ titulo, valor }): ValorDoCartao => [titulo, valor]),
  );

  protected readonly situacoes = ['Pedidos em Aberto', 'Pedidos Não Enviados', 'Pedidos Enviados'];
  protected readonly pedidos = computed(() => {
    const { qutPedidosAberto, qutPedidosProntos, qutPedidosEnviados } = this.pedidosNoAparelho;
    return [qutPedidosAberto(), qutPedidosProntos(), qutPedidosEnviados()];
  });
  /** After the last figure: before the cards above it are there, a chart would be in sight and load at once. */
  protected readonly temPedidos = computed(() => 'categorias' in this.figuras() && this.pedidos().some(Boolean));
  protected readonly categorias = computed(() => {
    const categorias = comoBarras(this.figuras().categorias ?? []);
    return {
      labels: categorias.map(({ categoria }) => categoria),
      valores: categorias.map(({ valor }) => valor),
    };
  });
}

/** More of them could not be told apart. */
const BARRAS = 10;

/** The largest, and the others as one. */
function comoBarras(categorias: readonly { categoria: string; valor: number }[]) {
  if (categorias.length <= BARRAS) return categorias;
  const porValor = [...categorias].sort((a, b) => b.valor - a.valor);
  const outras = porValor.slice(BARRAS - 1);
  return [...porValor.slice(0, BARRAS - 1), { categoria: 'OUTRAS', valor: soma(outras, ({ valor }) => valor, 2) }];
}

/** The total is that of the table, whatever its rows add up to. */
function vendasDe(vendas: readonly { canaldescricao: string; vendacanal: number; vendatotal: number }[] = []) {
  return {
    linhas: vendas.map((venda): ValorDoCartao => [venda.canaldescricao, venda.vendacanal]),
    total: vendas[0]?.vendatotal,
  };
}
