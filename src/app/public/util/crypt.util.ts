import { inject, Service } from '@angular/core';
import { base64De } from '../aparelho/base64';
import { APP_CONFIG_DEFAULT } from '../perfil';

const MARCA = 'Salted__';
const SALT_BYTES = 8;
const IV_BYTES = 16;

/**
 * For integrations: the app itself sends its statements as they are. Encrypts one as
 * `openssl enc -aes-256-cbc -base64 -A` does, under the secret shared with the back end.
 */
@Service()
export class CryptUtil {
  private readonly senha = new TextEncoder().encode(inject(APP_CONFIG_DEFAULT).chaveSecreta);

  async encryptString(stringSql: string): Promise<string> {
    const salt = crypto.getRandomValues(new Uint8Array(SALT_BYTES));
    const chave = await sha256([...this.senha, ...salt]);
    const iv = (await sha256([...chave, ...this.senha, ...salt])).slice(0, IV_BYTES);
    const aes = await crypto.subtle.importKey('raw', chave, 'AES-CBC', false, ['encrypt']);
    const texto = new TextEncoder().encode(stringSql);
    return base64De(new Blob([MARCA, salt, await crypto.subtle.encrypt({ name: 'AES-CBC', iv }, aes, texto)]));
  }
}

async function sha256(bytes: number[]): Promise<Uint8Array<ArrayBuffer>> {
  return new Uint8Array(await crypto.subtle.digest('SHA-256', Uint8Array.from(bytes)));
}
