/*
 * Fills the device's tables of clients, cities, products and technical sheets from the server, and
 * stores the files of the sheets and the product pictures beside them. `preparaOffline` runs all
 * steps one after another, at most one run at a time, and notes the day in localStorage once they
 * have all succeeded. `clientes` and `produtos` read the tables first and turn to the server only
 * when a table is empty. The pictures are chosen from the product table, so they depend on the
 * products being stored before them.
 */
import { inject, Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { Rede } from '../../public/aparelho/rede';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { ApiService, FalhaServidor } from '../../public/lib/zumel/api.service';
import { Relogio } from '../../public/relogio';
import { dataDoBanco } from '../../public/util/dia';
import { emParalelo } from '../../public/util/em-paralelo';
import type { ClientesVisitaModel, ProdutoVisitaModel } from '../model/visitas.model';
import {
  ClientesVisitaRepository,
  FichaTecnicaRepository,
  MunicipiosVisitaRepository,
  ProdutosVisitaRepository,
} from '../repositories/repositorios-de-visitas';
import { CormeloService } from '../service/cormelo.service';
import { FileCormeloService } from '../service/file-cormelo.service';
import { StorageCormeloService } from '../service/storage-cormelo.service';

/** Photos of sent visits stay so long; after that they come from the server. */
const DIAS_COM_FOTOS = 7;

/** What the module needs without a connection: products, clients, cities and technical sheets, with their files. */
@Service()
export class CormeloOfflineUtil {
  private readonly api = inject(ApiService);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly cormeloService = inject(CormeloService);
  private readonly rede = inject(Rede);
  private readonly fileService = inject(FileCormeloService);
  private readonly relogio = inject(Relogio);
  private readonly storage = inject(StorageCormeloService);
  private readonly clientesRepository = inject(ClientesVisitaRepository);
  private readonly fichasRepository = inject(FichaTecnicaRepository);
  private readonly municipiosRepository = inject(MunicipiosVisitaRepository);
  private readonly produtosRepository = inject(ProdutosVisitaRepository);
  /**
   * The run under way, or undefined between runs.
   */
  private corrida?: Promise<void>;

  /** Once a day, in the background. Who needs the rows at once waits for it; it never fails. */
  preparaOffline(): Promise<void> {
    // Callers that come during a run get the same promise instead of starting a second one.
    // Clearing it at the end lets a later call try again, which matters after a failed run.
    return (this.corrida ??= this.prepara().finally(() => (this.corrida = undefined)));
  }

  clientes(): Promise<ClientesVisitaModel[]> {
    // Passed as a function because the table may be read twice, before and after the download.
    const clientes = () => this.clientesRepository.findAllOrderingBy([semAcento('razaoSocial')]);
    return daquiOuDoServidor(clientes, () => this.atualizaClientes());
  }

  produtos(): Promise<ProdutoVisitaModel[]> {
    const produtos = () => this.produtosRepository.findAllOrderingBy([semAcento('nome')]);
    return daquiOuDoServidor(produtos, () => this.atualizaProdutos());
  }

  /** The sheets as the server lists them, each file once. */
  async atualizaFichas(): Promise<void> {
    // The answer is complete before the table is touched, so a failed request leaves the old rows
    // in place. The other tables are renewed in the same way.
    await this.fichasRepository.substitui(await this.cormeloService.getFichasTecnicas());
    for (const { nome, url } of await this.fichasRepository.findAll()) {
      // A file is known by its name alone: one that is already stored is not fetched again, so a
      // run that broke off goes on where it stopped.
      if (!url || (await this.storage.existe(nome))) continue;
      const arquivo = await this.fileService.downloadFile(
        `${this.cormeloService.apiUrl}api/visitas-fichas-tecnicas/${encodeURIComponent(url)}`,
      );
      // The type is stored with the file because `getFile` builds its blob from it.
      await this.storage.save(nome, arquivo.type, arquivo);
    }
  }

  async atualizaClientes(): Promise<void> {
    await this.clientesRepository.substitui(await this.busca<ClientesVisitaModel>('clientes'));
  }

  async atualizaProdutos(): Promise<void> {
    await this.produtosRepository.substitui(await this.busca<ProdutoVisitaModel>('produtos'));
  }

  async atualizaMunicipios(): Promise<void> {
    await this.municipiosRepository.substitui(await this.cormeloService.getMunicipios());
  }

  private async prepara(): Promise<void> {
    // Each seller has a mark of their own, so the run of one does not hold back that of another on
    // the same day.
    const chave = `visitasOffline_${this.cargaInicialUtil.chaveDoVendedor}`;
    const agora = this.relogio.agora();
    const hoje = dataDoBanco(agora);
    // Without a connection no mark is set, and the next call on the same day tries again.
    if (!this.rede.conectada() || localStorage.getItem(chave) === hoje) return;
    // The Date constructor carries days below 1 into the month before: 3 March 2026 less 7 is day
    // -4, which becomes 24 February.
    const semana = dataDoBanco(new Date(agora.getFullYear(), agora.getMonth(), agora.getDate() - DIAS_COM_FOTOS));
    // Functions, not promises, so that each step starts only when the one before has ended.
    // `atualizaImagens` has to come after `atualizaProdutos`, whose rows it reads.
    const passos = [
      () => this.atualizaClientes(),
      () => this.atualizaMunicipios(),
      () => this.atualizaProdutos(),
      () => this.atualizaFichas(),
      () => this.atualizaImagens(),
      () => this.storage.apagaEnviadosAntesDe(semana),
    ];
    let falhou = false;
    // A step that fails is logged and the rest still run, but the day stays unmarked, so the next
    // call repeats all of them.
    for (const passo of passos) {
      await passo().catch((erro: unknown) => {
        falhou = true;
        console.warn('Dados das visitas não atualizados', erro);
      });
    }
    if (!falhou) localStorage.setItem(chave, hoje);
  }

  private async atualizaImagens(): Promise<void> {
    const guardadas = await this.storage.produtosComImagem();
    // Products without a barcode are left out, since the barcode is both the address and the file
    // name of the picture.
    const faltam = (await this.produtosRepository.findAll()).filter(({ codigoBarra: c }) => c && !guardadas.has(c));
    await emParalelo(4, faltam, async ({ codigoBarra }) => {
      const imagem = await this.fileService
        .downloadFile(this.cormeloService.getUrlDoServidor(codigoBarra))
        .catch((erro: unknown) => {
          // Not every product has a picture.
          if (erro instanceof FalhaServidor && erro.status === 404) return undefined;
          throw erro;
        });
      // After a 404 nothing is stored, so that product counts as missing again in the next run.
      if (imagem) await this.storage.saveImgProduct(codigoBarra, imagem);
    });
  }

  private busca<L>(recurso: 'clientes' | 'produtos'): Promise<L[]> {
    return this.api.get(`${this.cormeloService.apiUrl}api/visitas-${recurso}`, { semLoader: true });
  }
}

/** A new device has no rows yet. */
async function daquiOuDoServidor<L>(le: () => Promise<L[]>, atualiza: () => Promise<void>): Promise<L[]> {
  // Rows that are there are returned as they are, even old ones. With an empty table and a failed
  // download the caller gets an empty list, not an error.
  const linhas = await le();
  if (linhas.length) return linhas;
  await atualiza().catch((erro: unknown) => console.warn('Dados das visitas não atualizados', erro));
  return le();
}
