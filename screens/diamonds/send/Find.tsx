/*
 * Renders the step in which the sender looks up who will receive the diamonds. It keeps no state
 * of its own: the typed text and the state of the search arrive as props, edits go out through
 * `onType`, and a search starts through `finding.run`. The keyboard's search key and the button
 * share one handler, so both follow the same path. The outcome returns as new `finding` props,
 * which relabel and disable the button or put an error below the field.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { Notice } from '@/member-frame/kit/Notice';
import { c, type } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import { FieldError } from './parts';

interface FindProps {
  query: string;
  onType: (query: string) => void;
  /**
   * `problem` decides whether an error shows at all, while `code` only picks its wording, so a
   * code without a problem shows nothing.
   */
  finding: {
    busy: boolean;
    run: (query: string) => Promise<void>;
    code?: string;
    problem?: string;
  };
  /** How many days a recipient has to claim a transfer, unless the sender changes it. */
  days: number;
  go: Navigate;
}

/**
 * Finds a member only by their full email address or phone number, so that nobody can browse
 * members here.
 */
export function Find({ query, onType, finding, days, go }: FindProps) {
  // Only the search and the check for blank input use the trimmed text. The field keeps showing
  // `query` as typed, so a space does not vanish while someone is still typing. Spaces inside
  // stay: " 0712 345 678 " is searched as "0712 345 678".
  const trimmedQuery = query.trim();
  // The blank check is repeated here because the keyboard's search key calls this directly and
  // does not pass through the button's `disabled`.
  const findMember = () => {
    if (trimmedQuery) void finding.run(trimmedQuery);
  };
  return (
    <>
      <Card>
        <Heading>Who are you sending to?</Heading>
        <Text style={[type.small, styles.text]}>
          Enter the email address or phone number they use on Brivano. It has to be the whole
          address or number — we do not search by name.
        </Text>
        <Field
          label="Recipient email or phone"
          unlabelled
          value={query}
          onChangeText={onType}
          placeholder="name@example.com or 0712 345 678"
          keyboardType="email-address"
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="off"
          returnKeyType="search"
          onSubmitEditing={findMember}
          style={styles.field}
        />
        {finding.problem && (
          <FieldError
            text={
              finding.code === 'member_not_found'
                ? 'No Brivano member uses that email or phone number. Check it and try again, or invite them to join.'
                : finding.problem
            }
          />
        )}
        <Button
          title={finding.busy ? 'Searching…' : 'Find member'}
          disabled={finding.busy || !trimmedQuery}
          onPress={findMember}
        />
      </Card>
      <HowItWorks days={days} />
      <Button
        title="Diamonds sent and received"
        variant="secondary"
        onPress={() => go('community-transfers')}
      />
    </>
  );
}

function HowItWorks({ days }: { days: number }) {
  // The order matters, since each number comes from the position in the list. The text also serves
  // as the React key, so no two steps may have the same wording.
  const steps = [
    'Find them by their email address or phone number.',
    'The diamonds leave your wallet straight away and wait for them to claim.',
    `They have up to ${days} days to claim — you choose how long.`,
    'Not claimed in time? Every diamond comes back to you automatically.',
  ];
  return (
    <Notice title="How sending works">
      {steps.map((step, index) => (
        <View key={step} style={styles.step}>
          <Text allowFontScaling={false} style={styles.number}>
            {index + 1}
          </Text>
          <Text style={styles.words}>{step}</Text>
        </View>
      ))}
    </Notice>
  );
}

/**
 * `number` draws a circle: the radius of 11 is half of the 22 by 22 box, and the line height of 22
 * centres the digit vertically. The digit is rendered with font scaling off because larger text
 * would outgrow this fixed box.
 */
const styles = StyleSheet.create({
  text: { marginTop: 4, lineHeight: 19 },
  field: { marginTop: 12, marginBottom: 12 },
  step: { flexDirection: 'row', gap: 10, marginTop: 6 },
  number: {
    width: 22,
    height: 22,
    borderRadius: 11,
    overflow: 'hidden',
    fontSize: 12,
    lineHeight: 22,
    fontWeight: '800',
    textAlign: 'center',
    color: c.white,
    backgroundColor: c.green,
  },
  words: { flex: 1, fontSize: 14, lineHeight: 20, color: c.textSoft },
});
