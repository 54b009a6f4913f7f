/** By `tipoCombustivel` of a refuelling. */
export const TIPOS_DE_COMBUSTIVEL = ['GASOLINA', 'ETANOL', 'DIESEL'] as const;
