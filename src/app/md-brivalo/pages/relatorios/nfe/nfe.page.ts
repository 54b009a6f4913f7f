/*
 * Feeds the shared report component with invoices, eighty at a time, narrowed to one client when
 * the filter holds a choice. The page keeps no state: the report object is made once, and its
 * functions turn to the repository when they are called. The filter key 'cliente' ties secoes,
 * which offers the clients, to busca, which reads the choice.
 */
import { Component, inject } from '@angular/core';
import { textoDe } from '../../../../public/arquivos/documento';
import { codigoENome } from '../../../../public/util/codigo-e-nome';
import { NotaFileUtil } from '../../../documentos/nota-file.util';
import { type NotaDoRelatorio, NfeRepository } from '../../../repositories/nfe.repository';
import type { Relatorio } from '../base/relatorio';
import { RelatorioBaseComponent } from '../base/relatorio-base.component';

/** The electronic invoices; a tap makes the PDF. */
@Component({
  selector: 'app-nfe',
  template: '<app-relatorio [relatorio]="relatorio" />',
  imports: [RelatorioBaseComponent],
})
export class NfePage {
  private readonly nfeRepository = inject(NfeRepository);
  private readonly notaFileUtil = inject(NotaFileUtil);

  protected readonly relatorio: Relatorio<NotaDoRelatorio> = {
    titulo: 'Notas Fiscais',
    tabela: 'NFE',
    vazio: 'Nenhuma NF-e encontrada!',
    altura: 96,
    deTodosOsVendedores: true,
    filtro: {
      titulo: 'Cliente',
      secoes: async () => {
        const clientes = await this.nfeRepository.findAllClientes();
        const opcoes = clientes.map(({ id, razaoSocial }) => ({
          valor: String(id),
          texto: codigoENome(id, razaoSocial),
        }));
        return [{ chave: 'cliente', opcoes }];
      },
    },
    porPagina: 80,
    // Choices are held as text, so the id '12' becomes 12 again here; with no client chosen the
    // repository gets 0.
    busca: ({ escolhas }, pagina) =>
      this.nfeRepository.findAllComCliente(Number(escolhas['cliente']?.[0] ?? 0), pagina),
    campos: ({ numeroNfe, clienteId, razaoSocial, pedidoId }) => [numeroNfe, clienteId, razaoSocial, pedidoId],
    linha: ({ numeroNfe, valor, clienteId, razaoSocial, dataEmissao, pedidoId }) => ({
      titulo: `NF-e ${numeroNfe}`,
      valor,
      fatos: [codigoENome(clienteId, razaoSocial), `${textoDe(dataEmissao, 'data')} · Pedido ${pedidoId}`],
    }),
    // The outer call only binds the row; the document is made when the function it returns is run.
    abre:
      ({ numeroNfe }) =>
      () =>
        this.notaFileUtil.touchGerarNotaPedido(null, numeroNfe),
  };
}
