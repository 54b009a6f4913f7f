import { inject, Service } from '@angular/core';
import { ApiService } from '../lib/zumel/api.service';
import { ExternoUtil } from './externo.util';

/** A seller code that the login may work as. */
export interface VendedorDoLogin {
  vendedorId: number;
  vendedorNome: string;
  /** The seller's own user: his `loginId`. */
  usuarioId: number;
}

/** What the server tells about a login. */
export interface DadosGerais {
  contaId: number;
  identificadorConta: string;
  /** The ERP of the account; chooses its order wizard. */
  emTipoIntegracao: string;
  perfilContaModuloChave: string;
  enderecoIpCliente: string | null;
  tokenToVtx: string | null;
  usuarioNome: string;
  isUsuarioSupervisor: boolean;
  isUsuarioTelevendas: boolean;
  isCadastraAgenda: boolean;
  isDesabilitaGps: boolean;
  usuarioVisitaAcesso: string;
  usuarioVendedores: VendedorDoLogin[];
  vendedorEscolhido: VendedorDoLogin;
  loginId: number;
  isDeveloperTeam: boolean;
  diasTrabalho: { diasTrabalhados: number; diasUteis: number }[];
  tokenNuvem: string;
  headersProtheus: Record<string, string>;
}

/** The login data of the running app. */
@Service()
export class CargaInicialUtil {
  private readonly api = inject(ApiService);
  private readonly externoUtil = inject(ExternoUtil);

  /** Set before any screen but the login shows. */
  dadosGerais!: DadosGerais;
  /** A seller that the developer works as instead of the chosen one. */
  vendedorAlterado?: number;

  get listaVendedoresIds(): number[] {
    return this.dadosGerais.usuarioVendedores.map((v) => v.vendedorId);
  }

  /** Names the seller's folders, as in "57_12". */
  get chaveDoVendedor(): string {
    return `${this.dadosGerais.vendedorEscolhido.vendedorId}_${this.dadosGerais.contaId}`;
  }

  /** The account's gateway; ends with "/". Unknown before the login. */
  get enderecoVtx(): string | undefined {
    return this.externoUtil.endpointVtx || (this.dadosGerais?.enderecoIpCliente ?? undefined);
  }

  /** Reads the login data again. Without a seller the server chooses the first one of the login. */
  async dadosEmpresa(
    vendedorId: number | null = this.vendedorAlterado ?? this.dadosGerais.vendedorEscolhido.vendedorId,
  ): Promise<DadosGerais> {
    return (this.dadosGerais = await this.busca(vendedorId));
  }

  busca(vendedorId: number | null): Promise<DadosGerais> {
    const url = `${this.externoUtil.ipZeltTecnologia}api/usuarioConta/dadosGerais`;
    return this.api.get<DadosGerais>(url, { params: { vendedorId }, exige: 'contaId', semLoader: true });
  }
}
