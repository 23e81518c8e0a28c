import { c } from '../theme/tokens';

/** Returns the sizes and the colour of a pin. */
export function pinLook(selected = false) {
  return {
    box: selected ? 52 : 44,
    head: selected ? 42 : 34,
    glyph: selected ? 19 : 15,
    color: selected ? c.greenDark : c.green,
  };
}

export const TAIL = { width: 14, height: 9 } as const;

/**
 * How far pins are from the edges when the map opens. The card of the selected shop is at the
 * bottom.
 */
export const MARGINS = { top: 64, right: 40, bottom: 200, left: 40 } as const;
