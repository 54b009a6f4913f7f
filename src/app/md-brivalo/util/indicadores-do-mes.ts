/*
 * Works out the month's sales, customers reached, bills and average order from the repositories,
 * as titled texts with a percentage for a bar. `calcula` starts the four groups together, and each
 * private method reads its own tables and returns its own entries. The two functions at the end
 * build those entries, with or without a percentage. Nothing is kept between calls.
 */
import { inject, Service } from '@angular/core';
import { reais } from '../../public/util/reais';
import type { Indicador } from '../regras/indicador';
import { ClienteRepository } from '../repositories/cliente.repository';
import { MetaVendedorRepository } from '../repositories/meta-vendedor.repository';
import { PedidoRepository } from '../repositories/pedido.repository';
import { TituloRepository } from '../repositories/titulo.repository';

/** The month in figures, for accounts whose ERP sends none. Without a table of bills or goals there is nothing to say of them. */
@Service()
export class IndicadoresDoMes {
  private readonly pedidoRepository = inject(PedidoRepository);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly tituloRepository = inject(TituloRepository);
  private readonly metaVendedorRepository = inject(MetaVendedorRepository);

  /** Of one seller or of all. What can't be read is left out. */
  async calcula(vendedorId?: number): Promise<Indicador[]> {
    // Each group catches its own failure and becomes an empty list; otherwise one unreadable table
    // would reject `Promise.all` and lose all four.
    const grupos = [
      this.vendas(vendedorId),
      this.positivacao(vendedorId),
      this.titulos(vendedorId),
      this.ticket(vendedorId),
    ].map((grupo) =>
      grupo.catch((erro: unknown) => {
        console.error('Faltam indicadores do mês', erro);
        return [];
      }),
    );
    // The results keep the order of the list above, whichever query ends first.
    return (await Promise.all(grupos)).flat();
  }

  private async vendas(vendedorId?: number): Promise<Indicador[]> {
    const [[vendas], meta] = await Promise.all([
      this.pedidoRepository.findValorTotalDeVendasNoMesAtual(vendedorId),
      this.metaVendedorRepository.findMetaDeVendas(vendedorId),
    ]);
    // A month without orders may bring no sum at all.
    const total = vendas.valorTotal ?? 0;
    // A goal that is missing or 0 gives no percentage, as there is nothing to divide by; 300 of
    // 400 gives 75. Whether the goal gets an entry of its own depends on its table alone.
    return [
      meta ? comBarra('Vendas no mês', reais(total), (total * 100) / meta) : semBarra('Vendas no mês', reais(total)),
      ...((await this.metaVendedorRepository.tableExists()) ? [semBarra('Meta de vendas', reais(meta))] : []),
    ];
  }

  private async positivacao(vendedorId?: number): Promise<Indicador[]> {
    const [clientes] = await this.clienteRepository.buscaTotalDeClientes(vendedorId);
    const [{ positivado }] = (await this.clienteRepository.findAllByPositivadosNoMes(vendedorId)) ?? [
      { positivado: 0 },
    ];
    // Without customers the division would give NaN.
    const perc = clientes.total ? (positivado * 100) / clientes.total : 0;
    return [comBarra('Clientes positivados', `${positivado} de ${clientes.total}`, perc)];
  }

  private async titulos(vendedorId?: number): Promise<Indicador[]> {
    if (!(await this.tituloRepository.tableExists())) return [];
    const [titulos] = await this.tituloRepository.findValorTotalAbertoNoMesAtual(vendedorId);
    // The empty value makes `comBarra` show the percentage alone.
    return [
      semBarra('Títulos do mês em aberto', reais(titulos.totalEmAberto ?? 0)),
      comBarra('Vencidos no mês', '', titulos.percentualVencido ?? 0),
    ];
  }

  private async ticket(vendedorId?: number): Promise<Indicador[]> {
    const [ticket] = await this.pedidoRepository.buscaValorDeTicketNoMesAtual(vendedorId);
    return [
      semBarra('Ticket total', reais(ticket.valorTicketTotal ?? 0)),
      semBarra('Ticket médio', reais(ticket.valorTicketMedio ?? 0)),
    ];
  }
}

function semBarra(titulo: string, valor: string): Indicador {
  return { titulo, valor, perc: 0 };
}

/**
 * Only the text is held below 100: 99.9975 is shown as "99,9%", while `perc` is returned as it
 * came and may also exceed 100.
 */
function comBarra(titulo: string, valor: string, perc: number): Indicador {
  // A goal is reached when nothing is missing.
  const exibido = perc < 100 ? Math.min(perc, 99.9) : perc;
  const texto = `${exibido.toLocaleString('pt-BR', { maximumFractionDigits: 1 })}%`;
  return { titulo, valor: valor ? `${valor} / ${texto}` : texto, perc };
}
