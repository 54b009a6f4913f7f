/*
 * Takes a client's data, photos and remarks, keeps them as a draft while they are typed, and sends
 * them. One effect writes dados, observacao, existe, chave and achado to the draft once mudou is
 * true; photos and the content to be sent are stored by the methods that change them. A typed CNPJ
 * or CPF starts a look-up that fills in fields, may switch between new registration and update,
 * and may set the form aside for another client. Sending waits for the look-ups, checks the
 * fields, stores what goes out and then sends it under the draft's key.
 */
import { Component, computed, effect, ElementRef, inject, input, type OnInit, signal } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import type { ViewDidLeave, ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { Base64ImgUtil } from '../../../../public/aparelho/base64-img.util';
import { CargaInicialUtil } from '../../../../public/conta/carga-inicial.util';
import { CabecalhoComponent } from '../../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../../public/lib/zumel/html';
import { Janela } from '../../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { mascara } from '../../../../public/util/mascara.util';
import { novoUuid } from '../../../../public/util/novo-uuid';
import {
  type Campo,
  completa,
  digitou,
  falhasDe,
  type NomeDe,
  sem,
  semMistura,
  valoresDe,
} from '../../../../public/formulario/campos/campo';
import { CamposComponent, mostraPrimeiraFalha } from '../../../../public/formulario/campos/campos.component';
import { FotosComponent } from '../../../../public/formulario/fotos/fotos.component';
import type { CadastroClienteDTO } from '../../../model/cadastro-cliente.dto';
import type { ClienteModel } from '../../../model/cliente.model';
import { BuscaCep } from '../../../../public/formulario/busca-cep';
import { ConsultaCadastro } from '../consulta-cadastro';
import { FormulariosGuardados } from '../guardados/formularios-guardados';
import { OutroCliente } from '../outro-cliente';
import { RascunhoDeFormulario } from '../rascunho-de-formulario';
import { tipoDaPessoa } from '../tipo-da-pessoa';
import {
  type CadastroNoServidor,
  chegou,
  ESPERA_CONEXAO,
  ZeltViewCadastroService,
} from '../zelt-view-cadastro.service';
import { BuscaListas } from './busca-listas';
import {
  arquivosDe,
  ATUALIZACAO,
  type CadastroComecado,
  cadastroNovo,
  type DadosDoCadastro,
  type Documento,
  DOCUMENTOS,
  type Imagens,
  type ListasDoCadastro,
  OUTRA_REDE,
} from './campos-do-cadastro';

/** The form that the menu opens. */
const NOVO = 'cadastro novo';

/** What a postcode says; the number belongs to it. */
const DO_CEP = ['cep', 'logradouro', 'bairro', 'cidade', 'uf'] as const;

const SEM_LISTAS: ListasDoCadastro = { vendedores: [], ramosDeAtividades: [], redes: [], estabelecimentos: [] };

/** Registers a client with his documents. Of one whom the account knows it asks only for the buyer. */
@Component({
  selector: 'app-cadastro-cliente',
  templateUrl: './cadastro-cliente.page.html',
  imports: [CabecalhoComponent, CamposComponent, FotosComponent, IonButton, IonContent, IonFooter, IonTextarea],
})
export class CadastroClientePage implements OnInit, ViewWillEnter, ViewDidLeave {
  private readonly base64ImgUtil = inject(Base64ImgUtil);
  private readonly buscaCep = inject(BuscaCep);
  private readonly cadastroService = inject(ZeltViewCadastroService);
  private readonly consultaCadastro = inject(ConsultaCadastro);
  private readonly buscaListas = inject(BuscaListas);
  private readonly guardados = inject(FormulariosGuardados);
  private readonly messageService = inject(MessageService);
  private readonly outroCliente = inject(OutroCliente);
  private readonly tela = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * Null where the page is not shown in a window; then it stays after sending and is emptied for
   * the next client.
   */
  private readonly janela = inject<Janela>(Janela, { optional: true });
  private readonly eu = inject(CargaInicialUtil).dadosGerais.vendedorEscolhido;

  readonly cliente = input<Pick<ClienteModel, 'cpfCnpj' | 'razaoSocial' | 'fantasia'>>();

  /** A draft that waits on the device, by its name. */
  readonly guardado = input<string>();

  protected readonly tamanhoMaximoObservacao = 150;
  protected readonly origemDasFotos = Capacitor.isNativePlatform() ? 'camera ou galeria' : 'arquivo';
  protected readonly dados = signal<DadosDoCadastro>({
    cpfCnpj: '',
    cep: '',
    responsavel: `${this.eu.vendedorId} - ${this.eu.vendedorNome}`,
  });
  protected readonly observacao = signal('');
  protected readonly imagens = signal<Imagens>({});
  protected readonly tentouEnviar = signal(false);
  /** The account knows the client. */
  protected readonly existe = signal(false);
  private readonly listas = signal(SEM_LISTAS);
  private readonly outraRede = computed(() => this.dados().selectRedeCliente === OUTRA_REDE);
  private readonly tipoCliente = computed(() => this.dados().tipoCliente ?? '');
  protected readonly secoes = computed(() =>
    this.existe() ? ATUALIZACAO : cadastroNovo(this.listas(), this.outraRede()),
  );
  protected readonly documentos = computed(() => DOCUMENTOS[this.tipoCliente()] ?? []);
  /** The number that the form was begun for, and what its look-up put in: that goes with another number. */
  private readonly achado = signal<Partial<DadosDoCadastro>>({});
  /** The look-ups under way: they fill in what is sent, and decide which form. */
  private consultas: Promise<unknown> = Promise.resolve();
  private readonly mudou = signal(false);
  /**
   * Goes with the request and is kept with the draft, so a repeated sending carries the same key;
   * a form begun anew gets another.
   */
  private readonly chave = signal(novoUuid());
  /** As it was last sent: until the seller changes the form, it goes again as it went, whatever the lists say by then. */
  private envio: CadastroComecado['envio'] = null;
  protected readonly rascunho = new RascunhoDeFormulario<CadastroComecado>();

  constructor() {
    // The signals are read before mudou is asked, so each of them is tracked even while nothing is
    // stored. Without mudou, merely opening a client would leave a draft behind.
    effect(() => {
      const partes = {
        dados: this.dados(),
        observacao: this.observacao(),
        existe: this.existe(),
        chave: this.chave(),
        achado: this.achado(),
      };
      if (this.mudou()) void this.rascunho.guarda(partes);
    });
  }

  async ngOnInit(): Promise<void> {
    this.preencheCliente();
    try {
      const rascunho = await this.rascunho.abre(this.nome());
      // Photos are stored under their document code, so whatever is left after the named parts is
      // pictures.
      const { dados, observacao = '', existe = false, chave, achado = {}, envio = null, ...imagens } = rascunho;
      if (!dados || !chave) return;
      this.dados.set(dados);
      this.observacao.set(observacao);
      this.imagens.set(imagens);
      this.existe.set(existe);
      this.chave.set(chave);
      this.achado.set(achado);
      this.envio = envio;
      this.mudou.set(true);
      // The app was closed between a number and its look-up.
      if (dados.cpfCnpj !== (achado.cpfCnpj ?? '')) this.confirma('cpfCnpj');
    } catch (erro) {
      console.error('O cadastro começado não foi lido', erro);
    }
  }

  /**
   * The draft's name, by which it is found again: that of the given draft, else the client's
   * number, else his name, else the menu's form. A client with 11222333000181 gives 'cadastro
   * 11222333000181'.
   */
  private nome(): string {
    const cliente = this.cliente();
    return this.guardado() ?? (cliente ? `cadastro ${cliente.cpfCnpj || cliente.razaoSocial}` : NOVO);
  }

  private preencheCliente(): void {
    const cliente = this.cliente();
    if (!cliente) return;
    const cpfCnpj = mascara('documento', cliente.cpfCnpj);
    // The same values go into achado, so they count as found and not as typed, and give way when
    // the number changes.
    const achado = { cpfCnpj, razaoSocial: cliente.razaoSocial, nomeFantasia: cliente.fantasia };
    this.dados.update((d) => ({ ...d, ...achado, tipoCliente: tipoDaPessoa(cpfCnpj) }));
    this.achado.set(achado);
    this.existe.set(true);
  }

  async ionViewWillEnter(): Promise<void> {
    this.listas.set(await this.buscaListas.busca());
  }

  ionViewDidLeave(): void {
    this.recomeca();
  }

  /** Also asked by the router. */
  async podeSair(): Promise<boolean> {
    if (this.mudou() && !(await this.rascunho.podeSair({ deLado: this.nome() === NOVO }))) return false;
    this.mudou.set(false);
    return true;
  }

  protected async touchVoltarModal(): Promise<void> {
    if (await this.podeSair()) await this.janela?.fecha();
  }

  protected muda(mudanca: Partial<DadosDoCadastro>): void {
    this.mexeu();
    this.dados.update((dados) => ({ ...dados, ...mudanca }));
  }

  /** What was finished has to be finished anew. */
  private mexeu(): void {
    this.mudou.set(true);
    this.envio = null;
    // Written to the draft too, as otherwise the old content would come back when the form is
    // opened again and be sent in place of the change.
    void this.rascunho.guarda({ envio: null });
  }

  protected confirma(nome: NomeDe<DadosDoCadastro>): void {
    if (nome === 'cpfCnpj') this.consultas = this.depois(this.validaCpfCnpjDigitado());
    if (nome === 'cep') this.consultas = this.depois(this.touchBuscaCEP());
    if (nome === 'selectRedeCliente') this.dados.update((dados) => ({ ...dados, descricaoRede: '' }));
  }

  /** One that failed is told, and stands in the way of no later step. */
  private depois(consulta: Promise<void>): Promise<unknown> {
    // The look-ups run side by side; the new promise covers the earlier ones as well, so that
    // awaiting consultas awaits them all.
    return Promise.all([this.consultas, consulta.catch(this.avisaFalha)]);
  }
  private readonly avisaFalha = toque('guardar o cadastro!', (erro: unknown) => Promise.reject(erro));

  /** Of a client whose registration waits on the device, a second one would be sent. True: the first one was opened. */
  private async abreGuardado(cpfCnpj: string): Promise<boolean> {
    // An unfinished number is not searched for. The check after it covers the time of the search,
    // in which the seller may have typed another number.
    const outro = tipoDaPessoa(cpfCnpj) ? await this.guardados.doNumero(cpfCnpj, this.nome()) : undefined;
    if (!outro || this.dados().cpfCnpj !== cpfCnpj) return false;
    const texto = html`O cadastro de <b>${outro.nome}</b>, com este número, já está guardado neste aparelho, por
      enviar.<br /><br />Abrir o guardado?`;
    if (!(await this.messageService.alertaComRetorno('atencao', texto, 'Abrir o guardado', 'Continuar aqui')))
      return false;
    // With something typed, this form keeps it and gets back the number it was begun for, so that
    // two forms do not claim the same one. With nothing typed there is nothing to keep, and the
    // draft goes.
    if (this.digitou()) {
      this.dados.update((dados) => ({ ...dados, cpfCnpj: this.achado().cpfCnpj ?? '' }));
    } else {
      await this.rascunho.apaga();
      this.recomeca();
    }
    await this.guardados.abre(outro.id);
    return true;
  }

  private async validaCpfCnpjDigitado(): Promise<void> {
    const { cpfCnpj, razaoSocial: nome } = this.dados();
    if (await this.abreGuardado(cpfCnpj)) return;
    const comecado = { numero: this.achado().cpfCnpj, nome, digitou: this.digitou() };
    this.dados.update((dados) => ({ ...dados, tipoCliente: tipoDaPessoa(cpfCnpj, dados.tipoCliente) }));
    if (await this.outroCliente.comeca(cpfCnpj, comecado)) {
      // What was typed for the number before waits under it, or stays here when it can't be kept.
      const { numero = '', digitou } = comecado;
      // dados already holds the new number by now, so the old one is put back before storing; else
      // what was typed for the first client would lie under the second.
      const dados = { ...this.dados(), cpfCnpj: numero, tipoCliente: tipoDaPessoa(numero) };
      this.dados.set(dados);
      if (digitou) await this.rascunho.poeDeLado({ dados });
      else await this.rascunho.apaga();
      // recomeca has to come after the storing, as it empties the form and draws a new key, and
      // before the new number, which it would wipe out. It also sets mudou to false, so that is
      // raised again.
      this.recomeca();
      this.dados.update((dados) => ({ ...dados, cpfCnpj }));
      this.mudou.set(true);
    }
    const achado = await this.consultaCadastro.consulta(cpfCnpj);
    // Meanwhile another number may stand there.
    if (this.dados().cpfCnpj === cpfCnpj) this.consultandoExistenciaDeCadastro(achado);
  }

  private consultandoExistenciaDeCadastro(achado?: CadastroNoServidor): void {
    const { clienteId = null, ...cadastro } = achado ?? {};
    const { cpfCnpj } = this.dados();
    // Postcode, street, district, city, state and house number are handed over as one group: an
    // address typed by the seller is not mixed with pieces of a found one.
    const encontrado = semMistura<DadosDoCadastro>(this.dados(), cadastro, this.achado(), [...DO_CEP, 'numero']);
    // An unfinished number leaves what was typed with the one before it.
    const numero = tipoDaPessoa(cpfCnpj) || !this.digitou() ? cpfCnpj : this.achado().cpfCnpj;
    this.dados.update((dados) => completa<DadosDoCadastro>(dados, { ...encontrado, cpfCnpj }, this.achado()));
    this.achado.set({ ...encontrado, cpfCnpj: numero });
    this.existe.set(clienteId !== null);
    // The account's name for a client it knows replaces even a typed one, so it is set directly
    // and not left to completa.
    if (achado && clienteId !== null) this.dados.update((d) => ({ ...d, razaoSocial: achado.razaoSocial }));
  }

  private digitou(): boolean {
    const comImagens = Object.values(this.imagens()).some((imagens) => imagens.length > 0);
    const menos = ['cpfCnpj', 'tipoCliente', 'responsavel'] as const;
    return Boolean(this.observacao()) || comImagens || digitou(this.dados(), this.achado(), menos);
  }

  private async touchBuscaCEP(): Promise<void> {
    const endereco = await this.buscaCep.buscaCep(this.dados().cep);
    if (!endereco) return;
    const { logradouro, bairro, localidade: cidade, uf } = endereco;
    this.dados.update((dados) => ({ ...dados, logradouro, bairro, cidade, uf }));
    // From now on it is the seller's, also where the client's number had brought the same.
    this.achado.update((achado) => sem(achado, DO_CEP));
  }

  protected async msgTamanhoMaximoTexto({ target }: Event): Promise<void> {
    const campo = target as HTMLIonTextareaElement;
    const texto = campo.value ?? '';
    const cabe = texto.length < this.tamanhoMaximoObservacao;
    // Letters, digits, punctuation and blanks: the ERP takes no other sign.
    const limpo = texto.slice(0, this.tamanhoMaximoObservacao - 1).replace(/[^\p{L}\p{N}\p{P}\p{Z}]/gu, '');
    // Written back to the element, so that it shows what is kept: 'R$ 50' becomes 'R 50', as the
    // dollar sign is a symbol and not punctuation.
    campo.value = limpo;
    this.observacao.set(limpo);
    this.mexeu();
    if (!cabe) await this.messageService.usaToast(`Número máximo de caracteres é ${this.tamanhoMaximoObservacao}!`);
  }

  protected guardaImagens(codigo: Documento['codigo'], imagens: readonly string[]): void {
    this.mexeu();
    this.imagens.update((todas) => ({ ...todas, [codigo]: imagens }));
    // The effect leaves out the pictures, so they are stored here, and just the document that
    // changed.
    void this.rascunho.guarda({ [codigo]: imagens });
  }

  protected readonly touchEnviarCadastro = toque('enviar o cadastro!', async () => {
    this.tentouEnviar.set(true);
    // A look-up under way can still fill in fields and change existe, so the fields are chosen and
    // checked after it.
    await this.consultas;
    const campos = this.secoes().flatMap((secao) => secao.campos);
    if (Object.keys(falhasDe(campos, this.dados())).length) return mostraPrimeiraFalha(this.tela);
    if (!this.existe() && !(await this.aceitaSemFotos())) return;
    // Whatever found the device busy while it was typed: the answer may get lost, and the app end.
    const envio = (this.envio ??= this.cadastro(campos));
    await this.rascunho.guarda({ envio });
    const arquivos = arquivosDe({ dados: this.dados(), existe: this.existe(), ...this.imagens() });
    // When this rejects, nothing below runs: the draft, the key and envio stay for another
    // attempt.
    const enviado = await chegou(
      this.cadastroService.enviaCadastro(envio, arquivos, {
        chave: this.chave(),
        // The new key is stored with the draft as well, so that a later attempt after a restart
        // uses it and not the old one.
        trocaChave: (chave) => {
          this.chave.set(chave);
          return this.rascunho.guarda({ chave });
        },
      }),
    );
    // A form that did not arrive waits: that of the menu is set aside, which frees its name for
    // the next client, and one with a name of its own stays under it.
    if (enviado) await this.rascunho.apaga();
    else await (this.nome() === NOVO ? this.rascunho.poeDeLado() : this.rascunho.grava({}));
    this.mudou.set(false);
    if (!this.janela) {
      this.recomeca();
      await this.tela.querySelector('ion-content')?.scrollToTop();
    }
    await this.messageService.alertaComOk('check', enviado ? 'Cadastro enviado com sucesso!' : ESPERA_CONEXAO);
    await this.janela?.fecha();
  });

  private async aceitaSemFotos(): Promise<boolean> {
    // Asks just for documents with a limit of one picture; a code with no entry and one with an
    // empty list both count as missing.
    const faltam = this.documentos().filter(({ codigo, limite }) => limite === 1 && !this.imagens()[codigo]?.length);
    if (!faltam.length) return true;
    const texto = faltam.reduce(
      (lista, { rotulo }) => html`${lista}<br /><br />${rotulo}`,
      html`<b>Faltam fotos de documentos:</b>`,
    );
    return this.messageService.alertaComRetorno('atencao', texto, 'Enviar sem elas');
  }

  private cadastro(campos: readonly Campo<DadosDoCadastro>[]): Partial<CadastroClienteDTO> {
    const { tipoCliente, selectRedeCliente, ...cadastro } = valoresDe(campos, this.dados());
    if (this.existe()) return cadastro;
    // With OUTRA_REDE chosen the typed network name goes out, else the choice itself; either way
    // it replaces descricaoRede from the spread, so it has to follow it. tipoCliente and
    // selectRedeCliente are left out of the content.
    const descricaoRede = this.outraRede() ? cadastro.descricaoRede : selectRedeCliente;
    return { ...cadastro, descricaoRede, comentarios: this.observacao(), responsavel: this.dados().responsavel };
  }

  /**
   * Empties the form in memory and leaves the stored draft alone: callers that want it gone or set
   * aside do that first. Type and seller are kept for the next client.
   */
  private recomeca(): void {
    const { tipoCliente, responsavel } = this.dados();
    this.dados.set({ cpfCnpj: '', cep: '', tipoCliente, responsavel });
    this.observacao.set('');
    this.imagens.set({});
    this.existe.set(false);
    this.tentouEnviar.set(false);
    this.base64ImgUtil.imgCapt = '';
    this.achado.set({});
    this.envio = null;
    // With mudou false the effect does not write the emptied form over a draft.
    this.mudou.set(false);
    this.chave.set(novoUuid());
  }
}
