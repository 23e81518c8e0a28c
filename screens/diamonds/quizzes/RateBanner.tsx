/*
 * Draws the banner that invites the member to play a quiz: the earning rate with its worth in
 * money, today's cap where there is one, and two ways to go on. It keeps no state of its own, so
 * the parent supplies the numbers and both presses go straight back to it through callbacks. The
 * banner can be drawn before the cap has loaded; the cap line then appears on a later render.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { DiamondRate } from '@/member-frame/data/diamonds';
import { Button } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Gem } from '@/member-frame/kit/Gem';
import { c, radius, space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';

interface RateBannerProps {
  /**
   * Required, unlike the cap, so a parent has to wait for the rate before it can render the
   * banner.
   */
  rate: DiamondRate;
  /** Undefined until it has loaded. 0 means no limit. */
  dailyCap: number | undefined;
  onPlay: () => void;
  onRewards: () => void;
}

export function RateBanner({ rate, dailyCap, onPlay, onRewards }: RateBannerProps) {
  const { fmtDiamondWorth } = useMoney();
  // The cap test below goes through Boolean() because a bare 0 && … yields 0, and React Native
  // fails on a number placed directly in a View. Undefined and 0 both leave the line out, while 50
  // gives "Up to 50 diamonds today".
  return (
    <View style={styles.banner}>
      <View style={styles.top}>
        <View style={styles.words}>
          <Text style={styles.title}>{'Test your knowledge.\nEarn diamonds.'}</Text>
          <Text style={styles.text}>
            {`Every correct answer earns ${rate.diamondsPerCorrectAnswer} diamond — about ${fmtDiamondWorth(1)} of discount at a Bazelo merchant.`}
          </Text>
          {Boolean(dailyCap) && (
            <View style={styles.cap}>
              <Gem size={13} />
              <Text style={styles.capText}>{`Up to ${dailyCap} diamonds today`}</Text>
            </View>
          )}
        </View>
        <Gem size={64} />
      </View>
      <Button title="Play a quick quiz" icon="play" onPress={onPlay} style={styles.button} />
      <TextLink title="How rewards work →" onPress={onRewards} />
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    marginBottom: space.md,
    padding: 16,
    paddingBottom: 4,
    borderRadius: radius.lg,
    backgroundColor: c.greenSoft,
  },
  top: { flexDirection: 'row', gap: 12 },
  words: { flex: 1, gap: 6 },
  title: { fontSize: 20, lineHeight: 25, fontWeight: '800', color: c.greenDark },
  text: { fontSize: 14, lineHeight: 19, color: c.textSoft },
  cap: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  capText: { fontSize: 13, fontWeight: '700', color: c.greenDark },
  button: { marginTop: 14 },
});
