/*
 * Gives out the public entry of an account and takes in files under a cloud token. Both PUT routes
 * end in guarda, which checks the token, then the right to the folder, and stores the file under
 * the sender's login.
 */
import { Recusa } from '../../http/resposta.ts';
import type { Chamada, Rotas } from '../servidor/rotas.ts';
import { bearer, donoDoToken } from '../servidor/sessao.ts';

export const NUVEM: Rotas = {
  // Readable without a login, so it holds nothing but these four.
  'GET nuvem/appConfig/{identificadorConta}.json': ({ demo, partes }) => {
    const conta = demo.conta(partes.identificadorConta);
    if (!conta) throw new Recusa(404, 'Conta não encontrada.');
    const { idConta, identificadorConta, nome, flags } = conta;
    // The flag holds a path, which becomes a full URL at this server. An empty or missing one
    // stays as it is.
    const urlProtheus = flags.urlProtheus && demo.endereco + flags.urlProtheus;
    return { idConta, identificadorConta, nome, flags: { ...flags, ...(urlProtheus && { urlProtheus }) } };
  },
  'PUT nuvem/appConfig/{arquivo}': (chamada) => guarda(chamada, true),
  'PUT nuvem/suporte/{pasta}/{arquivo}': (chamada) => guarda(chamada, false),
};

function guarda({ demo, caminho, corpo, ...chamada }: Chamada, soDesenvolvedor: boolean): void {
  // The token alone decides account and login here, as these routes have no session.
  const dono = donoDoToken(demo, bearer(chamada), 'nuvem');
  if (!dono) throw new Recusa(401, 'O acesso à nuvem terminou. Entre de novo.');
  if (soDesenvolvedor && !dono.login.isDeveloperTeam)
    throw new Recusa(403, 'Esta pasta é da equipe de desenvolvimento.');
  // Bytes are kept as they came, while a parsed JSON body is turned back into text.
  const bytes = corpo instanceof Uint8Array;
  const conteudo = bytes ? corpo : new TextEncoder().encode(JSON.stringify(corpo));
  // Nobody writes over what another login has sent.
  dono.banco.guardaArquivo(`${dono.login.login}/${caminho}`, {
    tipo: bytes ? 'application/octet-stream' : 'application/json',
    conteudo,
  });
}
