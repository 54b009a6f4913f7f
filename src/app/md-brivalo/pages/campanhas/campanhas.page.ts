import { Component, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { ImagemProdutoComponent } from '../../../public/aparelho/imagem-produto/imagem-produto.component';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { CargaComponent } from '../../../public/lista/carga.component';
import { Lista } from '../../../public/lista/lista';
import { ConfiguracaoImagemEmpresaRepository } from '../../repositories/configuracao-imagem-empresa.repository';

/** The pictures of the distributor's campaigns, which some accounts call news. */
@Component({
  selector: 'app-campanhas',
  template: `
    <app-cabecalho [titulo]="novidades ? 'Novidades' : 'Campanhas'" />
    @if (campanhaImg.linhas().length) {
      <imagem-produto [comBase64]="true" [isPreenchidoBase64]="true" [imagemCadastro]="campanhaImg.linhas()" />
    } @else {
      <ion-content>
        <app-carga [lista]="campanhaImg" [altura]="120" />
        @if (campanhaImg.estado() === 'pronta') {
          <div class="vazio">
            <img src="assets/imgs/semRegistro.svg" alt="" />
            <p>{{ novidades ? 'Nenhuma novidade no momento.' : 'Nenhuma campanha disponível!' }}</p>
          </div>
        }
      </ion-content>
    }
  `,
  styles: 'imagem-produto { display: contents; }',
  imports: [CabecalhoComponent, CargaComponent, ImagemProdutoComponent, IonContent],
})
export class CampanhasPage implements ViewWillEnter {
  private readonly configuracaoRepository = inject(ConfiguracaoImagemEmpresaRepository);

  protected readonly novidades = inject(ValidaFlagsUtil).utilizaNovidadesNoLugarDeCampanhas;
  protected readonly campanhaImg = new Lista(() => this.busca());

  ionViewWillEnter(): void {
    void this.campanhaImg.carrega();
  }

  private async busca(): Promise<string[]> {
    if (!(await this.configuracaoRepository.tableExists())) return [];
    return (await this.configuracaoRepository.findAllConfiguracaoImagemEmpresa()).map(({ base64 }) => base64);
  }
}
