type Textos<N extends string> = Partial<Record<N, string>>;

/** The registration of a client, as the server takes it. */
export type CadastroClienteDTO = { cpfCnpj: string; cep: string } & Textos<
  | 'razaoSocial'
  | 'nomeFantasia'
  | 'inscricaoEstadual'
  | 'telefone'
  | 'telefone2'
  | 'email'
  | 'emailAlternativo'
  | 'instagram'
  | 'descricaoRede'
  | 'ramoAtividade'
  | 'tipoEstabelecimento'
  | 'comentarios'
  | 'responsavel'
  | 'logradouro'
  | 'numero'
  | 'bairro'
  | 'cidade'
  | 'uf'
  | 'nomeComprador'
  | 'emailComprador'
  | 'telefoneComprador'
>;

/** Its documents as pictures; only `outros` holds more than one. */
export type CadastroFileClienteDTO = Partial<
  Record<'carteiraProfissional' | 'licencaAnvisa' | 'licencaCRF' | 'licencaAFE' | 'outros', readonly Blob[]>
>;

type Contato = 1 | 2 | 3;

/** Three contacts of a client, whose fields end in 1, 2 and 3. */
export type AutalizaContatoClienteDTO =
  Textos<`${'nome' | 'setor' | 'fixo' | 'celulara' | 'celularb' | 'emaila' | 'emailb'}${Contato}`> &
    Partial<Record<`ezapcel${'a' | 'b'}${Contato}`, boolean>> & {
      cod_cliente?: number;
      razao?: string;
      fantasia?: string;
      cnpj?: string;
    };
