/*
 * Draws a badge for all steps and one for each status, which show the counts and also set the
 * filter. The counts come from the statuses of every step, so they stay the same whichever filter
 * is on. The chosen filter lives in the parent, which gets the next one through `onFilter`.
 */
import { StyleSheet } from 'react-native';
import { Row } from '@/member-frame/kit';
import { pressedState } from '@/member-frame/kit/pressed';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { Touch } from '@/platform/Touch';
import { colors } from '@/theme/colors';
import { colorOf, type Filter } from './results';

interface FilterBadgesProps {
  /** The status of every step. */
  statuses: readonly string[];
  filter: Filter;
  onFilter: (filter: Filter) => void;
}

/** Count the steps of each status, and filter by one. */
export function FilterBadges({ statuses, filter, onFilter }: FilterBadgesProps) {
  // The order of the names must match the order of the variables. The cast is needed because `map`
  // returns a plain array and loses the length.
  const [passCount, failCount, skipCount] = (['pass', 'fail', 'skip'] as const).map(
    (status) => statuses.filter((one) => one === status).length,
  ) as [number, number, number];
  // Pending is what the three marks leave over, so a status that isn't one of them lands there
  // too: 10 steps with 4 passed, 1 failed and 2 skipped give "Pending 3". The keys are passed to
  // `onFilter` as they are, so each must be a `Filter`.
  const badges = [
    { key: 'all', label: `All ${statuses.length}`, color: colors.text1 },
    { key: 'pass', label: `Pass ${passCount}`, color: colorOf('pass') },
    { key: 'fail', label: `Fail ${failCount}`, color: colorOf('fail') },
    { key: 'skip', label: `Skip ${skipCount}`, color: colorOf('skip') },
    {
      key: 'pending',
      label: `Pending ${statuses.length - passCount - failCount - skipCount}`,
      color: colors.text3,
    },
  ] as const;
  // Pressing the active badge goes back to "all".
  return (
    <Row style={styles.badges}>
      {badges.map(({ key, label, color }) => (
        <Touch
          key={key}
          role="button"
          {...pressedState(key === filter)}
          hitSlop={4}
          onPress={() => onFilter(key === filter ? 'all' : key)}
          style={[styles.badge, key === filter && { borderColor: color }]}
        >
          <StatusPill tone={color} label={label} dot={false} />
        </Touch>
      ))}
    </Row>
  );
}

/**
 * The transparent border keeps its room, so a badge doesn't change size when it is chosen.
 */
const styles = StyleSheet.create({
  badges: { flexWrap: 'wrap', gap: 4, marginBottom: 14 },
  badge: { padding: 4, borderWidth: 1.5, borderRadius: 999, borderColor: 'transparent' },
});
