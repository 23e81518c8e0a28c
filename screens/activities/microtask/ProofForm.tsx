/*
 * Provides the two halves of a proof submission: the inputs for link and picture, and the submit
 * button. They are separate components because the pages put the button in the footer, while the
 * form scrolls with the list. Both must get the same Submitting value, which holds what was
 * entered.
 */
import { StyleSheet, View } from 'react-native';
import { ProofRow } from '@/member-frame/cards/task/ProofRow';
import { Button } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { Heading } from '@/member-frame/kit/Heading';
import { colors } from '@/theme/colors';
import type { Submitting } from './useSubmitting';

/**
 * The field shows whatever setLink has stored. Correction and automatic capitals are off, because
 * they could alter a typed address.
 */
export function ProofForm({ link, setLink, proof }: Submitting) {
  return (
    <View style={styles.form}>
      <Heading style={styles.title}>SUBMIT PROOF</Heading>
      <Field
        label="Link to your post"
        unlabelled
        icon="link-outline"
        value={link}
        onChangeText={setLink}
        placeholder="Paste your live post link"
        keyboardType="url"
        autoCapitalize="none"
        autoCorrect={false}
        style={styles.field}
      />
      <ProofRow
        proof={proof}
        icon="attach"
        label="Tap to attach"
        removeLabel="Remove the attached screenshot"
      />
    </View>
  );
}

/** The button at the bottom of the page. */
export const SubmitProof = ({ busy, proof, submit }: Submitting) => (
  <Button
    title={busy ? 'Submitting...' : 'Submit & get paid'}
    busy={busy}
    disabled={proof.isUploading}
    onPress={submit}
  />
);

const styles = StyleSheet.create({
  form: { marginTop: 14 },
  title: { marginBottom: 8, fontSize: 12, fontWeight: '700', color: colors.text3 },
  field: { marginTop: 0, marginBottom: 10 },
});
