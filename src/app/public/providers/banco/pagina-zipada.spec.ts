/*
 * Checks that the statements of a page are read from zip archives written in several ways, and
 * that anything else is refused.
 */
import { strToU8, zipSync } from 'fflate';
import { comandosDaPagina } from './pagina-zipada';

/**
 * Records of a zip begin with the letters PK; in a stored archive this value puts them among the
 * data too.
 */
const COMANDOS = ["INSERT INTO a VALUES(1,'PK')"];
const arquivo = (level: 0 | 6) => zipSync({ 'a.json': [strToU8(JSON.stringify(COMANDOS)), { level }] });

function comComentario(zip: Uint8Array, comentario: string): Uint8Array {
  const inteiro = new Uint8Array([...zip, ...strToU8(comentario)]);
  // An archive without a comment ends with the two bytes of the comment's length, low byte first.
  // Setting that one alone is enough up to 255 characters.
  inteiro[zip.length - 2] = comentario.length;
  return inteiro;
}

it.each([
  { caso: 'deflated', zip: arquivo(6) },
  { caso: 'stored, as programs do with what would not shrink', zip: arquivo(0) },
  { caso: 'with a comment', zip: comComentario(arquivo(6), 'de outro programa') },
])('reads an archive $caso', async ({ zip }) =>
  expect(await comandosDaPagina(zip.buffer as ArrayBuffer)).toEqual(COMANDOS),
);

// Both no bytes at all and 54 bytes of something else have to give the same message.
it.each(['', '<html>'.repeat(9)])('refuses what is no archive: "%s"', (texto) =>
  expect(comandosDaPagina(strToU8(texto).buffer as ArrayBuffer)).rejects.toThrow('não chegou inteira'),
);
