/*
 * Builds the field descriptions of one contact, which the page uses both to show the form and to
 * validate it. The contact's number goes into each field name, so the same function serves all
 * three blocks.
 */
import type { Campo } from '../../../../public/formulario/campos/campo';
import type { AutalizaContatoClienteDTO } from '../../../model/cadastro-cliente.dto';

/**
 * The literal types let the compiler check names such as nome1 against the fields of the DTO;
 * plain numbers would not.
 */
export const CONTATOS = [1, 2, 3] as const;

export type NumeroDoContato = (typeof CONTATOS)[number];

/** Only the first contact has to be filled in; numbers and addresses are taken as they are. */
export function camposDoContato(n: NumeroDoContato): readonly Campo<AutalizaContatoClienteDTO>[] {
  // For contact 1 the field gets the message shown when it is empty; for 2 and 3 nothing is spread
  // in and the field stays optional.
  const exige = (falta: string) => (n === 1 ? { falta } : {});
  const telefone = { tipo: 'telefone', livre: true } as const;
  const email = { tipo: 'email', livre: true } as const;
  // The order counts beyond the layout: the page reports the first failure, so an empty setor is
  // named before an empty celular.
  return [
    { nome: `nome${n}`, rotulo: 'Nome do responsável', ...exige('Preencha o nome do responsável.') },
    { nome: `setor${n}`, rotulo: 'Setor', ...exige('Preencha o setor.') },
    { nome: `fixo${n}`, rotulo: 'Telefone fixo', ...telefone, ...exige('Preencha o telefone fixo.') },
    { nome: `celulara${n}`, rotulo: 'Celular', ...telefone, ...exige('Preencha o celular.') },
    { nome: `ezapcela${n}`, rotulo: 'Este celular tem WhatsApp', tipo: 'marca' },
    { nome: `celularb${n}`, rotulo: 'Outro celular', ...telefone },
    { nome: `ezapcelb${n}`, rotulo: 'O outro tem WhatsApp', tipo: 'marca' },
    { nome: `emaila${n}`, rotulo: 'E-mail primário', ...email, ...exige('Preencha o e-mail primário.') },
    { nome: `emailb${n}`, rotulo: 'E-mail secundário', ...email },
  ];
}
