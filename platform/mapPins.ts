import { c } from '../theme/tokens';

/** The measures of a pin, and how far pins stay from the edges when the map first shows them all. */
export function pinLook(selected = false) {
  return {
    box: selected ? 52 : 44,
    head: selected ? 42 : 34,
    glyph: selected ? 19 : 15,
    color: selected ? c.greenDark : c.green,
  };
}

export const TAIL = { width: 14, height: 9 } as const;

/** Below them lies the card of the chosen shop. */
export const MARGINS = { top: 64, right: 40, bottom: 200, left: 40 } as const;
