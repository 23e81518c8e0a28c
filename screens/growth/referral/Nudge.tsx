/*
 * Draws a centred card with a large symbol, a heading, a text and, below them, whatever children
 * the caller adds. The symbol is decoration: screen readers skip it, and it keeps its size when
 * the member enlarges the system font.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Card, Heading } from '@/member-frame/kit';
import { mintType } from '@/theme/colors';

interface NudgeProps {
  symbol: string;
  title: string;
  text: string;
  children?: ReactNode;
}

/** Shown to members who haven't invited anybody yet. */
export function Nudge({ symbol, title, text, children }: NudgeProps) {
  return (
    <Card tone="good" style={styles.card}>
      <Text aria-hidden allowFontScaling={false} style={styles.sign}>
        {symbol}
      </Text>
      <Heading level={1} style={styles.title}>
        {title}
      </Heading>
      <Text style={styles.text}>{text}</Text>
      {children}
    </Card>
  );
}

/**
 * `textAlign` comes after the spread so that it wins over any alignment in the shared type style.
 */
const styles = StyleSheet.create({
  card: { alignItems: 'center', gap: 6 },
  sign: { fontSize: 30 },
  title: { ...mintType.h3, textAlign: 'center' },
  text: { ...mintType.body, textAlign: 'center' },
});
