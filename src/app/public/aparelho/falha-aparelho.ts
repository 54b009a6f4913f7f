import { FalhaExplicada } from '../lib/zumel/falha-explicada';
import { mensagemDe } from '../util/mensagem-de';

const TEXTOS = {
  gpsNegado: 'O aplicativo não tem permissão para usar o GPS. Permita nas configurações do aparelho.',
  gpsDesligado: 'O GPS está desligado. Habilite o seu GPS e tente de novo.',
  gpsSemSinal: 'Não encontramos a sua posição. Tente de novo a céu aberto.',
  cameraNegada: 'O aplicativo não tem permissão para usar a câmera. Permita nas configurações do aparelho.',
  galeriaNegada: 'O aplicativo não tem permissão para usar as fotos. Permita nas configurações do aparelho.',
  semCamera: 'Não encontramos uma câmera neste aparelho.',
  cameraFalhou: 'A câmera não respondeu. Tente de novo.',
  imagemIlegivel: 'Não conseguimos abrir essa imagem. Escolha uma foto em JPEG ou PNG.',
  microfoneNegado: 'O aplicativo não tem permissão para usar o microfone. Permita nas configurações do aparelho.',
  semVoz: 'A busca por voz não existe neste aparelho. Digite o que procura.',
  semEspaco: 'O arquivo não foi gravado: falta espaço neste aparelho. Libere espaço e tente de novo.',
  vozFalhou: 'Não conseguimos ouvir agora. Verifique a internet ou digite o que procura.',
} as const;

/** Something that the device could not give, and why. */
export class FalhaAparelho extends FalhaExplicada {
  constructor(readonly motivo: keyof typeof TEXTOS) {
    super(TEXTOS[motivo]);
  }
}

/** The cause behind an error of a plugin or of the browser: `causas` names the codes that are told apart. */
export function falhaDe(
  erro: unknown,
  causas: Record<string, FalhaAparelho['motivo']>,
  outra: FalhaAparelho['motivo'],
): FalhaAparelho {
  const { code, name } = erro as { code?: string | number; name?: string };
  return new FalhaAparelho(causas[code ?? ''] ?? causas[name ?? ''] ?? outra);
}

/** For what writes files: their plugin tells of a full device only in its text. */
export function falhaAoGravar(erro: unknown): never {
  throw /ENOSPC|no space left/i.test(mensagemDe(erro)) ? new FalhaAparelho('semEspaco') : erro;
}
