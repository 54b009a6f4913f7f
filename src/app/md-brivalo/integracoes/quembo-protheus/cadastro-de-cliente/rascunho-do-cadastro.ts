import { inject, Service } from '@angular/core';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { linhaVazia } from '../../../../esquema/tabela';
import { VENDAS_TRABALHO } from '../../../../esquema/vendas-aparelho';
import { novoUuid } from '../../../../public/util/novo-uuid';
import type { LinhaDe } from '../../../model/linha';
import {
  type CadastroGuardado,
  cadastroGuardado,
  type GuardaDeCadastros,
} from '../../../pages/cadastro/guardados/guarda-de-cadastros';
import { ZeltViewCadastroService } from '../../../pages/cadastro/zelt-view-cadastro.service';
import { COMECADO } from '../../../repositories/trabalho-por-enviar';
import { CadastroClienteTempRepository } from '../repositories/repositorios-simples';

type Linha = LinhaDe<'CADASTRO_CLIENTE_TEMP'>;

interface ListasDoCliente {
  /** `tipo_operacao.codigo` */
  formapagamentoid: { id: string }[];
  /** `prazo.codigoPrazo` */
  prazoid: { id: number }[];
}

/** Columns that stay on the device. */
type Controle = 'id' | 'uuid' | 'achado' | 'deLado' | 'pronto';

/** The registration as it is sent. */
export type DadosCliente = Omit<Linha, Controle | keyof ListasDoCliente> & ListasDoCliente;

export const CADASTRO_VAZIO: DadosCliente = {
  ...semControle(linhaVazia(VENDAS_TRABALHO.CADASTRO_CLIENTE_TEMP)),
  formapagamentoid: [],
  prazoid: [],
};

export interface CadastroComecado {
  id: number;
  dadosCliente: DadosCliente;
  /** What was not typed, with the number that it was looked up for. */
  achado: Partial<DadosCliente>;
}

/** The registrations that the device keeps until the server has them. */
@Service()
export class RascunhoDoCadastro implements GuardaDeCadastros {
  private readonly cadastroService = inject(ZeltViewCadastroService);
  private readonly janelaService = inject(JanelaService);
  private readonly repository = inject(CadastroClienteTempRepository);

  /** Without an id the one that was begun last and not put aside. */
  async le(id?: number): Promise<CadastroComecado> {
    const linha = id ? await this.repository.findOne(id) : await this.repository.findOneBy({ deLado: null });
    return linha ? comoCadastro(linha) : this.comeca();
  }

  /** Under a key of its own, however often it takes to send it. */
  async comeca(): Promise<CadastroComecado> {
    return comoCadastro(await this.repository.insert({ ...colunasDe(CADASTRO_VAZIO), uuid: novoUuid() }));
  }

  /** After a change it has to be finished anew. */
  async grava(id: number, dadosCliente: DadosCliente, achado: Partial<DadosCliente> = {}): Promise<void> {
    await this.repository.update({ ...colunasDe(dadosCliente), achado: JSON.stringify(achado), pronto: null, id });
  }

  /** The next one can begin. */
  async poeDeLado(id: number, pronto = false): Promise<void> {
    await this.repository.update({ id, deLado: 1, ...(pronto && { pronto: 1 }) });
  }

  apaga(id: number): Promise<void> {
    return this.repository.delete(id);
  }

  /** The form keeps an empty row for the next one. */
  async lista(): Promise<CadastroGuardado[]> {
    const linhas = await this.repository.findAllWithWhere(`${COMECADO} ORDER BY id`);
    return linhas.map(({ id, razao, fantasia, cpfcnpj, pronto }) =>
      cadastroGuardado(String(id), razao || fantasia, ['Cadastro', cpfcnpj], Boolean(pronto)),
    );
  }

  async envia(guardado: string): Promise<void> {
    const linha = await this.repository.findOne(Number(guardado));
    // Another window has sent it.
    if (!linha) return;
    const { id, dadosCliente } = comoCadastro(linha);
    await this.cadastroService.enviaUmaVez(
      'clienteProtheus',
      { dadosCliente },
      {
        chave: linha.uuid,
        trocaChave: (uuid) => this.repository.update({ id, uuid }),
      },
    );
    await this.apaga(id);
  }

  async abre(id: string): Promise<void> {
    const { CadastroClienteQuemboProtheusPage } = await import('./cadastro-cliente-quembo-protheus.page');
    await this.janelaService.abreJanela(CadastroClienteQuemboProtheusPage, { guardado: Number(id) });
  }
}

export { RascunhoDoCadastro as default };

function comoCadastro(linha: Linha): CadastroComecado {
  const { formapagamentoid, prazoid, ...textos } = semControle(linha);
  const listas = { formapagamentoid: JSON.parse(formapagamentoid), prazoid: JSON.parse(prazoid) } as ListasDoCliente;
  const achado = JSON.parse(linha.achado || '{}') as Partial<DadosCliente>;
  return { id: linha.id, dadosCliente: { ...textos, ...listas }, achado };
}

function semControle({ id, uuid, achado, deLado, pronto, ...dados }: Linha): Omit<Linha, Controle> {
  return dados;
}

function colunasDe({ formapagamentoid, prazoid, ...textos }: DadosCliente): Partial<Linha> {
  return { ...textos, formapagamentoid: JSON.stringify(formapagamentoid), prazoid: JSON.stringify(prazoid) };
}
