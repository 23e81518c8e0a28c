/*
 * Shows the rewards of the levels as a column of cards, and lets the member claim those of the
 * levels they have reached. The `level` prop alone decides how a card looks and whether it has a
 * button. A claim goes to the backend with the number of the level, and `onClaimed` then tells the
 * parent, since this component keeps no record of what was claimed.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { Button, Card, Row, Section } from '@/member-frame/kit';
import { useAction } from '@/member-frame/kit/useAction';
import { colors } from '@/theme/colors';
import { requireSuccess } from '@/utils/reply';

/** The rewards of each level, from level 1: for everyone, and for members with the premium pass. */
const TRACK = [
  ['50 Coins', '200 Coins'],
  ['Skip Power-Up', 'Rare Avatar Frame'],
  ['100 Coins', '500 Coins'],
  ['Profile Badge', 'Epic Name Color'],
  ['200 Coins', '$ 50 Cash'],
  ['Life Power-Up', '1000 Coins'],
  ['300 Coins', 'Legendary Avatar'],
  ['Raffle Ticket', '$ 200 Cash'],
] as const;

interface RewardTrackProps {
  /** The member's level. */
  level: number;
  /**
   * Runs after a successful claim, so that the parent can update what it shows.
   */
  onClaimed: () => void;
}

export function RewardTrack({ level, onClaimed }: RewardTrackProps) {
  // All cards share this one action, so while one claim is running, each Claim button is disabled.
  // `requireSuccess` checks the reply before the claim counts as done.
  const claiming = useAction((tier: number) => api.claimBattlePassTier(tier).then(requireSuccess), {
    alert: 'Error',
    failure: 'Could not claim this reward',
    once: {
      name: 'pass reward',
      // Names the level, so that a message about one claim can't be mistaken for another.
      describe: (tier) => [`the reward for level ${tier}`, 'claimed'],
      isHarmless: true,
    },
    onDone: onClaimed,
  });
  return (
    <Section title="Reward Track Preview" cards>
      {TRACK.map(([free, premium], index) => {
        // The position in `TRACK` sets the level: the first pair belongs to level 1. Inserting a
        // pair in the middle would move all later rewards up by a level.
        const tier = index + 1;
        // At level 3, cards 1 to 3 are reached and card 4 gets the green border as the next one.
        // From level 8 on, no card has the border, because the track ends there.
        const isReached = tier <= level;
        return (
          <Card key={tier} style={tier === level + 1 && styles.next}>
            <Row style={styles.row}>
              <Text
                allowFontScaling={false}
                aria-label={`Level ${tier}`}
                style={[styles.tier, isReached && styles.reached]}
              >
                {tier}
              </Text>
              <Reward label="FREE" reward={free} isReached={isReached} />
              <Reward label="PREMIUM" reward={premium} isReached={isReached} />
            </Row>
            {isReached && (
              <Button
                title="Claim"
                accessibilityLabel={`Claim the reward for level ${tier}`}
                disabled={claiming.busy}
                onPress={() => claiming.run(tier)}
                style={styles.claim}
              />
            )}
          </Card>
        );
      })}
    </Section>
  );
}

interface RewardProps {
  label: string;
  reward: string;
  isReached: boolean;
}

/**
 * Shows one of the two rewards of a level. The text becomes bold once the level is reached, for
 * the free and the premium reward alike.
 */
function Reward({ label, reward, isReached }: RewardProps) {
  return (
    <View style={styles.reward}>
      <Text style={styles.label}>{label}</Text>
      <Text style={[styles.name, isReached && styles.full]}>{reward}</Text>
    </View>
  );
}

/**
 * The number of the level sits in a circle: the radius is half of 36, and the line height equals
 * the height, which centres the text. Font scaling is off there because larger digits would
 * outgrow the fixed size.
 */
const styles = StyleSheet.create({
  next: { borderWidth: 2, borderColor: colors.green },
  row: { gap: 10 },
  tier: {
    width: 36,
    height: 36,
    borderRadius: 18,
    overflow: 'hidden',
    fontSize: 15,
    lineHeight: 36,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.text2,
    backgroundColor: colors.bg3,
  },
  reached: { color: colors.btnInk, backgroundColor: colors.btnBg },
  reward: { flex: 1, minWidth: 0 },
  label: { fontSize: 12, fontWeight: '700', color: colors.text3 },
  name: { fontSize: 14, lineHeight: 19, color: colors.text2 },
  full: { fontWeight: '700', color: colors.text1 },
  claim: { marginTop: 10 },
});
