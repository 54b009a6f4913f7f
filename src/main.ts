import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from './app/public/app.component';
import { CONFIGURACAO } from './app/public/app.config';

bootstrapApplication(AppComponent, CONFIGURACAO).catch((erro) => console.error(erro));
