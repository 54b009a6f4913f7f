/*
 * Sends each finished shelf count to the ERP and clears it from the device once accepted. The
 * queue reads finished counts from the temporary table, where a count is a group of rows, and
 * hands the first row of each to envia as its key. envia reads the rows afresh, posts them, then
 * either stores the result and deletes the temporary rows, or marks a refused count and tells the
 * seller. Failures that are not a refusal leave envia as errors, come back from the queue run and
 * are logged, with the rows untouched by the final delete.
 */
import { inject, Service } from '@angular/core';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { FalhaServidor } from '../../../public/lib/zumel/api.service';
import { html } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { SaidaDoAparelho } from '../../../public/util/saida-do-aparelho';
import { FilaDeEnvio } from '../../../public/util/fila-de-envio';
import type { ContagemProdutoTempModel } from '../../model/produto.model';
import { ClienteContagemEstoqueRepository } from '../../repositories/cliente-contagem-estoque.repository';
import { ClienteRepository } from '../../repositories/cliente.repository';
import { ContagemProdutoTempRepository } from '../../repositories/contagem-produto-temp.repository';
import { ProtheusService } from './protheus.service';

export type ContagemQueEspera = ContagemProdutoTempModel & { nomeCliente: string };

const CAMINHO = '/rest/UWSA003/incluiest';

/** With these the ERP has decided on the count itself. It says why in a form of its own, if at all. */
const RECUSAS = [400, 409, 422];

/** The way of finished shelf counts to the ERP, which tells one that comes again by seller, client and date. */
@Service()
export class EnvioDeContagens {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly clienteContagemEstoqueRepository = inject(ClienteContagemEstoqueRepository);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly contagemProdutoTempRepository = inject(ContagemProdutoTempRepository);
  private readonly messageService = inject(MessageService);
  private readonly protheusService = inject(ProtheusService);
  private readonly saidaDoAparelho = inject(SaidaDoAparelho);
  /**
   * Only the first row goes to envia: it identifies the count, and the remaining rows are fetched
   * again just before the request.
   */
  private readonly fila = new FilaDeEnvio<readonly ContagemProdutoTempModel[]>(
    () => this.contagemProdutoTempRepository.findFinalizadas(),
    ([contagem]) => this.envia(contagem),
  );

  async enviaPendentes(): Promise<void> {
    // One failed count gives one entry here, so it is logged and the caller of enviaPendentes sees
    // no error for it.
    for (const { registro, erro } of await this.fila.corre()) console.warn('Contagem não enviada', registro[0], erro);
  }

  /** The first row of each. */
  async esperam(): Promise<ContagemQueEspera[]> {
    const contagens = await this.contagemProdutoTempRepository.findFinalizadas();
    return Promise.all(
      contagens.map(async ([contagem]) => ({ ...contagem, nomeCliente: await this.nomeDe(contagem.clienteId) })),
    );
  }

  /** To correct it. False: it has been on its way meanwhile. */
  reabre(contagem: ContagemProdutoTempModel): Promise<boolean> {
    return this.contagemProdutoTempRepository.reabre(contagem);
  }

  private async envia(contagem: ContagemProdutoTempModel): Promise<void> {
    // This must finish before the rows are read and posted; if it rejects, nothing is sent and the
    // error goes to the queue.
    await this.saidaDoAparelho.anota(contagem, this.protheusService.endereco(CAMINHO), () =>
      this.contagemProdutoTempRepository.parte(contagem),
    );
    // It may have been corrected since the run began.
    const linhas = await this.contagemProdutoTempRepository.findLinhas(contagem);
    const clienteId = contagem.clienteId ?? 0;
    // The ERP gets numbers in both fields: a row with quantidade 3 and a null valorGondola goes
    // out as 3 and 0.
    const itens = linhas.map(({ produtoId, quantidade, valorGondola }) => {
      return { produtoId, quantidade: quantidade ?? 0, valorGondola: valorGondola ?? 0 };
    });
    const { vendedorId } = this.cargaInicialUtil.dadosGerais.vendedorEscolhido;
    const corpo = { clienteId, vendedorId, dataContagem: contagem.dataContagem, itens };
    try {
      await this.protheusService.envia(CAMINHO, corpo);
    } catch (erro) {
      // A 409 is handled here as a refusal, while a 500 or a status 0 is thrown on, so the count
      // is not marked as refused for a server or connection fault.
      if (!(erro instanceof FalhaServidor && RECUSAS.includes(erro.status))) throw erro;
      await this.contagemProdutoTempRepository.recusa(contagem);
      const texto = html`A contagem de <b>${await this.nomeDe(clienteId)}</b> foi recusada.<br /><br /><b
          >${erro.message}</b
        ><br /><br />
        Ela continua neste aparelho, para você corrigir e enviar de novo.`;
      // The alert is not awaited, so the run does not wait for the seller to tap OK. Returning
      // normally also means that the queue does not see a refusal as an error.
      return void this.messageService.alertaComOk('atencao', texto);
    }
    // Stored before the temporary rows go: if this fails, exclui is not reached and the count is
    // still there to be sent again.
    await this.clienteContagemEstoqueRepository.registra(clienteId, itens);
    await this.contagemProdutoTempRepository.exclui(contagem);
  }

  /** The last download may have left him out. */
  private async nomeDe(clienteId: number | null): Promise<string> {
    // An id with no client, or a client without razaoSocial, still gets a label: 5 becomes
    // "Cliente 5".
    return (await this.clienteRepository.findOne(clienteId ?? 0))?.razaoSocial ?? `Cliente ${clienteId}`;
  }
}
