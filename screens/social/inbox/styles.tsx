/*
 * Maps a notification type to its colours and icon, and draws that icon as line art, alone or in a
 * bordered tile. `styleOf` is the lookup behind `Tile`, and is exported for places that need just
 * the colours. `Tile` passes the icon name and ink to `Glyph`, which finds the path in `GLYPHS`.
 */
import { StyleSheet, View } from 'react-native';
import { Path, Svg } from '@/platform/Svg';
import { colors } from '@/theme/colors';

/** Lines in a box of 24 by 24. */
const GLYPHS = {
  clip: 'M9 4H6a1 1 0 0 0-1 1v15a1 1 0 0 0 1 1h12a1 1 0 0 0 1-1V5a1 1 0 0 0-1-1h-3M9 2.5h6v4H9zM9 12h6M9 16h4',
  wallet: 'M19 7V4H5a2 2 0 0 0 0 4h15v12H5a2 2 0 0 1-2-2V6M16 14h.01',
  test: 'M12 3a9 9 0 1 0 0 18a9 9 0 1 0 0-18M10 8.5v7l5.5-3.5z',
  shield: 'M12 3l8 3v6c0 4.5-3.4 7.8-8 9c-4.6-1.2-8-4.5-8-9V6zM8.5 12l2.5 2.5l4.5-4.5',
  award: 'M12 3a6 6 0 1 0 0 12a6 6 0 1 0 0-12M8.5 14l-1.5 7.5l5-3l5 3l-1.5-7.5',
  clock: 'M12 3a9 9 0 1 0 0 18a9 9 0 1 0 0-18M12 7v5l3.5 2',
  bell: 'M6 9a6 6 0 0 1 12 0c0 6 2.5 7.5 2.5 7.5h-17S6 15 6 9M10 20.5a2.3 2.3 0 0 0 4 0',
  trash: 'M4 6.5h16M9 6.5V3.5h6v3M6 6.5l1 14h10l1-14M10 11v5.5M14 11v5.5',
  moon: 'M20.5 13.5A8.5 8.5 0 1 1 10.5 3.5a6.8 6.8 0 0 0 10 10z',
} as const;

/**
 * Derived from the table, so a new path becomes a valid name by itself and a misspelt name fails
 * type checking.
 */
type GlyphName = keyof typeof GLYPHS;

interface GlyphProps {
  name: GlyphName;
  color: string;
  size?: number;
}

export function Glyph({ name, color, size = 18 }: GlyphProps) {
  // The view box stays 24 by 24, so paths and stroke scale together: at the default size of 18,
  // the stroke is 2.2 × 18 / 24 = 1.65 wide.
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24">
      <Path
        d={GLYPHS[name]}
        fill="none"
        stroke={color}
        strokeWidth={2.2}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  );
}

interface Look {
  ink: string;
  iconBg: string;
  iconBorder: string;
  icon: GlyphName;
}

const { greenVal, greenBg, greenBorder, purpleSub, bg3, borderLight, blueVal } = colors;
/**
 * This and the next three colour sets carry no icon, so the entries of the map spread them and add
 * their own.
 */
const GREEN = { ink: greenVal, iconBg: greenBg, iconBorder: greenBorder };
const BLUE = { ink: blueVal, iconBg: greenBg, iconBorder: greenBorder };
const GOLD = { ink: colors.goldVal, iconBg: colors.goldBg, iconBorder: colors.goldBorder };
const WARM = { ink: colors.orange, iconBg: colors.orangeBg, iconBorder: colors.orangeBorder };
const QUIZ: Look = { ink: purpleSub, iconBg: bg3, iconBorder: borderLight, icon: 'test' };
/**
 * Used for any type missing from the map, including the "default" given to records without a type.
 */
const FALLBACK: Look = { ink: colors.text3, iconBg: bg3, iconBorder: colors.border, icon: 'bell' };

/**
 * A `Map` finds just its own keys; in a plain object, a type such as "constructor" would find an
 * inherited member instead of the fallback.
 */
const NOTIF_TYPE_STYLES = new Map<string, Look>([
  ['task', { ...GREEN, icon: 'clip' }],
  ['money', { ...GREEN, icon: 'wallet' }],
  ['challenge', QUIZ],
  ['test', QUIZ],
  ['account', { ...BLUE, icon: 'shield' }],
  ['badge', { ...GOLD, icon: 'award' }],
  ['warn', { ...WARM, icon: 'clock' }],
  ['reward', { ...GOLD, icon: 'award' }],
  ['streak', { ...WARM, icon: 'clock' }],
  ['referral', { ...GREEN, icon: 'clip' }],
  ['order', { ...GREEN, icon: 'wallet' }],
  ['milestone', { ...GOLD, icon: 'award' }],
  ['gift', { ...GOLD, icon: 'award' }],
  ['system', { ...BLUE, icon: 'bell' }],
]);

/**
 * Returns a shared object, so callers must not change it.
 */
export const styleOf = (type: string): Look => NOTIF_TYPE_STYLES.get(type) ?? FALLBACK;

/** The icon for a type of notification. */
export function Tile({ type }: { type: string }) {
  const { ink, iconBg, iconBorder, icon } = styleOf(type);
  return (
    <View style={[styles.tile, { backgroundColor: iconBg, borderColor: iconBorder }]}>
      <Glyph name={icon} color={ink} />
    </View>
  );
}

const styles = StyleSheet.create({
  tile: {
    width: 38,
    height: 38,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 11,
  },
});
