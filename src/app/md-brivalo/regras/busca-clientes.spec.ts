/*
 * Runs the client search over four small clients and compares the ids found, in the order of the
 * list.
 */
import { type OpcaoDeBusca, preparaBusca } from './busca-clientes';

/**
 * Clients 1 and 30 keep this default CNPJ, so a search for it must find both.
 */
const cliente = (id: number, dados: object = {}) => ({
  id,
  razaoSocial: `Cliente ${id}`,
  fantasia: '',
  cpfCnpj: '12.345.678/0001-90',
  logradouro: null,
  bairro: null,
  cidade: null,
  uf: null,
  ...dados,
});
const CLIENTES = [
  cliente(1, { razaoSocial: "OLHO D'ÁGUA LTDA", fantasia: 'Bem-Te-Vi' }),
  cliente(2, { cidade: 'Santos', uf: 'SP', bairro: 'Centro', cpfCnpj: null }),
  cliente(30, { cidade: 'São José', uf: 'SC', bairro: 'Gonzaga', logradouro: 'Rua da Paz' }),
  cliente(4, { cpfCnpj: '12.ABC.345/01DE-35' }),
];

// "te" also stands inside "Cliente", but a word of one or two letters must begin a word, so only
// "Bem-Te-Vi" matches. "0030" finds client 30 because codes are padded to ten digits. Texts
// without any word give back the whole list.
it.each<{ textos: string[]; opcoes: OpcaoDeBusca[]; ids: number[] }>([
  { textos: ['agua'], opcoes: ['Razão / Fantasia'], ids: [1] },
  { textos: ['BEM-TE'], opcoes: ['Razão / Fantasia'], ids: [1] },
  { textos: ['vi bem te'], opcoes: ['Razão / Fantasia'], ids: [1] },
  { textos: ['te'], opcoes: ['Razão / Fantasia'], ids: [1] },
  { textos: ['d’água'], opcoes: ['Razão / Fantasia'], ids: [1] },
  { textos: ['0030'], opcoes: ['Código / CNPJ'], ids: [30] },
  { textos: ['12345678000190'], opcoes: ['Código / CNPJ'], ids: [1, 30] },
  { textos: ['678/0001'], opcoes: ['Código / CNPJ'], ids: [1, 30] },
  { textos: ['12.ABC.345/01DE-35'], opcoes: ['Código / CNPJ'], ids: [4] },
  { textos: ['12abc34501de35'], opcoes: ['Código / CNPJ'], ids: [4] },
  { textos: ['30'], opcoes: ['Código / CNPJ'], ids: [30] },
  { textos: ['sao jose'], opcoes: ['Cidade / UF'], ids: [30] },
  { textos: ['santos'], opcoes: ['Endereço', 'Bairro'], ids: [] },
  { textos: ['santos', 'gonzaga'], opcoes: ['Cidade / UF', 'Bairro'], ids: [2, 30] },
  { textos: ['', ' '], opcoes: ['Bairro'], ids: [1, 2, 30, 4] },
])('$textos in $opcoes finds $ids', ({ textos, opcoes, ids }) => {
  // Texts are alternatives, but the words inside one text must all match: "santos" or "gonzaga"
  // finds 2 and 30.
  expect(preparaBusca(CLIENTES, opcoes)(...textos).map(({ id }) => id)).toEqual(ids);
});
