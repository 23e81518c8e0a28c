/*
 * Takes a new password twice and sends it once both entries agree. After a success it shows an
 * alert and clears the pending reset through auth. After a failure it first calls onNext and reads
 * authStore, because the password may be set even though the reply didn't say so. If the flag
 * isn't false by then, the failure is shown as save.problem.
 */
import { useRef, useState } from 'react';
import { StyleSheet, Text, type TextInput, View } from 'react-native';
import { api } from '@/api/visitor';
import { Button, Heading } from '@/member-frame/kit';
import { FormPage } from '@/member-frame/kit/forms/FormPage';
import { SecretField } from '@/member-frame/kit/forms/SecretField';
import { useAction } from '@/member-frame/kit/useAction';
import { LiveRegion } from '@/platform/LiveRegion';
import { bvAlert } from '@/services/alert';
import { auth, authStore } from '@/services/auth';
import { colors } from '@/theme/colors';
import { messageOf } from '@/utils/failure';
import { requireSuccess } from '@/utils/reply';
import { withTimeout } from '@/utils/withTimeout';

const MIN_LENGTH = 6;
/**
 * Limits the second look at the session, which runs while the member is still waiting for the save
 * to finish.
 */
const CHECK_TIMEOUT_MS = 10_000;

interface PasswordProps {
  onNext: () => unknown;
  onBack?: () => unknown;
}

/** Replaces all other pages until a member with a temporary password has chosen a new one. */
export default function OnboardingPasswordScreen({ onNext }: PasswordProps) {
  const [password, setPassword] = useState('');
  const [repeatedPassword, setRepeatedPassword] = useState('');
  const secondField = useRef<TextInput>(null);
  // An untouched field shows no error: '' is neither short nor different, but 'abc' is short.
  const isShort = password !== '' && password.length < MIN_LENGTH;
  const isDifferent = repeatedPassword !== '' && repeatedPassword !== password;
  // Tests the length again rather than relying on isShort, which is false for an empty password.
  // Spaces count and are sent, since nothing is trimmed.
  const isValid = password.length >= MIN_LENGTH && repeatedPassword === password;

  const save = useAction(
    async () => {
      try {
        // requireSuccess turns a missing or refused reply into an error, so those cases take the
        // same path as a lost connection.
        await api.setCredentials('', password, 0).then(requireSuccess);
      } catch (error) {
        // The error is passed on to useAction just when the session still asks for a reset.
        // Otherwise the member would be told to retry something that is already done.
        if (!(await hasNewPassword(onNext))) throw new Error(messageOf(error));
        // The reply was lost, or the password was set on another phone. The session gate opens the
        // app.
        bvAlert(
          'Your password is set',
          'Use your new password when you next log in. If it doesn’t work, tap “Forgot your password?”.',
        );
        // Skips the steps for a normal success: the refreshed store already has the flag at false.
        return;
      }
      bvAlert('Password Updated', 'Your new password has been set successfully.', [
        { text: 'Continue' },
      ]);
      // This moves the member on, not the alert's button, which has no handler of its own.
      auth.clearPasswordReset();
    },
    { failure: 'Your password could not be saved. Try again.' },
  );

  function submit() {
    // The keyboard's submit key gets here even while the button is disabled.
    if (isValid) void save.run();
  }

  // An edit clears the last failure, which was about a password that has since changed.
  const handlerFor = (setText: (newText: string) => void) => (newText: string) => {
    setText(newText);
    save.clear();
  };

  return (
    <FormPage>
      <Heading style={styles.title} level={1}>
        Set a new password
      </Heading>
      <Text style={styles.lead}>Replace your temporary password with a secure one.</Text>
      <SecretField
        label="Password"
        icon="lock-closed-outline"
        placeholder="At least 6 characters"
        value={password}
        onChangeText={handlerFor(setPassword)}
        error={isShort ? 'Password must be at least 6 characters' : undefined}
        autoFocus
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => secondField.current?.focus()}
      />
      <SecretField
        ref={secondField}
        label="Confirm Password"
        icon="shield-checkmark-outline"
        placeholder="Re-enter password"
        value={repeatedPassword}
        onChangeText={handlerFor(setRepeatedPassword)}
        error={isDifferent ? 'Passwords do not match' : undefined}
        returnKeyType="go"
        onSubmitEditing={submit}
      />
      <LiveRegion>{save.problem && <Text style={styles.problem}>{save.problem}</Text>}</LiveRegion>
      <View style={styles.gap} />
      <Button
        title="Continue"
        busy={save.busy}
        disabled={!isValid}
        onPress={submit}
        style={styles.main}
      />
    </FormPage>
  );
}

/** Asks the server again whether the member has set a new password. */
async function hasNewPassword(refresh: () => unknown): Promise<boolean> {
  // Promise.resolve lets onNext return a plain value as well as a promise. Its result isn't used,
  // so onNext has to update authStore before it settles.
  await withTimeout(Promise.resolve(refresh()), CHECK_TIMEOUT_MS, undefined);
  // Compares with false so that a store without a user, which gives undefined, doesn't count as
  // proof of a new password.
  return authStore.get().user?.mustResetPassword === false;
}

const styles = StyleSheet.create({
  title: { marginTop: 32, fontSize: 25, fontWeight: '800', color: colors.text1 },
  lead: { marginTop: 8, marginBottom: 8, fontSize: 15, lineHeight: 22, color: colors.text2 },
  problem: { marginTop: 14, fontSize: 14, lineHeight: 20, color: colors.red },
  gap: { flexGrow: 1, minHeight: 24, maxHeight: 48 },
  main: { minHeight: 52 },
});
