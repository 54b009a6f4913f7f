/*
 * Fills in a client's registration in three steps, keeps it as a draft on the device and sends it
 * to the server. Each confirmed field passes `confirma`, which saves the draft, runs the look-up
 * that belongs to the field and saves again. Three things must stay in step: the data on the
 * screen, `achado` with what a look-up put in, and `gravado` with what was last stored. Changes of
 * step, sending and leaving a filled form first wait for `consultas`. `mostra` is the one place
 * where another draft takes over the screen.
 */
import { Component, computed, ElementRef, inject, input, type OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { CabecalhoComponent } from '../../../../public/lib/zumel/cabecalho.component';
import { Janela } from '../../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { FalhaComponent } from '../../../../public/lista/falha.component';
import { completa, digitou, falhasDe, type NomeDe, sem, semMistura } from '../../../../public/formulario/campos/campo';
import { CamposComponent, mostraPrimeiraFalha } from '../../../../public/formulario/campos/campos.component';
import { MunicipiosRepository } from '../repositories/municipios.repository';
import { DiaVisitaNovoClienteRepository } from '../repositories/repositorios-simples';
import { TipoNovoClienteRepository } from '../../../repositories/repositorios-simples';
import { BuscaCep } from '../../../../public/formulario/busca-cep';
import { ConsultaCadastro } from '../../../pages/cadastro/consulta-cadastro';
import { type Comecado, OutroCliente } from '../../../pages/cadastro/outro-cliente';
import { SaidaDoFormulario } from '../../../pages/cadastro/saida-do-formulario';
import { tipoDaPessoa } from '../../../pages/cadastro/tipo-da-pessoa';
import { type CadastroNoServidor, chegou, ESPERA_CONEXAO } from '../../../pages/cadastro/zelt-view-cadastro.service';
import { type DadosDaTela, type ListasDoCadastro, secoesDoCadastro, type Segmento } from './campos-do-cadastro';
import { FormasDePagamentoComponent } from './formas-de-pagamento.component';
import { CADASTRO_VAZIO, type CadastroComecado, RascunhoDoCadastro } from './rascunho-do-cadastro';

/** What mean something only together. */
const ENDERECO = ['cep', 'endereco', 'bairro', 'cidade', 'uf'] as const;

/**
 * The order is that of the steps: `touchContinuar` takes the next one, and sending opens the first
 * that has a failure.
 */
const SEGMENTOS: readonly { valor: Segmento; titulo: string }[] = [
  { valor: 'cliente', titulo: 'Cliente' },
  { valor: 'endereco', titulo: 'Endereço' },
  { valor: 'pagamento', titulo: 'Pagamento' },
];

/** Registers a client for the accounts of the QUEMBO_PROTHEUS integration. The device keeps what is not sent yet. */
@Component({
  selector: 'app-cadastro-cliente-quembo-protheus',
  templateUrl: './cadastro-cliente-quembo-protheus.page.html',
  imports: [
    CabecalhoComponent,
    CamposComponent,
    FalhaComponent,
    IonButton,
    IonContent,
    IonFooter,
    IonLabel,
    IonSegment,
    IonSegmentButton,
    IonToolbar,
    FormasDePagamentoComponent,
  ],
})
export class CadastroClienteQuemboProtheusPage implements OnInit {
  private readonly buscaCep = inject(BuscaCep);
  private readonly consultaCadastro = inject(ConsultaCadastro);
  private readonly diaVisitaNovoClienteRepository = inject(DiaVisitaNovoClienteRepository);
  private readonly messageService = inject(MessageService);
  private readonly municipiosRepository = inject(MunicipiosRepository);
  private readonly outroCliente = inject(OutroCliente);
  private readonly rascunhoDoCadastro = inject(RascunhoDoCadastro);
  private readonly saidaDoFormulario = inject(SaidaDoFormulario);
  private readonly tela = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly tipoNovoClienteRepository = inject(TipoNovoClienteRepository);
  /**
   * Null when the page was opened by the router and not as a window. Closing is then skipped, and
   * the page stays after sending.
   */
  private readonly janela = inject<Janela>(Janela, { optional: true });

  /** One that was put aside, by its id. */
  readonly guardado = input<number>();

  protected readonly segmentos = SEGMENTOS;
  protected readonly segmentValue = signal<Segmento>('cliente');
  protected readonly dadosCliente = signal<DadosDaTela>(CADASTRO_VAZIO);
  protected readonly tentouEnviar = signal(false);
  /** The draft has been read. What comes late would take the place of what is typed. */
  protected readonly lido = signal(false);
  protected readonly falhou = signal(false);
  private readonly listas = signal<ListasDoCadastro>({ tiposClientes: [], diasDeVisita: [] });
  /**
   * Worked out again when the lists arrive, so the form can be shown before them with empty
   * choices.
   */
  private readonly secoes = computed(() => secoesDoCadastro(this.listas()));
  protected readonly secoesAbertas = computed(() => this.secoes()[this.segmentValue()]);
  /** The number that the form was begun for, and what its look-up put in. */
  private achado: Partial<DadosDaTela> = {};
  /**
   * The stored draft that this form writes to. It changes only in `mostra`, together with the
   * data.
   */
  private rascunhoId = 0;
  /** What the draft holds. */
  private gravado = '';
  /** The look-ups under way: the next step needs what they find. */
  private consultas: Promise<unknown> = Promise.resolve();

  ngOnInit(): Promise<void> {
    return this.abre();
  }

  /**
   * Also the way to try again. The draft comes first and the lists after it, so a failure in the
   * lists leaves a form that can be filled in, while a failure in the draft leaves `lido` false.
   */
  protected async abre(): Promise<void> {
    this.falhou.set(false);
    try {
      await this.getClienteCadastroTemp();
      this.lido.set(true);
      // The app was closed between a number and its look-up.
      if (this.dadosCliente().cpfcnpj !== (this.achado.cpfcnpj ?? '')) this.confirma('cpfcnpj');
      const tipos = await this.tipoNovoClienteRepository.findAllOrderingBy(['tipoNome']);
      const dias = await this.diaVisitaNovoClienteRepository.findAllOrderingBy(['diaId']);
      this.listas.set({ tiposClientes: tipos.map((t) => t.tipoNome), diasDeVisita: dias.map((d) => d.diaNome) });
    } catch (erro) {
      // With the draft there is enough to type.
      console.error('O cadastro não abriu por inteiro', erro);
      this.falhou.set(true);
    }
  }

  /**
   * The segment has already moved when this runs. If `abreSegmento` refused the change, its value
   * is put back to the step that is really open.
   */
  protected readonly touchSegmentChanged = toque('mudar de etapa!', async ({ target }: Event) => {
    const segmento = target as HTMLIonSegmentElement;
    await this.abreSegmento(segmento.value as Segmento);
    segmento.value = this.segmentValue();
  });

  protected readonly touchContinuar = toque('mudar de etapa!', async () => {
    const atual = SEGMENTOS.findIndex(({ valor }) => valor === this.segmentValue());
    // There must be a step after the current one: the last has no successor.
    await this.abreSegmento(SEGMENTOS[atual + 1].valor);
  });

  /**
   * The new look-up starts at once and does not wait for earlier ones. The promise kept covers
   * both, so whoever awaits `consultas` waits for all begun until then.
   */
  protected confirma(nome: NomeDe<DadosDaTela>): void {
    // One that failed is told, and stands in the way of no later step.
    this.consultas = Promise.all([this.consultas, this.consulta(nome).catch(this.avisaFalha)]);
  }
  /**
   * Rejects again inside `toque`, so that a failed look-up is handled like a failed touch.
   */
  private readonly avisaFalha = toque('guardar o cadastro!', (erro: unknown) => Promise.reject(erro));

  private async consulta(nome: NomeDe<DadosDaTela>): Promise<void> {
    // The number is stored before its look-up. If the app closes in between, `abre` finds a number
    // that differs from the one in `achado` and repeats the look-up.
    await this.saveCadastroClienteTemp();
    if (nome === 'cpfcnpj') await this.validaCpfCnpjDigitado();
    else if (nome === 'cep') await this.touchBuscaCEP();
    else if (nome === 'cepcob') await this.touchBuscaCEPCobranca();
    else return;
    // Stores what the look-up brought. Fields without one have returned before this.
    await this.saveCadastroClienteTemp();
  }

  /**
   * The data given replace the whole form, so they must contain every field and not just those of
   * the payment.
   */
  protected async mudaPagamento(dados: DadosDaTela): Promise<void> {
    this.dadosCliente.set(dados);
    await this.saveCadastroClienteTemp();
  }

  /**
   * Checks all steps, finds the city's code, saves, and only then sends. What does not arrive is
   * put aside on the device, and the seller is told that it waits for a connection.
   */
  protected readonly touchEnviarCadastro = toque('enviar o cadastro!', async () => {
    this.tentouEnviar.set(true);
    // A look-up still under way may fill a field that would otherwise count as missing.
    await this.consultas;
    const comFalha = SEGMENTOS.find(({ valor }) => this.temFalha(valor));
    if (comFalha) {
      this.segmentValue.set(comFalha.valor);
      return mostraPrimeiraFalha(this.tela);
    }
    // Clears the code first, since `buscaMunicipio` changes it only on success and the city may
    // have changed since it was last found.
    this.muda({ codmun: '' });
    if (!(await this.buscaMunicipio())) return this.segmentValue.set('endereco');
    // `envia` gets only the id, so the draft has to hold the latest data by now.
    await this.saveCadastroClienteTemp();
    const enviado = await chegou(this.rascunhoDoCadastro.envia(String(this.rascunhoId)));
    if (!enviado) await this.rascunhoDoCadastro.poeDeLado(this.rascunhoId, true);
    // Outside a window the page stays open, so it takes up a draft again and goes back to the
    // first step.
    if (!this.janela) {
      await this.getClienteCadastroTemp();
      this.segmentValue.set('cliente');
    }
    await this.messageService.alertaComOk('check', enviado ? 'Cadastro enviado com sucesso!' : ESPERA_CONEXAO);
    await this.janela?.fecha();
  });

  /** Also asked by the router. */
  async podeSair(): Promise<boolean> {
    // A form with nothing in it is left without a question. The type and the city's code are set
    // by the page itself and do not count as typed.
    if (!digitou(this.dadosCliente(), {}, ['tipoCliente', 'codmun'])) return true;
    await this.consultas;
    // Keeping or erasing may fail without holding the seller back. Only the answer `fica` stops
    // the exit.
    const resposta = await this.saidaDoFormulario.pergunta();
    try {
      if (resposta === 'apaga') await this.rascunhoDoCadastro.apaga(this.rascunhoId);
      if (resposta === 'guarda') await this.rascunhoDoCadastro.poeDeLado(this.rascunhoId);
    } catch (erro) {
      console.warn('O cadastro fica onde o formulário o encontra', erro);
    }
    return resposta !== 'fica';
  }

  protected readonly touchVoltarModal = toque('guardar o cadastro!', async () => {
    if (await this.podeSair()) await this.janela?.fecha();
  });

  private async getClienteCadastroTemp(): Promise<void> {
    this.mostra(await this.rascunhoDoCadastro.le(this.guardado()));
  }

  /**
   * Sets all that belongs to a draft together. With the old `achado` left in place, the new
   * client's data would be compared with another's.
   */
  private mostra({ id, dadosCliente, achado }: CadastroComecado): void {
    this.rascunhoId = id;
    this.achado = achado;
    // Must have the same shape as the text in `saveCadastroClienteTemp`, or a draft just read
    // would count as changed.
    this.gravado = JSON.stringify([dadosCliente, achado]);
    this.dadosCliente.set({ ...dadosCliente, tipoCliente: tipoDaPessoa(dadosCliente.cpfcnpj) });
    this.tentouEnviar.set(false);
  }

  /**
   * Writes only what differs from the last writing. `achado` is part of the comparison because it
   * can change while the fields do not.
   */
  private async saveCadastroClienteTemp(): Promise<void> {
    const novo = JSON.stringify([this.registro(), this.achado]);
    if (novo === this.gravado) return;
    await this.rascunhoDoCadastro.grava(this.rascunhoId, this.registro(), this.achado);
    // Set only after the writing has succeeded, so after a failure the next call tries again.
    this.gravado = novo;
  }

  /**
   * The type of person is left out, as `mostra` derives it from the number.
   */
  private registro() {
    const { tipoCliente, ...dadosCliente } = this.dadosCliente();
    return dadosCliente;
  }

  private temFalha(segmento: Segmento): boolean {
    const campos = this.secoes()[segmento].flatMap((secao) => secao.campos);
    return Object.keys(falhasDe(campos, this.dadosCliente())).length > 0;
  }

  /** The address stays open while its city is unknown. */
  private async abreSegmento(segmento: Segmento): Promise<void> {
    // A postal code being looked up may still bring the city that the next check needs.
    await this.consultas;
    // Only leaving the address is checked. `buscaMunicipio` has told the seller why, so nothing
    // more is shown here.
    if (this.segmentValue() === 'endereco' && !(await this.buscaMunicipio())) return;
    this.segmentValue.set(segmento);
    await this.saveCadastroClienteTemp();
    await this.tela.querySelector('ion-content')?.scrollToTop();
  }

  /**
   * Puts the code of the city into the form. A missing state or city gives true, since there is
   * nothing to look for yet; false means only that both are there and no such city is known.
   */
  private async buscaMunicipio(): Promise<boolean> {
    const { uf, cidade } = this.dadosCliente();
    if (!uf || !cidade) return true;
    const municipio = await this.municipiosRepository.findOneByCidade(uf, cidade);
    if (municipio) this.muda({ codmun: municipio.codMun });
    else {
      const texto = 'Nenhum código de município encontrado para a cidade e o estado informados!';
      await this.messageService.alertaComOkGif('atencao', texto);
    }
    return municipio !== undefined;
  }

  private async validaCpfCnpjDigitado(): Promise<void> {
    const { cpfcnpj, tipoCliente } = this.dadosCliente();
    this.muda({ tipoCliente: tipoDaPessoa(cpfcnpj, tipoCliente) });
    // A number that gives no type of person ends here, before any draft is changed or looked up.
    if (!tipoDaPessoa(cpfcnpj)) return;
    // Taken before the question, so it describes the client that the form held until now: `numero`
    // is the last number that was found and not the one just typed.
    const comecado = {
      numero: this.achado.cpfcnpj,
      nome: this.dadosCliente().razao,
      digitou: this.digitou(),
    };
    // When the answer is no, the same draft goes on with the corrected number. The look-up comes
    // after either way, because a new draft would wipe out what it brings.
    if (await this.outroCliente.comeca(cpfcnpj, comecado)) await this.comecaOutro(cpfcnpj, comecado);
    await this.getClienteCnpj(cpfcnpj);
  }

  /**
   * Tells whether the seller added anything to what the look-up found. The number, the type and
   * the city's code do not count.
   */
  private digitou(): boolean {
    return digitou(this.dadosCliente(), this.achado, ['cpfcnpj', 'tipoCliente', 'codmun']);
  }

  /** What was typed for the number before waits under it, or stays here when it can't be kept. */
  private async comecaOutro(cpfcnpj: string, { numero = '', digitou }: Comecado): Promise<void> {
    const id = this.rascunhoId;
    // Puts the old number back, since the draft was already saved with the new one and would
    // otherwise wait under it.
    this.muda({ cpfcnpj: numero, tipoCliente: tipoDaPessoa(numero) });
    if (digitou) {
      await this.saveCadastroClienteTemp();
      await this.rascunhoDoCadastro.poeDeLado(id);
    } else await this.rascunhoDoCadastro.apaga(id);
    // Reached only when the old draft was put aside or erased. If that fails, the error ends the
    // method and the old data stay on the screen.
    this.mostra(await this.rascunhoDoCadastro.comeca());
    this.muda({ cpfcnpj, tipoCliente: tipoDaPessoa(cpfcnpj) });
    await this.saveCadastroClienteTemp();
  }

  /** A CPF has no look-up, but what belongs to the CNPJ before it goes. */
  private async getClienteCnpj(cnpj: string): Promise<void> {
    // A written CNPJ such as 11.222.333/0001-81 has 18 characters, and a CPF has 14. Only the
    // first is looked up.
    const achado = cnpj.length === 18 ? await this.consultaCadastro.consulta(cnpj) : undefined;
    // Meanwhile another number may stand there.
    if (this.dadosCliente().cpfcnpj !== cnpj) return;
    // The fields in `ENDERECO` are handed over as one group, so that the street of one client does
    // not meet the city of another.
    const encontrado = semMistura(this.dadosCliente(), achado ? comoDados(achado) : {}, this.achado, ENDERECO);
    const cadastro = { ...encontrado, cpfcnpj: cnpj };
    // Needs the old `achado`, so it must run before the next line replaces it. With it, an
    // inscription of 123 found for the first number is emptied for the second, while a typed
    // e-mail stays.
    this.dadosCliente.update((dados) => completa(dados, cadastro, this.achado));
    this.achado = cadastro;
  }

  /**
   * Fills the address from its postal code. If nothing is found, the fields stay as they are.
   */
  private async touchBuscaCEP(): Promise<void> {
    const { cep } = this.dadosCliente();
    const endereco = await this.buscaCep.buscaCep(cep);
    if (!endereco) return;
    const { bairro, localidade: cidade, uf } = endereco;
    // Empty answers are dropped, so a code without a district does not erase the one typed. The
    // postal code goes along so that it too leaves `achado`.
    const achados = preenchidos<Partial<DadosDaTela>>({ cep, bairro, cidade, uf });
    this.muda(achados);
    // From now on it is the seller's, also where the client's number had brought the same.
    this.achado = sem(this.achado, Object.keys(achados) as NomeDe<DadosDaTela>[]);
  }

  /**
   * With no address found all three values are missing, `preenchidos` drops them, and the form
   * does not change.
   */
  private async touchBuscaCEPCobranca(): Promise<void> {
    const endereco = (await this.buscaCep.buscaCep(this.dadosCliente().cepcob)) ?? {};
    this.muda(preenchidos({ bairrocob: endereco.bairro, cidadecob: endereco.localidade, ufcob: endereco.uf }));
  }

  /**
   * Merges into the data of this moment, so fields typed while a look-up ran are not set back.
   */
  protected muda(dados: Partial<DadosDaTela>): void {
    this.dadosCliente.update((atuais) => ({ ...atuais, ...dados }));
  }
}

/**
 * Renames the server's fields to those of the form. Street and number become one text, "RUA A,
 * 10"; without a number the street stands alone, and without both the text is empty.
 */
function comoDados(achado: CadastroNoServidor): Partial<DadosDaTela> {
  return {
    inscricao: achado.inscricaoEstadual,
    razao: achado.razaoSocial,
    fantasia: achado.nomeFantasia,
    telpri: achado.telefone,
    cep: achado.cep,
    endereco: [achado.logradouro, achado.numero].filter(Boolean).join(', '),
    bairro: achado.bairro,
    cidade: achado.cidade,
    uf: achado.uf,
  };
}

/**
 * Drops every falsy value, which includes the empty text and 0. Merging the rest can fill fields
 * but never empty them.
 */
function preenchidos<D extends object>(dados: D): Partial<D> {
  return Object.fromEntries(Object.entries(dados).filter(([, valor]) => valor)) as Partial<D>;
}
