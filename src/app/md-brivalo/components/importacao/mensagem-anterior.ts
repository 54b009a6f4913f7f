import type { CelulaLida } from '../../../public/arquivos/le-planilha';
import type { ConheceProdutos } from './catalogo';
import { leLinhas, temQuantidade } from './linha-escrita';
import { cheias } from './titulos-da-folha';

/** "Em qua., 23 de dez. de 2026, Marina escreveu:" or "--- Mensagem original ---" */
const RESPONDIDA =
  /^\W*(?:em|on|no dia)\s.{6,}(?:escreveu|wrote)\W*$|^\W{2,}(?:mensagem|message|original|e-?mail)[^\d]*\W{2,}$/iu;
const REMETENTE = /^\W*(?:de|from):\s/i;
const ENVIO = /^\W*(?:enviad[ao]|data|date|sent|para|to|assunto|subject)\b[^:]*:/i;
const CITADA = /^\s*>/;

/**
 * An answer repeats the message before it, such as the order of last month or what was on offer. What stands there is
 * ordered only where the answer itself orders nothing.
 */
export function semMensagemAnterior(
  linhas: readonly CelulaLida[][],
  produtos: ConheceProdutos,
): { linhas: readonly CelulaLida[][]; citadas: number } {
  const escritas = linhas.map((linha) => cheias(linha).join(' '));
  const comeco = escritas.findIndex(
    (linha, i) => RESPONDIDA.test(linha) || (REMETENTE.test(linha) && ENVIO.test(escritas[i + 1] ?? '')),
  );
  const citada = (i: number) => CITADA.test(escritas[i]) || (comeco >= 0 && i >= comeco);
  const pedidos = (quais: (i: number) => boolean) => {
    const itens = leLinhas(
      escritas.filter((_, i) => quais(i)),
      produtos,
    );
    return itens.filter((item) => temQuantidade(item) && (item.codigo || produtos.cabe(item.nome))).length;
  };
  if (!escritas.some((_, i) => citada(i)) || !pedidos((i) => !citada(i))) return { linhas, citadas: 0 };
  return { linhas: linhas.filter((_, i) => !citada(i)), citadas: pedidos(citada) };
}
