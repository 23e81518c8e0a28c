import { Pressable, StyleSheet, Text, View } from 'react-native';
import { type EventInfo, type RsvpState, unlessPlaceIsLost } from '../../member-frame/data/events';
import { PrimaryButton } from '../../member-frame/kit/PrimaryButton';
import { pressedState } from '../../member-frame/kit/pressed';
import { Icon } from '../../platform/Icon';
import { c, radius, space, type } from '../../theme/tokens';
import type { Navigate } from '../../utils/routes';

interface AnswersProps {
  event: EventInfo;
  busy: boolean;
  answer: (state: RsvpState | null) => void;
  onNavigate: Navigate;
}

/** How the member can answer an event; for the foot of its pages. */
export function Answers({ event, busy, answer, onNavigate }: AnswersProps) {
  const { id, myState, isOver } = event;
  if (isOver) return <Over id={id} onNavigate={onNavigate} />;
  const interested = myState === 'interested';
  const going = myState === 'going';
  return (
    <View style={styles.row}>
      <Pressable
        role="button"
        aria-label={interested ? 'Remove interest' : 'Mark interested'}
        {...pressedState(interested)}
        aria-busy={busy}
        disabled={busy}
        onPress={() => unlessPlaceIsLost(event, () => answer(interested ? null : 'interested'))}
        style={({ pressed }) => [
          styles.interest,
          interested && styles.on,
          (busy || pressed) && styles.busy,
        ]}
      >
        <Icon
          name={interested ? 'heart' : 'heart-outline'}
          size={19}
          color={interested ? c.white : c.green}
        />
        <Text style={[styles.label, interested && styles.white]}>Interested</Text>
      </Pressable>
      <PrimaryButton
        label={going ? 'You’re going' : 'Join Event'}
        accessibilityLabel={going ? 'You are going' : 'Join event'}
        onPress={() => onNavigate('community-event-join', { id })}
        style={styles.join}
      />
    </View>
  );
}

/** What is left of an event that nobody can join any more. */
export function Over({ id, onNavigate }: { id: number; onNavigate: Navigate }) {
  return (
    <View style={styles.over}>
      <Text style={type.h3}>This event is over.</Text>
      <PrimaryButton
        label="See the photos"
        icon="images-outline"
        onPress={() => onNavigate('community-event-gallery', { id })}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.sm },
  over: { gap: space.sm },
  interest: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    minHeight: 52,
    paddingHorizontal: space.md,
    borderWidth: 1,
    borderColor: c.green,
    borderRadius: radius.pill,
  },
  on: { backgroundColor: c.green },
  busy: { opacity: 0.6 },
  label: { fontSize: 15, fontWeight: '700', color: c.greenDark },
  white: { color: c.white },
  join: { flex: 1 },
});
