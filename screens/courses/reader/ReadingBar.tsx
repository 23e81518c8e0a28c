/*
 * Renders the controls for text size, line spacing and reading mode above a plain text lesson. It
 * keeps no state: each tap derives a new value from `prefs` and hands it to `change`, and the next
 * render shows the result.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { pressedState } from '@/member-frame/kit';
import { Icon, type IconName } from '@/platform/Icon';
import { c, radius, space } from '@/theme/tokens';
import {
  clampScale,
  TEXT_SCALE_MAX,
  TEXT_SCALE_MIN,
  TEXT_SCALE_STEP,
  type useLessonPrefs,
  WIDE_SPACING,
} from './lessonPrefs';

export function ReadingBar({ prefs, change }: ReturnType<typeof useLessonPrefs>) {
  const { textScale, lineSpacing, mode } = prefs;
  // Spacing has two states here: 1 is normal and anything above it counts as wide. A tap switches
  // between 1 and WIDE_SPACING.
  const isWide = lineSpacing > 1;
  const isDark = mode === 'dark';
  // Adding 0.1 to 1.1 gives 1.2000000000000002, which clampScale turns back into 1.2. This also
  // makes the size land exactly on 0.9 or 1.6, where the matching button is disabled.
  const resize = (step: number) => change({ textScale: clampScale(textScale + step) });
  return (
    <View style={styles.bar}>
      <Text aria-hidden allowFontScaling={false} style={styles.sign}>
        Aa
      </Text>
      <Control
        label="Smaller text"
        icon="remove"
        disabled={textScale <= TEXT_SCALE_MIN}
        onPress={() => resize(-TEXT_SCALE_STEP)}
      />
      <Control
        label="Larger text"
        icon="add"
        disabled={textScale >= TEXT_SCALE_MAX}
        onPress={() => resize(TEXT_SCALE_STEP)}
      />
      <Control
        label="Line spacing"
        icon="reorder-four"
        isOn={isWide}
        onPress={() => change({ lineSpacing: isWide ? 1 : WIDE_SPACING })}
      />
      <Control
        label={isDark ? 'Light reading mode' : 'Dark reading mode'}
        icon={isDark ? 'sunny-outline' : 'moon-outline'}
        isOn={isDark}
        onPress={() => change({ mode: isDark ? 'light' : 'dark' })}
      />
    </View>
  );
}

interface ControlProps {
  label: string;
  icon: IconName;
  /** Only for controls that can be on or off. */
  isOn?: boolean;
  disabled?: boolean;
  onPress: () => void;
}

/**
 * An icon button with its name in `label`, since the icon has no text. `isOn` sets the pressed
 * state, the green background and the white icon together. `disabled` goes to Pressable, which
 * blocks the tap, as well as to the aria attribute and the faded style.
 */
function Control({ label, icon, isOn, disabled = false, onPress }: ControlProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-disabled={disabled}
      disabled={disabled}
      {...pressedState(isOn)}
      onPress={onPress}
      style={[styles.control, isOn && styles.on, disabled && styles.disabled]}
    >
      <Icon name={icon} size={20} color={isOn ? c.white : c.text} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: space.sm, marginBottom: space.md },
  sign: { flex: 1, fontSize: 17, fontWeight: '700', color: c.text },
  control: {
    width: 46,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.sm,
    backgroundColor: c.chip,
  },
  on: { backgroundColor: c.green },
  disabled: { opacity: 0.4 },
});
