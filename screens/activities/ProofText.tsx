import { StyleSheet, Text } from 'react-native';
import { Field } from '@/member-frame/kit/forms/Field';
import { colors } from '@/theme/colors';
import { MAX_TEXT, MIN_TEXT } from './proofModes';

/** A little more than the server accepts, so that members can write first and shorten later. */
const MAX_TYPED = 2100;

interface ProofTextProps {
  value: string;
  onChange: (typed: string) => void;
  /** The text is the only proof. Otherwise it is optional. */
  isRequired: boolean;
  /** The number of characters that are sent with the text. */
  usedLength: number;
}

export function ProofText({ value, onChange, isRequired, usedLength }: ProofTextProps) {
  const maxLength = MAX_TYPED - usedLength;
  const isShort = isRequired && value.length < MIN_TEXT;
  return (
    <Field
      label={isRequired ? 'Your Submission' : 'Notes / Text Proof (optional)'}
      placeholder={
        isRequired
          ? 'Write your submission here (min 50 characters)...'
          : 'Add notes or text proof...'
      }
      multiline
      maxLength={maxLength}
      numberOfLines={6}
      value={value}
      onChangeText={(typed) => onChange(typed.slice(0, maxLength))}
      count={
        <Text style={isShort && styles.short}>
          {`${value.length}/${isRequired ? `${MIN_TEXT}-` : ''}${MAX_TEXT}`}
        </Text>
      }
      error={value.length > MAX_TEXT ? `At most ${MAX_TEXT} characters` : undefined}
      style={styles.field}
    />
  );
}

const styles = StyleSheet.create({
  field: { marginBottom: 14 },
  short: { color: colors.red },
});
