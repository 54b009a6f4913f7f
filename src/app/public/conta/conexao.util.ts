import { inject, Service } from '@angular/core';
import { CargaInicialUtil, type DadosGerais } from './carga-inicial.util';
import { ExternoUtil } from './externo.util';
import { ApiService } from '../lib/zumel/api.service';
import type { AuditoriaSyncDTO } from './auditoria-sync.dto';

/** The seller looks on meanwhile. */
const ESPERA_MS = 15_000;

/** Renews the gateway token before a download, and keeps the server's record of how the download went. */
@Service()
export class ConexaoUtil {
  private readonly api = inject(ApiService);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly externoUtil = inject(ExternoUtil);

  /** 0 until the server has opened a record. */
  auditoriaId = 0;
  /** Whether the last renewal reached the server. */
  retornoToken = false;

  async refreshTokenVtx(dadosGerais: DadosGerais): Promise<void> {
    this.retornoToken = false;
    const url = `${this.externoUtil.ipZeltTecnologia}api/tokentovtx/renovar`;
    const opcoes = { semLoader: true, espera: ESPERA_MS };
    const resposta = await this.api.post<{ tokenToVtx?: string } | null>(url, undefined, opcoes);
    // Without a new one the old one goes on.
    dadosGerais.tokenToVtx = resposta?.tokenToVtx ?? dadosGerais.tokenToVtx;
    this.retornoToken = true;
  }

  /** A record that does not reach the server is no reason to end a download. */
  async registraAuditoria(auditoria: AuditoriaSyncDTO): Promise<void> {
    const { vendedorId } = this.cargaInicialUtil.dadosGerais.vendedorEscolhido;
    const corpo = { id: this.auditoriaId, vendedorId, ...auditoria };
    const url = `${this.externoUtil.ipZeltTecnologia}api/clienteInfo/auditoriaSync`;
    try {
      this.auditoriaId = (await this.api.post<{ id: number }>(url, corpo, { semLoader: true })).id;
    } catch (erro) {
      console.warn('A auditoria da sincronização não chegou ao servidor', erro);
    }
  }
}
