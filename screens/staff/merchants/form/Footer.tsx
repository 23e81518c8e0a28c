/*
 * Chooses the buttons below the merchant form from its state. An approved or suspended merchant
 * gets one button that saves changes. Others can save a draft at either step, and their main
 * button continues from step 1 or submits at step 2.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '@/member-frame/kit';
import { space } from '@/theme/tokens';
import type { MerchantFormState } from './useMerchantForm';

interface FooterProps extends MerchantFormState {
  /** Whether staff asked for changes after an earlier review. */
  resubmits: boolean;
}

export function Footer({ form, step, isLive, busy, isReady, saveDraft, resubmits }: FooterProps) {
  if (isLive) {
    return (
      <Button title={busy ? 'Saving…' : 'Save changes'} disabled={busy} onPress={form.submit} />
    );
  }
  // Used at step 2 only. That button also waits for `isReady`, because the form's own check
  // reports no problems at step 2.
  const createTitle = resubmits ? 'Resubmit' : 'Create merchant';
  return (
    <View style={styles.row}>
      <Button
        title="Save draft"
        variant="secondary"
        disabled={busy}
        onPress={saveDraft}
        style={styles.button}
      />
      {step === 1 ? (
        <Button
          title={busy ? 'Saving…' : 'Continue'}
          disabled={busy}
          onPress={form.submit}
          style={styles.button}
        />
      ) : (
        <Button
          title={busy ? 'Creating…' : createTitle}
          disabled={busy || !isReady}
          onPress={form.submit}
          style={styles.button}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.sm },
  button: { flex: 1 },
});
