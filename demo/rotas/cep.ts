import type { Rotas } from '../servidor/rotas.ts';

/** First two digits of the postcodes of a city; the others belong to no place. */
const CIDADES: Record<string, readonly [localidade: string, uf: string]> = {
  '01': ['São Paulo', 'SP'],
  '13': ['Campinas', 'SP'],
  '20': ['Rio de Janeiro', 'RJ'],
  '29': ['Vitória', 'ES'],
  '30': ['Belo Horizonte', 'MG'],
  '38': ['Uberlândia', 'MG'],
  '40': ['Salvador', 'BA'],
  '50': ['Recife', 'PE'],
  '60': ['Fortaleza', 'CE'],
  '70': ['Brasília', 'DF'],
  '74': ['Goiânia', 'GO'],
  '80': ['Curitiba', 'PR'],
  '88': ['Florianópolis', 'SC'],
  '90': ['Porto Alegre', 'RS'],
};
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
  const cidade = /^\d{8}$/.test(cep) && CIDADES[cep.slice(0, 2)];
  if (!cidade) return undefined;
  const [localidade, uf] = cidade;
  const numero = Number(cep);
  return { logradouro: RUAS[numero % RUAS.length], bairro: BAIRROS[numero % BAIRROS.length], localidade, uf };
}
