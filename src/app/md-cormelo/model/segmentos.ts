/** What a visited company does. */
export const SEGMENTOS = [
  'Clínica',
  'Condomínio',
  'Escola',
  'Farmácia',
  'Hospital',
  'Hotel',
  'Indústria',
  'Restaurante',
  'Supermercado',
].map((descricao) => ({ descricao }));
