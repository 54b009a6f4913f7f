export abstract class VozService {
  /** False where the device cannot listen at all. */
  abstract readonly disponivel: boolean;
  /** What the seller says, in Portuguese; empty when nothing was understood. Fails with `FalhaAparelho`. */
  abstract ouve(): Promise<string>;
}
