/*
 * Lists the seller's news and lets him mark one as read, delete it or open its pictures. The list
 * lives in NoticialUtil, where HomePage has it loaded; both changes go back there through
 * atualizarStatusNoticia, so this component holds no state.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { mailOpenOutline, mailUnreadOutline } from 'ionicons/icons';
import type { NoticiaModel } from '../../../model/cliente.model';
import { ImagemProdutoComponent } from '../../../../public/aparelho/imagem-produto/imagem-produto.component';
import { NoticialUtil } from '../../../util/noticial.util';
import { html } from '../../../../public/lib/zumel/html';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { toque } from '../../../../public/lib/zumel/toque';

// The template can name these icons only once they are registered.
addIcons({ mailOpenOutline, mailUnreadOutline });

/** What the distributor has to tell his sellers. Empty without news. */
@Component({
  selector: 'app-noticias',
  templateUrl: './noticias.component.html',
  styleUrl: './noticias.component.css',
  imports: [IonButton, IonIcon],
})
export class NoticiasComponent {
  private readonly noticialUtil = inject(NoticialUtil);
  private readonly messageService = inject(MessageService);
  private readonly janelaService = inject(JanelaService);

  protected readonly noticias = this.noticialUtil.listaNoticiaVendedor;

  /**
   * The two flags are read and deleted: this sets the first and leaves the item undeleted.
   */
  protected readonly touchLida = toque('marcar a notícia como lida!', (noticia: NoticiaModel) =>
    this.noticialUtil.atualizarStatusNoticia(noticia.id, true, false),
  );

  protected readonly touchExcluir = toque('excluir a notícia!', async (noticia: NoticiaModel) => {
    const texto = html`Deseja excluir a notícia <b>${noticia.titulo}</b>?`;
    // Anything but a confirmation ends here, with the news untouched.
    if (!(await this.messageService.alertaComRetorno('deleteItem', texto, 'Excluir'))) return;
    // Both flags are written each time, so the present read state is passed along; a fixed value
    // would change it together with the deletion. Boolean turns a missing isLida into false.
    await this.noticialUtil.atualizarStatusNoticia(noticia.id, Boolean(noticia.isLida), true);
  });

  /**
   * The pictures are handed over as Base64 text, which comBase64 tells the window.
   */
  protected readonly touchAbrirImagensNoticia = toque('abrir as imagens!', (imagens: string[]) =>
    this.janelaService.mostraJanela(ImagemProdutoComponent, { imagemCadastro: imagens, comBase64: true }),
  );
}
