/*
 * Lists the gift boxes waiting for the member, under a bar that shows the progress to the next
 * one. Both parts come from a single load, so they appear, fail and refresh together. Pressing a
 * box only passes its id to the page that opens it. When a prize is collected through the Prize
 * element at the end, the list is loaded again.
 */
import { StyleSheet, Text } from 'react-native';
import {
  type GiftBox,
  NO_PROGRESS,
  readGiftBoxes,
  readGiftBoxProgress,
} from '@/member-frame/data/giftBoxes';
import { LoadingState, Section } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { colors } from '@/theme/colors';
import { longDate } from '@/utils/dates';
import type { ScreenProps } from '@/utils/routes';
import { BoxProgress } from './boxes/BoxProgress';
import { LoadProblem } from './boxes/LoadProblem';
import { Prize } from './boxes/Prize';

/**
 * The two requests run side by side. If either fails, the whole load fails, so the page never
 * shows boxes with no progress or the reverse.
 */
async function readBoxes() {
  const [progress, boxes] = await Promise.all([readGiftBoxProgress(), readGiftBoxes()]);
  return { progress, boxes };
}

/** The gift boxes that the member can open. */
export default function GiftBoxScreen({
  onNavigate: go,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const load = useAsync(readBoxes, []);
  // The fallback only makes the destructuring possible before there is data. The bar and the list
  // that use these numbers are rendered only from loaded data.
  const { gameCount, gamesPerBox } = load.data?.progress ?? NO_PROGRESS;
  // Undefined means not loaded and hides the section, while an empty array shows “No pending
  // boxes”. A box without an id gets its position instead: the first has the key “at 0” and the
  // title “Gift Box #1”, and opens with no boxId.
  const boxes = load.data?.boxes;
  return (
    <MintPage backLabel="‹ Gift Boxes" onBack={onBack} refresh={pullToRefresh(load)}>
      {load.loading ? (
        <LoadingState />
      ) : (
        <>
          <LoadProblem load={load} />
          {load.data && (
            <BoxProgress
              title="PROGRESS"
              gameCount={gameCount}
              gamesPerBox={gamesPerBox}
              countText={`${gameCount} / ${gamesPerBox}`}
              hint={
                gameCount >= gamesPerBox
                  ? 'You earned a gift box!'
                  : `${gamesPerBox - gameCount} more to unlock a gift box`
              }
            />
          )}
          {boxes && (
            <Section
              title={boxes.length > 0 ? `Pending Boxes (${boxes.length})` : 'No pending boxes'}
            >
              {boxes.length === 0 && (
                <Text style={styles.note}>
                  {`Play more quizzes to earn gift boxes. Every ${gamesPerBox} challenges unlock one!`}
                </Text>
              )}
              {boxes.map((box, index) => (
                <ListRow
                  key={box.id || `at ${index}`}
                  icon="help"
                  look={{ ink: colors.goldVal, tile: colors.goldBg }}
                  title={`Gift Box #${box.id || index + 1}`}
                  text={lineOf(box)}
                  value="Open"
                  onPress={() => go('reward-revealed', { boxId: box.id || undefined })}
                />
              ))}
            </Section>
          )}
        </>
      )}
      <Prize onCollected={load.reloadQuietly} />
    </MintPage>
  );
}

/**
 * The expiry is added only if longDate returns some text for it, so a box without a usable date
 * doesn't end in “expires” and nothing more.
 */
function lineOf({ expiresAt }: GiftBox): string {
  const date = longDate(expiresAt);
  return date ? `Quiz reward - expires ${date}` : 'Quiz reward';
}

const styles = StyleSheet.create({
  note: { fontSize: 15, lineHeight: 22, color: colors.text2 },
});
