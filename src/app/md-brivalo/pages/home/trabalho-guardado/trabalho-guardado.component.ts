/*
 * Lists the work kept on the device, grouped by kind and by whether it is finished, and lets the
 * seller open or send a group. Each change of entradas to a number other than zero runs carrega,
 * which fills trabalhos from TrabalhoPorEnviar for the template. A tap to send either leads to a
 * screen that does the sending or runs three queues here, after which carrega runs again and shows
 * what stayed.
 */
import { Component, effect, inject, input, signal, untracked } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { EnvioDaAgenda } from '../../../../md-agenda/sync/envio-da-agenda';
import { LoaderService } from '../../../../public/lib/zumel/loader.service';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { type ParaEnviar, ParaEnviarComponent } from '../../../components/para-enviar/para-enviar.component';
import { type TrabalhoGuardado, TrabalhoPorEnviar } from '../../../repositories/trabalho-por-enviar';
import { EnvioDeContagens } from '../../contagem-produtos/envio-de-contagens';
import { EnvioDeRecebimentos } from '../../titulo/recebimento/envio-de-recebimentos';

/**
 * The keys of both tables below are held to this type; Partial lets a kind have no entry, which
 * touchAbrir and touchEnviar each deal with.
 */
type Tipo = TrabalhoGuardado['tipo'];

/** Where each kind is made. */
const TELAS: Partial<Record<Tipo, string>> = {
  recebimento: '/relatorios/recebimentos',
  'contagem de produtos': '/contagem-produtos',
  checkout: '/promotor-checkout',
  visita: '/agenda',
  'posição marcada': '/marcacao-avulsa',
  abastecimento: '/abastecimento',
  'abastecimento começado': '/abastecimento/novo',
  'agendamento de visita técnica': '/visitas/agendamentos',
  'visita técnica': '/visitas/agendamentos',
};

/** Visits change on the server too: these screens send them and bring what is new there. */
const TELAS_QUE_ENVIAM: Partial<Record<Tipo, string>> = {
  visita: '/sincronizacao?syncDiaria=true',
  'agendamento de visita técnica': '/visitas/agendamentos',
  'visita técnica': '/visitas/agendamentos',
};

const FICOU = 'Não deu para enviar agora. Nada se perdeu: tente de novo quando a internet voltar.';

/** What was made on the way besides orders and registrations, and was not sent. Shows nothing when there is none. */
@Component({
  selector: 'app-trabalho-guardado',
  template: `
    @if (trabalhos().length) {
      <app-para-enviar
        titulo="Guardado neste aparelho"
        [itens]="trabalhos()"
        [ocupado]="touchEnviar.ocupado()"
        (abre)="touchAbrir($event)"
        (envia)="touchEnviar($event)"
      />
    }
  `,
  imports: [ParaEnviarComponent],
})
export class TrabalhoGuardadoComponent {
  private readonly envioDaAgenda = inject(EnvioDaAgenda);
  private readonly envioDeContagens = inject(EnvioDeContagens);
  private readonly envioDeRecebimentos = inject(EnvioDeRecebimentos);
  private readonly loaderService = inject(LoaderService);
  private readonly messageService = inject(MessageService);
  private readonly nav = inject(NavController);
  private readonly trabalhoPorEnviar = inject(TrabalhoPorEnviar);

  /** How often the screen was entered. */
  readonly entradas = input.required<number>();
  protected readonly trabalhos = signal<readonly (ParaEnviar & TrabalhoGuardado)[]>([]);

  /**
   * An entradas of 0 loads nothing. carrega runs untracked so that signals read inside it cannot
   * start the effect again, and its failure is logged here because nobody awaits it.
   */
  constructor() {
    effect(() => {
      if (this.entradas()) untracked(() => void this.carrega().catch((erro: unknown) => console.error(erro)));
    });
  }

  /**
   * A kind without a screen in TELAS leads to /home.
   */
  protected readonly touchAbrir = toque('abrir o que está guardado!', ({ tipo }: TrabalhoGuardado) =>
    this.nav.navigateForward(TELAS[tipo] ?? '/home'),
  );

  /** One tap sends all that can go from here. A refusal is told by the queue that hears it. */
  protected readonly touchEnviar = toque('enviar o que está guardado!', async ({ tipo }: TrabalhoGuardado) => {
    // The kinds in this table do not reach the queues below; going to their screen is the whole
    // answer to the tap.
    const tela = TELAS_QUE_ENVIAM[tipo];
    if (tela) return void (await this.nav.navigateForward(tela));
    await this.loaderService.durante(async () => {
      await this.envioDeRecebimentos.enviaGuardados();
      await this.envioDeContagens.enviaPendentes();
      await this.envioDaAgenda.enviaAvulsos();
    });
    // The list must be read again first: only then does a ready group of the tapped kind mean that
    // something stayed. Groups of other kinds, and unfinished ones, raise no message.
    await this.carrega();
    const ficou = this.trabalhos().some((trabalho) => trabalho.tipo === tipo && trabalho.pronto);
    if (ficou) await this.messageService.alertaComOk('atencao', FICOU);
  });

  private async carrega(): Promise<void> {
    const outros = await this.trabalhoPorEnviar.outros();
    // A kind can stand here twice, finished and unfinished, so the id joins both: "visita true"
    // and "visita false". The three fields come after the spread and win over those of the same
    // name.
    this.trabalhos.set(
      outros.map((trabalho) => ({
        ...trabalho,
        id: `${trabalho.tipo} ${trabalho.pronto}`,
        nome: trabalho.quantos,
        detalhe: trabalho.pronto ? 'por enviar' : 'falta terminar',
      })),
    );
  }
}
