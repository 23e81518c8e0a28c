/*
 * Draws a single-choice question as a column of radio buttons, with its label above and its error
 * below. The selection is worked out from the answer in each render and isn't stored here, so a
 * press shows once the new `value` comes back through the props.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/platform/Icon';
import type { Question } from '@/screens/merchant/apply/steps/step';
import { c, radius, space, type } from '@/theme/tokens';
import { Label } from './Label';
import { Problem } from './Problem';

interface ChoicesProps extends Question {
  label: string;
  /**
   * `key` is the answer that is given and must be unique within the list, as it also identifies
   * the button. `sub` is an optional second line.
   */
  options: readonly { key: string; label: string; sub?: string }[];
  /** Looks selected until the member chooses. It isn't sent unless the member chooses it. */
  usualValue?: string;
}

/** Buttons of which the member selects one. */
export function Choices({ label, value, usualValue, options, onChange, error, ref }: ChoicesProps) {
  return (
    <View ref={ref}>
      <Label text={label} />
      <View role="radiogroup" aria-label={label} style={styles.options}>
        {options.map((option) => {
          // An empty answer, also an empty string, falls back to the usual value. With no answer
          // and a usual value of `b`, button `b` looks selected; pressing it makes `b` a real
          // answer, and pressing `a` moves the mark.
          const isChosen = option.key === (value || usualValue);
          return (
            <Pressable
              key={option.key}
              role="radio"
              aria-checked={isChosen}
              onPress={() => onChange(option.key)}
              style={[styles.option, isChosen && styles.chosen]}
            >
              <Icon
                name={isChosen ? 'radio-button-on' : 'radio-button-off'}
                size={20}
                color={isChosen ? c.green : c.muted}
              />
              <View style={styles.words}>
                <Text style={styles.name}>{option.label}</Text>
                {option.sub && <Text style={type.small}>{option.sub}</Text>}
              </View>
            </Pressable>
          );
        })}
      </View>
      <Problem error={error} />
    </View>
  );
}

const styles = StyleSheet.create({
  options: { gap: space.sm },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 48,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  chosen: { borderColor: c.green, backgroundColor: c.greenSoft },
  words: { flex: 1 },
  name: { fontSize: 15, color: c.text },
});
