/*
 * Fills four tables of sales restrictions by picking from the products and clients already
 * generated and passing the rows to the generator. A restriction names a product, a client, or a
 * client with a product group, manufacturer or promotion.
 */
import { type Cliente, vendeControlados } from './clientes.ts';
import type { Gerador } from './gerador.ts';
import { CODIGO_DO_GRUPO, type Produto } from './produtos.ts';
import { umEmCada } from './sorteio.ts';

/** What may not be sold, and to whom. */
export function geraBloqueios(gerador: Gerador, produtos: readonly Produto[], clientes: readonly Cliente[]): void {
  // Ids divisible by 3, such as 1002. documentosDe applies the same rule, so these clients also
  // lack the licence among their documents.
  const semLicenca = clientes.filter(({ id }) => !vendeControlados(id));
  gerador.insere(
    'RESTRICAO_VENDA',
    produtos.filter(umEmCada(150)).map(({ id }) => {
      return { produtoId: id, empresaId: 1, mensagem: 'Venda somente em embalagem fechada.' };
    }),
  );
  gerador.insere(
    'OBSTACULO_VENDA_GRUPO',
    semLicenca.map(({ id }) => {
      return {
        codigoGrupoProduto: CODIGO_DO_GRUPO.CONTROLADOS,
        clienteId: id,
        mensagem: 'Cliente sem licença para controlados.',
      };
    }),
  );
  gerador.insere(
    'BLOQUEIO_FORNECEDOR',
    clientes.filter(umEmCada(60)).map(({ id }) => {
      return { fabricanteId: 9, clienteId: id, mensagem: 'Fornecedor atende este cliente diretamente.' };
    }),
  );
  gerador.insere(
    'OBSTACULO_VENDA',
    clientes.filter(umEmCada(60)).map(({ id }) => {
      return { promocaoId: 503, clienteId: id, mensagem: 'Cliente já usou esta promoção.' };
    }),
  );
}
