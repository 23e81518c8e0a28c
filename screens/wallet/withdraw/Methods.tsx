/*
 * Renders one of two views, chosen by whether details.method is set: a list of methods to pick
 * from, or the fields of the picked one under a link that clears the choice. Nothing typed is
 * stored here. Each edit goes up through onChange as a partial Details, and the new values come
 * back down as props on the next render. TITLES and FIELDS are both looked up by the same method
 * key, so heading and fields can't disagree.
 */
import { Keyboard, StyleSheet, Text, View } from 'react-native';
import { Card, Heading } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { ListRow } from '@/member-frame/kit/ListRow';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useNewHeading } from '@/platform/tapRule';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import type { Details } from './details';

/**
 * The whole set is handed on to whichever fields component is shown, and each one takes only the
 * props it needs.
 */
interface MethodsProps {
  details: Details;
  /**
   * Receives just the fields that changed, such as { bank: 'KCB' }. The receiver has to merge them
   * into the rest, or the other typed values are lost.
   */
  onChange: (changes: Partial<Details>) => void;
  /**
   * The text shown in the phone field. It is separate from details.phone, which stays undefined
   * until something is typed, so the field can show a number before that.
   */
  phone: string;
  /** The masked payout number, if it is locked. */
  lockedPhone?: string;
  /** Asks support for another number. */
  onSupport: (lockedPhone: string) => void;
  /** The working days that a manual payout takes. */
  days: number;
}

/** Shows the payout methods, or the fields of the chosen one. */
export function Methods(props: MethodsProps) {
  const { details, onChange, days } = props;
  const { method } = details;
  // Has to stay above the early return below, because hooks must run in the same order on each
  // render. Without a method it gets undefined instead of a title.
  useNewHeading(method && TITLES[method]);
  if (!method) {
    // Returns a press handler, so choose('bank') in the JSX changes nothing until the row is
    // pressed.
    const choose = (newMethod: Details['method']) => () => {
      // Otherwise, a screen reader stays in the field of the amount.
      Keyboard.dismiss();
      onChange({ method: newMethod });
    };
    const manualText = `Sent by hand · allow ${days} working days`;
    return (
      <>
        <Card>
          <ListRow emoji="🏦" title="Bank Account" text={manualText} onPress={choose('bank')} />
          <ListRow last emoji="🅿️" title="PayPal" text={manualText} onPress={choose('paypal')} />
        </Card>
        <Card tone="good">
          <ListRow
            last
            emoji="📱"
            title="Mobile Money (M-Pesa)"
            text="Instant to your M-Pesa wallet"
            onPress={choose('mobile')}
          />
        </Card>
      </>
    );
  }
  // The capital letter matters: JSX takes a lowercase tag for a built-in element, not for a
  // variable that holds a component.
  const Fields = FIELDS[method];
  return (
    <>
      <View style={styles.change}>
        <TextLink title="← Change method" onPress={() => onChange({ method: undefined })} />
      </View>
      <Card>
        <Heading style={styles.title}>{TITLES[method]}</Heading>
        <Fields {...props} />
      </Card>
    </>
  );
}

function BankFields({ details, onChange, days }: MethodsProps) {
  const { bank, account, routing, holder } = details;
  return (
    <>
      <Field
        label="Bank Name"
        value={bank}
        onChangeText={(typed) => onChange({ bank: typed })}
        placeholder="Equity, KCB"
      />
      <Field
        label="Account Number"
        value={account}
        onChangeText={(typed) => onChange({ account: typed })}
        inputMode="numeric"
        placeholder="Account number"
      />
      <Field
        label="Routing / Swift Code"
        value={routing}
        onChangeText={(typed) => onChange({ routing: typed })}
        placeholder="Optional"
      />
      <Field
        label="Account Holder Name"
        value={holder}
        onChangeText={(typed) => onChange({ holder: typed })}
        autoCapitalize="words"
        autoComplete="name"
        placeholder="Full name on account"
      />
      <Text style={styles.note}>{`Bank transfers may take ${days} working days`}</Text>
    </>
  );
}

function PayPalFields({ details, onChange, days }: MethodsProps) {
  return (
    <>
      <Field
        label="PayPal Email"
        value={details.email}
        onChangeText={(email) => onChange({ email })}
        inputMode="email"
        autoCapitalize="none"
        autoComplete="email"
        placeholder="you@example.com"
      />
      <Text style={styles.note}>{`Funds sent to your PayPal within ${days} working days`}</Text>
    </>
  );
}

/**
 * Switches on lockedPhone being exactly undefined, so an empty string would still count as locked.
 * Unlocked, the number can be edited and goes up as details.phone. Locked, it is plain text, and
 * the support link passes that same masked number to onSupport.
 */
function MobileFields({ phone, lockedPhone, onChange, onSupport }: MethodsProps) {
  return (
    <>
      {lockedPhone === undefined ? (
        <Field
          label="Phone Number"
          value={phone}
          onChangeText={(typed) => onChange({ phone: typed })}
          inputMode="tel"
          autoComplete="tel"
          placeholder="0712 345 678"
        />
      ) : (
        <View style={styles.locked}>
          <StatusPill dot={false} tone="good" label="M-Pesa" />
          <Text style={styles.phone}>{lockedPhone}</Text>
          <StatusPill dot={false} tone="warn" label="Locked" />
        </View>
      )}
      <Text style={styles.note}>
        {lockedPhone === undefined
          ? 'Check this number carefully. After this payout, you may not be able to change it yourself.'
          : 'We can only send your payouts to this number. To change it, contact Brivano support.'}
      </Text>
      {lockedPhone !== undefined && (
        <View style={styles.support}>
          <TextLink title="Contact support" onPress={() => onSupport(lockedPhone)} />
        </View>
      )}
      <Text style={[styles.note, styles.good]}>Sent instantly via M-Pesa</Text>
    </>
  );
}

/**
 * Declared below the components that use it, which works because they read it only when they
 * render, after the module has loaded.
 */
const TITLES = {
  bank: '🏦 Bank Transfer',
  paypal: '🅿️ PayPal',
  mobile: '📱 Mobile Money (M-Pesa)',
};
/**
 * Needs one entry for each method in Details, as TITLES does. A method added to one and not to the
 * other would leave the second view without a heading or without fields.
 */
const FIELDS = { bank: BankFields, paypal: PayPalFields, mobile: MobileFields };

const styles = StyleSheet.create({
  change: { alignItems: 'flex-start' },
  // Aligned with the text above it.
  support: { alignItems: 'flex-start', marginLeft: -8 },
  title: { ...mintType.name, marginBottom: space.sm },
  note: { ...mintType.small, marginTop: space.sm },
  good: { fontWeight: '600', color: colors.greenVal },
  locked: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
  phone: mintType.name,
});
