/*
 * Draws a card in the two colours of its tone and picks one of three wrappers for the same
 * content. With `onPress` it is a button with an arrow, otherwise a red card is an urgent live
 * region and the other tones are a plain view.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '@/platform/Icon';
import { LiveRegion } from '@/platform/LiveRegion';
import { WHITE } from '@/theme/palettes';
import { c, radius, space } from '@/theme/tokens';
import { MaybeButton } from './MaybeButton';

/**
 * `ground` fills the card, while `ink` colours the icon, title and arrow. The text takes `ink`
 * only on a red card.
 */
const TONES = {
  green: { ground: c.greenSoft, ink: c.greenDark },
  orange: { ground: c.orangeSoft, ink: c.goldDark },
  blue: { ground: c.blueSoft, ink: c.blue },
  red: { ground: WHITE.badSoft, ink: WHITE.bad },
  grey: { ground: c.chip, ink: c.muted },
} as const;

interface NoticeProps {
  tone?: keyof typeof TONES;
  icon?: IconName;
  title?: string;
  text?: string;
  onPress?: () => void;
  children?: ReactNode;
}

/**
 * A tinted card that tells the member something, and may open a page. Screen readers read out a red
 * one at once.
 */
export function Notice({ tone = 'green', icon, title, text, onPress, children }: NoticeProps) {
  const { ground, ink } = TONES[tone];
  const style = [styles.notice, { backgroundColor: ground }];
  const content = (
    <>
      {icon && <Icon name={icon} size={20} color={ink} />}
      <View style={styles.body}>
        {title && <Text style={[styles.title, { color: ink }]}>{title}</Text>}
        {text && <Text style={[styles.text, tone === 'red' && { color: ink }]}>{text}</Text>}
        {children}
      </View>
    </>
  );
  // Checked before the tone, so a red card that can be pressed is a button and no live region. Its
  // label joins title and text, as in "Title. Text", and replaces the content for screen readers,
  // so they don't read out `children`.
  if (onPress) {
    return (
      <MaybeButton
        label={[title, text].filter(Boolean).join('. ')}
        onPress={onPress}
        pressedOpacity={0.75}
        style={style}
      >
        {content}
        <Icon name="chevron-forward" size={18} color={ink} style={styles.way} />
      </MaybeButton>
    );
  }
  if (tone !== 'red') return <View style={style}>{content}</View>;
  return (
    <LiveRegion urgent style={style}>
      {content}
    </LiveRegion>
  );
}

const styles = StyleSheet.create({
  notice: {
    flexDirection: 'row',
    gap: 10,
    marginBottom: space.md,
    padding: space.md,
    borderRadius: radius.md,
  },
  body: { flex: 1, gap: 4 },
  title: { fontSize: 15, fontWeight: '700' },
  text: { fontSize: 14, lineHeight: 20, color: c.textSoft },
  way: { alignSelf: 'center' },
});
