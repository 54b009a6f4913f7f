/*
 * Looks a company up in stages and stops at the first client found on the device. Otherwise the
 * server gives the name and perhaps a postcode, and the postcode gives the address. The result may
 * be partial, so callers must expect missing fields.
 */
import { inject, Service } from '@angular/core';
import { BuscaCep } from '../../../public/formulario/busca-cep';
import { ApiService } from '../../../public/lib/zumel/api.service';
import { LoaderService } from '../../../public/lib/zumel/loader.service';
import type { ClientesVisitaModel } from '../../model/visitas.model';
import { ClientesVisitaRepository } from '../../repositories/repositorios-de-visitas';
import { CormeloService } from '../../service/cormelo.service';

export type EmpresaConhecida = Partial<Pick<ClientesVisitaModel, 'razaoSocial' | 'endereco' | 'cidade' | 'uf'>>;

/** What is known of a company by its CNPJ: from the clients on the device, else from the server and the postcode. */
@Service()
export class ConsultaEmpresa {
  private readonly api = inject(ApiService);
  private readonly buscaCep = inject(BuscaCep);
  private readonly clientesRepository = inject(ClientesVisitaRepository);
  private readonly cormeloService = inject(CormeloService);
  private readonly loaderService = inject(LoaderService);

  /** Only helps to fill the form: without an answer it is typed. */
  async consulta(cnpj: string): Promise<EmpresaConhecida | undefined> {
    // Compares the CNPJ as it was passed in, punctuation included; noServidor strips it for the
    // url.
    const cliente = await this.clientesRepository.findOneBy({ cnpj });
    if (cliente) return cliente;
    // A failure is logged and becomes undefined, so it ends like a null answer. This catch does
    // not cover the device or postcode lookups.
    const cadastro = await this.loaderService
      .durante(() => this.noServidor(cnpj))
      .catch((erro: unknown) => console.warn('Erro ao consultar cadastro!', erro));
    if (!cadastro) return undefined;
    const endereco = cadastro.cep ? await this.getEnderecoViaCep(cadastro.cep, cadastro.numero) : {};
    return { razaoSocial: cadastro.razaoSocial, ...endereco };
  }

  private async getEnderecoViaCep(cep: string, numero = ''): Promise<EmpresaConhecida> {
    const achado = await this.buscaCep.buscaCep(cep);
    if (!achado) return {};
    const { logradouro, bairro, localidade: cidade, uf } = achado;
    // Empty pieces are dropped with their separators: 'Rua A', '10' and 'Centro' give 'Rua A, 10 -
    // Centro', and without a number 'Rua A - Centro'.
    const rua = [logradouro, numero].filter(Boolean).join(', ');
    return { endereco: [rua, bairro].filter(Boolean).join(' - '), cidade, uf };
  }

  private noServidor(cnpj: string): Promise<{ razaoSocial: string; cep?: string; numero?: string } | null> {
    const url = `${this.cormeloService.apiUrl}api/cadastro/cliente/${cnpj.replace(/\W/g, '')}`;
    // Aborts after five seconds, so that a slow server does not hold up the form. The request asks
    // for no loader because consulta already wraps it in one.
    return this.api.get(url, { semLoader: true, sinal: AbortSignal.timeout(5000) });
  }
}
