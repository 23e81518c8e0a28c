/*
 * Signs a member in by password or through Google. Both ways go through `start` from `useSignIn`,
 * which also supplies the form values, the busy state and the problem to show, so this screen only
 * passes in the attempt and its failure text. In a wide window the brand panel stands beside the
 * form, and in a narrow one the form has the whole width. Sign-up and password recovery are left
 * to the parent's handlers.
 */
import { useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, type TextInput, View } from 'react-native';
import { Button, Heading } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { Eye } from '@/member-frame/kit/forms/Eye';
import { Field } from '@/member-frame/kit/forms/Field';
import { FormPage } from '@/member-frame/kit/forms/FormPage';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { openOutside } from '@/member-frame/kit/openOutside';
import { Mint } from '@/member-frame/kit/palette';
import { Icon } from '@/platform/Icon';
import { PUBLIC_WEB_ORIGIN } from '@/platform/settings';
import { tryGoogle } from '@/screens/onboarding/auth/browserSignIn';
import type { Form, Outcome } from '@/screens/onboarding/auth/signInCalls';
import { useSignIn } from '@/screens/onboarding/auth/useSignIn';
import { auth } from '@/services/auth';
import { colors, mintType } from '@/theme/colors';
import { BrandPanel, Wordmark } from './BrandPanel';
import { Problem } from './CodePage';

/** From this width on, the panel fits next to the form. */
const WIDE = 1020;

/** The login is sent as typed, because the server decides what it matches. */
async function tryPassword({ email, password }: Form): Promise<Outcome> {
  // Missing input is returned as an outcome with its own text, so no request is made. A rejected
  // login throws instead, and the text given to `start` as `failure` is for that case.
  if (!email || !password) return { text: 'Email and password required' };
  await auth.login(email, password);
  return 'signed-in';
}

interface LoginProps {
  /**
   * Called by the link at the bottom of the form for people without an account.
   */
  onSignup: () => void;
  onForgotPassword: () => void;
}

export function LoginScreen({ onSignup, onForgotPassword }: LoginProps) {
  // `form.email` holds whatever was typed in the first field, which may be a phone number.
  // `problem` marks both fields as wrong together, so the screen does not tell which of the two
  // failed to match.
  const { form, busy, problem, changeField, start } = useSignIn('login');
  // Controls only how the password is displayed. The eye button flips it, and the value stays in
  // `form`.
  const [isVisible, setVisible] = useState(false);
  // Lets the keyboard's "next" key in the first field move to the password. That field uses
  // `submitBehavior="submit"`, which keeps it from losing focus by itself, so the keyboard does
  // not close and reopen on the way.
  const passwordField = useRef<TextInput>(null);
  // With the panel at 460, a window of 1020 leaves 560 for the form. At 1019 the panel is dropped.
  // The wordmark in the bar is drawn in both cases.
  const isWide = usePageWidth() >= WIDE;
  // Shared by the button and the password field's "go" key, so both take the same path. The Google
  // button calls `start` with its own attempt, and `overtakes` is set only there.
  const logIn = () => start(tryPassword, { failure: 'Wrong login or password' });
  return (
    <Mint>
      <View style={styles.columns}>
        {isWide && <BrandPanel />}
        <View style={styles.page}>
          <View style={styles.bar}>
            <Wordmark />
            <TextLink
              title="Need help?"
              onPress={() => openOutside(`${PUBLIC_WEB_ORIGIN}/help-centre`)}
            />
          </View>
          <FormPage>
            <Heading style={styles.title} level={1}>
              Sign in
            </Heading>
            <Text style={styles.line}>
              One account per phone number. Use the number you signed up with.
            </Text>
            <Button
              title="Continue with Google"
              variant="secondary"
              icon="logo-google"
              onPress={() =>
                start(tryGoogle, { failure: 'Google sign-in failed', overtakes: true })
              }
              style={styles.google}
            />
            <View style={styles.or}>
              <View style={styles.rule} />
              <Text style={styles.orText}>OR</Text>
              <View style={styles.rule} />
            </View>
            <Field
              label="Phone number or email"
              isWrong={Boolean(problem)}
              placeholder="Phone number or email"
              value={form.email}
              onChangeText={(value) => changeField('email', value)}
              keyboardType="email-address"
              autoCapitalize="none"
              autoCorrect={false}
              autoComplete="username"
              maxLength={200}
              returnKeyType="next"
              submitBehavior="submit"
              onSubmitEditing={() => passwordField.current?.focus()}
            />
            <Field
              ref={passwordField}
              label="Password"
              isWrong={Boolean(problem)}
              placeholder="Your password"
              value={form.password}
              onChangeText={(value) => changeField('password', value)}
              secure={!isVisible}
              autoCapitalize="none"
              autoCorrect={false}
              autoComplete="current-password"
              maxLength={200}
              returnKeyType="go"
              onSubmitEditing={logIn}
              right={<Eye open={isVisible} onPress={() => setVisible(!isVisible)} />}
            />
            <View style={styles.forgot}>
              <TextLink title="Forgot password?" onPress={onForgotPassword} />
            </View>
            <Problem text={problem?.text} />
            <View style={styles.stay}>
              <Icon name="checkbox" size={22} color={colors.greenVal} />
              <View style={styles.words}>
                <Text style={styles.stayTitle}>Stay signed in</Text>
                <Text style={styles.note}>
                  This device stays signed in for 30 days. Avoid shared phones.
                </Text>
              </View>
            </View>
            <Button title="Sign in" busy={busy} onPress={logIn} style={styles.main} />
            <Pressable role="button" style={styles.other} onPress={onSignup}>
              <Text style={styles.note}>
                New to Brivano? <Text style={styles.link}>Create an account</Text>
              </Text>
            </Pressable>
          </FormPage>
        </View>
      </View>
    </Mint>
  );
}

/**
 * `columns` puts the panel and the page side by side, and `flex: 1` on `page` gives it all the
 * width the panel leaves. In the divider, both rules have the same flex, which keeps "OR" in the
 * middle. `words` needs its flex so that the long note wraps beside the icon instead of running
 * past the edge.
 */
const styles = StyleSheet.create({
  columns: { flex: 1, flexDirection: 'row', backgroundColor: colors.bg1 },
  page: { flex: 1 },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 56,
    paddingHorizontal: 18,
  },
  title: { marginTop: 16, fontSize: 27, fontWeight: '800', color: colors.text1 },
  line: { marginTop: 6, fontSize: 15, lineHeight: 22, color: colors.text2 },
  google: { minHeight: 50, marginTop: 18 },
  or: { flexDirection: 'row', alignItems: 'center', gap: 12, marginTop: 18 },
  rule: { flex: 1, height: 1, backgroundColor: colors.border },
  orText: { fontSize: 12, fontWeight: '700', color: colors.text3 },
  forgot: { alignItems: 'flex-end' },
  stay: { flexDirection: 'row', gap: 10, marginTop: 12 },
  words: { flex: 1 },
  stayTitle: mintType.label,
  note: mintType.body,
  main: { minHeight: 52, marginTop: 18 },
  other: { minHeight: 48, marginTop: 6, alignItems: 'center', justifyContent: 'center' },
  link: { fontWeight: '700', color: colors.greenVal },
});
