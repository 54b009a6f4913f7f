import { Service } from '@angular/core';
import { GenericVelkorService } from '../lib/zumel/generic.service';

/** Ties a device to the login that works on it, so that messages to that login arrive here. */
@Service()
export class PushService extends GenericVelkorService {
  constructor() {
    super('api/usuarioConta');
  }

  async salvarDeviceToken(deviceToken: string, emPlataforma: string): Promise<void> {
    await this.put({ url: 'deviceToken', params: { deviceToken, emPlataforma } });
  }
}
