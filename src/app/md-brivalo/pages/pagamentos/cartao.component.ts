/*
 * Collects a payment card in eight fields and emits it once each is long enough. Positions tie the
 * parts together: the same number stands for a field in CAMPOS, its text in valores, its least
 * length in MINIMOS and its element in inputs. focandoCampos stores typing and moves the focus on,
 * colocandoMascara formats what is there, and touchValidarDadosCartao formats, checks and emits;
 * the last two share confere.
 */
import { Component, ElementRef, inject, output, signal, viewChildren } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import { toque } from '../../../public/lib/zumel/toque';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { MascaraUtil } from '../../../public/util/mascara.util';
import { EsvaziaAoFocarDirective } from '../../../public/formulario/esvazia-ao-focar/esvazia-ao-focar.directive';
import type { CartaoDto } from '../../envio/pagamento.service';

export type CartaoDigitado = Pick<CartaoDto, 'numero' | 'codigoSeguranca' | 'validade' | 'nome' | 'cpfCnpj'>;

const GRUPOS = 4;
/**
 * Positions after the four groups of the number, which take 0 to 3; they must keep the order of
 * CAMPOS.
 */
const [CODIGO, VALIDADE, NOME, DOCUMENTO] = [4, 5, 6, 7];

const CAMPOS: readonly { rotulo: string; maximo: number; teclado: 'numeric' | 'text' }[] = [
  ...Array.from({ length: GRUPOS }, (_, i) => ({ rotulo: `Nº ${i + 1}`, maximo: 4, teclado: 'numeric' as const })),
  { rotulo: 'Código', maximo: 4, teclado: 'numeric' },
  { rotulo: 'Validade (MM/AA)', maximo: 7, teclado: 'numeric' },
  { rotulo: 'Nome do Titular', maximo: 60, teclado: 'text' },
  { rotulo: 'CPF ou CNPJ do Titular', maximo: 18, teclado: 'text' },
];

/** The first that is too short is told. */
const MINIMOS: readonly [posicao: number, minimo: number, texto: string][] = [
  ...Array.from({ length: GRUPOS }, (_, i): [number, number, string] => [i, 4, 'Número do cartão inválido!']),
  [CODIGO, 3, 'Código de segurança inválido!'],
  [VALIDADE, 7, 'Data do cartão inválida!'],
  [NOME, 10, 'Nome do Titular inválido!'],
  [DOCUMENTO, 11, 'CPF ou CNPJ inválido!'],
];

/** The card as the seller types it. What stands here is gone with the form. */
@Component({
  selector: 'app-cartao',
  templateUrl: './cartao.component.html',
  styleUrl: './cartao.component.css',
  imports: [EsvaziaAoFocarDirective, IonButton, IonInput],
})
export class CartaoComponent {
  private readonly mascaraUtil = inject(MascaraUtil);
  private readonly messageService = inject(MessageService);
  /**
   * Read as elements, not as IonInput, because setFocus is called on the native element.
   */
  private readonly inputs = viewChildren<IonInput, ElementRef<HTMLIonInputElement>>(IonInput, { read: ElementRef });

  readonly preenchido = output<CartaoDigitado>();

  protected readonly CAMPOS = CAMPOS;
  protected readonly VALIDADE = VALIDADE;
  protected readonly DOCUMENTO = DOCUMENTO;
  protected readonly valores = signal<readonly string[]>(CAMPOS.map(() => ''));

  /** Puts the signs in. With `envia` the card goes on when nothing is missing. */
  private readonly confere = toque('conferir o cartão!', async (envia: boolean) => {
    const antes = this.valores();
    // Only the number and the code lose their other signs, so "12a4" becomes "124". The map makes
    // a new array, which the assign below may change without touching the one in the signal.
    const soDigitos = antes.map((valor, i) => (i <= CODIGO ? valor.replace(/\D/g, '') : valor));
    const valores = Object.assign(soDigitos, {
      [VALIDADE]: this.mascaraUtil.formatDataCartao(antes[VALIDADE]) ?? '',
      [DOCUMENTO]: this.mascaraUtil.format(antes[DOCUMENTO]) ?? '',
    });
    this.valores.set(valores);
    // Without envia a short value passes as long as something is left: "12" in a group is no fault
    // yet, but "ab", emptied by the formatting, is. With envia "12" fails too, since a group needs
    // 4.
    const falha = MINIMOS.find(
      ([posicao, minimo]) => valores[posicao].length < minimo && (envia || (antes[posicao] && !valores[posicao])),
    );
    if (falha) await this.messageService.pergunta({ texto: falha[2], botoes: ['OK'] });
    else if (envia) {
      this.preenchido.emit({
        numero: Number(valores.slice(0, GRUPOS).join('')),
        codigoSeguranca: valores[CODIGO],
        validade: valores[VALIDADE],
        nome: valores[NOME],
        cpfCnpj: valores[DOCUMENTO],
      });
    }
  });

  protected touchValidarDadosCartao(): Promise<void> {
    return this.confere(true);
  }

  protected colocandoMascara(): Promise<void> {
    return this.confere(false);
  }

  /** A full group of digits leads on to the next field, unless that is filled: the focus would empty it. */
  protected focandoCampos(posicao: number, valor: string): void {
    // A copy, since a signal that gets the same array back tells nobody of the change.
    this.valores.update((valores) => Object.assign([...valores], { [posicao]: valor }));
    const cheio = posicao < GRUPOS && valor.length === CAMPOS[posicao].maximo;
    if (cheio && !this.valores()[posicao + 1]) this.setFocus(posicao + 1);
  }

  protected setFocus(posicao: number): void {
    void this.inputs().at(posicao)?.nativeElement.setFocus();
  }
}
