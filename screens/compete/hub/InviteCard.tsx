/*
 * Shows the member's referral code and copies an invite link that leads to the pools page. The
 * code comes from a shared store, and without one the card doesn't appear.
 */
import { StyleSheet, Text } from 'react-native';
import { referralLink } from '@/member-frame/data/shareLinks';
import { Button, Card, Heading } from '@/member-frame/kit';
import { useCopied } from '@/member-frame/kit/copy';
import { figures } from '@/services/headerFigures';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { useStore } from '@/utils/store';

/** The button copies a link with the code, because the app has no field for the code itself. */
export function InviteCard() {
  // Subscribes through a selector that picks out the code alone, the single figure this card needs
  // from the store.
  const code = useStore(figures, ({ referralCode }) => referralCode);
  const { copied, copy } = useCopied();
  // Has to stay below both hooks: returning before them would change the number of hooks between
  // renders once a code arrives. An empty code hides the card as well.
  if (!code) return null;
  return (
    <Card>
      <Heading style={styles.heading}>Bring a friend into a pool</Heading>
      <Text style={styles.text}>
        Share your code and they land in your invite list. Pool invites are just a link — they still
        pay their own entry, and you both test the same questions.
      </Text>
      <Text selectable style={styles.code}>
        {code}
      </Text>
      <Button
        title={copied ? 'Copied' : 'Copy code'}
        variant={copied ? 'primary' : 'secondary'}
        onPress={() => copy(referralLink('/pools'))}
      />
    </Card>
  );
}

/**
 * The code is selectable text, so a member who wants the bare code can still copy it by hand.
 */
const styles = StyleSheet.create({
  heading: mintType.h3,
  text: { ...mintType.body, marginTop: 6 },
  code: {
    marginVertical: space.md,
    padding: space.md,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.greenBorder,
    borderRadius: radius.sm,
    fontSize: 18,
    fontWeight: '800',
    letterSpacing: 1.5,
    textAlign: 'center',
    color: colors.text1,
  },
});
