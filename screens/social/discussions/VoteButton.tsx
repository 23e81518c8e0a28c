import { StyleSheet, Text } from 'react-native';
import { Touch } from '../../../platform/Touch';
import { colors } from '../../../theme/colors';
import { radius } from '../../../theme/tokens';

interface VoteButtonProps {
  votes: number;
  /** What the vote is for. Screen readers need it, because each reply has this button. */
  subject: string;
  onPress: () => void;
}

export function VoteButton({ votes, subject, onPress }: VoteButtonProps) {
  return (
    <Touch
      role="button"
      aria-label={`Vote for ${subject}, ${votes} so far`}
      hitSlop={4}
      onPress={onPress}
      style={({ pressed }) => [styles.vote, pressed && styles.pressed]}
    >
      <Text style={styles.label}>{`▲ ${votes}`}</Text>
    </Touch>
  );
}

const styles = StyleSheet.create({
  vote: {
    alignSelf: 'flex-start',
    alignItems: 'center',
    justifyContent: 'center',
    minWidth: 56,
    minHeight: 38,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderColor: colors.greenBorder,
    borderRadius: radius.pill,
    backgroundColor: colors.greenBg,
  },
  pressed: { opacity: 0.7 },
  label: { fontSize: 14, fontWeight: '700', color: colors.greenVal },
});
