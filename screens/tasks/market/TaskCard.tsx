/*
 * Draws one task of the market as a card with its labels, text, pay details and two buttons.
 * `TaskCard` arranges the layout, `TaskPills` turns the task's flags into labels, and `Pay` shows
 * the amount and the terms. The card keeps no state: saving and opening are reported to the
 * parent, which passes the result back through `isSaved` and `task`.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Task } from '@/member-frame/data/tasks/market';
import { TIERS } from '@/member-frame/data/tasks/tiers';
import { Button } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { Touch } from '@/platform/Touch';
import { colors, mintType } from '@/theme/colors';
import { radius } from '@/theme/tokens';
import { formatCount, useMoney } from '@/utils/currency';
import { lookUp } from '@/utils/lookUp';
import { TIER_COLORS } from './filters';

interface TaskCardProps {
  task: Task;
  /**
   * Only changes the title and icon of the save button. Pressing it calls `onSave` in both cases,
   * so the parent decides between saving and removing.
   */
  isSaved: boolean;
  onSave: () => void;
  /**
   * Shared by the card body and the Apply button. A locked task is dimmed and its button reads
   * "Locked", but both still call this, so the handler must deal with locked tasks.
   */
  onPress: () => void;
}

/** From this width, the pay is shown next to the text. */
const WIDE = 760;

/**
 * Pay types that are not listed read "Per task".
 */
const PAY_TYPES: Record<string, string> = { hourly: 'Per hour', retainer: 'Per week' };
/**
 * Other locations, such as 'remote', have no entry and therefore get no label on the card.
 */
const LOCATIONS: Record<string, string> = { onsite: '📍 Onsite', hybrid: '📍 Hybrid' };

export function TaskCard({ task, isSaved, onSave, onPress }: TaskCardProps) {
  // When wide, the body becomes a row with the pay in a fixed column; otherwise the pay sits below
  // the text.
  const isWide = usePageWidth() > WIDE;
  // The buttons are siblings of the touchable body, not children, so pressing Save does not also
  // open the task. In the tags line, the middle separator appears only if both lists have entries:
  // tag "design" and reason "Figma" give "design · Figma", while either one alone has no stray
  // dot.
  return (
    <View style={[styles.card, task.isLocked && styles.locked]}>
      <Touch
        role="button"
        onPress={onPress}
        style={({ pressed }) => [styles.body, isWide && styles.row, pressed && styles.pressed]}
      >
        <View style={isWide && styles.words}>
          <TaskPills task={task} />
          <Text numberOfLines={2} style={styles.name}>
            {task.name}
          </Text>
          <Text numberOfLines={2} style={styles.summary}>
            {task.summary}
          </Text>
          <Text style={styles.tags}>
            {task.tags.join(' · ')}
            {task.tags.length > 0 && task.matchReasons.length > 0 && ' · '}
            <Text style={styles.reason}>{task.matchReasons.join(' · ')}</Text>
          </Text>
        </View>
        <Pay task={task} style={isWide && styles.beside} />
      </Touch>
      <View style={styles.buttons}>
        <Button
          title={task.isLocked ? 'Locked' : 'Apply'}
          variant={task.isLocked ? 'secondary' : 'primary'}
          onPress={onPress}
          style={styles.button}
        />
        <Button
          title={isSaved ? 'Saved' : 'Save for later'}
          icon={isSaved ? 'bookmark' : 'bookmark-outline'}
          variant="secondary"
          onPress={onSave}
          style={styles.button}
        />
      </View>
    </View>
  );
}

/**
 * The first label is `tierLabel` if it has text, then the name of the tier, then "Starter" for a
 * task with neither. The others appear only when their flag or text is set. The lock label names
 * just the first missing requirement, and filtering drops the gap after the lock if there is none.
 */
function TaskPills({ task }: { task: Task }) {
  const locationLabel = lookUp(LOCATIONS, task.location);
  return (
    <View style={styles.marks}>
      <StatusPill
        dot={false}
        tone={task.tier ? TIER_COLORS[task.tier] : colors.green}
        label={task.tierLabel || (task.tier ? TIERS[task.tier].name : 'Starter')}
      />
      {task.domain !== '' && <Text style={styles.domain}>{task.domain}</Text>}
      {task.matched && <StatusPill dot={false} tone="good" label="Matches your badges" />}
      {task.isHot && <StatusPill dot={false} tone="bad" label="Urgent" />}
      {task.isUniversal && <StatusPill dot={false} label="Entry task" />}
      {locationLabel && <StatusPill dot={false} label={locationLabel} />}
      {task.isLocked && (
        <StatusPill
          dot={false}
          tone="warn"
          label={['🔒', task.missing[0]].filter(Boolean).join(' ')}
        />
      )}
    </View>
  );
}

/**
 * Accepts `false` as a style because the caller passes `isWide && ...`; React Native ignores false
 * entries in a style array.
 */
function Pay({ task, style }: { task: Task; style: object | false }) {
  const { fmtWalletUSD } = useMoney();
  const { entryUsd, entryDiamonds, spots, applicationCount } = task;
  // A price in dollars takes precedence over one in diamonds. With `entryUsd` 0 and diamonds set,
  // the row shows the diamonds; with both at 0 it shows "Free". Further down, `spots` of 0 or less
  // means unlimited, and no applications shows a dash instead of 0.
  const entryText = entryDiamonds ? `${formatCount(entryDiamonds)} diamonds` : 'Free';
  return (
    <View style={[styles.pay, style]}>
      <View style={styles.sum}>
        <Text style={styles.amount}>{fmtWalletUSD(task.pay)}</Text>
        <Text style={styles.domain}>{lookUp(PAY_TYPES, task.payType) ?? 'Per task'}</Text>
      </View>
      <ValueRow label="Entry" value={entryUsd ? fmtWalletUSD(entryUsd) : entryText} />
      <ValueRow label="Spots" value={spots > 0 ? formatCount(spots) : 'Unlimited'} />
      <ValueRow label="Closes" value={task.closes || '—'} />
      <ValueRow label="Applied" value={applicationCount ? formatCount(applicationCount) : '—'} />
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    marginBottom: 14,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.bg1,
  },
  locked: { opacity: 0.65 },
  body: { gap: 10, padding: 14 },
  row: { flexDirection: 'row', gap: 20 },
  pressed: { opacity: 0.75 },
  words: { flex: 1 },
  marks: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 6 },
  domain: { fontSize: 13, color: colors.text3 },
  name: { marginTop: 8, fontSize: 17, lineHeight: 22, fontWeight: '800', color: colors.text1 },
  summary: { ...mintType.body, marginTop: 3 },
  tags: { fontSize: 13, color: colors.text3 },
  reason: { fontWeight: '600', color: colors.greenVal },
  pay: { padding: 12, borderRadius: radius.sm, backgroundColor: colors.bg3 },
  beside: { width: 210 },
  sum: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', gap: 8 },
  amount: { fontSize: 22, fontWeight: '800', color: colors.greenVal },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, padding: 14, paddingTop: 0 },
  button: { flexGrow: 1 },
});
