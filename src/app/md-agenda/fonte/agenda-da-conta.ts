/*
 * Picks the server's or the device's source of visits by the account's flag. The flag is read at
 * each access, so ask for `fonte` anew rather than keep it.
 */
import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import type { FonteAgenda } from './fonte-agenda';
import { FonteDoAparelho } from './fonte-do-aparelho';
import { FonteOnline } from './fonte-online';

/** Where the account keeps its visits. */
@Service()
export class AgendaDaConta {
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly online = inject(FonteOnline);
  private readonly doAparelho = inject(FonteDoAparelho);

  get fonte(): FonteAgenda {
    return this.flags.usaAgendaOnline ? this.online : this.doAparelho;
  }
}
