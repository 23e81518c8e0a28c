import { c } from '@/theme/tokens';

/** Returns the sizes and the colour of a pin. */
export function pinStyle(isSelected = false) {
  return {
    box: isSelected ? 52 : 44,
    head: isSelected ? 42 : 34,
    glyph: isSelected ? 19 : 15,
    color: isSelected ? c.greenDark : c.green,
  };
}

export const TAIL = { width: 14, height: 9 } as const;

/**
 * How far pins are from the edges when the map opens. The card of the selected shop is at the
 * bottom.
 */
export const MARGINS = { top: 64, right: 40, bottom: 200, left: 40 } as const;
