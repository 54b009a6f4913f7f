/*
 * Drives the contact form through its rendered inputs, against a test database and a fake server.
 * One test covers the refusal of an incomplete first contact; the other follows a complete form to
 * the request body and to the contact rows on the device, then corrects a number through
 * EnvioDeContatos directly.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../../testes/abre-banco-de-teste';
import { ServidorFalso } from '../../../../../testes/servidor-falso';
import { espera } from '../../../../../testes/espera';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import type { AutalizaContatoClienteDTO } from '../../../model/cadastro-cliente.dto';
import type { ClienteModel } from '../../../model/cliente.model';
import { ClienteContatoRepository } from '../../../repositories/repositorios-simples';
import { AtualizaContatoClientePage } from './atualiza-contato-cliente.page';
import { EnvioDeContatos } from './envio-de-contatos';

const CLIENTE = { id: 7, razaoSocial: 'FARMÁCIA LTDA', fantasia: 'Farmácia', cpfCnpj: '11.222.333/0001-81' };
/**
 * The keys are the labels on the screen. The asterisk belongs to required fields, which is why the
 * e-mail of the second contact is looked up without one.
 */
const PRIMEIRO = {
  'Nome do responsável *': 'Ana',
  'Setor *': 'Compras',
  'Telefone fixo *': '(41) 3333-4444',
  'Celular *': '(41) 99999-8888',
  'E-mail primário *': 'ana@x.example',
};

async function abre() {
  const avisos: string[] = [];
  const servidor = new ServidorFalso({ 'POST http://fabricante.test/api/cadastro/contato': {} });
  // Records the text of an alert and drops its first argument, the picture.
  const alertaComOk = async (_: string, texto: string) => void avisos.push(texto);
  TestBed.configureTestingModule({
    providers: [
      servidor.provedores,
      { provide: MessageService, useValue: { alertaComOk, usaToast: async () => null } },
    ],
  });
  await abreBancoDeTeste();
  // The same number that PRIMEIRO types as its landline: sending the form must not store it a
  // second time.
  await insere('cliente_contato', { clienteId: 7, tipoContato: 2, principal: 1, contato: '(41) 3333-4444' });
  const tela = TestBed.createComponent(AtualizaContatoClientePage);
  tela.componentRef.setInput('cliente', CLIENTE as ClienteModel);
  await tela.whenStable();
  const elemento = tela.nativeElement as HTMLElement;
  // The inputs may appear later than the first stable render, so the helpers are handed out after
  // one exists.
  await espera(() => expect(elemento.querySelector('ion-input')).not.toBeNull());
  return {
    avisos,
    servidor,
    async abreContato(n: number) {
      const detail = { value: `contato${n}` };
      // Imitates the event of the segment, whose detail names the block to show.
      elemento.querySelector('ion-segment')?.dispatchEvent(new CustomEvent('ionChange', { detail }));
      await tela.whenStable();
    },
    digita(campos: Record<string, string>) {
      for (const [rotulo, value] of Object.entries(campos)) {
        const campo = [...elemento.querySelectorAll('ion-input')].find((c) => c.label === rotulo);
        // The value is set before the event, so that a listener finds it on the input. A label not
        // on the current block finds no input and makes Object.assign throw.
        Object.assign(campo!, { value }).dispatchEvent(new CustomEvent('ionInput'));
      }
    },
    envia: () => elemento.querySelector('ion-footer ion-button')?.dispatchEvent(new Event('click')),
  };
}

it('names the first field that the first contact lacks, and sends nothing', async () => {
  const { avisos, servidor, digita, envia } = await abre();
  // Two required fields are empty, but one message is expected: setor comes before celular in the
  // list of fields.
  digita({ ...PRIMEIRO, 'Setor *': '', 'Celular *': '' });
  envia();
  await espera(() => expect(avisos).toEqual(['Preencha o setor.']));
  expect(servidor.pedidos).toEqual([]);
});

it('sends what was typed in every block and keeps the new contacts on the device', async () => {
  const { servidor, abreContato, digita, envia } = await abre();
  digita(PRIMEIRO);
  await abreContato(2);
  digita({ 'E-mail secundário': 'dois@x.example' });
  // Going to the second block and back must lose nothing typed in either.
  await abreContato(1);
  envia();
  const contatos = TestBed.inject(ClienteContatoRepository);
  // Sending runs on after the click, so the rows are polled. Five values were typed, four rows
  // remain: the landline was there before.
  await espera(async () =>
    expect((await contatos.findAll()).map(({ tipoContato, contato }) => [tipoContato, contato])).toEqual([
      [2, '(41) 3333-4444'],
      [2, '(41) 99999-8888'],
      [6, 'ana@x.example'],
      [6, 'dois@x.example'],
    ]),
  );
  // A number corrected later takes the place of the wrong one, and of nothing else.
  const envio = TestBed.inject(EnvioDeContatos);
  // Written in small letters and with a trailing space, the name must still be recognised as
  // Ana's, so that her mobile number is replaced rather than added.
  await envio.anota({ cod_cliente: 7, nome1: 'ana ', celulara1: '(41) 99999-0000' } as AutalizaContatoClienteDTO);
  expect((await contatos.findAll()).map(({ contato }) => contato)).toEqual([
    '(41) 3333-4444',
    'ana@x.example',
    'dois@x.example',
    '(41) 99999-0000',
  ]);
  const { id, razaoSocial, fantasia, cpfCnpj } = CLIENTE;
  // The body carries the client's identification beside the typed fields. Blocks two and three may
  // stay incomplete: here emailb2 goes without a name.
  expect(servidor.pedidos[0].body).toEqual({
    ...{ cod_cliente: id, razao: razaoSocial, fantasia, cnpj: cpfCnpj },
    ...{ nome1: 'Ana', setor1: 'Compras', fixo1: '(41) 3333-4444', celulara1: '(41) 99999-8888' },
    ...{ emaila1: 'ana@x.example', emailb2: 'dois@x.example' },
  });
});
