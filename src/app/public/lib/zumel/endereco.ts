import type { Router } from '@angular/router';

/** Where the seller is, or is on his way to: a slow phone shows the next screen late. */
export function enderecoAtual(router: Router): string {
  return String(router.currentNavigation()?.extractedUrl ?? router.url);
}
