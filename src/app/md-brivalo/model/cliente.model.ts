import type { LinhaDe } from './generic/generic.repository';

export type ClienteModel = LinhaDe<'CLIENTE'>;
export type ClienteEnderecoModel = LinhaDe<'cliente_endereco'>;
export type ClienteContatoModel = LinhaDe<'cliente_contato'>;
export type ClienteDocumentoModel = LinhaDe<'cliente_documento'>;
export type ClienteEmpresaModel = LinhaDe<'cliente_empresa'>;
export type ClienteFinanceiroModel = LinhaDe<'cliente_financeiro'>;
export type ClienteTipoVendaModel = LinhaDe<'CLIENTE_TIPO_VENDA'>;
export type ClienteVendedorModel = LinhaDe<'CLIENTE_VENDEDOR'>;
export type ClienteClassificacaoFiscalModel = LinhaDe<'cliente_classificacao_fiscal'>;
export type GrupoClienteFinanceiroModel = LinhaDe<'grupo_cliente_financeiro'>;
export type DocumentoObrigatorioModel = LinhaDe<'documento_obrigatorio'>;
export type CadastroClienteTempModel = LinhaDe<'CADASTRO_CLIENTE_TEMP'>;
export type TituloModel = LinhaDe<'TITULO'>;

export type VendedorModel = LinhaDe<'VENDEDOR'>;
export type VendedorComissaoDto = LinhaDe<'VENDEDOR_COMISSAO'>;
export type EmpresaModel = LinhaDe<'empresa'>;
export type ParametrosModel = LinhaDe<'parametros'>;
export type NcRecomendacaoModel = LinhaDe<'NC_RECOMENDACAO'>;
export type NoticiaModel = LinhaDe<'NOTICIA'> & { imagens?: string[] };
