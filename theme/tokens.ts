/** The palette of the white pages. */
export const c = {
  // White texts would be hard to read on a lighter green.
  green: '#028A49',
  greenDark: '#016946',
  greenSoft: '#EAF8F3',
  greenIcon: '#009858',
  greenCircle: '#D2F0E1',
  purple: '#6816BB',
  purpleSoft: '#EFECFE',
  purpleCircle: '#E4E4FC',
  orange: '#BF7F03',
  goldDark: '#9A6502',
  orangeSoft: '#FEF6E8',
  red: '#DE0B04',
  redSoft: '#FCE4E4',
  redIcon: '#D82420',
  blue: '#2563EB',
  blueSoft: '#E9F5FE',
  blueCircle: '#D0ECFC',
  text: '#000000',
  textSoft: '#262A46',
  muted: '#6B7280',
  border: '#ECEFF4',
  surface: '#F8FBFE',
  surface2: '#F6F9FC',
  chip: '#F3F5F7',
  white: '#FFFFFF',
  card: '#FDFDFE',
  tintGreen: '#EAFAF0',
  tintBlue: '#E9F5FE',
  tintPink: '#FEF2F5',
  tintAmber: '#FEF6E8',
  tintPurple: '#F0ECFE',
  tintOrange: '#FEF0E4',
  tintGrey: '#ECEFF4',
} as const;

export type ColorName = keyof typeof c;

const byName: Readonly<Record<string, string | undefined>> = c;

/**
 * Returns the colour with this name, or undefined if there is none. Some tables of the community
 * screens contain names of colours.
 */
export function colorNamed(name: string): string | undefined {
  return Object.hasOwn(c, name) ? byName[name] : undefined;
}

export const radius = { sm: 10, md: 15, lg: 22, pill: 999 } as const;

export const space = { xs: 4, sm: 8, md: 14, lg: 20, xl: 28 } as const;

export const type = {
  h1: { fontSize: 24, fontWeight: '800', color: c.text },
  h2: { fontSize: 19, fontWeight: '700', color: c.text },
  h3: { fontSize: 16, fontWeight: '700', color: c.text },
  body: { fontSize: 14, color: c.text },
  small: { fontSize: 13, color: c.muted },
  tiny: { fontSize: 11, color: c.muted },
} as const;

/** The style of a page with only a short text. */
export const centredPage = {
  flexGrow: 1,
  alignItems: 'center',
  justifyContent: 'center',
  padding: space.lg,
} as const;

export const bp = { phone: 600, tablet: 900, desktop: 1200 } as const;

interface Layout {
  isPhone: boolean;
  isTablet: boolean;
  isDesktop: boolean;
  columns: 1 | 2 | 3;
}

export function layoutFor(width: number): Layout {
  return {
    isPhone: width < bp.phone,
    isTablet: width >= bp.phone && width < bp.tablet,
    isDesktop: width >= bp.tablet,
    columns: width >= bp.desktop ? 3 : width >= bp.phone ? 2 : 1,
  };
}
