import { AGENDA_TRABALHO } from '../../esquema/agenda';
import type { Colunas } from '../../esquema/tabela';
import { VENDAS_TRABALHO } from '../../esquema/vendas-aparelho';
import { VISITAS_TRABALHO } from '../../esquema/visitas';
import type { GrupoDeTabelas } from './banco/banco-sqlite';

function grupos<T extends Readonly<Record<string, Colunas>>>(
  tabelas: T,
  nomes: readonly (readonly (keyof T & string)[])[],
  indices: Partial<Record<keyof T & string, readonly string[]>> = {},
): GrupoDeTabelas[] {
  return nomes.map((grupo) => ({
    tabelas: Object.fromEntries(grupo.map((nome) => [nome, tabelas[nome]])),
    indices: indices as GrupoDeTabelas['indices'],
  }));
}

export const GRUPOS_VENDAS = grupos(
  VENDAS_TRABALHO,
  [
    ['PEDIDO_TEMP_AUDITORIA'],
    ['pedido_temp_ol'],
    ['item_pedido_temp_ol'],
    ['KIT_PEDIDO_TEMP', 'ITEM_KIT_PEDIDO_TEMP', 'brinde_item_kit_pedido_temp'],
    ['pedido_bonificacao_temp', 'ITEM_PEDIDO_BONIFICACAO_TEMP'],
    ['CHECKOUT_TEMP', 'CHECKOUT_PASSO_TEMP'],
    ['pedido_super_oferta_temp', 'item_pedido_super_oferta_temp'],
    ['pedido_negociacao_temp', 'item_pedido_negociacao_temp'],
    ['COMBO_PEDIDO_TEMP', 'ITENS_COMBO_PEDIDO_TEMP'],
    ['assinatura_digital_pedido_temp'],
    ['rastreamento_pedido_temp'],
    ['pedido_n_empresa_temp'],
    ['PRAZOS_OL_TEMP'],
    ['justificativa_produto_temp'],
    ['item_troca_pedido_temp'],
    ['CONTAGEM_PRODUTO_TEMP'],
    ['CADASTRO_CLIENTE_TEMP'],
    ['RASCUNHO_FORMULARIO'],
    ['recebimento_titulos_cliente'],
  ],
  {
    pedido_temp_ol: ['pedidoTempId, fabricanteId'],
    item_pedido_temp_ol: ['pedidoTempId, produtoId'],
    ITENS_COMBO_PEDIDO_TEMP: ['pedidoTempId'],
  },
);

/** Created by the bonus screen of the accounts that pay a bonus from budgets. */
export const GRUPO_BONIFICACAO_VERBA = grupos(VENDAS_TRABALHO, [['bonificacao_verba_pedido']]);

export const GRUPOS_AGENDA = grupos(AGENDA_TRABALHO, [['MARCACAO_AVULSA'], ['ABASTECIMENTO'], ['AGENDA_ENVIO']]);

export const GRUPOS_VISITAS = grupos(VISITAS_TRABALHO, [
  ['AGENDAMENTO_VISITAS'],
  ['VISITAS'],
  ['PRODUTOS_VISITA'],
  ['FICHA_TECNICA'],
  ['MUNICIPIOS_VISITA'],
  ['CLIENTES_VISITA'],
  ['ARQUIVOS_VISITAS'],
]);
