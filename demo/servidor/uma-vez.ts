import { hash } from 'node:crypto';
import { Recusa } from '../../http/resposta.ts';
import type { Rota } from './rotas.ts';
import type { ChamadaDaConta } from './sessao.ts';

/** What follows when a key comes again with another content: the first answer, or the request counts anew. */
type OutroConteudo = (primeira: RespostaGuardada, chamada: ChamadaDaConta) => 'repete' | 'refaz' | 'recusa';

interface RespostaGuardada {
  id?: number;
  [campo: string]: unknown;
}

/**
 * A request that counts once, however often it comes: its first success is kept under its key. The route runs without
 * a pause, so that two requests at the same time cannot both be the first.
 */
export function umaVez(
  rota: Rota<ChamadaDaConta>,
  outroConteudo: OutroConteudo = () => 'recusa',
): Rota<ChamadaDaConta> {
  return (chamada) => {
    const { banco, caminho, corpo } = chamada;
    const chave = chaveDe(chamada);
    const conteudo = impressaoDigital(corpo);
    const guardada = banco.linha<{ conteudo: string; resposta: string }>(
      'SELECT conteudo, resposta FROM chave WHERE caminho = ? AND chave = ?',
      caminho,
      chave,
    );
    if (guardada) {
      const primeira = JSON.parse(guardada.resposta) as RespostaGuardada;
      const destino = guardada.conteudo === conteudo ? 'repete' : outroConteudo(primeira, chamada);
      if (destino === 'repete') return primeira;
      if (destino === 'recusa')
        throw new Recusa(409, 'Este registro já chegou ao servidor com outro conteúdo.', { id: primeira.id });
    }
    return banco.transacao(() => {
      const resposta = rota(chamada) ?? {};
      const valores = [caminho, chave, conteudo, JSON.stringify(resposta)];
      banco.executa('INSERT OR REPLACE INTO chave VALUES (?, ?, ?, ?)', ...valores);
      return resposta;
    });
  };
}

/** Under which the request counts once. */
export function chaveDe({ cabecalhos }: Pick<ChamadaDaConta, 'cabecalhos'>): string {
  const chave = String(cabecalhos['idempotency-key'] ?? '');
  if (!chave) throw new Recusa(400, 'Falta a chave do pedido (Idempotency-Key).');
  return chave;
}

/**
 * A repeated send has a new send date, and its visit or the client's name may have come from the server meanwhile; that
 * makes it no other content. Of a card nothing is kept, not even this.
 */
const SEM_MARCA = ['dataEnvioPedido', 'agendaId', 'clienteRazaoSocialStr', 'cartao'];

function impressaoDigital(corpo: unknown): string {
  const texto = JSON.stringify(corpo, (nome, valor: unknown) => {
    if (SEM_MARCA.includes(nome)) return undefined;
    return valor instanceof Uint8Array ? hash('sha256', valor) : valor;
  });
  return hash('sha256', texto);
}
