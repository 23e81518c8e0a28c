/*
 * Shows one topic as a card: pressing its text opens the topic, and the button below starts a
 * recording for it. Several fields of a topic can hold the same kind of text, so the first one
 * that is filled is shown. The pay comes from `payOf` both on the screen and in the label for
 * screen readers, so the two can't differ.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { type ClipTopic, getReward } from '@/member-frame/data/clipTopics';
import { Button, Card } from '@/member-frame/kit';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { colors, mintType } from '@/theme/colors';

interface ChallengeRowProps {
  topic: ClipTopic;
  /** Shows three lines of the note instead of two, and more details. */
  isDetailed?: boolean;
  onRecord: () => void;
  onOpen: () => void;
}

/** A topic for clips, and what it pays. */
export function ChallengeRow({ topic, isDetailed, onRecord, onOpen }: ChallengeRowProps) {
  const { meta, pay_sub } = topic;
  // `||` rather than `??` here and below, so that an empty string also gives way to the next
  // field.
  const title = topic.title || topic.name;
  const note = topic.description || topic.note;
  const tag = topic.tag || topic.source_type;
  // Decides only the color of the pay. The tag counts if it contains "gold" anywhere, in upper or
  // lower case.
  const isGold = topic.pay_type === 'gold' || /gold/i.test(tag);
  // The button sits beside the pressable area and not in it, so that pressing it doesn't open the
  // topic as well.
  return (
    <Card>
      <Pressable
        role="button"
        aria-label={`${title}, ${payOf(topic)}`}
        onPress={onOpen}
        style={({ pressed }) => [styles.row, pressed && styles.pressed]}
      >
        <View style={styles.words}>
          <Text style={styles.title}>{title}</Text>
          {tag !== '' && <ChallengeTag tag={tag} />}
          {note !== '' && (
            <Text numberOfLines={isDetailed ? 3 : 2} style={styles.note}>
              {note}
            </Text>
          )}
          {isDetailed && meta !== '' && <Text style={styles.small}>{meta}</Text>}
        </View>
        <View style={styles.end}>
          <Text style={[styles.pay, isGold && styles.gold]}>{payOf(topic)}</Text>
          <Text style={[styles.small, styles.right]}>{pay_sub || 'per approved clip'}</Text>
        </View>
      </Pressable>
      <Button
        title="Record this"
        accessibilityLabel={`Record this: ${title}`}
        variant="secondary"
        onPress={onRecord}
      />
    </Card>
  );
}

/**
 * A ready-made `pay` text wins, then gold, then cash, and `getReward` is the last resort. Without
 * `pay`, a topic with 500 gold and 5 in cash shows "500 gold"; a gold of 0 or an empty one passes
 * on to the cash.
 */
function payOf(topic: ClipTopic): string {
  const { pay, gold, cash } = topic;
  return pay || (gold && `${gold} gold`) || (cash && `$${cash}`) || getReward(topic);
}

/**
 * Gold is tested first, so a tag with both words, such as "Top gold", gets the tone for gold. A
 * tag with neither is quiet.
 */
function ChallengeTag({ tag }: { tag: string }) {
  const tone = /gold/i.test(tag) ? 'warn' : /top/i.test(tag) ? 'good' : 'quiet';
  return <StatusPill dot={false} tone={tone} label={tag.toUpperCase()} />;
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12, marginBottom: 12 },
  pressed: { opacity: 0.7 },
  words: { flex: 1, minWidth: 0, gap: 5 },
  title: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  note: mintType.body,
  small: { fontSize: 12, lineHeight: 17, color: colors.text3 },
  end: { maxWidth: '34%', alignItems: 'flex-end' },
  pay: { fontSize: 16, fontWeight: '800', textAlign: 'right', color: colors.greenVal },
  gold: { color: colors.goldVal },
  right: { textAlign: 'right' },
});
