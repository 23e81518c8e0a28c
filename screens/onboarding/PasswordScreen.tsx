/*
 * Takes a new password twice, saves it and then lets the member move on through onNext. Saving and
 * moving on are separate steps: the saved ref records that the first is done, so pressing Continue
 * again after the alert repeats just the second. An edit resets the ref, which sends the next
 * submit back to the server. Both inputs are drawn by Secret, which adds the show and hide
 * control.
 */
import { useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { api } from '../../api/backend';
import { Button } from '../../member-frame/kit';
import { useAction } from '../../member-frame/useAction';
import type { IconName } from '../../platform/Icon';
import { bvAlert } from '../../services/alert';
import { colors } from '../../theme/colors';
import { Eye } from './parts/Eye';
import { Field } from './parts/Field';
import { FormPage } from './parts/FormPage';

const SHORTEST = 6;

interface PasswordProps {
  onNext: () => unknown;
  onBack?: () => unknown;
}

/** Stands alone until a member who came in with a temporary password has chosen a new one. */
export default function OnboardingPasswordScreen({ onNext }: PasswordProps) {
  const [password, setPassword] = useState('');
  const [again, setAgain] = useState('');
  /** The server has it; only the way on is left. */
  const saved = useRef(false);
  // Both messages wait until their field has text, so the page opens without errors. 'abc' is
  // short, while '' isn't reported.
  const short = password !== '' && password.length < SHORTEST;
  const differs = again !== '' && again !== password;
  // Stricter than the absence of messages: two empty fields show no error but fail here, because 0
  // is below SHORTEST.
  const valid = password.length >= SHORTEST && again === password;

  const save = useAction(() => api.setCredentials('', password, 0), {
    failure: 'Your password could not be saved. Try again.',
    done: () => {
      // Set before the alert opens, so the way on is open even if onNext has to be tried again
      // from the page.
      saved.current = true;
      bvAlert('Password Updated', 'Your new password has been set successfully.', [
        { text: 'Continue', onPress: onNext },
      ]);
    },
  });

  // Shared by the button and the second field's keyboard key, and the key isn't held back by the
  // disabled button.
  function submit() {
    if (!valid) return;
    // After 'abc123' is saved, another press goes straight to onNext. Changing the text to
    // 'abc1234' in both fields makes the next press save again.
    if (saved.current) onNext();
    else void save.run();
  }

  // Builds the change handler for either field. Besides storing the text, it drops the old failure
  // and the saved mark, since both belong to the previous password.
  const typing = (set: (typed: string) => void) => (typed: string) => {
    set(typed);
    save.clear();
    saved.current = false;
  };

  return (
    <FormPage>
      <Text style={styles.title} accessibilityRole="header">
        Set a new password
      </Text>
      <Text style={styles.lead}>Replace your temporary password with a secure one.</Text>
      <Secret
        label="Password"
        icon="lock-closed-outline"
        placeholder="At least 6 characters"
        value={password}
        onChangeText={typing(setPassword)}
        problem={short ? 'Password must be at least 6 characters' : undefined}
      />
      <Secret
        label="Confirm Password"
        icon="shield-checkmark-outline"
        placeholder="Re-enter password"
        value={again}
        onChangeText={typing(setAgain)}
        problem={differs ? 'Passwords do not match' : undefined}
        onSubmitEditing={submit}
      />
      {save.problem && (
        <Text style={styles.problem} accessibilityRole="alert">
          {save.problem}
        </Text>
      )}
      <View style={styles.gap} />
      <Button
        title="Continue"
        busy={save.busy}
        disabled={!valid}
        onPress={submit}
        style={styles.main}
      />
    </FormPage>
  );
}

interface SecretProps {
  label: string;
  icon: IconName;
  placeholder: string;
  value: string;
  onChangeText: (typed: string) => void;
  onSubmitEditing?: () => void;
  problem?: string;
}

/**
 * A password input with its own shown state, so revealing one entry leaves the other hidden. The
 * fixed settings follow the spread props and would win over props of the same name, which keeps
 * the text masked until the eye is pressed.
 */
function Secret(props: SecretProps) {
  const [shown, setShown] = useState(false);
  return (
    <Field
      {...props}
      secureTextEntry={!shown}
      autoCapitalize="none"
      autoCorrect={false}
      autoComplete="new-password"
      maxLength={200}
      end={<Eye open={shown} onPress={() => setShown(!shown)} />}
    />
  );
}

const styles = StyleSheet.create({
  title: { marginTop: 32, fontSize: 25, fontWeight: '800', color: colors.text1 },
  lead: { marginTop: 8, marginBottom: 8, fontSize: 15, lineHeight: 22, color: colors.text2 },
  problem: { marginTop: 14, fontSize: 14, lineHeight: 20, color: colors.red },
  gap: { flexGrow: 1, minHeight: 24, maxHeight: 48 },
  main: { minHeight: 52 },
});
