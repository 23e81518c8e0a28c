/*
 * Draws a small green pill with a gem in front of a text that the caller has already worded.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Gem } from '@/member-frame/kit/Gem';
import { c, radius } from '@/theme/tokens';

/** Shows how many diamonds an offer costs. */
export const GemPill = ({ text }: { text: string }) => (
  <View style={styles.pill}>
    <Gem size={13} />
    <Text style={styles.text}>{text}</Text>
  </View>
);

/**
 * `alignSelf` keeps the pill as wide as its content, and `flexShrink` lets a long text wrap.
 */
const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignSelf: 'flex-start',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: radius.pill,
    backgroundColor: c.greenSoft,
  },
  text: { flexShrink: 1, fontSize: 12, fontWeight: '700', color: c.greenDark },
});
