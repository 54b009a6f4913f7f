import { TestBed } from '@angular/core/testing';
import { AlertController } from '@ionic/angular/alert-controller';
import { LoadingController } from '@ionic/angular/loading-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { liberaATela } from './libera-a-tela';

it('gives the screen back to screen readers when two windows close together', async () => {
  liberaATela();
  TestBed.configureTestingModule({ providers: [provideIonicAngular({ animated: false })] });
  const tela = document.body.appendChild(document.createElement('ion-router-outlet'));
  const janelas = [
    await TestBed.inject(LoadingController).create({ message: 'Carregando...' }),
    await TestBed.inject(AlertController).create({ message: 'Sem conexão' }),
  ];
  for (const janela of janelas) await janela.present();
  expect(tela.getAttribute('aria-hidden')).toBe('true');
  await Promise.all(janelas.map((janela) => janela.dismiss()));
  expect(tela.hasAttribute('aria-hidden')).toBe(false);
});
