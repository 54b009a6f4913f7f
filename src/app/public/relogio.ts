import { Service } from '@angular/core';

/** The only source of "now". */
@Service()
export class Relogio {
  agora(): Date {
    return new Date();
  }
}
