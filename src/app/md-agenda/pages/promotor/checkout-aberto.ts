import { inject, Service } from '@angular/core';
import {
  CheckoutPassoRepository,
  CheckoutPassoTempRepository,
  CheckoutTempRepository,
} from '../../../md-brivalo/repositories/repositorios-simples';
import type { LinhaDe } from '../../../md-brivalo/model/linha';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { ExternoUtil } from '../../../public/conta/externo.util';
import { ApiService, FalhaServidor } from '../../../public/lib/zumel/api.service';
import { DateUtil } from '../../../public/util/date.util';
import { Fila } from '../../../public/util/fila';
import { novoUuid } from '../../../public/util/novo-uuid';

export type CheckoutTempModel = LinhaDe<'CHECKOUT_TEMP'>;
export type PassoDoCheckout = LinhaDe<'CHECKOUT_PASSO_TEMP'>;

const IMAGENS = ['imagem1', 'imagem2', 'imagem3', 'imagem4', 'imagem5'] as const;
export const FOTOS_POR_PASSO = IMAGENS.length;

export function passoComFotos(fotos: readonly string[]): Partial<PassoDoCheckout> {
  return Object.fromEntries(IMAGENS.map((imagem, i) => [imagem, fotos[i] ?? '']));
}

export function fotosDoPasso(passo: PassoDoCheckout): string[] {
  return IMAGENS.map((imagem) => passo[imagem]).filter(Boolean);
}

/** The check-out that the promoter is filling in. It is kept on the device until the server has it. */
@Service()
export class CheckoutAberto {
  private readonly api = inject(ApiService);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly checkoutPassoRepository = inject(CheckoutPassoRepository);
  private readonly checkoutPassoTempRepository = inject(CheckoutPassoTempRepository);
  private readonly checkoutTempRepository = inject(CheckoutTempRepository);
  private readonly dateUtil = inject(DateUtil);
  private readonly externoUtil = inject(ExternoUtil);
  /** Answers may come faster than they are stored. The check-out leaves with all of them. */
  private readonly fila = new Fila();
  /** By step. While one writing is under way, letters gather for the next. */
  private readonly respostas = new Map<number, Partial<PassoDoCheckout>>();

  busca(): Promise<CheckoutTempModel | undefined> {
    return this.checkoutTempRepository.findFirst();
  }

  passos({ checkoutId }: CheckoutTempModel): Promise<PassoDoCheckout[]> {
    return this.checkoutPassoTempRepository.findAllByOrderingBy(['id'], { checkoutId });
  }

  /** One that is open already, from another window of the app, goes on instead. */
  async comeca({ id: checkoutId, descricao }: { id: number; descricao: string }): Promise<void> {
    if (await this.busca()) return;
    const passos = await this.checkoutPassoRepository.findAllByOrderingBy(['ordem', 'id'], { checkoutId });
    // The steps first: with the form itself the check-out is open.
    await this.checkoutPassoTempRepository.deleteWithWhere('1 = 1');
    for (const passo of passos) {
      const { id: checkoutPassoId, descricao: doPasso } = passo;
      await this.checkoutPassoTempRepository.insert({ checkoutId, checkoutPassoId, descricao: doPasso });
    }
    await this.checkoutTempRepository.insert({
      checkoutId,
      descricao,
      dataResposta: this.dateUtil.getDataHoraFormatadaUSA(),
      clienteId: 0,
      nomeCliente: '',
      vendedorId: this.cargaInicialUtil.dadosGerais.vendedorEscolhido.vendedorId,
      uuid: novoUuid(),
    });
  }

  muda(checkout: CheckoutTempModel, colunas: Partial<CheckoutTempModel>): Promise<CheckoutTempModel> {
    return this.checkoutTempRepository.update({ ...colunas, id: checkout.id });
  }

  /** The check-out is of the day on which it was answered last. */
  responde({ id }: PassoDoCheckout, resposta: Partial<PassoDoCheckout>): Promise<void> {
    this.respostas.set(id, { ...this.respostas.get(id), ...resposta });
    return this.fila.naVez(async () => {
      const novas = [...this.respostas];
      if (!novas.length) return;
      this.respostas.clear();
      for (const [id, resposta] of novas) await this.checkoutPassoTempRepository.update({ ...resposta, id });
      const aberto = await this.busca();
      if (aberto) await this.muda(aberto, { dataResposta: this.dateUtil.getDataHoraFormatadaUSA() });
    });
  }

  /** False when the server has had it since an earlier try, whose answer got lost: later changes do not go. */
  envia({ id }: CheckoutTempModel): Promise<boolean> {
    return this.fila.naVez(async () => this.enviaGuardado(await this.checkoutTempRepository.findOne(id)));
  }

  private async enviaGuardado(checkout: CheckoutTempModel | undefined): Promise<boolean> {
    // Another window has sent it.
    if (!checkout) return true;
    const { id: _, uuid, nomeCliente: __, ...corpo } = checkout;
    const url = `${this.externoUtil.ipZeltTecnologia}api/promotorCheckout/salvar`;
    const inteiro = { ...corpo, passos: await this.passos(checkout) };
    const comMudancas = await this.api.post(url, inteiro, { chave: uuid, exige: 'id' }).then(
      () => true,
      (erro: unknown) => {
        if (erro instanceof FalhaServidor && erro.status === 409 && erro.explicado) return false;
        throw erro;
      },
    );
    await this.descarta(checkout);
    return comMudancas;
  }

  /** Another window may have been quicker: the steps are those of its next check-out then. */
  async descarta({ id }: CheckoutTempModel): Promise<void> {
    if (!(await this.checkoutTempRepository.findOne(id))) return;
    await this.checkoutTempRepository.delete(id);
    await this.checkoutPassoTempRepository.deleteWithWhere('1 = 1');
  }
}
