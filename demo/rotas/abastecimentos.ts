/*
 * Takes in refuellings and, in a later request, the pictures of their receipts. The first route
 * answers with the id that the second one needs to find the record again.
 */
import { exige } from '../servidor/exige.ts';
import { Recusa } from '../../http/resposta.ts';
import type { RotasDaConta } from '../servidor/sessao.ts';
import { umaVez } from '../servidor/uma-vez.ts';

interface Abastecimento {
  placa: string;
  kmAtual: number;
  /** Who sent it. */
  login: string;
}

interface Comprovantes {
  id: number;
  /** Base64 JPEG texts; they replace earlier ones. */
  imagens: string[];
}

export const ABASTECIMENTOS: RotasDaConta = {
  'POST api/abastecimento/salvar/': umaVez(({ banco, login: { login }, corpo }) => ({
    id: banco.guarda('abastecimento', { ...exige<Abastecimento>(corpo, 'placa', 'kmAtual'), login }),
  })),
  'POST api/abastecimento/sync/comprovante/': ({ banco, login: { login }, corpo }) => {
    const { id, imagens } = exige<Comprovantes>(corpo, 'id', 'imagens');
    // The login must match too, so somebody else's refuelling gets the same 404 as an unknown id.
    const registro = banco.documentos<Abastecimento>('abastecimento').find((a) => a.id === id && a.login === login);
    if (!registro) throw new Recusa(404, 'Abastecimento não encontrado.');
    // Spreads the stored record first, so its other fields survive and the new pictures take the
    // place of the old.
    banco.guarda('abastecimento', { ...registro, imagens }, { id });
  },
};
