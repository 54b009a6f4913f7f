import { conta } from '../../public/util/conta';

interface Conteudo {
  itens: number;
  kits: number;
  emSuperOferta: number;
  bonificados?: number;
}

/** What an order holds, as the seller put it in: a kit is one, whatever products it has. */
export function itensEmPalavras({ itens, kits, emSuperOferta, bonificados = 0 }: Conteudo): string {
  const partes = [
    (itens || !(kits || emSuperOferta)) && conta(itens, 'item', 'itens'),
    kits && conta(kits, 'kit', 'kits'),
    emSuperOferta && `${emSuperOferta} em super oferta`,
    bonificados && conta(bonificados, 'bonificado', 'bonificados'),
  ];
  return partes.filter(Boolean).join(' · ');
}
