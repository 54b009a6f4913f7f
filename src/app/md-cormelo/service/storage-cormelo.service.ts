import { inject, Service } from '@angular/core';
import { ImagensGuardadas } from '../../public/aparelho/imagens-guardadas';
import { novoUuid } from '../../public/util/novo-uuid';
import { ArquivosVisitasRepository } from '../repositories/repositorios-de-visitas';

/** Folders of the seller. */
const PASTA = 'visitas';
const PASTA_DOS_PRODUTOS = 'visitas-produtos';

/** The files of the visits module, each under exactly the name that it was given. The database lists them. */
@Service()
export class StorageCormeloService {
  private readonly arquivosRepository = inject(ArquivosVisitasRepository);
  private readonly guardados = inject(ImagensGuardadas);

  /** Replaces a file of the same name, which stays whole until the new one is. */
  async save(nome: string, tipo: string, dados: Blob): Promise<void> {
    const arquivo = novoUuid();
    await this.guardados.guarda(PASTA, arquivo, dados);
    const antes = await this.arquivosRepository.troca({ nome, tipo, arquivo });
    for (const velho of antes) await this.apaga(velho.arquivo);
  }

  async existe(nome: string): Promise<boolean> {
    return (await this.arquivosRepository.findOneBy({ nome })) !== undefined;
  }

  async getFile(nome: string): Promise<{ blob: Blob } | undefined> {
    const linha = await this.arquivosRepository.findOneBy({ nome });
    if (!linha) return undefined;
    const resposta = await fetch(await this.guardados.endereco(PASTA, linha.arquivo), { credentials: 'include' });
    if (resposta.status === 404) return undefined;
    if (!resposta.ok) throw new Error(`O arquivo ${nome} não foi lido`);
    return { blob: new Blob([await resposta.arrayBuffer()], { type: linha.tipo }) };
  }

  /** A name that holds nothing is no failure. */
  async delete(nome: string): Promise<void> {
    for (const { arquivo } of await this.arquivosRepository.retira(nome)) await this.apaga(arquivo);
  }

  /** Files of visits that the server has had since before this day, yyyy-mm-dd. They are still to be seen online. */
  async apagaEnviadosAntesDe(dia: string): Promise<void> {
    for (const { nome } of await this.arquivosRepository.findAllEnviadosAntesDe(dia)) await this.delete(nome);
  }

  saveImgProduct(codigoBarra: string, imagem: Blob): Promise<void> {
    return this.guardados.guarda(PASTA_DOS_PRODUTOS, codigoBarra, imagem);
  }

  /** Barcodes of the products whose picture is on the device. */
  async produtosComImagem(): Promise<Set<string>> {
    await this.guardados.criaPasta(PASTA_DOS_PRODUTOS);
    return new Set(await this.guardados.nomes(PASTA_DOS_PRODUTOS));
  }

  /** For an image element. */
  async enderecoDoProduto(codigoBarra: string): Promise<string | undefined> {
    const existe = await this.guardados.existe(PASTA_DOS_PRODUTOS, codigoBarra);
    return existe ? this.guardados.endereco(PASTA_DOS_PRODUTOS, codigoBarra) : undefined;
  }

  /** What nobody can reach any more only takes room. */
  private async apaga(arquivo: string): Promise<void> {
    await this.guardados.apaga(PASTA, arquivo).catch((erro: unknown) => console.warn('Arquivo não apagado', erro));
  }
}
