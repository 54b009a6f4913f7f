import { inject, Service } from '@angular/core';
import { BancosEmArquivo } from '../arquivos/bancos-em-arquivo';
import { CargaInicialUtil } from '../conta/carga-inicial.util';
import { ApiService } from '../lib/zumel/api.service';
import { html } from '../lib/zumel/html';
import { LoaderService } from '../lib/zumel/loader.service';
import { MessageService } from '../lib/zumel/message.service';
import { APP_CONFIG_DEFAULT } from '../perfil';
import { BancosDoVendedor, type TipoDeBanco } from '../providers/bancos-do-vendedor';
import { DateUtil } from '../util/date.util';

/** Copies of the local databases, and what goes to the cloud storage. */
@Service()
export class DatabaseUtil {
  private readonly bancosEmArquivo = inject(BancosEmArquivo);
  private readonly api = inject(ApiService);
  private readonly nuvem = inject(APP_CONFIG_DEFAULT).enderecos.nuvem;
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly dateUtil = inject(DateUtil);
  private readonly loaderService = inject(LoaderService);
  private readonly messageService = inject(MessageService);
  private readonly bancos = inject(BancosDoVendedor);

  /** Whether a backup can be made and restored here. */
  readonly temCopias = this.bancosEmArquivo.temCopias;

  /** Replaces the earlier copy. Never fails: the seller is told. In a browser there is nothing to do. */
  async fazerBackupDatabase(banco: string, { avisa = true } = {}): Promise<void> {
    if (!this.temCopias) return;
    try {
      await this.loaderService.durante(() => this.bancosEmArquivo.copia(banco));
    } catch (erro) {
      console.error(banco, erro);
      return this.messageService.alertaComOk(
        'atencao',
        html`Ops! Isso acontece!<br /><br /><b>Erro ao copiar a base de dados!</b>`,
      );
    }
    if (avisa) await this.messageService.sucssesLoading('Cópia feita com sucesso!');
  }

  /** A second time undoes the first. */
  async restoreDatabase(tipo: TipoDeBanco): Promise<void> {
    const banco = this.bancos[tipo];
    await this.bancosEmArquivo.troca(banco.nomeDataBase);
    // The copy may come from an earlier version of the app.
    await banco.initDatabase();
  }

  async deleteBackupDatabaseAndApp(arquivo: string): Promise<void> {
    if (!this.temCopias) return;
    await this.bancosEmArquivo
      .excluiCopia(arquivo)
      .catch((erro: unknown) => console.warn('Erro ao apagar backup!', erro));
  }

  async deletaBancoDeDados(banco: string): Promise<void> {
    await this.bancosEmArquivo.exclui(banco).catch((erro: unknown) => console.warn(`${banco} não foi apagado`, erro));
  }

  async enviaDatabase(tipo: TipoDeBanco, comErro = false): Promise<void> {
    const { contaId, vendedorEscolhido } = this.cargaInicialUtil.dadosGerais;
    const momento = this.dateUtil.getDataHoraFormatadaUSA().replace(/\D/g, '');
    const nome = `${contaId}_${vendedorEscolhido.vendedorId}_${momento}_${tipo}.db`;
    await this.loaderService.durante(async () => {
      const conteudo = await this.bancosEmArquivo.le(this.bancos[tipo].nomeDataBase);
      await this.envia(`suporte/${comErro ? 'erro' : 'copia'}/${nome}`, conteudo);
    });
  }

  /** Never fails: the list is only of use to the developers. */
  async sendFileToFirebaseConfig(pasta: string, nome: string, lista: readonly unknown[]): Promise<void> {
    const conteudo = new Blob([JSON.stringify(lista)], { type: 'application/json' });
    await this.envia(`${pasta}/${nome}.json`, conteudo).catch((erro: unknown) =>
      console.warn('Erro ao fazer upload!', erro),
    );
  }

  private async envia(caminho: string, conteudo: Blob): Promise<void> {
    const headers = { Authorization: `Bearer ${this.cargaInicialUtil.dadosGerais.tokenNuvem}` };
    await this.api.put(this.nuvem + caminho, conteudo, { headers, params: { isHeader: 'no' } });
  }
}
