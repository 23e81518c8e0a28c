/*
 * Draws the card at the head of an event: a badge, a title, some centred lines and whatever the
 * caller nests below them. The badge is either a name from the table here or a label with its own
 * colour, and both end up as the same pair before anything is drawn.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Card, Heading } from '@/member-frame/kit';
import { colors } from '@/theme/colors';
import { inkOn } from '@/theme/palettes';

const BADGES = {
  live: { label: 'LIVE NOW', color: colors.red },
  upcoming: { label: 'UPCOMING', color: colors.purple },
  ended: { label: 'ENDED', color: colors.text3 },
} as const;

interface BannerProps {
  /**
   * The type asks for a leading `#` but doesn't check the digits after it.
   */
  badge: keyof typeof BADGES | { label: string; color: `#${string}` };
  /** The colour of the border. */
  color: string;
  title: string;
  /**
   * Empty lines are left out, so callers can pass optional text as ''. The others must differ, as
   * the text is also the key.
   */
  lines: readonly string[];
  children?: ReactNode;
}

/** The card of an event: what it is, and when. */
export function Banner({ badge, color, title, lines, children }: BannerProps) {
  // From here on, a named badge and a custom one are treated alike.
  const { label, color: fill } = typeof badge === 'string' ? BADGES[badge] : badge;
  return (
    <Card style={[styles.card, { borderColor: color }]}>
      <Text style={[styles.badge, { backgroundColor: fill, color: inkOn(fill) }]}>{label}</Text>
      <Heading style={styles.title}>{title}</Heading>
      {lines.filter(Boolean).map((line) => (
        <Text key={line} style={styles.line}>
          {line}
        </Text>
      ))}
      {children}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: 6, borderWidth: 2 },
  badge: {
    alignSelf: 'center',
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: 999,
    overflow: 'hidden',
    fontSize: 12,
    fontWeight: '800',
  },
  title: { fontSize: 23, fontWeight: '800', textAlign: 'center', color: colors.text1 },
  line: { fontSize: 15, lineHeight: 21, textAlign: 'center', color: colors.text2 },
});
