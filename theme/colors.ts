/** The palette of the mint pages. Some names don't match their colour. */
export const colors = {
  bg0: '#F6FCF9',
  bg1: '#FFFFFF',
  bg2: '#F9FDFB',
  bg3: '#EEFAF3',
  border: '#DCEFE4',
  borderLight: '#EAF5EE',
  text1: '#0B1F16',
  text2: '#4B6B5C',
  text3: '#5B7A68',
  green: '#22C55E',
  greenDark: '#1AA851',
  greenGlow: 'rgba(18,112,63,0.22)',
  greenBg: 'rgba(34,197,94,0.09)',
  greenBorder: 'rgba(34,197,94,0.30)',
  greenVal: '#12703F',
  red: '#B91C1C',
  gold: '#F5C518',
  track: '#EAF5EE',
  text2Legacy: '#4B6B5C',
  goldVal: '#A16207',
  purple: '#12703F',
  purpleSub: '#0E4F2D',
  cyan: '#0E4F2D',
  blueVal: '#12703F',
  orange: '#C2410C',
  coral: '#FF6B5C',
  mpesa: '#43B02A',
  mint: '#7BE8AC',
  goldBg: 'rgba(245,197,24,0.10)',
  goldBorder: 'rgba(245,197,24,0.35)',
  redBg: 'rgba(185,28,28,0.08)',
  redBorder: 'rgba(185,28,28,0.25)',
  orangeBg: 'rgba(255,138,61,0.08)',
  orangeBorder: 'rgba(255,138,61,0.32)',
  btnBg: '#12703F',
  btnInk: '#FFFFFF',
  btnBgHover: '#0E4F2D',
} as const;

/** The text styles of the mint pages. The white pages have `type` in `theme/tokens`. */
export const mintType = {
  h1: { fontSize: 22, fontWeight: '800', color: colors.text1 },
  h2: { fontSize: 18, fontWeight: '800', color: colors.text1 },
  h3: { fontSize: 17, fontWeight: '800', color: colors.text1 },
  name: { fontSize: 16, fontWeight: '700', color: colors.text1 },
  label: { fontSize: 15, fontWeight: '700', color: colors.text1 },
  body: { fontSize: 14, lineHeight: 20, color: colors.text2 },
  small: { fontSize: 13, lineHeight: 18, color: colors.text2 },
} as const;

/** Top padding of the header block of the mint pages. */
export const HEADER_TOP = 16;
