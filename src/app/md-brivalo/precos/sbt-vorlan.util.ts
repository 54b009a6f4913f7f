import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { type CalculaImpostos, calculaStVorlan, type TributacaoVorlan } from '../regras/impostos';
import { divide } from '../regras/numero';
import { ClienteRepository } from '../repositories/cliente.repository';
import { LeUmaVez } from '../repositories/le-uma-vez';
import {
  ProdutoClassificacaoFiscalRepository,
  SbtVorlanTributacaoPrecoBaseRepository,
} from '../repositories/repositorios-simples';
import { SbtVorlanTributacaoRepository } from '../repositories/sbt-vorlan-tributacao.repository';

/** The ST of VORLAN's tax tables, which accounts with version 7 of the profitability have too. */
@Service()
export class SbtVorlanUtil {
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly leUmaVez = inject(LeUmaVez);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly produtoClassificacaoFiscalRepository = inject(ProdutoClassificacaoFiscalRepository);
  private readonly tributacaoRepository = inject(SbtVorlanTributacaoRepository);
  private readonly precoBaseRepository = inject(SbtVorlanTributacaoPrecoBaseRepository);

  /** Of a sale at any price. The discount is the whole way down to it, with the part that the budget pays. */
  async impostos(
    clienteId: number,
    { id, ipi }: { id: number; ipi: number },
    empresaId: number,
  ): Promise<CalculaImpostos> {
    const tributacao = await this.tributacao(clienteId, id, empresaId);
    return ({ precoBase, precoVenda }) => {
      const desconto = divide((precoBase - (precoVenda ?? 0)) * 100, precoBase);
      return { st: calculaStVorlan({ precoBase, desconto, ipi }, tributacao, this.flags.casasDecimais) };
    };
  }

  /** By the invoice tax groups of client and product; without one of them no ST applies. */
  async tributacao(clienteId: number, produtoId: number, empresaId: number): Promise<TributacaoVorlan> {
    const [classes, [classe]] = await Promise.all([
      this.leUmaVez.le(`classes fiscais de ${clienteId}`, () =>
        this.clienteRepository.findAllDoCliente('cliente_classificacao_fiscal', clienteId),
      ),
      this.produtoClassificacaoFiscalRepository.findAllDaChave('produtoId', produtoId),
    ]);
    const idNfCliente = classes.find((linha) => linha.empresaId === empresaId)?.idNfCliente;
    if (idNfCliente === undefined || !classe) return { regra: undefined, precosBase: undefined };
    const [[regra], [precosBase]] = await Promise.all([
      this.tributacaoRepository.findAllTributacao(empresaId, idNfCliente, classe.idNfProduto),
      this.precoBaseRepository.findAllDaChave('codigoProduto', produtoId, { empresaId, idNfCliente }),
    ]);
    return { regra, precosBase };
  }
}
