import { createContext, type ReactNode, use } from 'react';
import { StyleSheet } from 'react-native';
import { MINT, type Palette, WHITE } from '../../theme/palettes';

const Shown = createContext(WHITE);

/** Returns the palette of the page that contains the component. */
export const usePalette = (): Palette => use(Shown);

/** Gives all kit components inside it the mint palette. */
export function Mint({ children }: { children: ReactNode }) {
  return <Shown value={MINT}>{children}</Shown>;
}

/** Returns a function from palette to styles. Creates the styles once for each palette. */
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
