/*
 * Gives the developer team its hidden tools: working as another seller, switching on developer
 * mode, and setting the number of logins of an account. The first two are reached by repeated taps
 * and report whether they were confirmed; only then is today registered as the day of the last
 * synchronisation. All of them ask through the same message service, and leaving a dialog with
 * "Voltar" changes nothing, except in the tool for several logins, where it restores a copy.
 */
import { inject, Service } from '@angular/core';
import type { AlertInput } from '@ionic/angular';
import { CargaInicialUtil } from '../conta/carga-inicial.util';
import { ExternoUtil } from '../conta/externo.util';
import { LoginUtil } from '../conta/login.util';
import { html } from '../lib/zumel/html';
import { MessageService } from '../lib/zumel/message.service';
import { APP_CONFIG_DEFAULT } from '../perfil';
import { BancosDoVendedor } from '../providers/bancos-do-vendedor';
import { DatabaseUtil } from './database.util';

const TOQUES = 6;
const VOLTAR_OU_OK = ['Voltar', { text: 'Ok', cssClass: 'okButton' }];

/** The tools of the developer team, behind controls that a seller does not look for. */
@Service()
export class ForDevsUtil {
  private readonly messageService = inject(MessageService);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly externoUtil = inject(ExternoUtil);
  private readonly loginUtil = inject(LoginUtil);
  private readonly databaseUtil = inject(DatabaseUtil);
  private readonly bancos = inject(BancosDoVendedor);
  private readonly senha = inject(APP_CONFIG_DEFAULT).senhaDesenvolvedor;
  private toques = 0;

  /** Opens a tool at the sixth tap. Only a confirmed one lifts the daily sync for today. */
  async validaDev(tipoDeAcesso: 'alteraVendedor' | 'desenvolvedor'): Promise<void> {
    // The first five taps end here. Both kinds of access share the count, and it returns to zero
    // before the dialog opens, so a wrong password costs six new taps.
    if (++this.toques < TOQUES) return;
    this.toques = 0;
    const altera = tipoDeAcesso === 'alteraVendedor';
    if (!(await (altera ? this.alteraVendedorIdPeloUsuario() : this.ligaModoDesenvolvedor()))) return;
    for (const tipo of ['brivalo', 'agenda'] as const) {
      // A database with no recorded day is left alone, as registering today would make it pass for
      // synchronised. Without a day given, registraUltimaSync takes today and also stores the
      // sellers of the present login.
      if ((await this.bancos[tipo].ultimaSync()) !== undefined) await this.databaseUtil.registraUltimaSync(tipo);
    }
  }

  /** Works as any seller that the server allows; an empty field goes back to the login's own. */
  async alteraVendedorIdPeloUsuario(): Promise<boolean> {
    const campo = { type: 'number', placeholder: 'Digite o Vendedor ID' } as const;
    const digitado = await this.pede('newUser', 'Digite o Id do novo vendedor!', campo);
    const usuario = this.loginUtil.usuarioLogado();
    // Compared with undefined because an empty string is a valid answer here. The user is read
    // after the dialog, as the session may have ended while it was open.
    if (digitado === undefined || !usuario) return false;
    // "12.7" becomes 12, and an empty field undefined, which the next line passes on as null.
    const vendedorId = digitado ? Math.trunc(Number(digitado)) : undefined;
    // Fetched before anything is changed: if this fails, the former seller stays in place.
    const dadosGerais = await this.cargaInicialUtil.busca(vendedorId ?? null);
    this.cargaInicialUtil.vendedorAlterado = vendedorId;
    await this.loginUtil.escolheVendedor({ ...usuario, dadosGerais }, dadosGerais.vendedorEscolhido);
    if (vendedorId !== undefined) {
      localStorage.setItem('vendedorId', String(vendedorId));
      await this.messageService.sucssesLoading('Vendedor alterado!');
    }
    return true;
  }

  /** For accounts with several logins. "Voltar" takes the sales database back to its copy. */
  async alteraMultiLogin(): Promise<void> {
    const texto = html`<b>Com quantos logins a conta trabalha?</b><br /><br />"Voltar" restaura a cópia do banco de
      vendas.`;
    const { botao, valores } = await this.messageService.pergunta({
      imagem: 'restore',
      texto,
      campos: [{ name: 'valor', type: 'number', min: 1, value: this.externoUtil.qutLogin }],
      botoes: VOLTAR_OU_OK,
    });
    // Rejects when sales work is still unsent, and the database is then left as it is. Without
    // support for copies, "Voltar" merely closes the dialog.
    if (botao === 'Voltar' && this.databaseUtil.temCopias) await this.databaseUtil.restoreDatabase('brivalo');
    // An empty field counts as 0 and text that is no number as NaN; neither is greater than 0, so
    // the settings stay.
    if (botao !== 'Ok' || !(Number(valores['valor']) > 0)) return;
    this.externoUtil.isMultiLogin = true;
    this.externoUtil.qutLogin = Math.trunc(Number(valores['valor']));
  }

  private async ligaModoDesenvolvedor(): Promise<boolean> {
    const digitada = await this.pede('atencao', 'Digite a senha do desenvolvedor!', { type: 'password' });
    // Leaving the dialog is no wrong password, so no error is shown.
    if (digitada === undefined) return false;
    if (digitada !== this.senha) {
      await this.messageService.errorLoading('Senha incorreta!');
      return false;
    }
    this.externoUtil.isDeveloperTeam.set(true);
    return true;
  }

  /** What was typed, or nothing after "Voltar". */
  private async pede(imagem: string, titulo: string, campo: AlertInput): Promise<string | undefined> {
    const { botao, valores } = await this.messageService.pergunta({
      imagem,
      texto: html`<b>${titulo}</b>`,
      campos: [{ name: 'valor', ...campo }],
      botoes: VOLTAR_OU_OK,
    });
    // Spaces alone give an empty string, not undefined, so callers can tell an empty field from a
    // dialog that was left.
    return botao === 'Ok' ? valores['valor'].trim() : undefined;
  }
}
