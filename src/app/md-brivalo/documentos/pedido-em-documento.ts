/*
 * Gathers what one order holds on the device and passes it to `documentoDoPedido`, which shapes
 * the document. `monta` reads the header rows first, because every later step starts from them,
 * then loads the lines and extras together, and only then works out payment and delivery. The
 * first header row stands for the whole order wherever a single id, status or freight type is
 * needed. `cestaOl` takes a shorter path: it reads nothing itself and builds from the header and
 * lines its caller already has.
 */
import { inject, Service } from '@angular/core';
import type { Dado, Documento } from '../../public/arquivos/documento';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { soma } from '../../public/util/soma';
import { IntegracaoDaConta } from '../contrato/integracao-da-conta';
import { EnumStatusPedido } from '../model/pedido.model';
import { rotuloDasParcelas } from '../regras/parcelas';
import { ItemPedidoTempRepository } from '../repositories/item-pedido-temp.repository';
import { ItemTrocaPedidoTempRepository } from '../repositories/item-troca-pedido-temp.repository';
import { PedidoNEmpresaTempRepository } from '../repositories/pedido-n-empresa-temp.repository';
import { PedidoSuperOfertaTempRepository } from '../repositories/pedido-super-oferta-temp.repository';
import { PedidoTempMultiempresaRepository } from '../repositories/pedido-temp-multiempresa.repository';
import { type DadosDoPedido, PedidoTempRepository } from '../repositories/pedido-temp.repository';
import {
  ParcelaPedidoTempRepository,
  TipoFaturamentoRepository,
  TipoFreteRepository,
  TipoTransporteRepository,
} from '../repositories/repositorios-simples';
import { RetornosDosPedidos, situacaoNoErp } from '../repositories/retornos-dos-pedidos';
import { STATUS_RETENCAO } from '../repositories/verba-retida.repository';
import { ParcelasDoPedido } from '../util/parcelas-do-pedido';
import { documentoDoPedido, type LinhaDoDocumento, type LinhaExportada } from './documento-do-pedido';
import { parcelasNoPapel } from './parcelas-no-papel';

/** Reads an order of the device with all that the client gets by it. */
@Service()
export class PedidoEmDocumento {
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly trocaRepository = inject(ItemTrocaPedidoTempRepository);
  private readonly parteRepository = inject(PedidoTempMultiempresaRepository);
  private readonly superOfertaRepository = inject(PedidoSuperOfertaTempRepository);
  private readonly localRepository = inject(PedidoNEmpresaTempRepository);
  private readonly parcelaRepository = inject(ParcelaPedidoTempRepository);
  private readonly transporteRepository = inject(TipoTransporteRepository);
  private readonly freteRepository = inject(TipoFreteRepository);
  private readonly faturamentoRepository = inject(TipoFaturamentoRepository);
  private readonly retornosDosPedidos = inject(RetornosDosPedidos);
  private readonly parcelasDoPedido = inject(ParcelasDoPedido);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);

  async monta(pedidoId: number): Promise<Documento<LinhaDoDocumento>> {
    const integracao = this.integracaoDaConta.atual;
    // The account's integration picks the query; the code below treats the rows of both alike.
    const partes = integracao.usaPrazoPagamento
      ? await this.pedidoTempRepository.findDadosPedidosPlanilhaWENDRO(pedidoId)
      : await this.pedidoTempRepository.findDadosPedidosPlanilha(pedidoId);
    // Must come before the rest: `comPagamento` and `entrega` read the first row, which an empty
    // list does not have.
    if (!partes.length) throw new Error(`O pedido ${pedidoId} não existe mais.`);
    // None of these reads needs another's result, so they run together, and one that fails rejects
    // the whole call. The names on the left match the calls by position, so a new read has to be
    // added at the same place in both lists.
    const [itens, locais, itensDeKit, superOferta, itensDaOferta, bonificacoes, trocas, motivos] = await Promise.all([
      this.pedidoTempRepository.findItensPedidosPDF(pedidoId, integracao),
      this.localRepository.findAllBySeExiste({ pedidoTempId: pedidoId }),
      this.pedidoTempRepository.findItensDeKitPDF(pedidoId),
      this.superOfertaRepository.findOnePorPedidoTemp(pedidoId),
      this.superOfertaRepository.findItensPedidosPDF(pedidoId),
      this.pedidoTempRepository.findBonificacoesPDF(pedidoId),
      this.pedidoTempRepository.findTrocasPDF(pedidoId),
      this.trocaRepository.findMotivos(pedidoId),
    ]);
    // Waits for the lines because the expenses are summed from them. It returns copies of the
    // parts with their terms settled, and those copies, not `partes`, go into the document.
    const pagamento = await this.comPagamento(partes, itens);
    return documentoDoPedido(
      {
        partes: pagamento.partes,
        dados: [...pagamento.dados, ...(await this.entrega(partes[0]))],
        itens,
        locais,
        itensDeKit,
        superOferta,
        itensDaOferta,
        bonificacoes,
        trocas: trocas.map((troca) => ({ ...troca, motivo: motivos.get(troca.id) })),
      },
      this.validaFlagsUtil.casasDecimais,
    );
  }

  /** What is said of when to pay: the instalments agreed on, else the term of each part, or that of the header. */
  private async comPagamento(
    partes: readonly DadosDoPedido[],
    itens: readonly LinhaExportada[],
  ): Promise<{ partes: DadosDoPedido[]; dados: Dado[] }> {
    const [pedido] = partes;
    // The parts with their terms filled in. The instalments, the ethical terms and the label of
    // the instalments below all work from this one list.
    const comPrazo = await this.parcelasDoPedido.comPrazo(
      pedido,
      await this.parteRepository.findAllByPedido(pedido.id),
    );
    const emAberto = pedido.statusPedido === EnumStatusPedido.ABERTO;
    const gravadas = await this.parcelaRepository.findAllBy({ pedidoTempId: pedido.id });
    // An open order has its stored instalments passed through `emDia` with its present items and
    // terms. Any other status shows them just as they were stored, and the items are not read
    // again.
    const parcelas = emAberto
      ? this.parcelasDoPedido.emDia(
          gravadas,
          await this.itemPedidoTempRepository.findAllBy({ pedidoTempId: pedido.id }),
          comPrazo,
        )
      : gravadas;
    const doCabecalho = await this.parcelasDoPedido.prazoDoCabecalho(pedido);
    // The first part stays even with no items; the others need some. With quantities 0, 3 and 0,
    // the first two parts remain.
    const vendem = comPrazo.filter(({ quantidadeItens }, i) => i === 0 || quantidadeItens);
    // Answers are matched to `vendem` by index further down, so both must keep the same order and
    // `vendem` must not be filtered again in between.
    const eticos = await this.parcelasDoPedido.prazosEticos(pedido, vendem);
    const { utilizaRegraZonaFranca } = this.validaFlagsUtil;
    // Stays 0 unless the account has the flag on; a line without the value adds nothing.
    const despesas = utilizaRegraZonaFranca ? soma(itens, (item) => item.despAcessoriasItem ?? 0) : 0;
    // One instalment with a due date is enough.
    const comDatas = parcelas.some(({ vencimentoParcela }) => vencimentoParcela);
    // A part with no term, or an empty one, falls back to the header's, and to null if that has
    // none either. With due dates and two parts, the first gets null and the second keeps its own
    // term. 'Prazo ético' shows the first name that differs from its part's own term, and has no
    // value when they all agree.
    return {
      partes: partes.map((parte, i) => ({
        ...parte,
        // Due dates take the place of the first company's term.
        prazoDescricao: comDatas && i === 0 ? null : parte.prazoDescricao || (doCabecalho?.descricao ?? null),
      })),
      dados: [
        ['Situação', emAberto ? 'Em aberto' : await this.encerramento(pedido)],
        ['Prazo ético', eticos.find((nome, i) => nome !== vendem[i].prazoDescricaoStr)],
        parcelasNoPapel(
          parcelas,
          rotuloDasParcelas({ st: pedido.valorSt, despesas, partes: comPrazo }, this.validaFlagsUtil),
        ),
      ],
    };
  }

  /** The ERP's words for an order that it has settled otherwise than by billing it, such as a cancelled one. */
  private async encerramento({ id, statusPedido }: DadosDoPedido): Promise<string | null> {
    // Other statuses have no answer to look up, so the returns are not even read.
    if (statusPedido !== EnumStatusPedido.ENVIADO) return null;
    const retornos = (await this.retornosDosPedidos.partesRetornadas()).filter((parte) => parte.pedidoTempId === id);
    // `every` is true for an empty list, so a sent order without returns also gives null. Once a
    // single status falls outside `STATUS_RETENCAO`, all the returns go to `situacaoNoErp`, the
    // retained ones included.
    return retornos.every(({ status }) => STATUS_RETENCAO.includes(status)) ? null : situacaoNoErp({ retornos });
  }

  /** How the goods get to the client, and who pays for that. */
  private async entrega({ tipoTransporte, tipoFrete, tipoFaturamento }: DadosDoPedido): Promise<Dado[]> {
    // Each lookup gives a list, of which the first row is taken. An empty list leaves the name
    // undefined, hence the `?.` below.
    const [[transporte], [frete], [faturamento]] = await Promise.all([
      this.transporteRepository.findAllBySeExiste({ id: tipoTransporte }),
      this.freteRepository.findAllBySeExiste({ id: tipoFrete }),
      this.faturamentoRepository.findAllBySeExiste({ id: tipoFaturamento }),
    ]);
    return [
      ['Transporte', transporte?.descricao],
      ['Frete', frete?.nome],
      ['Faturamento', faturamento?.nome],
    ];
  }

  /** The lines of a logistics operator, who sells on terms of his own. `valorTotal` of the header is theirs. */
  cestaOl(
    pedidoId: number,
    pedido: DadosDoPedido,
    itens: readonly LinhaExportada[],
    prazoDescricao: string | null = null,
  ): Documento<LinhaDoDocumento> {
    // The overrides must follow the spread, or the header's own price table, term and payment
    // values would win. The caller's header is left unchanged.
    const partes = [{ ...pedido, tabelaPrecoNome: null, prazoDescricao, avista: 0, valorPago: null }];
    const documento = documentoDoPedido({ partes, itens }, this.validaFlagsUtil.casasDecimais);
    // Replaces the title that `documentoDoPedido` gave: order 12 becomes "Pedido 12 - Cesta OL".
    return { ...documento, titulo: `Pedido ${pedidoId} - Cesta OL` };
  }
}
