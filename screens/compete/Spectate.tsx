/*
 * Polls for running quizzes and draws one card for each, from a single Listing state that holds
 * the last good list and the latest problem side by side. Each read ends as one of these two
 * parts, and the merge in onReply decides what stays on the page. A failed read therefore puts a
 * notice above the old cards instead of emptying the page. Pressing a card opens the quiz room
 * with that show's id.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { type RunningShow, readRunningShows } from '@/member-frame/data/liveShows';
import {
  Button,
  Card,
  EmptyState,
  ErrorState,
  LoadingState,
  Progress,
  Row,
} from '@/member-frame/kit';
import { LetterDisc } from '@/member-frame/kit/mint/LetterDisc';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Notice } from '@/member-frame/kit/Notice';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { usePolling, usePullToRefresh } from '@/member-frame/kit/usePolling';
import { colors } from '@/theme/colors';
import { messageOf } from '@/utils/failure';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';

const PAUSE_MS = 15_000;

interface Listing {
  /** Undefined until the first reply. */
  shows?: RunningShow[];
  /**
   * Set only while the latest read has failed. It can stand beside shows from an earlier read.
   */
  problem?: string;
}

/** The live quizzes that are running now, for members who want to watch one. */
export default function SpectateScreen({
  onNavigate: go,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  // One state for both parts, so that a reply changes them in the same render.
  const [{ shows, problem }, setListing] = useState<Listing>({});
  const refresh = usePolling(readListing, {
    firstPause: 0,
    pause: PAUSE_MS,
    // Carries over the shows but not the problem. After three shows and then a failure, the state
    // has both the three shows and the problem; the next good reply has no problem in it, so the
    // notice goes away.
    onReply: (latest) => setListing((previous) => ({ shows: previous.shows, ...latest })),
  });
  const retry = () => {
    // Drops the problem before the new read starts. Without shows, this brings back the loading
    // state; with shows, the cards stay and only the notice disappears.
    setListing({ shows });
    // Nothing waits for this promise: readListing turns a failed read into a problem, which
    // reaches the page through onReply.
    void refresh();
  };
  // Without shows, the page is either loading or an error with a retry. With shows, a problem adds
  // a notice, and the empty state appears only if the list is empty and the latest read worked, so
  // an old empty list isn't presented as current.
  return (
    <MintPage
      title="Spectate Live"
      onBack={onBack}
      right={shows && <StatusPill tone="bad" label={`${shows.length} live`} />}
      refresh={usePullToRefresh(refresh)}
    >
      {!shows && !problem && <LoadingState label="Finding live games..." />}
      {!shows && problem && <ErrorState text={problem} retryTitle="Retry" onRetry={retry} />}
      {shows && problem && (
        <Notice tone="red" text={problem}>
          <Button title="Retry" variant="secondary" onPress={retry} />
        </Notice>
      )}
      {shows?.length === 0 && !problem && (
        <EmptyState
          emoji="📺"
          title="No live games right now"
          hint="Live quizzes, pools, and tournaments will appear here when they're happening."
          action={
            <Button title="Browse upcoming quizzes" onPress={() => go('live-quiz-listing')} />
          }
        />
      )}
      {shows?.map((show) => (
        <ShowCard
          key={show.id}
          show={show}
          onPress={() => go('live-quiz-room', { quiz_id: show.id })}
        />
      ))}
    </MintPage>
  );
}

/** Returns the live quizzes or the problem. After a failure, the page keeps the quizzes it has. */
const readListing = (): Promise<Listing> =>
  readRunningShows().then(
    (shows) => ({ shows }),
    (error: unknown) => ({ problem: messageOf(error) || 'Could not load live games' }),
  );

/**
 * The whole card is the button. An empty host gets a blank as the disc's symbol, and a prize of 0
 * leaves out its line.
 */
function ShowCard({ show, onPress }: { show: RunningShow; onPress: () => void }) {
  const { category, host, playerCount, questionNumber, questionCount, viewerCount, prize } = show;
  // The check keeps a count of 0 from being a divisor. Question 3 of 8 gives 37.5, which rounds to
  // 38 percent.
  const progress = questionCount > 0 ? Math.round((questionNumber / questionCount) * 100) : 0;
  return (
    <Card onPress={onPress}>
      <Row style={styles.head}>
        <StatusPill tone="bad" label="LIVE" />
        <Text style={styles.soft}>{`${viewerCount} watching`}</Text>
      </Row>
      <Text style={styles.category}>{category}</Text>
      <Text style={styles.soft}>{`Question ${questionNumber}/${questionCount}`}</Text>
      <Progress pct={progress} accessibilityLabel="Questions so far" />
      <Row style={styles.host}>
        <LetterDisc name={host} symbol={host ? undefined : ' '} color={colors.greenVal} size={34} />
        <Text numberOfLines={2} style={styles.name}>
          {host}
        </Text>
        <Text style={styles.soft}>{pluralize(playerCount, 'player')}</Text>
      </Row>
      {prize > 0 && <Text style={styles.prize}>{`$${prize.toFixed(2)} prize pool`}</Text>}
      <Text style={styles.way}>Tap to watch</Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { justifyContent: 'space-between', gap: 10 },
  category: { marginTop: 10, fontSize: 19, fontWeight: '800', color: colors.text1 },
  soft: { marginVertical: 4, fontSize: 14, color: colors.text2 },
  host: { gap: 10, marginTop: 12 },
  name: { flex: 1, fontSize: 15, fontWeight: '600', color: colors.text1 },
  prize: { marginTop: 10, fontSize: 15, fontWeight: '800', color: colors.goldVal },
  way: { marginTop: 10, fontSize: 14, fontWeight: '700', color: colors.greenVal },
});
