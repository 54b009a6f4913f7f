export interface Ponto {
  latitude: number;
  longitude: number;
}

const RAIO_DA_TERRA = 6_371_009;

/** Metres along the ground. Off by at most half a percent, which is less than a phone knows about its place. */
export function distancia(a: Ponto, b: Ponto): number {
  const rad = (graus: number) => (graus * Math.PI) / 180;
  const lat = Math.sin(rad(b.latitude - a.latitude) / 2);
  const lon = Math.sin(rad(b.longitude - a.longitude) / 2);
  const h = lat ** 2 + Math.cos(rad(a.latitude)) * Math.cos(rad(b.latitude)) * lon ** 2;
  return 2 * RAIO_DA_TERRA * Math.asin(Math.min(1, Math.sqrt(h)));
}
