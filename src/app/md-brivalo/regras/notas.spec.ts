import { guardaNota, type GuardaDasNotas } from './notas';

const GUARDA: GuardaDasNotas = {
  modoCinquenta: false,
  notasNoModoCinquenta: 'todas',
  guardaNotaDois: false,
  notaGuardaUmMenos: false,
  tamanhoMaximoObservacao: 0,
};
const CINQUENTA = { modoCinquenta: true };

it.each([
  { tamanho: 99, campo: 'observacao', fica: 99 },
  { tamanho: 100, campo: 'observacao', fica: 100, aviso: 100 },
  { tamanho: 130, campo: 'observacao', guarda: { notaGuardaUmMenos: true }, fica: 99, aviso: 100 },
  { tamanho: 130, campo: 'observacao', guarda: { tamanhoMaximoObservacao: 120 }, fica: 120, aviso: 120 },
  { tamanho: 130, campo: 'observacao2', fica: 130 },
  { tamanho: 130, campo: 'observacao2', guarda: { guardaNotaDois: true }, fica: 100, aviso: 100 },
  { tamanho: 130, campo: 'numPedCli', fica: 130 },
  { tamanho: 51, campo: 'observacao2', guarda: CINQUENTA, fica: 50, aviso: 50 },
  { tamanho: 15, campo: 'numPedCli', guarda: CINQUENTA, fica: 15, aviso: 15 },
  { tamanho: 130, campo: 'observacao', guarda: { ...CINQUENTA, notasNoModoCinquenta: 'numero' }, fica: 130 },
  { tamanho: 20, campo: 'numPedCli', guarda: { ...CINQUENTA, notasNoModoCinquenta: 'nenhuma' }, fica: 20 },
] as const)('of $tamanho characters in $campo $fica stay', ({ tamanho, campo, fica, ...resto }) => {
  const guarda = { ...GUARDA, ...('guarda' in resto ? resto.guarda : {}) };
  const nota = guardaNota('x'.repeat(tamanho), campo, guarda);
  expect(nota.texto).toHaveLength(fica);
  expect(nota.aviso).toBe('aviso' in resto ? `Número máximo de caracteres é ${resto.aviso}!` : undefined);
});

it.each([
  { texto: 'Entregar às 8h, nº 5 (fundos)', fica: 'Entregar às 8h, nº 5 (fundos)' },
  { texto: 'R$ 5 + 3\n= 8 😀', fica: 'R 5  3 8 ' },
  { texto: 'Sa\u0303o Joa\u0303o', fica: 'São João' },
])('keeps of $texto only what the server takes', ({ texto, fica }) => {
  expect(guardaNota(texto, 'observacao', GUARDA)).toEqual({ texto: fica });
});
