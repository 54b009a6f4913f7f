/*
 * Tests how `guarda` stores a picture on a phone, with the writing calls replaced.
 * `ImagensDeTeste` collects the written parts in `partes`, while `AparelhoCheio` refuses the first
 * write and notes what gets deleted.
 */
import type { DeleteFileOptions, WriteFileOptions } from '@capacitor/filesystem';
import { TestBed } from '@angular/core/testing';
import { CargaInicialUtil, type DadosGerais } from '../conta/carga-inicial.util';
import { blobDe } from './base64';
import { ImagensGuardadasCelular } from './imagens-guardadas-celular';

/**
 * Filled in order of writing and never emptied. The first test adds nothing, as its write is
 * refused, so the second finds only its own parts.
 */
const partes: Blob[] = [];
const recebe = async ({ data }: WriteFileOptions) => void partes.push(blobDe(data as string));

class ImagensDeTeste extends ImagensGuardadasCelular {
  protected override readonly escrita = {
    writeFile: recebe as never,
    appendFile: recebe,
    deleteFile: async (_arquivo: DeleteFileOptions) => undefined,
    rename: async () => undefined,
  };
}

const cheio = new Error("'writeFile' failed with: write failed: ENOSPC (No space left on device)");

class AparelhoCheio extends ImagensDeTeste {
  readonly apagados: string[] = [];
  protected override readonly escrita = {
    writeFile: (() => Promise.reject(cheio)) as never,
    appendFile: recebe,
    deleteFile: async ({ path }: DeleteFileOptions) => void this.apagados.push(path),
    rename: async () => undefined,
  };
}

it('says that a full device took no photo, and leaves no half of it behind', async () => {
  TestBed.configureTestingModule({ providers: [AparelhoCheio] });
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: {} } as DadosGerais;
  const imagens = TestBed.inject(AparelhoCheio);
  await expect(imagens.guarda('visitas', 'foto', new Blob(['foto']))).rejects.toThrow('Libere espaço');
  // Just one deletion, that of the unfinished file: a picture stored earlier under the same name
  // would still be there.
  expect(imagens.apagados).toEqual([expect.stringMatching(/foto\.png\.parte$/)]);
});

it('stores a video in parts that a phone has the memory for', async () => {
  TestBed.configureTestingModule({ providers: [ImagensDeTeste] });
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: {} } as DadosGerais;
  // Makes parts of 3,000,000, 3,000,000 and 1,000,001 bytes. The pattern repeats every 251 bytes,
  // which does not divide the part size, so parts in the wrong order would show.
  const video = Uint8Array.from({ length: 7_000_001 }, (_, i) => i % 251);
  await TestBed.inject(ImagensDeTeste).guarda('visitas', 'video', new Blob([video]));
  expect(Math.max(...partes.map(({ size }) => size))).toBeLessThan(4_000_000);
  const guardado = new Uint8Array(await new Blob(partes).arrayBuffer());
  // Comparing seven million bytes one by one, as `toEqual` does, takes many seconds.
  expect(Buffer.compare(guardado, video)).toBe(0);
});
