/*
 * Asks for a country and a national number, has a code sent by SMS and hands the whole number to
 * the caller. Typed text goes through `nationalNumberOf` into state, and is grouped again only for
 * display. The send action checks the length, joins country code and number, and calls `sendCode`,
 * which turns each failure into an Error with text for the member. `sendCode` is exported and also
 * takes the login purpose.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/visitor';
import { Field } from '@/member-frame/kit/forms/Field';
import { useAction } from '@/member-frame/kit/useAction';
import { EXAMPLE_PHONE } from '@/screens/onboarding/auth/signInCalls';
import { UNREACHABLE } from '@/screens/onboarding/texts';
import { colors, mintType } from '@/theme/colors';
import { Refused, requireReply } from '@/utils/reply';
import { CodePage, Problem } from './CodePage';
import { CountrySheet } from './CountrySheet';
import { flagOf, groupDigits, KENYA, nationalNumberOf } from './countries';

interface OTPPhoneProps {
  /** Called with the whole number, such as "254712345678". */
  onVerify: (phone: string) => void;
  onBack: () => void;
  onLogin: () => void;
}

export function OTPPhoneScreen({ onVerify, onBack, onLogin }: OTPPhoneProps) {
  const [country, setCountry] = useState(KENYA);
  // Holds the number without the country code and without the grouping, which `groupDigits` adds
  // for the field alone. The length check below counts on that.
  const [number, setNumber] = useState('');
  const [isChoosing, setChoosing] = useState(false);
  const send = useAction(
    async () => {
      // A number that is too short stops here, before any request. If the country has a
      // `digitCount` of 9, eight digits give "Enter a valid 9-digit phone number".
      if (number.length < country.digitCount) {
        throw new Error(`Enter a valid ${country.digitCount}-digit phone number`);
      }
      // A plain joining of text with no plus sign: code "254" and number "712345678" give
      // "254712345678".
      const phone = country.code + number;
      await sendCode(phone, 'signup');
      // The number travels on with the result, so `onVerify` gets the one the code was sent to,
      // even if the field has changed in the meantime.
      return { phone };
    },
    { failure: 'Failed to send code. Try again.', onDone: ({ phone }) => onVerify(phone) },
  );
  const { name, code } = country;
  return (
    <CodePage
      title="Enter your number"
      hint="We'll send a verification code by SMS."
      buttonText="Send code"
      busy={send.busy}
      onSubmit={send.run}
      onBack={onBack}
    >
      <View style={styles.row}>
        <Pressable
          role="button"
          aria-label={`Country: ${name}, +${code}`}
          style={styles.country}
          onPress={() => setChoosing(true)}
        >
          <Text style={styles.code}>{`${flagOf(country)} +${code}`}</Text>
          <Text style={styles.name} numberOfLines={1}>{`${name} ▾`}</Text>
        </Pressable>
        <Field
          label="Phone number"
          unlabelled
          placeholder={EXAMPLE_PHONE}
          value={groupDigits(number)}
          onChangeText={(text) => {
            setNumber(nationalNumberOf(text, country));
            send.clear();
          }}
          keyboardType="phone-pad"
          autoComplete="tel"
          autoFocus
          returnKeyType="send"
          onSubmitEditing={send.run}
          style={styles.field}
        />
      </View>
      <Problem text={send.problem} />
      <Text style={styles.note}>🔒 One account per phone. Your number is never shared.</Text>
      <Pressable role="button" style={styles.login} onPress={onLogin}>
        <Text style={styles.loginText}>
          Already have an account? <Text style={styles.link}>Log in</Text>
        </Text>
      </Pressable>
      <CountrySheet
        open={isChoosing}
        selectedCountry={country}
        onChoose={(newCountry) => {
          setCountry(newCountry);
          // The old digits were read and measured by the former country's rules, so they are
          // dropped with it. The action is cleared as well, because its problem text was about
          // that number.
          setNumber('');
          setChoosing(false);
          send.clear();
        }}
        onClose={() => setChoosing(false)}
      />
    </CodePage>
  );
}

/** A code for signing up can't be used to log in, nor the other way round. */
export async function sendCode(phone: string, purpose: 'signup' | 'login'): Promise<void> {
  try {
    // `requireReply` runs inside the try, so an error it throws is sorted below together with
    // those of the call itself.
    await api.sendOtp(phone, purpose).then(requireReply);
  } catch (error) {
    // An error other than a refusal says nothing useful to a member, so it's replaced by one fixed
    // text.
    if (!(error instanceof Refused)) throw new Error(UNREACHABLE);
    const limitText = error.code === 'rate_limit_exceeded' && 'Too many attempts. Try again later.';
    // The refusal's own message comes first. A refusal without one shows "Too many attempts. Try
    // again later." if its code is `rate_limit_exceeded`; with another code the error carries no
    // words of its own.
    throw new Error(error.message || limitText || '');
  }
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'stretch', gap: 10, marginTop: 20 },
  country: {
    maxWidth: '45%',
    minHeight: 56,
    paddingHorizontal: 12,
    justifyContent: 'center',
    borderWidth: 1.5,
    borderColor: colors.border,
    borderRadius: 15,
    backgroundColor: colors.bg1,
  },
  code: mintType.name,
  name: { fontSize: 12, color: colors.text2 },
  field: { flex: 1, marginTop: 0 },
  note: {
    marginTop: 16,
    padding: 12,
    borderRadius: 12,
    overflow: 'hidden',
    fontSize: 14,
    lineHeight: 20,
    color: colors.greenVal,
    backgroundColor: colors.greenBg,
  },
  login: { minHeight: 48, marginTop: 8, alignItems: 'center', justifyContent: 'center' },
  loginText: { fontSize: 14, textAlign: 'center', color: colors.text2 },
  link: { fontWeight: '700', color: colors.greenVal },
});
