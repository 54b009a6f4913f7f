import { inject, Service } from '@angular/core';
import { ApiService } from '../../public/lib/zumel/api.service';

@Service()
export class FileCormeloService {
  private readonly api = inject(ApiService);

  /** The file at a full address, with the type that the server gives it. It takes as long as it takes. */
  downloadFile(endereco: string, tipo?: string): Promise<Blob> {
    return this.api.get(endereco, { tipo: 'blob', semLoader: true, espera: 0, pagina: tipo === 'text/html' });
  }
}
