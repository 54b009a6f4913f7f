/*
 * Finds the tax rule and the base prices for a client, a product and a company in two rounds of
 * parallel reads. The first gets the tax groups of client and product, whose ids are the keys of
 * the second, so the rounds can't be merged.
 */
import { inject, Service } from '@angular/core';
import type { TributacaoVorlan } from '../../regras/impostos';
import { ClienteRepository } from '../../repositories/cliente.repository';
import {
  ProdutoClassificacaoFiscalRepository,
  SbtVorlanTributacaoPrecoBaseRepository,
} from '../../repositories/repositorios-simples';
import { SbtVorlanTributacaoRepository } from '../../repositories/sbt-vorlan-tributacao.repository';

/** Reads what `calculaStVorlan` needs. */
@Service()
export class SbtVorlanUtil {
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly produtoClassificacaoFiscalRepository = inject(ProdutoClassificacaoFiscalRepository);
  private readonly tributacaoRepository = inject(SbtVorlanTributacaoRepository);
  private readonly precoBaseRepository = inject(SbtVorlanTributacaoPrecoBaseRepository);

  /** By the invoice tax groups of client and product; without one of them no ST applies. */
  async tributacao(clienteId: number, produtoId: number, empresaId: number): Promise<TributacaoVorlan> {
    const [classes, classe] = await Promise.all([
      this.clienteRepository.findAllDoCliente('cliente_classificacao_fiscal', clienteId),
      this.produtoClassificacaoFiscalRepository.findOneBy({ produtoId }),
    ]);
    // The client's group depends on the company, while the product's is looked up by product
    // alone.
    const idNfCliente = classes.find((linha) => linha.empresaId === empresaId)?.idNfCliente;
    if (idNfCliente === undefined || !classe) return { regra: undefined, precosBase: undefined };
    const [regras, precosBase] = await Promise.all([
      this.tributacaoRepository.findAllTributacao(empresaId, idNfCliente, classe.idNfProduto),
      this.precoBaseRepository.findOneBy({ empresaId, idNfCliente, codigoProduto: produtoId }),
    ]);
    // The first rule wins, so the order of `findAllTributacao` matters; an empty list leaves
    // `regra` undefined even when base prices were found.
    return { regra: regras[0], precosBase };
  }
}
