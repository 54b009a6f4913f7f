import { inject, type Type } from '@angular/core';
import type { Routes } from '@angular/router';
import { PedidoUtil } from '../../util/pedido.util';
import { BonificacoesPage, CheckPage, DadosPage, DetalhePedidoPage, ItensPage, TotaisPage } from './base/paginas';

/** The pages of an order wizard. */
interface PaginasDoPedido {
  host: Type<unknown>;
  dados: Type<unknown>;
  itens: Type<unknown>;
  bonificacoes: Type<unknown>;
  totais: Type<unknown>;
  check: Type<unknown>;
}

const COMUNS: PaginasDoPedido = {
  host: DetalhePedidoPage,
  dados: DadosPage,
  itens: ItensPage,
  bonificacoes: BonificacoesPage,
  totais: TotaisPage,
  check: CheckPage,
};

/** A tab reads the order when it opens: by then every change made on another one is stored. */
const tudoGravado = () => inject(PedidoUtil).aposGravar(async () => true);

/** A wizard with the pages that an ERP has of its own; the others are the common ones. */
export function rotasDoPedido(proprias: Partial<PaginasDoPedido> = {}): Routes {
  const { host, ...abas } = { ...COMUNS, ...proprias };
  return [
    {
      path: ':id',
      component: host,
      children: [
        ...Object.entries(abas).map(([path, component]) => ({ path, component, canActivate: [tudoGravado] })),
        { path: '', pathMatch: 'full', redirectTo: 'dados' },
      ],
    },
  ];
}

export default rotasDoPedido();
