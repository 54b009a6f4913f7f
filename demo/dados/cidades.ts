/**
 * Holds the cities in which clients are placed, and a shorter list of municipalities without
 * coordinates or districts. Compact tuples are mapped into Cidade objects once, when the module
 * loads. Order matters in CIDADES: novoCliente puts its first clients in the first entry.
 * Coordinates are decimal degrees, negative to the south and west.
 */
export interface Cidade {
  nome: string;
  uf: string;
  /** Official municipality code, also `cidadeId`. */
  codigo: number;
  /** First five digits of its postcodes. */
  cep: string;
  latitude: number;
  longitude: number;
  bairros: readonly string[];
}

/** Where the distributor has clients. */
export const CIDADES: readonly Cidade[] = (
  [
    [
      'CURITIBA',
      'PR',
      4106902,
      '80010',
      -25.4284,
      -49.2733,
      'CENTRO|ÁGUA VERDE|BOQUEIRÃO|PORTÃO|CAJURU|SANTA FELICIDADE',
    ],
    ['SÃO JOSÉ DOS PINHAIS', 'PR', 4125506, '83005', -25.5313, -49.2031, 'CENTRO|AFONSO PENA|BONECA DO IGUAÇU'],
    ['PONTA GROSSA', 'PR', 4119905, '84010', -25.0945, -50.1633, 'CENTRO|UVARANAS|OFICINAS|NOVA RÚSSIA'],
    ['LONDRINA', 'PR', 4113700, '86010', -23.3103, -51.1628, 'CENTRO|GLEBA PALHANO|CINCO CONJUNTOS'],
    ['MARINGÁ', 'PR', 4115200, '87013', -23.4205, -51.9333, 'ZONA 01|ZONA 07|JARDIM ALVORADA'],
    ['JOINVILLE', 'SC', 4209102, '89201', -26.3045, -48.8487, 'CENTRO|AMÉRICA|ITAUM|COSTA E SILVA'],
    ['BLUMENAU', 'SC', 4202404, '89010', -26.9194, -49.0661, 'CENTRO|VELHA|GARCIA|ITOUPAVA NORTE'],
    ['FLORIANÓPOLIS', 'SC', 4205407, '88010', -27.5954, -48.548, 'CENTRO|TRINDADE|CAMPECHE|INGLESES DO RIO VERMELHO'],
  ] as const
).map(([nome, uf, codigo, cep, latitude, longitude, bairros]) => {
  // The districts are packed in one string, so 'CENTRO|VELHA|GARCIA|ITOUPAVA NORTE' becomes four
  // entries. A name must therefore not contain the bar.
  return { nome, uf, codigo, cep, latitude, longitude, bairros: bairros.split('|') };
});

/** Cities beyond those, for the registration of new clients. */
export const OUTROS_MUNICIPIOS: readonly Pick<Cidade, 'nome' | 'uf' | 'codigo'>[] = [
  { nome: 'SÃO PAULO', uf: 'SP', codigo: 3550308 },
  { nome: 'CAMPINAS', uf: 'SP', codigo: 3509502 },
  { nome: 'RIO DE JANEIRO', uf: 'RJ', codigo: 3304557 },
  { nome: 'BELO HORIZONTE', uf: 'MG', codigo: 3106200 },
  { nome: 'PORTO ALEGRE', uf: 'RS', codigo: 4314902 },
  { nome: 'CASCAVEL', uf: 'PR', codigo: 4104808 },
  { nome: 'FOZ DO IGUAÇU', uf: 'PR', codigo: 4108304 },
  { nome: 'CHAPECÓ', uf: 'SC', codigo: 4204202 },
  { nome: 'BRASÍLIA', uf: 'DF', codigo: 5300108 },
  { nome: 'SALVADOR', uf: 'BA', codigo: 2927408 },
];

export function semAcentos(texto: string): string {
  // NFD splits an accented letter into its base letter and combining marks, and the range removes
  // those marks: 'CHAPECÓ' gives 'CHAPECO' and 'Ç' gives 'C'. Without normalizing first,
  // precomposed letters would pass unchanged.
  return texto.normalize('NFD').replace(/[\u0300-\u036f]/g, '');
}
