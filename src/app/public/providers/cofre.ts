import { Service } from '@angular/core';

const CHAVES = 'chaves';
const IV_BYTES = 12;

/**
 * Closes texts so that a copy of the device's store shows no secret. The key cannot be exported from the web view that
 * made it.
 */
@Service()
export class Cofre {
  /** A page that came over plain HTTP from another machine has no cryptography. */
  readonly disponivel = 'subtle' in crypto;
  private chave?: Promise<CryptoKey>;

  async fecha(texto: string): Promise<string> {
    const iv = crypto.getRandomValues(new Uint8Array(IV_BYTES));
    const cifrado = await crypto.subtle.encrypt(
      { name: 'AES-GCM', iv },
      await this.chaveDoAparelho(),
      new TextEncoder().encode(texto),
    );
    return btoa(Array.from([...iv, ...new Uint8Array(cifrado)], (byte) => String.fromCharCode(byte)).join(''));
  }

  /** Null for a text that was not closed with this device's key. */
  async abre(fechado: string): Promise<string | null> {
    try {
      const bytes = Uint8Array.from(atob(fechado), (letra) => letra.charCodeAt(0));
      const algoritmo = { name: 'AES-GCM', iv: bytes.subarray(0, IV_BYTES) };
      const aberto = await crypto.subtle.decrypt(algoritmo, await this.chaveDoAparelho(), bytes.subarray(IV_BYTES));
      return new TextDecoder().decode(aberto);
    } catch (erro) {
      console.warn('Um texto guardado não pôde ser aberto', erro);
      return null;
    }
  }

  protected async buscaChave(): Promise<CryptoKey> {
    const banco = await abreIndexedDb();
    const guardada = await resposta<CryptoKey | undefined>(banco.transaction(CHAVES).objectStore(CHAVES).get(1));
    const chave = guardada ?? (await novaChave());
    if (!guardada) await resposta(banco.transaction(CHAVES, 'readwrite').objectStore(CHAVES).add(chave, 1));
    banco.close();
    return chave;
  }

  private chaveDoAparelho(): Promise<CryptoKey> {
    return (this.chave ??= this.buscaChave());
  }
}

export function novaChave(): Promise<CryptoKey> {
  return crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
}

function abreIndexedDb(): Promise<IDBDatabase> {
  const pedido = indexedDB.open('cofre', 1);
  pedido.onupgradeneeded = () => pedido.result.createObjectStore(CHAVES);
  return resposta(pedido);
}

function resposta<R>(pedido: IDBRequest<R>): Promise<R> {
  return new Promise((certo, errado) => {
    pedido.onsuccess = () => certo(pedido.result);
    pedido.onerror = () => errado(pedido.error);
  });
}
