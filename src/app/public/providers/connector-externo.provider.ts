import { Service } from '@angular/core';

@Service()
export class ConnectorExternoProvider {
  authToken(vendedorLogado: number): Promise<void> {
    return Promise.reject(new Error(String(vendedorLogado)));
  }
}
