import { computed, inject, signal, type Signal } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import type { EmpresaModel } from '../../model/cliente.model';
import type { PedidoTempModel } from '../../model/pedido.model';
import { EmpresaRepository } from '../../repositories/empresa.repository';
import { PedidoUtil } from '../../util/pedido.util';

/** The companies that the product search lists: those of the order, or without one the unit that the seller picks. */
export class UnidadesDaBusca {
  private readonly empresaRepository = inject(EmpresaRepository);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);

  readonly oferecidas = signal<readonly EmpresaModel[]>([]);
  readonly selecionada = signal<EmpresaModel | undefined>(undefined);

  readonly listadas = computed((): readonly EmpresaModel[] => {
    const unidade = this.selecionada();
    if (this.pedidoTemp() && this.validaFlagsUtil.usaPedidoMultiempresa) return this.oferecidas();
    return unidade ? [unidade] : [];
  });
  readonly empresasIds = computed(() => this.listadas().map(({ id }) => id));
  /** An order takes the kits of the companies that it buys from. */
  readonly comKits = computed((): readonly EmpresaModel[] => {
    const partes = this.pedidoTemp() ? this.pedidoUtil.pedidosTempMultiempresa() : [];
    const doPedido = this.oferecidas().filter(({ id }) => partes.some(({ empresaId }) => empresaId === id));
    return doPedido.length ? doPedido : this.listadas();
  });

  constructor(private readonly pedidoTemp: Signal<PedidoTempModel | undefined>) {}

  async carregarUnidades(): Promise<void> {
    const todas = await this.empresaRepository.findAll();
    const [parte] = this.pedidoUtil.pedidosTempMultiempresa();
    const doPedido = this.pedidoTemp() && todas.find(({ id }) => id === parte.empresaId);
    this.oferecidas.set(doPedido && !this.validaFlagsUtil.usaPedidoMultiempresa ? [doPedido] : todas);
    this.selecionada.set(doPedido ?? todas[0]);
  }
}
