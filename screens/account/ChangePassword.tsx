/*
 * Lets a member replace the password, or set a first one with the help of a temporary password
 * sent to them. The fields share one object, which savePassword hands to changePassword together
 * with the sign-out choice and a ref that outlives single attempts. The resulting message goes to
 * the page, or to an alert if the member has left. Whether the member has a password decides the
 * note at the top, the label of the first field and which way of requesting a temporary password
 * is offered.
 */
import { useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { Button, Card, Heading, Toggle } from '@/member-frame/kit';
import { SecretField } from '@/member-frame/kit/forms/SecretField';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { useIsOpen } from '@/member-frame/kit/historyStep';
import { useAction } from '@/member-frame/kit/useAction';
import { Icon } from '@/platform/Icon';
import { bvAlert } from '@/services/alert';
import { pageCache } from '@/services/pageCache';
import { colors, mintType } from '@/theme/colors';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { AccountPage } from './AccountPage';
import { useLoginDetails } from './care/useLoginDetails';
import { Note } from './Note';
import { Outcome } from './Outcome';
import { changePassword, type Passwords } from './password/changePassword';
import { Strength } from './password/Strength';

const EMPTY_PASSWORDS: Passwords = { current: '', next: '', repeated: '' };

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

export default function ChangePassword({ onNavigate, onBack }: Props) {
  const [passwords, setPasswords] = useState(EMPTY_PASSWORDS);
  const [signsOutOthers, setSignsOutOthers] = useState(true);
  const [success, setSuccess] = useState('');
  const { email, phone, hasPassword } = useLoginDetails();
  // The email address wins, and the phone number is used when there is none. Temporary passwords
  // are requested for this login.
  const login = email || phone;
  // An empty repeat doesn't count as different, so the hint stays neutral until typing starts
  // there. From then on it compares the whole text: "mp" against "mpya 2027" already shows red.
  const isDifferent = passwords.repeated !== '' && passwords.repeated !== passwords.next;
  // A ref keeps its value between attempts without drawing the page again. changePassword receives
  // the ref itself and not a copy of its value, so what one attempt leaves in it is there for the
  // next, as when a refusal follows a lost reply.
  const isReplyLost = useRef(false);

  const isOpen = useIsOpen();
  const savePassword = async () => {
    // A failure throws here, so the lines below run only with a message of success. isOpen is
    // called after the wait because it must tell whether the page is open now, not when the button
    // was pressed.
    const message = await changePassword(passwords, signsOutOthers, isReplyLost);
    // Tell members who have left the page too: no other page shows which password is active.
    if (!isOpen()) bvAlert('Done', message);
    return message;
  };
  const update = useAction(savePassword, {
    failure: 'Could not change password.',
    alertAway: 'Your password was not changed',
    // The message is the one savePassword returned. The fields are emptied directly, since
    // onChangeText would erase the success text again.
    onDone: (message) => {
      setSuccess(message);
      setPasswords(EMPTY_PASSWORDS);
      // A member who had no password has one now.
      pageCache.invalidate();
    },
  });
  // Used by the button and by the keyboard's go key. It removes the last success first, so that it
  // can't stand next to a new problem.
  const submit = () => {
    setSuccess('');
    void update.run();
  };

  // Ties a field to its entry in passwords and locks it while a request runs, so the text on show
  // stays the text that was sent.
  const fieldProps = (name: keyof Passwords) => ({
    icon: 'lock-closed-outline' as const,
    value: passwords[name],
    editable: !update.busy,
    // Changes one entry of the previous object and keeps the other two. Any edit also takes away
    // the last success or problem, which no longer fits what is typed.
    onChangeText: (value: string) => {
      setPasswords((previous) => ({ ...previous, [name]: value }));
      setSuccess('');
      update.clear();
    },
  });

  // A temporary password goes into the same "current" field as a normal one; just the label and
  // placeholder differ. That is why submitting needs no separate path for members without a
  // password.
  return (
    <AccountPage
      title="Change password"
      lead="Choose a strong password you don't use anywhere else."
      onBack={onBack}
    >
      {hasPassword ? (
        <Note
          tone="good"
          icon="shield-checkmark-outline"
          title="Protect your account"
          text="Updating your password helps keep your profile and rewards secure."
        />
      ) : (
        <FirstPassword login={login} />
      )}
      <Card>
        <Heading style={styles.section}>Password details</Heading>
        <SecretField
          {...fieldProps('current')}
          label={hasPassword ? 'Current password' : 'Temporary password'}
          placeholder={hasPassword ? 'Enter current password' : 'Enter the one we sent you'}
          autoComplete="current-password"
        />
        {hasPassword && <ForgottenLink login={login} />}
        <SecretField
          {...fieldProps('next')}
          label="New password"
          placeholder="Enter new password"
          style={styles.close}
        />
        <Strength password={passwords.next} />
        <SecretField
          {...fieldProps('repeated')}
          label="Confirm new password"
          placeholder="Confirm new password"
          returnKeyType="go"
          onSubmitEditing={submit}
        />
        <Text style={[styles.hint, isDifferent && styles.bad]}>
          {isDifferent ? 'Passwords do not match' : 'Passwords must match'}
        </Text>
        <Outcome isFar problem={update.problem} success={success} />
      </Card>
      <Card style={styles.row}>
        <Icon name="phone-portrait-outline" size={24} color={colors.greenVal} />
        <View style={styles.words}>
          <Text style={styles.strong}>Sign out other devices</Text>
          <Text style={styles.text}>Recommended if you didn't request this change.</Text>
        </View>
        <Toggle
          value={signsOutOthers}
          onChange={setSignsOutOthers}
          disabled={update.busy}
          accessibilityLabel="Sign out other devices after changing the password"
        />
      </Card>
      <Button
        title="Update password"
        icon="arrow-forward"
        busy={update.busy}
        onPress={submit}
        style={styles.button}
      />
      <Button title="Cancel" variant="secondary" onPress={onBack} />
      <View style={styles.note}>
        <Icon name="lock-closed-outline" size={15} color={colors.text3} />
        <Text style={styles.small}>Your password is encrypted and never shown.</Text>
      </View>
      <Card tone="warn" style={styles.last}>
        <Text style={styles.text}>
          After updating, you may need to sign in again on other devices.
        </Text>
        <View style={styles.link}>
          <TextLink title="Review active sessions" onPress={() => onNavigate('sessions')} />
        </View>
      </Card>
    </AccountPage>
  );
}

/** Sends a temporary password, which the member can enter here instead of the current one. */
const useTemporaryPassword = (login: string) =>
  useAction(() => api.forgotPassword(login).then(requireReply), {
    alert: 'Not sent',
    // Leaves the form as it is, because the member still has to enter the temporary password in
    // it.
    onDone: () => bvAlert('Temporary password sent', 'Enter it here, then choose a new password.'),
  });

/** For members who joined without a password. */
function FirstPassword({ login }: { login: string }) {
  // FirstPassword and ForgottenLink each call this hook, but hasPassword lets only one of them be
  // drawn at a time, so their busy states don't compete.
  const reset = useTemporaryPassword(login);
  return (
    <Note
      tone="warn"
      icon="key-outline"
      title="You have no password yet"
      text={`We will send a temporary one to ${login}. Enter it below, then choose your own.`}
    >
      <Button
        title="Send a temporary password"
        busy={reset.busy}
        onPress={reset.run}
        style={styles.send}
      />
    </Note>
  );
}

function ForgottenLink({ login }: { login: string }) {
  const reset = useTemporaryPassword(login);
  // Asks before sending, and names the login so that the member can see where the password will
  // go. Cancel has no handler, so nothing is requested. FirstPassword sends without this question,
  // as its note already names the login.
  const askToReset = () =>
    bvAlert(
      'Forgot your password?',
      `We will send a temporary password to ${login}. Enter it here as your current one.`,
      [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Send', onPress: () => void reset.run() },
      ],
    );
  // The link is off while a request runs, so it can't start a second one.
  return (
    <View style={styles.forgotten}>
      <TextLink title="Forgot your current password?" disabled={reset.busy} onPress={askToReset} />
    </View>
  );
}

/**
 * In the sign-out card, words takes the width between the icon and the toggle, so long text wraps
 * there and doesn't push the toggle out of the row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1, gap: 2 },
  strong: mintType.label,
  text: mintType.body,
  section: mintType.h3,
  forgotten: { alignItems: 'flex-end' },
  send: { marginTop: 10 },
  close: { marginTop: 2 },
  hint: { marginTop: 6, fontSize: 13, color: colors.text3 },
  bad: { color: colors.red },
  button: { minHeight: 52, marginBottom: 10 },
  note: {
    flexDirection: 'row',
    justifyContent: 'center',
    alignItems: 'center',
    gap: 6,
    marginVertical: 16,
  },
  small: { flexShrink: 1, fontSize: 13, color: colors.text3 },
  link: { marginLeft: -8 },
  last: { alignItems: 'flex-start' },
});
