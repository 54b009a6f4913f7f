/*
 * Describes the two client forms as data: a fixed list of sections for a client the account
 * already knows, and one built from the given choices for a new client. The types set out what
 * such a form holds while it is filled in, with pictures kept as strings under the code of their
 * document. When it is sent, arquivosDe picks the document list by the type of client and turns
 * the strings into blobs under the names the DTO uses. Field names are keys of DadosDoCadastro, so
 * one shape serves for showing, keeping and sending.
 */
import { blobDe } from '../../../../public/aparelho/base64';
import type { Campo, Secao } from '../../../../public/formulario/campos/campo';
import type { CadastroClienteDTO, CadastroFileClienteDTO } from '../../../model/cadastro-cliente.dto';

/** What the screen shows besides what is sent. */
export type DadosDoCadastro = CadastroClienteDTO & { tipoCliente?: string; selectRedeCliente?: string };

/** The choices; a list without entries has no field. */
export interface ListasDoCadastro {
  /**
   * One entry is not a choice either: the field appears only from two sellers on, and then it must
   * be filled in.
   */
  vendedores: readonly string[];
  ramosDeAtividades: readonly string[];
  /**
   * Given without OUTRA_REDE, which cadastroNovo puts at the end itself.
   */
  redes: readonly string[];
  estabelecimentos: readonly string[];
}

type CampoDoCadastro = Campo<DadosDoCadastro>;

export const OUTRA_REDE = 'OUTROS';

/**
 * Shared by both forms, as are TIPO and INSTAGRAM, so a change here shows in the update and in the
 * new registration alike.
 */
const DOCUMENTO: CampoDoCadastro = {
  nome: 'cpfCnpj',
  rotulo: 'CPF / CNPJ',
  tipo: 'documento',
  falta: 'Digite o CPF ou o CNPJ.',
};
const TIPO: CampoDoCadastro = { nome: 'tipoCliente', rotulo: 'Tipo de cliente', bloqueado: true };
const INSTAGRAM: CampoDoCadastro = { nome: 'instagram', rotulo: 'Instagram: @' };

/** A client whom the account knows: what identifies him, and who buys for him. */
export const ATUALIZACAO: readonly Secao<DadosDoCadastro>[] = [
  {
    titulo: 'Cliente',
    campos: [
      DOCUMENTO,
      TIPO,
      { nome: 'nomeFantasia', rotulo: 'Nome fantasia' },
      { nome: 'razaoSocial', rotulo: 'Razão Social *', bloqueado: true },
    ],
  },
  {
    titulo: 'Comprador',
    campos: [
      { nome: 'nomeComprador', rotulo: 'Nome do comprador', falta: 'Digite o nome do comprador.' },
      { nome: 'emailComprador', rotulo: 'E-mail do comprador', tipo: 'email' },
      { nome: 'telefoneComprador', rotulo: 'Telefone do comprador', tipo: 'telefone', falta: 'Digite o telefone.' },
      INSTAGRAM,
    ],
  },
];

/**
 * Builds the sections afresh from its arguments and keeps no state, so it has to be called again
 * when the lists or outraRede change. The caller decides on outraRede; nothing here compares the
 * chosen network with OUTRA_REDE.
 */
export function cadastroNovo(listas: ListasDoCadastro, outraRede: boolean): readonly Secao<DadosDoCadastro>[] {
  // With ['A', 'B'] the choices are 'A', 'B' and 'OUTROS'. An empty list stays empty instead of
  // offering 'OUTROS' alone, so that the filter below drops the field.
  const redes = listas.redes.length ? [...listas.redes, OUTRA_REDE] : [];
  // None of these has a falta text, unlike the fields that must be filled in. They pass the filter
  // below only with at least one choice.
  const opcionais: CampoDoCadastro[] = [
    { nome: 'ramoAtividade', rotulo: 'Ramo de atividade', opcoes: listas.ramosDeAtividades },
    { nome: 'tipoEstabelecimento', rotulo: 'Estabelecimento', opcoes: listas.estabelecimentos },
    { nome: 'selectRedeCliente', rotulo: 'Rede', opcoes: redes },
  ];
  return [
    {
      titulo: 'Cliente',
      campos: [
        ...(listas.vendedores.length > 1
          ? [
              {
                nome: 'responsavel',
                rotulo: 'Vendedor responsável',
                opcoes: listas.vendedores,
                falta: 'Escolha.',
              } as const,
            ]
          : []),
        DOCUMENTO,
        TIPO,
        { nome: 'inscricaoEstadual', rotulo: 'Inscrição estadual' },
        { nome: 'nomeFantasia', rotulo: 'Nome fantasia' },
        { nome: 'razaoSocial', rotulo: 'Razão Social', falta: 'Digite a razão social.' },
        ...opcionais.filter(({ opcoes }) => opcoes?.length),
        ...(outraRede
          ? [{ nome: 'descricaoRede', rotulo: 'Descrição da rede', falta: 'Digite a descrição da rede.' } as const]
          : []),
      ],
    },
    {
      titulo: 'Contato',
      campos: [
        { nome: 'telefone', rotulo: 'Telefone', tipo: 'telefone', falta: 'Digite o telefone.' },
        { nome: 'telefone2', rotulo: 'Outro telefone', tipo: 'telefone' },
        { nome: 'email', rotulo: 'E-mail', tipo: 'email', falta: 'Digite o e-mail.' },
        { nome: 'emailAlternativo', rotulo: 'Outro e-mail', tipo: 'email' },
        INSTAGRAM,
      ],
    },
    {
      titulo: 'Endereço',
      campos: [
        { nome: 'cep', rotulo: 'CEP', tipo: 'cep', falta: 'Digite o CEP.', meia: true },
        { nome: 'numero', rotulo: 'Número', falta: 'Digite o número, ou S/N.', meia: true },
        { nome: 'logradouro', rotulo: 'Rua', falta: 'Digite a rua.' },
        { nome: 'bairro', rotulo: 'Bairro', falta: 'Digite o bairro.' },
        { nome: 'cidade', rotulo: 'Cidade', falta: 'Digite a cidade.' },
        { nome: 'uf', rotulo: 'UF', tipo: 'uf', falta: 'Digite a UF.', meia: true },
      ],
    },
  ];
}

export interface Documento {
  /**
   * Also the key under which the pictures lie in Imagens, and so in a kept form: renaming a code
   * would leave pictures already kept under the old one unfound.
   */
  codigo: 'CPC' | 'ANVISA' | 'CRF' | 'AFE' | 'OUTROS';
  rotulo: string;
  arquivo: keyof CadastroFileClienteDTO;
  /** With room for one picture it is expected. */
  limite: number;
}

/**
 * Each string is one picture, which arquivosDe hands to blobDe as a PNG. A code without pictures
 * may be absent altogether.
 */
export type Imagens = Partial<Record<Documento['codigo'], readonly string[]>>;

/** The form as the device keeps it. */
export interface CadastroComecado extends Imagens {
  dados: DadosDoCadastro;
  observacao: string;
  /** The account knows the client. */
  existe: boolean;
  /** What the form is sent under, however often it takes. */
  chave: string;
  achado: Partial<DadosDoCadastro>;
  /** What is sent, once the form is finished; nothing after a change. */
  envio: Partial<CadastroClienteDTO> | null;
}

/** What a person and a company have to show. */
export const DOCUMENTOS: Record<string, readonly Documento[] | undefined> = {
  'Pessoa Física': [
    { codigo: 'CPC', rotulo: 'Carteira Profissional da Categoria', arquivo: 'carteiraProfissional', limite: 1 },
  ],
  'Pessoa Jurídica': [
    { codigo: 'ANVISA', rotulo: 'Vigilância sanitária local (Anvisa)', arquivo: 'licencaAnvisa', limite: 1 },
    { codigo: 'CRF', rotulo: 'Certificado de Regularidade Farmacêutica (CRF)', arquivo: 'licencaCRF', limite: 1 },
    { codigo: 'AFE', rotulo: 'Autorização de Funcionamento (AFE)', arquivo: 'licencaAFE', limite: 1 },
    { codigo: 'OUTROS', rotulo: 'Outros documentos', arquivo: 'outros', limite: Infinity },
  ],
};

/** The pictures as they are sent. Of a client whom the account knows there are none. */
export function arquivosDe({ dados, existe, ...imagens }: Partial<CadastroComecado>): CadastroFileClienteDTO {
  // A known client, or a type that DOCUMENTOS does not list, ends in an empty list and so in an
  // empty object.
  const documentos = (!existe && DOCUMENTOS[dados?.tipoCliente ?? '']) || [];
  // Goes by the documents of the current type, not by the pictures at hand. For 'Pessoa Jurídica'
  // with one CRF picture, licencaCRF gets one blob and the other three names get empty arrays; a
  // CPC picture left from before the type changed is not sent.
  return Object.fromEntries(
    documentos.map(({ codigo, arquivo }) => [arquivo, (imagens[codigo] ?? []).map((i) => blobDe(i, 'image/png'))]),
  );
}
