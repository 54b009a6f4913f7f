/*
 * Turns a flat list of one client's bills into a document with an overdue block and a block still
 * to fall due. `completa` gathers the rows of the incoming blocks, looks the client up for the
 * header, splits the rows by due date and adds up each group.
 */
import { inject, Service } from '@angular/core';
import type { Coluna, Documento } from '../../public/arquivos/documento';
import { DateUtil } from '../../public/util/date.util';
import { IntegracaoDaConta } from '../contrato/integracao-da-conta';
import type { TituloModel } from '../model/cliente.model';
import { totalDosTitulos } from '../regras/titulos';
import { ClienteRepository } from '../repositories/cliente.repository';
import type { FormaDaLista } from './relatorio.util';

/** The bills of one client, as he gets them: what is overdue stands apart. */
@Service()
export class DocumentoDosTitulos implements FormaDaLista<TituloModel> {
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly dateUtil = inject(DateUtil);

  readonly colunas: readonly Coluna<TituloModel>[] = [
    { titulo: 'Número', campo: 'numeroTitulo', formato: 'codigo' },
    { titulo: 'Parcela', campo: 'parcela', formato: 'codigo' },
    { titulo: 'Tipo', campo: 'tipoTitulo' },
    { titulo: 'Vencimento', campo: 'dataVencimento', formato: 'data' },
    { titulo: 'Valor', campo: 'valorTitulo', formato: 'reais' },
    { titulo: 'Saldo', campo: 'saldo', formato: 'reais' },
  ];

  async completa(documento: Documento<TituloModel>): Promise<Documento<TituloModel>> {
    const titulos = documento.blocos.flatMap((bloco) => bloco.linhas);
    // Needs at least one bill, and all of the same client: the first one names the client for the
    // whole document.
    const [{ clienteId }] = titulos;
    const cliente = await this.clienteRepository.findOne(clienteId);
    // A client who is not found leaves the id alone, '5' instead of '5 - Drogaria Conceição'.
    const nome = [clienteId, cliente?.razaoSocial].filter(Boolean).join(' - ');
    const vencido = ({ dataVencimento }: TituloModel) => this.dateUtil.comparacaoDataAnterior(dataVencimento);
    // The second filter negates the first, so each bill lands in exactly one group.
    const grupos = [
      { titulo: 'Vencidos', total: 'Vencido', linhas: titulos.filter(vencido) },
      { titulo: 'A vencer', total: 'A vencer', linhas: titulos.filter((titulo) => !vencido(titulo)) },
    ];
    const integracao = this.integracaoDaConta.atual;
    // A group without bills loses its block but keeps its line in the totals. The client goes
    // above the entries that were there before.
    return {
      ...documento,
      arquivo: `${documento.titulo} ${nome}`,
      dados: [['Cliente', nome], ['CPF/CNPJ', cliente?.cpfCnpj], ...(documento.dados ?? [])],
      blocos: grupos.filter(({ linhas }) => linhas.length),
      totais: grupos.map(({ total, linhas }) => [total, totalDosTitulos(linhas, integracao)]),
    };
  }
}
