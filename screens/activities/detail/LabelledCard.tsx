import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Card, Heading } from '@/member-frame/kit';
import { colors } from '@/theme/colors';

interface LabelledCardProps {
  label: string;
  /** The colour of the card's border and label. */
  color?: string;
  /** Text, which may contain other `Text` elements. */
  children: ReactNode;
}

/** A card with a label above its content. */
export function LabelledCard({ label, color, children }: LabelledCardProps) {
  return (
    <Card style={color !== undefined && { borderWidth: 1, borderColor: color }}>
      <CardLabel label={label} color={color} />
      <Text selectable style={styles.text}>
        {children}
      </Text>
    </Card>
  );
}

export function CardLabel({ label, color = colors.text3 }: { label: string; color?: string }) {
  return <Heading style={[styles.label, { color }]}>{label}</Heading>;
}

const styles = StyleSheet.create({
  label: {
    marginBottom: 6,
    fontSize: 12,
    fontWeight: '700',
    letterSpacing: 0.5,
    textTransform: 'uppercase',
  },
  text: { fontSize: 15, lineHeight: 22, color: colors.text1 },
});
