/*
 * Names the row types of the client tables and a few others, derived from the database schema, so
 * a changed column shows up as a type error where it is used.
 */
import type { LinhaDe } from './linha';

export type ClienteModel = LinhaDe<'CLIENTE'>;
export type ClienteEnderecoModel = LinhaDe<'cliente_endereco'>;
export type ClienteContatoModel = LinhaDe<'cliente_contato'>;
export type ClienteDocumentoModel = LinhaDe<'cliente_documento'>;
export type ClienteFinanceiroModel = LinhaDe<'cliente_financeiro'>;
export type ClienteTipoVendaModel = LinhaDe<'CLIENTE_TIPO_VENDA'>;
export type GrupoClienteFinanceiroModel = LinhaDe<'grupo_cliente_financeiro'>;
export type TituloModel = LinhaDe<'TITULO'>;

export type VendedorModel = LinhaDe<'VENDEDOR'>;
export type EmpresaModel = LinhaDe<'empresa'>;
/**
 * The pictures are added to the row's type and optional, so a row without them fits too.
 */
export type NoticiaModel = LinhaDe<'NOTICIA'> & { imagens?: string[] };
