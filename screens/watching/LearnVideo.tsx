/*
 * Shows one learn video and lets the member earn coins by keeping the page open for most of its
 * length. `readVideo` turns the server's reply into a `Detail`, or into a sentence that the screen
 * shows instead of the video. `Watch` then calls `useWatch` once and hands the same progress to
 * `Panel` and `WatchButton`, so the picture and the button change together. A watch goes from
 * starting, through counting in `Watching`, to completing. The ways out of completing are the
 * reward, a retry with the kept seconds, or a fresh start after a refusal.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { flag, listOf, nested, numberFrom, recordOf, textFrom } from '@/api/fields';
import type { Id } from '@/api/methods/route';
import { Async, Badge, Button, Card, EmptyState, Heading, LoadingState } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAsync } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { LiveRegion } from '@/platform/LiveRegion';
import { colors, mintType } from '@/theme/colors';
import { minutesAndSeconds } from '@/utils/dates';
import { toSentId } from '@/utils/json';
import { Refused, requireReply } from '@/utils/reply';
import type { Navigate, ScreenProps } from '@/utils/routes';
import { useWatch, type WatchProgress } from './parts/useWatch';
import { capitalize, toVideo, type Video } from './parts/video';
import { Watching } from './parts/Watching';

const toDetail = recordOf({
  video: nested('video', toVideo),
  isWatched: flag('already_watched_today'),
  isFirstWatch: flag('is_first_watch'),
  reward: numberFrom('potential_reward'),
  quizzes: listOf('related_quizzes', recordOf({ id: numberFrom('id'), name: textFrom('name') })),
});

/**
 * Narrows `video`: `readVideo` returns a `Detail` only after checking that the reply held one, so
 * `Watch` can read its fields without a check.
 */
type Detail = ReturnType<typeof toDetail> & { video: Video };

const NOT_FOUND = 'Video not found';

/** Returns the video, or the reason why there is none. */
async function readVideo(id: Id): Promise<Detail | string> {
  // A link without a video id ends here, before any request is sent.
  if (!id) return 'No video ID';
  try {
    const detail = toDetail(requireReply(await api.getLearnVideoDetail(id), NOT_FOUND));
    return detail.video ? { ...detail, video: detail.video } : NOT_FOUND;
  } catch (error) {
    // A refusal becomes an ordinary result, whose text is the title of the empty state. Other
    // errors go on to `useAsync`, so that a failed load isn't shown as a missing video.
    if (error instanceof Refused) return error.message;
    throw error;
  }
}

export default function VideoDetailScreen({
  params,
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>) {
  const id = toSentId(params.videoId);
  const load = useAsync(() => readVideo(id), [id], { neverAgain: true });
  return (
    <MintPage onBack={onBack} backLabel="Back to Videos">
      <Async load={load} loadingText="Loading video...">
        {(result) =>
          typeof result === 'string' ? (
            <EmptyState
              icon="alert-circle-outline"
              title={result}
              action={<Button title="Back to Learn" onPress={onBack} />}
            />
          ) : (
            <Watch detail={result} onNavigate={onNavigate} onBack={onBack} />
          )
        }
      </Async>
    </MintPage>
  );
}

/**
 * Must agree with `MIN_PERCENT` in `Watching.tsx`, which is compared with a rounded percentage:
 * 179 of 200 seconds is 89.5%, which counts as 90. The texts also serve as React keys, so no two
 * may be equal.
 */
const RULES = [
  'Watch at least 90% of the video',
  'Stay on this page while watching',
  'Coins are credited automatically',
  'Watch each video once per day for rewards',
];

interface WatchProps {
  detail: Detail;
  onNavigate: Navigate;
  onBack: () => void;
}

function Watch({ detail, onNavigate, onBack }: WatchProps) {
  const { video, reward, quizzes } = detail;
  // Both are needed: a first watch with a bonus of 0 mentions no bonus.
  const hasBonus = detail.isFirstWatch && video.bonus > 0;
  const progress = useWatch(video.id, reward);
  // `detail` is as it was when the page loaded, so a reward earned since then shows only in
  // `progress`.
  const isWatched = detail.isWatched || progress.earnedCoins !== undefined;
  // A completion's problem hides one from starting, which is why `WatchButton` clears the former
  // before a new start.
  const problem = progress.completing.problem ?? progress.starting.problem;
  return (
    <>
      <View style={styles.panel}>
        <Panel progress={progress} seconds={video.seconds} hasBonus={hasBonus} />
      </View>
      <Card>
        <Text style={styles.small}>{video.category.toUpperCase()}</Text>
        <Heading level={1} style={styles.name}>
          {video.name}
        </Heading>
        <Text style={styles.text}>
          {[minutesAndSeconds(video.seconds), capitalize(video.level)].filter(Boolean).join(' · ')}
        </Text>
        {video.description !== '' && <Text style={styles.text}>{video.description}</Text>}
      </Card>
      <Card tone="warn" style={styles.reward}>
        <Text style={styles.large}>{`+${reward} Coins`}</Text>
        <Text style={styles.text}>Watch to completion to earn</Text>
        {hasBonus && !isWatched && (
          <Text style={styles.text}>{`Includes +${video.bonus} first-time bonus!`}</Text>
        )}
        <WatchButton progress={progress} isWatched={isWatched} onBack={onBack} />
        <LiveRegion>{problem && <Text style={styles.problem}>{problem}</Text>}</LiveRegion>
      </Card>
      <Card>
        <Heading style={styles.name}>How to Earn</Heading>
        {RULES.map((rule) => (
          <Text key={rule} style={styles.text}>
            - {rule}
          </Text>
        ))}
      </Card>
      {quizzes.length > 0 && (
        <Card>
          <Heading style={styles.name}>Related Quizzes</Heading>
          {quizzes.map(({ id, name }, index) => (
            <ListRow
              key={id}
              title={name}
              last={index === quizzes.length - 1}
              onPress={() => onNavigate('quiz-detail', { config: { id, name } })}
            />
          ))}
        </Card>
      )}
    </>
  );
}

interface PanelProps {
  progress: WatchProgress;
  /** The length of the video. */
  seconds: number;
  hasBonus: boolean;
}

/**
 * Picks the first state that applies: paid, completing, counting, and otherwise waiting for a
 * press. `Watching` keeps its count in its own state, so leaving that branch loses it; what must
 * last is kept in `watch.seconds`.
 */
function Panel({ progress, seconds: length, hasBonus }: PanelProps) {
  const { watch, earnedCoins, completing } = progress;
  // Compares with `undefined` because 0 is a possible reward, and also means that the video is
  // paid.
  if (earnedCoins !== undefined) {
    return (
      <>
        <Icon name="checkmark-circle" size={54} color={colors.greenVal} />
        <Text style={styles.large}>{`+${earnedCoins} Coins Earned!`}</Text>
        {hasBonus && <Text style={styles.text}>Includes first-watch bonus!</Text>}
      </>
    );
  }
  if (completing.busy) return <LoadingState label="Completing watch..." />;
  // The server has given an id, but not enough seconds have passed. `Watching` counts from 0 and
  // passes its total to `completing.run`, which stores it in `watch`.
  if (watch && watch.seconds === undefined) {
    return (
      <Watching seconds={length} onEnough={(seconds) => void completing.run(watch.id, seconds)} />
    );
  }
  // Reached without a watch, or with one whose completion failed but whose seconds were kept, as
  // in "Watched 0:09 / 0:10".
  return (
    <>
      <Icon name="play-circle-outline" size={64} color={colors.greenVal} />
      <Text style={[styles.text, styles.centred]}>
        {watch?.seconds === undefined
          ? 'Click "Start Watching" to begin'
          : `Watched ${minutesAndSeconds(watch.seconds)} / ${minutesAndSeconds(length)}`}
      </Text>
    </>
  );
}

interface WatchButtonProps {
  progress: WatchProgress;
  isWatched: boolean;
  onBack: () => void;
}

function WatchButton({ progress, isWatched, onBack }: WatchButtonProps) {
  const { watch, earnedCoins, starting, completing } = progress;
  // Comes before `isWatched`, which is also true once coins are earned: the other way round, the
  // badge would replace this button.
  if (earnedCoins !== undefined) return <Button title="Back to Learn Hub" onPress={onBack} />;
  if (isWatched) return <Badge label="Already watched today" />;
  if (completing.busy) return undefined;
  // Sends the same id and seconds again, such as 9 for a video of 10 seconds, so the member
  // needn't watch twice.
  if (watch?.seconds !== undefined) {
    const { id, seconds } = watch;
    return <Button title="Try again" onPress={() => void completing.run(id, seconds)} />;
  }
  // The count is running and completes by itself, so there is nothing to press.
  if (watch) return undefined;
  return (
    <Button
      title={starting.busy ? 'Starting...' : 'Start Watching'}
      icon="play"
      busy={starting.busy}
      onPress={() => {
        // Otherwise the refusal of the last watch would stay on the page and cover a problem with
        // this start.
        completing.clear();
        void starting.run();
      }}
    />
  );
}

const styles = StyleSheet.create({
  panel: {
    minHeight: 190,
    marginBottom: 14,
    padding: 18,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderRadius: 15,
    backgroundColor: colors.bg3,
  },
  large: { ...mintType.h1, textAlign: 'center' },
  text: { marginTop: 3, fontSize: 15, lineHeight: 21, color: colors.text2 },
  centred: { textAlign: 'center' },
  small: { fontSize: 12, fontWeight: '700', color: colors.text3 },
  name: { marginVertical: 3, fontSize: 18, lineHeight: 24, fontWeight: '800', color: colors.text1 },
  reward: { gap: 6 },
  problem: { fontSize: 14, lineHeight: 20, color: colors.red },
});
