/*
 * Lays out the page on which a visitor signs up or logs in with a phone number, an email address
 * or an outside account. The useSignIn hook holds the state of the form: the page reads the tab,
 * the method, the progress and the messages from it, changes them through switchTo and runs each
 * server call through start. The main button and the fields share one submit function, which picks
 * the call that fits the current step. The page itself keeps only the scroll reference, which it
 * lends to the fields, and whether the reset sheet is open.
 */
import { useRef, useState } from 'react';
import { Pressable, type ScrollView, StyleSheet, Text, View } from 'react-native';
import { Button, Heading } from '@/member-frame/kit';
import { BackArrow } from '@/member-frame/kit/BackArrow';
import { FormPage } from '@/member-frame/kit/forms/FormPage';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { LiveRegion } from '@/platform/LiveRegion';
import { c, radius } from '@/theme/tokens';
import { AuthFields } from './auth/AuthFields';
import { Banner } from './auth/Banner';
import { tryBazelo, tryGoogle } from './auth/browserSignIn';
import { OtherAccounts } from './auth/OtherAccounts';
import { ResetSheet } from './auth/ResetSheet';
import {
  checkEmailCode,
  checkSmsCode,
  logIn,
  type Method,
  sendEmailCode,
  sendSmsCode,
  type Tab,
} from './auth/signInCalls';
import { Tabs } from './auth/Tabs';
import { useSignIn } from './auth/useSignIn';
import { openSite } from './openSite';
import { Masthead } from './parts/Masthead';

/**
 * Both tables are indexed by the current method, so a new method needs an entry in each of them.
 */
const sendCode = { phone: sendSmsCode, email: sendEmailCode };
const checkCode = { phone: checkSmsCode, email: checkEmailCode };

interface AuthProps {
  /**
   * Only a starting point: a stored code request can open the page on its own tab instead.
   */
  initialTab?: Tab;
  /**
   * Without it the page shows no back arrow.
   */
  onBack?: () => void;
}

/** Creates an account or signs in. The session gate opens the app as soon as there is a member. */
export default function V1Auth({ initialTab = 'signup', onBack }: AuthProps) {
  const signIn = useSignIn(initialTab);
  const { tab, method, isCodeSent, busy, notice, problem, switchTo, start } = signIn;
  const [isResetOpen, setResetOpen] = useState(false);
  const page = useRef<ScrollView>(null);
  const isNew = tab === 'signup';
  // The one combination that needs no code, because the password is enough.
  const isPasswordLogin = !isNew && method === 'email';

  // The password login is tested first, since it has no code step. A sign-up by email, for
  // example, runs sendCode.email on the first press and checkCode.email once the code was sent.
  function submit() {
    if (isPasswordLogin) void start(logIn);
    else void start((isCodeSent ? checkCode : sendCode)[method]);
  }

  // Repeats the request by the same method. The next press of the main button then checks the
  // newly typed code, even if an earlier one had been accepted.
  function sendAgain() {
    // A new code makes the typed one invalid.
    signIn.forgetCode();
    void start(sendCode[method]);
  }

  // The step reads "signup phone" or "login email" before a code was sent and just "code"
  // afterwards, so it changes along with the fields. A problem that belongs to a field is kept out
  // of the banner, and the banner for other problems is hidden while a call runs. The line at the
  // bottom changes the tab through the same switchTo call as the tabs at the top.
  return (
    <FormPage
      step={isCodeSent ? 'code' : `${tab} ${method}`}
      background={<Discs />}
      scrollRef={page}
    >
      {onBack && <BackArrow onPress={onBack} />}
      <Masthead />
      <Heading style={styles.headline} level={1}>
        Chat free. <Text style={styles.green}>Join the community.</Text>
      </Heading>
      <Text style={styles.lead}>
        Chat with other members for free, meet new people, and find the hangouts, events and offers
        around you.
      </Text>

      <View style={styles.card}>
        <Tabs value={tab} onChoose={(newTab) => switchTo({ tab: newTab })} />
        <AuthFields signIn={signIn} page={page} onSubmit={submit} />
        <LiveRegion>
          {notice && <Banner kind="notice" text={notice} />}
          {problem && !problem.field && <Banner kind="problem" text={problem.text} hidden={busy} />}
        </LiveRegion>
        {isNew && <Banner kind="terms" text={<Terms />} />}
        <Button
          title={busy ? 'Please wait…' : mainTitle(tab, method, isCodeSent)}
          busy={busy}
          onPress={submit}
          style={styles.main}
        />
        {isCodeSent && <TextLink title="Send the code again" disabled={busy} onPress={sendAgain} />}
        {isPasswordLogin && (
          <TextLink title="Forgot your password?" onPress={() => setResetOpen(true)} />
        )}
        {method === 'phone' ? (
          <TextLink
            title="Use email and password instead"
            onPress={() => switchTo({ method: 'email' })}
          />
        ) : (
          <TextLink
            title="Use my phone number instead"
            onPress={() => switchTo({ method: 'phone' })}
          />
        )}
        <OtherAccounts
          busy={busy}
          onBazelo={() => start(tryBazelo, { failure: 'Bazelo sign-in failed.' })}
          onGoogle={() => start(tryGoogle, { failure: 'Google sign-in failed.', overtakes: true })}
        />
        <Pressable
          role="button"
          style={styles.other}
          onPress={() => switchTo({ tab: isNew ? 'login' : 'signup' })}
        >
          <Text style={styles.otherText}>
            {isNew ? 'Already have an account? ' : 'New to Brivano? '}
            <Text style={styles.otherLink}>{isNew ? 'Log in' : 'Create one'}</Text>
          </Text>
        </Pressable>
      </View>
      <Text style={styles.motto}>Good people. Great perks.</Text>
      <ResetSheet open={isResetOpen} onClose={() => setResetOpen(false)} />
    </FormPage>
  );
}

/**
 * The password login has to come first because it ignores hasCode. The tests find the main button
 * by these words. While a call runs, "Please wait…" takes their place.
 */
function mainTitle(tab: Tab, method: Method, hasCode: boolean): string {
  if (tab === 'login' && method === 'email') return 'Log in';
  if (!hasCode) return 'Send me a code';
  return tab === 'signup' ? 'Verify and create account' : 'Verify and log in';
}

/** Soft green shapes behind the page. */
function Discs() {
  // Purely decorative, so screen readers skip it and touches pass through to the page. Negative
  // offsets push the discs over the edge: the first is 220 wide with 90 cut off, which leaves 130
  // in view.
  return (
    <View style={styles.discs} aria-hidden>
      <View style={[styles.disc, { width: 220, height: 220, top: -90, right: -90 }]} />
      <View style={[styles.disc, { width: 120, height: 120, top: 130, left: -70 }]} />
      <View style={[styles.disc, { width: 180, height: 180, top: 420, right: -110 }]} />
      <View style={[styles.disc, { width: 240, height: 240, bottom: -110, left: -100 }]} />
    </View>
  );
}

function Terms() {
  // Returns a nested Text, so that each link flows and wraps as part of the sentence around it.
  const link = (name: string, path: string) => (
    <Text role="link" style={styles.link} onPress={() => openSite(path)}>
      {name}
    </Text>
  );
  // The explicit space is needed because JSX drops white space at a line break.
  return (
    <Text>
      By signing up you agree to our {link('Terms of Service', '/terms')} and{' '}
      {link('Privacy Policy', '/privacy')}.
    </Text>
  );
}

/**
 * The container of the discs clips what hangs over its edges. A radius of 999 is more than half of
 * the largest disc, so each one becomes a circle.
 */
const styles = StyleSheet.create({
  link: { textDecorationLine: 'underline' },
  discs: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 0,
    right: 0,
    overflow: 'hidden',
    pointerEvents: 'none',
  },
  disc: { position: 'absolute', borderRadius: 999, backgroundColor: c.greenSoft },
  headline: { marginTop: 18, fontSize: 25, lineHeight: 31, fontWeight: '800', color: c.text },
  green: { color: c.green },
  lead: { marginTop: 8, fontSize: 14, lineHeight: 21, color: c.muted },
  card: {
    marginTop: 18,
    paddingHorizontal: 16,
    paddingBottom: 8,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.lg,
    backgroundColor: c.white,
    boxShadow: '0 6px 24px rgba(1, 105, 70, 0.08)',
  },
  main: { minHeight: 52, marginTop: 16, marginBottom: 4 },
  other: { minHeight: 48, alignItems: 'center', justifyContent: 'center' },
  otherText: { fontSize: 14, textAlign: 'center', color: c.muted },
  otherLink: { fontWeight: '700', color: c.green },
  motto: {
    marginTop: 22,
    fontSize: 11,
    fontWeight: '600',
    letterSpacing: 2,
    textAlign: 'center',
    textTransform: 'uppercase',
    color: c.muted,
  },
});
