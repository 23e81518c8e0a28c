/*
 * Lets a merchant hide an active listing, either until they resume it or until a chosen moment.
 * The screen loads the listing and checks its status first: the form appears for an active one,
 * and any other status gets a short explanation with a way back. The form keeps the choices in
 * local state and sends them in one call when the merchant confirms. Success and "Keep listing
 * live" both lead to the listing's page through the same callback.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading, Row, Screen } from '@/member-frame/kit';
import { Notice } from '@/member-frame/kit/Notice';
import { Check, dayAndTime, Select } from '@/member-frame/kit/portal';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { Icon, type IconName } from '@/platform/Icon';
import { type ListingDetail, workspaceApi } from '@/screens/merchant/calls';
import { orNotMerchant, WorkspaceAsync } from '@/screens/merchant/gate';
import { Choice, MomentFields, PartHeading } from '@/screens/merchant/kit';
import { dayIn, isMoment } from '@/screens/merchant/moments';
import { PAUSE_REASONS } from '@/screens/merchant/texts';
import { c, type } from '@/theme/tokens';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { ListingHead } from './ListingHead';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** Takes a live listing off sale for a while. */
export default function MerchantListingPause({ params, onNavigate, onBack }: Props) {
  const itemId = number(params.itemId);
  // Keyed on itemId, so another listing's id starts a new load. The detail call is used because
  // the form and its heading take a ListingDetail.
  const load = useAsync(() => orNotMerchant(workspaceApi.listingDetail(itemId)), [itemId]);
  const openListing = () => onNavigate('merchant-listing', { itemId });
  return (
    <Screen onBack={onBack}>
      <Heading level={1} style={styles.title}>
        Pause listing
      </Heading>
      <WorkspaceAsync load={load} onNavigate={onNavigate}>
        {(listing) => {
          const { status, resumeAt } = listing;
          // Pausing is offered for 'active' alone. Drafts, archived listings and those already
          // paused get the card below, so the form never has to deal with them.
          if (status === 'active') {
            return <Form listing={listing} onDone={openListing} />;
          }
          // Has text only for a paused listing with a return moment. In other cases it is a falsy
          // value, which the `|| ''` below turns into nothing, so a draft reads "This listing is
          // not live." and not "This listing is not livefalse."
          const returnText =
            status === 'paused' && resumeAt && `; it comes back ${dayAndTime(resumeAt)}`;
          return (
            <Card style={styles.gap}>
              <Text style={type.body}>{`This listing is not live${returnText || ''}.`}</Text>
              <Button title="Back to listing" onPress={openListing} />
            </Card>
          );
        }}
      </WorkspaceAsync>
    </Screen>
  );
}

interface FormProps {
  listing: ListingDetail;
  /**
   * Runs after a successful pause and also when the merchant keeps the listing live, so it must
   * not assume that anything has changed.
   */
  onDone: () => void;
}

function Form({ listing, onDone }: FormProps) {
  const { id, openOrders } = listing;
  const [hasReturnDate, setHasReturnDate] = useState(false);
  // Passed as a function so that dayIn runs for the first render only; later renders keep the
  // merchant's day.
  const [date, setDate] = useState(() => dayIn(1));
  const [time, setTime] = useState('08:00');
  // Starts with a value, so a reason goes with the request even if the merchant leaves the select
  // alone.
  const [reason, setReason] = useState('unavailable');
  const [isUnderstood, setUnderstood] = useState(false);
  // Joins the two fields with a T, so the default time gives a text ending in "T08:00". It carries
  // no zone offset; the note under the fields tells the merchant that it is Nairobi time. Without
  // a return date the argument is undefined, which leaves the pause open-ended. After a failure
  // onDone does not run, so the form stays with its choices.
  const pausing = useAction(
    () => workspaceApi.pauseListing(id, reason, hasReturnDate ? `${date}T${time}` : undefined),
    { alert: 'Not paused', failure: 'Try again.', onDone },
  );
  // Without a return date the fields are hidden and not sent, so a half-typed moment in them must
  // not block the button. With one, both parts have to form a moment that isMoment accepts.
  const isReturnValid = !hasReturnDate || isMoment(date, time);
  return (
    <>
      <Card>
        <ListingHead listing={listing} />
      </Card>
      <Notice
        tone="orange"
        icon="eye-off-outline"
        title="This listing will stop appearing to customers"
        text={`You can restore it anytime. Existing orders are not cancelled${openOrders > 0 ? ` (${openOrders} open)` : ''}.`}
      />
      <PartHeading text="How long?" />
      <View role="radiogroup" aria-label="How long?" style={styles.gap}>
        <Choice
          title="Until I resume it"
          sub="Keep it hidden until you turn it back on."
          selected={!hasReturnDate}
          onPress={() => setHasReturnDate(false)}
        />
        <Choice
          title="Set a return date"
          sub="Automatically make it visible again."
          selected={hasReturnDate}
          onPress={() => setHasReturnDate(true)}
        />
      </View>
      {hasReturnDate && (
        <View style={styles.dates}>
          <MomentFields
            label="Date"
            name="Return"
            day={date}
            time={time}
            onDay={setDate}
            onTime={setTime}
          />
          <Text style={type.small}>
            Nairobi time. It comes back only if it can still be sold then.
          </Text>
        </View>
      )}
      <Heading style={styles.heading}>
        Reason <Text style={type.small}>(optional)</Text>
      </Heading>
      <Select label="Reason" value={reason} options={PAUSE_REASONS} onChange={setReason} />
      <Card style={styles.next}>
        <Heading>What happens next</Heading>
        <Effect icon="eye-off-outline" text="Removed from customer search and your storefront" />
        <Effect
          icon="pricetag-outline"
          text={
            listing.offer
              ? 'Its offer pauses with the listing'
              : 'Any offer on it pauses with the listing'
          }
        />
        <Effect icon="receipt-outline" text="Existing orders continue normally" />
      </Card>
      <Notice
        icon="checkmark-circle-outline"
        text="Your product details, history and insights are kept."
      />
      <Check
        isOn={isUnderstood}
        label="I understand customers will not see this listing."
        onPress={() => setUnderstood(!isUnderstood)}
      />
      <Row style={styles.buttons}>
        <Button
          title="Keep listing live"
          variant="secondary"
          onPress={onDone}
          style={styles.half}
        />
        <Button
          title={pausing.busy ? 'Pausing…' : 'Pause listing'}
          variant="danger"
          disabled={!isUnderstood || !isReturnValid || pausing.busy}
          onPress={() => pausing.run()}
          style={styles.half}
        />
      </Row>
    </>
  );
}

/**
 * One consequence of pausing, as an icon and a text. The text takes the remaining width, so a long
 * sentence wraps beside the icon and not under it.
 */
function Effect({ icon, text }: { icon: IconName; text: string }) {
  return (
    <Row style={styles.nextRow}>
      <Icon name={icon} size={18} color={c.textSoft} />
      <Text style={styles.nextText}>{text}</Text>
    </Row>
  );
}

const styles = StyleSheet.create({
  title: { ...type.h1, marginBottom: 12 },
  gap: { gap: 10 },
  heading: { ...type.h3, marginTop: 14, marginBottom: 8 },
  dates: { marginTop: 10 },
  half: { flex: 1 },
  next: { gap: 4, marginTop: 14 },
  nextRow: { gap: 10, paddingVertical: 5 },
  nextText: { ...type.body, flex: 1 },
  buttons: { alignItems: 'stretch', gap: 10, marginTop: 10 },
});
