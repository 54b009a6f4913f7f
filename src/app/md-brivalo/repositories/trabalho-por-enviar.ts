import { inject, Service } from '@angular/core';
import { EnumStatusVisita } from '../../md-cormelo/enum/status-visita.enum';
import { BancosDoVendedor, type TipoDeBanco } from '../../public/providers/bancos-do-vendedor';
import { conta } from '../../public/util/conta';
import { PedidoTempRepository } from './pedido-temp.repository';
import { EnumEnvioRecebimento } from './recebimento-titulos-cliente.repository';
import { SubpedidosRepository } from './subpedidos.repository';

/** Rows of CADASTRO_CLIENTE_TEMP that say whom they are for; the form keeps an empty one for the next client. */
export const COMECADO = `(cpfcnpj <> '' OR razao <> '')`;

const TODOS = '1 = 1';
const NENHUM = '1 = 0';

/**
 * Beside the orders. A list of best sellers goes to no server. For each kind: where it waits, what one and several are called, which rows, and which of them only have to be sent.
 * Without the last, the home screen names them one by one.
 */
const ESPERAM = [
  [
    'brivalo',
    'recebimento',
    'recebimentos',
    `recebimento_titulos_cliente WHERE enviado = ${EnumEnvioRecebimento.GUARDADO}`,
    TODOS,
  ],
  [
    'brivalo',
    'cadastro de cliente',
    'cadastros de cliente',
    `(SELECT DISTINCT formulario FROM RASCUNHO_FORMULARIO WHERE formulario LIKE 'cadastro %'
       UNION ALL SELECT uuid FROM CADASTRO_CLIENTE_TEMP WHERE ${COMECADO}) AS cadastros`,
  ],
  ['brivalo', 'cliente com contatos novos', 'clientes com contatos novos', formularios(`LIKE 'contatos %'`)],
  ['brivalo', 'abastecimento começado', 'abastecimentos começados', formularios(`= 'abastecimento'`), NENHUM],
  [
    'brivalo',
    'formulário começado',
    'formulários começados',
    formularios(`NOT LIKE 'cadastro %' AND formulario NOT LIKE 'contatos %'
       AND formulario NOT IN ('abastecimento', 'mais vendidos')`),
  ],
  [
    'brivalo',
    'contagem de produtos',
    'contagens de produtos',
    '(SELECT DISTINCT clienteId, dataContagem, finalizada FROM CONTAGEM_PRODUTO_TEMP) AS contagens',
    'finalizada = 1',
  ],
  ['brivalo', 'checkout', 'checkouts', 'CHECKOUT_TEMP', 'finalizado = 1'],
  ['agenda', 'visita', 'visitas', '(SELECT DISTINCT agendaId FROM AGENDA_ENVIO) AS mudadas', TODOS],
  ['agenda', 'posição marcada', 'posições marcadas', 'MARCACAO_AVULSA', TODOS],
  ['agenda', 'abastecimento', 'abastecimentos', 'ABASTECIMENTO WHERE enviado = 0', TODOS],
  [
    'cormelo',
    'agendamento de visita técnica',
    'agendamentos de visita técnica',
    // The server gives ids above 0.
    'AGENDAMENTO_VISITAS WHERE id < 0',
    TODOS,
  ],
  [
    'cormelo',
    'visita técnica',
    'visitas técnicas',
    `VISITAS WHERE doServidor IS NULL AND status IN (${EnumStatusVisita.INICIADO}, ${EnumStatusVisita.ENVIAR})`,
    `status = ${EnumStatusVisita.ENVIAR}`,
  ],
] as const;

/** Work of one kind that is as far. */
export interface TrabalhoGuardado {
  tipo: (typeof ESPERAM)[number][1];
  /** As in "2 visitas". */
  quantos: string;
  pronto: boolean;
}

function formularios(quais: string): string {
  return `(SELECT DISTINCT formulario FROM RASCUNHO_FORMULARIO WHERE formulario ${quais}) AS formularios`;
}

@Service()
export class TrabalhoPorEnviar {
  private readonly bancos = inject(BancosDoVendedor);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly subpedidosRepository = inject(SubpedidosRepository);

  async lista(so?: TipoDeBanco): Promise<string[]> {
    const pedidos = so === 'agenda' ? [] : await this.pedidos();
    const lista = pedidos.length ? [`${conta(pedidos.length, 'pedido', 'pedidos')} (#${pedidos.join(', #')})`] : [];
    for (const [banco, um, varios, linhas] of ESPERAM) {
      if (so && so !== banco) continue;
      const [{ n }] = await this.bancos[banco].findGeneric<{ n: number }>(`SELECT count(*) AS n FROM ${linhas}`);
      if (n) lista.push(conta(n, um, varios));
    }
    return lista;
  }

  /** What no list of its own names on the home screen. What only has to be sent comes first. */
  async outros(): Promise<TrabalhoGuardado[]> {
    const guardados = ESPERAM.map(async ([banco, tipo, varios, linhas, prontas]) => {
      if (!prontas) return [];
      const [{ n, prontos }] = await this.bancos[banco].findGeneric<{ n: number; prontos: number | null }>(
        `SELECT count(*) AS n, sum(CASE WHEN ${prontas} THEN 1 ELSE 0 END) AS prontos FROM ${linhas}`,
      );
      const quantos = [
        [prontos ?? 0, true],
        [n - (prontos ?? 0), false],
      ] as const;
      return quantos.flatMap(([q, pronto]) => (q ? { tipo, quantos: conta(q, tipo, varios), pronto } : []));
    });
    return (await Promise.all(guardados)).flat().sort((a, b) => Number(b.pronto) - Number(a.pronto));
  }

  /** Those that never went, and those that still owe the server something. */
  protected async pedidos(): Promise<number[]> {
    if (!(await this.pedidoTempRepository.tableExists())) return [];
    const naoEnviados = await this.pedidoTempRepository.findVendidosPorEnviar();
    const devem = await this.subpedidosRepository.faltaEnviar();
    const comCliente = naoEnviados.flatMap(({ id, clienteIdStr }) => (clienteIdStr ? id : []));
    const ids = [...comCliente, ...devem.map(({ pedidoTempId }) => pedidoTempId)];
    return [...new Set(ids)].sort((a, b) => a - b);
  }
}
