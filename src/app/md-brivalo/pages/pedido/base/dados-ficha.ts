/*
 * Gathers in one object what the order header shows about a client: his general record, the
 * clients of his group without credit, his bill balances and an image. LeFichaDoPedido starts the
 * four reads together and merges their results into a FichaDoPedido.
 */
import { inject, Service } from '@angular/core';
import { Base64ImgUtil } from '../../../../public/aparelho/base64-img.util';
import {
  type ClienteDoGrupo,
  GrupoClienteFinanceiroRepository,
} from '../../../repositories/grupo-cliente-financeiro.repository';
import { TituloRepository } from '../../../repositories/titulo.repository';
import { type FichaDoCliente, LeFicha } from '../../cliente/detalhe/le-ficha';

/** What the seller should know of a client before he sells to him. */
export interface FichaDoPedido extends FichaDoCliente {
  /** Clients of his financial group that have no credit left. */
  listaGrupoClienteSemLimite: readonly ClienteDoGrupo[];
  /** Null without such bills. */
  titulosVencidos: number | null;
  titulosAVencer: number | null;
  imagemFixa?: string;
}

@Service()
export class LeFichaDoPedido {
  private readonly leFicha = inject(LeFicha);
  private readonly grupoRepository = inject(GrupoClienteFinanceiroRepository);
  private readonly tituloRepository = inject(TituloRepository);
  private readonly base64ImgUtil = inject(Base64ImgUtil);

  async le(clienteId: number): Promise<FichaDoPedido> {
    // None of the reads needs another's result, so they run side by side. If one fails, the whole
    // call rejects and no partial record is returned.
    const [ficha, listaGrupoClienteSemLimite, saldo, imagemFixa] = await Promise.all([
      this.leFicha.le(clienteId),
      this.grupoRepository.findAllSemLimite(clienteId),
      this.tituloRepository.findSaldoDoCliente(clienteId),
      this.base64ImgUtil.imagemFixa(),
    ]);
    // Later entries win, so a balance field would replace one of the same name in the general
    // record.
    return { ...ficha, ...saldo, listaGrupoClienteSemLimite, imagemFixa };
  }
}
