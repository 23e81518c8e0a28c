/*
 * Draws the map in the browser with Leaflet, which manages its own DOM inside a div that React
 * leaves empty. One effect creates the map on mount, wires its events, fits the view and puts the
 * map into state. That state triggers a second effect, which draws the pins and draws them again
 * whenever `pins` changes. Movements and taps reach the latest callbacks through effect events, as
 * the listeners themselves are attached only once.
 */
import {
  divIcon,
  type LatLngBoundsExpression,
  type Map as Leaflet,
  layerGroup,
  map,
  marker,
  tileLayer,
} from 'leaflet';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { c } from '@/theme/tokens';
import { location } from './location';
import { MARGINS, pinStyle, TAIL } from './mapPins';
import { MAP_CREDIT, MAP_TILES } from './settings';
import type { MapPin, MapProps, MapRegion, Position } from './types';

/**
 * Import this with the first map, not before. Without map tiles, it only shows where the pins are
 * relative to each other.
 */
export default function MapView({ pins, region, onPin, onRest, onTap }: MapProps) {
  const frame = useRef<HTMLDivElement>(null);
  // State rather than a ref, because the pins can only be drawn after a render that knows the map.
  const [view, setView] = useState<Leaflet>();
  const handleRest = useEffectEvent(onRest);
  const handleTap = useEffectEvent((position: Position) => onTap?.(position));
  const handlePin = useEffectEvent(onPin);
  const showAllPins = useEffectEvent((leafletMap: Leaflet) => {
    // Gives the map a valid view even when there are too few pins to fit. With two or more pins,
    // the next fit replaces it.
    leafletMap.fitBounds(boundsOf(region), { animate: false });
    if (pins.length < 2) return;
    leafletMap.fitBounds(
      pins.map(({ lat, lng }): [number, number] => [lat, lng]),
      {
        paddingTopLeft: [MARGINS.left, MARGINS.top],
        paddingBottomRight: [MARGINS.right, MARGINS.bottom],
        maxZoom: 16,
        animate: false,
      },
    );
  });

  useEffect(() => {
    if (!frame.current) return;
    const leaflet = map(frame.current, { zoomControl: false, attributionControl: false });
    // Attached before the first fit, so `onRest` also hears of the region the map opens with.
    leaflet.on('moveend', () => handleRest(regionOf(leaflet)));
    leaflet.on('click', ({ latlng }) => handleTap({ lat: latlng.lat, lng: latlng.lng }));
    // The map takes the focus when it is touched. If that scrolled the page, the tap would miss its
    // pin.
    const container = leaflet.getContainer();
    container.focus = () => HTMLElement.prototype.focus.call(container, { preventScroll: true });
    showAllPins(leaflet);
    if (MAP_TILES) tileLayer(MAP_TILES, { maxZoom: 19 }).addTo(leaflet);
    // Not awaited: the dot appears later, and the map doesn't wait for the permission or the
    // position.
    void showMember(leaflet);
    // The map has to be told when its size changes.
    const resizeObserver = new ResizeObserver(() => leaflet.invalidateSize({ pan: false }));
    resizeObserver.observe(frame.current);
    setView(leaflet);
    return () => {
      resizeObserver.disconnect();
      // Also frees the div. Leaflet refuses to create a second map in a container that is still in
      // use, as when the effect runs again in development.
      leaflet.remove();
    };
  }, []);

  useEffect(() => {
    if (!view) return;
    // All pins share one layer, so the cleanup can remove them together before the next set is
    // drawn.
    const layer = layerGroup().addTo(view);
    for (const pin of pins) {
      // Leaflet stacks markers by their latitude. The offset lifts the selected pin above its
      // neighbours.
      const pinMarker = marker([pin.lat, pin.lng], {
        icon: iconOf(pin),
        title: pin.title,
        zIndexOffset: pin.selected ? 1_000 : 0,
      });
      pinMarker.on('click', () => handlePin(pin.id)).addTo(layer);
      // The element exists only once the marker is on the map, so this has to follow `addTo`.
      pinMarker.getElement()?.setAttribute('aria-label', pin.title);
    }
    return () => {
      layer.remove();
    };
  }, [view, pins]);

  return (
    <div style={{ position: 'absolute', inset: 0, isolation: 'isolate' }}>
      <style>{STYLE_SHEET}</style>
      <div ref={frame} style={{ width: '100%', height: '100%', background: c.tintGreen }} />
      {MAP_TILES && MAP_CREDIT && (
        <small
          style={{ position: 'absolute', top: 4, left: 8, zIndex: 1000, font: '10px sans-serif' }}
        >
          {MAP_CREDIT}
        </small>
      )}
    </div>
  );
}

/**
 * Builds the pin as DOM nodes: a round head and an `i` element that the stylesheet turns into the
 * tail. The colour travels in the `--pin` variable, which both use.
 */
function iconOf({ glyph, selected }: MapPin) {
  const { box, head, glyph: fontSize, color } = pinStyle(selected);
  const html = document.createElement('div');
  html.className = 'pin';
  html.style.setProperty('--pin', color);
  const headElement = html.appendChild(document.createElement('div'));
  Object.assign(headElement.style, {
    width: `${head}px`,
    height: `${head}px`,
    fontSize: `${fontSize}px`,
  });
  // Set as text, so characters such as `<` in a glyph aren't parsed as HTML.
  headElement.textContent = glyph || '●';
  html.append(document.createElement('i'));
  // The anchor is the middle of the lower edge, where the tail ends. A box of 40 is anchored at
  // [20, 40], so the tip stays on the position at any size.
  return divIcon({ html, className: '', iconSize: [box, box], iconAnchor: [box / 2, box] });
}

/** Adds a dot where the member is, if the browser already has the permission. */
async function showMember(leafletMap: Leaflet): Promise<void> {
  try {
    // Only reads the state. Asking for the position without this check could open the browser's
    // permission prompt. Where the query isn't supported, it throws and the dot is left out.
    const { state } = await navigator.permissions.query({ name: 'geolocation' });
    if (state !== 'granted') return;
    const { lat, lng } = await location.current();
    const icon = divIcon({ className: 'here', iconSize: [16, 16] });
    marker([lat, lng], { icon, interactive: false, keyboard: false }).addTo(leafletMap);
  } catch {
    // The map also works without the dot.
  }
}

/**
 * Returns the south-west and north-east corners. A latitude of 10 with a `latDelta` of 4 reaches
 * from 8 to 12.
 */
function boundsOf({ lat, lng, latDelta, lngDelta }: MapRegion): LatLngBoundsExpression {
  return [
    [lat - latDelta / 2, lng - lngDelta / 2],
    [lat + latDelta / 2, lng + lngDelta / 2],
  ];
}

/**
 * Takes the centre of the bounds, not of the map, as the two differ slightly in latitude on a
 * Mercator map. This way, half a delta on each side of the centre gives exactly the visible edges,
 * as `boundsOf` expects.
 */
function regionOf(view: Leaflet): MapRegion {
  const bounds = view.getBounds();
  const { lat, lng } = bounds.getCenter();
  return {
    lat,
    lng,
    latDelta: bounds.getNorth() - bounds.getSouth(),
    lngDelta: bounds.getEast() - bounds.getWest(),
  };
}

/**
 * The part of Leaflet's stylesheet that the map needs. The whole stylesheet would load with the
 * app's first page.
 */
const STYLE_SHEET = `
.leaflet-container { overflow: hidden; outline-offset: -2px; touch-action: none }
.leaflet-pane, .leaflet-tile, .leaflet-marker-icon, .leaflet-tile-container, .leaflet-layer {
  position: absolute; left: 0; top: 0 }
.leaflet-pane { z-index: 400 } .leaflet-tile-pane { z-index: 200 } .leaflet-marker-pane { z-index: 600 }
.leaflet-tile, .leaflet-marker-icon { user-select: none; -webkit-user-drag: none }
.leaflet-tile { visibility: hidden } .leaflet-tile-loaded { visibility: inherit }
.leaflet-zoom-animated { transform-origin: 0 0 }
.leaflet-zoom-anim .leaflet-zoom-animated { transition: transform .25s cubic-bezier(0, 0, .25, 1) }
.leaflet-zoom-anim .leaflet-tile { transition: none }
.leaflet-interactive { cursor: pointer }
.pin { height: 100%; display: flex; flex-direction: column; align-items: center; justify-content: flex-end }
.pin div { box-sizing: border-box; display: flex; align-items: center; justify-content: center;
  border: 3px solid var(--pin); border-radius: 50%; background: white; color: var(--pin) }
.pin i { margin-top: -1px; border: solid transparent; border-width: ${TAIL.height}px ${TAIL.width / 2}px 0;
  border-top-color: var(--pin) }
.here { box-sizing: border-box; border: 3px solid white; border-radius: 50%; background: ${c.blue};
  box-shadow: 0 0 4px #0006 }
`;
