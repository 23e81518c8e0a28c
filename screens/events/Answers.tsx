import { Pressable, StyleSheet, Text, View } from 'react-native';
import { PrimaryButton } from '../../member-frame/kit/PrimaryButton';
import { pressedState } from '../../member-frame/kit/pressed';
import { Icon } from '../../platform/Icon';
import { c, radius, space } from '../../theme/tokens';

interface AnswersProps {
  interested: boolean;
  busy: boolean;
  onInterest: () => void;
  /** The member has a place already, and the button says so. */
  going?: boolean;
  onJoin: () => void;
}

/** How the member can answer an event; for the foot of its pages. */
export function Answers({ interested, busy, onInterest, going, onJoin }: AnswersProps) {
  return (
    <View style={styles.row}>
      <Pressable
        role="button"
        aria-label={interested ? 'Remove interest' : 'Mark interested'}
        {...pressedState(interested)}
        aria-busy={busy}
        disabled={busy}
        onPress={onInterest}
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
        onPress={onJoin}
        style={styles.join}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.sm },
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
