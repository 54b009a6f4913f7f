/*
 * Holds back the discounts of the price tables until the order has enough participating units.
 * `condicoesDosPrecos` comes first: it puts `abreDescontos` on each price, with the units lacking,
 * what one unit counts and the table's own percentages. The other methods work from that record
 * and the typed quantity, so they need no further read. A price without the record has nothing
 * lacking and follows the base rules throughout.
 */
import { inject, Injectable } from '@angular/core';
import { paramIn } from '../../../public/providers/banco/condicao';
import { soma } from '../../../public/util/soma';
import type {
  AberturaDosDescontos,
  PrecoNoPrazo,
  PrecoOferecido,
  VendaDasOfertas,
} from '../../precos/dados-da-negociacao';
import type { Negociacao } from '../../precos/passos-da-negociacao';
import { RegrasDaNegociacao } from '../../precos/regras-da-negociacao';
import { faixaEmVigor, type FaixaDeDesconto } from '../../regras/faixas';
import type { Numero } from '../../regras/numero';
import { ItemPedidoTempRepository, UNIDADES_PARA_DESCONTO } from '../../repositories/item-pedido-temp.repository';
import type { Destino } from '../../repositories/linhas-do-destino';
import { ProdutoDescontoRepository } from '../../repositories/repositorios-simples';

/**
 * The undefined is there on purpose: spread over a price, it wipes the value that leaving the key
 * out would keep.
 */
const SEM_DESCONTO = { percentualDesconto: 0, percentualDesconto1: 0, descontoVerbaDisplay: undefined };

/** The price tables give no discount until the lines of the order have opened them, the one being typed included. */
@Injectable()
class RegrasIvra extends RegrasDaNegociacao {
  private readonly linhas = inject(ItemPedidoTempRepository);
  private readonly participantes = inject(ProdutoDescontoRepository);

  override async condicoesDosPrecos<P extends PrecoNoPrazo>(
    precos: readonly P[],
    { pedido: { id, empresaId } }: VendaDasOfertas,
    destino: Destino,
  ): Promise<readonly P[]> {
    if (!id || !this.flags.usaPedidoTotvsRm) return precos;
    const produtoId = paramIn([...new Set(precos.map((preco) => preco.produtoId))]);
    const [linhas, participantes] = await Promise.all([
      this.linhas.queAbremDescontos(id),
      this.participantes.findAllBy({ empresaId, produtoId }),
    ]);
    // Below zero when the order has more than enough.
    const faltamHoje = UNIDADES_PARA_DESCONTO - soma(linhas, ({ unidades }) => unidades);
    const vezes = Map.groupBy(participantes, chaveDoPreco);
    return precos.map((preco) => {
      // It brings what its line was allowed.
      if (preco.retirado) return preco;
      const naVenda = destino === 'venda';
      // Only a sale replaces lines of the same product. Lines from a kit stay out, so their units
      // keep counting whatever is typed.
      const mesmas = linhas.filter((linha) => naVenda && linha.produtoId === preco.produtoId && !linha.kitId);
      const daLinha = soma(mesmas, ({ unidades }) => unidades);
      // One for each participating row of this product and price table, so two rows make a unit
      // count twice; 0 when the product does not participate.
      const porUnidade = naVenda ? (vezes.get(chaveDoPreco(preco))?.length ?? 0) : 0;
      const { percentualDesconto, percentualDesconto1, descontoVerbaDisplay } = preco;
      const descontos = { percentualDesconto, percentualDesconto1, descontoVerbaDisplay };
      // The saved units of the line are added back because the typed quantity takes their place.
      // With 10 saved, 40 lack today and 50 without the line, so typing 48 leaves 2.
      return comAbertura(preco, { descontos, daLinha, porUnidade, faltam: faltamHoje + daLinha });
    });
  }

  override precosDepoisDe(
    precos: readonly PrecoOferecido[],
    inseridos: readonly Negociacao[],
  ): readonly PrecoOferecido[] {
    // Only the last line is read, so its count must already include those inserted before it.
    const ultimo = inseridos.findLast(({ linha }) => linha.abreDescontos);
    if (!ultimo) return precos;
    const faltamAgora = faltam(ultimo.linha, ultimo.item.quantidadeInserida);
    return precos.map((preco) => {
      const { abreDescontos } = preco;
      return abreDescontos
        ? comAbertura(preco, { ...abreDescontos, faltam: faltamAgora + abreDescontos.daLinha })
        : preco;
    });
  }

  /** Those below the quantity that opens them begin there. */
  override faixasDeDesconto(linha: PrecoNoPrazo): FaixaDeDesconto[] {
    const { faltam = 0, porUnidade = 1 } = linha.abreDescontos ?? {};
    const faixas = super.faixasDeDesconto(comDescontos(linha));
    if (faltam <= 0) return faixas;
    if (!porUnidade) return [];
    // Rounded up, as a part of a unit opens nothing: 50 lacking at 2 per unit begin at 25, and 5
    // at 2 begin at 3.
    const desde = Math.ceil(faltam / porUnidade);
    // The range in force at that quantity is kept and moved up to it, and lower ones drop out.
    // With ranges from 1, 20 and 100 and a start at 50, those left begin at 50 and 100.
    const primeira = faixaEmVigor(faixas, desde);
    return faixas
      .filter((faixa) => faixa === primeira || faixa.quantidade > desde)
      .map((faixa) => ({ ...faixa, quantidade: Math.max(faixa.quantidade, desde) }));
  }

  override tetoDoDesconto(linha: PrecoNoPrazo, quantidade: Numero): Numero {
    // The percentages on the price may have been zeroed when it was read, so the base rule gets
    // those of the table back.
    return faltam(linha, quantidade) > 0 ? 0 : super.tetoDoDesconto(comDescontos(linha), quantidade);
  }

  override semDescontos({ linha, item }: Negociacao): string | undefined {
    const unidades = faltam(linha, item.quantidadeInserida);
    if (unidades <= 0) return undefined;
    const quantas = `${unidades === 1 ? 'falta' : 'faltam'} ${unidades.toLocaleString('pt-BR')}`;
    const participa = linha.abreDescontos?.porUnidade ? '' : '. Este não participa';
    return `Descontos a partir de ${UNIDADES_PARA_DESCONTO} un. dos produtos participantes: ${quantas}${participa}`;
  }
}
export default RegrasIvra;

/** Units that the order lacks with so many of the line. */
function faltam({ abreDescontos }: PrecoNoPrazo, quantidade: Numero): number {
  // An empty quantity counts as 0. Zero or less means open, also for a price that carries no
  // record.
  return abreDescontos ? abreDescontos.faltam - abreDescontos.porUnidade * (quantidade ?? 0) : 0;
}

/** Without any discount while the order lacks units. */
function comAbertura<P extends PrecoNoPrazo>(preco: P, abreDescontos: AberturaDosDescontos): P {
  const { faltam, daLinha, descontos } = abreDescontos;
  // `faltam` leaves the saved line out, so its units come off again: the price starts as the order
  // stands before anything is typed. The record goes along, which lets a later call bring the
  // discounts back.
  return { ...preco, ...(faltam - daLinha > 0 ? SEM_DESCONTO : descontos), abreDescontos };
}

/** The price as its table has it, also while the order gives no discount. */
function comDescontos(linha: PrecoNoPrazo): PrecoNoPrazo {
  if (!linha.abreDescontos) return linha;
  const { percentualDesconto, percentualDesconto1 } = linha.abreDescontos.descontos;
  return { ...linha, percentualDesconto, percentualDesconto1 };
}

function chaveDoPreco({ produtoId, tabelaPrecoId }: { produtoId: number; tabelaPrecoId: number }): string {
  // Text, because a map compares objects by identity; the space keeps 1 and 23 apart from 12 and
  // 3.
  return `${produtoId} ${tabelaPrecoId}`;
}
