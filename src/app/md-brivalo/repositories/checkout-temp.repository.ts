import { inject, Service } from '@angular/core';
import { sql, type Trecho, valor } from '../../public/providers/banco/trecho';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';
import { CheckoutPassoTempRepository } from './repositorios-simples';

export type CheckoutTempModel = LinhaDe<'CHECKOUT_TEMP'>;
export type PassoDoCheckout = LinhaDe<'CHECKOUT_PASSO_TEMP'>;

/** The check-outs of a promoter that the server does not have yet, each with its steps. */
@Service()
export class CheckoutTempRepository extends repositorioDe('CHECKOUT_TEMP') {
  private readonly passoRepository = inject(CheckoutPassoTempRepository);

  /** The one that is being filled in. One that was refused comes after the one begun since. */
  findAberto(): Promise<CheckoutTempModel | undefined> {
    return this.findOneWithWhere('finalizado IS NULL ORDER BY id DESC');
  }

  findFinalizados(): Promise<CheckoutTempModel[]> {
    return this.findAllByOrderingBy(['id'], { finalizado: 1 });
  }

  findPassos(checkout: CheckoutTempModel): Promise<PassoDoCheckout[]> {
    return this.passoRepository.findAllWithWhere(sql`${this.doCheckout(checkout)} ORDER BY id`);
  }

  comeca(checkout: Partial<CheckoutTempModel>, passos: readonly Partial<PassoDoCheckout>[]): Promise<void> {
    return this.sqliteProvider.executeBatch([
      ...passos.map((passo) => this.passoRepository.sqlInsert({ ...passo, checkoutUuid: checkout.uuid })),
      this.sqlInsert(checkout),
    ]);
  }

  /** From now on the next one can begin. */
  finaliza(checkout: CheckoutTempModel): Promise<void> {
    return this.sqliteProvider.executeBatch([
      sql`UPDATE CHECKOUT_PASSO_TEMP SET checkoutUuid = ${valor(checkout.uuid)} WHERE checkoutUuid IS NULL`,
      this.sqlUpdate({ id: checkout.id, finalizado: 1 }),
    ]);
  }

  /** False: it has been on its way. */
  async reabre(id: number): Promise<boolean> {
    await this.sqliteProvider.executeSql(
      sql`UPDATE CHECKOUT_TEMP SET finalizado = NULL WHERE id = ${valor(id)} AND naoSaiu = 1`,
    );
    return Boolean(await this.findOneBy({ id, finalizado: null }));
  }

  /** It is on its way from now on. False: it has been opened again. */
  async parte(id: number): Promise<boolean> {
    await this.sqliteProvider.executeSql(
      sql`UPDATE CHECKOUT_TEMP SET naoSaiu = 0 WHERE id = ${valor(id)} AND finalizado = 1`,
    );
    return Boolean(await this.findOneBy({ id, finalizado: 1 }));
  }

  exclui(checkout: CheckoutTempModel): Promise<void> {
    return this.sqliteProvider.executeBatch([
      sql`DELETE FROM CHECKOUT_PASSO_TEMP WHERE ${this.doCheckout(checkout)}`,
      this.sqlExcluir(checkout.id),
    ]);
  }

  private doCheckout({ uuid }: CheckoutTempModel): Trecho {
    return sql`(checkoutUuid = ${valor(uuid)} OR checkoutUuid IS NULL)`;
  }
}
