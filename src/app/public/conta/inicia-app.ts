import { inject } from '@angular/core';
import { DatabaseUtil } from '../suporte/database.util';
import { DireitosDoLogin } from './direitos-do-login';
import { ExternoUtil } from './externo.util';
import { LoginUtil } from './login.util';
import { LoginsSalvos } from './logins-salvos';
import { OutrasAbas } from './outras-abas';

/** Before the first screen: the servers typed at a former login, then the stored login. What it may do now follows. */
export async function iniciaApp(): Promise<void> {
  const databaseUtil = inject(DatabaseUtil);
  const direitosDoLogin = inject(DireitosDoLogin);
  const externoUtil = inject(ExternoUtil);
  const loginUtil = inject(LoginUtil);
  const loginsSalvos = inject(LoginsSalvos);
  const outrasAbas = inject(OutrasAbas);
  try {
    await externoUtil.carregaServidores();
    await loginsSalvos.carrega();
    void databaseUtil.excluiArquivosAntigos();
    if (await loginUtil.buscaUsuarioLogado()) void direitosDoLogin.atualiza();
  } catch (erro) {
    // The login screen has a way on, an empty page has none.
    console.error('O último login não abriu', erro);
    loginUtil.usuarioLogado.set(null);
  }
  outrasAbas.escuta();
}
