/*
 * A text field for one time of day that adds the colon while the user types. The parent holds the
 * value and gets it after withColon: “083” arrives as “08:3”. Unfinished or impossible times pass
 * through too, so the parent must check them.
 */
import { StyleSheet } from 'react-native';
import { Input } from '@/member-frame/kit/Input';
import { c, radius } from '@/theme/tokens';
import { withColon } from './hours';

interface TimeBoxProps {
  /** What a screen reader says. */
  label: string;
  value: string;
  onChange: (time: string) => void;
}

export const TimeBox = ({ label, value, onChange }: TimeBoxProps) => (
  <Input
    aria-label={label}
    value={value}
    onChangeText={(typed) => onChange(withColon(typed))}
    maxLength={5}
    maxFontSizeMultiplier={1.5}
    keyboardType="numbers-and-punctuation"
    placeholder="08:00"
    selectTextOnFocus
    style={styles.box}
  />
);

const styles = StyleSheet.create({
  box: {
    flex: 1,
    maxWidth: 130,
    minHeight: 48,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.sm,
    textAlign: 'center',
    backgroundColor: c.white,
  },
});
