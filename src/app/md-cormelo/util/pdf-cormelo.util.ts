/*
 * Turns a stored visit into a PDF and hands it over: shared on a native device, stored and then
 * opened elsewhere. The entry point takes the id of an appointment, reads the visit and the
 * appointment from their repositories and joins them into one object. From there plain functions
 * without state build the pdfmake definition, where sections without data shrink to an empty text.
 * A visit without its appointment still gives a report.
 */
import { inject, Service } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import type { Content, CustomTableLayout, StyleDictionary, TDocumentDefinitions } from 'pdfmake/interfaces';
import { ArquivosDoApp } from '../../public/arquivos/arquivos-do-app';
import { montaPdf } from '../../public/arquivos/monta-pdf';
import { LoaderService } from '../../public/lib/zumel/loader.service';
import { MessageService } from '../../public/lib/zumel/message.service';
import { dataBrasileira } from '../../public/util/dia';
import { foiAnalisada, getStatusLabel } from '../enum/status-visita.enum';
import {
  type AgendamentoVisitasModel,
  listaDoTexto,
  type ProdutoDaVisita,
  type VisitasModel,
} from '../model/visitas.model';
import { AgendamentoVisitasRepository } from '../repositories/agendamento-visitas.repository';
import { VisitasRepository } from '../repositories/visitas.repository';

/**
 * The appointment is optional because its lookup may find nothing; the report then goes without
 * technician, CNPJ and address.
 */
type VisitaDoRelatorio = VisitasModel & { agendamento?: AgendamentoVisitasModel };

/** The report of a visit, to hand to the client. */
@Service()
export class PdfCormeloUtil {
  private readonly agendamentoRepository = inject(AgendamentoVisitasRepository);
  private readonly arquivos = inject(ArquivosDoApp);
  private readonly loaderService = inject(LoaderService);
  private readonly messageService = inject(MessageService);
  private readonly visitasRepository = inject(VisitasRepository);

  async gerarRelatorioPorId(codigoAgendamento: number): Promise<void> {
    const visita = await this.visitasRepository.findOneBy({ codigoAgendamento });
    // Without a visit it ends here with a notice, before the loader starts and before any PDF is
    // built.
    if (!visita) return this.messageService.usaToast('Este agendamento ainda não tem visita.');
    const agendamento = await this.agendamentoRepository.findOne(codigoAgendamento);
    // Only the building runs inside the loader; sharing or saving starts once the file is
    // complete.
    const pdf = await this.loaderService.durante(() => this.montaRelatorio({ ...visita, agendamento }));
    if (Capacitor.isNativePlatform()) await this.gerarPdfParaCompartilhamento(visita, pdf);
    else await this.gerarPdfParaDownload(pdf);
  }

  /**
   * Needs no database access, so a caller that already holds the visit can use it directly. The
   * name in the title comes from nomeDe: the id, or the company while the id is not positive.
   */
  montaRelatorio(visita: VisitaDoRelatorio): Promise<File> {
    return montaPdf(`Relatório Visita ${nomeDe(visita)}`, criarDefinicaoDocumento(visita));
  }

  private async gerarPdfParaCompartilhamento(visita: VisitasModel, pdf: File): Promise<void> {
    const nome = nomeDe(visita);
    // Visit 31 of ACME LTDA gives "#31 - ACME LTDA". With id -1 nomeDe already answers the
    // company, so the text is "- ACME LTDA" and does not name it twice.
    const mensagem = visita.id > 0 ? `#${nome} - ${visita.razaoSocial}` : `- ${nome}`;
    await this.arquivos.compartilha([pdf], `Relatório da Visita ${mensagem}`, `Relatório Visita ${nome}`);
  }

  private async gerarPdfParaDownload(pdf: File): Promise<void> {
    // The file is opened by its name alone, so it has to be stored first.
    await this.arquivos.guarda(pdf);
    await this.arquivos.abre(pdf.name);
  }
}

/** The number of a visit that has not been sent says nothing to anybody. */
function nomeDe({ id, razaoSocial }: VisitasModel): string {
  return id > 0 ? String(id) : razaoSocial;
}

function criarDefinicaoDocumento(visita: VisitaDoRelatorio): TDocumentDefinitions {
  const { agendamento } = visita;
  // Stays undefined without an appointment, so that secao drops the row instead of printing
  // "undefined, undefined - undefined".
  const endereco = agendamento && `${agendamento.endereco}, ${agendamento.cidade} - ${agendamento.uf}`;
  // The products are kept in the visit as JSON text. An empty list leads to a sentence in place of
  // the table below.
  const produtos = listaDoTexto<ProdutoDaVisita>(visita.produtos);
  return {
    styles: getEstilos(),
    content: [
      { text: 'Relatório de Visita Técnica', style: 'header' },
      { text: visita.razaoSocial, style: 'subheader' },
      { text: `Status: ${getStatusLabel(visita.status)}`, style: 'statusStyle', margin: [0, 14, 0, 0] },
      secao('Visita', [
        ['Data', formatarData(visita.dataVisita)],
        ['Técnico', agendamento?.nomeUsuario],
        ['CNPJ', agendamento?.cnpj],
        ['Endereço', endereco],
      ]),
      contato(visita),
      secao('Cliente', [
        ['Segmento', visita.segmento],
        ['Distribuidor', visita.distribuidor],
        ['Funcionários', visita.quantidadeFuncionarios],
        ['Usuários', visita.quantidadeUsuarios],
      ]),
      { text: 'Produtos', style: 'sectionHeader' },
      produtos.length
        ? {
            style: 'tableStyle',
            layout: layoutTabela(),
            table: {
              headerRows: 1,
              keepWithHeaderRows: 1,
              dontBreakRows: true,
              widths: ['auto', '*', 'auto', 'auto', '*'],
              body: criarCorpoTabelaProdutos(produtos, foiAnalisada(visita.status)),
            },
          }
        : { text: 'Nenhum produto escolhido.', style: 'observationText' },
    ],
  };
}

/** The header, then a row for each product. */
function criarCorpoTabelaProdutos(produtos: readonly ProdutoDaVisita[], analisados: boolean) {
  // The five titles, the five cells of each row and the five widths of the table belong together:
  // a new column has to be added in all three places.
  const titulos = ['Cód.', 'Descrição', 'Qtd.', 'Aprovado', 'Justificativa'];
  return [
    titulos.map((text) => ({ text, style: 'tableHeader' })),
    ...produtos.map(({ codigoProduto, nome, quantidade, aprovado, justificativa }) => [
      { text: codigoProduto?.toUpperCase() || '-' },
      { text: nome.toUpperCase() },
      { text: String(Math.trunc(quantidade)), alignment: 'right' as const },
      resultado(analisados ? aprovado : undefined),
      { text: justificativa?.toUpperCase() || 'N/A' },
    ]),
  ];
}

function resultado(aprovado: boolean | undefined) {
  // Undefined means not analysed yet and is not the same as false: a visit still waiting shows
  // "-", whatever aprovado holds, and a cross appears only after the analysis.
  if (aprovado === undefined) return { text: '-', alignment: 'center' as const };
  return aprovado ? { text: '√', style: 'check' } : { text: 'x', style: 'cross' };
}

/** The day that the text names. */
function formatarData(data: string | null | undefined): string {
  // The time without a zone makes this midnight on the device. The bare day "2025-03-07" would be
  // read as UTC, and west of Greenwich it would print as 06/03/2025.
  return data ? dataBrasileira(new Date(`${data.slice(0, 10)}T00:00:00`)) : 'Data não informada';
}

function contato(visita: VisitasModel): Content {
  const { nomeContatoUm, cargoContatoUm, departamentoContatoUm, telefoneContatoUm, emailContatoUm } = visita;
  // The name decides: without it the whole block is left out, even if a telephone or an e-mail is
  // there. The other fields are filtered before joining, so a missing one leaves no loose
  // separator.
  if (!nomeContatoUm) return '';
  return [
    { text: 'Contato', style: 'sectionHeader' },
    {
      style: 'infoBox',
      stack: [
        { text: [cargoContatoUm, departamentoContatoUm].filter(Boolean).join(' - '), style: 'contactHeader' },
        { text: nomeContatoUm, style: 'contactName' },
        { text: [telefoneContatoUm, emailContatoUm].filter(Boolean).join('  ·  '), style: 'contactDetail' },
      ],
    },
  ];
}

/** Nothing where nothing is known. */
function secao(titulo: string, dados: readonly (readonly [string, string | number | null | undefined])[]): Content {
  // A zero is kept, as 0 employees is an answer; only null, undefined and the empty text drop
  // their row. If no row is left, the title goes too.
  const linhas = dados.filter(([, valor]) => valor != null && valor !== '');
  if (!linhas.length) return '';
  return [
    { text: titulo, style: 'sectionHeader' },
    {
      style: 'infoBox',
      layout: 'noBorders',
      table: {
        widths: ['auto', '*'],
        body: linhas.map(([rotulo, valor]) => [{ text: `${rotulo}:`, style: 'label' }, String(valor)]),
      },
    },
  ];
}

function layoutTabela(): CustomTableLayout {
  return {
    hLineWidth: (linha, { table }) => (linha === 0 || linha === table.body.length ? 2 : 1),
    // The same for columns: with five widths the frame is at 0 and 5.
    vLineWidth: (coluna, { table }) => (coluna === 0 || coluna === table.widths?.length ? 2 : 1),
    hLineColor: (linha, { table }) => (linha === 0 || linha === table.body.length ? 'black' : 'grey'),
    vLineColor: (coluna, { table }) => (coluna === 0 || coluna === table.widths?.length ? 'black' : 'grey'),
  };
}

function getEstilos(): StyleDictionary {
  const marca = { fontSize: 12, bold: true };
  return {
    header: { fontSize: 18, bold: true, alignment: 'center', margin: [0, 0, 0, 5] },
    subheader: { fontSize: 14, color: 'grey', alignment: 'center' },
    statusStyle: { fontSize: 12, bold: true, color: '#333' },
    sectionHeader: { fontSize: 14, bold: true, color: '#003366', margin: [0, 15, 0, 10] },
    infoBox: { margin: [10, 5, 0, 5] },
    label: { bold: true, margin: [0, 0, 10, 0] },
    observationText: { italics: true, color: '#444', margin: [0, 5, 0, 5] },
    tableStyle: { margin: [0, 5, 0, 15] },
    tableHeader: { fontSize: 11, bold: true, color: 'white', fillColor: '#003366', alignment: 'center' },
    contactHeader: { bold: true, color: '#555', margin: [0, 0, 0, 4] },
    contactName: { fontSize: 10, bold: true },
    contactDetail: { fontSize: 8, color: 'grey' },
    check: { ...marca, color: 'green', alignment: 'center' },
    cross: { ...marca, color: 'red', alignment: 'center' },
  };
}
