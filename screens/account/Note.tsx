/*
 * Draws a card with an icon beside a title, an optional text and optional children such as a
 * button. One tone colours both the card and the icon.
 */
import type { ComponentProps, ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { Card } from '@/member-frame/kit';
import { Icon, type IconName } from '@/platform/Icon';
import { colors, mintType } from '@/theme/colors';

/**
 * Needs an entry for each tone that Card accepts, because the icon colour is looked up by tone.
 */
const INKS = { good: colors.greenVal, warn: colors.goldVal, bad: colors.red };

interface NoteProps {
  tone?: ComponentProps<typeof Card>['tone'];
  icon: IconName;
  title: string;
  text?: string;
  style?: StyleProp<ViewStyle>;
  /** A link or button below the text. */
  children?: ReactNode;
}

/** A card with a note about the account, and perhaps a link. */
export function Note({ tone, icon, title, text, style, children }: NoteProps) {
  // Without a tone the icon is green, but Card still receives undefined and keeps its own default
  // look.
  return (
    <Card tone={tone} style={[styles.row, style]}>
      <Icon name={icon} size={24} color={INKS[tone ?? 'good']} />
      <View style={styles.words}>
        <Text style={styles.title}>{title}</Text>
        {text && <Text style={styles.text}>{text}</Text>}
        {children}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12 },
  words: { flex: 1, gap: 2 },
  title: mintType.label,
  text: mintType.body,
});
