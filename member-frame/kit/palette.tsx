import { createContext, type ReactNode, use } from 'react';
import { StyleSheet } from 'react-native';
import { MINT, type Palette, WHITE } from '../../theme/palettes';

const Shown = createContext(WHITE);

/** The palette of the page in which a piece of the kit stands. */
export const usePalette = (): Palette => use(Shown);

/** Paints every piece of the kit inside it in mint. */
export function Mint({ children }: { children: ReactNode }) {
  return <Shown value={MINT}>{children}</Shown>;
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
