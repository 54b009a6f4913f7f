import { CurrencyPipe } from '@angular/common';
import { Component, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { hourglassOutline, refreshOutline, searchOutline } from 'ionicons/icons';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { FalhaExplicada } from '../../../public/lib/zumel/falha-explicada';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { type Estado, EstadoComponent } from '../../../public/lista/estado.component';
import { type AcaoDaLinha, LinhaComponent } from '../../../public/lista/linha.component';
import { Lista } from '../../../public/lista/lista';
import { ListaComponent } from '../../../public/lista/lista.component';
import { OpcoesComponent } from '../../../public/lista/opcoes.component';
import { DateUtil } from '../../../public/util/date.util';
import { CotacaoService } from '../../envio/cotacao.service';
import { CotacaoUtil } from '../../envio/cotacao.util';
import { PedidoDaCotacao } from '../../envio/pedido-da-cotacao';
import { AbrePedido } from '../pedido/abre-pedido';
import { type CotacaoAberta, cotacoesAbertas } from './cotacao-aberta';
import { ItensDaCotacaoComponent } from './itens-da-cotacao.component';

addIcons({ refreshOutline });

const FALHA = 'Erro ao acessar a API da cotacao, tente mas tarde!';
const ESTADOS: Readonly<Record<string, Estado>> = {
  PENDENTE: { texto: 'Pendente', cor: 'var(--ion-color-medium)', icone: hourglassOutline },
  EM_ANALISE: { texto: 'Em análise', cor: 'var(--laranjaintenso)', icone: searchOutline },
};

/** The seller's quotations that are not an order yet. They are kept on the server only. */
@Component({
  selector: 'app-cotacao',
  templateUrl: './cotacao.page.html',
  styleUrl: './cotacao.page.css',
  imports: [
    CabecalhoComponent,
    CurrencyPipe,
    EstadoComponent,
    IonButton,
    IonContent,
    IonIcon,
    LinhaComponent,
    ListaComponent,
    OpcoesComponent,
  ],
})
export class CotacaoPage implements ViewWillEnter {
  private readonly abrePedido = inject(AbrePedido);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly cotacaoService = inject(CotacaoService);
  private readonly cotacaoUtil = inject(CotacaoUtil);
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);
  private readonly pedidoDaCotacao = inject(PedidoDaCotacao);
  protected readonly dateUtil = inject(DateUtil);

  protected readonly ESTADOS = ESTADOS;
  protected readonly cotacaoAbertas = new Lista(() => this.getDataCotacao());

  protected readonly touchNovoPedidoCotacao = toque('abrir o pedido da cotação!', async (cotacao: CotacaoAberta) => {
    const { jsonCotacao, uuid } = cotacao;
    const aberto = await this.pedidoDaCotacao.encontra(uuid);
    if (aberto) return this.abrePedido.abrirPedido(aberto);
    if (!jsonCotacao) return this.messageService.alertaComOk('atencao', 'Não há itens para essa cotação!');
    if (!(await this.abrePedido.podeComecar())) return;
    await this.abrePedido.abrirPedido(await this.pedidoDaCotacao.cria(jsonCotacao, uuid));
  });

  protected readonly touchApagarCotacao = toque('excluir a cotação!', async ({ id }: CotacaoAberta) => {
    if (!(await this.messageService.alertaComRetorno('atencao', 'Deseja excluir a cotacão?', 'Excluir'))) return;
    try {
      await this.cotacaoService.deleteCotacao(id);
    } catch (erro) {
      if (!(erro instanceof FalhaExplicada)) throw erro;
      return this.messageService.errorLoading(FALHA);
    }
    this.cotacaoAbertas.linhas.update((cotacoes) => cotacoes.filter((cotacao) => cotacao.id !== id));
    await this.messageService.alertaComOk('check', 'Cotação excluída com sucesso!');
  });

  protected readonly acoes: readonly AcaoDaLinha<CotacaoAberta>[] = [
    { texto: 'Abrir', faz: this.touchNovoPedidoCotacao },
    { texto: 'Enviar', faz: ({ uuid }) => this.cotacaoUtil.touchOpenLink(uuid) },
    { texto: 'Excluir', perigo: true, faz: this.touchApagarCotacao },
  ];

  ionViewWillEnter(): void {
    void this.cotacaoAbertas.carrega();
  }

  protected async abrirModal(cotacao: CotacaoAberta): Promise<void> {
    if (cotacao.qdtItens) await this.janelaService.mostraJanela(ItensDaCotacaoComponent, { cotacao });
    else await this.messageService.alertaComOk('atencao', 'Não há itens para essa cotação!');
  }

  private async getDataCotacao(): Promise<CotacaoAberta[]> {
    const { vendedorId } = this.cargaInicialUtil.dadosGerais.vendedorEscolhido;
    try {
      return cotacoesAbertas(await this.cotacaoService.getListCotacao(vendedorId));
    } catch (erro) {
      void this.messageService.errorLoading(FALHA);
      throw erro;
    }
  }
}
