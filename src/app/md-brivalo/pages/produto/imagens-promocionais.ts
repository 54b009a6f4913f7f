/*
 * Collects the promotion pictures as a list of strings and opens them in one window. They come
 * from one source or the other, never from both: the campaign table if the flag is on and the
 * table exists, else the pictures of the conditions. An empty list ends in a toast.
 */
import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { ImagemProdutoComponent } from '../../../public/aparelho/imagem-produto/imagem-produto.component';
import { ConfiguracaoImagemEmpresaRepository } from '../../repositories/configuracao-imagem-empresa.repository';
import { CondImgRepository } from '../../repositories/repositorios-simples';

/** What a seller can show a client of the promotions. */
@Service()
export class ImagensPromocionais {
  private readonly configuracaoRepository = inject(ConfiguracaoImagemEmpresaRepository);
  private readonly condImgRepository = inject(CondImgRepository);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);

  /** Those of the campaigns, where the account has them. */
  async exibeImagemPromocional(): Promise<void> {
    // With the flag off, the database is not asked about the table. An account with the flag but
    // without the table falls back to the conditions.
    const dasCampanhas = this.validaFlagsUtil.exibeMenuCampanhas && (await this.configuracaoRepository.tableExists());
    const imagemCadastro = dasCampanhas
      ? (await this.configuracaoRepository.findAllConfiguracaoImagemEmpresa()).map(({ base64 }) => base64)
      : (await this.condImgRepository.findAllBySeExiste({})).map(({ imagem }) => imagem);
    // A campaign table that exists without rows ends here too, with no fallback to the conditions.
    if (!imagemCadastro.length) return this.messageService.usaToast('Nenhuma imagem de promoção!');
    await this.janelaService.mostraJanela(ImagemProdutoComponent, {
      imagemCadastro,
      isPreenchidoBase64: dasCampanhas,
      comBase64: true,
    });
  }
}
