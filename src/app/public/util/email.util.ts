import { DOCUMENT, inject, Service } from '@angular/core';

@Service()
export class EmailUtil {
  private readonly janela = inject(DOCUMENT).defaultView;

  /** Opens the device's e-mail app with a message begun for this contact. */
  enviarEmailClienteContato(email: string, nome: string): void {
    const texto = encodeURIComponent(nome ? `Olá, ${nome}!\n\n` : '');
    this.janela?.open(`mailto:${encodeURIComponent(email)}?body=${texto}`, '_system');
  }
}
