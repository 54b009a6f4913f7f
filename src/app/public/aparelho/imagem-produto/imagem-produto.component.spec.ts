/*
 * Renders the viewer with different inputs and compares the `src` of the images it shows. The
 * cases cover the sources that `imagens` chooses from: data handed over, photos just taken, a
 * single address and stored pictures. Storage is replaced by a small fixed list.
 */
import { TestBed } from '@angular/core/testing';
import { ImagensGuardadas } from '../imagens-guardadas';
import { ImagensGuardadasNavegador } from '../imagens-guardadas-navegador';
import { ImagemProdutoComponent } from './imagem-produto.component';

/**
 * Folder and name without the ending. The pictures numbered -1 and -2 belong to the first name,
 * while 'prod-8' matches nothing and so leads to the placeholder.
 */
const GUARDADAS = ['imgAgenda/ABC1234_50', 'imgAgenda/ABC1234_50-1', 'imgAgenda/ABC1234_50-2', 'imgAws/prod-7-1'];
/**
 * Only the lookup and the address are replaced; `enderecosDe`, which the component calls, stays
 * the inherited one.
 */
class ImagensDeTeste extends ImagensGuardadasNavegador {
  override existe = async (pasta: string, nome: string) => GUARDADAS.includes(`${pasta}/${nome}`);
  override endereco = async (pasta: string, nome: string) => `http://local.test/${pasta}/${nome}.png`;
}

describe('ImagemProdutoComponent', () => {
  it.each([
    {
      caso: 'one picture in Base64',
      entradas: { imagemCadastro: 'abc', comBase64: true },
      mostradas: ['data:image/jpeg;base64,abc'],
    },
    {
      caso: 'complete data URLs as they are',
      entradas: { imagemCadastro: ['data:image/png;base64,a', 'b'], comBase64: true, isPreenchidoBase64: true },
      mostradas: ['data:image/png;base64,a', 'b'],
    },
    {
      caso: 'photos just taken',
      entradas: { img: ['a', 'b'], comBase64: true },
      mostradas: ['data:image/jpeg;base64,a', 'data:image/jpeg;base64,b'],
    },
    { caso: 'a single address', entradas: { urlBlob: 'http://x.test/1' }, mostradas: ['http://x.test/1'] },
    {
      caso: 'the stored picture of that name and those numbered after it',
      entradas: { nomePasta: 'imgAgenda', nomeArquivo: 'ABC1234_50' },
      mostradas: ['', '-1', '-2'].map((n) => `http://local.test/imgAgenda/ABC1234_50${n}.png`),
    },
    {
      caso: 'a placeholder for a product without pictures',
      entradas: { nomePasta: 'imgAws', nomeArquivo: 'prod-8' },
      mostradas: ['assets/imgs/semImagem.svg'],
    },
  ])('shows $caso', async ({ entradas, mostradas }) => {
    TestBed.configureTestingModule({ providers: [{ provide: ImagensGuardadas, useClass: ImagensDeTeste }] });
    const tela = TestBed.createComponent(ImagemProdutoComponent);
    // Inputs are set by name before the first rendering. `isDetalheProduto` puts each case in the
    // embedded form.
    Object.entries({ ...entradas, isDetalheProduto: true }).forEach(([nome, valor]) =>
      tela.componentRef.setInput(nome, valor),
    );
    // The stored addresses arrive through an async resource, so the images are read only once it
    // has settled.
    await tela.whenStable();
    const imagens = [...(tela.nativeElement as HTMLElement).querySelectorAll('img')];
    // The attribute keeps the text as written; the `src` property would turn the placeholder's
    // relative path into a full address.
    expect(imagens.map((imagem) => imagem.getAttribute('src'))).toEqual(mostradas);
  });
});
