import { DOCUMENT, inject, Service } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Share } from '@capacitor/share';
import { MessageService } from '../lib/zumel/message.service';

export type Endereco = Partial<Record<'logradouro' | 'numero' | 'bairro' | 'cidade', string | null>>;

/** Each opens its app where it is installed, and its page elsewhere. */
const NAVEGADORES: Record<string, string> = {
  'Google Maps': 'https://www.google.com/maps/dir/?api=1&destination=',
  Waze: 'https://waze.com/ul?navigate=yes&q=',
};

/** The ways out of this app: map, phone, messages. */
@Service()
export class OutrosApps {
  private readonly messageService = inject(MessageService);
  private readonly janela = inject(DOCUMENT).defaultView!;

  async iniciarNavegacao({ logradouro, numero, bairro, cidade }: Endereco): Promise<void> {
    await this.navegaPara([logradouro, numero, bairro, cidade].filter(Boolean).join(', '));
  }

  async navegaPara(destino: string): Promise<void> {
    const q = encodeURIComponent(destino);
    if (!Capacitor.isNativePlatform()) return this.abreFora(`https://www.google.com/maps?q=${q}`);
    const { botao } = await this.messageService.pergunta({
      texto: 'Selecione um aplicativo',
      botoes: [...Object.keys(NAVEGADORES), 'Voltar'],
    });
    if (botao in NAVEGADORES) this.abreFora(NAVEGADORES[botao] + q);
  }

  abrirTelefone(telefone: string): void {
    this.abreFora(`tel:${telefone.replace(/[^\d+]/g, '')}`);
  }

  abrirWhatsappCliente(telefone: string, nomeCliente?: string | null): void {
    const digitos = telefone.replace(/\D/g, '').replace(/^0+/, '');
    // A number of 10 or 11 digits lacks the code of the country.
    const numero = digitos.length > 11 ? digitos : `55${digitos}`;
    this.abreFora(`https://wa.me/${numero}?text=${encodeURIComponent(nomeCliente ? `Olá, ${nomeCliente}!` : '')}`);
  }

  /** Through the share sheet of the phone; in a browser through the messenger. */
  async compartilharLink(legenda: string, link: string): Promise<void> {
    const text = `${legenda} ${link}`;
    if (!Capacitor.isNativePlatform()) return this.abreFora(`https://wa.me/?text=${encodeURIComponent(text)}`);
    // It also fails when the seller closes the sheet.
    await Share.share({ text, dialogTitle: 'Enviar' }).catch((erro: unknown) =>
      console.warn('O link não foi enviado', erro),
    );
  }

  /** In the app that the address belongs to. */
  private abreFora(url: string): void {
    this.janela.open(url, '_blank');
  }
}
