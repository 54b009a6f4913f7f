import { DOCUMENT, inject, Service, signal } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Share } from '@capacitor/share';
import { Rede } from '../aparelho/rede';
import { MessageService } from '../lib/zumel/message.service';
import { APP_CONFIG_DEFAULT } from '../perfil';
import { BaseStorageProvider, EmStorage } from '../providers/base-storage.provider';

/** The account as the cloud storage describes it, chosen at login. */
export interface ContaConfigurada {
  idConta: number;
  identificadorConta: string;
  nome: string;
}

/** What the server panel of the login screen edits. */
type ServidorRemoto = Pick<ExternoUtil, 'endpointServidor' | 'endpointVtx' | 'instanceDbServerName'>;

type Endereco = Partial<Record<'logradouro' | 'numero' | 'bairro' | 'cidade', string | null>>;

/** Each opens its app where it is installed, and its page elsewhere. */
const NAVEGADORES: Record<string, string> = {
  'Google Maps': 'https://www.google.com/maps/dir/?api=1&destination=',
  Waze: 'https://waze.com/ul?navigate=yes&q=',
};

/** Where the servers are, a few switches of the login, and the ways out of the app: map, phone, messages. */
@Service()
export class ExternoUtil {
  private readonly perfil = inject(APP_CONFIG_DEFAULT);
  private readonly rede = inject(Rede);
  private readonly storage = inject(BaseStorageProvider);
  private readonly messageService = inject(MessageService);
  private readonly janela = inject(DOCUMENT).defaultView!;

  /** Our API. Ends with "/". */
  readonly ipZeltTecnologia = this.perfil.endpoint ?? this.perfil.servidorPadrao;
  /** The back end of the browser mode, without a "/" at the end. */
  endpointServidor = this.enderecoDoBackEnd();
  /** The gateway, when it was typed at the login. */
  endpointVtx = '';
  /** Database engine behind the browser's back end. */
  instanceDbServerName: 'sqlite' | 'sqlServer' = 'sqlite';
  isMultiLogin = false;
  qutLogin = 1;
  /** The login screen asks for the password again, for this account. */
  exigeSenha = false;
  contaIdExigeSenha: number | null = null;
  appConfig?: ContaConfigurada;
  readonly isDeveloperTeam = signal(false);

  /** Those typed at a former login. */
  async carregaServidores(): Promise<void> {
    if (localStorage.getItem('backEndLocalAplication') === null) localStorage.setItem('backEndLocalAplication', 'true');
    Object.assign(this, await this.storage.getItem<ServidorRemoto>(EmStorage.DADOS_SERVIDOR_REMOTO));
  }

  async guardaServidores(servidores: ServidorRemoto, backEndLocal: boolean): Promise<void> {
    Object.assign(this, servidores);
    localStorage.setItem('backEndLocalAplication', JSON.stringify(backEndLocal));
    await this.storage.setItem(servidores, EmStorage.DADOS_SERVIDOR_REMOTO);
  }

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
    if (!Capacitor.isNativePlatform()) {
      return this.abreFora(`https://wa.me/?text=${encodeURIComponent(`${legenda} ${link}`)}`);
    }
    // It also fails when the seller closes the sheet.
    await Share.share({ text: legenda + link, dialogTitle: 'Enviar' }).catch((erro: unknown) =>
      console.warn('O link não foi enviado', erro),
    );
  }

  /** In the app that the address belongs to. */
  private abreFora(url: string): void {
    this.janela.open(url, '_blank');
  }

  // For integrations: the app itself asks `Rede`

  readonly statusConnection = this.rede.conectada;

  async checkStatusConnection(): Promise<void> {
    await this.rede.confere();
  }

  private enderecoDoBackEnd(): string {
    const { origin, protocol, hostname } = this.janela.location;
    const { portaVtxLocal } = this.perfil;
    if (portaVtxLocal) return `${protocol}//${hostname}:${portaVtxLocal}`;
    return origin.includes('velkor-vtx') ? origin : `${origin}/velkor-vtx`;
  }
}
