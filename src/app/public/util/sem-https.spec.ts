/*
 * Covers the pairings that matter: only plain HTTP to a host other than the device itself, called
 * from an HTTPS page, is barred.
 */
import { barradoSemHttps } from './sem-https';

it.each([
  { endereco: 'http://192.0.2.2:8443/', pagina: 'https:', barrado: true },
  { endereco: 'https://192.0.2.2:8443/', pagina: 'https:', barrado: false },
  { endereco: 'http://localhost:8101/', pagina: 'https:', barrado: false },
  { endereco: 'http://192.0.2.2:8443/', pagina: 'http:', barrado: false },
])('$endereco from a page with $pagina barred: $barrado', ({ endereco, pagina, barrado }) =>
  expect(barradoSemHttps(endereco, pagina)).toBe(barrado),
);
