import { Component, inject } from '@angular/core';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { Relogio } from '../../../../public/relogio';
import { ultimosDias } from '../../../../public/util/periodo';
import { ProdutoListagemComponent } from '../../../components/produto-listagem/produto-listagem.component';
import type { ProdutoListagemDto } from '../../../model/produto-listagem.dto';
import { EmpresaRepository } from '../../../repositories/empresa.repository';
import { ProdutoRepository } from '../../../repositories/produto.repository';
import type { FiltroDoRelatorio, Relatorio } from '../base/relatorio';
import { RelatorioBaseComponent } from '../base/relatorio-base.component';

const DIAS = 30;

/** What came into stock. */
@Component({
  selector: 'app-entradas',
  template: `
    <app-relatorio [relatorio]="relatorio">
      <ng-template let-produto><produto-listagem [produto]="produto" /></ng-template>
    </app-relatorio>
  `,
  imports: [ProdutoListagemComponent, RelatorioBaseComponent],
})
export class EntradasPage {
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly empresaRepository = inject(EmpresaRepository);

  protected readonly relatorio: Relatorio<ProdutoListagemDto> = {
    titulo: 'Entradas',
    vazio: 'Nenhum lançamento encontrado!',
    altura: 112,
    periodo: ultimosDias(inject(Relogio).agora(), inject(ValidaFlagsUtil).qutDiasRelatorioEntrada || DIAS),
    filtro: {
      titulo: 'Empresa',
      secoes: async () => {
        const empresas = await this.empresaRepository.findAll();
        const opcoes = empresas.map(({ id, razaoSocial }) => ({ valor: String(id), texto: `${id} - ${razaoSocial}` }));
        return [{ chave: 'empresa', opcoes }];
      },
    },
    busca: (filtro) => this.busca(filtro),
    campos: ({ id, nome, nomeFabricante }) => [id, nome, nomeFabricante],
    pdf: () => ({ nome: 'Entradas', total: 0 }),
  };

  private async busca({ inicio, fim, escolhas }: FiltroDoRelatorio): Promise<ProdutoListagemDto[]> {
    const escolhidas = escolhas['empresa'] ?? [];
    const empresas = escolhidas.length ? escolhidas : (await this.empresaRepository.findAll()).map(({ id }) => id);
    return this.produtoRepository.findAllByEntradas(inicio, fim, {}, empresas.join(','));
  }
}
