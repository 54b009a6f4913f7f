import { computed, inject, signal, type Signal } from '@angular/core';
import type { EmpresaModel } from '../../model/cliente.model';
import type { PedidoTempModel } from '../../model/pedido.model';
import { EmpresaRepository } from '../../repositories/empresa.repository';
import { PedidoUtil } from '../../util/pedido.util';

/** The companies that the product search lists: those of the order, or without one the unit that the seller picks. */
export class UnidadesDaBusca {
  private readonly empresaRepository = inject(EmpresaRepository);
  private readonly pedidoUtil = inject(PedidoUtil);

  readonly oferecidas = signal<readonly EmpresaModel[]>([]);
  readonly selecionada = signal<EmpresaModel | undefined>(undefined);

  /** An order takes products and kits of the companies that it buys from: it can't sell the stock of another. */
  readonly listadas = computed((): readonly EmpresaModel[] => {
    const unidade = this.selecionada();
    if (this.pedidoTemp()) return this.oferecidas();
    return unidade ? [unidade] : [];
  });
  readonly empresasIds = computed(() => this.listadas().map(({ id }) => id));
  readonly nomes = computed(() =>
    this.listadas()
      .map(({ fantasia }) => fantasia)
      .join(', '),
  );

  constructor(private readonly pedidoTemp: Signal<PedidoTempModel | undefined>) {}

  async carregarUnidades(): Promise<void> {
    const todas = await this.empresaRepository.findAll();
    const partes = this.pedidoUtil.pedidosTempMultiempresa().map(({ empresaId }) => empresaId);
    const oferecidas = this.pedidoTemp() ? todas.filter(({ id }) => partes.includes(id)) : todas;
    this.oferecidas.set(oferecidas);
    this.selecionada.set(oferecidas.find(({ id }) => id === partes[0]) ?? oferecidas[0]);
  }
}
