/*
 * Small building blocks for lists and the referral code in the hub views. They hold no state: data
 * comes in through props, and presses on a topic go out through `onNavigate`.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { ClipTopic } from '@/member-frame/data/clipTopics';
import { Card } from '@/member-frame/kit';
import { ChallengeRow } from '@/screens/studio/cards/ChallengeRow';
import { CopyLink } from '@/screens/studio/cards/CodeNote';
import { colors, mintType } from '@/theme/colors';
import type { ViewProps } from './views';

/** Shown instead of an empty list. */
export function EmptyCard({ text }: { text: string }) {
  return (
    <Card>
      <Text style={styles.empty}>{text}</Text>
    </Card>
  );
}

interface TopicsProps extends Pick<ViewProps, 'onNavigate'> {
  topics: readonly ClipTopic[];
  /**
   * Passed on to each row unchanged; it has no effect on where a press leads.
   */
  isDetailed?: boolean;
}

/**
 * Returns bare rows without a wrapper, so the parent decides on the spacing, and an empty list
 * draws nothing. The whole topic travels along as `challenge`, which gives the next screen its
 * data without an id to look up.
 */
export function Topics({ topics, isDetailed, onNavigate }: TopicsProps) {
  return topics.map((topic) => (
    <ChallengeRow
      key={topic.id}
      topic={topic}
      isDetailed={isDetailed}
      onRecord={() => onNavigate('studio-record', { challenge: topic })}
      onOpen={() => onNavigate('studio-challenge-detail', { challenge: topic })}
    />
  ));
}

/** The member's referral code. Hidden until it is known. */
export function CodeCard({ code }: { code: string }) {
  // An empty code also hides the copy button, so nobody can copy a link from this card that lacks
  // a code.
  if (!code) return null;
  return (
    <Card>
      <View style={styles.row}>
        <View style={styles.words}>
          <Text style={styles.label}>Your referral code</Text>
          <Text selectable style={styles.code}>
            {code}
          </Text>
        </View>
        <CopyLink code={code} />
      </View>
    </Card>
  );
}

/**
 * `words` takes up the width that the copy button leaves over.
 */
const styles = StyleSheet.create({
  empty: { ...mintType.body, paddingVertical: 18, textAlign: 'center' },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1, minWidth: 0 },
  label: { fontSize: 13, color: colors.text2 },
  code: { fontSize: 20, fontWeight: '800', letterSpacing: 1, color: colors.greenVal },
});
