import { TestBed } from '@angular/core/testing';
import { situacaoNoErp } from '../../app/md-brivalo/repositories/retornos-dos-pedidos';
import { EnumStatusPedido, type ItemPedidoTempModel } from '../../app/md-brivalo/model/pedido.model';
import { ItemPedidoTempRepository } from '../../app/md-brivalo/repositories/item-pedido-temp.repository';
import type { PedidoDoCartao } from '../../app/md-brivalo/repositories/pedido-temp.repository';
import { SubpedidosRepository } from '../../app/md-brivalo/repositories/subpedidos.repository';
import { reais } from '../../app/public/util/reais';
import type { Aparelho } from './aparelho';
import type { Distribuidora } from './distribuidora';

const aSair = ({ statusPedido }: PedidoDoCartao) => statusPedido !== EnumStatusPedido.ENVIADO;

/** Orders by their notes. */
interface Destinos {
  todas: readonly string[];
  /** The seller has given them up. */
  desistidos: ReadonlySet<string>;
  /** The server had them once. */
  perdidas: ReadonlySet<string>;
}

/** What a step may have said. */
interface Dito {
  avisos: readonly string[];
  /** The orders that it may speak of. */
  cartoes: readonly PedidoDoCartao[];
  /** Those that were paid before it. */
  pagas: ReadonlySet<string>;
}

/** What must hold between a device and its server. Answers what does not. */
export class Conferencia {
  private readonly servidor: Distribuidora;

  constructor(private readonly aparelho: Aparelho) {
    this.servidor = aparelho.servidor;
  }

  async aposPasso(dito: Dito): Promise<string | undefined> {
    return this.recebidos() ?? (await this.pagos()) ?? this.avisos(dito);
  }

  /** Once everything has come to its end. */
  async noFim({ todas, desistidos, perdidas }: Destinos): Promise<string | undefined> {
    const cartoes = await this.aparelho.cartoes();
    for (const cartao of cartoes) {
      const quebra = await this.enviado(cartao);
      if (quebra) return quebra;
    }
    // The seller was told that the server has lost these.
    const ditosPerdidos = cartoes.flatMap((cartao) => (cartao.retornoPedidoId ? [] : cartao.observacaoPedido));
    const chegaram = this.chegaram();
    const conhecido = ditosPerdidos.find((nota) => chegaram.includes(nota));
    if (conhecido) return `diz que sumiu: ${conhecido}`;
    const sumiu = todas.find((nota) => ![...chegaram, ...ditosPerdidos, ...desistidos].includes(nota));
    return sumiu ? `sumiu: ${sumiu}` : this.dinheiro(new Set([...ditosPerdidos, ...perdidas]));
  }

  /** Everything came once, and nothing that its client had refused. */
  private recebidos(): string | undefined {
    const { recebidos, recusados, links } = this.servidor;
    const chegados = recebidos.map(({ corpo }) => `${corpo.observacaoPedido}, ${corpo.tipoEnvio}`);
    const dobrado = chegados.find((chegado, i) => chegados.indexOf(chegado) !== i);
    if (dobrado) return `chegou duas vezes: ${dobrado}`;
    for (const { observacaoPedido: nota, clienteId, tipoEnvio, itemPedidoDTOs } of recebidos.map((r) => r.corpo)) {
      // Whoever has paid has agreed.
      if (tipoEnvio !== 'PEDIDO' || links.some((link) => link.nota === nota && link.estado === 'pago')) continue;
      const foi = itemPedidoDTOs.find(({ produtoId }) => recusados.get(nota)?.has(`${produtoId} para ${clienteId}`));
      if (foi) return `foi o que o cliente recusou: ${foi.produtoId} em ${nota}`;
    }
    return undefined;
  }

  /** What an order shows as paid was paid for it, by its client. */
  private async pagos(): Promise<string | undefined> {
    for (const cartao of (await this.aparelho.cartoes()).filter(aSair)) {
      if (cartao.valorPago == null) continue;
      const chave = await this.aparelho.chaveDe(cartao.id);
      const pago = this.servidor.links.some(
        ({ pedidoUuid, estado, clienteId }) =>
          pedidoUuid === chave && estado === 'pago' && clienteId === cartao.clienteId,
      );
      if (!pago) return `pago por outro: ${cartao.observacaoPedido}`;
    }
    return undefined;
  }

  /** No notice says what is not so. */
  private avisos({ avisos, cartoes, pagas }: Dito): string | undefined {
    const chegaram = this.chegaram();
    for (const aviso of avisos) {
      const ids = [...aviso.matchAll(/#(\d+)/g)].map(([, id]) => Number(id));
      const notas = cartoes.filter(({ id }) => ids.includes(id)).map(({ observacaoPedido }) => observacaoPedido);
      const pago = notas.find((nota) => pagas.has(nota));
      if (pago && /nada foi cobrado|ainda não pagou/.test(aviso)) return `diz que não foi pago: ${pago}`;
      const chegou = notas.find((nota) => chegaram.includes(nota));
      if (chegou && /não conhece mais|ainda não foi enviado/.test(aviso)) return `diz que não chegou: ${chegou}`;
      const [, criada] = /Cotação Nº (\d+) Criada/.exec(aviso) ?? [];
      if (criada && !this.servidor.pendentes().some(({ id }) => id === Number(criada)))
        return `diz que a cotação existe: ${criada}`;
    }
    return undefined;
  }

  /** Without what hangs on them. */
  private chegaram(): string[] {
    return this.servidor.recebidos.flatMap(({ corpo }) => (corpo.tipoEnvio === 'PEDIDO' ? corpo.observacaoPedido : []));
  }

  /** The server has what the screen shows, and the screen the state that it has in the ERP. */
  private async enviado(cartao: PedidoDoCartao): Promise<string | undefined> {
    const { id, retornoPedidoId, observacaoPedido: nota, valorTotal, clienteId, mensagemDeErro, devidos } = cartao;
    if (!retornoPedidoId) return undefined;
    const { recebidos } = this.servidor;
    const corpo = recebidos.find(({ resposta }) => resposta.id === retornoPedidoId)?.corpo;
    if (!corpo) return `o servidor não tem: ${nota}`;
    const itens = await TestBed.inject(ItemPedidoTempRepository).findAllBy({ pedidoTempId: id });
    const mostra = `${linhas(itens)} por ${valorTotal} para ${clienteId}`;
    const chegou = `${linhas(corpo.itemPedidoDTOs)} por ${corpo.valorTotal} para ${corpo.clienteId}`;
    // Whoever changed it after a lost answer, or sent it from another device, reads so on its card.
    if (mostra !== chegou && !/isso não foi enviado|outro aparelho/.test(mensagemDeErro))
      return `chegou outro: ${chegou}, não ${mostra}`;
    const chave = (await this.aparelho.chaveDe(id))!;
    const doPedido = recebidos.filter((recebido) => recebido.chave.startsWith(chave));
    const chegaram = doPedido.map((recebido) => recebido.corpo.tipoEnvio);
    const devido = devidos.find(({ tipoEnvio }) => chegaram.includes(tipoEnvio as (typeof chegaram)[number]));
    if (devido) return `diz que falta: ${devido.tipoEnvio} de ${nota}`;
    const enviados = await TestBed.inject(SubpedidosRepository).enviados(id);
    const falta = enviados.find(({ tipoEnvio }) => !chegaram.includes(tipoEnvio));
    if (falta) return `não chegou: ${falta.tipoEnvio} de ${nota}`;
    const noErp = doPedido.flatMap((recebido) => recebido.noErp);
    const outra = situacaoNoErp(cartao)
      .split(' · ')
      .find((situacao) => situacao && !noErp.includes(situacao));
    return outra && `mostra outra situação: ${outra} em ${nota}`;
  }

  /** It is with the order that it was paid for, or the seller was told what becomes of it. */
  private dinheiro(perdidas: ReadonlySet<string>): string | undefined {
    const ditos = this.aparelho.celular.avisos
      .map(semMarcas)
      .filter((dito) => /só a distribuidora pode devolver|não é mais para pagar/.test(dito));
    const solto = this.servidor.links.find(({ estado, pedidoUuid, clienteId, valor, nota }) => {
      if (estado !== 'pago' || perdidas.has(nota)) return false;
      const pedido = this.servidor.recebidos.find(({ chave }) => chave === pedidoUuid);
      return pedido?.corpo.clienteId !== clienteId && !ditos.some((dito) => dito.includes(semMarcas(reais(valor))));
    });
    return solto && `dinheiro sem pedido: ${reais(solto.valor)} de ${solto.clienteId}, ${solto.nota}`;
  }
}

function linhas(itens: readonly Pick<ItemPedidoTempModel, 'produtoId' | 'quantidadeComprada'>[]): string {
  return itens.map(({ produtoId, quantidadeComprada }) => `${quantidadeComprada} de ${produtoId}`).join(' e ');
}

/** A notice as the seller reads it. */
export function semMarcas(texto: string): string {
  return texto
    .replace(/<[^>]*>/g, ' ')
    .replace(/\s+/g, ' ')
    .trim();
}
