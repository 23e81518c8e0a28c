/*
 * Asks for the six-digit code that was sent to a phone number, has the server check it, and hands
 * the accepted reply to the caller. A full set of boxes and the button both lead to `verify.run`,
 * which goes through `verifyCode`; refusals and connection failures come back as thrown errors
 * whose message ends up in the one problem line. Sending the code again is a second action with
 * its own countdown, and a small form below offers the code by email. Both actions share the
 * problem line, so they are cleared together.
 */
import { useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/visitor';
import { Button } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { useAction } from '@/member-frame/kit/useAction';
import { useCountdown } from '@/member-frame/kit/useCountdown';
import { refusalIn } from '@/screens/onboarding/auth/signInCalls';
import { UNREACHABLE } from '@/screens/onboarding/texts';
import { bvAlert } from '@/services/alert';
import { auth } from '@/services/auth';
import { colors } from '@/theme/colors';
import { twoDigits } from '@/utils/dates';
import type { Reply } from '@/utils/reply';
import { serverNow } from '@/utils/time';
import { CodeBoxes, EMPTY_CODE } from './CodeBoxes';
import { CodePage, Problem } from './CodePage';
import { sendCode } from './PhoneNumber';

/**
 * Must stay under a minute, because the label writes the seconds after a fixed "0:". A delay of
 * 60,000 would read "0:60".
 */
const RESEND_DELAY_MS = 30_000;

interface OTPVerifyProps {
  /** The number that the code was sent to. */
  phone: string;
  /** False for members who already have an account. */
  createAccount?: boolean;
  /**
   * Runs after `verifyCode` has returned, so for a new account with `success: true` the refresh of
   * `auth` has already finished.
   */
  onVerified: (reply: Reply) => void;
  onBack: () => void;
}

export function OTPVerifyScreen(props: OTPVerifyProps) {
  const { phone, createAccount = true, onVerified, onBack } = props;
  const [digits, setDigits] = useState(EMPTY_CODE);
  // The wait is stored as a moment on the `serverNow` clock, not as a counter, and `resend` must
  // set it by the same clock. It starts when the screen opens, so the first code has to be on its
  // way by then.
  const [mayResendAt, setMayResendAt] = useState(() => serverNow() + RESEND_DELAY_MS);
  const secondsLeft = useCountdown(mayResendAt);
  // Handed to `CodeBoxes` and not filled here, hence the optional call in `verify`.
  const focusFirst = useRef<(() => void) | null>(null);

  const verify = useAction(
    async (code: string) => {
      // The button can submit half-filled boxes. This check stands outside the `try`, so a short
      // code costs no request and the digits already typed stay in place.
      if (code.length < 6) throw new Error('Enter the 6-digit code');
      try {
        return await verifyCode(phone, code, createAccount);
      } catch (error) {
        // A rejected code can't be corrected usefully, so the member starts again in the first
        // box. The error is thrown on so that `useAction` still sees a failure and doesn't call
        // `onVerified`.
        setDigits(EMPTY_CODE);
        focusFirst.current?.();
        throw error;
      }
    },
    { failure: 'Verification failed. Try again.', onDone: (reply) => onVerified(reply) },
  );
  const resend = useAction(
    async () => {
      // Set before the request, so that the countdown already blocks a second press while the
      // first SMS is being requested.
      setMayResendAt(serverNow() + RESEND_DELAY_MS);
      await sendCode(phone, createAccount ? 'signup' : 'login');
    },
    { failure: 'Failed to resend code' },
  );
  // The problem line prefers `verify.problem`. If that one were left standing, it would hide a
  // later problem of `resend`.
  const clearProblems = () => {
    verify.clear();
    resend.clear();
  };

  return (
    <CodePage
      title="Enter the code"
      hint="Code sent to "
      boldEnd={phone}
      buttonText="Verify & continue"
      busy={verify.busy}
      onSubmit={() => verify.run(digits.join(''))}
      onBack={onBack}
    >
      <CodeBoxes
        digits={digits}
        onChange={(newDigits) => {
          // Typing removes the old message. `verify` empties the boxes through `setDigits`
          // directly, not through this handler, so its message stays readable next to the empty
          // boxes.
          setDigits(newDigits);
          clearProblems();
        }}
        onFull={verify.run}
        busy={verify.busy}
        focusFirst={focusFirst}
      />
      <Problem text={verify.problem ?? resend.problem} centred />
      <Pressable
        role="button"
        disabled={secondsLeft > 0}
        style={styles.resend}
        onPress={() => {
          clearProblems();
          void resend.run();
        }}
      >
        <Text style={styles.resendText}>
          Didn't get it?{' '}
          {secondsLeft > 0 ? (
            `Resend in 0:${twoDigits(secondsLeft)}`
          ) : (
            <Text style={styles.link}>Resend SMS</Text>
          )}
        </Text>
      </Pressable>
      <EmailCodeForm phone={phone} />
    </CodePage>
  );
}

async function verifyCode(phone: string, code: string, createAccount: boolean): Promise<Reply> {
  // A failed request becomes `null`, so it takes the same path as an unusable reply and the member
  // sees no raw network error.
  const reply = await api.verifyOtp(phone, code, createAccount).catch(() => null);
  const refusal = refusalIn(reply, 'That code was not right. Try again.');
  if (refusal !== undefined) throw new Error(refusal);
  // Either `success: true` or a `uid` counts as acceptance. An empty reply `{}` has neither and
  // holds no refusal, so it is reported as an unreachable server, not as a wrong code.
  if (!reply || (reply.success !== true && !reply.uid)) throw new Error(UNREACHABLE);
  if (createAccount && reply.success === true) await auth.refresh();
  return reply;
}

/** Sends the code by email instead, if no SMS arrives. */
function EmailCodeForm({ phone }: { phone: string }) {
  // Nothing sets this back to false: once opened, the form stays open as long as the screen does.
  const [isOpen, setOpen] = useState(false);
  const [email, setEmail] = useState('');
  const send = useAction(async () => {
    const reply = await api.sendOtpToEmail(phone, email).catch(() => null);
    if (reply?.success !== true) return;
    bvAlert('Code Sent', `Verification code sent to ${email}. Check your inbox.`);
  });
  if (!isOpen) {
    return <TextLink title="Send code to my email instead" onPress={() => setOpen(true)} />;
  }
  return (
    <View style={styles.byEmail}>
      <Text style={styles.resendText}>Enter your email to receive the code</Text>
      <Field
        label="Email"
        unlabelled
        placeholder="amina@example.com"
        value={email}
        onChangeText={setEmail}
        keyboardType="email-address"
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="email"
        maxLength={200}
      />
      <Button
        title={send.busy ? 'Sending...' : 'Send Code to Email'}
        busy={send.busy}
        disabled={!email.includes('@')}
        onPress={send.run}
      />
      <Text style={styles.small}>Check your spam/junk folder if you don't see it</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  resend: { minHeight: 48, marginTop: 10, alignItems: 'center', justifyContent: 'center' },
  resendText: { fontSize: 14, textAlign: 'center', color: colors.text2 },
  link: { fontWeight: '700', color: colors.greenVal },
  byEmail: { gap: 10, marginTop: 8 },
  small: { fontSize: 13, textAlign: 'center', color: colors.text3 },
});
