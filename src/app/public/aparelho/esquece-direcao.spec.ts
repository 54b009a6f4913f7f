/*
 * Checks with the real router and `NavController` that a navigation to the current address leaves
 * no direction behind for the next one.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { esqueceDirecao } from './esquece-direcao';

@Component({ template: '' })
class ListaPage {}

it('opens the next screen over the list after a step back to that same list', async () => {
  const rotas = provideRouter([{ path: 'lista', component: ListaPage }]);
  TestBed.configureTestingModule({ providers: [provideIonicAngular(), rotas] });
  // Has to subscribe before the navigations, and needs the context for `inject`.
  TestBed.runInInjectionContext(esqueceDirecao);
  const nav = TestBed.inject(NavController);
  await nav.navigateForward('/lista');
  // Uses up the first step's direction, so that only the step back can leave one.
  nav.consumeTransition();
  await nav.navigateBack('/lista');
  expect(nav.consumeTransition().direction).toBe('forward');
});
