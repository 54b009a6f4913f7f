/*
 * Posts a list of events as one request body; a failure goes on to the caller, which keeps the
 * events.
 */
import { Service } from '@angular/core';
import { GenericVelkorService } from '../../../public/lib/zumel/generic.service';

/** What sellers did with recommended products. */
@Service()
export class NcEventoService extends GenericVelkorService {
  constructor() {
    super('api/nc-evento');
  }

  async sendEvents(events: readonly object[]): Promise<void> {
    await this.genericPostOptions('', events, { semLoader: true });
  }
}
