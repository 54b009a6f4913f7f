/*
 * Looks up companies by their number, takes in registrations and replaces contacts. A lookup is
 * answered from the client table or, for an unknown company, with data made from the number itself
 * and an address from enderecoDoCep. Registrations go through umaVez, so a repeated key does not
 * store a second one. The contact form runs in a transaction, because it deletes rows, inserts
 * others and notes their ids for the next form, and these must agree.
 */
import type { Anexo } from '../../http/corpo.ts';
import { exige } from '../servidor/exige.ts';
import { atende, type ChamadaDaConta, type RotasDaConta } from '../servidor/sessao.ts';
import { umaVez } from '../servidor/uma-vez.ts';
import { enderecoDoCep } from './cep.ts';

/** The form has three contacts, whose fields end in 1, 2 and 3. */
interface ContatosRecebidos {
  cod_cliente: number;
  [campo: string]: unknown;
}

/** Digits of a company's number. */
const CNPJ = 14;
const TELEFONE = { tipoContato: 2, descricaoTipoContato: 'Telefone' };
const EMAIL = { tipoContato: 6, descricaoTipoContato: 'E-mail' };
/**
 * The number of the contact is added to the name: fixo and 2 give the field fixo2.
 */
const CAMPOS_DO_CONTATO = [
  ['fixo', TELEFONE],
  ['celulara', TELEFONE],
  ['celularb', TELEFONE],
  ['emaila', EMAIL],
  ['emailb', EMAIL],
] as const;

export const CLIENTES: RotasDaConta = {
  'GET api/cadastro/cliente/{digitos}': consultaCadastro,
  'POST api/cadastro/cliente': umaVez(recebeCadastro),
  'POST api/cadastro/clienteProtheus': umaVez(({ banco, corpo }) => ({
    id: banco.guarda('cadastro', exige<{ dadosCliente: object }>(corpo, 'dadosCliente').dadosCliente),
  })),
  'POST api/cadastro/contato': (chamada) => chamada.banco.transacao(() => trocaContatos(chamada)),
};

/**
 * The stored number is stripped of dots, slashes and hyphens, so the one in the path must come
 * without them. A client that has no address is still found, with null in those columns.
 */
function consultaCadastro({ banco, partes: { digitos }, vendedores }: ChamadaDaConta) {
  const cliente = banco.linha<{ clienteId: number }>(
    `SELECT c.id AS clienteId, c.razaoSocial, c.fantasia AS nomeFantasia, c.inscricaoEstadual,
            c.emailContatoUm AS email, c.telefoneContatoUm AS telefone,
            e.cep, e.logradouro, e.numero, e.bairro, e.cidade, e.uf
       FROM CLIENTE c LEFT JOIN cliente_endereco e ON e.clienteId = c.id
      WHERE replace(replace(replace(c.cpfCnpj, '.', ''), '/', ''), '-', '') = ?`,
    digitos,
  );
  if (!cliente) return empresaNova(digitos);
  if (atende(banco, vendedores, cliente.clienteId)) return cliente;
  // Of a colleague's client only what anybody can look up.
  const soNosso = { clienteId: null, inscricaoEstadual: '', email: '', telefone: '' };
  // The blanks are spread last to cover the real values. A person's number gives null, the same
  // answer as for an unknown one.
  return digitos.length === CNPJ ? { ...cliente, ...soNosso } : null;
}

/** The public register knows every company, but no persons. */
function empresaNova(cnpj: string) {
  if (cnpj.length !== CNPJ) return null;
  // Eight digits that begin with 01 are sure to find a place, on which the assertion below relies.
  // 11222333000181 gives 01112223; letters become zeros, so 12ABC34501DE35 gives 01120003.
  const cep = `01${cnpj.slice(0, 6).replace(/\D/g, '0')}`;
  const { localidade: cidade, ...endereco } = enderecoDoCep(cep)!;
  return {
    ...{
      clienteId: null,
      razaoSocial: `DROGARIA ${cnpj.slice(2, 5)} LTDA`,
      nomeFantasia: `Drogaria ${cnpj.slice(2, 5)}`,
    },
    ...{ inscricaoEstadual: '', email: '', telefone: '', numero: cnpj.slice(5, 8), cep, cidade },
    ...endereco,
  };
}

/** Phones write a name with a capital or without, and leave a blank behind it. */
const mesmoNome = (nome: string) => nome.trim().toLowerCase();

/** What the form sent before for the same persons goes; the client's other contacts stay. */
function trocaContatos({ banco, corpo }: ChamadaDaConta): void {
  const recebidos = exige<ContatosRecebidos>(corpo, 'cod_cliente');
  const clienteId = recebidos.cod_cliente;
  // Each filled field becomes a row of its own: nome1 with fixo1 and emaila1 gives two rows for
  // one person. Empty fields are skipped.
  const contatos = [1, 2, 3].flatMap((n) =>
    CAMPOS_DO_CONTATO.filter(([campo]) => recebidos[campo + n]).map(([campo, tipo]) => ({
      ...tipo,
      clienteId,
      principal: 0,
      contato: recebidos[campo + n],
      responsavelContato: String(recebidos[`nome${n}`] ?? ''),
    })),
  );
  // A name without any filled field is not in here, so it deletes nothing.
  const pessoas = new Set(contatos.map(({ responsavelContato }) => mesmoNome(responsavelContato)));
  // Ids of rows that this form has inserted before. Contacts from elsewhere are not among them and
  // so cannot be deleted.
  const [antes] = banco.documentos<{ ids: number[] }>('contatos', clienteId);
  const ids = (antes?.ids ?? []).filter((id) => {
    const anterior = banco.linha<{ pessoa: string }>(
      'SELECT responsavelContato AS pessoa FROM cliente_contato WHERE id = ?',
      id,
    );
    // The row itself counts as true and keeps its id in the list; for a row that is gone the
    // missing value drops the id.
    if (!anterior || !pessoas.has(mesmoNome(anterior.pessoa))) return anterior;
    banco.executa('DELETE FROM cliente_contato WHERE id = ?', id);
    return false;
  });
  ids.push(...contatos.map((contato) => banco.insere('cliente_contato', contato)));
  // Kept and new ids together, or the next form could not replace them.
  banco.guarda('contatos', { ids }, { chave: clienteId });
}

function recebeCadastro({ banco, corpo }: ChamadaDaConta) {
  // Each field besides cadastro is taken as a list of licence files.
  const { cadastro, ...licencas } = exige<Record<string, (string | Anexo)[]>>(corpo, 'cadastro');
  const [dados] = cadastro;
  const texto = typeof dados === 'string' ? dados : new TextDecoder().decode(dados.conteudo);
  // Stored before the files, whose paths contain the id, as in cadastro/7/licencaCRF-1.
  const id = banco.guarda('cadastro', JSON.parse(texto) as object);
  for (const [campo, anexos] of Object.entries(licencas) as [string, Anexo[]][])
    anexos.forEach((anexo, i) => banco.guardaArquivo(`cadastro/${id}/${campo}-${i + 1}`, anexo));
  return { id };
}
