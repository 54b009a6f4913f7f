import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { JanelaService } from './janela.service';

@Component({ template: '' })
class VazioComponent {}

it('a window that was still opening as the seller left is not over the next screen', async () => {
  TestBed.configureTestingModule({
    providers: [provideIonicAngular({ animated: false }), provideRouter([{ path: '**', component: VazioComponent }])],
  });
  const [janelas, router] = [TestBed.inject(JanelaService), TestBed.inject(Router)];
  await router.navigateByUrl('/totais');
  const aberta = janelas.abreJanela(VazioComponent);
  void router.navigateByUrl('/pedidos');
  expect(await aberta).toBeUndefined();
  expect(document.querySelector('ion-modal')).toBeNull();
  await janelas.mostraJanela(VazioComponent);
  expect(document.querySelector('ion-modal')).not.toBeNull();
});
