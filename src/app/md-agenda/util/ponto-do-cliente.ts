import { inject, Service } from '@angular/core';
import { ExternoUtil } from '../../public/conta/externo.util';
import { ApiService } from '../../public/lib/zumel/api.service';
import type { Ponto } from '../../public/aparelho/posicao/distancia';
import { FilaDeEnvio } from '../../public/util/fila-de-envio';
import type { LinhaDaAgenda } from '../repositories/generic-agenda.repository';
import { AgendaClienteEnderecoRepository, MarcacaoAvulsaRepository } from '../repositories/repositorios-da-agenda';

type Marcacao = LinhaDaAgenda<'MARCACAO_AVULSA'>;

/** Where a client's shop is. A point taken here counts at once, and waits among the position marks for the server. */
@Service()
export class PontoDoCliente {
  private readonly api = inject(ApiService);
  private readonly externoUtil = inject(ExternoUtil);
  private readonly marcacaoAvulsaRepository = inject(MarcacaoAvulsaRepository);
  private readonly enderecoRepository = inject(AgendaClienteEnderecoRepository);
  private readonly fila = new FilaDeEnvio<Marcacao>(
    () => this.marcacaoAvulsaRepository.findAllWithWhere('cliente_id IS NOT NULL ORDER BY id'),
    async (marcacao) => {
      await this.envia(marcacao);
      await this.marcacaoAvulsaRepository.delete(marcacao.id);
    },
  );

  /** The last one taken here that the server does not have yet. */
  async tomadoAqui(clienteId: number): Promise<Ponto | undefined> {
    const marcacao = await this.marcacaoAvulsaRepository.findOneWithWhere('cliente_id = ? ORDER BY id DESC', [
      clienteId,
    ]);
    return marcacao && { latitude: Number(marcacao.latitude), longitude: Number(marcacao.longitude) };
  }

  /** As the last synchronisation brought it. */
  async registrado(clienteId: number): Promise<Ponto | undefined> {
    if (!(await this.enderecoRepository.tableExists())) return undefined;
    const comPonto = 'cliente_id = ? AND coalesce(latitude, 0) <> 0';
    const endereco = await this.enderecoRepository.findOneWithWhere(comPonto, [clienteId]);
    return endereco && { latitude: endereco.latitude, longitude: endereco.longitude };
  }

  /** Sent at once where there is a connection, else with the next synchronisation. */
  async guarda(marcacao: Omit<Marcacao, 'id'>): Promise<void> {
    await this.marcacaoAvulsaRepository.insert(marcacao);
    if (await this.enderecoRepository.tableExists()) {
      const { cliente_id } = marcacao;
      const id = (await this.enderecoRepository.findOneBy({ cliente_id }))?.id;
      const [latitude, longitude] = [Number(marcacao.latitude), Number(marcacao.longitude)];
      await this.enderecoRepository.save({ id, cliente_id, latitude, longitude });
    }
    void this.fila.corre();
  }

  /** A refused point stays, and stands in nobody's way. */
  async enviaPendentes(): Promise<void> {
    await this.fila.corre();
  }

  private envia({ cliente_id: clienteId, latitude, longitude, precisao }: Marcacao): Promise<unknown> {
    const url = `${this.externoUtil.ipZeltTecnologia}api/agenda/online/enderecoCliente`;
    const ponto = { clienteId, latitude: Number(latitude), longitude: Number(longitude), precisao };
    return this.api.post(url, ponto, { semLoader: true });
  }
}
