/*
 * Shows the menu of reports as tiles, each with a text, an image and the route it leads to. The
 * tiles are constants, and the page only decides whether the one for OL joins them. Nothing is
 * loaded here; each report does its own search once it is opened.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { type Ladrilho, LadrilhosComponent } from '../../../public/lista/ladrilhos/ladrilhos.component';

/**
 * A route is plain text that the compiler does not check, so it has to be kept equal to the path
 * of its page by hand.
 */
const LADRILHOS: readonly Ladrilho[] = [
  { texto: 'Vendas', imagem: 'sell', rota: '/relatorios/vendas' },
  { texto: 'Status dos Pedidos', imagem: 'checkRetornoPedido', rota: '/relatorios/rel-status-pedidos' },
  { texto: 'Faturas', imagem: 'metodoPagamento', rota: '/relatorios/faturas' },
  { texto: 'Inadimplentes', imagem: 'noCreditLimit', rota: '/relatorios/inadimplentes' },
  { texto: 'Recebimentos', imagem: 'personMoney', rota: '/relatorios/recebimentos' },
  { texto: 'Clientes Positivados', imagem: 'newPerson', rota: '/relatorios/positivados' },
  { texto: 'Clientes Não Positivados', imagem: 'blockPerson', rota: '/relatorios/nao-positivados' },
  { texto: 'Produtos Positivados', imagem: 'produtos-positivados', rota: '/relatorios/produtos-positivados' },
  { texto: 'Entradas', imagem: 'consolidado', rota: '/relatorios/entradas' },
  { texto: 'Comissão', imagem: 'economico', rota: '/relatorios/comissao-vendedor' },
  { texto: 'Metas', imagem: 'marcador', rota: '/relatorios/metas' },
  { texto: 'Metas por Cliente', imagem: 'metas-cliente', rota: '/relatorios/metas-cliente' },
  { texto: 'Fabricantes', imagem: 'fabricante', rota: '/relatorios/fabricantes' },
  { texto: 'Notas Fiscais', imagem: 'nfe', rota: '/relatorios/nfe' },
  { texto: 'Preços', imagem: 'precos', rota: '/relatorios/precos' },
];
/**
 * Kept out of the list above because it is shown only when a flag asks for it.
 */
const OL: Ladrilho = { texto: 'Pedidos OL', imagem: 'resumoPedido', rota: '/relatorios/relatorios-ol' };

/** Which reports there are. */
@Component({
  selector: 'app-relatorios',
  template: `
    <app-cabecalho titulo="Relatórios" />
    <ion-content>
      <div class="coluna">
        <p>Escolha uma das opções!</p>
        <app-ladrilhos [ladrilhos]="relatoriosDisponiveis" />
      </div>
    </ion-content>
  `,
  styles: 'p { margin-top: 0; }',
  imports: [CabecalhoComponent, IonContent, LadrilhosComponent],
})
export class RelatoriosPage {
  /**
   * Decided once, when the page is made, so a flag that changes later counts from the next
   * instance on. With the flag set, a new array of sixteen tiles is built and the shared constant
   * keeps its fifteen.
   */
  protected readonly relatoriosDisponiveis = inject(ValidaFlagsUtil).usaOl ? [...LADRILHOS, OL] : LADRILHOS;
}
