interface Pedido {
  valorTotal: number;
  /** Neither of these is part of `valorTotal`. */
  valorSuperOferta: number;
  valorIpi: number;
}

/** All that the client will be billed for an order. */
export function aPagar({ valorTotal, valorSuperOferta, valorIpi }: Pedido): number {
  return valorTotal + valorSuperOferta + valorIpi;
}
