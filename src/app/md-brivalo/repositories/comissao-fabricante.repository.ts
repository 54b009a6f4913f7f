import { inject, Service } from '@angular/core';
import { paramIn } from '../../public/providers/banco/condicao';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';
import { LeJuntos } from './le-juntos';

@Service()
export class ComissaoFabricanteRepository extends repositorioDe('COMISSAO_FABRICANTE') {
  private readonly leJuntos = inject(LeJuntos);

  /** The last row decides: that of the product comes after those for all products of its supplier. */
  async findComissaoFabricanteproduto(
    produtoId: number,
    fabricanteId: number,
  ): Promise<LinhaDe<'COMISSAO_FABRICANTE'>[]> {
    const dosFabricantes = (ids: readonly number[]) =>
      this.findAllByOrderingBy(['id'], { produtoId: null, fabricanteId: paramIn(ids) });
    const dosProdutos = (ids: readonly number[]) => this.findAllByOrderingBy(['id'], { produtoId: paramIn(ids) });
    const comissoes = await Promise.all([
      this.leJuntos.le('comissões do fabricante', fabricanteId, dosFabricantes, (comissao) => comissao.fabricanteId),
      this.leJuntos.le('comissões do produto', produtoId, dosProdutos, (comissao) => comissao.produtoId),
    ]);
    return comissoes.flat();
  }
}
