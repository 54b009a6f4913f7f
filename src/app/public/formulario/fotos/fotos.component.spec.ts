/*
 * Runs the path of a file chosen in the browser from the tap on the button to its outcome, either
 * a new picture or a warning. The file dialog and the message service are replaced, while the
 * checks on type and size are the component's own.
 */
import { TestBed } from '@angular/core/testing';
import { html } from '../../lib/zumel/html';
import { JanelaService } from '../../lib/zumel/janela.service';
import { MessageService } from '../../lib/zumel/message.service';
import { FotosComponent } from './fotos.component';
import { espera } from '../../../../testes/espera';

// The limit itself still passes and one byte more does not. The PDF is tiny, so only its type can
// be the reason for its refusal.
it.each([
  { caso: 'a JPEG of the largest size', tipo: 'image/jpeg', tamanho: 2_000_000 },
  { caso: 'a PNG that is one byte too large', tipo: 'image/png', tamanho: 2_000_001, aviso: 'Tamanho máximo: 2 MB' },
  { caso: 'a PDF', tipo: 'application/pdf', tamanho: 10, aviso: 'Ele deve ser em PNG ou JPG!' },
])('chosen in the browser: $caso', async ({ tipo, tamanho, aviso }) => {
  const avisos: string[] = [];
  // The component hands over a text made by the html tag, so it goes through the tag once more to
  // be compared as a plain string.
  const alertaComOkGif = async (_: string, texto: string) => void avisos.push(html`${texto}`.texto);
  TestBed.configureTestingModule({
    providers: [
      { provide: JanelaService, useValue: {} },
      { provide: MessageService, useValue: { alertaComOkGif } },
    ],
  });
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
    // An own property hides the built-in `files`, which does not accept an ordinary array.
    Object.defineProperty(this, 'files', { value: [new File([new Uint8Array(tamanho)], 'crf', { type: tipo })] });
    this.dispatchEvent(new Event('change'));
  });
  const tela = TestBed.createComponent(FotosComponent);
  tela.componentRef.setInput('origem', 'arquivo');
  await tela.whenStable();
  (tela.nativeElement as HTMLElement).querySelector('ion-button')?.dispatchEvent(new Event('click'));
  // The tap returns nothing to wait for. Either outcome brings the sum to one, so a wrong one
  // fails at the checks below rather than by running out of time.
  await espera(() => expect(avisos.length + tela.componentInstance.fotos().length).toBe(1));
  if (aviso) expect(avisos[0]).toContain(aviso);
  else expect(avisos).toEqual([]);
});
