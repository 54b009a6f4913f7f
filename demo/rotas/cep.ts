/*
 * Makes up an address for a postcode without asking any service. The first digits pick the city
 * and the whole number picks street and district, so the same code gives the same address each
 * time.
 */
import { CIDADES } from '../dados/cidades.ts';
import type { Rotas } from '../servidor/rotas.ts';

/** What the postcodes of a city begin with. Any other code belongs to no place. */
const LUGARES: readonly (readonly [inicio: string, localidade: string, uf: string])[] = [
  ...CIDADES.map(({ cep, nome, uf }) => [cep.slice(0, 3), nome, uf] as const),
  ['01', 'SÃO PAULO', 'SP'],
  ['13', 'CAMPINAS', 'SP'],
  ['20', 'RIO DE JANEIRO', 'RJ'],
  ['30', 'BELO HORIZONTE', 'MG'],
  ['40', 'SALVADOR', 'BA'],
  ['70', 'BRASÍLIA', 'DF'],
  ['90', 'PORTO ALEGRE', 'RS'],
];
const RUAS = [
  'Rua das Acácias',
  'Avenida Beira Verde',
  'Rua Coronel Tibúrcio',
  'Travessa do Moinho',
  'Rua São Bento Novo',
  'Avenida dos Ipês',
  'Rua Professora Alzira',
  'Alameda das Garças',
];
const BAIRROS = ['Centro', 'Jardim Aurora', 'Vila Nova', 'Boa Vista', 'Santa Clara'];

export const CEP: Rotas = {
  'GET cep/ws/{cep}/json': ({ partes }) => enderecoDoCep(partes.cep) ?? { erro: true },
};

export function enderecoDoCep(cep: string) {
  // The first match wins, so the three-digit beginnings from CIDADES go before the two-digit ones.
  const lugar = /^\d{8}$/.test(cep) ? LUGARES.find(([inicio]) => cep.startsWith(inicio)) : undefined;
  if (!lugar) return undefined;
  const [, localidade, uf] = lugar;
  // The leading zero is lost, which does no harm here: 01112223 becomes 1112223, with remainder 7
  // for Alameda das Garças and 3 for Boa Vista.
  const numero = Number(cep);
  return { logradouro: RUAS[numero % RUAS.length], bairro: BAIRROS[numero % BAIRROS.length], localidade, uf };
}
