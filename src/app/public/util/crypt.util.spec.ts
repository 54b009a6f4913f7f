import { TestBed } from '@angular/core/testing';
import { CryptUtil } from './crypt.util';

it('encrypts as the OpenSSL command line does', async () => {
  vi.spyOn(crypto, 'getRandomValues').mockImplementation((salt) => (salt as Uint8Array).map((_, i) => i) as never);
  const cifrado = await TestBed.inject(CryptUtil).encryptString("INSERT INTO t VALUES ('ação')");
  // Opened with: openssl enc -d -aes-256-cbc -base64 -A -k segredo-de-22-letras-x
  expect(cifrado).toBe('U2FsdGVkX18AAQIDBAUGB6AyrdJR6fTnP8Q4Ynjdn1MUJ7rZMSf8cxtPciC+tcmH');
});
