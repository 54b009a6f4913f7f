import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { espera } from '../../../../testes/espera';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import { CampanhasPage } from './campanhas.page';

const IMAGENS = ['data:image/png;base64,AAAA', 'data:image/jpeg;base64,BBBB'];

function abre(): HTMLElement {
  const tela = TestBed.createComponent(CampanhasPage);
  tela.componentInstance.ionViewWillEnter();
  return tela.nativeElement as HTMLElement;
}

describe('CampanhasPage', () => {
  beforeEach(async () => {
    localStorage.clear();
    TestBed.configureTestingModule({ providers: [new CelularDeTeste().provedores] });
    await abreBancoDeTeste();
  });

  it('shows the pictures as they are stored, with nothing to close', async () => {
    await insere('CONFIGURACAO_IMAGEM_EMPRESA', ...IMAGENS.map((base64) => ({ base64 })));
    const pagina = abre();
    const fotos = () => [...pagina.querySelectorAll('figure img')].map((foto) => foto.getAttribute('src'));
    await espera(() => expect(fotos()).toEqual(IMAGENS));
    expect(pagina.textContent).not.toContain('Fechar');
  });

  it.each([
    { novidades: false, semTabela: false, texto: 'Nenhuma campanha disponível!' },
    { novidades: true, semTabela: false, texto: 'Nenhuma novidade no momento.' },
    { novidades: false, semTabela: true, texto: 'Nenhuma campanha disponível!' },
  ])('says "$texto", without the table: $semTabela', async ({ novidades, semTabela, texto }) => {
    TestBed.inject(ValidaFlagsUtil).define({ utilizaNovidadesNoLugarDeCampanhas: novidades });
    if (semTabela) {
      await TestBed.inject(SQLiteBrivaloProvider).executaComoVieram(['DROP TABLE CONFIGURACAO_IMAGEM_EMPRESA']);
    }
    const pagina = abre();
    await espera(() => expect(pagina.textContent).toContain(texto));
  });
});
