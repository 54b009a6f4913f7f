import type { Signal } from '@angular/core';

/** What the seller is editing, such as an order. It belongs to his databases and ends when another seller's are opened. */
export abstract class TrabalhoAberto {
  abstract readonly aberto: Signal<boolean>;
  abstract larga(): void;
}
