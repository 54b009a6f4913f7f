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
import { FalhaServidor } from '../../../public/lib/zumel/api.service';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { LoaderService } from '../../../public/lib/zumel/loader.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { FalhaComponent } from '../../../public/lista/falha.component';
import { FichaComponent } from '../../../public/lista/ficha.component';
import { IconeComponent } from '../../../public/lista/icone.component';
import { letrasGrandes } from '../../../public/lista/escala-da-letra';
import { type AcaoDaLinha, LinhaComponent } from '../../../public/lista/linha.component';
import { ListaComponent } from '../../../public/lista/lista.component';
import { agrupaPor } from '../../../public/util/agrupa-por';
import { ProtheusService } from '../../../public/util/protheus.service';
import type { ProdutoDaContagem } from '../../model/produto-listagem.dto';
import { ClienteContagemEstoqueRepository } from '../../repositories/cliente-contagem-estoque.repository';
import { EscolheClientes } from '../cliente/escolhe-clientes';
import { BuscaDaContagem } from './busca-da-contagem';
import { ContagemAberta, type ContagemEnviada, type ValoresContados } from './contagem-aberta';
import { ProdutoContagemComponent } from './produto-contagem.component';

addIcons({ chevronForwardOutline, createOutline, listOutline, storefrontOutline, trashOutline });

const NOVA_CONTAGEM = 'Nova contagem';

/** What stands on a client's shelf and at which price, counted product by product and sent to the customer's ERP. */
@Component({
  selector: 'app-contagem-produtos',
  templateUrl: './contagem-produtos.page.html',
  styleUrl: './contagem-produtos.page.css',
  imports: [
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
  private readonly clienteContagemEstoqueRepository = inject(ClienteContagemEstoqueRepository);
  private readonly escolheClientes = inject(EscolheClientes);
  private readonly loaderService = inject(LoaderService);
  private readonly messageService = inject(MessageService);
  private readonly protheusService = inject(ProtheusService);

  protected readonly contagem = new ContagemAberta();
  protected readonly busca = new BuscaDaContagem();
  /** The list on which is counted, in place of what is counted. */
  protected readonly getProdutos = signal(false);
  protected readonly produtosEscolhidos = computed(() => {
    const linhas = agrupaPor(this.busca.contados.linhas(), ({ id }) => id);
    const porProduto = new Map(linhas.map((doProduto) => [doProduto[0].id, doProduto]));
    return [...this.contagem.contados().keys()].flatMap((id) => porProduto.get(id) ?? []);
  });
  private readonly produtosIds = computed(() => new Set(this.produtosEscolhidos().map(({ id }) => id)));
  protected readonly quantos = computed(() => {
    const { size } = this.getProdutos() ? this.contagem.contados() : this.produtosIds();
    return size === 1 ? '1 produto' : `${size.toLocaleString('pt-BR')} produtos`;
  });

  /** Beside large letters, the fields and figures have no room. */
  protected readonly altura = computed(() => {
    if (!letrasGrandes()) return 112;
    return this.getProdutos() ? 172 : 144;
  });
  protected readonly acoes: readonly AcaoDaLinha<ProdutoDaContagem>[] = [
    { texto: 'Tirar', perigo: true, faz: ({ id }) => this.touchTirar(id) },
  ];

  ionViewWillEnter(): Promise<void> {
    return this.abre();
  }

  protected readonly abre = toque('abrir a contagem!', async () => {
    await this.contagem.restaura();
    await this.busca.abre();
  });

  protected readonly touchAbrirListaCliente = toque('escolher o cliente!', async () => {
    const cliente = await this.escolheClientes.um();
    if (!cliente) return;
    await this.contagem.troca(
      cliente,
      this.contagem.ehDeOutro(cliente) && (await this.comecaDeNovo(cliente.razaoSocial)),
    );
  });

  /** To the list of products, and back to what is counted once that is stored. */
  protected readonly getProduto = toque('guardar a contagem!', async () => {
    if (this.getProdutos()) {
      await this.contagem.guarda();
      await Promise.all([this.busca.contados.carrega(), this.busca.refreshProduto()]);
    }
    this.getProdutos.update((aberta) => !aberta);
  });

  /** The list already answers each key. Enter keeps the text for the next one to narrow further. */
  protected async touchFiltrar(evento: Event): Promise<void> {
    (evento.target as HTMLElement).blur();
    await this.busca.filterProdutos(this.busca.textoPesquisa());
  }

  /** Keys follow each other faster than a tap would be let through. */
  protected conta(produto: ProdutoDaContagem, mudanca: Partial<ValoresContados>): void {
    this.contagem.conta(produto.id, mudanca).catch(this.naoGuardou);
  }
  private readonly naoGuardou = toque('guardar a contagem!', (erro: unknown) => Promise.reject(erro));

  private readonly touchTirar = toque('tirar o produto!', (produtoId: number) => this.contagem.tira(produtoId));

  protected readonly clean = toque('limpar a contagem!', async () => {
    const texto = html`Deseja limpar a contagem?<br /><br /><b>${this.contagem.cliente()?.razaoSocial}</b>`;
    if (await this.messageService.alertaComRetorno('deleteItem', texto, 'Limpar')) await this.contagem.esvazia();
  });

  protected readonly touchEnviar = toque('enviar a contagem!', async () => {
    const cliente = this.contagem.cliente();
    if (!(await this.validateForm()) || !cliente) return;
    const contagem = this.contagem.paraEnvio(cliente, this.produtosIds());
    if (!(await this.postContagem(contagem))) return;
    const nomes = new Map(this.produtosEscolhidos().map(({ id, nome }) => [id, nome]));
    await this.clienteContagemEstoqueRepository.registra(
      cliente.id,
      contagem.itens.map(({ produtoId, quantidade }) => ({
        produtoId,
        nomeProduto: nomes.get(produtoId) ?? '',
        qnt: quantidade,
      })),
    );
    await this.contagem.esvazia();
    await this.messageService.alertaComOk('check', html`Contagem de <b>${cliente.razaoSocial}</b> enviada!`);
  });

  private async validateForm(): Promise<boolean> {
    const falta = this.falta();
    if (falta) await this.messageService.alertaComOkGif('atencao', falta);
    return !falta;
  }

  private falta(): string | undefined {
    if (!this.contagem.cliente()) return 'Escolha o cliente para contagem!';
    if (!this.produtosEscolhidos().length) return 'Selecione ao menos um produto!';
    return this.contagem.incompleta() ? 'Por favor, preencha todos os campos!' : undefined;
  }

  /** Whether the ERP has it. Otherwise the seller is told why not. */
  private async postContagem(contagem: ContagemEnviada): Promise<boolean> {
    try {
      await this.loaderService.durante(() => this.protheusService.envia('/rest/UWSA003/incluiest', contagem));
      return true;
    } catch (erro) {
      if (!(erro instanceof FalhaServidor)) throw erro;
      const texto = html`A contagem não foi entregue.<br /><br /><b>${erro.message}</b><br /><br />
        Ela continua guardada neste aparelho para ser enviada de novo.`;
      await this.messageService.alertaComOk('atencao', texto);
      return false;
    }
  }

  private async comecaDeNovo(razaoSocial: string): Promise<boolean> {
    const { botao } = await this.messageService.pergunta({
      imagem: 'atencao',
      texto: html`Você já contou ${this.quantos()} de <b>${this.contagem.cliente()?.razaoSocial}</b>.<br /><br />
        Esta contagem passa para <b>${razaoSocial}</b>, ou é apagada para começar outra?`,
      botoes: ['Manter contagem', { text: NOVA_CONTAGEM, cssClass: 'apaga' }],
    });
    return botao === NOVA_CONTAGEM;
  }
}
