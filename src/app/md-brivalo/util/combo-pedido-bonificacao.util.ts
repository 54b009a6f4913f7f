/*
 * Keeps the stored combos of an order in step with its lines, and reads them back with the
 * products chosen in them. atualiza gathers the lines, the saved combos and the chosen products,
 * lets combosGanhos decide what is earned, then deletes what was lost and writes the rest. le only
 * reads, so it shows the state that the last atualiza stored. Both begin with combosDaConta, and
 * an empty list there ends them at once.
 */
import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { html } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import { paramIn } from '../../public/providers/banco/condicao';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { soma } from '../../public/util/soma';
import { IntegracaoDaConta } from '../contrato/integracao-da-conta';
import type { LinhaDe } from '../model/linha';
import { EnumStatusPedido, type PedidoTempModel } from '../model/pedido.model';
import { type AlternativaDeCombo, combosGanhos, EXCLUSIVO } from '../regras/combos';
import { ehBonificacao } from '../regras/tipo-de-venda';
import { unidadesDaLinha } from '../regras/unidades';
import { ClienteRepository } from '../repositories/cliente.repository';
import { ComboDeTbonRepository } from '../repositories/combo-de-tbon.repository';
import { ItemPedidoTempRepository } from '../repositories/item-pedido-temp.repository';
import {
  ItensComboPedidoTempRepository,
  type ProdutoDoCombo,
} from '../repositories/itens-combo-pedido-temp.repository';
import { LeUmaVez } from '../repositories/le-uma-vez';
import {
  ComboCabRepository,
  ComboDeTvDaRepository,
  ComboPedidoTempRepository,
} from '../repositories/repositorios-simples';
import { SubpedidosRepository } from '../repositories/subpedidos.repository';

export type ComboDoPedido = LinhaDe<'COMBO_PEDIDO_TEMP'>;

export interface CombosDoPedido {
  combos: readonly ComboDoPedido[];
  /** What was chosen in them. */
  produtos: readonly ProdutoDoCombo[];
  alternativas: readonly AlternativaDeCombo[];
}

/** The combos that an order earns with what it sells. What is given away earns none. */
@Service()
export class ComboPedidoBonificacaoUtil {
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly leUmaVez = inject(LeUmaVez);
  private readonly comboCabRepository = inject(ComboCabRepository);
  private readonly comboDeTbonRepository = inject(ComboDeTbonRepository);
  private readonly comboDeTvDaRepository = inject(ComboDeTvDaRepository);
  private readonly comboRepository = inject(ComboPedidoTempRepository);
  private readonly itensRepository = inject(ItensComboPedidoTempRepository);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly subpedidosRepository = inject(SubpedidosRepository);
  private readonly messageService = inject(MessageService);

  /** Undefined where the account has no combos. */
  async le(pedidoTempId: number): Promise<CombosDoPedido | undefined> {
    if (!(await this.combosDaConta()).length) return undefined;
    const [combos, produtos] = await Promise.all([
      this.comboRepository.findAllByOrderingBy(['descricao', 'id'], { pedidoTempId }),
      this.itensRepository.findAllWithWhereProdutosCombo(pedidoTempId),
    ]);
    // Alternatives matter only between two or more exclusive combos; with none or one the query is
    // skipped and the list is empty.
    const exclusivos = combos.filter(({ tipoCombo }) => tipoCombo === EXCLUSIVO).length;
    const alternativas =
      exclusivos > 1 ? await this.comboDeTbonRepository.findAlternativas(pedidoTempId, EXCLUSIVO) : [];
    return { combos, produtos, alternativas };
  }

  /** Brings them in line with the stored lines of an open order. One that is lost goes with its products. */
  async atualiza(pedido: PedidoTempModel): Promise<void> {
    const { id: pedidoTempId, clienteId, statusPedido } = pedido;
    // An order in another state gets an empty list and returns below, so its stored combos stay as
    // they are.
    const combos = statusPedido === EnumStatusPedido.ABERTO ? await this.combosDaConta() : [];
    if (!combos.length) return;
    // A bonus order counts as having no lines, so nothing it sells can earn a combo. The client is
    // read through leUmaVez under a key with his id, which keeps clients apart.
    const [linhas, salvos, escolhidos, cliente] = await Promise.all([
      ehBonificacao(pedido) ? [] : this.itemPedidoTempRepository.findAllBy({ pedidoTempId }),
      this.comboRepository.findAllBy({ pedidoTempId }),
      this.itensRepository.findAllBy({ pedidoTempId }),
      this.leUmaVez.le(`cliente ${clienteId}`, () => this.clienteRepository.findOne(clienteId)),
    ]);
    // The chosen products are looked up along with the sold ones, because combosGanhos receives
    // both and needs their combo rows too.
    const vendidos = await this.comboDeTvDaRepository.findAllBy({
      codCliTipo: cliente?.codCliTipo ?? '',
      produtoId: paramIn([...linhas, ...escolhidos].map(({ produtoId }) => produtoId)),
    });
    // Each line carries its quantity converted to units by unidadesDaLinha, so that lines sold in
    // different packings can be counted together.
    const ganhos = combosGanhos({
      combos,
      vendidos,
      linhas: linhas.map((linha) => ({ ...linha, unidades: unidadesDaLinha(linha, this.flags) })),
      escolhidos,
    });
    // Saved combos whose code is no longer among the earned ones. With no combo earned, that is
    // all of them.
    const perdidos = salvos.filter(({ codigoCombo }) => !ganhos.some(({ codCombo }) => codCombo === codigoCombo));
    // One at a time, and before the writes below: if a deletion fails, neither the batch nor the
    // message follows.
    for (const { codigoCombo } of perdidos) {
      await this.subpedidosRepository.excluir('COMBO', [pedidoTempId], codigoCombo);
    }
    await this.banco.executeBatch(
      ganhos.map(({ codCombo: codigoCombo, tipoCombo, descricao, quantidadeDisponivel }) => {
        // The combo's code ties the earned combo to its saved row and to its chosen products. A
        // combo earned for the first time has no saved row.
        const salvo = salvos.find((combo) => combo.codigoCombo === codigoCombo);
        const doCombo = escolhidos.filter((produto) => produto.codigoCombo === codigoCombo);
        // Counted anew from the chosen products on each run: two of them with 2 and 3 give 5, and
        // none gives 0.
        const quantidadeUtilizada = soma(doCombo, ({ quantidadeComprada }) => quantidadeComprada);
        const colunas = { tipoCombo, descricao, quantidadeDisponivel, quantidadeUtilizada };
        // A saved combo keeps its id and only has its figures renewed; a new one is inserted with
        // its order and code.
        return salvo
          ? this.comboRepository.sqlUpdate({ id: salvo.id, ...colunas })
          : this.comboRepository.sqlInsert({ pedidoTempId, codigoCombo, ...colunas });
      }),
    );
    // Uses the quantities as they were read before the deletion. A lost combo from which nothing
    // had been taken goes without a message.
    this.avisa(perdidos.filter(({ quantidadeUtilizada }) => quantidadeUtilizada > 0));
  }

  /** The client was perhaps promised these products. Nothing waits for the answer. */
  private avisa(perdidos: readonly ComboDoPedido[]): void {
    if (!perdidos.length) return;
    const linhas = perdidos.map(
      ({ descricao, quantidadeUtilizada }) => html`<b>${descricao}</b>: ${quantidadeUtilizada} un/cx<br />`,
    );
    const texto = html`O pedido perdeu combos, e com eles os produtos bonificados:<br /><br />${linhas}`;
    void this.messageService.alertaComOk('atencao', texto);
  }

  private async combosDaConta(): Promise<readonly LinhaDe<'COMBOCAB'>[]> {
    const { combos, abaBonificacoes } = this.integracaoDaConta.atual;
    // All three switches must be on: the account's combos, its bonus tab and the bonus flag.
    // Otherwise the combo table is not even read.
    if (!combos || !abaBonificacoes || !this.flags.usaBonificacao) return [];
    // The key is fixed because the list is the same for every order and client.
    return this.leUmaVez.le('combos', () => this.comboCabRepository.findAllBySeExiste({}));
  }
}
