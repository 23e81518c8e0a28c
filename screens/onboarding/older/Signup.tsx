/*
 * Collects a name, an email address and a password, checks them, and then opens the website's
 * signup page with the name and email filled into the address. The four text fields share one form
 * object and one helper that makes their props. Nothing is sent from this page itself: the button
 * either shows the first problem found or opens the site. The Google button opens the same signup
 * page without any details.
 */
import { useState } from 'react';
import { Image, Pressable, StyleSheet, Text, View } from 'react-native';
import icon from '@/assets/icon.png';
import { Button, Heading } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { FormPage } from '@/member-frame/kit/forms/FormPage';
import { Mint } from '@/member-frame/kit/palette';
import { Icon } from '@/platform/Icon';
import { openSite } from '@/screens/onboarding/openSite';
import { bvAlert } from '@/services/alert';
import { colors } from '@/theme/colors';
import { nameProblem } from '@/utils/nameProblem';

/**
 * The starting values also define the form's type and the names `fieldProps` accepts, so a new
 * field begins here.
 */
const EMPTY_FORM = { name: '', email: '', password: '', repeatedPassword: '' };

/** The account is created on the website. */
export function SignupScreen({ onLogin }: { onLogin: () => void }) {
  const [form, setForm] = useState(EMPTY_FORM);
  // One flag for both password fields, so they are shown or hidden together by the single eye
  // button.
  const [isVisible, setVisible] = useState(false);
  const [hasAgreed, setAgreed] = useState(false);

  function handleSignup() {
    // The check runs on the press and not on each edit, so the button can always be pressed and a
    // press explains what is missing.
    const problem = problemOf(form, hasAgreed);
    // Returning here keeps the site from being opened. Only the first problem is shown, so a form
    // with several takes several presses.
    if (problem) return bvAlert('Error', problem, [{ text: 'OK' }]);
    const { name, email } = form;
    // Encoding keeps characters with a meaning in an address from splitting the values: "Ann & Bo"
    // becomes "Ann%20%26%20Bo", where a bare "&" would end the name early. The password is left
    // out of the address on purpose of this call's design: only name and email are passed on.
    openSite(`/web/signup?name=${encodeURIComponent(name)}&login=${encodeURIComponent(email)}`);
  }

  const fieldProps = (name: keyof typeof EMPTY_FORM) => ({
    value: form[name],
    // Starts from the previous form, not the one seen at render, so two changes in quick
    // succession don't undo each other.
    onChangeText: (value: string) => setForm((previous) => ({ ...previous, [name]: value })),
    maxLength: 200,
  });
  // `as const` keeps the exact words as types. As plain strings they wouldn't fit props that
  // accept only certain values.
  const passwordProps = {
    secure: !isVisible,
    autoCapitalize: 'none',
    autoComplete: 'new-password',
  } as const;

  return (
    <Mint>
      <FormPage>
        <View style={styles.gap} />
        <Image source={icon} style={styles.icon} aria-hidden />
        <Text style={styles.brand}>Brivano</Text>
        <Heading style={styles.title} level={1}>
          Create Account
        </Heading>
        <Text style={styles.line}>Join thousands of challengers and start earning!</Text>
        <Field
          {...fieldProps('name')}
          error={nameProblem(form.name)}
          label="Full Name"
          placeholder="Enter your full name"
          autoCapitalize="words"
          autoComplete="name"
        />
        <Field
          {...fieldProps('email')}
          label="Email Address"
          placeholder="Enter your email"
          keyboardType="email-address"
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="email"
        />
        <Field
          {...fieldProps('password')}
          {...passwordProps}
          label="Password"
          placeholder="Create a password"
          right={
            <Pressable
              role="button"
              aria-label={isVisible ? 'Hide passwords' : 'Show passwords'}
              style={styles.eye}
              onPress={() => setVisible(!isVisible)}
            >
              <Text style={styles.eyeSign}>{isVisible ? '🙈' : '👁'}</Text>
            </Pressable>
          }
        />
        <Field
          {...fieldProps('repeatedPassword')}
          {...passwordProps}
          label="Confirm Password"
          placeholder="Confirm your password"
        />
        <View style={styles.terms}>
          <Pressable
            role="checkbox"
            aria-label="I agree to the Terms of Service and Privacy Policy"
            aria-checked={hasAgreed}
            style={styles.tick}
            onPress={() => setAgreed(!hasAgreed)}
          >
            <View style={[styles.box, hasAgreed && styles.ticked]}>
              {hasAgreed && <Icon name="checkmark" size={17} color={colors.btnInk} />}
            </View>
          </Pressable>
          <Text style={styles.termsText} onPress={() => setAgreed(!hasAgreed)}>
            I agree to the{' '}
            <Text role="link" style={styles.link} onPress={() => openSite('/terms')}>
              Terms of Service
            </Text>{' '}
            and{' '}
            <Text role="link" style={styles.link} onPress={() => openSite('/privacy')}>
              Privacy Policy
            </Text>
          </Text>
        </View>
        <Button title="Create Account" onPress={handleSignup} style={styles.main} />
        <Button
          title="🔷 Log in with Google"
          variant="secondary"
          onPress={() => openSite('/web/signup')}
        />
        <Pressable role="button" style={styles.other} onPress={onLogin}>
          <Text style={styles.otherText}>
            Already have an account? <Text style={styles.link}>Sign In</Text>
          </Text>
        </Pressable>
        <View style={styles.gap} />
      </FormPage>
    </Mint>
  );
}

/**
 * Returns the first problem, or undefined if the form can be used. The order decides what the
 * member reads: with all fields filled, passwords "a" and "b" and the box not ticked, the answer
 * is "Passwords do not match", and the terms come up only after that is solved.
 */
function problemOf(form: typeof EMPTY_FORM, hasAgreed: boolean): string | undefined {
  // The repeated password needs no test here: if it's blank while the password isn't, the
  // comparison below catches it. Nothing is trimmed, so a name made of spaces gets past this line.
  if (!form.name || !form.email || !form.password) return 'All fields required';
  if (form.password !== form.repeatedPassword) return 'Passwords do not match';
  // The name field already shows `nameProblem` during typing, but that doesn't stop a press.
  // Running it again here is what keeps such a name from being passed to the site.
  return hasAgreed ? nameProblem(form.name) : 'You must agree to the Terms';
}

/**
 * The two `gap` views, first and last on the page, share the spare height and so centre the
 * content. The tick's touch area is 44 wide around a box of 24, which leaves 10 on each side; the
 * left margin of -10 takes that back, so the visible box lines up with the fields.
 */
const styles = StyleSheet.create({
  gap: { flexGrow: 1 },
  icon: { width: 72, height: 72, marginTop: 12, borderRadius: 18, alignSelf: 'center' },
  brand: {
    marginTop: 8,
    fontSize: 20,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.greenVal,
  },
  title: {
    marginTop: 14,
    fontSize: 26,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.text1,
  },
  line: { marginTop: 4, fontSize: 15, lineHeight: 22, textAlign: 'center', color: colors.text2 },
  eye: { width: 44, height: 44, marginRight: -8, alignItems: 'center', justifyContent: 'center' },
  eyeSign: { fontSize: 20 },
  terms: { flexDirection: 'row', alignItems: 'center', marginTop: 12 },
  tick: { width: 44, height: 44, marginLeft: -10, alignItems: 'center', justifyContent: 'center' },
  box: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderColor: colors.text3,
    borderRadius: 7,
  },
  ticked: { borderColor: colors.btnBg, backgroundColor: colors.btnBg },
  termsText: { flex: 1, fontSize: 14, lineHeight: 22, color: colors.text2 },
  link: { fontWeight: '700', color: colors.greenVal },
  main: { minHeight: 52, marginTop: 14, marginBottom: 10 },
  other: { minHeight: 48, marginTop: 4, alignItems: 'center', justifyContent: 'center' },
  otherText: { fontSize: 14, color: colors.text2 },
});
