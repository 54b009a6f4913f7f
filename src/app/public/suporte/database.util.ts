import { inject, Injector, Service, signal } from '@angular/core';
import { ImagensGuardadas } from '../aparelho/imagens-guardadas';
import { EnviaPosicoes } from '../aparelho/posicao/envia-posicoes';
import { BancosEmArquivo } from '../arquivos/bancos-em-arquivo';
import { CargaInicialUtil } from '../conta/carga-inicial.util';
import { POR_ENVIAR } from '../conta/por-enviar';
import { ApiService } from '../lib/zumel/api.service';
import { FalhaExplicada } from '../lib/zumel/falha-explicada';
import { html } from '../lib/zumel/html';
import { LoaderService } from '../lib/zumel/loader.service';
import { MessageService } from '../lib/zumel/message.service';
import { APP_CONFIG_DEFAULT } from '../perfil';
import { BancosDoVendedor, nomeDoBanco, type TipoDeBanco, TODOS_OS_BANCOS } from '../providers/bancos-do-vendedor';
import { DateUtil } from '../util/date.util';

class TrabalhoSePerderia extends FalhaExplicada {
  constructor(porEnviar: readonly string[]) {
    super(`Restaurar apagaria o que ainda não foi enviado: ${porEnviar.join(', ')}. Envie ou exclua antes.`);
  }
}

/** Copies of the local databases, and what goes to the cloud storage. */
@Service()
export class DatabaseUtil {
  private readonly bancosEmArquivo = inject(BancosEmArquivo);
  private readonly imagensGuardadas = inject(ImagensGuardadas);
  private readonly enviaPosicoes = inject(EnviaPosicoes);
  private readonly api = inject(ApiService);
  private readonly nuvem = inject(APP_CONFIG_DEFAULT).enderecos.nuvem;
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly dateUtil = inject(DateUtil);
  private readonly loaderService = inject(LoaderService);
  private readonly messageService = inject(MessageService);
  private readonly bancos = inject(BancosDoVendedor);
  private readonly carregaPorEnviar = inject(POR_ENVIAR);
  private readonly injector = inject(Injector);

  private readonly livros = {
    brivalo: {
      le: () => this.dateUtil.verificaDataUltimaSyncBrivalo(),
      grava: (vendedorId: number, data?: string) => this.dateUtil.salvaDataUltimaSyncBrivalo(vendedorId, data),
    },
    agenda: {
      le: () => this.dateUtil.verificaDataUltimaSyncAgenda(),
      grava: (vendedorId: number, data?: string) => this.dateUtil.salvaDataUltimaSyncAgenda(vendedorId, data),
    },
  };

  /** The sales data of this seller were fetched by a login that works as others besides, or as fewer. */
  readonly dadosDeOutroLogin = signal(false);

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
        html`Ops! Isso acontece!<br /><br /><b>Erro ao copiar a base de dados!</b><br /><br />Veja se falta espaço neste
          aparelho.`,
      );
    }
    if (avisa) await this.messageService.sucssesLoading('Cópia feita com sucesso!');
  }

  /** A second time undoes the first. What the server does not have yet would go with the present data. */
  async restoreDatabase(tipo: TipoDeBanco): Promise<void> {
    const porEnviar = await this.porEnviar(tipo);
    if (porEnviar.length) throw new TrabalhoSePerderia(porEnviar);
    const banco = this.bancos[tipo];
    await this.bancosEmArquivo.troca(banco.nomeDataBase);
    // The copy may come from an earlier version of the app.
    await banco.initDatabase();
    await this.acertaUltimaSync(tipo);
  }

  async porEnviar(tipo?: TipoDeBanco): Promise<string[]> {
    return this.injector.get(await this.carregaPorEnviar()).lista(tipo);
  }

  /** A full download has ended. The data are those of the day on which it began. */
  async registraUltimaSync(tipo: TipoDeBanco, dia = this.dateUtil.hoje()): Promise<void> {
    await this.bancos[tipo].guardaUltimaSync(dia, this.vendedoresDoLogin());
    await this.acertaUltimaSync(tipo);
  }

  /**
   * The book of the last synchronisations goes by the seller alone, who may work in several accounts, or with an older
   * copy: the day that his open database names stands. Data that came for another login hold other sellers' figures too,
   * or lack some: no day counts for them.
   */
  async acertaUltimaSync(tipo: TipoDeBanco): Promise<void> {
    const banco = this.bancos[tipo];
    const { le, grava } = this.livros[tipo];
    let data = await banco.ultimaSync();
    if (data === '') {
      // Earlier versions wrote the day into the book alone, and that only when all tables had come.
      data = le()?.dataUltimaSync;
      await banco.guardaUltimaSync(data);
    }
    const vendedores = await banco.vendedoresDosDados();
    const deOutroLogin = vendedores !== null && vendedores !== this.vendedoresDoLogin();
    if (tipo === 'brivalo') this.dadosDeOutroLogin.set(deOutroLogin);
    grava(this.cargaInicialUtil.dadosGerais.vendedorEscolhido.vendedorId, deOutroLogin ? undefined : data);
  }

  private vendedoresDoLogin(): string {
    return [...this.cargaInicialUtil.listaVendedoresIds].sort((a, b) => a - b).join();
  }

  async deleteBackupDatabaseAndApp(arquivo: string): Promise<void> {
    if (!this.temCopias) return;
    await this.bancosEmArquivo
      .excluiCopia(arquivo)
      .catch((erro: unknown) => console.warn('Erro ao apagar backup!', erro));
  }

  async excluiArquivosAntigos(): Promise<void> {
    await this.bancosEmArquivo
      .excluiArquivosAntigos()
      .catch((erro: unknown) => console.warn('Ficaram arquivos antigos', erro));
  }

  /** All that this device keeps of a seller: databases, copies, pictures, documents, positions, dates. */
  async excluiVendedor(vendedorId: number, idConta: number): Promise<void> {
    for (const tipo of TODOS_OS_BANCOS) {
      const banco = nomeDoBanco(tipo, vendedorId, idConta);
      await this.deletaBancoDeDados(banco);
      await this.deleteBackupDatabaseAndApp(banco);
    }
    await this.imagensGuardadas
      .apagaPastasDe(`${vendedorId}_${idConta}`)
      .catch((erro: unknown) => console.warn(`Ficaram imagens do vendedor ${vendedorId}`, erro));
    await this.enviaPosicoes.esquece(idConta, vendedorId);
    this.dateUtil.deletaInformacaoLocalStorage({ vendedorEscolhido: { vendedorId } });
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
