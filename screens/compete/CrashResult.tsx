/*
 * Shows the outcome of a crash game from the route's params alone: the amount won or lost, three
 * figures, and ways to share, replay or leave. Nothing is loaded or changed here. Whether the
 * member cashed out decides the wording, the main colour and the shared message, while the sign of
 * the profit separately decides the colour of the figures.
 */
import { StyleSheet, Text, View } from 'react-native';
import { referralLink } from '@/member-frame/data/shareLinks';
import { Button, Card, Heading } from '@/member-frame/kit';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { offerToShare } from '@/member-frame/kit/share';
import { Eased } from '@/platform/Eased';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { formatDecimals, formatMoney } from './crash/look';

/**
 * Spring settings for the entrance, in which the content grows from 0.3 of its size and fades in.
 */
const POP = { tension: 60, friction: 7 };

type CrashResultProps = Pick<ScreenProps, 'params' | 'onNavigate' | 'onForward'>;

/** How a crash game ended. */
export default function CrashResultScreen(props: CrashResultProps) {
  const { params, onNavigate, onForward } = props;
  // Only a literal true counts as cashed out. A missing value or the text 'true' shows the crashed
  // version.
  const isCashedOut = params.cashed === true;
  const [multiplier, amount] = [number(params.multiplier), number(params.amount)];
  // A missing stake is read as 0.5, the same fallback that the play screen uses when it creates a
  // game.
  const [answeredCount, stake] = [number(params.questionsAnswered), number(params.stake, 0.5)];
  // The amount includes the stake, so it has to come off: 2 banked on a stake of 0.5 is a profit
  // of 1.5. After a crash the whole stake is gone, which gives -0.5.
  const profit = isCashedOut ? amount - stake : -stake;
  // Breaking even counts as a gain and gets a plus sign. The sign is written by hand in the
  // figures, which is why the number there goes through Math.abs first.
  const isGain = profit >= 0;
  const profitColor = isGain ? colors.greenVal : colors.red;
  // Differs from profitColor when a banked amount is smaller than the stake: the headline stays
  // green, but the figures turn red.
  const color = isCashedOut ? colors.greenVal : colors.red;

  // The link is made when the member taps, not on each render. A crash message names the question
  // reached and leaves out the lost stake.
  const share = () => {
    const content = isCashedOut
      ? {
          title: 'Crash Quiz Win!',
          message: `I just banked ${formatMoney(amount)} on Crash Quiz (${multiplier}x multiplier after ${answeredCount} questions)! Can you beat my streak? Play at ${referralLink()}`,
        }
      : {
          title: 'Crash Quiz',
          message: `I crashed at Q${answeredCount} on Crash Quiz! Think you can do better? Play at ${referralLink()}`,
        };
    offerToShare(content);
  };

  // The red tint lies over the whole screen after a crash. Its pointerEvents of 'none' lets taps
  // through to the buttons beneath, and aria-hidden keeps it from screen readers.
  return (
    <>
      <MintPage centred>
        <Eased from={{ scale: 0.3, opacity: 0 }} to={{}} ms={500} spring={POP}>
          <Text aria-hidden allowFontScaling={false} style={styles.sign}>
            {isCashedOut ? '🏦' : '💥'}
          </Text>
          <Heading level={1} style={[styles.title, { color }]}>
            {isCashedOut ? 'BANKED!' : 'CRASHED!'}
          </Heading>
          <Card tone={isCashedOut ? 'good' : 'bad'} style={styles.card}>
            <Text style={styles.label}>{isCashedOut ? 'YOU WON' : 'YOU LOST'}</Text>
            <Text style={[styles.amount, { color }]}>
              {isCashedOut ? formatMoney(amount) : `-${formatMoney(stake)}`}
            </Text>
            {isCashedOut && (
              <Text style={[styles.multiplier, { color }]}>{`${multiplier}x multiplier`}</Text>
            )}
          </Card>
          <Eased from={{ y: 30 }} to={{}} ms={400}>
            <Figures
              figures={[
                { label: 'Questions', value: answeredCount },
                { label: 'Highest Mult', value: `${multiplier}x`, color: profitColor },
                {
                  label: 'Profit/Loss',
                  value: `${isGain ? '+' : '-'}${formatDecimals(Math.abs(profit))}`,
                  color: profitColor,
                },
              ]}
            />
          </Eased>
          <View style={styles.ways}>
            <Button title="📤 Share Result" variant="secondary" onPress={share} />
            <Button title="Play Again" onPress={() => onForward('crash')} />
            <Button title="Back to Home" variant="secondary" onPress={() => onNavigate('home')} />
          </View>
        </Eased>
      </MintPage>
      {!isCashedOut && <View aria-hidden style={[StyleSheet.absoluteFill, styles.tint]} />}
    </>
  );
}

const styles = StyleSheet.create({
  tint: { backgroundColor: colors.redBg, pointerEvents: 'none' },
  sign: { fontSize: 56, textAlign: 'center' },
  title: { marginVertical: space.md, fontSize: 30, fontWeight: '800', textAlign: 'center' },
  card: { alignItems: 'center', gap: 6 },
  label: { fontSize: 13, fontWeight: '700', color: colors.text2 },
  amount: { fontSize: 38, fontWeight: '800' },
  multiplier: { fontSize: 15, fontWeight: '700' },
  ways: { gap: 10 },
});
