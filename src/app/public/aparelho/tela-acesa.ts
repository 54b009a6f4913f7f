import { Service } from '@angular/core';
import { KeepAwake } from '@capacitor-community/keep-awake';

/** A phone that falls asleep drops its connection. */
@Service()
export class TelaAcesa {
  /** The work also runs where the screen can't be kept on. */
  async durante<R>(trabalho: () => Promise<R>): Promise<R> {
    await KeepAwake.keepAwake().catch(() => undefined);
    try {
      return await trabalho();
    } finally {
      await KeepAwake.allowSleep().catch(() => undefined);
    }
  }
}
