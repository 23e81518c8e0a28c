/*
 * Lets a member choose a quantity and a message for one gift and send it to a person in a chat.
 * The gift comes from the params if the previous page passed it whole, and is otherwise loaded by
 * its id. Quantity and message live in a form draft, which feeds the summary and the send request
 * alike. After a successful send, the page moves on to the chat thread and tells it which gift was
 * just sent.
 */
import { StyleSheet, Text } from 'react-native';
import { PersonAvatar } from '@/member-frame/cards/PersonAvatar';
import { type CommunityGift, getGift } from '@/member-frame/data/gifts';
import { Button, Card, ErrorState, LoadingState, Screen } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { Stepper } from '@/member-frame/kit/forms/Stepper';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { Notice } from '@/member-frame/kit/Notice';
import { useAsync } from '@/member-frame/kit/useAsync';
import { type } from '@/theme/tokens';
import { DAY_MS, dayAndMonth } from '@/utils/dates';
import { isRecord, number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { serverNow } from '@/utils/time';
import { ChosenGift, InfoCard, Summary } from './GiftParts';
import { NoteBox } from './NoteBox';
import { recipientIn, threadWith } from './recipient';
import { useGiftSend } from './useGiftSend';

type GiftSendProps = Pick<ScreenProps, 'params' | 'onForward' | 'onBack'>;

/**
 * This limit is applied by the stepper below; nothing else on this page checks the quantity.
 */
const MAX_QUANTITY = 10;
const PHRASES = ['Enjoy! ☕', 'You deserve this! 💚', 'Thinking of you! 💕', 'Thank you 🙏'];

/** Sends a gift. The member chooses how many, and can add a message. */
export default function CommunityGiftSend({ params, onForward, onBack }: GiftSendProps) {
  const recipient = recipientIn(params);
  const { name, avatar, conversationId } = recipient;
  // giftIn returns the very object from the params and not a copy, so it is stable as a dependency
  // of the load below while the params stay the same.
  const paramGift = giftIn(params.gift);
  const giftId = number(params.giftId);
  // A gift from the params ends the load without a request. With neither a gift nor a usable id,
  // it fails with an error, and the page then offers no retry, as a second try would fail in the
  // same way.
  const load = useAsync(async () => {
    if (paramGift) return paramGift;
    if (!giftId) throw new Error('No gift was chosen.');
    return getGift(giftId);
  }, [paramGift, giftId]);
  // The gift from the params is used directly, so the first render can show it without waiting for
  // the load.
  const gift = paramGift ?? load.data;
  const [{ quantity, note }, change, forget] = useFormDraft('gift', () => ({
    quantity: 1,
    note: '',
  }));
  // Only the text to be sent is trimmed. The draft keeps the spaces, so a member can type one at
  // the end of a word and go on.
  const message = note.trim();

  // The hook gets the same message and quantity here as in the run call of the button, so both
  // places must change together. The draft's forget function goes along with them.
  const sending = useGiftSend(recipient, { args: [message, quantity], forget }, (sendId) =>
    onForward('community-thread', { ...threadWith(recipient), justSentGift: sendId }),
  );

  // This early return has to stay below the hooks, because React needs them to run in the same
  // order in each render.
  if (!gift) {
    return (
      <Screen title="Send Gift" onBack={onBack}>
        {load.error ? (
          <ErrorState
            text={toMemberText(load.error)}
            onBack={onBack}
            onRetry={giftId ? load.reload : undefined}
          />
        ) : (
          <LoadingState />
        )}
      </Screen>
    );
  }
  // Sending needs both a known person and a chat. The button isn't disabled without them: its
  // press does nothing, and the notice at the top of the page explains why.
  const canSend = recipient.id !== undefined && conversationId !== '';
  return (
    <Screen
      title="Send Gift"
      sub={`To: ${name}`}
      onBack={onBack}
      right={<PersonAvatar uri={avatar} name={name} size={40} />}
      footer={
        <Button
          title={sending.busy ? 'Sending…' : 'Send Gift'}
          accessibilityLabel={`Send ${gift.name} to ${name}`}
          icon="gift"
          busy={sending.busy}
          onPress={() => {
            // Just the id and the name go along with the request, not the price or picture that
            // the page shows.
            const { id, name: giftName } = gift;
            if (canSend) void sending.run(message, quantity, { id, name: giftName });
          }}
        />
      }
    >
      {!canSend && (
        <Notice
          tone="orange"
          icon="chatbubbles"
          text="You can only send gifts in a chat. Open a chat with the person, and choose the gift there."
        />
      )}
      <ChosenGift gift={gift} />
      <Card style={styles.line}>
        <Text style={[type.h3, styles.grow]}>Quantity</Text>
        <Stepper
          value={quantity}
          onChange={(newQuantity) => change({ quantity: newQuantity })}
          max={MAX_QUANTITY}
          lessLabel="Fewer"
          moreLabel="More"
        />
      </Card>
      <InfoCard
        icon="diamond"
        title="Paid with Diamonds"
        text={
          gift.promoEligible
            ? 'Any diamonds in your wallet can pay for this.'
            : 'Gifts use your earned diamonds. Bonus diamonds cannot pay for this one.'
        }
      />
      <NoteBox
        note={note}
        onChange={(newNote) => change({ note: newNote })}
        placeholder={`Write a note to ${name}…`}
        label="Your message"
        phrases={PHRASES}
      />
      <InfoCard
        icon="flash"
        title="Instant digital gift"
        text={`It appears in your chat with ${name} straight away.${refundTextOf(gift)}`}
      />
      <Summary gift={gift} quantity={quantity} recipient={recipient} />
    </Screen>
  );
}

/**
 * Returns a sentence that starts with a space, because it is added directly to another one. With
 * no claim period, or one of 0 days, it is empty and no refund is mentioned. The last day counts
 * from the server's time, so a wrong clock on the phone doesn't shift it: 7 days from 1 March
 * gives 8 March.
 */
function refundTextOf({ claimDays }: CommunityGift): string {
  if (!claimDays) return '';
  const lastDay = dayAndMonth(serverNow() + claimDays * DAY_MS);
  return ` If it isn’t claimed by ${lastDay}, you get your diamonds back.`;
}

/** Returns the gift from the params, as the previous page showed it. */
const giftIn = (param: unknown): CommunityGift | undefined =>
  isRecord(param) && number(param.id) ? (param as unknown as CommunityGift) : undefined;

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  grow: { flex: 1 },
});
