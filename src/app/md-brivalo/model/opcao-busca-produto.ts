/** A place that the product search can look in, as the screens name it. */
export type OpcaoBuscaProduto =
  'Desc' | 'Cód' | 'Barra' | 'P.A' | 'Ref' | 'Orig' | 'Aplic' | 'G. Prod' | 'Desc. Marca' | 'Forn' | 'Prom';
