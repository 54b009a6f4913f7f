import { inject } from '@angular/core';
import { NavigationSkipped, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

/**
 * Ionic keeps the direction of a step to where the seller is already. The next screen would open as a step back: those
 * below it would be gone, with the search that was typed there.
 */
export function esqueceDirecao(): void {
  const nav = inject(NavController);
  inject(Router).events.subscribe((evento) => {
    if (evento instanceof NavigationSkipped) nav.consumeTransition();
  });
}
