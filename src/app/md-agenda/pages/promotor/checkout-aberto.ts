import { inject, Service } from '@angular/core';
import {
  type CheckoutTempModel,
  CheckoutTempRepository,
  type PassoDoCheckout,
} from '../../../md-brivalo/repositories/checkout-temp.repository';
import {
  CheckoutPassoRepository,
  CheckoutPassoTempRepository,
} from '../../../md-brivalo/repositories/repositorios-simples';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { DateUtil } from '../../../public/util/date.util';
import { Fila } from '../../../public/util/fila';
import { novoUuid } from '../../../public/util/novo-uuid';
import { EnvioDeCheckouts } from '../../sync/envio-de-checkouts';

const IMAGENS = ['imagem1', 'imagem2', 'imagem3', 'imagem4', 'imagem5'] as const;
export const FOTOS_POR_PASSO = IMAGENS.length;

export function passoComFotos(fotos: readonly string[]): Partial<PassoDoCheckout> {
  return Object.fromEntries(IMAGENS.map((imagem, i) => [imagem, fotos[i] ?? '']));
}

export function fotosDoPasso(passo: PassoDoCheckout): string[] {
  return IMAGENS.map((imagem) => passo[imagem]).filter(Boolean);
}

/** The check-out that the promoter is filling in. Once it is finished, the next one can begin. */
@Service()
export class CheckoutAberto {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly checkoutPassoRepository = inject(CheckoutPassoRepository);
  private readonly checkoutPassoTempRepository = inject(CheckoutPassoTempRepository);
  private readonly checkoutTempRepository = inject(CheckoutTempRepository);
  private readonly dateUtil = inject(DateUtil);
  private readonly envioDeCheckouts = inject(EnvioDeCheckouts);
  /** Answers may come faster than they are stored. The check-out leaves with all of them. */
  private readonly fila = new Fila();
  /** By step. While one writing is under way, letters gather for the next. */
  private readonly respostas = new Map<number, Partial<PassoDoCheckout>>();

  busca(): Promise<CheckoutTempModel | undefined> {
    return this.checkoutTempRepository.findAberto();
  }

  passos(checkout: CheckoutTempModel): Promise<PassoDoCheckout[]> {
    return this.checkoutTempRepository.findPassos(checkout);
  }

  /** One that is open already, from another window of the app, goes on instead. */
  async comeca({ id: checkoutId, descricao }: { id: number; descricao: string }): Promise<void> {
    if (await this.busca()) return;
    const passos = await this.checkoutPassoRepository.findAllByOrderingBy(['ordem', 'id'], { checkoutId });
    const checkout = {
      checkoutId,
      descricao,
      dataResposta: this.dateUtil.getDataHoraFormatadaUSA(),
      clienteId: 0,
      nomeCliente: '',
      vendedorId: this.cargaInicialUtil.dadosGerais.vendedorEscolhido.vendedorId,
      uuid: novoUuid(),
      naoSaiu: 1,
    };
    await this.checkoutTempRepository.comeca(
      checkout,
      passos.map(({ id: checkoutPassoId, descricao }) => ({ checkoutId, checkoutPassoId, descricao })),
    );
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

  /** What became of it: it is with the server, waits for a connection, or was refused and is open again. */
  async finaliza(checkout: CheckoutTempModel): Promise<'enviado' | 'espera' | 'recusado'> {
    await this.fila.naVez(() => this.checkoutTempRepository.finaliza(checkout));
    await this.envioDeCheckouts.enviaPendentes();
    const ficou = await this.checkoutTempRepository.findOne(checkout.id);
    if (!ficou) return 'enviado';
    return ficou.finalizado ? 'espera' : 'recusado';
  }

  descarta(checkout: CheckoutTempModel): Promise<void> {
    return this.checkoutTempRepository.exclui(checkout);
  }
}
