/*
 * Narrows, sorts and words the clients for reports on purchases. `refina` works on the rows that a
 * report has read, and `linha` turns each client into the title and facts shown on the screen. The
 * channels met on the way are remembered in the instance, so a report has to keep using the same
 * one.
 */
import { inject } from '@angular/core';
import { type Coluna, textoDe } from '../../../../public/arquivos/documento';
import type { ClienteModel } from '../../../model/cliente.model';
import { RelatorioUtil } from '../../../documentos/relatorio.util';
import { ClienteUtil } from '../../../util/cliente.util';
import { junta } from './junta';
import { COLUNAS_DO_CLIENTE, fantasiaDe, tituloDoCliente } from './linha-do-cliente';
import type { FiltroDoRelatorio, LinhaDoRelatorio } from './relatorio';

type Cliente = Pick<ClienteModel, 'id' | 'razaoSocial' | 'fantasia' | 'cpfCnpj' | 'canalVenda' | 'statusAtivo'> & {
  dataUltimaFatura: string | null;
  cidade: string | null;
};

export const COLUNAS_DA_POSITIVACAO: readonly Coluna<Cliente>[] = [
  ...COLUNAS_DO_CLIENTE,
  { titulo: 'Último pedido', campo: 'dataUltimaFatura', formato: 'data' },
];

/** What the reports of who has bought and who has not do alike. */
export class ListaDePositivacao<C extends Cliente> {
  private readonly relatorioUtil = inject(RelatorioUtil);
  private readonly clienteUtil = inject(ClienteUtil);

  /** The sales channels met so far. */
  canais: readonly string[] = [];

  refina(clientes: readonly C[], { escolhas }: FiltroDoRelatorio): Promise<C[]> {
    // Collected before the filter is applied, so choosing one channel does not make the others
    // disappear. Known ones keep their place: ['A'] followed by rows of B and A gives ['A', 'B'].
    this.canais = [...new Set([...this.canais, ...clientes.map(({ canalVenda }) => canalVenda)])];
    const canais = escolhas['tipoCanalVendaSelecionado'] ?? [];
    // With no channel chosen all clients pass. Only the first sort choice counts, and without one
    // the sorter gets an empty string.
    return this.relatorioUtil.ordernarRelatorio(
      canais.length ? clientes.filter(({ canalVenda }) => canais.includes(canalVenda)) : clientes,
      escolhas['tipoOrdenacaoDataSelecionada']?.[0] ?? '',
    );
  }

  /**
   * `bloqueio` is there only for a client with a `statusAtivo`, and opens the details of that
   * status.
   */
  linha(cliente: C): LinhaDoRelatorio {
    const { canalVenda, cidade, dataUltimaFatura, statusAtivo } = cliente;
    return {
      titulo: tituloDoCliente(cliente),
      fatos: [
        junta(cidade, fantasiaDe(cliente)),
        junta(dataUltimaFatura ? `Último pedido: ${textoDe(dataUltimaFatura, 'data')}` : 'Nenhum pedido', canalVenda),
      ],
      bloqueio: statusAtivo ? () => this.clienteUtil.openInfoCliente(statusAtivo) : undefined,
    };
  }
}
