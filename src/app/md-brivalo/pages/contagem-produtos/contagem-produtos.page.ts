/*
 * Drives the counting of a shelf between two views: the products counted so far and the full list
 * on which quantities and prices are typed. ContagemAberta holds and stores the values,
 * BuscaDaContagem reads the product rows to show, and EnvioDeContagens sends what is finished.
 * Each entry to the page restores the open count, loads the lists and then tries to send what
 * waits. Finishing a count moves it to the waiting ones and frees the page for the next, while a
 * waiting one can come back when it is refused or taken back for correction.
 */
import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { addIcons } from 'ionicons';
import { chevronForwardOutline, createOutline, listOutline, storefrontOutline, trashOutline } from 'ionicons/icons';
import { CampoNumeroComponent } from '../../../public/formulario/campo-numero/campo-numero.component';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { LoaderService } from '../../../public/lib/zumel/loader.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { AguardamEnvioComponent } from '../../../public/lista/aguardam-envio.component';
import { FalhaComponent } from '../../../public/lista/falha.component';
import { FichaComponent } from '../../../public/lista/ficha.component';
import { IconeComponent } from '../../../public/lista/icone.component';
import { letrasGrandes } from '../../../public/lista/escala-da-letra';
import { type AcaoDaLinha, LinhaComponent } from '../../../public/lista/linha.component';
import { ListaComponent } from '../../../public/lista/lista.component';
import { agrupaPor } from '../../../public/util/agrupa-por';
import type { ProdutoDaContagem } from '../../model/produto-listagem.dto';
import { ContagemProdutoTempRepository } from '../../repositories/contagem-produto-temp.repository';
import { EscolheClientes } from '../cliente/escolhe-clientes';
import { BuscaDaContagem } from './busca-da-contagem';
import { ContagemAberta, type ValoresContados } from './contagem-aberta';
import { type ContagemQueEspera, EnvioDeContagens } from './envio-de-contagens';
import { ProdutoContagemComponent } from './produto-contagem.component';
import { conta } from '../../../public/util/conta';

addIcons({ chevronForwardOutline, createOutline, listOutline, storefrontOutline, trashOutline });

/**
 * Both the button's text and the answer compared with it, so the two must stay the same.
 */
const NOVA_CONTAGEM = 'Nova contagem';

/** What stands on a client's shelf and at which price, counted product by product and sent to the customer's ERP. */
@Component({
  selector: 'app-contagem-produtos',
  templateUrl: './contagem-produtos.page.html',
  styleUrl: './contagem-produtos.page.css',
  imports: [
    AguardamEnvioComponent,
    CabecalhoComponent,
    CampoNumeroComponent,
    CurrencyPipe,
    DecimalPipe,
    FalhaComponent,
    FichaComponent,
    IconeComponent,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    IonSearchbar,
    LinhaComponent,
    ListaComponent,
    ProdutoContagemComponent,
  ],
})
export class ContagemProdutosPage implements ViewWillEnter {
  private readonly contagemProdutoTempRepository = inject(ContagemProdutoTempRepository);
  private readonly envioDeContagens = inject(EnvioDeContagens);
  private readonly escolheClientes = inject(EscolheClientes);
  private readonly loaderService = inject(LoaderService);
  private readonly messageService = inject(MessageService);

  /**
   * Built here and not injected, so each page instance has its own count and search. Both call
   * inject() themselves, which works because fields are initialised in an injection context.
   */
  protected readonly contagem = new ContagemAberta();
  protected readonly busca = new BuscaDaContagem();
  /** Finished, and not with the server yet. */
  protected readonly esperam = signal<readonly ContagemQueEspera[]>([]);
  /** The list on which is counted, in place of what is counted. */
  protected readonly getProdutos = signal(false);
  /**
   * Joins the counted products with their rows, one group per product, in the order of counting.
   * If 7 and then 3 were counted, 7 comes first whatever order the rows were read in. A product
   * without loaded rows is left out.
   */
  protected readonly produtosEscolhidos = computed(() => {
    const linhas = agrupaPor(this.busca.contados.linhas(), ({ id }) => id);
    const porProduto = new Map(linhas.map((doProduto) => [doProduto[0].id, doProduto]));
    return [...this.contagem.contados().keys()].flatMap((id) => porProduto.get(id) ?? []);
  });
  /**
   * The products on display, which are also the ones handed over when the count is finished.
   */
  private readonly produtosIds = computed(() => new Set(this.produtosEscolhidos().map(({ id }) => id)));
  /**
   * While the list is open, rows of newly counted products are not loaded among the counted ones
   * yet, so the number comes from the count itself.
   */
  protected readonly quantos = computed(() => {
    const { size } = this.getProdutos() ? this.contagem.contados() : this.produtosIds();
    return conta(size, 'produto', 'produtos');
  });

  /** Beside large letters, the fields and figures have no room. */
  protected readonly altura = computed(() => {
    if (!letrasGrandes()) return 112;
    return this.getProdutos() ? 172 : 144;
  });
  /**
   * The arrow function reads touchTirar only when tapped, as that field is initialised further
   * down.
   */
  protected readonly acoes: readonly AcaoDaLinha<ProdutoDaContagem>[] = [
    { texto: 'Tirar', perigo: true, faz: ({ id }) => this.touchTirar(id) },
  ];

  async ionViewWillEnter(): Promise<void> {
    await this.abre();
    // A failed sending is only logged: the counts remain stored, and the page can be used without
    // a connection.
    await this.enviaPendentes().catch((erro: unknown) => console.warn('As contagens guardadas esperam', erro));
  }

  protected readonly abre = toque('abrir a contagem!', async () => {
    // The stored count comes first. If reading it fails, the lists are not loaded and the count
    // stays marked as not read.
    await this.contagem.restaura();
    await this.busca.abre();
    this.esperam.set(await this.envioDeContagens.esperam());
  });

  protected readonly touchCorrigir = toque('abrir a contagem!', async (contagem: ContagemQueEspera) => {
    const abriu = await this.envioDeContagens.reabre(contagem);
    // Runs whether or not it opened, since the waiting list may have changed either way. If
    // nothing is being counted, this also brings the reopened count onto the page.
    await this.mostraQueEsperam();
    if (!abriu) await this.messageService.alertaComOk('atencao', 'A contagem já saiu para o servidor.');
  });

  protected readonly touchAbrirListaCliente = toque('escolher o cliente!', async () => {
    const cliente = await this.escolheClientes.um();
    if (!cliente) return;
    // The question is asked only when something is counted for another client. Otherwise the
    // second argument is false at once, and what is counted goes along to the chosen one.
    await this.contagem.troca(
      cliente,
      this.contagem.ehDeOutro(cliente) && (await this.comecaDeNovo(cliente.razaoSocial)),
    );
  });

  /** To the list of products, and back to what is counted once that is stored. */
  protected readonly getProduto = toque('guardar a contagem!', async () => {
    // Applies only on the way back from the list. The counted rows are read from the database, so
    // the values must be stored before they are loaded. If storing fails, the view does not switch
    // and the typed values stay in sight.
    if (this.getProdutos()) {
      await this.contagem.guarda();
      await Promise.all([this.busca.contados.carrega(), this.busca.refreshProduto()]);
    }
    this.getProdutos.update((aberta) => !aberta);
  });

  /** The list already answers each key. Enter keeps the text for the next one to narrow further. */
  protected async touchFiltrar(evento: Event): Promise<void> {
    // Takes the focus from the search field, which also closes the on-screen keyboard.
    (evento.target as HTMLElement).blur();
    await this.busca.filterProdutos(this.busca.textoPesquisa());
  }

  /** Keys follow each other faster than a tap would be let through. */
  protected conta(produto: ProdutoDaContagem, mudanca: Partial<ValoresContados>): void {
    // Not awaited, so typing goes on at once; ContagemAberta puts the writes in a queue. A write
    // that fails ends in naoGuardou.
    this.contagem.conta(produto.id, mudanca).catch(this.naoGuardou);
  }
  /**
   * Rejects with the same error again, so that toque deals with a lost key as it does with a
   * failed tap.
   */
  private readonly naoGuardou = toque('guardar a contagem!', (erro: unknown) => Promise.reject(erro));

  private readonly touchTirar = toque('tirar o produto!', (produtoId: number) => this.contagem.tira(produtoId));

  protected readonly clean = toque('limpar a contagem!', async () => {
    const texto = html`Deseja limpar a contagem?<br /><br /><b>${this.contagem.cliente()?.razaoSocial}</b>`;
    if (await this.messageService.alertaComRetorno('deleteItem', texto, 'Limpar')) await this.contagem.esvazia();
  });

  protected readonly touchEnviar = toque('enviar a contagem!', async () => {
    const cliente = this.contagem.cliente();
    // The second test is for the compiler, as validateForm has already refused a count without a
    // client.
    if (!(await this.validateForm()) || !cliente) return;
    // Client and start time are kept aside before finishing. Finishing clears the client, and the
    // sending may restore another count into the same object, with a different start time.
    const { dataContagem } = this.contagem;
    // From here on the count is stored as finished, so a failure in the sending that follows does
    // not lose it.
    await this.contagem.finaliza(this.produtosIds());
    await this.loaderService.durante(() => this.enviaPendentes());
    // What is left in the database tells the outcome. No row means it was sent, and a finished row
    // means it still waits. A row that is open again was refused, and then no message of success
    // follows.
    const ficou = await this.contagemProdutoTempRepository.findOneBy({ clienteId: cliente.id, dataContagem });
    const nome = html`Contagem de <b>${cliente.razaoSocial}</b>`;
    if (!ficou) await this.messageService.alertaComOk('check', html`${nome} enviada!`);
    else if (ficou.finalizada)
      await this.messageService.alertaComOk(
        'check',
        html`${nome} guardada! Ela será enviada na próxima sincronização.`,
      );
  });

  private async validateForm(): Promise<boolean> {
    const falta = this.falta();
    if (falta) await this.messageService.alertaComOkGif('atencao', falta);
    return !falta;
  }

  /**
   * Gives the first thing missing, in the order client, products, quantities, or undefined when
   * the count can go. It looks at the products on display, because only those are sent.
   */
  private falta(): string | undefined {
    if (!this.contagem.cliente()) return 'Escolha o cliente para contagem!';
    if (!this.produtosEscolhidos().length) return 'Selecione ao menos um produto!';
    return this.contagem.incompleta() ? 'Por favor, preencha todos os campos!' : undefined;
  }

  private async enviaPendentes(): Promise<void> {
    await this.envioDeContagens.enviaPendentes();
    await this.mostraQueEsperam();
  }

  private async mostraQueEsperam(): Promise<void> {
    this.esperam.set(await this.envioDeContagens.esperam());
    // A count in progress keeps its place; a reopened one has to wait until this one is finished
    // or emptied.
    if (this.contagem.contados().size) return;
    // One that was refused or taken back is open again.
    await this.contagem.restaura();
    // The rows to show were loaded before this count came back, so they are read again, but only
    // if there is something to show.
    if (this.contagem.contados().size) await this.busca.contados.carrega();
  }

  /**
   * True only for the button that begins anew. Any other answer keeps the products and passes them
   * to the new client, so nothing is erased without an explicit choice.
   */
  private async comecaDeNovo(razaoSocial: string): Promise<boolean> {
    const { botao } = await this.messageService.pergunta({
      imagem: 'atencao',
      texto: html`Você já contou ${this.quantos()} de <b>${this.contagem.cliente()?.razaoSocial}</b>.<br /><br />
        Passar esta contagem para <b>${razaoSocial}</b>, ou apagar e começar outra?`,
      botoes: ['Manter contagem', { text: NOVA_CONTAGEM, cssClass: 'apaga' }],
    });
    return botao === NOVA_CONTAGEM;
  }
}
