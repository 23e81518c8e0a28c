/*
 * Small building blocks for the app course pages. The caller passes the theme to each piece as a
 * prop, and pieces built from others hand it on, so one page should give them all the same theme.
 * They keep no state: sizes come mostly from the scales in ./theme, and a press goes straight to
 * the caller.
 */
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { Icon } from './Icon';
import { FONT, RADIUS, SPACE, type Theme, type ToneName, tone } from './theme';

interface Themed {
  theme: Theme;
}

interface CardProps extends Themed {
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

export function Card({ theme, style, children }: CardProps) {
  const look = {
    padding: SPACE[5],
    borderWidth: 1,
    borderColor: theme.line,
    borderRadius: RADIUS.xl,
    backgroundColor: theme.bg2,
  };
  // The caller's style comes last, so it can add to the look or override it, as StatCard does with
  // its width.
  return <View style={[look, style]}>{children}</View>;
}

interface StatCardProps extends Themed {
  k: string;
  v: string | number;
  sub?: string;
  /**
   * Without it, tone gives the value the main text colour, theme.t1.
   */
  vInk?: ToneName;
}

/**
 * In a row, these cards grow to share the spare width, starting from a minimum of 150.
 */
export function StatCard({ theme, k, v, sub, vInk }: StatCardProps) {
  return (
    <Card theme={theme} style={{ flexGrow: 1, minWidth: 150 }}>
      <Text style={{ fontSize: FONT.xs, fontWeight: '700', letterSpacing: 0.9, color: theme.t3 }}>
        {k.toUpperCase()}
      </Text>
      <Text style={{ fontSize: FONT['3xl'], fontWeight: '600', color: tone(theme, vInk) }}>
        {v}
      </Text>
      <Text style={{ fontSize: FONT.sm, color: theme.t2 }}>{sub}</Text>
    </Card>
  );
}

export function Pill({ theme, children }: Themed & { children: ReactNode }) {
  // Aligning to the start keeps the pill as wide as its text, where a column would otherwise
  // stretch it.
  const look = {
    alignSelf: 'flex-start',
    paddingHorizontal: SPACE[3],
    paddingVertical: SPACE[1],
    borderWidth: 1,
    borderColor: theme.greenBorder,
    borderRadius: RADIUS.full,
    backgroundColor: theme.greenBg,
  } as const;
  return (
    <View style={look}>
      <Text style={{ fontSize: FONT.sm, fontWeight: '800', color: theme.greenVal }}>
        {children}
      </Text>
    </View>
  );
}

interface ProgressBarProps extends Themed {
  pct: number;
  color?: string;
  trackColor?: string;
}

export function ProgressBar({ theme, pct, color, trackColor }: ProgressBarProps) {
  // Values outside 0 to 100 are clamped, so 130 gives "100%" and -5 gives "0%".
  const width = `${Math.min(100, Math.max(0, pct))}%` as const;
  // The fill has square corners, and overflow: 'hidden' cuts it to the rounded ends of the track.
  const track = {
    height: 8,
    borderRadius: RADIUS.full,
    overflow: 'hidden',
    backgroundColor: trackColor ?? theme.line,
  } as const;
  return (
    <View style={track}>
      <View style={{ width, height: 8, backgroundColor: color ?? theme.greenVal }} />
    </View>
  );
}

interface BackLinkProps extends Themed {
  label: string;
  onPress: () => void;
}

export function BackLink({ theme, label, onPress }: BackLinkProps) {
  // The icon is only 15 high, so minHeight keeps the row tall enough to tap.
  const row = {
    flexDirection: 'row',
    alignSelf: 'flex-start',
    alignItems: 'center',
    gap: 6,
    minHeight: 44,
  } as const;
  return (
    <Pressable role="button" aria-label={label} onPress={onPress} style={row}>
      <Icon name="back" size={15} color={theme.t1} />
      <Text style={{ fontSize: 13.5, fontWeight: '700', color: theme.t1 }}>{label}</Text>
    </Pressable>
  );
}
