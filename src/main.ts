/*
 * Loads perfil.json before Angular starts, because the configuration is built from it; if loading
 * fails, the error goes to the console and no app starts.
 */
import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from './app/public/app.component';
import { configuracao } from './app/app.config';
import { acompanhaALetra } from './app/public/lista/escala-da-letra';
import type { Perfil } from './app/public/perfil';

async function inicia(): Promise<void> {
  acompanhaALetra();
  const perfil = (await (await fetch('perfil.json')).json()) as Perfil;
  await bootstrapApplication(AppComponent, configuracao(perfil));
}

inicia().catch((erro: unknown) => console.error(erro));
