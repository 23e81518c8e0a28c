import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Card, Heading } from '@/member-frame/kit';
import { c, space, type } from '@/theme/tokens';

interface TextCardProps {
  /** Green for good news, an orange border for a warning. */
  tone?: 'good' | 'warn';
  title?: string;
  /** One paragraph each. */
  text?: string | readonly string[];
  onPress?: () => void;
  children?: ReactNode;
}

/** A card with a text about an exam. */
export function TextCard({ tone, title, text = [], onPress, children }: TextCardProps) {
  return (
    <Card
      tone={tone === 'good' ? 'good' : undefined}
      style={tone === 'warn' && styles.warn}
      onPress={onPress}
    >
      {title && <Heading style={styles.title}>{title}</Heading>}
      {[text].flat().map((paragraph) => (
        <Text key={paragraph} style={styles.text}>
          {paragraph}
        </Text>
      ))}
      {children}
    </Card>
  );
}

/** Small print under a card's rows. */
export function Note({ text }: { text: string }) {
  return <Text style={styles.note}>{text}</Text>;
}

const styles = StyleSheet.create({
  warn: { borderWidth: 1, borderColor: c.orange },
  title: { ...type.h3, marginBottom: space.xs },
  text: { marginBottom: space.xs, fontSize: 14, lineHeight: 21, color: c.textSoft },
  note: { ...type.small, marginTop: space.sm, lineHeight: 19 },
});
