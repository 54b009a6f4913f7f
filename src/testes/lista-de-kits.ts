/*
 * Brings the kits of an order before the shared list checks, through the same window components
 * that the app shows. The base class holds the course: `abre` makes a window with one kit chosen,
 * `total` reads its price, `salva` puts it into the order and `guardado` asks the order what it
 * holds. The two subclasses fill in these steps for the two sorts of kit, whose windows and tables
 * differ. All of it works on the order that is open in `PedidoUtil`, so the test has to open one
 * first.
 */
import { createComponent, createEnvironmentInjector, EnvironmentInjector, type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DetalheKitKaldorComponent } from '../app/md-brivalo/components/kit/detalhe-kit-kaldor.component';
import { DetalheKitVorlanComponent } from '../app/md-brivalo/components/kit/detalhe-kit-vorlan.component';
import { ItensDoKit } from '../app/md-brivalo/components/kit/itens-do-kit';
import type { ItemPedidoTempModel } from '../app/md-brivalo/model/pedido.model';
import { unidadesDaLinha } from '../app/md-brivalo/regras/unidades';
import { type Kit, KitKaldorUtil } from '../app/md-brivalo/util/kit-kaldor.util';
import { type KitVorlan, KitVorlanUtil } from '../app/md-brivalo/util/kit-vorlan.util';
import { PedidoUtil } from '../app/md-brivalo/util/pedido.util';
import { ValidaFlagsUtil } from '../app/public/conta/valida-flags.util';
import { Janela } from '../app/public/lib/zumel/janela.service';
import { SQLiteBrivaloProvider } from '../app/public/providers/sqlite-brivalo.provider';
import { reais } from '../app/public/util/reais';
import { soma } from '../app/public/util/soma';
import { espera } from './espera';
import type { ListaDoPedido } from './listas-do-pedido';

/** One of each, with ST. */
interface KitDaLista<K extends Kit> {
  kit: K;
  preco: number;
}

/** Each goes through its real window, into the order and on. */
abstract class ListaDeJanelas<K extends Kit, J> implements ListaDoPedido<KitDaLista<K>> {
  protected readonly pedidoUtil = TestBed.inject(PedidoUtil);

  abstract linhas(): Promise<readonly KitDaLista<K>[]>;
  /**
   * Has to come back with a window that is loaded and has its quantity set, since `total` and
   * `salva` are called on it at once.
   */
  protected abstract abre(kit: K): Promise<J>;
  protected abstract total(janela: J): number | undefined;
  protected abstract salva(janela: J): Promise<void>;
  /** In the order; 0: it was refused. */
  protected abstract guardado(kit: K): Promise<number>;

  mostra({ preco }: KitDaLista<K>): string {
    return reais(preco);
  }

  async janela({ kit }: KitDaLista<K>): Promise<string> {
    return reais(this.total(await this.abre(kit)) ?? 0);
  }

  async insere(linhas: readonly KitDaLista<K>[]): Promise<readonly (string | undefined)[]> {
    const precos: (string | undefined)[] = [];
    for (const { kit } of linhas) {
      // One after the other: each kit is saved and read back before the next window opens, so
      // every window sees the order as the one before has left it.
      await this.salva(await this.abre(kit));
      const preco = await this.guardado(kit);
      // A sum of 0 becomes undefined, the sign of a refused row. A kit that costs nothing would
      // therefore count as refused too.
      precos.push(preco ? reais(preco) : undefined);
    }
    return precos;
  }

  protected mostraJanela(tela: Type<J>, entradas: Record<string, unknown>): J {
    // The component is created on its own, without the frame that normally shows it. It still
    // injects a `Janela`, so it gets one whose callback does nothing, in an injector below that of
    // the test.
    const janela = { provide: Janela, useValue: new Janela(async () => undefined) };
    const environmentInjector = createEnvironmentInjector([janela], TestBed.inject(EnvironmentInjector));
    const aberta = createComponent(tela, { environmentInjector });
    // The inputs have to be set before the first change detection, which runs the component's
    // initialisation with them.
    for (const [nome, valor] of Object.entries(entradas)) aberta.setInput(nome, valor);
    aberta.changeDetectorRef.detectChanges();
    return aberta.instance;
  }
}

export class ListaDeKits extends ListaDeJanelas<Kit, DetalheKitKaldorComponent> {
  private readonly flags = TestBed.inject(ValidaFlagsUtil);

  async linhas() {
    const kits = await TestBed.inject(KitKaldorUtil).kitsDasEmpresas(
      this.pedidoUtil.pedidosTempMultiempresa().map(({ empresaId }) => empresaId),
      this.pedidoUtil.pedidoTemp(),
    );
    const itensDoKit = TestBed.inject(ItensDoKit);
    return Promise.all(kits.map(async (kit) => ({ kit, preco: (await itensDoKit.resumo(kit)).valor ?? 0 })));
  }

  protected async abre(kitKaldor: Kit): Promise<DetalheKitKaldorComponent> {
    const janela = this.mostraJanela(DetalheKitKaldorComponent, { kitKaldor });
    // The window loads its products by itself after it was created. The quantity is set only once
    // they are there, so that the total belongs to a loaded kit.
    await espera(() => expect(janela.produtosAux()).toBeDefined());
    janela.qutCompraCombo.set(1);
    return janela;
  }

  protected total(janela: DetalheKitKaldorComponent) {
    return janela.negociado()?.total;
  }

  protected salva(janela: DetalheKitKaldorComponent) {
    return janela.touchValidarInsercao();
  }

  protected async guardado(kit: Kit): Promise<number> {
    const linhas = TestBed.inject(KitKaldorUtil).noPedido(kit);
    // Units times net price plus ST, added up over the kit's lines: 3 units at 10.00 with 1.50 of
    // ST count 34.50.
    const total = (linha: ItemPedidoTempModel) =>
      unidadesDaLinha(linha, this.flags) * (linha.valorLiquidoItem + linha.valorSt);
    return soma(linhas, total, 2);
  }
}

/** Whose rows name no price: a box of each product, in the window and in the order. */
export class ListaDeKitsPorCondicao extends ListaDeJanelas<KitVorlan, DetalheKitVorlanComponent> {
  async linhas() {
    const kits = await TestBed.inject(KitVorlanUtil).kitsDasEmpresas(
      this.pedidoUtil.pedidosTempMultiempresa().map(({ empresaId }) => empresaId),
      this.pedidoUtil.pedidoTemp(),
    );
    // The price of the row comes from a window of its own here, so `mostra` and `janela` compare
    // two openings of the same kit. The independent figure is the one that `guardado` reads from
    // the order.
    return Promise.all(kits.map(async (kit) => ({ kit, preco: (await this.abre(kit)).totalMaisSt() })));
  }

  protected async abre(kitVorlan: KitVorlan): Promise<DetalheKitVorlanComponent> {
    const janela = this.mostraJanela(DetalheKitVorlanComponent, { kitVorlan });
    await espera(() => expect(janela.carga.hasValue()).toBe(true));
    // A product whose maximum is 0 stays at 0 and the others get 1, so the quantity typed is not
    // above what the window allows.
    for (const produto of janela.produtos()) janela.touchDigitar(produto, Math.min(1, produto.maximo));
    janela.codigoPrazo.set(janela.prazos().at(0)?.codigoPrazo);
    return janela;
  }

  protected total(janela: DetalheKitVorlanComponent) {
    return janela.totalMaisSt();
  }

  protected salva(janela: DetalheKitVorlanComponent) {
    return janela.touchSalvarKit();
  }

  protected async guardado({ cod_cond, empresaId }: KitVorlan): Promise<number> {
    // SUM over no rows still answers one row, with null in it. The destructuring therefore holds
    // for a refused kit, and the null becomes 0 below. The company is checked on the kit, since
    // the items are joined by order and condition.
    const [{ total }] = await TestBed.inject(SQLiteBrivaloProvider).findGeneric<{ total: number | null }>(
      `SELECT SUM(item.quantidadeComprada * (item.valorLiquidoItem + item.valorSt)) AS total
         FROM ITEM_KIT_PEDIDO_TEMP item
         JOIN KIT_PEDIDO_TEMP kit ON kit.pedidoTempId = item.pedidoTempId AND kit.cod_cond = item.cod_cond
        WHERE kit.pedidoTempId = ? AND kit.cod_cond = ? AND kit.empresaId = ?`,
      [this.pedidoUtil.pedidoTemp()!.id, cod_cond, empresaId],
    );
    return total ?? 0;
  }
}
