/*
 * Keeps the chosen city and neighbourhoods in `lugar`, a two-way model shared with the parent.
 * Each touch reads the seller's clients, draws the distinct places from them and offers these in a
 * filter window. The model is written only when the window gives an answer, and a new city drops
 * the neighbourhoods of the old one.
 */
import { Component, inject, input, model } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { toque } from '../../../public/lib/zumel/toque';
import { FiltroComponent } from '../../../public/lista/filtro.component';
import { type ClienteDaLista, ClienteRepository } from '../../repositories/cliente.repository';
import type { FiltroClientes } from '../../repositories/filtro-clientes';

export type LugarDosClientes = Pick<FiltroClientes, 'cidade' | 'bairros'>;

/** Narrows a list of clients to one city, and there to some neighbourhoods. */
@Component({
  selector: 'app-lugar-dos-clientes',
  template: `
    <ion-button class="secundario" fill="outline" [disabled]="touchCidade.ocupado()" (click)="touchCidade()">
      <span>{{ lugar().cidade ?? 'Cidade' }}</span>
    </ion-button>
    @if (lugar().cidade) {
      <ion-button class="secundario" fill="outline" [disabled]="touchBairros.ocupado()" (click)="touchBairros()">
        <span>{{ lugar().bairros?.join(', ') || 'Bairros' }}</span>
      </ion-button>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: 8px;
      padding: 0 var(--beira) 10px;
    }

    ion-button {
      flex: 1 1 0;
      min-width: 0;
      margin: 0;
    }

    span {
      /* Room for the accents of capital letters. */
      padding-block: 4px;
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
  `,
  imports: [IonButton],
})
export class LugarDosClientesComponent {
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly janelaService = inject(JanelaService);

  readonly vendedorId = input.required<number>();
  readonly lugar = model.required<LugarDosClientes>();

  /** A second tap on the city brings all clients back. */
  protected readonly touchCidade = toque('escolher a cidade!', async () => {
    const { cidade } = this.lugar();
    // The filter is empty on purpose: with the present city in it, no other city would be offered.
    const escolhidas = await this.escolhe('cidade', 'Cidades', cidade ? [cidade] : [], {});
    // Undefined means that the window gave no answer, and nothing changes. An empty list has no
    // first item, so the city is cleared. Choosing the same city again keeps its neighbourhoods,
    // because the model is not set.
    if (escolhidas && escolhidas[0] !== cidade) this.lugar.set({ cidade: escolhidas[0] });
  });

  protected readonly touchBairros = toque('escolher os bairros!', async () => {
    const { cidade, bairros = [] } = this.lugar();
    const escolhidos = await this.escolhe('bairro', 'Bairros', bairros, { cidade });
    // `set` replaces the whole object, so the city must be passed along. An empty list is a valid
    // answer and stands for the whole city.
    if (escolhidos) this.lugar.set({ cidade, bairros: escolhidos });
  });

  /** Only places where the seller has clients. */
  private async escolhe(
    chave: keyof ClienteDaLista & ('cidade' | 'bairro'),
    titulo: string,
    atuais: readonly string[],
    filtro: FiltroClientes,
  ): Promise<readonly string[] | undefined> {
    const clientes = await this.clienteRepository.findAllWithEnderecoTitulo(this.vendedorId(), filtro);
    // `|| []` leaves out clients without a place, and the set removes repeats: 'Santos', null,
    // 'Santos', 'Itu' gives two options.
    const lugares = [...new Set(clientes.flatMap((cliente) => cliente[chave] || []))];
    // Compared by Portuguese rules, so that 'Água' stands among the names with A; a plain sort
    // would put it after Z.
    const opcoes = lugares.sort((a, b) => a.localeCompare(b, 'pt-BR')).map((lugar) => ({ valor: lugar, texto: lugar }));
    // Several neighbourhoods may be chosen together, but only one city, which is why `touchCidade`
    // reads just the first item.
    const secoes = [{ chave, opcoes, multipla: chave === 'bairro' }];
    const escolhas = await this.janelaService.abreJanela(FiltroComponent, {
      titulo,
      secoes,
      escolhas: { [chave]: atuais },
    });
    return escolhas?.[chave];
  }
}
