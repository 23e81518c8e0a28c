import { StyleSheet, Text, View } from 'react-native';
import type { EventInfo, RsvpState } from '@/member-frame/data/events';
import { Button } from '@/member-frame/kit';
import { space, type } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';

interface AnswersProps {
  event: EventInfo;
  /** Whether the heart is filled. */
  isInterested: boolean;
  /** Whether the other button says that the member is going. */
  hasJoined?: boolean;
  busy: boolean;
  onAnswer: (state: RsvpState | null) => void;
  onNavigate: Navigate;
}

/** The buttons with which the member responds to an event, at the bottom of its pages. */
export function Answers(props: AnswersProps) {
  const { event, isInterested, hasJoined, busy, onAnswer, onNavigate } = props;
  const { id, isOver } = event;
  if (isOver) return <EventOver id={id} onNavigate={onNavigate} />;
  return (
    <View style={styles.row}>
      <Button
        title="Interested"
        accessibilityLabel={isInterested ? 'Remove interest' : 'Mark interested'}
        icon={isInterested ? 'heart' : 'heart-outline'}
        variant={isInterested ? 'primary' : 'secondary'}
        selected={isInterested}
        busy={busy}
        onPress={() => onAnswer(isInterested ? null : 'interested')}
      />
      <Button
        title={hasJoined ? 'You’re going' : 'Join Event'}
        accessibilityLabel={hasJoined ? 'You are going' : 'Join event'}
        onPress={() => onNavigate('community-event-join', { id })}
        style={styles.join}
      />
    </View>
  );
}

/** Shown when an event is over, with a button to its photos. */
export function EventOver({ id, onNavigate }: { id: number; onNavigate: Navigate }) {
  return (
    <View style={styles.over}>
      <Text style={type.h3}>This event is over.</Text>
      <Button
        title="See the photos"
        icon="images-outline"
        onPress={() => onNavigate('community-event-gallery', { id })}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.sm },
  over: { gap: space.sm },
  join: { flex: 1 },
});
