import { StyleSheet, Text } from 'react-native';
import { Notice } from '../../member-frame/kit/Notice';
import { colors } from '../../theme/colors';
import { space } from '../../theme/tokens';

/** Stands under the link, and before there is one: a second friend can't have it. */
export const GiftTerms = () => (
  <Text style={styles.terms}>
    You can only ever send one gift. One new member can claim it within 7 days.
  </Text>
);

/** In place of the ways to hand on a link that brings nobody anything any more. */
export const GiftOver = () => (
  <Notice text="A friend has unlocked this gift, or its 7 days are over. Nobody else can use this link." />
);

const styles = StyleSheet.create({
  terms: {
    marginVertical: space.sm,
    fontSize: 13,
    lineHeight: 19,
    textAlign: 'center',
    color: colors.text2,
  },
});
