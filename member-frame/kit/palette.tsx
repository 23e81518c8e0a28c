import { createContext, type ReactNode, use } from 'react';
import { StyleSheet } from 'react-native';
import { CURRENT, OLDER, type Palette } from '../../theme/palettes';

const Shown = createContext(CURRENT);

/** The palette of the page in which a piece of the kit stands. */
export const usePalette = (): Palette => use(Shown);

/** Paints every piece of the kit inside it in the palette of the older screens. */
export function Older({ children }: { children: ReactNode }) {
  return <Shown value={OLDER}>{children}</Shown>;
}

/** Styles that follow the palette, made once for each. */
export function painted<Styles extends StyleSheet.NamedStyles<Styles>>(
  paint: (palette: Palette) => Styles,
): (palette: Palette) => Styles {
  const made = new Map<Palette, Styles>();
  return (palette) => {
    const styles = made.get(palette) ?? StyleSheet.create(paint(palette));
    made.set(palette, styles);
    return styles;
  };
}
