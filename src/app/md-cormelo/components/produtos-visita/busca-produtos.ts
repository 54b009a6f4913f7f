/*
 * Reads the products from the device, and asks the server for them when the device has none. A
 * separate function narrows a list of products by a typed text.
 */
import { inject, Service } from '@angular/core';
import { semAcento } from '../../../esquema/tabela';
import type { ProdutoVisitaModel } from '../../model/visitas.model';
import { ProdutosVisitaRepository } from '../../repositories/repositorios-de-visitas';
import { CormeloOfflineUtil } from '../../util/cormelo-offline.util';

/** The products that visits offer. */
@Service()
export class BuscaProdutos {
  private readonly offlineUtil = inject(CormeloOfflineUtil);
  private readonly produtosRepository = inject(ProdutosVisitaRepository);

  /** On a new device they come from the server first. */
  async busca(): Promise<ProdutoVisitaModel[]> {
    const produtos = await this.produtosRepository.findAllOrderingBy([semAcento('nome')]);
    if (produtos.length) return produtos;
    // A failed download is only logged. The read after it then returns what the device holds, so
    // the caller may get an empty list but not this error.
    await this.offlineUtil.atualizaProdutos().catch((erro: unknown) => console.warn('Sem os produtos', erro));
    return this.produtosRepository.findAllOrderingBy([semAcento('nome')]);
  }
}

/** By name, barcode or id. */
export function filtraProdutos(produtos: readonly ProdutoVisitaModel[], texto: string): readonly ProdutoVisitaModel[] {
  // An empty text is contained in every field, so it keeps all products.
  const procurado = texto.toLowerCase();
  return produtos.filter((produto) =>
    [produto.nome.toLowerCase(), produto.codigoBarra, produto.id].some((campo) => String(campo).includes(procurado)),
  );
}
