/*
 * Feeds made-up pointer events to `PassaEAmplia` and checks the picture index and the transform
 * that result.
 */
import { TestBed } from '@angular/core/testing';
import { PassaEAmplia } from './passa-e-amplia';

/**
 * The area is 400 by 600, and the limits expected below follow from that width.
 */
const area = { getBoundingClientRect: () => new DOMRect(0, 0, 400, 600), setPointerCapture: () => undefined };
/**
 * `pointerId` tells two fingers apart.
 */
const em = (x: number, y = 300, pointerId = 1) => ({ pointerId, x, y, button: 0, currentTarget: area }) as never;

describe('PassaEAmplia', () => {
  const arrasta = (gestos: PassaEAmplia, de: number, ate: number) => {
    gestos.toca(em(de));
    gestos.move(em(ate));
    gestos.solta(em(ate));
  };
  const novo = () =>
    TestBed.runInInjectionContext(
      () =>
        new PassaEAmplia(
          () => 3,
          () => true,
        ),
    );

  it('turns one picture with each swipe and stops at the last', () => {
    const gestos = novo();
    // Three swipes of 200 px to the left over three pictures: 0 to 1, 1 to 2, then it stays at 2.
    const indices = [300, 300, 300].map((de) => {
      arrasta(gestos, de, 100);
      return gestos.indice();
    });
    expect(indices).toEqual([1, 2, 2]);
    // 30 px is too short to turn the picture; the 200 px below are enough.
    arrasta(gestos, 100, 130);
    expect(gestos.indice()).toBe(2);
    arrasta(gestos, 100, 300);
    expect(gestos.indice()).toBe(1);
  });

  it('moves an enlarged picture up to its edge instead of turning it', () => {
    const gestos = novo();
    gestos.toca(em(150, 300, 1));
    gestos.toca(em(250, 300, 2));
    // The fingers go from 100 px apart to 200, which doubles the scale.
    gestos.move(em(350, 300, 2));
    gestos.solta(em(150, 300, 1));
    gestos.solta(em(350, 300, 2));
    expect(gestos.ampliada()).toContain('scale(2)');
    arrasta(gestos, 390, 10);
    // At scale 2 the picture is 800 px wide and overhangs by 200 on each side, so two drags of 380
    // end at -200.
    arrasta(gestos, 390, 10);
    expect(gestos.indice()).toBe(0);
    expect(gestos.ampliada()).toBe('translate(-200px, 0px) scale(2)');
  });
});
