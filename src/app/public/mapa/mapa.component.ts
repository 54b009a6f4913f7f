import {
  afterRenderEffect,
  Component,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  output,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import type { FeatureGroup, Map as Mapa } from 'leaflet';
import { APP_CONFIG_DEFAULT } from '../perfil';

export interface Marcador {
  latitude: number;
  longitude: number;
  /** Shown when the marker is tapped. */
  titulo: string;
  /** Its text shows from the start. */
  aberto?: boolean;
  /** Metres around the point, such as the accuracy of a position. */
  raio?: number;
  /** Any CSS colour. */
  cor?: string;
}

const BRASIL = { lat: -15.7801, lng: -47.9292 };
const ZOOM = { pais: 4, rua: 16 };
const MOVIMENTO_MS = 300;
const PINO =
  '<path d="M16 39C12 30 3 25 3 14a13 13 0 1 1 26 0c0 11-9 16-13 25Z" stroke="#fff" stroke-width="2"/><circle cx="16" cy="14" r="5" fill="#fff"/>';

/** A road map with markers, all of them in sight. Without a connection the markers stand on an empty ground. */
@Component({
  selector: 'app-mapa',
  template: '<div #area role="application" aria-label="Mapa"></div>',
  styleUrls: ['../../../../node_modules/leaflet/dist/leaflet.css', './mapa.component.css'],
  encapsulation: ViewEncapsulation.None,
})
export class MapaComponent {
  private readonly quadros = `${inject(APP_CONFIG_DEFAULT).enderecos.mapa}{z}/{x}/{y}.png`;

  readonly marcadores = input.required<readonly Marcador[]>();
  readonly tocaMarcador = output<Marcador>();

  private readonly area = viewChild.required<ElementRef<HTMLElement>>('area');
  private mapa?: Promise<{ mapa: Mapa; pinos: FeatureGroup }>;

  constructor() {
    afterRenderEffect(() => void this.mostra(this.marcadores()));
    // A tap on its zoom moves the map a little longer, and fails once it is removed.
    inject(DestroyRef).onDestroy(() =>
      setTimeout(() => void this.mapa?.then(({ mapa }) => mapa.remove()), MOVIMENTO_MS),
    );
  }

  private async mostra(marcadores: readonly Marcador[]): Promise<void> {
    const { circle, divIcon, marker } = (await import('leaflet')).default;
    const { mapa, pinos } = await (this.mapa ??= this.abre());
    if (marcadores !== this.marcadores()) return;
    pinos.clearLayers();
    for (const marcador of marcadores) {
      const { latitude, longitude, titulo, aberto, raio, cor = 'var(--azulprofundo)' } = marcador;
      const html = `<svg viewBox="0 0 32 40" fill="${cor}">${PINO}</svg>`;
      const icon = divIcon({
        html,
        className: 'pino',
        iconSize: [32, 40],
        iconAnchor: [16, 40],
        popupAnchor: [0, -36],
      });
      // As text: names come from outside.
      const rotulo = Object.assign(document.createElement('span'), { textContent: titulo });
      const pino = marker([latitude, longitude], { icon }).bindPopup(rotulo);
      pino.on('click', () => this.tocaMarcador.emit(marcador)).addTo(pinos);
      pino.getElement()?.setAttribute('aria-label', titulo);
      if (aberto) pino.openPopup();
      if (raio) circle([latitude, longitude], { radius: raio, color: '#0d2b52', weight: 1 }).addTo(pinos);
    }
    if (marcadores.length) mapa.fitBounds(pinos.getBounds(), { maxZoom: ZOOM.rua, padding: [32, 48], animate: false });
  }

  private async abre() {
    const { control, featureGroup, map, tileLayer } = (await import('leaflet')).default;
    const area = this.area().nativeElement;
    const mapa = map(area, { center: BRASIL, zoom: ZOOM.pais, zoomControl: false });
    control.zoom({ zoomInTitle: 'Aproximar', zoomOutTitle: 'Afastar' }).addTo(mapa);
    tileLayer(this.quadros, { maxZoom: 19, attribution: '© OpenStreetMap' }).addTo(mapa);
    // Its link would lead out of the app.
    mapa.attributionControl.setPrefix(false);
    const tamanho = new ResizeObserver(() => mapa.invalidateSize());
    tamanho.observe(area);
    mapa.on('unload', () => tamanho.disconnect());
    return { mapa, pinos: featureGroup().addTo(mapa) };
  }
}
