/*
 * Turns a typed postcode into an address through a web lookup, with the loader showing meanwhile.
 * Failures end in a toast and undefined, not in an exception, so a form can go on with an address
 * typed by hand.
 */
import { inject, Service } from '@angular/core';
import { ApiService } from '../lib/zumel/api.service';
import { LoaderService } from '../lib/zumel/loader.service';
import { MessageService } from '../lib/zumel/message.service';
import { APP_CONFIG_DEFAULT } from '../perfil';

export interface EnderecoDoCep {
  logradouro?: string;
  bairro?: string;
  localidade?: string;
  uf?: string;
}

/** The public postcode lookup. */
@Service()
export class BuscaCep {
  private readonly api = inject(ApiService);
  private readonly loaderService = inject(LoaderService);
  private readonly messageService = inject(MessageService);
  private readonly url = `${inject(APP_CONFIG_DEFAULT).enderecos.cep}ws/`;

  /** Nothing when the postcode is unfinished, unknown or out of reach; the seller is told and types the address. */
  async buscaCep(cep: string): Promise<EnderecoDoCep | undefined> {
    // "01310-100" becomes "01310100"; any other count of digits ends before a request or a
    // message.
    const digitos = cep.replace(/\D/g, '');
    if (digitos.length !== 8) return undefined;
    const url = `${this.url}${digitos}/json`;
    try {
      const endereco = await this.loaderService.durante(() =>
        this.api.get<(EnderecoDoCep & { erro?: unknown }) | null>(url, { params: { isHeader: 'no' } }),
      );
      // An unknown postcode can come as a successful answer that is null or has erro set, so the
      // catch below would not notice it.
      if (endereco && !endereco.erro) return endereco;
      await this.messageService.usaToast('CEP não encontrado!');
    } catch (erro) {
      console.warn('O CEP não foi buscado', erro);
      await this.messageService.usaToast('Sem resposta da busca de CEP. Digite o endereço.');
    }
    return undefined;
  }
}
