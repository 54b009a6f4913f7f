import { inject, type Type } from '@angular/core';
import type { Routes } from '@angular/router';
import { PedidoUtil } from '../../util/pedido.util';
import { BonificacoesPage, CheckPage, DadosPage, ItensPage, TotaisPage } from './base/paginas';
import { DetalhePedidoPage } from './base/detalhe-pedido.page';

/** The tabs of an order wizard. */
interface AbasDoPedido {
  dados: Type<unknown>;
  itens: Type<unknown>;
  bonificacoes: Type<unknown>;
  totais: Type<unknown>;
  check: Type<unknown>;
}

const COMUNS: AbasDoPedido = {
  dados: DadosPage,
  itens: ItensPage,
  bonificacoes: BonificacoesPage,
  totais: TotaisPage,
  check: CheckPage,
};

/** A tab reads the order when it opens: by then every change made on another one is stored. */
const tudoGravado = () => inject(PedidoUtil).aposGravar(async () => true);

/** A wizard with the tabs that an ERP has of its own; the others are the common ones. */
export function rotasDoPedido(proprias: Partial<AbasDoPedido> = {}): Routes {
  return [
    {
      path: ':id',
      component: DetalhePedidoPage,
      children: [
        ...Object.entries({ ...COMUNS, ...proprias }).map(([path, component]) => ({
          path,
          component,
          canActivate: [tudoGravado],
        })),
        { path: '', pathMatch: 'full', redirectTo: 'dados' },
      ],
    },
  ];
}

export default rotasDoPedido();
