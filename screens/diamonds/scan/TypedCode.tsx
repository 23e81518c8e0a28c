import { StyleSheet, Text } from 'react-native';
import { Button, Card, Heading } from '../../../member-frame/kit';
import { Field } from '../../../member-frame/kit/forms/Field';
import { TextLink } from '../../../member-frame/kit/forms/TextLink';
import { type } from '../../../theme/tokens';
import { type Scan, SHORTEST } from './useScan';

interface TypedCodeProps {
  /** Undefined while the card is closed. */
  typed: string | undefined;
  onChange: (typed: string | undefined) => void;
  scan: Scan;
}

/** Lets members who can't scan the code type it from the merchant's card. */
export function TypedCode({ typed, onChange, scan }: TypedCodeProps) {
  if (typed === undefined) {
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
  const change = (code: string | undefined) => {
    scan.clear();
    onChange(code);
  };
  return (
    <Card>
      <Heading>Enter the code</Heading>
      <Text style={[type.small, styles.hint]}>
        It is printed under the QR on the merchant's card.
      </Text>
      <Field
        label="Merchant code"
        unlabelled
        value={typed}
        onChangeText={change}
        placeholder="e.g. 9f2c7a1e…"
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="off"
        returnKeyType="go"
        onSubmitEditing={() => scan.type(typed)}
        style={styles.field}
      />
      <Button
        title={scan.checking ? 'Checking…' : 'Use this code'}
        disabled={scan.checking || typed.trim().length < SHORTEST}
        onPress={() => scan.type(typed)}
      />
      <TextLink title="Use the camera instead" onPress={() => change(undefined)} />
    </Card>
  );
}

const styles = StyleSheet.create({
  open: { marginBottom: 14 },
  hint: { marginTop: 2 },
  field: { marginTop: 10, marginBottom: 12 },
});
