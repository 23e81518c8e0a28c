/*
 * Shows a finished round again, one question at a time or as a full list. The work passes through
 * stages: QuizReplayScreen checks the id, LoadedReplay loads the round, and Questions displays it
 * once there is at least one question. Each stage draws a page of its own with the same title, so
 * the header stays alike while the content changes. The chosen mode and the current question live
 * in Questions, which the tabs, the dots and the step buttons share.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { type Replay, readReplay } from '@/member-frame/data/playedQuizzes';
import { Async, Button, EmptyState } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { InSight } from '@/member-frame/kit/InSight';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Tabs } from '@/member-frame/kit/Tabs';
import { useAsync } from '@/member-frame/kit/useAsync';
import { Touch } from '@/platform/Touch';
import { colors } from '@/theme/colors';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { accuracyColor } from './accuracy';
import { ReplayCard } from './replay/ReplayCard';

/**
 * The keys are also the type of the mode in Questions, so a new mode added here is accepted there
 * without another declaration. It would be shown like "single" until the code handles it.
 */
const MODES = [
  { key: 'single', label: 'One at a time' },
  { key: 'all', label: 'All questions' },
] as const;

interface QuizReplayProps extends Pick<ScreenProps, 'onBack'> {
  attemptId: unknown;
}

/** Shows the questions and answers of a finished round. */
export default function QuizReplayScreen({ attemptId, onBack }: QuizReplayProps) {
  // An id that converts to 0 or to nothing usable is treated as missing, and no request is made
  // for it.
  const id = number(attemptId);
  // The key makes another attempt start afresh: its replay is loaded into a new component, and the
  // question index of the last one can't carry over.
  if (id) return <LoadedReplay key={id} attemptId={id} onBack={onBack} />;
  return <NoReplay title="No attempt ID provided" onBack={onBack} />;
}

function LoadedReplay({ attemptId, onBack }: { attemptId: number; onBack: () => void }) {
  const replay = useAsync(() => readReplay(attemptId), [attemptId]);
  const { data, loading, error } = replay;
  // Covers loading and failure, which Async displays. Its child returns nothing, because a loaded
  // replay leaves this branch and gets a page with a score and a footer from Questions. Data from
  // before is hidden too while a load is running or has failed.
  if (!data || loading || error) {
    return (
      <MintPage title="Quiz Replay" onBack={onBack}>
        <Async
          load={replay}
          loadingText="Loading replay..."
          failure={{ text: toMemberText(error, 'Failed to load replay') }}
        >
          {() => null}
        </Async>
      </MintPage>
    );
  }
  // Questions relies on this check: with no items, its first index would point at nothing and the
  // Next button would compare against -1.
  if (data.items.length === 0) return <NoReplay title="No replay data" onBack={onBack} />;
  return <Questions replay={data} onBack={onBack} />;
}

/**
 * Shared by the two dead ends, a missing id and a round without questions, so both offer the same
 * way back.
 */
function NoReplay({ title, onBack }: { title: string; onBack: () => void }) {
  const action = <Button title="Go Back" onPress={onBack} />;
  return (
    <MintPage title="Quiz Replay" onBack={onBack}>
      <EmptyState emoji="📋" title={title} action={action} />
    </MintPage>
  );
}

function Questions({ replay, onBack }: { replay: Replay; onBack: () => void }) {
  const { items, rightCount, total, accuracy, category } = replay;
  const [mode, setMode] = useState<(typeof MODES)[number]['key']>('single');
  // Kept beside the mode and not inside the single view, so a member who looks at the full list
  // and returns finds the same question.
  const [questionIndex, setQuestionIndex] = useState(0);
  const color = accuracyColor(accuracy);
  // The index stays within the list, since Prev is disabled at 0, Next at the last item, and the
  // dots use the indexes of the items themselves.
  const item = items[questionIndex];
  // Built once and placed in one of two spots: as the list's header, where it scrolls with the
  // questions, or above the single card.
  const tabs = <Tabs value={mode} options={MODES} onChange={setMode} />;
  const isAll = mode === 'all';
  // The page's own scrolling is off in the full list, where List takes care of it, and so is the
  // footer, as there is no current question to step from. In the single view, the key on InSight
  // creates it anew for each question. The score is read out as one sentence, such as "7 of 10
  // right, 70%", instead of two loose texts.
  return (
    <MintPage
      title="Quiz Replay"
      subtitle={category}
      onBack={onBack}
      scroll={!isAll}
      right={
        <View accessible aria-label={`${rightCount} of ${total} right, ${accuracy}%`}>
          <Text style={[styles.score, { color }]}>{`${rightCount}/${total}`}</Text>
          <Text style={[styles.accuracy, { color }]}>{`${accuracy}%`}</Text>
        </View>
      }
      footer={
        !isAll && (
          <View style={styles.steps}>
            <Button
              title="← Prev"
              variant="secondary"
              disabled={questionIndex === 0}
              onPress={() => setQuestionIndex(questionIndex - 1)}
            />
            <View style={styles.dots}>
              {items.map(({ isRight }, index) => (
                <Touch
                  // biome-ignore lint/suspicious/noArrayIndexKey: questions keep their order
                  key={index}
                  role="button"
                  aria-label={`Question ${index + 1}, ${isRight ? 'correct' : 'not correct'}`}
                  aria-current={index === questionIndex}
                  hitSlop={{ top: 12, bottom: 12, left: 1, right: 1 }}
                  onPress={() => setQuestionIndex(index)}
                  style={styles.spot}
                >
                  <View
                    style={[
                      styles.dot,
                      isRight && styles.right,
                      index === questionIndex && styles.current,
                    ]}
                  />
                </Touch>
              ))}
            </View>
            <Button
              title="Next →"
              variant="secondary"
              disabled={questionIndex === items.length - 1}
              onPress={() => setQuestionIndex(questionIndex + 1)}
            />
          </View>
        )
      }
    >
      {isAll ? (
        <List rows={items} keyOf={(_, index) => index} header={tabs}>
          {(one, index) => <ReplayCard item={one} questionIndex={index} />}
        </List>
      ) : (
        <InSight key={questionIndex}>
          {tabs}
          {item && <ReplayCard item={item} questionIndex={questionIndex} />}
        </InSight>
      )}
    </MintPage>
  );
}

/**
 * A dot is red unless "right" turns it green. "current" comes last and changes the size and border
 * but not that colour, so the current question still shows its result. A spot is 22 high and gets
 * 12 of touch area above and below, which is where the row gap of 24 comes from.
 */
const styles = StyleSheet.create({
  score: { fontSize: 20, fontWeight: '800', textAlign: 'right' },
  accuracy: { fontSize: 13, fontWeight: '700', textAlign: 'right' },
  steps: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  dots: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    // Otherwise, the touch areas of two rows overlap.
    rowGap: 24,
  },
  spot: { width: 14, height: 22, alignItems: 'center', justifyContent: 'center' },
  dot: { width: 9, height: 9, borderRadius: 5, backgroundColor: colors.red },
  right: { backgroundColor: colors.green },
  current: { width: 15, height: 15, borderRadius: 8, borderWidth: 3, borderColor: colors.text1 },
});
