import { Service } from '@angular/core';
import { repositorioDe } from './generic.repository';

/** The pictures of campaigns and news. */
@Service()
export class ConfiguracaoImagemEmpresaRepository extends repositorioDe('CONFIGURACAO_IMAGEM_EMPRESA') {
  /** Those of one company, or all. */
  findAllConfiguracaoImagemEmpresa(empresaId: number | null = null) {
    return this.findAllByOrderingBy(['id'], empresaId === null ? undefined : { empresaId });
  }
}
