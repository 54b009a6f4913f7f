/*
 * Sends refuellings that are still marked as unsent, each in two requests: first the data, then
 * the photos under the id that the server gave. The row is marked as sent only when both are
 * through, so a failure in between brings the whole refuelling round again under the same key.
 * Deleting works only while the row has not left the device, and takes the photos along.
 */
import { inject, Service } from '@angular/core';
import { base64De } from '../../public/aparelho/base64';
import { ImagensGuardadas } from '../../public/aparelho/imagens-guardadas';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { GenericVtxService } from '../../public/lib/zumel/generic.service';
import { FilaDeEnvio } from '../../public/util/fila-de-envio';
import { SaidaDoAparelho } from '../../public/util/saida-do-aparelho';
import { AbastecimentoRepository } from '../repositories/abastecimento.repository';
import type { LinhaDaAgenda } from '../repositories/generic-agenda.repository';

type Abastecimento = LinhaDaAgenda<'ABASTECIMENTO'>;

export const PASTA_DE_FOTOS = 'imgAgenda';

/** Of the first photo; the others have "-1", "-2" and so on behind it. One stop may fill in two fuels. */
export function fotoDoAbastecimento({ placa, kmAtual, uuid }: Pick<Abastecimento, 'placa' | 'kmAtual' | 'uuid'>) {
  // Plate ABC1D23 at 50 with the uuid gasolina gives ABC1D23_50_gasolina.
  return `${placa}_${kmAtual}_${uuid}`;
}

/** Sends refuellings with their photos to the gateway: at once, and what fails with the next synchronisation. */
@Service()
export class SyncAbastecimentoService extends GenericVtxService {
  private readonly abastecimentoRepository = inject(AbastecimentoRepository);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly imagensGuardadas = inject(ImagensGuardadas);
  private readonly saidaDoAparelho = inject(SaidaDoAparelho);
  private readonly fila = new FilaDeEnvio<Abastecimento>(
    () => this.abastecimentoRepository.findAllBy({ enviado: 0 }),
    async (abastecimento) => {
      await this.envia(abastecimento);
      // Not reached when the data or the photos fail; the row then keeps enviado 0 and is found by
      // the next run.
      await this.abastecimentoRepository.update({ id: abastecimento.id, enviado: 1 });
    },
  );

  async enviaPendentes(): Promise<void> {
    await this.fila.corre();
  }

  /** With its photos. False: it has been on its way meanwhile. */
  async exclui(abastecimento: Abastecimento): Promise<boolean> {
    // The condition sits in the delete itself, so a row that has left meanwhile survives it, and
    // finding it afterwards means that nothing was deleted. The photos go only after the row is
    // gone.
    await this.abastecimentoRepository.deleteBy({ id: abastecimento.id, naoSaiu: 1 });
    if (await this.abastecimentoRepository.findOne(abastecimento.id)) return false;
    await this.imagensGuardadas.apagaTodas(PASTA_DE_FOTOS, await this.nomeDasFotos(abastecimento));
    return true;
  }

  /** What the names of its photos begin with. Some phones still have photos without the key. */
  async nomeDasFotos(abastecimento: Pick<Abastecimento, 'placa' | 'kmAtual' | 'uuid'>): Promise<string> {
    const nome = fotoDoAbastecimento(abastecimento);
    const semChave = `${abastecimento.placa}_${abastecimento.kmAtual}`;
    const existe = (foto: string) => this.imagensGuardadas.existe(PASTA_DE_FOTOS, foto);
    // The name without the key is taken only if no photo has the full one; with neither present
    // the full name is returned.
    return !(await existe(nome)) && (await existe(semChave)) ? semChave : nome;
  }

  private async envia(guardado: Abastecimento): Promise<void> {
    // The local id is renamed because the server's answer brings another one, which the photos
    // need.
    const { id: daqui, enviado, naoSaiu, uuid, ...abastecimento } = guardado;
    const { vendedorId } = this.cargaInicialUtil.dadosGerais.vendedorEscolhido;
    const gateway = this.cargaInicialUtil.enderecoVtx;
    const registro = { ...abastecimento, isParticular: Boolean(abastecimento.isParticular), vendedorId };
    const url = `${gateway}api/abastecimento/salvar/`;
    // Clearing naoSaiu belongs before the post: from then on exclui leaves the row alone.
    await this.saidaDoAparelho.anota(guardado, url, () =>
      this.abastecimentoRepository.update({ id: daqui, naoSaiu: 0 }),
    );
    const { id } = await this.postOptions<{ id: number }>(url, registro, {
      chave: uuid,
      semLoader: true,
      exige: 'id',
    });
    // The uuid was taken out of the body above, and the photo names need it back.
    const nome = await this.nomeDasFotos({ ...abastecimento, uuid });
    const enderecos = await this.imagensGuardadas.enderecosDe(PASTA_DE_FOTOS, nome);
    if (!enderecos.length) return;
    // One unreadable photo rejects them all, so no receipt goes out with a part of its pictures.
    const imagens = await Promise.all(enderecos.map(fotoEmBase64));
    const comprovante = { ...registro, id, imagens };
    await this.postOptions(`${gateway}api/abastecimento/sync/comprovante/`, comprovante, { semLoader: true });
  }
}

async function fotoEmBase64(url: string): Promise<string> {
  const resposta = await fetch(url, { credentials: 'include' });
  // fetch does not reject on an HTTP error, and the body of an error page would otherwise go out
  // as a photo.
  if (!resposta.ok) throw new Error('A foto do abastecimento não foi lida.');
  return base64De(await resposta.blob());
}
