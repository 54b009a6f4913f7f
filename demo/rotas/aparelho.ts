/*
 * Takes in what a device reports (push token, app version, positions, audits) and passes tasks
 * from the developer team to a login. The reports are kept as documents in the database of the
 * caller's account. A task goes into the database of the account that it names, where it waits
 * until its login fetches it.
 */
import { readFileSync } from 'node:fs';
import { exige, exigeLista } from '../servidor/exige.ts';
import { Recusa } from '../../http/resposta.ts';
import type { ChamadaDaConta, RotasDaConta } from '../servidor/sessao.ts';

/**
 * The path is relative to this module, not to the working directory. The file is read once on
 * loading, so a new version shows after a restart.
 */
const PACOTE = new URL('../../package.json', import.meta.url);
const { version: versaoAtual } = JSON.parse(readFileSync(PACOTE, 'utf8')) as { version: string };

interface Posicao {
  vendedorId: number;
  dataHora: string;
}

interface Tarefa {
  loginId: number;
  identificadorConta: string;
}

const DA_VERSAO = ['aparelhoId', 'versaoAplicativo', 'vendedorId', 'plataforma'];

/** What the device tells about itself, and what support has it do. */
export const APARELHO: RotasDaConta = {
  'PUT api/usuarioConta/deviceToken': ({ banco, query }) => {
    banco.guarda('aparelho', query, { chave: exige<typeof query>(query, 'deviceToken', 'emPlataforma').deviceToken });
  },
  'PUT api/versao/salvar': ({ banco, query }) => {
    banco.guarda('versao', query, { chave: exige<typeof query>(query, ...DA_VERSAO).aparelhoId });
    return { versaoAtual };
  },
  'POST api/posicao/autosync/new/': ({ banco, corpo }) => {
    // Seller and time make the key, so a position that is sent again comes under the same key.
    for (const posicao of exigeLista<Posicao>(corpo))
      banco.guarda('posicao', posicao, { chave: `${posicao.vendedorId} ${posicao.dataHora}` });
  },
  'POST api/clienteInfo/auditoriaSync': ({ banco, login: { login }, corpo }) => {
    const { id, ...auditoria } = exige<{ id?: number; status: number }>(corpo, 'status');
    // The id alone is not enough: with an unknown id, or one of another login, nothing is found
    // and a new audit is stored.
    const aberta = banco.documentos<{ login: string }>('auditoria').find((a) => a.id === id && a.login === login);
    return { id: banco.guarda('auditoria', { ...auditoria, login }, { id: aberta?.id }) };
  },
  'POST api/suporte/tarefa': criaTarefa,
  'GET api/suporte/tarefa/{id}': entregaTarefa,
};

function criaTarefa({ demo, conta, login, corpo }: ChamadaDaConta) {
  if (!login.isDeveloperTeam) throw new Recusa(403, 'Só a equipe de desenvolvimento envia tarefas.');
  const tarefa = exige<Tarefa>(corpo, 'loginId', 'identificadorConta');
  // Spread last below, so that the body cannot name another author.
  const autor = { autorId: login.loginId, autorIdentificadorConta: conta.identificadorConta };
  return { id: demo.banco(demo.conta(tarefa.identificadorConta)).guarda('tarefa', { ...tarefa, ...autor }) };
}

/** Once, and only to the login that it is meant for. */
function entregaTarefa({ banco, login, partes }: ChamadaDaConta) {
  // A task of another login gives the same 404 as one that does not exist.
  const tarefa = banco
    .documentos<Tarefa>('tarefa')
    .find((t) => t.id === Number(partes.id) && t.loginId === login.loginId);
  if (!tarefa) throw new Recusa(404, 'Tarefa não encontrada.');
  // Deleted before it is handed out, so a second fetch gets the 404.
  banco.executa('DELETE FROM documento WHERE id = ?', tarefa.id);
  return tarefa;
}
