/*
 * Gathers the tax rows for one client, product and company. The groups of client and product come
 * first, because the rates are looked up by both; rates, maximum price reduction and average price
 * are then read side by side. The result is what calculaStKaldor takes, and an undefined taxa in
 * it means that no ST applies.
 */
import { inject, Service } from '@angular/core';
import type { TributacaoKaldor } from './st-kaldor';
import { ClienteRepository } from '../../repositories/cliente.repository';
import { LeUmaVez } from '../../repositories/le-uma-vez';
import { ProdutoClassificacaoFiscalRepository } from '../../repositories/repositorios-simples';
import { SbtKaldorRepository, SbtPmcRepository, TpmpfKaldorRepository } from './repositories/repositorios-simples';

/** Reads what `calculaStKaldor` needs. */
@Service()
export class SbtKaldorUtil {
  private readonly leUmaVez = inject(LeUmaVez);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly classificacaoRepository = inject(ProdutoClassificacaoFiscalRepository);
  private readonly sbtKaldorRepository = inject(SbtKaldorRepository);
  private readonly sbtPmcRepository = inject(SbtPmcRepository);
  private readonly tpmpfRepository = inject(TpmpfKaldorRepository);

  /** By the invoice tax groups of client and product; without one of them no ST applies. */
  async tributacao(clienteId: number, produtoId: number, empresaId: number): Promise<TributacaoKaldor> {
    // The client's groups and state do not depend on the product, so they go through leUmaVez
    // under a key with his id, which keeps clients apart.
    const [{ classes, uf }, [classe]] = await Promise.all([
      this.leUmaVez.le(`ST do cliente ${clienteId}`, () => this.leCliente(clienteId)),
      this.classificacaoRepository.findAllDaChave('produtoId', produtoId),
    ]);
    // Groups are given per company: a client who has one at company 2 alone pays no ST when
    // company 1 sells.
    const idNfCliente = classes.find((linha) => linha.empresaId === empresaId)?.idNfCliente;
    if (idNfCliente === undefined || !classe) return { taxa: undefined };
    const { idNfProduto } = classe;
    const [[taxa], [pmc], [tpmpf]] = await Promise.all([
      this.sbtKaldorRepository.findAllDaChave('idNfProduto', idNfProduto, { empresaId, idNfCliente }),
      this.sbtPmcRepository.findAllDaChave('idNfProduto', idNfProduto, { uf }),
      this.tpmpfRepository.findAllDaChave('produtoId', produtoId, { uf }),
    ]);
    // Without a row the average price or the reduction is undefined, and calculaStKaldor moves on
    // to the next base.
    return { taxa, pmpf: tpmpf?.pmpf, redutorPmc: pmc?.redutorPmc };
  }

  private async leCliente(clienteId: number) {
    const [classes, uf] = await Promise.all([
      this.clienteRepository.findAllDoCliente('cliente_classificacao_fiscal', clienteId),
      this.clienteRepository.findUf(clienteId),
    ]);
    return { classes, uf: uf ?? '' };
  }
}
