/*
 * Asks the member for proof and hands it to `useDeletion`, which deletes the account. The server's
 * answer to `canDeleteAccount` decides whether a code is offered, which phone is named and what
 * loss is announced. Until it arrives, the panel works with the password. Password and code share
 * the `secret` state, so a switch between them has to clear it.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { Button } from '@/member-frame/kit';
import { CodeField } from '@/member-frame/kit/forms/CodeField';
import { SecretField } from '@/member-frame/kit/forms/SecretField';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { useCodeRecipient } from '@/member-frame/kit/forms/useCodeRecipient';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { colors, mintType } from '@/theme/colors';
import { text } from '@/utils/json';
import { requireSuccess, throwIfRefused } from '@/utils/reply';
import { useDeletion } from './useDeletion';

/**
 * Both lengths only decide when the delete button becomes usable: five digits of a code leave it
 * disabled, six enable it. Whether the secret is right is for the server to say.
 */
const CODE_LENGTH = 6;
const MIN_PASSWORD_LENGTH = 4;

interface DeletePanelProps {
  isOpen: boolean;
  onClose: () => void;
  /** Called when the panel has grown and may need scrolling. */
  onGrown: () => void;
}

/**
 * Deletes the account. The member confirms with the password, or with a code if the server offers
 * one.
 */
export function DeletePanel({ isOpen, onClose, onGrown }: DeletePanelProps) {
  // Asked as soon as the panel is mounted, even while it is closed, so the answer may be there
  // when it opens. If the request fails, `requirements` stays undefined and the password is asked
  // for.
  const { data: requirements } = useAsync(() => api.canDeleteAccount().then(requireSuccess), [], {
    neverAgain: true,
  });
  // The reply's fields are not taken on faith: anything but `true` counts as no offer.
  const offersCode = requirements?.otp === true;
  const phone = text(requirements?.phone_hint) || 'your phone';
  // Undefined until the member types a password or uses the link. Until then the mode follows the
  // server, and changes from password to code when an offer arrives.
  const [chosenMode, setChosenMode] = useState<'code' | 'password'>();
  const mode = chosenMode ?? (offersCode ? 'code' : 'password');
  const [secret, setSecret] = useState('');
  const [sentTo, setSentTo] = useCodeRecipient('account deletion');
  const isSent = sentTo !== '';
  const removal = useDeletion('Could not delete the account.');
  const sending = useAction(() => api.sendDeleteOtp().then(throwIfRefused), {
    alert: 'Could not send the code',
    failure: 'Try again shortly.',
    // Noting the recipient is what replaces the send button with the code field, so it must wait
    // until the sending has succeeded.
    onDone: () => setSentTo(phone),
  });
  // Keeps a typed password from being sent as a code, or the reverse. As the recipient is
  // forgotten too, a member who comes back to the code has to request a new one.
  const clearSecret = () => {
    setSecret('');
    setSentTo('');
  };

  // Stays below the hooks. A closed panel keeps its state as long as it is mounted, including the
  // chosen mode.
  if (!isOpen) return null;
  const isCode = mode === 'code';
  const isReady = secret.length >= (isCode ? CODE_LENGTH : MIN_PASSWORD_LENGTH);
  return (
    <View onLayout={onGrown} style={styles.panel}>
      {isCode ? (
        <>
          <Text style={styles.text}>
            {isSent
              ? `Enter the 6-digit code we sent to ${sentTo}.`
              : `We'll send a 6-digit code to ${phone} to confirm it's you.`}
          </Text>
          {isSent ? (
            <CodeField
              label="Code"
              value={secret}
              onChangeText={setSecret}
              editable={!removal.busy}
              autoFocus
            />
          ) : (
            <Button
              title={sending.busy ? 'Sending...' : 'Send the code'}
              busy={sending.busy}
              onPress={sending.run}
            />
          )}
        </>
      ) : (
        <SecretField
          label="Password"
          placeholder="Enter your password to confirm"
          autoComplete="current-password"
          value={secret}
          onChangeText={(password) => {
            // Stay with the password from now on: the server may offer a code while the member is
            // typing.
            setChosenMode('password');
            // The same state holds the code in the other mode; `mode` decides under which name it
            // is sent.
            setSecret(password);
          }}
          editable={!removal.busy}
        />
      )}
      {offersCode && (
        <TextLink
          title={isCode ? 'Use my password instead' : 'Send a code to my phone instead'}
          disabled={removal.busy || sending.busy}
          onPress={() => {
            setChosenMode(isCode ? 'password' : 'code');
            clearSecret();
          }}
        />
      )}
      <DeleteButtons
        loss={requirements?.lost}
        isReady={isReady && (!isCode || isSent)}
        busy={removal.busy}
        onCancel={() => {
          // Closing alone would leave the secret in the state, and it would be filled in when the
          // panel opens again.
          clearSecret();
          onClose();
        }}
        onDelete={() => void removal.run(isCode ? { otp: secret } : { password: secret })}
      />
    </View>
  );
}

interface DeleteButtonsProps {
  /** The money that the member will lose, as a text from the server. */
  loss: unknown;
  /**
   * Disables only the delete button: the member can cancel without having entered anything.
   */
  isReady: boolean;
  busy: boolean;
  onCancel: () => void;
  onDelete: () => void;
}

/** The last step: says what will be lost, and deletes the account. */
export function DeleteButtons({ loss, isReady, busy, onCancel, onDelete }: DeleteButtonsProps) {
  // A missing amount must not hide the warning, so "Any money" takes its place. This is also what
  // the member reads while the server's answer is on its way.
  return (
    <>
      {loss !== '' && (
        <Text style={[styles.text, styles.red]}>
          {`${text(loss) || 'Any money'} that can’t be paid out yet will be lost.`}
        </Text>
      )}
      <Text style={styles.text}>People you sent messages to may still have them.</Text>
      <View style={styles.buttons}>
        <Button title="Cancel" variant="secondary" onPress={onCancel} style={styles.half} />
        <Button
          title={busy ? 'Deleting...' : 'Delete Forever'}
          color={colors.red}
          disabled={!isReady}
          busy={busy}
          onPress={onDelete}
          style={styles.half}
        />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  panel: { gap: 10, marginTop: 14 },
  text: mintType.body,
  red: { fontWeight: '700', color: colors.red },
  buttons: { flexDirection: 'row', gap: 10 },
  half: { flex: 1 },
});
