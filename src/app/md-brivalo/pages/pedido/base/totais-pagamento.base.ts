import { computed, Directive, inject, type Signal, signal } from '@angular/core';
import { ParcelasDoPedido } from '../../../util/parcelas-do-pedido';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { Relogio } from '../../../../public/relogio';
import { mensagemDe } from '../../../../public/util/mensagem-de';
import { soma } from '../../../../public/util/soma';
import { SearchPrazosComponent } from '../../../components/search-prazos/search-prazos.component';
import {
  EnumStatusPedido,
  type ParcelaPedidoTempDto,
  type PedidoTempModel,
  type PrazoModel,
} from '../../../model/pedido.model';
import type { PedidoTempMultiEmpresaModel as Parte } from '../../../model/pedido.model';
import {
  adicionaData,
  calculaParcelas,
  contadasDe,
  type DataDefinida,
  linhasParceladas,
  marcaOpcoes,
  mediaDosTermos,
  type NovaParcela,
  type OpcaoDeDias,
  opcoesDeDias,
  parcelasDosTermos,
  parcelasEmUso,
  recusaDoParcelamento,
  recusaDoPrazoMedio,
  rotuloDasParcelas,
  separaParcelas,
  type TermoDigitado,
} from '../../../regras/parcelas';
import { unidadesDaLinha } from '../../../regras/unidades';
import {
  colunasDoPrazo,
  type ContaDasParcelas,
  formaDasParcelas,
  type FormaDasParcelas,
  type PrazoDasParcelas,
  prazoDaParte,
  prazoPermitido,
  saidaSemPrazo,
} from '../../../regras/prazos';
import { PedidoTempMultiempresaRepository } from '../../../repositories/pedido-temp-multiempresa.repository';
import { PrazoRepository } from '../../../repositories/prazo.repository';
import { ParcelaPedidoTempRepository } from '../../../repositories/repositorios-simples';
import { AbaDoPedido } from './aba-do-pedido';
import { type PrazosDaParte, PrazosDoPedido, SEM_PRAZOS } from './prazos-do-pedido';
import type { TotaisLidos } from './totais-leitor';

const TERMOS: readonly TermoDigitado[] = Array.from({ length: 12 }, () => ({ parcela: null }));

/**
 * How an order is paid: a term for each company part and, where the account asks for them, instalments of its own. They
 * are due dates typed in days, terms typed into twelve fields, or ticked day options.
 */
@Directive()
export abstract class PagamentoPedidoBase extends AbaDoPedido {
  readonly flags = inject(ValidaFlagsUtil);
  protected readonly janelaService = inject(JanelaService);
  private readonly parcelasDoPedido = inject(ParcelasDoPedido);
  private readonly prazosDoPedido = inject(PrazosDoPedido);
  protected readonly relogio = inject(Relogio);
  protected readonly prazoRepository = inject(PrazoRepository);
  private readonly parteRepository = inject(PedidoTempMultiempresaRepository);
  private readonly parcelaRepository = inject(ParcelaPedidoTempRepository);

  /** Undefined until the tab has read the order. */
  readonly lidos = signal<TotaisLidos | undefined>(undefined);
  readonly totalLiquido = computed(() => this.lidos()?.total.valorLiquido ?? 0);
  readonly partes = this.pedidoUtil.pedidosTempMultiempresa;

  /** Offered to each company part, of which the header's is taken until the seller picks another one. */
  private readonly prazos = signal<readonly PrazosDaParte[]>([]);
  readonly partesComPrazo = computed(() =>
    this.partes().map((parte, i) => {
      const { prazos, menorPedido, tiposComPrazo, tabelaComPrazo } = this.prazos().at(i) ?? SEM_PRAZOS;
      const doCabecalho = this.pedidoTemp()?.codigoPrazo;
      // The order keeps that of its header, though the last download may have taken it from the device.
      const peloCabecalho =
        this.prazoSoNoCabecalho || Boolean(this.prazoDoCabecalho() ?? (doCabecalho && !parte.codigoPrazo));
      const semPrazo = this.prazoPorParte && !prazos.length && (menorPedido > 0 || !peloCabecalho);
      const prazoSelecionado = prazoDaParte(prazos, parte, doCabecalho);
      const titulo = this.tituloDaParte(parte, i);
      return {
        ...parte,
        titulo,
        prazos,
        menorPedido,
        tabelaComPrazo,
        prazoSelecionado,
        semPrazo,
        saidaSemPrazo: semPrazo ? saidaSemPrazo({ ...parte, menorPedido, tiposComPrazo, tabelaComPrazo }) : '',
      };
    }),
  );
  /** Which the prices are of. */
  readonly prazoDoCabecalho = signal<PrazoDasParcelas | undefined>(undefined);
  /** At which each company part is paid for prescription medicines. */
  readonly prazosEticos = signal<readonly (string | undefined)[]>([]);
  /** What the instalments follow: the term of the first company, or the header's where that one is offered none. */
  readonly prazoSelecionado = computed((): PrazoDasParcelas | undefined => {
    const primeira = this.partesComPrazo().at(0);
    return primeira?.prazos.length ? primeira.prazoSelecionado : this.prazoDoCabecalho();
  });
  readonly vendaAvista = computed(() => this.pedidoTemp()?.avista === 1);
  readonly escolheAvista = this.v.escolheAvista;
  /** The header's term holds for all companies; without one each price table has its own. */
  readonly prazoSoNoCabecalho: boolean = false;
  /** False: the ERP agrees on terms in a block of its own. */
  readonly prazoPorParte: boolean = true;

  private readonly conta = signal<ContaDasParcelas | undefined>(undefined);
  protected readonly forma = computed(() => this.formaPara(this.partes()));
  /** The chosen term leaves the due dates to the seller. */
  readonly parcelarPedido = computed(() => this.forma() === 'datas');
  /** It would, if only one company sold. */
  readonly semVencimentos = computed(
    () => !this.parcelarPedido() && this.formaPara(this.partes().slice(0, 1)) === 'datas',
  );
  readonly exibeParcelamento = signal(false);
  /** Longest average term allowed, in days; undefined: no ceiling. */
  readonly prazoPedido = signal<number | undefined>(undefined);

  /** As finishing stores them. */
  private readonly partesNoPrazo = computed(() =>
    this.partesComPrazo().map((parte) => ({ ...parte, prazoDescricaoStr: parte.prazoSelecionado?.descricao ?? '' })),
  );
  /** The lines that the instalments are for. */
  protected readonly parceladas = computed(() =>
    linhasParceladas(this.pedidoUtil.produtosInseridosPedido(), this.partesNoPrazo()),
  );
  readonly numeroDiasDefinido = signal('');
  readonly datasDefinidas = signal<readonly DataDefinida[]>([]);
  private readonly liquidoParcelado = computed(() =>
    soma(this.parceladas(), (linha) => unidadesDaLinha(linha, this.flags) * linha.valorLiquidoItem),
  );
  /** Another one only once dates or values differ: `gravarParcelas` goes on until it stays. */
  readonly plano = computed(() =>
    calculaParcelas(this.datasDefinidas(), { pedidoTempId: this.pedidoId(), totalLiquido: this.liquidoParcelado() }),
  );

  readonly rotuloDasParcelas = computed(() => {
    const { valorST = 0, somaDespAcessoriasItem = 0 } = this.lidos()?.total ?? {};
    return rotuloDasParcelas(
      { st: valorST, despesas: somaDespAcessoriasItem, partes: this.partesNoPrazo() },
      this.flags,
    );
  });

  readonly digitaTermos = computed(() => this.forma() === 'termos');
  readonly parcelasPireth = signal(TERMOS);
  readonly prazoMedioDigitadoPireth = computed(() => mediaDosTermos(this.parcelasPireth()));
  /** How often the terms were worked out since there was last none. */
  protected readonly quantidadeparcelasPireth = signal(0);
  protected readonly parcelasPedidoPireth = computed(() => {
    const contagem = this.quantidadeparcelasPireth();
    return this.digitaTermos() && contagem ? parcelasDosTermos(this.parcelasPireth(), this.pedidoId(), contagem) : [];
  });

  /** Those that the present term doesn't offer come back with the one that does. */
  private readonly diasMarcados = signal<readonly number[]>([]);
  readonly diasParcela = computed(() =>
    this.opcoes().map(({ dias }) => ({ dias, isChecked: this.diasMarcados().includes(dias) })),
  );

  /** Those that the ERP settles in a block of its own; undefined: as here. */
  protected readonly parcelasProprias: Signal<readonly NovaParcela[] | undefined> = signal(undefined);
  protected readonly parcelasEmUso = computed(
    () =>
      this.parcelasProprias() ??
      parcelasEmUso(
        this.parcelarPedido() ? this.plano().parcelas : [],
        this.parcelasPedidoPireth(),
        this.forma() === 'dias' ? this.diasParcela() : [],
        this.pedidoId(),
      ),
  );

  readonly ofereceDias = computed(() => this.flags.prazoMaximo > 0 && this.forma() === 'dias');

  protected readonly pedidoId = computed(() => this.pedidoTemp()?.id ?? 0);
  private readonly opcoes = computed(() =>
    opcoesDeDias(this.flags, this.lidos()?.prazoMedioCliente, this.prazoSelecionado()?.quantidadeDias),
  );

  private formaPara(partes: readonly Parte[]): FormaDasParcelas {
    const [conta, comDatas] = [this.conta(), this.datasDefinidas().length > 0];
    return conta ? formaDasParcelas(this.prazoSelecionado(), conta, { partes, comDatas }) : 'dias';
  }

  /** `tipoPrazo`: 1 is the first company part. */
  readonly touchAbrirListaDePrazos = toque('escolher o prazo!', (tipoPrazo: number) => this.escolherPrazo(tipoPrazo));

  protected async escolherPrazo(tipoPrazo: number): Promise<void> {
    const partes = this.partesComPrazo();
    const { prazos, prazoSelecionado, titulo } = partes[tipoPrazo - 1];
    const prazo = await this.janelaService.abreJanela(
      SearchPrazosComponent,
      {
        listaDePrazos: prazos,
        prazoSelecionado: prazoSelecionado?.codigoPrazo,
        total: this.lidos()?.ePedidoComplementar ? undefined : this.pedidoTemp()?.valorTotal,
        parte: partes.length > 1 ? titulo : undefined,
      },
      { estilo: 'modalInternoCentro' },
    );
    if (prazo) await this.atualizarPrazo(tipoPrazo, prazo);
  }

  readonly touchVendaAvista = toque('mudar a forma de venda!', (avista: boolean) => this.mudarVendaAvista(avista));

  protected async mudarVendaAvista(avista: boolean): Promise<void> {
    await this.grava({ avista: Number(avista), statusPedido: EnumStatusPedido.ABERTO });
    await this.carregarPrazos();
  }

  async touchAbrirPrazo(): Promise<void> {
    await this.calcularPrazoPedido();
    this.exibeParcelamento.set(true);
  }

  touchVoltarAoPrazo(): void {
    this.exibeParcelamento.set(false);
  }

  readonly touchAddData = toque('incluir a parcela!', (numeroDiasDefinido: string, confirma?: boolean) =>
    this.incluirData(numeroDiasDefinido, confirma),
  );

  /** What is no number of days is passed over, unless the plan is being confirmed. */
  protected async incluirData(numeroDiasDefinido: string, confirma?: boolean): Promise<void> {
    const seteDias = {
      deHoje: this.flags.usaRegraEspecificaDentroDaPcSistemas,
      entreParcelas: this.v.seteDiasEntreParcelas,
    };
    const [datas, hoje] = [this.datasDefinidas(), this.relogio.agora()];
    const entrada = adicionaData(numeroDiasDefinido, datas, hoje, seteDias, this.v.parcelasPorDias);
    this.datasDefinidas.set(entrada.datas);
    this.numeroDiasDefinido.set(entrada.limpaCampo ? '' : numeroDiasDefinido);
    const semDias = confirma && !entrada.limpaCampo ? 'Digite em quantos dias vence a parcela!' : undefined;
    const recusa = entrada.recusa ?? semDias;
    if (recusa) return this.messageService.alertaComOk('atencao', recusa);
    await this.calculandoParcela();
    await this.gravarParcelas();
  }

  touchRemoverData(retirada: DataDefinida): Promise<void> {
    this.datasDefinidas.update((datas) => datas.filter((data) => data !== retirada));
    return this.gravarParcelas();
  }

  /** Back to the totals, when the plan can be kept. Days that still stand in the field belong to it. */
  async touchValidaParcelamento(): Promise<boolean> {
    const digitado = this.numeroDiasDefinido().trim();
    if (digitado) {
      const datas = this.datasDefinidas().length;
      await this.touchAddData(digitado, true);
      if (this.datasDefinidas().length <= datas) return false;
    }
    const { valorMinimoParcela } = this.lidos() ?? {};
    const recusa = recusaDoParcelamento(this.plano(), { valorMinimoParcela, prazoPedido: this.prazoPedido() });
    if (recusa) await this.messageService.alertaComOk('atencao', recusa);
    else this.touchVoltarAoPrazo();
    return !recusa;
  }

  digitaTermo(posicao: number, parcela: string): void {
    this.parcelasPireth.update((termos) => termos.map((termo, i) => (i === posicao ? { parcela } : termo)));
  }

  /** When one of the twelve fields is left. */
  calcularMediaPrazoDigitadoPireth(): void {
    this.quantidadeparcelasPireth.update((contagem) => (this.prazoMedioDigitadoPireth() ? contagem + 1 : 0));
  }

  /** After each change of the instalments. Goes on until the last one is stored. */
  readonly gravarParcelas = toque('gravar as parcelas!', async () => {
    let gravadas;
    do {
      gravadas = this.parcelasEmUso();
      await this.pedidoUtil.gravaParcelas(gravadas);
    } while (gravadas !== this.parcelasEmUso());
  });

  touchDiaParcela({ dias, isChecked }: OpcaoDeDias): Promise<void> {
    this.diasMarcados.update((marcados) => (isChecked ? marcados.filter((dia) => dia !== dias) : [...marcados, dias]));
    return this.gravarParcelas();
  }

  /** Above the term of a company part. */
  protected tituloDaParte({ empresaDescricaoStr }: Parte, _i: number): string {
    return empresaDescricaoStr;
  }

  /** Stores what changes in the order and in one of its company parts. */
  protected grava(pedido: Partial<PedidoTempModel>, parte: Partial<Parte> = {}, num = 1): Promise<void> {
    return this.pedidoUtil.salvarPedidoTemp(
      pedido,
      this.partes().map((_, i) => (i === num - 1 ? parte : {})),
    );
  }

  protected async carregarPrazos(): Promise<void> {
    try {
      const pedido = this.pedidoTemp();
      this.conta.set(await this.parcelasDoPedido.conta());
      this.prazoDoCabecalho.set(pedido && (await this.parcelasDoPedido.prazoDoCabecalho(pedido)));
      this.prazosEticos.set(pedido ? await this.parcelasDoPedido.prazosEticos(pedido, this.partes()) : []);
      const venda = pedido && { pedido, cliente: this.pedidoUtil.cliente(), lidos: this.lidos() };
      this.prazos.set(
        venda ? await Promise.all(this.partes().map((parte) => this.prazosDoPedido.le(parte, venda))) : [],
      );
    } catch (erro) {
      throw new Error(`Ocorreu um erro ao carregar os prazos para o pedido. ${mensagemDe(erro)}`, { cause: erro });
    }
    await this.calcularPrazoPedido();
  }

  /** What was agreed on, worked out again for what the order comes to now. `mudou`: what is typed here may be older. */
  protected async carregarParcelas(mudou: boolean): Promise<void> {
    if (mudou) {
      const pedidoTempId = this.pedidoId();
      this.mostraParcelas(await this.parcelaRepository.findAllByOrderingBy(['dias', 'id'], { pedidoTempId }));
    }
    this.seguePrazo();
    if (this.pedidoTemp()?.statusPedido === EnumStatusPedido.ABERTO) this.contaDeHoje();
    if (!this.enviado() && (await this.calculandoParcela())) await this.gravarParcelas();
  }

  protected mostraParcelas(gravadas: readonly ParcelaPedidoTempDto[]): void {
    const { datasDefinidas, semData } = separaParcelas(gravadas);
    this.datasDefinidas.set(datasDefinidas);
    this.parcelasPireth.set(TERMOS.map((vazio, i) => (this.digitaTermos() && semData.at(i)) || vazio));
    this.calcularMediaPrazoDigitadoPireth();
    const marcadas = marcaOpcoes(this.opcoes(), this.digitaTermos() ? [] : semData);
    this.diasMarcados.set(marcadas.flatMap(({ dias, isChecked }) => (isChecked ? dias : [])));
  }

  /** What the term does not allow is gone from the stored instalments too. */
  protected seguePrazo(): void {
    if (!this.parcelarPedido()) this.datasDefinidas.set([]);
    if (!this.digitaTermos()) this.parcelasPireth.set(TERMOS);
  }

  private async atualizarPrazo(num: number, prazo: PrazoModel): Promise<void> {
    const mudou = this.partes()[num - 1].codigoPrazo !== prazo.id;
    if (mudou) {
      // A finished order has to pass the checks again: each term has its own minimum.
      const noCabecalho = this.mudancasDoCabecalho(num, prazo);
      await this.grava({ statusPedido: EnumStatusPedido.ABERTO, ...noCabecalho }, colunasDoPrazo(prazo), num);
    }
    await this.aposEscolherPrazo();
    if (mudou && this.ofereceDias() && this.diasMarcados().length) await this.gravarParcelas();
  }

  /** What the term of a company part changes in the order itself. */
  protected mudancasDoCabecalho(_num: number, _prazo: PrazoModel): Partial<PedidoTempModel> {
    return {};
  }

  /** The plan agreed on is held against what the new term allows. */
  protected async aposEscolherPrazo(): Promise<void> {
    await this.calcularPrazoPedido();
    await this.carregarParcelas(false);
  }

  private async calcularPrazoPedido(): Promise<void> {
    const prazo = this.prazoSelecionado();
    const media = prazo
      ? await this.parteRepository.findMediaPedidoItens(this.partes()[0], prazo.codigoPrazo ?? 0)
      : null;
    this.prazoPedido.set(prazoPermitido(media, this.totalLiquido(), this.v.semTetoSemLinha));
  }

  /** Takes the last dates back until the average term fits. Answers whether it took any. */
  private async calculandoParcela(): Promise<boolean> {
    const recusa = this.parcelarPedido() ? recusaDoPrazoMedio(this.plano(), this.prazoPedido()) : undefined;
    if (!recusa) return false;
    this.datasDefinidas.update((datas) => datas.slice(0, -1));
    await this.messageService.alertaComOk('atencao', recusa);
    await this.calculandoParcela();
    return true;
  }

  /** Typed days count from the day on which the order is finished. */
  protected contaDeHoje(): void {
    this.datasDefinidas.update((datas) => contadasDe(this.relogio.agora(), datas));
  }
}
