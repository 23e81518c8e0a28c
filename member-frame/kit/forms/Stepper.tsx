/*
 * Draws a minus button, the current number and a plus button in a row. The number belongs to the
 * parent: a press reports the value minus or plus one through `onChange`, and the row shows the
 * new number once the parent passes it back in. The limits are applied by switching a button off,
 * not by changing the number.
 */
import { Pressable, View } from 'react-native';
import { paletteStyles, usePalette } from '@/member-frame/kit/palette';
import { Icon, type IconName } from '@/platform/Icon';
import { LiveRegionText } from '@/platform/LiveRegion';
import { radius } from '@/theme/tokens';

interface StepperProps {
  value: number;
  onChange: (value: number) => void;
  /**
   * Inclusive, and 1 if left out: at 2, minus still reports 1, and at 1 it is off. A value already
   * outside the limits isn't corrected. With `max` 3 and a value of 5, plus is off and minus
   * reports 4.
   */
  min?: number;
  max?: number;
  /** The labels of the two buttons, for screen readers. */
  lessLabel: string;
  moreLabel: string;
  disabled?: boolean;
}

/** A small number with a minus and a plus button. */
export function Stepper(props: StepperProps) {
  const {
    value,
    onChange,
    min = 1,
    max = Infinity,
    lessLabel,
    moreLabel,
    disabled = false,
  } = props;
  const styles = stylesFor(usePalette());
  return (
    <View style={styles.stepper}>
      <Step
        icon="remove"
        label={lessLabel}
        disabled={disabled || value <= min}
        onPress={() => onChange(value - 1)}
      />
      <LiveRegionText maxFontSizeMultiplier={1.3} style={styles.value}>
        {value}
      </LiveRegionText>
      <Step
        icon="add"
        label={moreLabel}
        disabled={disabled || value >= max}
        onPress={() => onChange(value + 1)}
      />
    </View>
  );
}

interface StepProps {
  icon: IconName;
  /**
   * The button contains just an icon, so this is its name for screen readers.
   */
  label: string;
  disabled: boolean;
  onPress: () => void;
}

function Step({ icon, label, disabled, onPress }: StepProps) {
  // Needed besides the styles because the icon takes its colour as a prop.
  const palette = usePalette();
  const styles = stylesFor(palette);
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.step, pressed && styles.pressed]}
    >
      <Icon name={icon} size={20} color={disabled ? palette.muted : palette.good} />
    </Pressable>
  );
}

/**
 * The `minWidth` of the value keeps the buttons in place while the number is narrower than that.
 */
const stylesFor = paletteStyles((p) => ({
  stepper: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    borderWidth: 1,
    borderColor: p.fieldBorder,
    borderRadius: radius.sm,
    backgroundColor: p.card,
  },
  step: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  value: { minWidth: 28, fontSize: 16, fontWeight: '700', textAlign: 'center', color: p.text },
}));
