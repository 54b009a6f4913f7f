import { inject, Service } from '@angular/core';
import type { Bloco, Documento } from '../../public/arquivos/documento';
import { geraPdf } from '../../public/arquivos/gera-pdf';
import type { PorEnviar } from '../../public/conta/por-enviar';
import { TrabalhoPorEnviar } from '../repositories/trabalho-por-enviar';
import type { LinhaDoDocumento } from './documento-do-pedido';
import { PedidoEmDocumento } from './pedido-em-documento';

/** What was not sent, also as a file for those who can't send it any more. */
@Service()
export class TrabalhoEmDocumento extends TrabalhoPorEnviar implements PorEnviar {
  private readonly pedidoEmDocumento = inject(PedidoEmDocumento);

  async pedidosEmPdf(): Promise<File | undefined> {
    const pedidos = await Promise.all((await this.pedidos()).map((id) => this.pedidoEmDocumento.monta(id)));
    if (!pedidos.length) return undefined;
    const [{ colunas }] = pedidos;
    return geraPdf({ titulo: 'Pedidos não enviados', colunas, blocos: pedidos.flatMap(comoBlocos) });
  }
}

/** The first block tells of which order it is, the last one what it comes to. */
function comoBlocos(pedido: Documento<LinhaDoDocumento>): Bloco<LinhaDoDocumento>[] {
  const blocos = pedido.blocos.length ? [...pedido.blocos] : [{ linhas: [] }];
  const [{ titulo, dados = [] }] = blocos;
  blocos[0] = {
    ...blocos[0],
    titulo: [pedido.titulo, titulo].filter(Boolean).join(' - '),
    dados: [...(pedido.dados ?? []), ...dados],
  };
  const ultimo = blocos.length - 1;
  const { totais = [] } = blocos[ultimo];
  blocos[ultimo] = { ...blocos[ultimo], totais: [...totais, ...(pedido.totais ?? [])] };
  return blocos;
}
