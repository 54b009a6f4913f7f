import type { Provider } from '@angular/core';

export const PLATAFORMA: Provider[] = [];
