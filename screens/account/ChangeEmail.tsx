/*
 * Lets a member ask for a new email address, confirmed with the current password. Both fields live
 * in one form object; submitting runs changeEmail through useAction, which supplies the busy state
 * and the problem shown in Outcome. Success is kept separately in isSent, and any typing or new
 * attempt takes the old result away.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { Button, Card } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { SecretField } from '@/member-frame/kit/forms/SecretField';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { useAction } from '@/member-frame/kit/useAction';
import { colors, mintType } from '@/theme/colors';
import { requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { AccountPage } from './AccountPage';
import { useLoginDetails } from './care/useLoginDetails';
import { Outcome } from './Outcome';

/**
 * Also serves as the type of the form: its keys are the only names that fieldProps accepts.
 */
const EMPTY_FORM = { email: '', password: '' };
const FAILED = 'Could not change email.';

/** The backend checks the address, and sends a link there to confirm it. */
async function changeEmail({ email, password }: typeof EMPTY_FORM): Promise<void> {
  // Runs before the address check, so an empty form is told to fill in the fields and not that its
  // address is invalid. Throwing here means that no request is sent.
  if (!email || !password) throw new Error('Please fill in all fields.');
  if (!email.includes('@')) throw new Error('Please enter a valid email address.');
  requireSuccess(await api.changeEmail(email, password), FAILED);
}

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

export default function ChangeEmail({ onNavigate, onBack }: Props) {
  const login = useLoginDetails();
  const [form, setForm] = useState(EMPTY_FORM);
  const [isSent, setSent] = useState(false);
  const update = useAction(() => changeEmail(form), {
    failure: 'Something went wrong.',
    alertAway: 'Your email was not changed',
    // Resets the form directly. Going through onChangeText would set isSent back to false and hide
    // the success message.
    onDone: () => {
      setSent(true);
      setForm(EMPTY_FORM);
    },
  });
  // The earlier success message has to go first, or it would stay on show beside a failure of the
  // new attempt.
  const submit = () => {
    setSent(false);
    void update.run();
  };
  const fieldProps = (name: keyof typeof EMPTY_FORM) => ({
    value: form[name],
    editable: !update.busy,
    // Builds on the previous form, so that two fields filled in quickly one after the other, as by
    // a password manager, don't overwrite each other. Both results are cleared because they belong
    // to the text before this change.
    onChangeText: (value: string) => {
      setForm((previous) => ({ ...previous, [name]: value }));
      setSent(false);
      update.clear();
    },
  });

  return (
    <AccountPage
      title="Change Email"
      onBack={onBack}
      backLabel="Back"
      footer={
        <View style={styles.bar}>
          <Button title="Cancel" variant="secondary" onPress={onBack} style={styles.half} />
          <Button title="Update Email" busy={update.busy} onPress={submit} style={styles.half} />
        </View>
      }
    >
      <Card>
        <Text style={styles.label}>Current email</Text>
        <Text style={styles.current}>{login.email || 'Not set'}</Text>
        <Field
          {...fieldProps('email')}
          label="New Email Address"
          placeholder="Enter new email"
          keyboardType="email-address"
          autoCapitalize="none"
          autoComplete="email"
        />
        <Text style={styles.hint}>A verification link will be sent to this address</Text>
        <SecretField
          {...fieldProps('password')}
          label="Current Password"
          placeholder="Enter your password to confirm"
          autoComplete="current-password"
          returnKeyType="go"
          onSubmitEditing={submit}
        />
        <TextLink
          title="No password yet, or forgotten?"
          onPress={() => onNavigate('change-password')}
        />
        <Outcome
          isFar
          problem={update.problem}
          success={isSent && 'Verification link sent. Check your inbox.'}
        />
      </Card>
    </AccountPage>
  );
}

const styles = StyleSheet.create({
  label: { fontSize: 13, color: colors.text3 },
  current: { ...mintType.name, marginTop: 2, marginBottom: 12 },
  hint: { marginTop: 6, fontSize: 13, color: colors.text3 },
  bar: { flexDirection: 'row', gap: 10 },
  half: { flex: 1 },
});
