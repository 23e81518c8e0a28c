import { StyleSheet, Text, View } from 'react-native';
import { ProofRow } from '../../../member-frame/cards/task/ProofRow';
import { Field } from '../../../member-frame/kit/forms/Field';
import { colors } from '../../../theme/colors';
import type { Submitting } from './useSubmitting';

export function ProofForm({ link, setLink, proof }: Submitting) {
  return (
    <View style={styles.form}>
      <Text role="heading" aria-level={2} style={styles.title}>
        SUBMIT PROOF
      </Text>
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
      <Text role="heading" aria-level={2} style={[styles.title, styles.history]}>
        ACTIVITY HISTORY
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  form: { marginTop: 14 },
  title: { marginBottom: 8, fontSize: 12, fontWeight: '700', color: colors.text3 },
  field: { marginTop: 0, marginBottom: 10 },
  history: { marginTop: 22 },
});
