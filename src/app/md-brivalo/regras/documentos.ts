import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import { carimboDoDia } from '../../public/util/dia';
import type { LinhaDe } from '../model/linha';
import type { Colunas } from './numero';

type Documento = Colunas<LinhaDe<'cliente_documento'>, 'descricaoTipoDocumento' | 'dataVencimento'>;
type Obrigatorio = Pick<LinhaDe<'documento_obrigatorio'>, 'descricaoTipoDocumento' | 'controlado'>;

/** The permit that each flag watches, as its description is written in lower case. */
const ALVARAS = {
  validaAlvaraFuncionamento: 'alvara de funcionamento',
  validaLicensaSaude: 'saúde',
  validaAlvaraAnvisa: 'anvisa',
  validaCrf: 'crf',
  validaAlvaraSanitario: 'alvara sanitário',
  validaLicencaAeControlados: 'licença ae (controlados)',
} as const;

type FlagsDosAlvaras = Pick<FlagsDaConta, keyof typeof ALVARAS | 'validaTodosOsAlvarasExistentes'>;

/** Descriptions of the expired permits that the account watches. `hoje`: dd/mm/yyyy. */
export function alvarasVencidos(documentos: readonly Documento[], hoje: string, flags: FlagsDosAlvaras): string[] {
  const vigiados = Object.entries(ALVARAS).flatMap(([flag, texto]) =>
    flags[flag as keyof typeof ALVARAS] ? texto : [],
  );
  return documentos
    .filter((documento) => vencido(documento, hoje))
    .map(({ descricaoTipoDocumento }) => descricaoTipoDocumento ?? '')
    .filter(
      (tipo) => flags.validaTodosOsAlvarasExistentes || vigiados.some((texto) => tipo.toLowerCase().includes(texto)),
    );
}

/** The kinds that the client lacks, in one text. */
export function documentosFaltantes(documentos: readonly Documento[], obrigatorios: readonly Obrigatorio[]): string {
  const tipos = documentos.map(({ descricaoTipoDocumento }) => descricaoTipoDocumento);
  const faltam = obrigatorios.filter(({ descricaoTipoDocumento }) => !tipos.includes(descricaoTipoDocumento));
  return faltam.map(({ descricaoTipoDocumento }) => descricaoTipoDocumento).join(', ');
}

/** Whether the client may get a copy of an order: he has every document that it asks for, and none has expired. */
export function temDocumentosDoPedido(
  documentos: readonly Documento[],
  obrigatorios: readonly Obrigatorio[],
  temProdutoControlado: boolean,
  hoje: string,
): boolean {
  const validos = documentos.filter((documento) => !vencido(documento, hoje));
  const exigidos = obrigatorios.filter(({ controlado }) => controlado !== 1 || temProdutoControlado);
  return documentosFaltantes(validos, exigidos) === '';
}

/** An empty date never expires; a missing one already has. */
function vencido({ dataVencimento }: Documento, hoje: string): boolean {
  return dataVencimento !== '' && carimboDoDia(dataVencimento) < carimboDoDia(hoje);
}
