/*
 * Requests a temporary password for a phone number or email and then tells the user where to look
 * for it. One component shows both steps: while `sentVia` is undefined it draws the form, and once
 * a reply has set it, the confirmation. The request runs through `useAction`, whose problem text
 * appears under the field. Trying again clears the state, which brings the form back.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/visitor';
import { Button, Heading } from '@/member-frame/kit';
import { BackArrow } from '@/member-frame/kit/BackArrow';
import { Disc } from '@/member-frame/kit/Disc';
import { Field } from '@/member-frame/kit/forms/Field';
import { FormPage } from '@/member-frame/kit/forms/FormPage';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Mint } from '@/member-frame/kit/palette';
import { useAction } from '@/member-frame/kit/useAction';
import { Icon, type IconName } from '@/platform/Icon';
import { messageFor } from '@/screens/onboarding/auth/signInCalls';
import { colors } from '@/theme/colors';
import { requireSuccess } from '@/utils/reply';

interface ForgotPasswordProps {
  /**
   * Used by the arrow and the link on the form, while `onLogin` belongs to the button on the
   * confirmation.
   */
  onBack: () => void;
  onLogin: () => void;
}

export function ForgotPasswordScreen({ onBack, onLogin }: ForgotPasswordProps) {
  const [typedLogin, setTypedLogin] = useState('');
  /** How the password was sent. Undefined until then. */
  const [sentVia, setSentVia] = useState<readonly unknown[]>();
  // An error thrown inside the action becomes `send.problem`, so the check for an empty field and
  // a failed request are shown in the same place.
  const send = useAction(
    async () => {
      // Spaces around the entry are dropped first, so one made only of spaces is stopped before
      // any request.
      const login = typedLogin.trim();
      if (!login) throw new Error('Enter your phone number or email');
      return requestPassword(login);
    },
    { onDone: ({ sent_via }) => setSentVia(Array.isArray(sent_via) ? sent_via : []) },
  );

  // An empty array is truthy, so a reply without a usable `sent_via` still counts as sent and the
  // heading says "phone". The heading says "inbox" whenever the list contains 'email', even beside
  // other channels. The message is a string in braces because JSX would fold its line breaks into
  // spaces.
  if (sentVia) {
    return (
      <Mint>
        <FormPage step="sent">
          <View style={styles.gap} />
          <IconDisc icon="checkmark" />
          <Heading style={[styles.title, styles.centred]} level={1}>
            Check your {sentVia.includes('email') ? 'inbox' : 'phone'}
          </Heading>
          <Text style={[styles.line, styles.centred]}>
            {
              "If an account exists, we've sent a temporary password.\n\nUse it to log in, then you'll be asked to set a new password."
            }
          </Text>
          <Button title="Go to Login" icon="log-in-outline" onPress={onLogin} style={styles.main} />
          <TextLink
            title="Didn't receive it? Try again"
            onPress={() => {
              // Clearing the entry makes the user type it afresh, and setting `sentVia` to
              // undefined is what switches back to the form.
              setTypedLogin('');
              setSentVia(undefined);
            }}
          />
          <View style={styles.gap} />
        </FormPage>
      </Mint>
    );
  }
  return (
    <Mint>
      <FormPage step="form">
        <BackArrow onPress={onBack} />
        <IconDisc icon="key-outline" />
        <Heading style={styles.title} level={1}>
          Forgot password?
        </Heading>
        <Text style={styles.line}>
          Enter your phone number or email and we'll send you a temporary password.
        </Text>
        <Field
          label="Phone number or Email"
          icon="person-outline"
          placeholder="e.g. 0712 345 678 or jo@mail.ke"
          value={typedLogin}
          onChangeText={(value) => {
            // The old problem is removed on the first edit, since it was about the previous entry.
            setTypedLogin(value);
            send.clear();
          }}
          error={send.problem}
          keyboardType="email-address"
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="email"
          autoFocus
          maxLength={200}
          returnKeyType="send"
          onSubmitEditing={send.run}
        />
        <Button
          title="Send temporary password"
          busy={send.busy}
          onPress={send.run}
          style={styles.main}
        />
        <TextLink title="Back to Login" onPress={onBack} />
      </FormPage>
    </Mint>
  );
}

async function requestPassword(login: string) {
  try {
    // `await` is needed here: without it the promise would leave the `try` block before it failed,
    // and the `catch` would never see the error.
    return await api.forgotPassword(login).then(requireSuccess);
  } catch (error) {
    // Wrapped in a new error with wording meant for the user, as the form prints the message as it
    // is.
    throw new Error(messageFor(error, 'Something went wrong. Try again.'));
  }
}

function IconDisc({ icon }: { icon: IconName }) {
  return (
    <Disc size={76} background={colors.greenBg} style={styles.sign}>
      <Icon name={icon} size={34} color={colors.greenVal} />
    </Disc>
  );
}

const styles = StyleSheet.create({
  gap: { flexGrow: 1 },
  sign: { marginTop: 16, alignSelf: 'center' },
  title: { marginTop: 18, fontSize: 25, lineHeight: 31, fontWeight: '800', color: colors.text1 },
  line: { marginTop: 6, fontSize: 15, lineHeight: 22, color: colors.text2 },
  centred: { textAlign: 'center' },
  main: { minHeight: 52, marginTop: 20, marginBottom: 6 },
});
