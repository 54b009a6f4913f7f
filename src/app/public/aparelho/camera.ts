export type OrigemDaFoto = 'galeria' | 'camera';

/** Small enough to travel over a bad connection, in JPEG. */
export const FOTO = { qualidade: 20, altura: 1000 };

export abstract class CameraService {
  /** One picture as Base64, the right way up; undefined when the seller gives up. Fails with `FalhaAparelho`. */
  abstract foto(origem: OrigemDaFoto): Promise<string | undefined>;
}
