import { createHmac, hash, randomBytes, timingSafeEqual } from 'node:crypto';
import type { IncomingHttpHeaders } from 'node:http';

const COOKIE = 'token_backend';

/** A token proves itself, so that the app works on after a restart of the back end. */
export class Sessoes {
  private readonly chaveSecreta: string;

  constructor(chaveSecreta: string) {
    this.chaveSecreta = chaveSecreta;
  }

  /** Undefined for whoever doesn't know the secret. */
  cria(chaveSecreta: unknown): string | undefined {
    if (!iguais(String(chaveSecreta), this.chaveSecreta)) return undefined;
    const sorteio = randomBytes(24).toString('base64url');
    return `${sorteio}.${this.assina(sorteio)}`;
  }

  /** The cookie serves where no header can be sent: windows, pictures. */
  aberta({ 'x-access-token': token, cookie = '' }: IncomingHttpHeaders): boolean {
    const doCookie = cookie.split('; ').find((parte) => parte.startsWith(`${COOKIE}=`));
    const [sorteio, assinatura = ''] = (token ? String(token) : (doCookie?.slice(COOKIE.length + 1) ?? '')).split('.');
    return iguais(assinatura, this.assina(sorteio));
  }

  cookie(token: string): string {
    return `${COOKIE}=${token}; HttpOnly; SameSite=Strict; Path=/`;
  }

  private assina(sorteio: string): string {
    return createHmac('sha256', this.chaveSecreta).update(sorteio).digest('base64url');
  }
}

function iguais(a: string, b: string): boolean {
  const [um, outro] = [a, b].map((texto) => hash('sha256', texto, 'buffer'));
  return timingSafeEqual(um, outro);
}
