/*
 * Runs the password reset request inside a sheet. The typed login, a busy flag and one message
 * make up its state: submit sends the trimmed login and turns any reply or failure into that
 * message, and close clears it. The sheet's own closing and the second button both go through
 * close, so the busy rule holds for both.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/visitor';
import { Button, Sheet } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { LiveRegion } from '@/platform/LiveRegion';
import { c } from '@/theme/tokens';
import { text } from '@/utils/json';
import { messageFor, refusalIn } from './signInCalls';

/**
 * Shown when the reply has neither a message nor a refusal. It is conditional because such a reply
 * doesn't tell whether the account exists.
 */
const SENT = 'If an account exists with that phone or email, we have sent a reset code.';
const NOT_SENT = 'Could not send the reset just now. Try again.';

interface ResetSheetProps {
  open: boolean;
  onClose: () => void;
}

/** Asks the server for a temporary password. What was typed stays when the sheet closes. */
export function ResetSheet({ open, onClose }: ResetSheetProps) {
  const [typedLogin, setTypedLogin] = useState('');
  const [busy, setBusy] = useState(false);
  const [message, setMessage] = useState('');
  // Trimmed apart from the state, so the field shows exactly what was typed. Four typed characters
  // such as ' ab ' count as 2 and can't be sent.
  const login = typedLogin.trim();

  // Stays open during a request, so that the answer appears in the sheet that asked for it.
  function close() {
    if (busy) return;
    setMessage('');
    onClose();
  }

  async function submit() {
    // The keyboard's submit doesn't go through the button, so the length and busy checks are
    // needed here too.
    if (busy || login.length < 3) return;
    setBusy(true);
    setMessage('');
    // The first non-empty text wins: the server's message, then a refusal, then SENT. A failed
    // call becomes a text as well, so the lines below still run and end the busy state.
    const newMessage = await api.forgotPassword(login).then(
      (reply) => text(reply?.message) || refusalIn(reply, NOT_SENT) || SENT,
      (error: unknown) => messageFor(error, NOT_SENT),
    );
    setMessage(newMessage);
    setBusy(false);
  }

  return (
    <Sheet open={open} onClose={close} title="Reset your password" scroll>
      <Text style={styles.lead}>
        Enter the phone number or email on your account. We will send you a temporary password, and
        the app will ask you to choose a new one when you sign in with it.
      </Text>
      <Field
        label="Phone number or email"
        unlabelled
        icon="person-outline"
        placeholder="Phone number or email"
        value={typedLogin}
        onChangeText={(value) => {
          setTypedLogin(value);
          // The message belongs to the login that was sent, so editing the field removes it.
          setMessage('');
        }}
        keyboardType="email-address"
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="username"
        maxLength={200}
        editable={!busy}
        onSubmitEditing={submit}
      />
      <LiveRegion>{message && <Text style={styles.message}>{message}</Text>}</LiveRegion>
      <Button
        title="Send reset"
        busy={busy}
        disabled={login.length < 3}
        onPress={submit}
        style={styles.send}
      />
      <Button title="Back to log in" variant="secondary" disabled={busy} onPress={close} />
    </Sheet>
  );
}

const styles = StyleSheet.create({
  lead: { fontSize: 14, lineHeight: 20, color: c.muted },
  message: { marginTop: 12, fontSize: 14, lineHeight: 20, color: c.greenDark },
  send: { marginTop: 16, marginBottom: 10 },
});
