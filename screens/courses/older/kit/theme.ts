/*
 * Holds the light and dark colours of the app course pages, with the size scales and helpers that
 * go with them. makeTheme picks one of two shared objects, components receive it as a prop, and
 * tone and shadow derive a text colour or a shadow style from it. Theme is the type of LIGHT, so a
 * colour added there must be added to DARK before the code compiles.
 */
import type { ViewStyle } from 'react-native';

/** The colours of an app's course page, which differ from those of other pages. */
export type Theme = typeof LIGHT;

/**
 * Without "as const" the fields have the type string, which lets DARK use other values under the
 * same keys.
 */
const LIGHT = {
  mode: 'light',
  bg0: '#F6FCF9',
  bg1: '#FFFFFF',
  bg2: '#F9FDFB',
  bg3: '#EEFAF3',
  line: '#DCEFE4',
  lineSoft: '#EAF5EE',
  t1: '#0B1F16',
  t2: '#4B6B5C',
  t3: '#5B7A68',
  green: '#22C55E',
  greenBg: 'rgba(34,197,94,0.09)',
  greenBorder: 'rgba(34,197,94,0.30)',
  greenVal: '#12703F',
  goldVal: '#A16207',
  goldBg: 'rgba(245,197,24,0.10)',
  goldBorder: 'rgba(245,197,24,0.35)',
  blueVal: '#12703F',
  purpleSub: '#0E4F2D',
  red: '#B91C1C',
  redVal: '#B91C1C',
  redBg: 'rgba(185,28,28,0.08)',
  redBorder: 'rgba(185,28,28,0.25)',
  btnBg: '#12703F',
  btnInk: '#FFFFFF',
  btnBgHover: '#0E4F2D',
  headerBg: 'rgba(255,255,255,0.92)',
};

const DARK: Theme = {
  mode: 'dark',
  bg0: '#080F1B',
  bg1: '#0B1322',
  bg2: '#13203A',
  bg3: '#16243C',
  line: '#243450',
  lineSoft: '#1C2A45',
  t1: '#FFFFFF',
  t2: '#93A1B5',
  t3: '#5C6B82',
  green: '#22C55E',
  greenBg: 'rgba(34,197,94,0.10)',
  greenBorder: 'rgba(34,197,94,0.24)',
  greenVal: '#5EEAA0',
  goldVal: '#FBBF24',
  goldBg: 'rgba(251,191,36,0.10)',
  goldBorder: 'rgba(251,191,36,0.28)',
  blueVal: '#7DD3FC',
  purpleSub: '#C4B5FD',
  red: '#FF4D4D',
  redVal: '#FF4D4D',
  redBg: 'rgba(255,77,77,0.10)',
  redBorder: 'rgba(255,77,77,0.28)',
  btnBg: '#22C55E',
  btnInk: '#06210F',
  btnBgHover: '#16B344',
  headerBg: 'rgba(11,19,34,0.92)',
};

/**
 * Any mode but "dark", including undefined, gives the light theme. The result is the shared object
 * and not a copy, so it must not be changed.
 */
export const makeTheme = (mode?: string): Theme => (mode === 'dark' ? DARK : LIGHT);

/**
 * 999 is more than half the height of a pill or bar, which makes their ends fully round.
 */
export const RADIUS = { sm: 8, md: 11, lg: 14, xl: 16, '2xl': 18, full: 999 } as const;

/**
 * Each step is 4 times its key, so SPACE[5] is 20. There is no step 7.
 */
export const SPACE = { 1: 4, 2: 8, 3: 12, 4: 16, 5: 20, 6: 24, 8: 32 } as const;

export const FONT = {
  xs: 11,
  sm: 12.5,
  md: 14,
  lg: 15.5,
  xl: 17,
  '2xl': 19,
  '3xl': 27,
  '4xl': 30,
} as const;

/** The page uses its wide layout from this width. */
export const BREAK = { sidebar: 1080 } as const;

/**
 * Android takes the depth from elevation, while iOS uses the offset, opacity and radius, so a
 * change of depth has to touch both.
 */
export function shadow({ mode }: Theme): ViewStyle {
  const isDark = mode === 'dark';
  return {
    shadowColor: isDark ? '#000' : '#0B1322',
    shadowOpacity: isDark ? 0.34 : 0.08,
    shadowRadius: isDark ? 6 : 5,
    shadowOffset: { width: 0, height: 2 },
    elevation: isDark ? 3 : 1,
  };
}

export type ToneName = 'gold' | 'blue' | 'faint' | 'green';

/**
 * In the light theme "blue" and "green" give the same colour, and only the dark theme tells them
 * apart.
 */
export function tone(theme: Theme, name?: ToneName): string {
  const colors = {
    gold: theme.goldVal,
    blue: theme.blueVal,
    faint: theme.t3,
    green: theme.greenVal,
  };
  return name ? colors[name] : theme.t1;
}
