import { inject, Service } from '@angular/core';
import { linhaVazia } from '../../esquema/tabela';
import { VENDAS_MANTIDAS } from '../../esquema/vendas-aparelho';
import { VisitaDoPedido } from '../../md-agenda/util/visita-do-pedido';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { MessageService } from '../../public/lib/zumel/message.service';
import { DateUtil } from '../../public/util/date.util';
import { reais } from '../../public/util/reais';
import type { ClienteModel } from '../model/cliente.model';
import {
  EnumStatusPedido,
  type ParcelaPedidoTempDto,
  type PedidoComPartes,
  type PedidoTempModel,
  type PedidoTempMultiEmpresaModel,
} from '../model/pedido.model';
import type { SemDireito } from '../precos/direitos-do-cliente';
import { permissao, travado } from '../regras/permissoes-do-pedido';
import { ehBonificacao } from '../regras/tipo-de-venda';
import { GravaPedido } from '../repositories/grava-pedido';
import { ItemPedidoRepository } from '../repositories/item-pedido.repository';
import { PedidoInteiro } from '../repositories/pedido-inteiro';
import { copiando } from './copia-em-andamento';
import { KitsDasLinhas } from './kits-das-linhas';
import { LinhasEmDia } from './linhas-em-dia';
import { comMudancas, MudaCabecalho, type MudancasDoCabecalho, oQueMudaPrecos } from './muda-cabecalho';
import { PedidoAberto, PedidoFechado } from './pedido-aberto';

type Parte = PedidoTempMultiEmpresaModel;
type EstadoDoPedido = Pick<PedidoTempModel, 'id' | 'statusPedido'>;

/** The open order with the steps that make, change, finish and delete it. */
@Service()
export class PedidoUtil extends PedidoAberto {
  private readonly gravaPedido = inject(GravaPedido);
  private readonly itemPedidoRepository = inject(ItemPedidoRepository);
  private readonly pedidoInteiro = inject(PedidoInteiro);
  private readonly kitsDasLinhas = inject(KitsDasLinhas);
  private readonly linhasEmDia = inject(LinhasEmDia);
  private readonly mudaCabecalho = inject(MudaCabecalho);
  private readonly visitaDoPedido = inject(VisitaDoPedido);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly dateUtil = inject(DateUtil);
  private readonly messageService = inject(MessageService);

  /** Holds an order that nothing is stored of yet. */
  novoPedido(agendaId = 0): void {
    this.limpaPedidoTemp();
    this.pedidoTemp.set({
      ...linhaVazia(VENDAS_MANTIDAS.pedido_temp),
      statusPedido: EnumStatusPedido.ABERTO,
      vendedorId: this.cargaInicialUtil.dadosGerais.vendedorEscolhido.vendedorId,
      dataPedido: this.dateUtil.hoje(),
      agendaId,
    });
  }

  /** Opens the order even when its totals cannot be refreshed; it cannot be finished then. */
  async abrePedidoSelecionado(pedidoId: number): Promise<void> {
    const pedido = await this.le(pedidoId);
    this.limpaPedidoTemp();
    this.pedidoTemp.set(pedido);
    this.cliente.set(await this.clienteRepository.findOne(pedido.clienteId));
    if (pedido.retornoPedidoId) {
      const retornos = await this.itemPedidoRepository.findAllRetornoStatusItemPedidoTempMultiEmpresa(pedido.id);
      this.retornoStatusItensPedidoTemp.set(retornos);
    }
    try {
      await this.kitsDasLinhas.guarda(pedido);
      if (!travado(pedido)) await this.grava(() => this.linhasEmDia.confereDescontos(pedido));
      await this.atualizarCabecalhoPedidoTemp();
    } catch (erro) {
      console.error(erro);
    }
  }

  /** The state that the rows have, after a step that went wrong. */
  limpaRecuperaPedido(pedidoTempId: number): Promise<void> {
    return this.abrePedidoSelecionado(pedidoTempId);
  }

  /**
   * Every change of the order's lines. A finished order is open before they differ: whatever breaks off afterwards, it
   * cannot leave with the totals of the former lines.
   */
  mudaLinhas<R>(muda: () => Promise<R>): Promise<R> {
    return this.grava(async () => {
      const pedido = await this.guardado();
      if (!pedido) throw new PedidoFechado('O pedido não está mais aberto.');
      const { recusa } = permissao(pedido, 'mudar');
      if (recusa) {
        this.pedidoTemp.set(pedido);
        throw new PedidoFechado(recusa);
      }
      const aberto = { id: pedido.id, statusPedido: EnumStatusPedido.ABERTO };
      if (reabriu(pedido, aberto)) {
        await this.pedidoTempRepository.update(aberto);
        await this.deixaVisita(pedido.agendaId);
      }
      this.avisa(reaberto(pedido, aberto));
      return this.linhasEmDia.comDescontosEmDia(pedido, muda);
    });
  }

  /**
   * Stores header and company parts, `partes` holding an entry for each company chosen. A part that is left out goes
   * when it has no lines. The lines follow their header. A new order is only held until its first company is chosen.
   */
  async salvarPedidoTemp(mudancas: Partial<PedidoTempModel>, partes: readonly Partial<Parte>[]): Promise<void> {
    let visitaDeixada = 0;
    await this.grava(async () => {
      const { abertura } = this;
      const atual = await this.guardado();
      if (!atual) return;
      if (travado(atual)) return this.pedidoTemp.set(atual);
      const antes = await this.comPartes(atual);
      const depois = comMudancas(antes, { mudancas, partes });
      const { pedido } = depois;
      if (atual.id && (atual.agendaId !== pedido.agendaId || reabriu(atual, pedido))) visitaDeixada = atual.agendaId;
      if (!pedido.id && !partes[0]?.empresaId) return this.pedidoTemp.set(pedido);
      const total = this.aPagar();
      const mudou = pedido.id ? await this.mudaCabecalho.muda(antes, depois) : undefined;
      pedido.id ||= await this.gravaPedido.cria(pedido, depois.partes);
      const gravadas = await this.parteRepository.findAllByPedido(pedido.id);
      if (mudou?.mudouLinhas) await this.somaEMostra(pedido, gravadas, abertura);
      else if (abertura === this.abertura) this.mostraCabecalho(pedido, gravadas);
      const totais = abertura === this.abertura ? ([total, this.aPagar()] as const) : undefined;
      const semNegociados = mudou?.semNegociados ? ', sem o que você negociou' : '';
      const porque = mudou?.semDireito.length ? undefined : oQueMudaPrecos(atual, pedido) + semNegociados;
      const semParcelas = mudou?.semParcelas ? 'As parcelas saíram com o prazo anterior.' : undefined;
      const juntos = [tipoQueVeioJunto(antes, depois), prazoDaOutraTabela(antes.partes, gravadas), semParcelas];
      this.avisa(reaberto(atual, pedido), ...juntos, totais && outroTotal(totais, porque));
    });
    await this.deixaVisita(visitaDeixada);
  }

  /** What the open order would lose with these changes, since its next client has no right to it. */
  semDireito(mudancas: Partial<PedidoTempModel>, partes: readonly Partial<Parte>[]): Promise<readonly SemDireito[]> {
    return this.aposGravar(async () => {
      const atual = await this.guardado();
      if (!atual?.id) return [];
      const antes = await this.comPartes(atual);
      return (await this.linhasEmDia.recalcula(antes, comMudancas(antes, { mudancas, partes }))).semDireito;
    });
  }

  /** Hands the order to another client, whole. What he has no right to goes. */
  async selecionandoNovoCliente(
    cliente: ClienteModel,
    mudancas: Partial<PedidoTempModel> = {},
    partes: readonly Partial<Parte>[] = this.pedidosTempMultiempresa(),
  ): Promise<void> {
    await this.salvarPedidoTemp({ ...mudancas, ...colunasDoCliente(cliente) }, partes);
    this.cliente.set(cliente);
  }

  /** Copies an order for a client, who has other terms perhaps. Answers the copy, and what he has no right to: it is left out. */
  clonar(
    pedidoId: number,
    cliente: ClienteModel,
    termos: (copia: PedidoComPartes) => Promise<MudancasDoCabecalho>,
  ): Promise<{ id: number; semDireito: readonly SemDireito[] }> {
    return copiando(() => this.copia(pedidoId, cliente, termos));
  }

  private async copia(
    pedidoId: number,
    cliente: ClienteModel,
    termos: (copia: PedidoComPartes) => Promise<MudancasDoCabecalho>,
  ): Promise<{ id: number; semDireito: readonly SemDireito[] }> {
    const paraOutro = (await this.le(pedidoId)).clienteId !== cliente.id;
    const id = await this.pedidoInteiro.clonar(pedidoId, { statusPedido: null }, paraOutro);
    const aberto = this.pedidoTemp();
    try {
      return await this.grava(async () => {
        const antes = await this.comPartes({ ...(await this.le(id)), statusPedido: EnumStatusPedido.ABERTO });
        // What drafts hold of the stock leaves the open order out.
        this.pedidoTemp.set(antes.pedido);
        await this.kitsDasLinhas.guarda(antes.pedido);
        const { mudancas, partes } = await termos(antes);
        const depois = comMudancas(antes, { mudancas: { ...mudancas, ...colunasDoCliente(cliente) }, partes });
        const { semDireito } = await this.mudaCabecalho.muda(antes, depois, true);
        await this.totaisDoPedido.atualiza(depois.pedido, await this.parteRepository.findAllByPedido(id));
        return { id, semDireito };
      });
    } catch (erro) {
      await this.pedidoInteiro.excluir(id);
      throw erro;
    } finally {
      this.pedidoTemp.set(aberto);
    }
  }

  /** Keeps the instalments while they are being agreed on. A finished order is open again: they have to pass its checks. */
  gravaParcelas(parcelas: readonly Partial<ParcelaPedidoTempDto>[]): Promise<void> {
    return this.grava(async () => {
      const pedido = await this.guardado();
      if (!pedido?.id || travado(pedido)) return;
      const aberto = { ...pedido, statusPedido: EnumStatusPedido.ABERTO };
      await this.gravaPedido.parcelas(aberto, parcelas);
      if (reabriu(pedido, aberto)) await this.deixaVisita(pedido.agendaId);
      this.avisa(reaberto(pedido, aberto));
      this.pedidoTemp.set(aberto);
    });
  }

  /** Closes the order for editing, with the instalments agreed on and what was settled last, part by part. */
  async finalizarPedido(
    parcelas: readonly Partial<ParcelaPedidoTempDto>[],
    { pedido: mudancas, partes = [] }: { pedido?: Partial<PedidoTempModel>; partes?: readonly Partial<Parte>[] } = {},
  ): Promise<void> {
    const agendaId = await this.grava(async () => {
      const [abertura, abertas] = [this.abertura, this.pedidosTempMultiempresa()];
      const pedido = await this.guardado();
      if (!pedido?.id) throw new Error('O pedido ainda não foi gravado.');
      if (pedido.statusPedido === EnumStatusPedido.ENVIADO) throw new PedidoFechado('O pedido já foi enviado.');
      // It counts for the day on which it is finished. One that may have reached the server keeps what it went with.
      const dataPedido = pedido.dataEnvioPedido ? pedido.dataPedido : this.dateUtil.hoje();
      const finalizado = { ...pedido, dataPedido, ...mudancas, statusPedido: EnumStatusPedido.FINALIZADO };
      const completas = abertas.map((parte, i) => ({ ...parte, ...partes.at(i) }));
      await this.gravaPedido.parcelas(finalizado, parcelas, completas);
      if (abertura === this.abertura) this.mostraCabecalho(finalizado, completas);
      return finalizado.agendaId;
    });
    await this.visitaDoPedido.finalizado(agendaId);
  }

  /** An order that waits for its client is not ready to be sent, whatever it was. */
  async reabre(pedidoId: number): Promise<void> {
    const aberto = { id: pedidoId, statusPedido: EnumStatusPedido.ABERTO };
    await this.passoDoEnvio(pedidoId, () => this.pedidoTempRepository.update(aberto));
    await this.deixaVisita((await this.pedidoTempRepository.findOne(pedidoId))?.agendaId ?? 0);
  }

  /** Deletes the order with all that hangs on it. `pedidoTemp` stays readable. */
  async excluir(pedidoId: number): Promise<void> {
    const pedido = await this.grava(async () => {
      const excluido = await this.pedidoTempRepository.findOne(pedidoId);
      await this.pedidoInteiro.excluir(pedidoId);
      return excluido;
    });
    if (pedido && pedido.statusPedido !== EnumStatusPedido.ENVIADO) await this.deixaVisita(pedido.agendaId);
  }

  /** A visit whose order is gone, or open again, gets its state back, unless another one is ready to be sent. */
  private async deixaVisita(agendaId: number): Promise<void> {
    if (!agendaId) return;
    const outro = await this.pedidoTempRepository.findOneBy({ agendaId, statusPedido: EnumStatusPedido.FINALIZADO });
    if (!outro) await this.visitaDoPedido.excluido(agendaId);
  }

  /** One notice, since a second one would cover the first. */
  private avisa(...avisos: (string | undefined)[]): void {
    const texto = avisos.filter(Boolean).join(' ');
    if (texto) void this.messageService.usaToast(texto, undefined, 'top', Math.max(4000, 40 * texto.length));
  }
}

function reabriu(antes: EstadoDoPedido, { statusPedido }: EstadoDoPedido): boolean {
  return antes.statusPedido === EnumStatusPedido.FINALIZADO && statusPedido === EnumStatusPedido.ABERTO;
}

/** Whoever corrects a finished order may take it for ready to go still. */
function reaberto(antes: EstadoDoPedido, depois: EstadoDoPedido): string | undefined {
  return reabriu(antes, depois) ? `O pedido #${depois.id} voltou a aberto. Finalize de novo para enviar.` : undefined;
}

/** Clients and terms have operation types of their own, and not every client has goods for nothing. */
function tipoQueVeioJunto(antes: PedidoComPartes, depois: PedidoComPartes): string | undefined {
  const outroCliente = antes.pedido.clienteId !== depois.pedido.clienteId;
  const outroPrazo = antes.pedido.codigoPrazo !== depois.pedido.codigoPrazo;
  if (!antes.pedido.id || !(outroCliente || outroPrazo)) return undefined;
  const deGraca = ehBonificacao(depois.pedido);
  if (outroCliente && ehBonificacao(antes.pedido) !== deGraca)
    return `Para este cliente, o pedido é uma ${deGraca ? 'bonificação, não uma venda' : 'venda, não uma bonificação'}.`;
  const operacoes = depois.partes.map(({ id, tipoOperacaoDescricaoStr: para }) => {
    const de = antes.partes.find((parte) => parte.id === id)?.tipoOperacaoDescricaoStr;
    return de && para && de !== para && `O tipo de operação passou de ${de} para ${para}.`;
  });
  return operacoes.find(Boolean) || undefined;
}

/** A term may have other days in the next price table. */
function prazoDaOutraTabela(antes: readonly Parte[], depois: readonly Parte[]): string | undefined {
  const trocas = depois.map(({ id, tabelaPrecoId, prazoDescricaoStr: para }) => {
    const anterior = antes.find((parte) => parte.id === id);
    const de = anterior?.tabelaPrecoId !== tabelaPrecoId && anterior?.prazoDescricaoStr;
    return de && para && de !== para ? `O prazo passou de ${de} para ${para}.` : undefined;
  });
  return trocas.find(Boolean);
}

/** The client may have been promised the former one. `porque` undefined: lines have gone, too. */
function outroTotal([antes, depois]: readonly [number, number], porque: string | undefined): string | undefined {
  const [de, para] = [reais(antes), reais(depois)];
  if (de === para) return undefined;
  return porque ? `Os preços seguem ${porque}: de ${de} para ${para}.` : `O pedido foi de ${de} para ${para}.`;
}

export function colunasDoCliente({ id, razaoSocial }: ClienteModel) {
  return { clienteId: id, clienteIdStr: String(id), clienteRazaoSocialStr: razaoSocial };
}
