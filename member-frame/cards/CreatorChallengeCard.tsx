/*
 * Draws a card that advertises paid videos and opens the `creator-challenge` route when it is
 * pressed. `Banner` makes the whole card one button, so the chevron is only decoration.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import { StyleSheet, Text, View } from 'react-native';
import { Disc } from '@/member-frame/kit/Disc';
import { Icon } from '@/platform/Icon';
import { c, radius, space } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import { Banner } from './Banner';

/**
 * `style` lets the parent adjust the placement. It comes after the card's own style, so a
 * `marginTop` of 0 from the parent replaces the 10 set here.
 */
interface CreatorChallengeCardProps {
  go: Navigate;
  style?: StyleProp<ViewStyle>;
}

export function CreatorChallengeCard({ go, style }: CreatorChallengeCardProps) {
  // The amounts and the view count stand in the label and again in the visible text. A change to
  // the terms must be made in both.
  return (
    <Banner
      label="Create a video about Brivano and get paid. KSh 50, or KSh 100 past 1,000 views"
      onPress={() => go('creator-challenge')}
      style={[styles.card, style]}
    >
      <Disc size={46} radius={radius.sm} background={c.white}>
        <Icon name="videocam" size={24} color={c.green} />
      </Disc>
      <View style={styles.words}>
        <View style={styles.line}>
          <Text style={styles.title}>Create a video about Brivano</Text>
          <Icon name="chevron-forward" size={18} color={c.green} />
        </View>
        <Text style={styles.text} numberOfLines={2}>
          Get paid KSh 50, or KSh 100 when it passes 1,000 views
        </Text>
      </View>
    </Banner>
  );
}

/**
 * `title` has `flex: 1`, so it fills the line and keeps the chevron at the right edge.
 */
const styles = StyleSheet.create({
  card: {
    marginTop: 10,
    marginHorizontal: 20,
    borderColor: c.green,
    backgroundColor: c.greenSoft,
  },
  words: { flex: 1, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  title: { flex: 1, fontSize: 15, fontWeight: '700', color: c.text },
  text: { fontSize: 13, color: c.textSoft },
});
