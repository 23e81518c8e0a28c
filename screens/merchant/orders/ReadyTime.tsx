/*
 * Lets the merchant say how soon an order will be ready, by a preset or by typing the minutes. The
 * parent holds the value and works out the clock time, using minutesOf to turn the choice into a
 * number.
 */
import type { Ref } from 'react';
import { StyleSheet, Text, type TextInput } from 'react-native';
import { Card, Chip, Row } from '@/member-frame/kit';
import { AmountField } from '@/member-frame/kit/forms/AmountField';
import { c, space, type } from '@/theme/tokens';

export interface TimeChoice {
  choice: number | 'custom';
  /** As typed. */
  custom: string;
}

const MINUTES = [15, 30, 45];

/**
 * An empty field gives 0 and other text can give NaN. Neither is refused here, so the caller must
 * check the range before it uses the result.
 */
export const minutesOf = ({ choice, custom }: TimeChoice): number =>
  choice === 'custom' ? Number(custom) : choice;

interface ReadyTimeProps {
  /** The field for any other time. */
  ref: Ref<TextInput>;
  value: TimeChoice;
  onChange: (value: TimeChoice) => void;
  /** "14:05", or nothing while no time is set. */
  clock: string;
}

/**
 * Each change spreads the old value, so text typed under Custom survives a switch to a preset and
 * back. The ref is attached only while Custom is chosen, as the presets have no field.
 */
export function ReadyTime({ ref, value, onChange, clock }: ReadyTimeProps) {
  const { choice, custom } = value;
  return (
    <Card>
      <Row style={styles.chips}>
        {MINUTES.map((minutes) => (
          <Chip
            key={minutes}
            label={`${minutes} min`}
            selected={choice === minutes}
            onPress={() => onChange({ ...value, choice: minutes })}
          />
        ))}
        <Chip
          label="Custom"
          selected={choice === 'custom'}
          onPress={() => onChange({ ...value, choice: 'custom' })}
        />
      </Row>
      {choice === 'custom' && (
        <AmountField
          ref={ref}
          unlabelled
          label="Minutes until ready"
          placeholder="Minutes"
          value={custom}
          onChangeText={(typed) => onChange({ ...value, custom: typed })}
        />
      )}
      {clock !== '' && <Text style={styles.clock}>{`Ready around ${clock}`}</Text>}
      <Text style={type.small}>Choose a realistic time so the customer can plan.</Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  chips: { flexWrap: 'wrap' },
  clock: { marginVertical: space.sm, fontSize: 15, fontWeight: '700', color: c.text },
});
