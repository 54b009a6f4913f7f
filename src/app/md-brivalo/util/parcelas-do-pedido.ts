import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { Relogio } from '../../public/relogio';
import { soma } from '../../public/util/soma';
import { IntegracaoDaConta } from '../contrato/integracao-da-conta';
import type {
  ItemPedidoTempModel,
  ParcelaPedidoTempDto,
  PedidoComPartes,
  PedidoTempModel,
  PedidoTempMultiEmpresaModel,
} from '../model/pedido.model';
import {
  calculaParcelas,
  contadasDe,
  linhasParceladas,
  type NovaParcela,
  parcelasCombinadas,
  parcelasQueFicam,
  separaParcelas,
} from '../regras/parcelas';
import { parcelasDoPlano } from '../regras/planos-de-parcelas';
import { type ContaDasParcelas, formaDasParcelas, type PrazoDasParcelas } from '../regras/prazos';
import { totalDasLinhas } from '../regras/total-das-linhas';
import { unidadesDaLinha } from '../regras/unidades';
import { PrazoPagamentoRepository } from '../repositories/prazo-pagamento.repository';
import { type PoliticaDoPedido, PrazoRepository } from '../repositories/prazo.repository';
import { ParcelaPedidoTempRepository } from '../repositories/repositorios-simples';
import { ConfiguracaoZeltUtil } from './configuracao-zelt.util';

const DO_PRAZO = ['codigoPrazo', 'tabelaPrecoId', 'empresaId'] as const;

type ParteNoPrazo = Pick<PedidoTempMultiEmpresaModel, 'empresaId' | 'tabelaPrecoId' | 'prazoDescricaoStr'>;

/** The instalments of an order follow its payment term: that of the first company, else the header's. */
@Service()
export class ParcelasDoPedido {
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly relogio = inject(Relogio);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly configuracaoZeltUtil = inject(ConfiguracaoZeltUtil);
  private readonly prazoRepository = inject(PrazoRepository);
  private readonly prazoPagamentoRepository = inject(PrazoPagamentoRepository);
  private readonly parcelaRepository = inject(ParcelaPedidoTempRepository);

  async conta(): Promise<ContaDasParcelas> {
    const idTipoPrazoOutros = await this.configuracaoZeltUtil.buscar('ID_TIPO_PRAZO_OUTROS');
    return { integracao: this.integracaoDaConta.atual, flags: this.flags, idTipoPrazoOutros };
  }

  /** The term that the prices of the order are of, where its header has one. */
  async prazoDoCabecalho({ codigoPrazo, ...pedido }: PedidoTempModel): Promise<PrazoDasParcelas | undefined> {
    if (!codigoPrazo) return undefined;
    if (!this.integracaoDaConta.atual.usaPrazoPagamento) {
      return this.prazoRepository.findOneByCodigoPrazo(codigoPrazo, pedido);
    }
    const condicao = await this.prazoPagamentoRepository.findOneBy({ id: codigoPrazo });
    const prazo = condicao && (await this.prazoRepository.findOneByCodigoPrazo(condicao.codigoPrazo, pedido));
    const quantidadeDias = prazo?.quantidadeDias ?? null;
    return condicao && { ...condicao, idTipoPrazo: null, quantidadeDias, quantidadeParcela: null };
  }

  /** At which each company part is paid for prescription medicines; none where the header doesn't ask for it. */
  async prazosEticos(
    { codigoPrazoEtico: codigoPrazo }: PedidoTempModel,
    partes: readonly PoliticaDoPedido[],
  ): Promise<(string | undefined)[]> {
    const { escolhePrazoEtico, usaPrazoPagamento } = this.integracaoDaConta.atual;
    if (!escolhePrazoEtico || !codigoPrazo) return [];
    const prazos = await Promise.all(
      partes.map((parte) =>
        usaPrazoPagamento
          ? this.prazoPagamentoRepository.findOneBy({ codigoPrazo })
          : this.prazoRepository.findOneByCodigoPrazo(codigoPrazo, parte),
      ),
    );
    return prazos.map((prazo) => prazo?.descricao);
  }

  /** The company parts with the names of their terms. One without a term of its own follows the header. */
  comPrazo<P extends ParteNoPrazo>(pedido: PedidoTempModel, partes: readonly P[]): Promise<P[]> {
    return Promise.all(
      partes.map(async (parte) => {
        const { empresaId, tabelaPrecoId, prazoDescricaoStr } = parte;
        if (prazoDescricaoStr) return parte;
        const prazo = await this.prazoDoCabecalho({ ...pedido, empresaId, tabelaPrecoId });
        return { ...parte, prazoDescricaoStr: prazo?.descricao ?? '' };
      }),
    );
  }

  /**
   * The instalments as they are today: the lines may have changed since, and the day from which typed ones count.
   * `partes`: as `comPrazo` answers them.
   */
  emDia(
    parcelas: readonly ParcelaPedidoTempDto[],
    itens: readonly Pick<
      ItemPedidoTempModel,
      'pedidoTempMultiempresaId' | 'quantidadeComprada' | 'fatorConversao' | 'valorLiquidoItem' | 'valorSt'
    >[],
    partes: readonly Pick<PedidoTempMultiEmpresaModel, 'id' | 'prazoDescricaoStr' | 'quantidadeItens'>[],
  ): readonly ParcelaPedidoTempDto[] {
    const parceladas = linhasParceladas(itens, partes);
    const unidades = (item: (typeof itens)[number]) => unidadesDaLinha(item, this.flags);
    const pedidoTempId = parcelas.at(0)?.pedidoTempId ?? 0;
    const comId = (novas: readonly NovaParcela[]) => novas.map((parcela, i) => ({ ...parcela, id: i + 1 }));
    if (this.flags.usaParcelamentoPedidoIntuitivo) {
      if (!parcelas.some(({ valorParcela }) => valorParcela)) return parcelas;
      const vencimentos = parcelas.map(({ vencimentoParcela }) => vencimentoParcela);
      return comId(parcelasDoPlano(vencimentos, totalDasLinhas(parceladas, unidades), this.flags, pedidoTempId));
    }
    const { datasDefinidas } = separaParcelas(parcelas);
    if (!datasDefinidas.length) return parcelas;
    const totalLiquido = soma(parceladas, (item) => unidades(item) * item.valorLiquidoItem);
    const datas = contadasDe(this.relogio.agora(), datasDefinidas);
    return comId(calculaParcelas(datas, { pedidoTempId, totalLiquido }).parcelas);
  }

  /** Deletes the instalments that another term does not allow. `semParcelas`: the seller had agreed on some of them. */
  async seguePrazo(antes: PedidoComPartes, depois: PedidoComPartes) {
    const [{ pedido }, [parte]] = [depois, depois.partes];
    // The header names its term by a code, whose days may be others in the next price table.
    const mesmoPrazo =
      DO_PRAZO.every((coluna) => antes.pedido[coluna] === pedido[coluna]) &&
      antes.partes.at(0)?.codigoPrazo === parte.codigoPrazo;
    const gravadas = mesmoPrazo ? [] : await this.parcelaRepository.findAllBy({ pedidoTempId: pedido.id });
    if (!gravadas.length) return { gravacoes: [], semParcelas: false };
    const prazo = parte.codigoPrazo
      ? await this.prazoRepository.findOne(parte.codigoPrazo)
      : await this.prazoDoCabecalho(pedido);
    const comDatas = gravadas.some(({ vencimentoParcela }) => vencimentoParcela);
    const forma = formaDasParcelas(prazo, await this.conta(), { partes: depois.partes, comDatas });
    const ficam = parcelasQueFicam(gravadas, forma, prazo?.quantidadeDias);
    const sai = (parcela: ParcelaPedidoTempDto) => !ficam.includes(parcela);
    return {
      gravacoes: gravadas.filter(sai).map(({ id }) => this.parcelaRepository.sqlExcluir(id)),
      semParcelas: parcelasCombinadas(gravadas).some(sai),
    };
  }
}
