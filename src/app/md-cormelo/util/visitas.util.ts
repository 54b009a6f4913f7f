import { inject, Service } from '@angular/core';
import { ImagemProdutoComponent } from '../../public/aparelho/imagem-produto/imagem-produto.component';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { ExternoUtil } from '../../public/conta/externo.util';
import { JanelaService } from '../../public/lib/zumel/janela.service';
import { CormeloService } from '../service/cormelo.service';

/** What several screens of the visits do alike. */
@Service()
export class VisitasUtil {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly cormeloService = inject(CormeloService);
  private readonly externoUtil = inject(ExternoUtil);
  private readonly janelaService = inject(JanelaService);

  /** Plans and analyses the visits of the technicians. */
  get veTodos(): boolean {
    return ['SUPERVISOR', 'COMERCIAL'].includes(this.cargaInicialUtil.dadosGerais.usuarioVisitaAcesso);
  }

  get usuarioId(): number {
    return this.cargaInicialUtil.dadosGerais.vendedorEscolhido.usuarioId;
  }

  /** Whose visits a query covers, as in "4,7,12". */
  async getIdsUsers(): Promise<string> {
    if (!this.veTodos || !this.externoUtil.statusConnection()) return String(this.usuarioId);
    return (await this.cormeloService.getUsers()).map(({ id }) => id).join();
  }

  /** The technicians by name, whatever their accents. */
  async getTecnicos() {
    const { compare } = new Intl.Collator('pt-BR', { sensitivity: 'base' });
    return (await this.cormeloService.getUsers('TECNICO')).sort((a, b) => compare(a.nome, b.nome));
  }

  startNavegation({ endereco, cidade, uf }: { endereco: string; cidade: string; uf: string }): Promise<void> {
    return this.externoUtil.navegaPara(`${endereco}, ${cidade}-${uf}`);
  }

  async openImgProduto({ codigoBarra }: { codigoBarra: string }): Promise<void> {
    const urlBlob = this.cormeloService.getUrlProduto(codigoBarra);
    await this.janelaService.mostraJanela(ImagemProdutoComponent, { urlBlob });
  }
}
