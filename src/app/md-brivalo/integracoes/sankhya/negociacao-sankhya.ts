/*
 * Sets up the shared negotiation window for order lines under this integration, with one more
 * tool, a volume cell behind a flag, and the stock counted in volumes. The argument of a
 * recommendation is written on the line as `codLocal`, where the item page finds it when the line
 * is removed.
 */
import { Component } from '@angular/core';
import { arredonda } from '../../../public/util/arredonda';
import type { MostraCelula } from '../../components/negociacao/celulas';
import type { ConteudoDaJanela } from '../../components/negociacao/conteudo-da-janela';
import { CONTEUDO_PADRAO } from '../../components/negociacao/conteudo-padrao';
import { comissao, condicaoQb, gordura, quantidadeMinima } from '../../components/negociacao/fatos-da-tabela';
import { estoqueDoProduto, type MostraFato } from '../../components/negociacao/fatos-do-produto';
import { JanelaNegociacaoComponent } from '../../components/negociacao/janela-negociacao.component';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';
import type { LinhaDoDestino } from '../../repositories/linhas-do-destino';
import { NegociarComponent } from './negociar.component';

/** What the item comes to in the unit that the product is measured in. */
const volume: MostraCelula = ({ item, dados: { produto }, contexto: { casasDecimais } }) => {
  // A quantity of 2 with `multiplo` 6 and `fatorConversao` 0.5 gives 2 × 6 × 0.5 = 6. A missing
  // quantity counts as 0, and 0 shows no cell.
  const unidades = (item.quantidadeInserida ?? 0) * produto.multiplo * produto.fatorConversao;
  return unidades ? { rotulo: 'Volume', valor: arredonda(unidades, casasDecimais).toLocaleString('pt-BR') } : undefined;
};

const VOLUMES = new Intl.NumberFormat('pt-BR', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

const estoqueEmVolumes: MostraFato = (naTela) => {
  const { produto } = naTela.dados;
  const { flags } = naTela;
  const estoque = estoqueDoProduto(naTela) ?? 0;
  const oculto = flags.ocultaEstoqueDetalheProduto || flags.hideEstoque || flags.usaEstoqueAmb;
  if (oculto || !produto.unidadeVolume) return undefined;
  // Only a positive stock is converted: 10 with `quantidadeCaixa` 0.5 shows 5,00. Zero and
  // negative numbers stay as they are, and an unknown stock has become 0 above.
  const volumes = estoque > 0 ? estoque * produto.quantidadeCaixa : estoque;
  return { rotulo: 'Estoque em volumes', valor: `${VOLUMES.format(volumes)} ${produto.unidadeVolume}` };
};

/**
 * Takes the first fact by its position, so that the volumes can stand right after it. A new order
 * in `CONTEUDO_PADRAO` would change what is taken here.
 */
const [estoque, ...outrosFatos] = CONTEUDO_PADRAO.fatosDoProduto;

@Component({
  selector: 'app-negociacao-sankhya',
  imports: [JanelaNegociacaoComponent],
  template: '<janela-negociacao [p]="this" />',
})
export default class NegociacaoSankhyaComponent extends NegociacaoBase {
  readonly conteudo: ConteudoDaJanela = {
    ...CONTEUDO_PADRAO,
    ferramentas: [NegociarComponent, ...CONTEUDO_PADRAO.ferramentas],
    celulas: [...CONTEUDO_PADRAO.celulas, ...(this.flags.usaRegraVolumeSankhya ? [volume] : [])],
    fatosDaEscolhida: [comissao, gordura, condicaoQb, quantidadeMinima],
    fatosDoProduto: [estoque, estoqueEmVolumes, ...outrosFatos],
  };
  /** A product keeps the recommendation that led to it. */
  protected override colunasDaJanela(): LinhaDoDestino {
    const argumentoId = this.produto()?.argumentoId;
    // Without an argument the column is left out altogether. Only undefined counts as none, so an
    // argument 0 would be kept as '0'.
    return argumentoId === undefined ? {} : { codLocal: String(argumentoId) };
  }
}
