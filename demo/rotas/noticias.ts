/*
 * Stores which login has read or deleted which news, and gives the SQL that puts these marks into
 * the NOTICIA columns.
 */
import { exigeLista } from '../servidor/exige.ts';
import type { ChamadaDaConta, RotasDaConta } from '../servidor/sessao.ts';

export const NOTICIAS: RotasDaConta = {
  'POST api/noticia/lida': marca('noticiaLida'),
  'POST api/noticia/excluida': marca('noticiaExcluida'),
};

/** Columns of NOTICIA that differ from login to login. */
export const MARCAS_DO_LOGIN: Record<string, string> = {
  isLida: marcada('noticiaLida', 't.isLida'),
  isExcluida: marcada('noticiaExcluida', 't.isExcluida'),
};

function marca(tipo: string) {
  return ({ banco, login, corpo }: ChamadaDaConta) => {
    // The key is login, space, id, just as marcada builds it in SQL. Change both together.
    for (const id of exigeLista<number>(corpo)) banco.guarda(tipo, {}, { chave: `${login.login} ${id}` });
  };
}

/**
 * Either source is enough for a 1, and a null default counts as 0.
 */
function marcada(tipo: string, padrao: string): string {
  return `max(coalesce(${padrao}, 0),
    EXISTS (SELECT 1 FROM documento WHERE tipo = '${tipo}' AND chave = (?1 ->> 'login') || ' ' || t.id))`;
}
