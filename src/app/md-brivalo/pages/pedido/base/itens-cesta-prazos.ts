import { inject, Service } from '@angular/core';
import { paramIn } from '../../../../public/providers/banco/condicao';
import { agrupaPor } from '../../../../public/util/agrupa-por';
import { IntegracaoDaConta } from '../../../contrato/integracao-da-conta';
import type { LinhaDe } from '../../../model/linha';
import type { PedidoTempModel } from '../../../model/pedido.model';
import { prazosDaPolitica, type PrazosForaDeAlcance } from '../../../regras/checagens-da-cesta';
import { totalDasLinhas } from '../../../regras/total-das-linhas';
import { PedidoTempOlRepository } from '../../../repositories/pedido-temp-ol.repository';
import { PrazoRepository } from '../../../repositories/prazo.repository';
import {
  CondOlRepository,
  PrazoOlRepository,
  PrazosOlTempRepository,
} from '../../../repositories/repositorios-simples';
import type { TotalPorFabricante } from '../../../repositories/totais-por-fabricante';
import type { ItemDaCesta } from './itens-cesta';

export type PrazoOl = LinhaDe<'PRAZO_OL'>;
type Cesta = LinhaDe<'pedido_temp_ol'>;

/** What the baskets of one supplier come to, and on what terms. */
export interface FornecedorComPrazos extends TotalPorFabricante {
  /** Offered to him: his own, or those of the one term for all that his policy has. */
  prazos: readonly PrazoOl[];
  prazo: PrazoOl | undefined;
  /** Of his own. */
  prazosForaDeAlcance: PrazosForaDeAlcance | undefined;
  /** Of the term chosen, which may no longer be offered. */
  descricaoPrazo: string | undefined;
  enviado: boolean;
}

/** What the terms of the baskets of an order depend on. */
interface CestasDoPedido {
  pedido: PedidoTempModel;
  itens: readonly ItemDaCesta[];
  /** Those that were not sent. */
  abertas: readonly Cesta[];
  totais: readonly TotalPorFabricante[];
}

/** The terms that the baskets of an order can have, one for all of them or one for each supplier, and their choice. */
@Service()
export class PrazosDaCesta {
  private readonly cestaRepository = inject(PedidoTempOlRepository);
  private readonly prazoRepository = inject(PrazoRepository);
  private readonly prazoOlRepository = inject(PrazoOlRepository);
  private readonly condOlRepository = inject(CondOlRepository);
  private readonly prazosOlTempRepository = inject(PrazosOlTempRepository);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);

  /** Each supplier has one of his own, as the ERP has it. */
  private get prazoOlPorFornecedor() {
    return this.integracaoDaConta.atual.prazoOlPorFornecedor;
  }

  async le(cestas: CestasDoPedido) {
    const paraTodas = await this.carregarPrazosOl(cestas);
    return { paraTodas, ...(await this.comPrazos(cestas, paraTodas.prazos)) };
  }

  /** Each basket takes the term as its own policy has it. Answers those whose policy lacks it. */
  async escolheParaTodas(codigoPrazo: number, empresaId: number, cestas: readonly Cesta[]): Promise<Cesta[]> {
    const semPrazo: Cesta[] = [];
    for (const cesta of cestas) {
      const { id, tabelaPrecoId } = cesta;
      const prazo = await this.prazoOlRepository.findOneBy({ codigoPrazo, tabelaPrecoId, empresaId });
      if (prazo) await this.cestaRepository.update({ id, codigoPrazo, descricaoPrazo: prazo.descricao });
      else semPrazo.push(cesta);
    }
    return semPrazo;
  }

  /** Where each supplier has a term of his own, the baskets take it when they leave the device. */
  async escolheDoFornecedor(
    doFornecedor: { pedidoTempId: number; fabricanteId: number },
    { codigoPrazo, descricao: descricaoPrazo }: PrazoOl,
    cestas: readonly Cesta[],
  ): Promise<void> {
    if (this.prazoOlPorFornecedor) {
      const escolhido = await this.prazosOlTempRepository.findOneBy(doFornecedor);
      const prazo = { codigoPrazo: String(codigoPrazo), descricaoPrazo };
      await this.prazosOlTempRepository.save({ id: escolhido?.id, ...doFornecedor, ...prazo });
    } else {
      for (const { id } of cestas.filter(({ fabricanteId }) => fabricanteId === doFornecedor.fabricanteId))
        await this.cestaRepository.update({ id, codigoPrazo, descricaoPrazo });
    }
  }

  /** Those of the policy that the basket's last line was negotiated under. */
  private async carregarPrazosOl({ pedido: { clienteId, empresaId }, itens, abertas }: CestasDoPedido) {
    const porEnviar = itens.filter(({ pedidoTempOlId }) => abertas.some(({ id }) => id === pedidoTempOlId));
    const condOlId = (porEnviar.at(-1) ?? itens.at(-1))?.tabelaPrecoId;
    if (!condOlId || this.prazoOlPorFornecedor) return { prazos: [] };
    const [politica, prazos] = await Promise.all([
      this.condOlRepository.findOne(condOlId),
      this.prazoRepository.findPrazosPorPoliticaClienteEEmpresa({ condOlId, clienteId, empresaId }),
    ]);
    return politica ? prazosDaPolitica(prazos, politica, totalDasLinhas(itens)) : { prazos };
  }

  private async comPrazos({ pedido, abertas, totais }: CestasDoPedido, prazosOl: readonly PrazoOl[]) {
    const { prazoOlPorFornecedor } = this;
    const tabelaPrecoId = paramIn(totais.map((total) => total.tabelaPrecoId));
    const daEmpresa = prazoOlPorFornecedor === 'todos' ? {} : { empresaId: pedido.empresaId };
    const [prazos, escolhidos] = await Promise.all([
      this.prazoOlRepository.findAllByOrderingBy(['quantidadeParcela', 'descricao'], { tabelaPrecoId, ...daEmpresa }),
      prazoOlPorFornecedor ? this.prazosOlTempRepository.findAllBy({ pedidoTempId: pedido.id }) : abertas,
    ]);
    const aberta = (total: TotalPorFabricante) =>
      abertas.some(({ fabricanteId }) => fabricanteId === total.fabricanteId);
    const comuns = prazos.filter((prazo) => prazosOl.some(({ codigoPrazo }) => codigoPrazo === prazo.codigoPrazo));
    const de = ({ tabelaPrecoId: politica }: TotalPorFabricante, lista: readonly PrazoOl[]) =>
      lista.filter((prazo) => prazo.tabelaPrecoId === politica);
    const semComum = totais.some((total) => aberta(total) && de(total, prazos).length && !de(total, comuns).length);
    const porFornecedor = Boolean(prazoOlPorFornecedor) || (comuns.length > 0 && semComum);
    const fornecedores = totais.map((total): FornecedorComPrazos => {
      const doFornecedor = porFornecedor && aberta(total);
      const { prazos: daPolitica, prazosForaDeAlcance } = doFornecedor
        ? prazosDaPolitica(de(total, prazos), total, total.total)
        : { prazos: de(total, porFornecedor ? prazos : comuns) };
      const escolhido = escolhidos.find(({ fabricanteId }) => fabricanteId === total.fabricanteId);
      const chave = (prazo: { codigoPrazo: number | string | null }, descricao?: string | null) =>
        `${prazo.codigoPrazo} ${descricao}`;
      return {
        ...total,
        // Companies that share a term offer it once.
        prazos: agrupaPor(daPolitica, (prazo) => chave(prazo, prazo.descricao)).map(([prazo]) => prazo),
        prazo:
          escolhido && daPolitica.find((p) => chave(p, p.descricao) === chave(escolhido, escolhido.descricaoPrazo)),
        prazosForaDeAlcance,
        descricaoPrazo: escolhido?.descricaoPrazo ?? undefined,
        enviado: !aberta(total),
      };
    });
    return { porFornecedor, fornecedores };
  }
}
