import { inject, Service } from '@angular/core';
import { mascara } from '../../../public/util/mascara.util';
import { IntegracaoDaConta } from '../../contrato/integracao-da-conta';
import { ClienteRepository } from '../../repositories/cliente.repository';
import { tipoDaPessoa } from './tipo-da-pessoa';
import { type CadastroNoServidor, ZeltViewCadastroService } from './zelt-view-cadastro.service';

const TEXTOS = [
  'razaoSocial',
  'nomeFantasia',
  'inscricaoEstadual',
  'email',
  'logradouro',
  'numero',
  'bairro',
  'cidade',
  'uf',
] as const;

/** What is known of a CPF or CNPJ: the clients of this device first, then those of the server and its registry. */
@Service()
export class ConsultaCadastro {
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly cadastroService = inject(ZeltViewCadastroService);

  /** Only helps to fill a form: without an answer the seller types. */
  async consulta(cpfCnpj: string): Promise<CadastroNoServidor | undefined> {
    try {
      const achado =
        (await this.clienteRepository.findCadastro(cpfCnpj, this.integracaoDaConta.atual)) ??
        (tipoDaPessoa(cpfCnpj) ? await this.cadastroService.consultarClientePorCpfCnpj(cpfCnpj) : undefined);
      if (!achado) return undefined;
      const textos = Object.fromEntries(TEXTOS.map((nome) => [nome, achado[nome] ?? '']));
      return {
        ...(textos as Record<(typeof TEXTOS)[number], string>),
        clienteId: achado.clienteId,
        telefone: mascara('telefone', achado.telefone ?? ''),
        cep: mascara('cep', achado.cep ?? ''),
      };
    } catch (erro) {
      console.warn('O cadastro não foi consultado', erro);
      return undefined;
    }
  }
}
