/*
 * Puts the fields component into a small host form and checks that typing in one field does not
 * undo a change the host made in another. The host keeps the data in a signal and merges each
 * emitted change into it, as a real form would.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Campo } from './campo';
import { CamposComponent } from './campos.component';

interface Dados {
  nome: string;
  cidade: string;
}

@Component({
  template: `<app-campos [campos]="campos" [dados]="dados()" (mudou)="muda($event)" />`,
  imports: [CamposComponent],
})
class FormularioComponent {
  readonly campos: readonly Campo<Dados>[] = [{ nome: 'nome', rotulo: 'Nome' }];
  readonly dados = signal<Dados>({ nome: '', cidade: '' });

  muda(mudanca: Partial<Dados>): void {
    this.dados.update((dados) => ({ ...dados, ...mudanca }));
  }
}

it('keeps what a look-up has found since the form was drawn last', () => {
  const tela = TestBed.createComponent(FormularioComponent);
  tela.detectChanges();
  const campo = (tela.nativeElement as HTMLElement).querySelector('ion-input')!;
  // No drawing follows, so the component's own `dados` input still has an empty `cidade`. Sending
  // back the whole object instead of `nome` alone would wipe CURITIBA.
  tela.componentInstance.muda({ cidade: 'CURITIBA' });
  // The value has to be set before the event, because the handler reads it from the element.
  campo.value = 'Ana';
  campo.dispatchEvent(new CustomEvent('ionInput'));
  expect(tela.componentInstance.dados()).toEqual({ nome: 'Ana', cidade: 'CURITIBA' });
});
