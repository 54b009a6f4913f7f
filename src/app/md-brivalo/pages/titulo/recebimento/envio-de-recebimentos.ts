/*
 * Stores receipts on the device and sends them to the server through a queue. `registra` writes
 * the row and starts the queue, which takes the waiting rows and gives each to `envia`; the
 * outcome is written back to the row, and callers read it from there. Two columns carry the state:
 * `enviado` says whether a receipt waits, has arrived or was refused, and `naoSaiu` whether it can
 * still be deleted.
 */
import { inject, Service } from '@angular/core';
import { CargaInicialUtil } from '../../../../public/conta/carga-inicial.util';
import { ExternoUtil } from '../../../../public/conta/externo.util';
import { ApiService } from '../../../../public/lib/zumel/api.service';
import { FalhaExplicada } from '../../../../public/lib/zumel/falha-explicada';
import { html } from '../../../../public/lib/zumel/html';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { Relogio } from '../../../../public/relogio';
import { dataDoBanco } from '../../../../public/util/dia';
import { FilaDeEnvio, recusouRegistro } from '../../../../public/util/fila-de-envio';
import { SaidaDoAparelho } from '../../../../public/util/saida-do-aparelho';
import { novoUuid } from '../../../../public/util/novo-uuid';
import { reais } from '../../../../public/util/reais';
import type { TituloModel } from '../../../model/cliente.model';
import {
  EnumEnvioRecebimento,
  type RecebimentoModel,
  RecebimentoTitulosClienteRepository,
} from '../../../repositories/recebimento-titulos-cliente.repository';

/** A bill takes no second receipt until the distributor has booked the first. */
class TituloJaRecebido extends FalhaExplicada {}

/** The way of a receipt to the distributor. It is stored first, and the server counts it once however often it comes. */
@Service()
export class EnvioDeRecebimentos {
  private readonly recebimentoRepository = inject(RecebimentoTitulosClienteRepository);
  private readonly api = inject(ApiService);
  private readonly messageService = inject(MessageService);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly relogio = inject(Relogio);
  private readonly saidaDoAparelho = inject(SaidaDoAparelho);
  private readonly url = `${inject(ExternoUtil).ipZeltTecnologia}api/titulo/recebimento`;

  /**
   * The query runs anew for the queue and picks waiting rows only, in the order of their ids.
   */
  private readonly fila = new FilaDeEnvio<RecebimentoModel>(
    () => this.recebimentoRepository.findAllByOrderingBy(['id'], { enviado: EnumEnvioRecebimento.GUARDADO }),
    (recebimento) => this.envia(recebimento),
  );

  /** The receipt as it stands after its first way to the server. */
  async registra(titulo: TituloModel, valorPago: number): Promise<RecebimentoModel> {
    const anterior = (await this.recebimentoRepository.findAllDosTitulos(titulo.clienteId)).get(titulo.id);
    // A refused receipt does not block the bill; one that waits or has been sent does.
    if (anterior && anterior.enviado !== EnumEnvioRecebimento.RECUSADO) {
      throw new TituloJaRecebido('Este título já tem um recebimento.');
    }
    // Stored as waiting before any request, so a lost connection or a closed app loses nothing.
    // The uuid is stored with it and is thus the same at each attempt.
    const { id } = await this.recebimentoRepository.insert({
      // Without its leading zeros: the column makes a number of it.
      numeroTitulo: titulo.numeroTitulo as unknown as number,
      tituloParcela: titulo.tituloParcela,
      clienteId: titulo.clienteId,
      vendedorId: this.cargaInicialUtil.dadosGerais.vendedorEscolhido.vendedorId,
      saldo: titulo.saldo,
      valorPago,
      dataRecebimento: dataDoBanco(this.relogio.agora()),
      uuid: novoUuid(),
      enviado: EnumEnvioRecebimento.GUARDADO,
      naoSaiu: 1,
    });
    // Sends whatever waits, not just the new receipt. A failed request does not reject here, so
    // the caller has to look at `enviado`.
    await this.enviaGuardados();
    // Read again because `envia` changes the row in the database, not an object held here.
    return (await this.recebimentoRepository.findOne(id)) as RecebimentoModel;
  }

  /** Sends what waits. What does not go waits on. */
  async enviaGuardados(): Promise<void> {
    // The failures are only logged: their rows are still marked as waiting and go with the next
    // run.
    for (const { registro, erro } of await this.fila.corre())
      console.warn('Recebimento não enviado', registro.id, erro);
  }

  /** False: it has been on its way meanwhile. */
  async exclui({ id }: RecebimentoModel): Promise<boolean> {
    // The condition is part of the deletion, so a send that cleared `naoSaiu` a moment ago is
    // respected; a check made beforehand could be out of date.
    await this.recebimentoRepository.deleteBy({ id, naoSaiu: 1 });
    // Looks at the outcome: a row that is gone counts as deleted, whoever removed it.
    return !(await this.recebimentoRepository.findOne(id));
  }

  private async envia(recebimento: RecebimentoModel): Promise<void> {
    const { id, numeroTitulo, tituloParcela, clienteId, vendedorId, valorPago, dataRecebimento, uuid } = recebimento;
    const corpo = { numeroTitulo, tituloParcela, clienteId, vendedorId, valorPago, dataRecebimento };
    // Clears `naoSaiu` ahead of the post. Once a request may have left, even a failure does not
    // prove that the server lacks the receipt, so `exclui` must not remove it any more.
    await this.saidaDoAparelho.anota(recebimento, this.url, () =>
      this.recebimentoRepository.update({ id, naoSaiu: 0 }),
    );
    try {
      await this.api.post(this.url, corpo, { chave: uuid, exige: 'id', semLoader: true });
    } catch (erro) {
      // Anything but a refusal is thrown on to the queue, and the row stays waiting.
      if (!recusouRegistro(erro)) throw erro;
      // Written before the message is shown, so an app closed at the message does not send the
      // refused receipt again.
      await this.recebimentoRepository.update({ id, enviado: EnumEnvioRecebimento.RECUSADO });
      const texto = html`O recebimento de <text>${reais(valorPago)}</text> do título <text>${numeroTitulo}</text>,
        parcela <text>${tituloParcela}</text>, foi recusado pelo servidor!<br /><br />${erro.message}`;
      return this.messageService.alertaComOk('atencao', texto);
    }
    // Reached only after an accepted post. If the app stops just before this, the receipt goes
    // again with the same key.
    await this.recebimentoRepository.update({ id, enviado: EnumEnvioRecebimento.ENVIADO });
  }
}
