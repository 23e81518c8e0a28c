/*
 * Offers the keyboard as a second way into the same check that the camera uses. The parent owns
 * the text, and `typedCode` also says whether the card is open: `undefined` shows just the button,
 * while an empty string shows the card with an empty field. Submitting hands the raw text to
 * `useScan`, which removes the spaces and lowers the case.
 */
import { StyleSheet, Text } from 'react-native';
import { Button, Card, Heading } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { useNewHeading } from '@/platform/tapRule';
import { type } from '@/theme/tokens';
import { MIN_CODE_LENGTH, type Scan } from './useScan';

const TITLE = 'Enter the code';

interface TypedCodeProps {
  /** Undefined while the card is closed. */
  typedCode: string | undefined;
  onChange: (typedCode: string | undefined) => void;
  scan: Scan;
}

/** Lets members who can't scan the code type it from the merchant's card. */
export function TypedCode({ typedCode, onChange, scan }: TypedCodeProps) {
  // This hook has to run before the early return below, since React needs the same hooks in the
  // same order on each render.
  useNewHeading(typedCode === undefined ? undefined : TITLE);
  if (typedCode === undefined) {
    return (
      <Button
        title="Enter code manually"
        icon="keypad-outline"
        variant="secondary"
        onPress={() => onChange('')}
        style={styles.open}
      />
    );
  }
  // Clears the last refusal along with each edit, so that a message about the old code doesn't
  // stay beside a new one. Closing the card goes through here as well, with `undefined`.
  const handleChange = (code: string | undefined) => {
    scan.clear();
    onChange(code);
  };
  return (
    <Card>
      <Heading>{TITLE}</Heading>
      <Text style={[type.small, styles.hint]}>
        It is printed under the QR on the merchant's card.
      </Text>
      <Field
        label="Merchant code"
        unlabelled
        value={typedCode}
        onChangeText={handleChange}
        placeholder="e.g. 9f2c7a1e…"
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="off"
        returnKeyType="go"
        onSubmitEditing={() => scan.submitTypedCode(typedCode)}
        style={styles.field}
      />
      <Button
        title={scan.isChecking ? 'Checking…' : 'Use this code'}
        disabled={scan.isChecking || typedCode.trim().length < MIN_CODE_LENGTH}
        onPress={() => scan.submitTypedCode(typedCode)}
      />
      <TextLink title="Use the camera instead" onPress={() => handleChange(undefined)} />
    </Card>
  );
}

const styles = StyleSheet.create({
  open: { marginBottom: 14 },
  hint: { marginTop: 2 },
  field: { marginTop: 10, marginBottom: 12 },
});
