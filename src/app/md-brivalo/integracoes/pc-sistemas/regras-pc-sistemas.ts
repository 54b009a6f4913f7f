/*
 * Adapts the negotiation rules to this integration: ST, first discount, budget and promotions.
 * Rates are looked up once for a price line, and the function returned then works out the ST for
 * any selling price without reading again. What is not special here goes on to the base class.
 */
import { inject, Injectable } from '@angular/core';
import { arredonda } from '../../../public/util/arredonda';
import type { LinhaDePreco, PrecoNoPrazo, PrecoOferecido, ProdutoNaVenda } from '../../precos/dados-da-negociacao';
import { type EscolhaDePromocao, RegrasDaNegociacao } from '../../precos/regras-da-negociacao';
import type { InicioDoDesconto } from '../../regras/desconto';
import { type Aliquotas, type CalculaImpostos, calculaSt } from '../../regras/impostos';
import type { Numero } from '../../regras/numero';
import type { CamposDaEscolha } from '../../regras/promocao';
import type { CalculaVerba, ValorDaVerba, VendaDoItem } from '../../regras/verba';
import { ClienteRepository } from '../../repositories/cliente.repository';
import { LeUmaVez } from '../../repositories/le-uma-vez';
import {
  SbtPcSistemasRepository,
  SbtTribWinthorRepository,
  SbtWinthorRepository,
} from './repositories/repositorios-simples';

@Injectable()
export class RegrasPcSistemas extends RegrasDaNegociacao {
  private readonly leUmaVez = inject(LeUmaVez);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly sbtPcSistemasRepository = inject(SbtPcSistemasRepository);
  private readonly sbtWinthorRepository = inject(SbtWinthorRepository);
  private readonly sbtTribWinthorRepository = inject(SbtTribWinthorRepository);

  override async impostos(linha: LinhaDePreco, venda: ProdutoNaVenda): Promise<CalculaImpostos> {
    const taxa = await this.aliquotas(linha, venda);
    // Without rates the ST is 0, so aliquotas can answer undefined for exempt and for unknown
    // cases alike.
    return ({ precoVenda }) => ({ st: calculaSt(precoVenda ?? 0, taxa, this.flags.casasDecimais) });
  }

  /** These accounts compare the tables without ST. */
  override stNaLista(preco: Omit<PrecoOferecido, 'stUnitario'>): number {
    return this.flags.usaRegraEspecificaDentroDaPcSistemas ? 0 : super.stNaLista(preco);
  }

  override descontoInicial(inicio: InicioDoDesconto, linha: PrecoNoPrazo): Numero {
    const { abreComDescontoZero, produtoComDescontoVBD, descontoMaximo } = inicio;
    // The flag gives way when the line must open at zero or the product has a VBD discount; the
    // base class then decides.
    const daPolitica = this.flags.aplicaDescontoPoliticaNegociacao && !abreComDescontoZero && !produtoComDescontoVBD;
    return daPolitica ? (descontoMaximo ?? 0) : super.descontoInicial(inicio, linha);
  }

  override verba(): CalculaVerba {
    // Hands over the function itself, to be called later with each sale.
    return calculaVerbaPcSistemas;
  }

  /** A promotion brings its own discount, also to a line that was saved with another one. */
  override camposDaPromocao(escolha: EscolhaDePromocao): CamposDaEscolha {
    // Dropping the saved line keeps its discount from winning over the promotion's. Without a
    // promotion it is passed on, so the saved discount stays.
    return super.camposDaPromocao(escolha.promocao ? { ...escolha, salvo: null } : escolha);
  }

  /** By the client's state. Winthor's rules stand with the company that sells, the others with that of the order. */
  private async aliquotas(
    { empresaId }: LinhaDePreco,
    { produto, pedido, cliente }: ProdutoNaVenda,
  ): Promise<Aliquotas | undefined> {
    const { naoUsaCalculoSt, naoCalculaSt, usaCalculoSbtWinthor } = this.flags;
    // The exemption counts only with Winthor's rules, and only for a client who is there: a
    // missing one is not taken as exempt.
    const isento = usaCalculoSbtWinthor && cliente && !cliente.clienteSt;
    if (naoUsaCalculoSt || naoCalculaSt || isento) return undefined;
    // The key holds the client's id, so that one client never gets the state of another.
    const uf = await this.leUmaVez.le(`uf de ${pedido.clienteId}`, () =>
      this.clienteRepository.findUf(pedido.clienteId),
    );
    if (!uf) return undefined;
    if (!usaCalculoSbtWinthor) {
      const doPedido = { uf, empresaId: pedido.empresaId };
      return (await this.sbtPcSistemasRepository.findAllDaChave('produtoId', produto.id, doPedido)).at(0);
    }
    // Winthor takes two steps: product, state and company lead to a codSt, and the codSt to the
    // rates.
    const regra = (await this.sbtWinthorRepository.findAllDaChave('produtoId', produto.id, { uf, empresaId })).at(0);
    if (!regra) return undefined;
    const { codSt } = regra;
    return this.leUmaVez.le(`regra ${codSt} do Winthor`, () => this.sbtTribWinthorRepository.findOneBy({ codSt }));
  }
}
export default RegrasPcSistemas;

/**
 * What a sale earns over the lowest price allowed, or costs when it goes below. Each step is
 * rounded before the next: 10.10 less 5 % gives 9.60, a sale at 9.70 earns 0.10, and 10 units earn
 * 1. A missing maximum discount makes the base price the lowest one; a missing quantity gives 0.
 */
export function calculaVerbaPcSistemas(venda: VendaDoItem, casasDecimais: number): ValorDaVerba {
  const fator = arredonda((100 - (venda.descontoMaximo ?? 0)) / 100, 4);
  const menorPreco = arredonda(venda.precoBase * fator, 2);
  const unitaria = arredonda((venda.precoVenda ?? 0) - menorPreco, 2);
  return arredonda(arredonda(unitaria * (venda.quantidadeInserida ?? 0), 2), casasDecimais);
}
