/*
 * Lets templates call `conta` directly, with no state of its own.
 */
import { Pipe, type PipeTransform } from '@angular/core';
import { conta } from './conta';

/** `{{ n | conta: 'item' : 'itens' }}` */
@Pipe({ name: 'conta' })
export class ContaPipe implements PipeTransform {
  readonly transform = conta;
}
