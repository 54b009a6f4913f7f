/*
 * Fills the lookup tables with short fixed lists: kinds of operation, payment, freight, visit
 * days, reasons, municipalities and parameters. Nothing here is drawn at random or depends on
 * clients, products or orders, so it can run before those exist. Rows go straight to
 * gerador.insere, which gives a left-out column its empty value and numbers a left-out id in the
 * order of insertion.
 */
import { CIDADES, OUTROS_MUNICIPIOS, semAcentos } from './cidades.ts';
import type { Gerador } from './gerador.ts';
import { GRUPO_SEM_NEGOCIACAO } from './vinculos.ts';

/**
 * These two wrap plain texts into rows with a single column; the order of the texts decides the
 * ids, so a new text belongs at the end.
 */
const comoNome = (nomes: readonly string[]) => nomes.map((nome) => ({ nome }));
export const comoDescricao = (descricoes: readonly string[]) => descricoes.map((descricao) => ({ descricao }));

/** What the order and the registration of a client offer to choose from. */
export function geraEscolhas(gerador: Gerador): void {
  // The ids are written out here instead of being left to the numbering, and codigoPrazo repeats
  // prazoId in each row.
  gerador.insere('tipo_operacao', [
    { id: 21, codigo: '1', descricao: 'VENDA', codigoPrazo: 3, prazoId: 3, padrao: 1, vendaFiscal: 1 },
    { id: 22, codigo: '2', descricao: 'VENDA FUTURA', codigoPrazo: 6, prazoId: 6, vendaFiscal: 2 },
    { id: 23, codigo: '3', descricao: 'BONIFICAÇÃO', codigoPrazo: 9, prazoId: 9, vendaFiscal: 3 },
  ]);
  gerador.insere('FORMA_PAGAMENTO', comoDescricao(['BOLETO', 'PIX', 'CARTÃO', 'DEPÓSITO']));
  gerador.insere('AGENTE_COBRADOR', comoDescricao(['CARTEIRA', 'COBRANÇA BANCÁRIA', 'COBRANÇA JURÍDICA']));
  gerador.insere('TIPO_FATURAMENTO', comoNome(['NORMAL', 'ENTREGA FUTURA', 'CONSIGNAÇÃO']));
  gerador.insere('TIPO_FRETE', comoNome(['CIF - POR CONTA DO REMETENTE', 'FOB - POR CONTA DO DESTINATÁRIO']));
  gerador.insere('TIPO_TRANSPORTE', comoDescricao(['FROTA PRÓPRIA', 'TRANSPORTADORA', 'CLIENTE RETIRA']));
  gerador.insere('JUSTIFICATIVAS', comoDescricao(['SEM ESTOQUE NO CLIENTE', 'PREÇO ALTO', 'COMPROU DO CONCORRENTE']));
  gerador.insere('DIA_VISITA_NOVO_CLIENTE', [
    { diaId: 1, diaNome: 'SEGUNDA-FEIRA' },
    { diaId: 2, diaNome: 'TERÇA-FEIRA' },
    { diaId: 3, diaNome: 'QUARTA-FEIRA' },
    { diaId: 4, diaNome: 'QUINTA-FEIRA' },
    { diaId: 5, diaNome: 'SEXTA-FEIRA' },
  ]);
  gerador.insere(
    'TIPO_NOVO_CLIENTE',
    ['FARMÁCIA', 'PERFUMARIA', 'HOSPITAL', 'CLÍNICA', 'OUTROS'].map((tipoNome) => ({ tipoNome })),
  );
  gerador.insere('TIPO_PEDIDO', [
    { cod: 11, nome: 'REPOSIÇÃO' },
    { cod: 12, nome: 'LANÇAMENTO' },
    { cod: 13, nome: 'LICITAÇÃO' },
  ]);
  gerador.insere('EXPEDICAO', [
    { expedicaoId: 1, nome: 'ENTREGA' },
    { expedicaoId: 2, nome: 'RETIRADA NO BALCÃO' },
  ]);
  gerador.insere('PORTADOR', [
    { portadorId: 10, nome: 'BANCO' },
    { portadorId: 20, nome: 'CARTEIRA' },
  ]);
  gerador.insere('MOTIVO_TROCA', [
    { codigo: '01', descricao: 'PRODUTO VENCIDO' },
    { codigo: '02', descricao: 'EMBALAGEM AVARIADA' },
    { codigo: '03', descricao: 'ERRO DE SEPARAÇÃO' },
  ]);
  // The names lose their accents and the code becomes text, whereas CIDADE_VALOR_PEDIDO below
  // keeps the same codigo as it stands in the list.
  gerador.insere(
    'MUNICIPIOS',
    [...CIDADES, ...OUTROS_MUNICIPIOS].map(({ nome, uf, codigo }) => {
      return { uf, nomeMun: semAcentos(nome), codMun: String(codigo) };
    }),
  );
  // The minimum order grows by 25 with the position of the city: 150 for the first, 175 for the
  // second, 200 for the third. Only CIDADES get one, not OUTROS_MUNICIPIOS.
  gerador.insere(
    'CIDADE_VALOR_PEDIDO',
    CIDADES.map(({ codigo }, i) => ({ cidadeId: codigo, valorMinimoPedido: 150 + i * 25 })),
  );
  // Forms that a promoter fills in at a store.
  gerador.insere('CHECKOUT', comoDescricao(['GÔNDOLA DE HIGIENE E BELEZA', 'PONTO EXTRA DE GENÉRICOS']));
  // The ids 1 and 2 are those that the two CHECKOUT rows above receive by numbering. A third form
  // needs its id added here, or it has no steps. Each form gets the same three steps, with ordem
  // from 1 to 3.
  gerador.insere(
    'CHEKOUT_PASSO',
    [1, 2].flatMap((checkoutId) =>
      ['FOTO ANTES DA ARRUMAÇÃO', 'FOTO DEPOIS DA ARRUMAÇÃO', 'PREÇOS NA GÔNDOLA'].map((descricao, i) => {
        return { checkoutId, descricao, ordem: i + 1 };
      }),
    ),
  );
  // Values are text even where they hold a number. The group comes from the constant in
  // vinculos.ts, so that a change there reaches this parameter too.
  gerador.insere('parametros', [
    { chave: 'FORN_FORA_RENTABILIDADE', valor: '36' },
    { chave: 'GRUPOS_SEM_RENTABI', valor: String(GRUPO_SEM_NEGOCIACAO) },
    { chave: 'ID_TIPO_PRAZO_OUTROS', valor: '9' },
  ]);
}
