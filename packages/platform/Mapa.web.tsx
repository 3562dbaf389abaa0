import 'leaflet/dist/leaflet.css';
import { control, divIcon, GridLayer, type LatLngTuple, latLngBounds, map, marker, tileLayer } from 'leaflet';
import { useEffect, useRef } from 'react';
import { quadroDe, rotuloDoMapa } from './conteudoDoMapa';
import type { MapaProps } from './Mapa.tipos';
import type { Coordenadas } from './posicao.tipos';

const PINO = divIcon({
  className: '',
  iconSize: [32, 42],
  iconAnchor: [16, 39],
  popupAnchor: [0, -36],
  html: `<svg width="32" height="42" viewBox="0 0 32 42" aria-hidden="true">
    <path d="M16 39C12 31 3 25 3 15.5a13 13 0 0 1 26 0C29 25 20 31 16 39Z" fill="#E28D47" stroke="#fff" stroke-width="2"/>
    <circle cx="16" cy="15.5" r="5" fill="#fff"/>
  </svg>`,
});

/** Faint lines that move with the map, so that plain ground, too, feels like one. */
class Quadras extends GridLayer {
  protected override createTile(): HTMLElement {
    const quadra = document.createElement('div');
    quadra.style.boxShadow = 'inset 1px 1px #DDE6E2';
    return quadra;
  }
}

/**
 * The pictures of the map come from the address in EXPO_PUBLIC_TILES. Without it, and offline, the ground stays plain.
 */
export function Mapa(props: MapaProps) {
  const chao = useRef<HTMLDivElement>(null);
  // Callers give a new list at each drawing. The map is made anew only if the contents differ.
  const conteudo = JSON.stringify(props);
  useEffect(() => (chao.current ? desenhar(chao.current, JSON.parse(conteudo)) : undefined), [conteudo]);
  return (
    <section
      ref={chao}
      aria-label={rotuloDoMapa(props.marcadores)}
      style={{ position: 'absolute', inset: 0, isolation: 'isolate', background: '#E9EFEC' }}
    />
  );
}

/** Draws the map, and returns a function that removes it. */
function desenhar(chao: HTMLElement, { marcadores }: MapaProps): () => void {
  const imagens = process.env['EXPO_PUBLIC_TILES'];
  // Drawn ground can have any scale, pictures only whole steps.
  const mapa = map(chao, { zoomControl: false, zoomSnap: imagens ? 1 : 0 });
  mapa.attributionControl.setPrefix(false);
  control.zoom({ position: 'topright', zoomInTitle: 'Zoom +', zoomOutTitle: 'Zoom −' }).addTo(mapa);
  control.scale({ imperial: false }).addTo(mapa);

  new Quadras({ tileSize: 64 }).addTo(mapa);
  if (imagens) tileLayer(imagens, { attribution: '© OpenStreetMap' }).addTo(mapa);
  for (const { titulo, ...lugar } of marcadores) {
    const texto = Object.assign(document.createElement('span'), { textContent: titulo });
    marker(ponto(lugar), { icon: PINO, title: titulo }).bindPopup(texto, { closeButton: false }).addTo(mapa);
  }

  const enquadrar = () => {
    mapa.invalidateSize({ animate: false });
    const { sul, oeste, norte, leste } = quadroDe(marcadores);
    // More room at the top: markers and their titles stand above their places.
    return mapa.fitBounds(latLngBounds([sul, oeste], [norte, leste]), {
      paddingTopLeft: [36, 88],
      paddingBottomRight: [36, 28],
      maxZoom: 16,
      animate: false,
    });
  };
  // Fits the map at once, and whenever its size changes, as while a sheet opens.
  const tamanho = new ResizeObserver(enquadrar);
  tamanho.observe(chao);
  return () => {
    tamanho.disconnect();
    mapa.remove();
  };
}

const ponto = ({ latitude, longitude }: Coordenadas): LatLngTuple => [latitude, longitude];
