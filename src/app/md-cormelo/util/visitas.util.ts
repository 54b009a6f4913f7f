import { inject, Service } from '@angular/core';
import { ImagemProdutoComponent } from '../../public/aparelho/imagem-produto/imagem-produto.component';
import { OutrosApps } from '../../public/aparelho/outros-apps';
import { Rede } from '../../public/aparelho/rede';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { JanelaService } from '../../public/lib/zumel/janela.service';
import { AgendamentoVisitasRepository } from '../repositories/agendamento-visitas.repository';
import { CormeloService } from '../service/cormelo.service';

/** What several screens of the visits do alike. */
@Service()
export class VisitasUtil {
  private readonly agendamentoRepository = inject(AgendamentoVisitasRepository);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly cormeloService = inject(CormeloService);
  private readonly outrosApps = inject(OutrosApps);
  private readonly rede = inject(Rede);
  private readonly janelaService = inject(JanelaService);

  /** Plans and analyses the visits of the technicians. */
  get veTodos(): boolean {
    return ['SUPERVISOR', 'COMERCIAL'].includes(this.cargaInicialUtil.dadosGerais.usuarioVisitaAcesso);
  }

  /** A technician makes his own visits. Whoever plans them only looks, also while working as one of the technicians. */
  faz({ usuarioId }: { usuarioId: number }): boolean {
    return !this.veTodos && usuarioId === this.usuarioId;
  }

  get usuarioId(): number {
    return this.cargaInicialUtil.dadosGerais.vendedorEscolhido.usuarioId;
  }

  /** Whose visits a query covers, as in "4,7,12". */
  async getIdsUsers(): Promise<string> {
    if (!this.veTodos || !this.rede.conectada()) return String(this.usuarioId);
    return (await this.cormeloService.getUsers()).map(({ id }) => id).join();
  }

  /** The technicians by name, whatever their accents. Without the server those whose visits are on the device. */
  async getTecnicos() {
    const { compare } = new Intl.Collator('pt-BR', { sensitivity: 'base' });
    const tecnicos = await this.cormeloService.getUsers('TECNICO').catch((erro: unknown) => {
      console.warn('Os técnicos não vieram do servidor', erro);
      return this.agendamentoRepository.findAllUsuarios();
    });
    return tecnicos.sort((a, b) => compare(a.nome, b.nome));
  }

  startNavegation({ endereco, cidade, uf }: { endereco: string; cidade: string; uf: string }): Promise<void> {
    return this.outrosApps.navegaPara(`${endereco}, ${cidade}-${uf}`);
  }

  async openImgProduto({ codigoBarra }: { codigoBarra: string }): Promise<void> {
    const urlBlob = this.cormeloService.getUrlProduto(codigoBarra);
    await this.janelaService.mostraJanela(ImagemProdutoComponent, { urlBlob });
  }
}
