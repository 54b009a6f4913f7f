import { inject, Service } from '@angular/core';
import { BancosDoVendedor } from '../providers/bancos-do-vendedor';
import { DatabaseUtil } from '../suporte/database.util';
import { LoginsSalvos, mesmoLogin, type UsuarioLogado } from './logins-salvos';
import { TrabalhoDeixado } from './trabalho-deixado';

/** Takes a saved login off this device, with all that its sellers have here. */
@Service()
export class ExcluiLogin {
  private readonly bancosDoVendedor = inject(BancosDoVendedor);
  private readonly databaseUtil = inject(DatabaseUtil);
  private readonly loginsSalvos = inject(LoginsSalvos);
  private readonly trabalhoDeixado = inject(TrabalhoDeixado);

  /** What was not sent and would go with it, a line for each seller. */
  async perdas(usuario: UsuarioLogado): Promise<string[]> {
    const perdas: string[] = [];
    for (const vendedorId of await this.vendedoresSoDe(usuario)) {
      await this.bancosDoVendedor.abre(vendedorId, usuario.appConfig.idConta);
      const porEnviar = await this.databaseUtil.porEnviar().catch(() => ['dados que não abriram']);
      if (porEnviar.length) perdas.push(`Vendedor ${vendedorId}: ${porEnviar.join(', ')}`);
    }
    return perdas;
  }

  /** In a browser the data stay on the computer: what was not sent of them, a line for each seller. */
  async ficam(usuario: UsuarioLogado): Promise<string[] | undefined> {
    if (this.bancosDoVendedor.noAparelho) return undefined;
    const deixados = await this.trabalhoDeixado.doLogin(usuario);
    return deixados.map(({ vendedorId, porEnviar }) => `Vendedor ${vendedorId}: ${porEnviar.join(', ')}`);
  }

  async exclui(usuario: UsuarioLogado): Promise<void> {
    const vendedores = await this.vendedoresSoDe(usuario);
    await this.loginsSalvos.exclui(usuario);
    const { idConta } = usuario.appConfig;
    for (const vendedorId of vendedores) {
      await this.databaseUtil.excluiVendedor(vendedorId, idConta);
      await this.trabalhoDeixado.esquece({ idConta, vendedorId });
    }
  }

  /** With data on this device, and no other saved login that works as them. Those that the login has lost are among them. */
  private async vendedoresSoDe(usuario: UsuarioLogado): Promise<number[]> {
    const { idConta } = usuario.appConfig;
    const outros = this.loginsSalvos.lista().filter((u) => u.appConfig.idConta === idConta && !mesmoLogin(u, usuario));
    const deOutros = outros.flatMap(({ dadosGerais: { usuarioVendedores, vendedorEscolhido } }) =>
      [...usuarioVendedores, vendedorEscolhido].map((v) => v.vendedorId),
    );
    const aqui = await this.bancosDoVendedor.vendedoresNoAparelho(idConta);
    return aqui.filter((vendedorId) => !deOutros.includes(vendedorId));
  }
}
