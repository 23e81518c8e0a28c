/*
 * Shows the progress to the next gift box as a row of slots, with the member's totals above and
 * fixed texts about prizes and steps below. One load supplies all the live numbers, and a single
 * readiness flag derived from it picks the headline, the pending figure and the button. Opening
 * goes through openBox. If that doesn't succeed, the member is sent to the list of boxes with the
 * same id. Collecting a prize reloads the progress.
 */
import { StyleSheet, Text, View } from 'react-native';
import {
  type GiftBoxProgress,
  NO_PROGRESS,
  readGiftBoxProgress,
} from '@/member-frame/data/giftBoxes';
import { Button, Card, Heading, LoadingState, Row, Section } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import type { ScreenProps } from '@/utils/routes';
import { LoadProblem } from './boxes/LoadProblem';
import { openBox } from './boxes/openedBoxes';
import { Prize } from './boxes/Prize';

/**
 * Display text only: no prize is drawn or worked out from it here. The odds add up to 100%, so a
 * change to one needs a change to another. Names serve as React keys and must stay different.
 */
const TIERS = [
  { name: 'Common', prize: '$5–25', odds: '68%', ink: colors.text2, ground: colors.border },
  { name: 'Rare', prize: '$50–500', odds: '24%', ink: colors.greenVal, ground: colors.greenBg },
  { name: 'Epic', prize: '$1k–10k', odds: '7%', ink: colors.purple, ground: '#EDE9FE' },
  { name: 'Legendary', prize: '$200k', odds: '1%', ink: colors.goldVal, ground: '#FEF3C7' },
] as const;

/**
 * Each entry is an emoji, a title and a text, in the order in which the list below unpacks them.
 * The title is also the React key.
 */
const STEPS = [
  ['🎯', 'Play 5 challenges', 'Any quiz, pool, or crash round counts toward your box.'],
  ['🔓', 'Unlock the box', 'Fill all 5 slots and your gift box is ready to open.'],
  [
    '💰',
    'Win $5 – $200,000',
    'Every box pays out cash — the rarer the tier, the bigger the prize.',
  ],
] as const;

/** Shows how full the next gift box is, and opens it once it is full. */
export default function GiftsScreen({ onNavigate: go }: Pick<ScreenProps, 'onNavigate'>) {
  const load = useAsync(readGiftBoxProgress, []);
  const { fmtWalletUSD } = useMoney();
  // Lets the card below render even after a failed load. The headline text, figures and slots
  // check load.data themselves, so the placeholder's counts don't appear there as the member's
  // own.
  const progress = load.data ?? NO_PROGRESS;
  // Either sign is enough. A member with an unopened box may be at 2 of 5 towards the next one,
  // and a member at 5 of 5 is ready by the count alone.
  const isReady = progress.hasUnopenedBox || progress.gameCount >= progress.gamesPerBox;
  const opening = useAction(
    async (boxId: number) => {
      // The second handler turns a rejected request into false, so the action still completes and
      // onDone can lead to the list. A box that is reported as not open takes the same path.
      const isOpen = await openBox(boxId, 1).then(
        (box) => box.isOpen,
        () => false,
      );
      // The id travels with the result because onDone needs it for the route.
      return { boxId, isOpen };
    },
    {
      // If this box can't be opened, the member can try it in the list of boxes.
      onDone: ({ boxId, isOpen }) => isOpen || go('gift-box', { boxId }),
    },
  );
  // The button depends on isReady, which can be true by the count alone while no box id is known.
  // In that case nothing is requested and the member gets the alert.
  const openNextBox = () => {
    if (progress.boxId) return opening.run(progress.boxId);
    bvAlert('Not Ready', 'Complete more challenges to earn a gift box.');
  };
  // Must stay below the hooks above, since React needs the same hooks in the same order at each
  // render.
  if (load.loading) {
    return (
      <MintPage centred>
        <LoadingState />
      </MintPage>
    );
  }
  return (
    <MintPage refresh={pullToRefresh(load)}>
      <Headline
        symbol="🎁"
        title="Gift Boxes"
        text={load.data && describeProgress(progress, isReady)}
      />
      <LoadProblem load={load} />
      {load.data && (
        <Figures
          figures={[
            { label: 'Boxes Opened', value: String(progress.openedCount), color: colors.purple },
            { label: 'Total Won', value: fmtWalletUSD(progress.wonUsd), color: colors.greenVal },
            { label: 'Pending', value: isReady ? '1' : '0', color: colors.goldVal },
          ]}
        />
      )}
      <Card style={styles.next}>
        <Heading style={styles.title}>Next Gift Box</Heading>
        <Text aria-hidden style={styles.box}>
          🎁
        </Text>
        <Text style={styles.text}>
          {'Play '}
          <Text style={styles.strong}>{`${progress.gamesPerBox} challenges`}</Text>
          {' to unlock — win up to '}
          <Text style={styles.strong}>$200,000</Text>
        </Text>
        {load.data && <Slots {...progress} />}
        {isReady ? (
          <Button
            title={opening.busy ? 'Opening...' : '🎁 Open Box'}
            color={colors.gold}
            busy={opening.busy}
            onPress={openNextBox}
            style={styles.wide}
          />
        ) : (
          <Button title="Play a Challenge →" onPress={() => go('quiz')} style={styles.wide} />
        )}
      </Card>
      <Section title="Prize Tiers">
        <View style={styles.tiers}>
          {TIERS.map(({ name, prize, odds, ink, ground }) => (
            <View key={name} style={[styles.tier, { backgroundColor: ground }]}>
              <Row style={styles.tierHead}>
                <Text style={[styles.tierName, { color: ink }]}>{name}</Text>
                <Text style={styles.odds}>{odds}</Text>
              </Row>
              <Text style={styles.worth}>{prize}</Text>
            </View>
          ))}
        </View>
      </Section>
      <Section title="How It Works">
        {STEPS.map(([emoji, title, text]) => (
          <ListRow key={title} emoji={emoji} title={title} text={text} />
        ))}
      </Section>
      <Prize onCollected={load.reloadQuietly} />
    </MintPage>
  );
}

/**
 * Takes isReady from the caller, because the counts alone miss an unopened box left from before.
 * With 4 of 5 it says “1 more challenge to a box”, with 2 of 5 “3 more challenges to a box”.
 */
function describeProgress({ gameCount, gamesPerBox }: GiftBoxProgress, isReady: boolean): string {
  // Has to come first: at 5 of 5 the subtraction below would give “0 more challenges”, and beyond
  // that a negative number.
  if (isReady) return '1 box ready to open';
  const left = gamesPerBox - gameCount;
  return left === 1 ? '1 more challenge to a box' : `${left} more challenges to a box`;
}

/**
 * Limits the circles that are drawn, not the count. With 25 of 30 challenges there are 20 circles,
 * all full, while the text still says “25 / 30 challenges”.
 */
const MAX_SLOTS = 20;

/**
 * The view is one accessible element with the count as its label, so a screen reader can read a
 * single phrase and not a series of ticks. A slot is full when its index is below gameCount: a
 * count of 2 fills slots 0 and 1. The tick ignores the phone's font size because its circle has a
 * fixed one.
 */
function Slots({ gameCount, gamesPerBox }: GiftBoxProgress) {
  const countText = `${gameCount} / ${gamesPerBox} challenges`;
  return (
    <View accessible aria-label={countText} style={styles.progress}>
      <View style={styles.slots}>
        {Array.from({ length: Math.min(gamesPerBox, MAX_SLOTS) }, (_, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the index identifies the slot
          <View key={index} style={[styles.slot, index < gameCount && styles.full]}>
            {index < gameCount && (
              <Text allowFontScaling={false} style={styles.tick}>
                ✓
              </Text>
            )}
          </View>
        ))}
      </View>
      <Text style={styles.count}>{countText}</Text>
    </View>
  );
}

/**
 * The radius of a slot is half its width, so both have to change together. Tiers start at 45% of
 * the row and grow, which puts two on a line, as a third would not fit. “full” comes after “slot”
 * in the style array and so replaces its rim colour.
 */
const styles = StyleSheet.create({
  next: { alignItems: 'center', gap: 10, marginBottom: space.xl, padding: space.lg },
  title: mintType.h2,
  box: { fontSize: 56 },
  text: { fontSize: 15, lineHeight: 22, textAlign: 'center', color: colors.text2 },
  strong: { fontWeight: '800', color: colors.text1 },
  progress: { alignItems: 'center', gap: 8, marginVertical: space.sm },
  slots: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 10 },
  slot: {
    width: 34,
    height: 34,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderRadius: 17,
    borderColor: colors.border,
  },
  full: { borderColor: colors.purple, backgroundColor: colors.purple },
  tick: { fontSize: 16, fontWeight: '800', color: colors.btnInk },
  count: { fontSize: 14, fontWeight: '600', color: colors.text2 },
  wide: { alignSelf: 'stretch' },
  tiers: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  tier: { flexGrow: 1, flexBasis: '45%', padding: space.md, borderRadius: 14 },
  tierHead: { justifyContent: 'space-between', gap: 6 },
  tierName: { flexShrink: 1, fontSize: 14, fontWeight: '800' },
  odds: { fontSize: 13, color: colors.text2 },
  worth: { ...mintType.h2, marginTop: 4 },
});
