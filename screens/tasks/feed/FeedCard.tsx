/*
 * Draws one task of the feed as a card with two buttons: the body opens the task, and the one in
 * the corner saves it or removes it. The card keeps no state: onSave only reports the press, and
 * the look changes when the caller passes a new isSaved. An empty category, description, list of
 * labels or list of missing items is left out, so it takes no space.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { FeedTask } from '@/member-frame/data/tasks/market';
import { pressedState } from '@/member-frame/kit';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c, radius, space, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';

interface FeedCardProps {
  /**
   * Each of its labels is also a React key, so a task must not hold the same label twice. A pay of
   * 2.5 is shown as "$2.50", and entryDiamonds of 0 as "Free".
   */
  task: FeedTask;
  /**
   * Sets the icon, its colour, the word beside it, the spoken label and the pressed state
   * together, so that they cannot disagree.
   */
  isSaved: boolean;
  onSave: () => void;
  onPress: () => void;
}

/**
 * The save button is a sibling of the body, not a child, so that a press on it does not also open
 * the task and a screen reader finds two separate buttons. It comes second, so it lies on top of
 * the body where the two overlap.
 */
export function FeedCard({ task, isSaved, onSave, onPress }: FeedCardProps) {
  const { name, category, description, spots } = task;
  return (
    <View style={styles.card}>
      <Touch
        role="button"
        onPress={onPress}
        style={({ pressed }) => [styles.inner, pressed && styles.pressed]}
      >
        <View style={styles.head}>
          <Text style={styles.name}>{name}</Text>
          {category !== '' && <Text style={type.small}>{category}</Text>}
        </View>
        {description !== '' && (
          <Text numberOfLines={2} style={styles.text}>
            {description}
          </Text>
        )}
        <View style={styles.money}>
          <View style={styles.side}>
            <Text style={type.small}>You are paid</Text>
            <Text style={styles.pay}>{`$${task.pay.toFixed(2)}`}</Text>
          </View>
          <View style={styles.rule} />
          <View style={styles.side}>
            <Text style={type.small}>Costs to apply</Text>
            <Text style={styles.cost}>
              {task.entryDiamonds ? `${task.entryDiamonds} diamonds` : 'Free'}
            </Text>
          </View>
        </View>
        {task.labels.length > 0 && (
          <View style={styles.labels}>
            {task.labels.map((label) => (
              <Text key={label} style={styles.label}>
                {label}
              </Text>
            ))}
          </View>
        )}
        <Text style={type.small}>{`${spotsText(spots)} · ${task.applicationCount} applied`}</Text>
        {task.missing.length > 0 && <Text style={styles.gate}>{task.missing.join(' · ')}</Text>}
      </Touch>
      <Touch
        role="button"
        aria-label={isSaved ? 'Saved. Tap to remove' : 'Not saved. Tap to save'}
        {...pressedState(isSaved)}
        onPress={onSave}
        style={({ pressed }) => [styles.save, pressed && styles.pressed]}
      >
        <Icon
          name={isSaved ? 'bookmark' : 'bookmark-outline'}
          size={17}
          color={isSaved ? c.green : c.muted}
        />
        <Text style={[styles.saveLabel, isSaved && styles.saved]}>
          {isSaved ? 'Saved' : 'Save'}
        </Text>
      </Touch>
    </View>
  );
}

/**
 * Two kinds of value are not counts and must be caught before pluralize: 0 gives "Spots not set"
 * and a negative number such as -1 gives "Unlimited". Only a real count, such as 3, is pluralized.
 */
function spotsText(spots: number): string {
  if (spots === 0) return 'Spots not set';
  if (spots < 0) return 'Unlimited';
  return pluralize(spots, 'spot');
}

/**
 * In name and text, lineHeight stands after the spread because the later key wins; placed before
 * it, a lineHeight from the theme would replace it. save is positioned against the card, its
 * direct parent. overflow on label clips the background to the round corners, which iOS does not
 * do for text by itself.
 */
const styles = StyleSheet.create({
  card: {
    marginBottom: space.md,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  inner: { gap: space.sm, padding: space.md },
  pressed: { opacity: 0.7 },
  // Leaves room for the button in the corner.
  head: { minHeight: 36, gap: 2, paddingRight: 78 },
  name: { ...type.h3, lineHeight: 21 },
  text: { ...type.body, lineHeight: 20 },
  money: {
    flexDirection: 'row',
    paddingVertical: 10,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: c.border,
  },
  side: { flex: 1, gap: 2 },
  rule: { width: 1, marginHorizontal: space.md, backgroundColor: c.border },
  pay: { fontSize: 19, fontWeight: '800', color: c.greenDark },
  cost: { fontSize: 16, lineHeight: 23, fontWeight: '700', color: c.text },
  labels: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  label: {
    paddingHorizontal: 9,
    paddingVertical: 3,
    borderRadius: 11,
    overflow: 'hidden',
    fontSize: 12,
    fontWeight: '600',
    color: c.textSoft,
    backgroundColor: c.chip,
  },
  gate: { fontSize: 13, lineHeight: 18, fontWeight: '600', color: c.goldDark },
  save: {
    position: 'absolute',
    top: 2,
    right: 2,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    minHeight: 44,
    paddingHorizontal: 12,
  },
  saveLabel: { fontSize: 13, fontWeight: '600', color: c.muted },
  saved: { color: c.green },
});
