/*
 * Lists quotations by seller, with totals, a table for the PDF, a detail window and a refresh. One
 * report object holds all of it: busca gets the rows from the repository, and linha, totais and
 * pdf work on the rows they are handed. The refresh goes through AtualizaOrcamentos and returns no
 * rows, so the list has to be searched again to show what came in.
 */
import { Component, inject } from '@angular/core';
import { textoDe } from '../../../../public/arquivos/documento';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { soma } from '../../../../public/util/soma';
import { DetalheOrcamentoComponent } from '../../../components/pedido-leitura/detalhe-orcamento.component';
import { type OrcamentoDoRelatorio, OrcamentoRepository } from '../../../repositories/orcamento.repository';
import { junta } from '../base/junta';
import type { Relatorio } from '../base/relatorio';
import { RelatorioBaseComponent } from '../base/relatorio-base.component';
import { AtualizaOrcamentos } from './atualiza-orcamentos';

/** The quotations that the ERP keeps. */
@Component({
  selector: 'app-orcamentos',
  template: '<app-relatorio [relatorio]="relatorio" />',
  imports: [RelatorioBaseComponent],
})
export class OrcamentosPage {
  private readonly orcamentoRepository = inject(OrcamentoRepository);
  private readonly janelaService = inject(JanelaService);
  private readonly atualizaOrcamentos = inject(AtualizaOrcamentos);
  private readonly flags = inject(ValidaFlagsUtil);

  protected readonly relatorio: Relatorio<OrcamentoDoRelatorio> = {
    titulo: 'Orçamentos',
    tabela: 'ORCAMENTO',
    vazio: 'Nenhum lançamento encontrado!',
    altura: 128,
    comecaCom: true,
    porVendedor: true,
    // Of the whole filter only the seller is used; this report declares no period.
    busca: ({ vendedorId }) => this.orcamentoRepository.findAllDoRelatorio(vendedorId),
    campos: ({ id, razaoSocial, nomeVendedor }) => [id, razaoSocial, nomeVendedor],
    // The last two facts may turn out as an empty text or as false, so whatever draws fatos has to
    // skip such entries. A missing term counts as 0 and reads 'Prazo: 0 dias', while a missing
    // client or seller reads 'NÃO DECLARADO'.
    linha: (orcamento) => ({
      titulo: `#${orcamento.id} · ${textoDe(orcamento.dataPedido, 'data')}`,
      valor: orcamento.valor,
      fatos: [
        orcamento.razaoSocial || 'NÃO DECLARADO',
        junta(`Vendedor: ${orcamento.nomeVendedor || 'NÃO DECLARADO'}`, orcamento.empresaNome),
        orcamento.observacao && `Obs. Nota: ${orcamento.observacao}`,
        this.flags.exibePrazoMedioRelatoriosDeVendas &&
          `Prazo: ${textoDe(orcamento.prazoMedidoTotal || 0, 'numero')} dias`,
      ],
    }),
    // Both figures come from the rows handed in and not from a query, so they fit whatever list is
    // passed: rows of 100 and 50 give 2 and 150.
    totais: (orcamentos) => [
      ['Registros', textoDe(orcamentos.length, 'numero')],
      ['Total', soma(orcamentos, ({ valor }) => valor)],
    ],
    abre: (pedidoSelecionado) => () =>
      this.janelaService.mostraJanela(DetalheOrcamentoComponent, { pedidoSelecionado }),
    // Each campo names a field of the row, so a field renamed in the repository has to be renamed
    // here too. The total is the same sum as in totais.
    pdf: (orcamentos) => ({
      nome: 'Orçamentos',
      colunas: [
        { titulo: 'Orçamento', campo: 'id', formato: 'codigo' },
        { titulo: 'Data', campo: 'dataPedido', formato: 'data' },
        { titulo: 'Cliente', campo: 'razaoSocial' },
        { titulo: 'Vendedor', campo: 'nomeVendedor' },
        { titulo: 'Valor', campo: 'valor', formato: 'reais' },
      ],
      total: soma(orcamentos, ({ valor }) => valor),
    }),
    atualiza: () => this.atualizaOrcamentos.touchAtualizaOrcamentos(),
  };
}
