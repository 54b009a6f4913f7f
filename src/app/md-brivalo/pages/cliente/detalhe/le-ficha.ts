/*
 * Gathers what several tables hold about one client into a single object. The first reads run side
 * by side; the names of the terms need a second round, because their codes stand in the client's
 * row. Nothing is kept between calls, and one failing read rejects the whole record.
 */
import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { DateUtil } from '../../../../public/util/date.util';
import type {
  ClienteContatoModel,
  ClienteDocumentoModel,
  ClienteEnderecoModel,
  ClienteFinanceiroModel,
  ClienteModel,
} from '../../../model/cliente.model';
import { alvarasVencidos } from '../../../regras/documentos';
import { ClienteRepository } from '../../../repositories/cliente.repository';
import { PrazoRepository } from '../../../repositories/prazo.repository';
import { ClienteContatoRepository, ClienteEnderecoRepository } from '../../../repositories/repositorios-simples';

/** What the device knows of a client. Of a client who has left the account only the orders and bills may be there. */
export interface FichaDoCliente {
  /**
   * Missing when no row is found. The terms are then missing too, while contacts, address and
   * documents are still read by the client's id.
   */
  cliente?: ClienteModel;
  clienteFinanceiro?: ClienteFinanceiroModel;
  clienteContato: readonly ClienteContatoModel[];
  clienteEndereco?: ClienteEnderecoModel;
  clienteDocumento: readonly ClienteDocumentoModel[];
  /** Kinds of documents. */
  documentosVencidos: readonly string[];
  /** Names of the client's usual terms. */
  prazoEtico?: string;
  prazoGenerico?: string;
}

@Service()
export class LeFicha {
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly contatoRepository = inject(ClienteContatoRepository);
  private readonly enderecoRepository = inject(ClienteEnderecoRepository);
  private readonly prazoRepository = inject(PrazoRepository);
  private readonly dateUtil = inject(DateUtil);
  private readonly flags = inject(ValidaFlagsUtil);

  async le(clienteId: number): Promise<FichaDoCliente> {
    // `[clienteFinanceiro]` takes the first row of its list and is undefined when the list is
    // empty.
    const [cliente, [clienteFinanceiro], clienteContato, clienteEndereco, clienteDocumento] = await Promise.all([
      this.clienteRepository.findOne(clienteId),
      this.clienteRepository.findAllDoCliente('cliente_financeiro', clienteId),
      this.contatoRepository.findAllBy({ clienteId }),
      this.enderecoRepository.findOneBy({ clienteId }),
      this.clienteRepository.findAllDoCliente('cliente_documento', clienteId),
    ]);
    // The results keep the order of the codes, so the two names cannot change places. Without a
    // client both codes are undefined and no query is made.
    const [prazoEtico, prazoGenerico] = await Promise.all(
      [cliente?.prazoIdEtico, cliente?.prazoIdGenerico].map((codigo) => this.nomeDoPrazo(codigo)),
    );
    // Contacts without text are left out, so no blank entry reaches the screen. With
    // `consideraAlvara` off the list of expired kinds is empty, whatever the dates of the
    // documents say.
    return {
      cliente,
      clienteFinanceiro,
      clienteContato: clienteContato.filter(({ contato }) => contato),
      clienteEndereco,
      clienteDocumento,
      documentosVencidos: this.flags.consideraAlvara
        ? alvarasVencidos(clienteDocumento, this.dateUtil.hoje(), this.flags)
        : [],
      prazoEtico,
      prazoGenerico,
    };
  }

  private async nomeDoPrazo(codigoPrazo: number | null | undefined): Promise<string | undefined> {
    // `== null` catches null and undefined but lets a code of 0 through to the query. A code that
    // is not found gives undefined as well.
    return codigoPrazo == null ? undefined : (await this.prazoRepository.findOneBy({ codigoPrazo }))?.descricao;
  }
}
