/*
 * Leads the owner through changing the payout number in three views: enter the number, enter the
 * code, and see that it worked. useNumberChange holds all the state and makes the calls, and the
 * components here only choose a view from it. An empty sentTo means that the number is still to be
 * entered, a filled one that a code is out, and a set newNumber that the change is done. The
 * current number stays above the first two views.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading, Row, Screen, Section } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { CodeField } from '@/member-frame/kit/forms/CodeField';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { dayAndTime, Field, PortalNotice } from '@/member-frame/kit/portal';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { type MerchantPayout, workspaceApi } from '@/screens/merchant/calls';
import { orNotMerchant, WorkspaceAsync } from '@/screens/merchant/gate';
import { IconDisc } from '@/screens/merchant/kit';
import { c, type } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { onlyDigits } from '@/utils/typed';
import { type NewNumber, useNumberChange } from './useNumberChange';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/** Changes the number that gets the shop's earnings, once a code proves that the owner has it. */
export default function MerchantPayoutNumber({ onNavigate, onBack }: Props) {
  const load = useAsync(() => orNotMerchant(workspaceApi.payout()), []);
  // The hook gets the load as well, because confirming needs the hold that was in force before. A
  // lost reply is then settled by comparing it with the hold read afterwards.
  const numberChange = useNumberChange(load);
  const { newNumber } = numberChange;
  const openPayouts = () => onNavigate('merchant-earnings');
  return (
    <Screen
      title="Payout method"
      sub="Where Brivano sends your shop's earnings."
      onBack={onBack}
      refresh={pullToRefresh(load)}
    >
      <WorkspaceAsync load={load} onNavigate={onNavigate}>
        {(payout) => {
          // Checked before anything else, as sentTo is emptied when the change succeeds and the
          // first step would otherwise come back. Nothing unsets newNumber, so this view stays
          // until the owner leaves the page.
          if (newNumber) return <Success newNumber={newNumber} onPress={openPayouts} />;
          return (
            <>
              <CurrentNumber payout={payout} />
              <ChangeForm numberChange={numberChange} />
            </>
          );
        }}
      </WorkspaceAsync>
    </Screen>
  );
}

/**
 * Here the masked text itself decides between the number and "Not set". The pause is shown
 * whenever there is a holdUntil, so the owner sees before starting that an earlier change still
 * holds payouts back.
 */
function CurrentNumber({ payout: { payoutPhoneMasked, holdUntil } }: { payout: MerchantPayout }) {
  return (
    <Card>
      <Row style={styles.current}>
        <IconDisc icon="phone-portrait-outline" />
        <View style={styles.words}>
          <Text style={type.small}>Current payout number</Text>
          <Text style={styles.number}>
            {payoutPhoneMasked ? `M-Pesa ${payoutPhoneMasked}` : 'Not set'}
          </Text>
        </View>
      </Row>
      {holdUntil && (
        <Text style={styles.hold}>
          {`Payouts are paused until ${dayAndTime(holdUntil)} after the last change.`}
        </Text>
      )}
    </Card>
  );
}

/**
 * Shows one of the two steps. Both work on the same hook state, so going back with "Use a
 * different number" keeps the typed phone but drops the code.
 */
function ChangeForm({ numberChange }: { numberChange: ReturnType<typeof useNumberChange> }) {
  const { phone, setPhone, sentTo, code, setCode, sending, isConfirming } = numberChange;
  // Sending and confirming are separate actions with their own busy flags. Joining them keeps the
  // owner from asking for a new code while the old one is being checked, or the other way round.
  const busy = sending.busy || isConfirming;

  // The button needs at least nine digits, which is a Kenyan mobile number without its leading 0;
  // with the 0 it has ten, and with 254 in front twelve. Spaces don't count towards them.
  if (!sentTo) {
    return (
      <Section title="Change to a new number">
        <Field
          label="New M-Pesa number"
          keyboardType="phone-pad"
          autoComplete="tel"
          placeholder="07XX XXX XXX"
          value={phone}
          onChangeText={setPhone}
        />
        <PortalNotice text="We'll text a code to the new number. After you confirm, payouts pause for 24 hours and we tell both numbers, so no one can move your earnings without you knowing." />
        <Button
          title={sending.busy ? 'Sending…' : 'Send code'}
          busy={sending.busy}
          disabled={busy || onlyDigits(phone).length < 9}
          onPress={() => sending.run(phone)}
        />
      </Section>
    );
  }
  // The text names sentTo and not the typed phone, which may be empty after a restart. In that
  // case "Send a new code" has no number to send to and leads back to the first step.
  return (
    <Section title="Enter the code">
      <Text style={type.body}>
        {`We sent a 6-digit code to ${sentTo}. It expires in 10 minutes.`}
      </Text>
      <CodeField
        large
        unlabelled
        label="Code"
        placeholder="••••••"
        value={code}
        onChangeText={setCode}
        style={styles.code}
      />
      <Button
        title={isConfirming ? 'Checking…' : 'Confirm new number'}
        busy={isConfirming}
        disabled={busy || code.length !== 6}
        onPress={numberChange.confirm}
      />
      <Row style={styles.links}>
        <TextLink title="Send a new code" disabled={busy} onPress={numberChange.sendAgain} />
        <TextLink title="Use a different number" onPress={numberChange.startAgain} />
      </Row>
    </Section>
  );
}

/**
 * Takes the number and the end of the pause from the result of the change, not from the page's
 * load, which may still hold the old number.
 */
function Success({ newNumber, onPress }: { newNumber: NewNumber; onPress: () => void }) {
  return (
    <View style={styles.success}>
      <Disc aria-hidden size={76} background={c.green}>
        <Icon name="checkmark" size={40} color={c.white} />
      </Disc>
      <Heading level={1} style={[type.h2, styles.centred]}>
        Payout number changed
      </Heading>
      <Text style={[type.body, styles.centred]}>
        {`Earnings now go to M-Pesa ${newNumber.payoutPhoneMasked}.`}
      </Text>
      <Text style={[type.small, styles.centred]}>
        {`For your safety, payouts start again ${dayAndTime(newNumber.holdUntil)}. We've texted both numbers about the change.`}
      </Text>
      <Button title="Back to payouts" onPress={onPress} style={styles.wide} />
    </View>
  );
}

const styles = StyleSheet.create({
  current: { gap: 12 },
  words: { flex: 1, gap: 2 },
  number: { ...type.body, fontWeight: '700' },
  hold: { marginTop: 10, fontSize: 13, lineHeight: 18, color: c.goldDark },
  code: { marginBottom: 14 },
  links: { flexWrap: 'wrap', justifyContent: 'space-between', marginTop: 8 },
  success: { alignItems: 'center', gap: 12, paddingTop: 32 },
  centred: { textAlign: 'center' },
  wide: { alignSelf: 'stretch', marginTop: 12 },
});
