/*
 * Draws one answer as a button that keeps no state: the parent decides whether it is chosen or
 * disabled, and hears of a tap through `onPress`.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { pressedState } from '@/member-frame/kit/pressed';
import { isBlindTap } from '@/platform/tapRule';
import { colors } from '@/theme/colors';
import { radius } from '@/theme/tokens';

interface AnswerButtonProps {
  label: string;
  isChosen: boolean;
  disabled: boolean;
  onPress: () => void;
}

/** One answer to a question of a task's quiz. */
export function AnswerButton({ label, isChosen, disabled, onPress }: AnswerButtonProps) {
  // A tap is dropped if `isBlindTap()` returns true, so `onPress` may not run even on an enabled
  // button. Only disabled answers that weren't chosen turn pale: of three disabled answers with
  // one chosen, two drop to 0.6 opacity and the chosen one stays at full strength.
  return (
    <Pressable
      role="button"
      {...pressedState(isChosen)}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={() => !isBlindTap() && onPress()}
      style={({ pressed }) => [
        styles.answer,
        isChosen && styles.chosen,
        pressed && styles.pressed,
        disabled && !isChosen && styles.pale,
      ]}
    >
      <Text style={styles.label}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  answer: {
    minHeight: 48,
    justifyContent: 'center',
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderWidth: 1.5,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.bg1,
  },
  chosen: { borderColor: colors.green, backgroundColor: colors.greenBg },
  pressed: { opacity: 0.75 },
  pale: { opacity: 0.6 },
  label: { fontSize: 15, lineHeight: 21, fontWeight: '600', color: colors.text1 },
});
