/*
 * Checks how long a note may be and what is left of it while it is typed. The first table passes
 * the limit found by `limiteDaNota` on to `guardaNota`; the others set the limit themselves and
 * look at the lost last character and at the filter.
 */
import { guardaNota, LIMITE_DA_NOTA, limiteDaNota, semUltimo } from './notas';

// Reaching the limit is enough for the notice: 100 of 100 characters all stay, but with it. The 60
// of the flag counts only under 'pelaFlag', and `cinquenta` goes before any setting of the
// integration.
it.each([
  { tamanho: 99, campo: 'observacao', cinquenta: false, fica: 99 },
  { tamanho: 100, campo: 'observacao', cinquenta: false, fica: 100, aviso: 100 },
  { tamanho: 130, campo: 'observacao', cinquenta: false, fica: 100, aviso: 100 },
  { tamanho: 130, campo: 'observacao2', cinquenta: false, fica: 130 },
  { tamanho: 130, campo: 'observacao2', cinquenta: false, limiteDasNotas: 'ambas', fica: 100, aviso: 100 },
  { tamanho: 130, campo: 'numPedCli', cinquenta: false, limiteDasNotas: 'ambas', fica: 130 },
  { tamanho: 59, campo: 'observacao', cinquenta: false, limiteDasNotas: 'pelaFlag', fica: 59 },
  { tamanho: 70, campo: 'observacao', cinquenta: false, limiteDasNotas: 'pelaFlag', fica: 60, aviso: 60 },
  { tamanho: 51, campo: 'observacao2', cinquenta: true, fica: 50, aviso: 50 },
  { tamanho: 15, campo: 'numPedCli', cinquenta: true, fica: 15, aviso: 15 },
] as const)('of $tamanho characters in $campo $fica stay', ({ tamanho, campo, cinquenta, fica, ...resto }) => {
  const integracao = { limiteDasNotas: 'primeira', ...resto } as const;
  const limite = limiteDaNota(campo, cinquenta, integracao, { qtdCaracteresObservacaoTotais: 60 });
  const nota = guardaNota('x'.repeat(tamanho), campo, limite);
  expect(nota.texto).toHaveLength(fica);
  expect(nota.aviso).toBe('aviso' in resto ? `Número máximo de caracteres é ${resto.aviso}!` : undefined);
});

// 59 is below the limit and stays whole; 70 is cut to 60 with a notice, and only then is one more
// taken off.
it.each([
  { tamanho: 59, fica: 59 },
  { tamanho: 70, fica: 59 },
])('where the last character does not count, $fica of $tamanho stay', ({ tamanho, fica }) => {
  expect(semUltimo(guardaNota('x'.repeat(tamanho), 'observacao', 60)).texto).toHaveLength(fica);
});

// Symbols, line breaks and emoji go, but the spaces around them stay, hence the double space. The
// separate tilde survives because it is first composed with its letter.
it.each([
  { texto: 'Entregar às 8h, nº 5 (fundos)', fica: 'Entregar às 8h, nº 5 (fundos)' },
  { texto: 'R$ 5 + 3\n= 8 😀', fica: 'R 5  3 8 ' },
  { texto: 'Sa\u0303o Joa\u0303o', fica: 'São João' },
])('keeps of $texto only what the server takes', ({ texto, fica }) => {
  expect(guardaNota(texto, 'observacao', LIMITE_DA_NOTA)).toEqual({ texto: fica });
});
