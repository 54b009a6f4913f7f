/*
 * Describes as plain data which inputs the client registration shows at each of its three steps.
 * One function builds the whole record from two lists handed in by the caller, and a small helper
 * decides whether a field becomes a choice or stays free text. Each `nome` has to be a key of
 * `DadosDaTela`, so a renamed column shows up here as a type error.
 */
import type { Secao } from '../../../../public/formulario/campos/campo';
import type { DadosCliente } from './rascunho-do-cadastro';

/**
 * The record below is keyed by these names, so a new step does not compile until it has an entry,
 * even an empty one as `pagamento` has.
 */
export type Segmento = 'cliente' | 'endereco' | 'pagamento';

/** What the screen shows besides what is sent. */
export type DadosDaTela = DadosCliente & { tipoCliente?: string };

export interface ListasDoCadastro {
  /**
   * Choices of the field `tipo`, not of the locked `tipoCliente`.
   */
  tiposClientes: readonly string[];
  /**
   * Choices of `diavisita`.
   */
  diasDeVisita: readonly string[];
}

/** The parts of each step; the payment forms and terms are lists of their own. */
export function secoesDoCadastro(listas: ListasDoCadastro): Record<Segmento, readonly Secao<DadosDaTela>[]> {
  // The result is a snapshot: lists that are loaded later need a new call before their choices
  // appear. A field with `falta` carries the message that asks for its value; the billing address
  // has none, while the main address has one on all but `complemento`.
  return {
    cliente: [
      {
        titulo: 'Empresa',
        campos: [
          { nome: 'cpfcnpj', rotulo: 'CPF / CNPJ', tipo: 'documento', falta: 'Digite o CPF ou o CNPJ.' },
          { nome: 'tipoCliente', rotulo: 'Tipo de pessoa', bloqueado: true },
          { nome: 'inscricao', rotulo: 'Inscrição estadual' },
          { nome: 'razao', rotulo: 'Razão social', falta: 'Digite a razão social.' },
          { nome: 'fantasia', rotulo: 'Nome fantasia' },
          { nome: 'telpri', rotulo: 'Telefone principal', tipo: 'telefone', falta: 'Digite o telefone.' },
          { nome: 'whats', rotulo: 'WhatsApp', tipo: 'telefone' },
        ],
      },
      {
        titulo: 'Pessoas',
        campos: [
          { nome: 'proprietario', rotulo: 'Proprietário' },
          { nome: 'dtnascprop', rotulo: 'Nascimento do proprietário', tipo: 'data' },
          { nome: 'emailfin', rotulo: 'E-mail do financeiro', tipo: 'email' },
          { nome: 'codigoredeid', rotulo: 'Código da rede' },
          { nome: 'tipo', rotulo: 'Tipo de cliente', ...opcional(listas.tiposClientes) },
          { nome: 'nomecont1', rotulo: 'Primeiro contato' },
          { nome: 'dtnasccont1', rotulo: 'Nascimento do contato', tipo: 'data' },
        ],
      },
    ],
    endereco: [
      {
        titulo: 'Endereço',
        campos: [
          { nome: 'cep', rotulo: 'CEP', tipo: 'cep', falta: 'Digite o CEP.' },
          { nome: 'endereco', rotulo: 'Rua e número', falta: 'Digite a rua e o número.' },
          { nome: 'bairro', rotulo: 'Bairro', falta: 'Digite o bairro.' },
          { nome: 'cidade', rotulo: 'Cidade', falta: 'Digite a cidade.' },
          { nome: 'uf', rotulo: 'UF', tipo: 'uf', falta: 'Digite a UF.', meia: true },
          { nome: 'complemento', rotulo: 'Complemento' },
        ],
      },
      {
        titulo: 'Visita',
        campos: [
          { nome: 'diavisita', rotulo: 'Dia da visita', ...opcional(listas.diasDeVisita) },
          { nome: 'frequencia', rotulo: 'Frequência' },
        ],
      },
      {
        titulo: 'Endereço de cobrança',
        campos: [
          { nome: 'cepcob', rotulo: 'CEP', tipo: 'cep' },
          { nome: 'enderecocob', rotulo: 'Rua e número' },
          { nome: 'bairrocob', rotulo: 'Bairro' },
          { nome: 'cidadecob', rotulo: 'Cidade' },
          { nome: 'ufcob', rotulo: 'UF', tipo: 'uf', meia: true },
        ],
      },
    ],
    pagamento: [],
  };
}

/** Without a list the seller types. */
function opcional(opcoes: readonly string[]) {
  // Spread into a field, `['A', 'B']` adds `opcoes: ['A', 'B']`, while an empty list adds no key
  // at all, so the field does not end up as a choice with nothing to choose.
  return opcoes.length ? { opcoes } : {};
}
