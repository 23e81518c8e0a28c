import { StyleSheet, Text } from 'react-native';
import { Field } from '../../member-frame/kit/forms/Field';
import { colors } from '../../theme/colors';
import { LEAST_TEXT, MOST_TEXT } from './proofModes';

/** A little more than the server accepts, so that members can write first and shorten later. */
const ROOM = 2100;

interface ProofTextProps {
  value: string;
  onChange: (typed: string) => void;
  /** The text is the only proof. Otherwise it is optional. */
  isAll: boolean;
  /** The number of characters that are sent with the text. */
  taken: number;
}

export function ProofText({ value, onChange, isAll, taken }: ProofTextProps) {
  const room = ROOM - taken;
  const isShort = isAll && value.length < LEAST_TEXT;
  return (
    <Field
      label={isAll ? 'Your Submission' : 'Notes / Text Proof (optional)'}
      placeholder={
        isAll ? 'Write your submission here (min 50 characters)...' : 'Add notes or text proof...'
      }
      multiline
      maxLength={room}
      numberOfLines={6}
      value={value}
      onChangeText={(typed) => onChange(typed.slice(0, room))}
      count={
        <Text style={isShort && styles.short}>
          {`${value.length}/${isAll ? `${LEAST_TEXT}-` : ''}${MOST_TEXT}`}
        </Text>
      }
      error={value.length > MOST_TEXT ? `At most ${MOST_TEXT} characters` : undefined}
      style={styles.field}
    />
  );
}

const styles = StyleSheet.create({
  field: { marginBottom: 14 },
  short: { color: colors.red },
});
