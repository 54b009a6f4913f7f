import { inject, Service } from '@angular/core';
import { ApiService } from '../lib/zumel/api.service';
import { ExternoUtil } from '../util/externo.util';

/** Ties a device to the login that works on it, so that messages to that login arrive here. */
@Service()
export class PushService {
  private readonly api = inject(ApiService);
  private readonly externoUtil = inject(ExternoUtil);

  async salvarDeviceToken(deviceToken: string, emPlataforma: string): Promise<void> {
    const url = `${this.externoUtil.ipZeltTecnologia}api/usuarioConta/deviceToken`;
    await this.api.put(url, undefined, { params: { deviceToken, emPlataforma }, semLoader: true });
  }
}
