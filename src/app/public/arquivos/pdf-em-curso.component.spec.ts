/*
 * Runs the PDF window with a fake `Worker` and a fake closing function. `abre` renders the
 * component, which starts the work at once; the tests then call the handlers that `geraPdf` has
 * set on the fake, and watch the screen and what the window closes with.
 */
import { TestBed } from '@angular/core/testing';
import { Janela } from '../lib/zumel/janela.service';
import { PdfEmCursoComponent } from './pdf-em-curso.component';

/** The thread that draws; a test speaks for it. */
class LinhaDeTrabalho {
  /**
   * The latest one made, since the code under test creates it and hands it to nobody.
   */
  static atual: LinhaDeTrabalho;
  parada = false;
  onmessage = (_mensagem: { data: number | Blob }): void => undefined;
  onerror = (_erro: { message: string }): void => undefined;

  constructor() {
    LinhaDeTrabalho.atual = this;
  }
  postMessage = () => undefined;
  terminate = () => (this.parada = true);
}

async function abre() {
  vi.stubGlobal('Worker', LinhaDeTrabalho);
  let fecha: Janela<Promise<File>>['fecha'];
  // The executor runs at once, so `fecha` is set before it is used below. Resolving with the
  // promise of the PDF takes over its failure too.
  const fechada = new Promise<File | undefined>((pronto) => (fecha = async (pdf) => pronto(pdf)));
  TestBed.configureTestingModule({ providers: [{ provide: Janela, useValue: new Janela(fecha!) }] });
  const tela = TestBed.createComponent(PdfEmCursoComponent);
  tela.componentRef.setInput('documento', { titulo: 'Preços', colunas: [], blocos: [] });
  // Runs `ngOnInit`, which creates the worker; before this `atual` is not set.
  tela.detectChanges();
  return { tela, elemento: tela.nativeElement as HTMLElement, fechada };
}

afterEach(() => vi.unstubAllGlobals());

it('shows how far a long list is, and closes with its PDF', async () => {
  const { tela, elemento, fechada } = await abre();
  LinhaDeTrabalho.atual.onmessage({ data: 0.4 });
  await tela.whenStable();
  expect(elemento.textContent).toContain('40%');
  LinhaDeTrabalho.atual.onmessage({ data: new Blob(['%PDF']) });
  expect((await fechada)?.name).toBe('Preços.pdf');
});

it('ends the work when the seller stops it', async () => {
  const { elemento, fechada } = await abre();
  elemento.querySelector<HTMLElement>('ion-button')!.click();
  expect(await fechada).toBeUndefined();
  // Already true here, as the worker is terminated before the promise of the PDF settles.
  expect(LinhaDeTrabalho.atual.parada).toBe(true);
});

it('leaves a failure to who asked for the list', async () => {
  const { fechada } = await abre();
  LinhaDeTrabalho.atual.onerror({ message: 'sem memória' });
  await expect(fechada).rejects.toThrow('sem memória');
});
