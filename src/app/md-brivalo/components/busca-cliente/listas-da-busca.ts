/*
 * Builds filter sections from the account's database, as options with a stored value and a shown
 * text. The client lists are read together and each may fail alone, while the supplier list is
 * read on demand and passes its failure on to the caller.
 */
import { inject, Service } from '@angular/core';
import { semAcento } from '../../../esquema/tabela';
import type { Opcao, SecaoDeFiltro } from '../../../public/lista/secoes.component';
import { FabricanteRepository } from '../../repositories/fabricante.repository';
import { MsgAtributosClienteRepository } from '../../repositories/msg-atributos-cliente.repository';
import { ClienteBandeiraRepository } from '../../repositories/repositorios-simples';

/** What the account's data offer to choose from. */
@Service()
export class ListasDaBusca {
  private readonly clienteBandeiraRepository = inject(ClienteBandeiraRepository);
  private readonly msgAtributosClienteRepository = inject(MsgAtributosClienteRepository);
  private readonly fabricanteRepository = inject(FabricanteRepository);

  /** A list that cannot be read is left out. */
  async doCliente(): Promise<SecaoDeFiltro[]> {
    // The three reads run at the same time. `secao` turns a failure into an empty list, so
    // `Promise.all` does not reject because of one of them.
    const secoes = await Promise.all([
      secao('bandeiraSelecionada', 'Bandeira', this.bandeiras()),
      secao('msgAtributoSelecionada', 'Atributo do cliente', this.atributos()),
      secao('filtroAtributoCampanhaClienteSelecionado', 'Campanha', this.getAllFiltrosAtributoCampanhaCliente()),
    ]);
    return secoes.filter(({ opcoes }) => opcoes.length);
  }

  async fornecedores(): Promise<SecaoDeFiltro> {
    const fornecedores = await this.fabricanteRepository.findAllOrderByNome();
    // The name is also the value, because the window puts the chosen values among its filter
    // texts.
    const opcoes = fornecedores.map(({ nome }) => ({ valor: nome, texto: nome }));
    return { chave: 'fornecedoresSelecionados', titulo: 'Fornecedores', opcoes, multipla: true };
  }

  private async bandeiras(): Promise<Opcao[]> {
    const bandeiras = await this.clienteBandeiraRepository.findAllOrderingBy([semAcento('nomeBandeira')]);
    return bandeiras.map(({ codigoBandeira, nomeBandeira }) => ({ valor: codigoBandeira, texto: nomeBandeira }));
  }

  private async atributos(): Promise<Opcao[]> {
    const colunas = ['cod_tipo_atributo', 'descricao'] as const;
    const atributos = await this.msgAtributosClienteRepository.findAllDistinctSelectingByOrderingBy(
      colunas,
      undefined,
      ['descricao'],
    );
    // Kept choices are compared with these strings as a whole, so other columns here would make
    // the choices already stored match nothing.
    return atributos.map((atributo) => ({ valor: JSON.stringify(atributo), texto: atributo.descricao }));
  }

  private async getAllFiltrosAtributoCampanhaCliente(): Promise<Opcao[]> {
    const atributos = await this.msgAtributosClienteRepository.findAllAtributosCampanha();
    // Only the code goes into the value; unlike in `atributos`, the description is just for
    // display.
    return atributos.map(({ cod_tipo_atributo, descricao }) => ({
      valor: JSON.stringify({ cod_tipo_atributo }),
      texto: descricao,
    }));
  }
}

async function secao(chave: string, titulo: string, lista: Promise<Opcao[]>): Promise<SecaoDeFiltro> {
  // An empty list is what makes `doCliente` drop the section; the console keeps the cause.
  const opcoes = await lista.catch((erro: unknown) => {
    console.error(titulo, erro);
    return [];
  });
  return { chave, titulo, opcoes };
}
