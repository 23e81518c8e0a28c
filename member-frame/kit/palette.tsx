import { createContext, type ReactNode, use } from 'react';
import { StyleSheet } from 'react-native';
import { MINT, type Palette, WHITE } from '@/theme/palettes';

const PagePalette = createContext(WHITE);

/** Returns the palette of the page that contains the component. */
export const usePalette = (): Palette => use(PagePalette);

/** Gives all kit components inside it the mint palette. */
export function Mint({ children }: { children: ReactNode }) {
  return <PagePalette value={MINT}>{children}</PagePalette>;
}

/** Returns a function from palette to styles. Creates the styles once for each palette. */
export function paletteStyles<Styles extends StyleSheet.NamedStyles<Styles>>(
  createStyles: (palette: Palette) => Styles,
): (palette: Palette) => Styles {
  const cache = new Map<Palette, Styles>();
  return (palette) => {
    const styles = cache.get(palette) ?? StyleSheet.create(createStyles(palette));
    cache.set(palette, styles);
    return styles;
  };
}
