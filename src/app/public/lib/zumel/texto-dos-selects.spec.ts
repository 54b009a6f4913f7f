/*
 * Checks in a rendered `ion-select` that a chosen name is shown literally while Ionic's HTML
 * templates are switched on.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { EscolhaComponent } from '../../formulario/escolha/escolha.component';
import { mantemTextoDosSelects } from './texto-dos-selects';
import { espera } from '../../../../testes/espera';

it('shows a chosen name as it is written, that of the code 0 too', async () => {
  // Patches the prototype, so it goes first: an element made earlier could already hold a value
  // that hides the getter.
  await mantemTextoDosSelects();
  TestBed.configureTestingModule({ providers: [provideIonicAngular({ innerHTMLTemplatesEnabled: true })] });
  const escolha = TestBed.createComponent(EscolhaComponent<number>);
  escolha.componentRef.setInput('rotulo', 'Tabela');
  escolha.componentRef.setInput('opcoes', [{ valor: 0, texto: 'A <b>B</b> & C' }]);
  escolha.componentRef.setInput('valor', 0);
  escolha.autoDetectChanges();
  const tela = escolha.nativeElement as HTMLElement;
  await espera(() => expect(tela.querySelector('ion-select')?.shadowRoot?.querySelector('.select-text')).toBeTruthy());
  // Parsed as HTML, the name would read `A B & C`, since textContent leaves tags out.
  expect(tela.querySelector('ion-select')?.shadowRoot?.querySelector('.select-text')?.textContent).toBe(
    'A <b>B</b> & C',
  );
});
