/*
 * Checks that the hidden developer access opens at the sixth tap and not before, and that only a
 * confirmed, correct password has any effect. The message service is replaced by one that records
 * each question and gives the answer set by the case, while the databases and dates are real.
 */
import { TestBed } from '@angular/core/testing';
import { abreAgenda } from '../../../testes/abre-agenda';
import { abreBancoDeTeste } from '../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../conta/carga-inicial.util';
import { ExternoUtil } from '../conta/externo.util';
import { MessageService, type Pergunta, type Resposta } from '../lib/zumel/message.service';
import { DateUtil } from '../util/date.util';
import { ForDevsUtil } from './for-devs.util';

let resposta: Resposta;
let perguntas: Pergunta[];

beforeEach(async () => {
  // A day left by an earlier case would make the check for an unlifted sync fail.
  localStorage.clear();
  perguntas = [];
  const pergunta = async (p: Pergunta) => {
    perguntas.push(p);
    // Read at the time of the question, so a case must set its answer before the sixth tap.
    return resposta;
  };
  TestBed.configureTestingModule({
    providers: [{ provide: MessageService, useValue: { pergunta, errorLoading: async () => undefined } }],
  });
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    vendedorEscolhido: { vendedorId: 57 },
    usuarioVendedores: [{ vendedorId: 57 }],
  } as DadosGerais;
  // Both databases must be open, since a confirmed access looks up the last day in each.
  await abreBancoDeTeste();
  await abreAgenda();
});

async function toca(vezes: number): Promise<void> {
  for (let i = 0; i < vezes; i++) await TestBed.inject(ForDevsUtil).validaDev('desenvolvedor');
}

it.each([
  { digitado: { botao: 'Ok', valores: { valor: 'teste' } }, entra: true },
  { digitado: { botao: 'Ok', valores: { valor: 'errada' } }, entra: false },
  { digitado: { botao: 'Voltar', valores: { valor: 'teste' } }, entra: false },
])('lifts the daily sync only for the developer team: $digitado', async ({ digitado, entra }) => {
  resposta = digitado;
  await toca(5);
  expect(perguntas).toHaveLength(0);
  await toca(1);
  expect(perguntas).toHaveLength(1);
  expect(TestBed.inject(ExternoUtil).isDeveloperTeam()).toBe(entra);
  // The book has an entry only if validaDev got as far as registering today; refused access must
  // leave it null.
  expect(TestBed.inject(DateUtil).verificaDataUltimaSyncBrivalo() !== null).toBe(entra);
});
