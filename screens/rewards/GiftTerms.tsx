import { StyleSheet, Text } from 'react-native';
import { Notice } from '@/member-frame/kit/Notice';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';

/** Shown before and after the link is created, because only one friend can claim the gift. */
export const GiftTerms = () => (
  <Text style={styles.terms}>
    Each account can send one gift, lifetime. One new member can claim it within 7 days.
  </Text>
);

/** Replaces the share buttons when the link no longer brings a gift. */
export const GiftOver = () => (
  <Notice text="A friend has unlocked this gift, or its 7 days are over. Nobody else can use this link." />
);

/** The note that the friend reads, if there is one. */
export const GiftNote = ({ note }: { note: string }) =>
  note !== '' && (
    <>
      <Text style={styles.label}>Your note:</Text>
      <Text style={styles.note}>{`"${note}"`}</Text>
    </>
  );

const styles = StyleSheet.create({
  label: { marginBottom: 4, fontSize: 13, fontWeight: '600', color: colors.text2 },
  note: { marginBottom: space.md, fontSize: 15, lineHeight: 22, color: colors.text1 },
  terms: {
    marginVertical: space.sm,
    fontSize: 13,
    lineHeight: 19,
    textAlign: 'center',
    color: colors.text2,
  },
});
