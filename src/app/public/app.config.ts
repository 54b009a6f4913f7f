/*
 * An application configuration with an empty list of providers.
 */
import type { ApplicationConfig } from '@angular/core';
export const CONFIGURACAO: ApplicationConfig = { providers: [] };
