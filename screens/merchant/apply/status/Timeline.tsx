/*
 * Draws a review as three fixed stages: the first is done, the second is in progress and the third
 * is still to come. The caller chooses only the wording and the date of the first stage, so the
 * progress shown does not depend on any further data.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/member-frame/kit';
import { dayAndTime } from '@/member-frame/kit/portal';
import { Icon } from '@/platform/Icon';
import { c, space, type } from '@/theme/tokens';

/**
 * The order matters, because a stage finds its title by its index here. The state is also read out
 * as part of the stage's label, so it has to be a readable word.
 */
const STATES = [
  { state: 'done', icon: 'checkmark-circle', color: c.green },
  { state: 'now', icon: 'time', color: c.orange },
  { state: 'to come', icon: 'ellipse-outline', color: c.muted },
] as const;

interface TimelineProps {
  isUpdate: boolean;
  /** When the reviewers received it. */
  since: string;
}

/** Shows which stages of the review are done, and what comes next. */
export function Timeline({ isUpdate, since }: TimelineProps) {
  // Both lists need exactly one title for each entry of STATES.
  const titles = isUpdate
    ? ['Updates received', 'Review continues', 'Final decision']
    : ['Application received', 'Brivano review', 'Go live'];
  return (
    <Card style={styles.steps}>
      {STATES.map(({ state, icon, color }, index) => {
        // Only the finished stage has a time. For the others the empty text is filtered out of the
        // label, which gives "Final decision, to come" without a trailing comma.
        const time = state === 'done' ? dayAndTime(since) : '';
        return (
          <View
            key={state}
            accessible
            aria-label={[titles[index], state, time].filter(Boolean).join(', ')}
            style={styles.step}
          >
            <Icon name={icon} size={22} color={color} />
            <View style={styles.words}>
              <Text style={[styles.title, state === 'to come' && styles.plain]}>
                {titles[index]}
              </Text>
              {time !== '' && <Text style={type.small}>{time}</Text>}
            </View>
          </View>
        );
      })}
    </Card>
  );
}

const styles = StyleSheet.create({
  steps: { gap: space.md },
  step: { flexDirection: 'row', gap: 12 },
  words: { flex: 1 },
  title: { fontSize: 15, lineHeight: 22, fontWeight: '700', color: c.text },
  plain: { fontWeight: '400', color: c.muted },
});
