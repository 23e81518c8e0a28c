/*
 * Provides the layout for pages that announce features not yet available. FeaturePage draws the
 * headline, the status and the buttons around its children, which callers build from
 * FeatureHeading and Feature. No state is kept here; the only ways out are the two callbacks from
 * the caller.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading, Row } from '@/member-frame/kit';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { colors, mintType } from '@/theme/colors';
import type { ScreenProps } from '@/utils/routes';

interface FeaturePageProps extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  symbol: string;
  title: string;
  text: string;
  /**
   * Placed between the status pill and the buttons, so the ways out come after the features.
   */
  children: ReactNode;
}

/** Announces what employers will get in a later version. */
export function FeaturePage(props: FeaturePageProps) {
  // The back link calls onBack, whereas the buttons name their targets, so “Back to Dashboard”
  // leads there wherever the employer came from.
  const { symbol, title, text, children, onNavigate, onBack } = props;
  return (
    <MintPage
      backLabel="< Back"
      onBack={onBack}
      right={<StatusPill tone={colors.greenVal} label="IN DEVELOPMENT" dot={false} />}
    >
      <Headline symbol={symbol} title={title} text={text} />
      <View style={styles.status}>
        <StatusPill tone="good" label="In Development" />
      </View>
      {children}
      <Button
        title="< Back to Dashboard"
        onPress={() => onNavigate('dashboard')}
        style={styles.button}
      />
      <Button title="Explore Quizzes" variant="secondary" onPress={() => onNavigate('explore')} />
    </MintPage>
  );
}

export function FeatureHeading({ title }: { title: string }) {
  return <Heading style={styles.heading}>{title}</Heading>;
}

interface FeatureProps {
  /** An emoji or a number. */
  symbol: string | number;
  label: string;
  text: string;
}

/**
 * The type of the symbol picks its style: the number 1 gets a filled circle, but the string '1'
 * would be styled like an emoji. Screen readers skip the symbol, so the label has to make sense
 * without it.
 */
export function Feature({ symbol, label, text }: FeatureProps) {
  return (
    <Card>
      <Row style={styles.feature}>
        <Text
          aria-hidden
          allowFontScaling={false}
          style={typeof symbol === 'number' ? styles.number : styles.emoji}
        >
          {symbol}
        </Text>
        <View style={styles.words}>
          <Text style={styles.label}>{label}</Text>
          <Text style={styles.text}>{text}</Text>
        </View>
      </Row>
    </Card>
  );
}

/**
 * Emojis and numbers are both 30 wide, so the words beside them line up. A radius of 15 makes the
 * 30 by 30 number box a circle, and its line height centres the digit. This works only at a fixed
 * size, so the symbol ignores the font scale.
 */
const styles = StyleSheet.create({
  status: { flexDirection: 'row', justifyContent: 'center', marginBottom: 20 },
  heading: { ...mintType.h2, marginTop: 8, marginBottom: 12 },
  feature: { alignItems: 'flex-start', gap: 12 },
  emoji: { width: 30, fontSize: 24, lineHeight: 30 },
  number: {
    width: 30,
    height: 30,
    borderRadius: 15,
    overflow: 'hidden',
    fontSize: 15,
    lineHeight: 30,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.btnInk,
    backgroundColor: colors.btnBg,
  },
  words: { flex: 1, gap: 2 },
  label: { fontSize: 16, lineHeight: 22, fontWeight: '700', color: colors.text1 },
  text: mintType.body,
  button: { marginTop: 8, marginBottom: 10 },
});
