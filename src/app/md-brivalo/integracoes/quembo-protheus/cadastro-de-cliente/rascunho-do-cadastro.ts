import { inject, Service } from '@angular/core';
import { linhaVazia } from '../../../../esquema/tabela';
import { VENDAS_TRABALHO } from '../../../../esquema/vendas-aparelho';
import { novoUuid } from '../../../../public/util/novo-uuid';
import type { LinhaDe } from '../../../model/linha';
import { CadastroClienteTempRepository } from '../repositories/repositorios-simples';

type Linha = LinhaDe<'CADASTRO_CLIENTE_TEMP'>;

interface ListasDoCliente {
  /** `tipo_operacao.codigo` */
  formapagamentoid: { id: string }[];
  /** `prazo.codigoPrazo` */
  prazoid: { id: number }[];
}

/** The registration as it is sent. */
export type DadosCliente = Omit<Linha, 'id' | 'uuid' | 'achado' | keyof ListasDoCliente> & ListasDoCliente;

const { id: _, uuid: __, achado: ___, ...TEXTOS } = linhaVazia(VENDAS_TRABALHO.CADASTRO_CLIENTE_TEMP);

export const CADASTRO_VAZIO: DadosCliente = { ...TEXTOS, formapagamentoid: [], prazoid: [] };

/** The one registration that the device keeps until the server has it. */
@Service()
export class RascunhoDoCadastro {
  private readonly repository = inject(CadastroClienteTempRepository);

  /**
   * `chave` is what the draft is sent under, however often it takes; `achado` what was not typed, with the number that it
   * was looked up for.
   */
  async le(): Promise<{ id: number; chave: string; dadosCliente: DadosCliente; achado: Partial<DadosCliente> }> {
    const novo = { ...colunasDe(CADASTRO_VAZIO), uuid: novoUuid() };
    const linha = (await this.repository.findFirst()) ?? (await this.repository.insert(novo));
    const { id, uuid: chave, achado, formapagamentoid, prazoid, ...textos } = linha;
    const listas = { formapagamentoid: JSON.parse(formapagamentoid), prazoid: JSON.parse(prazoid) } as ListasDoCliente;
    const doCadastro = JSON.parse(achado || '{}') as Partial<DadosCliente>;
    return { id, chave, dadosCliente: { ...textos, ...listas }, achado: doCadastro };
  }

  async grava(id: number, dadosCliente: DadosCliente, achado: Partial<DadosCliente> = {}): Promise<void> {
    await this.repository.update({ ...colunasDe(dadosCliente), achado: JSON.stringify(achado), id });
  }

  async trocaChave(id: number, uuid: string): Promise<void> {
    await this.repository.update({ id, uuid });
  }

  apaga(id: number): Promise<void> {
    return this.repository.delete(id);
  }
}

function colunasDe({ formapagamentoid, prazoid, ...textos }: DadosCliente): Partial<Linha> {
  return { ...textos, formapagamentoid: JSON.stringify(formapagamentoid), prazoid: JSON.stringify(prazoid) };
}
