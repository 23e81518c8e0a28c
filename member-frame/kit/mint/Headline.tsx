import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Heading } from '@/member-frame/kit/Heading';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';

interface HeadlineProps {
  /** Shown above the title: a large emoji, or a component. */
  symbol?: ReactNode;
  title: ReactNode;
  /** The colour of the title. */
  color?: string;
  text?: string;
}

/** The large, centred title at the top of a mint page. */
export function Headline({ symbol, title, color = colors.text1, text }: HeadlineProps) {
  return (
    <View style={styles.headline}>
      {typeof symbol === 'string' ? (
        <Text aria-hidden allowFontScaling={false} style={styles.emoji}>
          {symbol}
        </Text>
      ) : (
        symbol && <View>{symbol}</View>
      )}
      <Heading style={[styles.title, { color }]}>{title}</Heading>
      {text && <Text style={styles.text}>{text}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  headline: { alignItems: 'center', gap: 6, marginBottom: space.md },
  emoji: { fontSize: 48 },
  title: {
    maxWidth: '100%',
    fontSize: 25,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.text1,
  },
  text: {
    width: '100%',
    maxWidth: 340,
    fontSize: 15,
    lineHeight: 22,
    textAlign: 'center',
    color: colors.text2,
  },
});
