/*
 * Shows the member's gift link with its open count and amount, or a card with a note field that
 * creates the link. `useGiftLink` holds the link and the form, so a created link makes the screen
 * swap the form for `SentGift`. The terms and the way back to the wallet stay in place in every
 * state.
 */
import { StyleSheet, Text } from 'react-native';
import type { GiftLink } from '@/member-frame/data/giftLinks';
import { Button, Card, LoadingState, Row } from '@/member-frame/kit';
import { copyText } from '@/member-frame/kit/copy';
import { Field } from '@/member-frame/kit/forms/Field';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { bvShare } from '@/member-frame/kit/share';
import { LiveRegionText } from '@/platform/LiveRegion';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { GiftNote, GiftOver, GiftTerms } from './GiftTerms';
import { useGiftLink } from './useGiftLink';

/** The member's gift link and how often it was opened, or a form to create it. */
export default function ShareGiftScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  // Called without a creator of its own, so nothing here insists on an address. That is why
  // `SentGift` checks `url` before using it.
  const { isLoading, link, form } = useGiftLink();
  return (
    <MintPage>
      <Headline
        symbol="🎁"
        title="Share a Gift"
        text="Send 50 Gold to a friend. They play a quiz, you both win."
      />
      {isLoading ? (
        <LoadingState />
      ) : link ? (
        <SentGift link={link} />
      ) : (
        <Card>
          <Field
            label="Add a personal note"
            placeholder="Write a message for your friend..."
            multiline
            {...form.text('note')}
          />
          <Button
            title={form.busy ? 'Creating...' : 'Create Gift Link'}
            busy={form.busy}
            onPress={form.submit}
            style={styles.create}
          />
        </Card>
      )}
      <GiftTerms />
      <TextLink muted title="← Back to Wallet" onPress={onBack} />
    </MintPage>
  );
}

/**
 * `isOpened` sets the wording of the status and `timesOpened` the figure; neither is worked out
 * from the other. The status is a live region, so a change from "Pending" to "Opened" can be
 * announced.
 */
function SentGift({ link }: { link: GiftLink }) {
  const { url, isOpened, timesOpened, amount, note, isOver } = link;
  const copy = () => {
    // With no address the press does nothing, which avoids reporting "Copied!" for an empty text.
    if (url) void copyText(url, 'Copied!', 'Gift link copied to clipboard');
  };
  const share = async () => {
    // Without this check the message would end in "Play a quiz and earn:" with nothing after it.
    // Rejections from `bvShare` pass through to the button's handler, which drops them.
    if (!url) return;
    const message = `🎁 I sent you a gift on Brivano! Play a quiz and earn: ${url}`;
    await bvShare({ message });
  };
  // When the gift is over, the notice takes the place of the share button, but the address and its
  // copy button remain.
  return (
    <Card tone="good">
      <Row style={styles.state}>
        <Text aria-hidden style={styles.dot}>
          ●
        </Text>
        <LiveRegionText role="status" style={styles.title}>
          {`Gift Sent (${isOpened ? 'Opened' : 'Pending'})`}
        </LiveRegionText>
      </Row>
      <Figures
        figures={[
          { label: 'Times Opened', value: timesOpened, color: colors.greenVal },
          { label: 'Gift Amount', value: `${amount} Gold` },
        ]}
      />
      <GiftNote note={note} />
      <Text style={styles.label}>Gift Link</Text>
      <Row style={styles.link}>
        <Text numberOfLines={1} style={styles.url}>
          {url}
        </Text>
        <Button title="Copy" variant="secondary" onPress={copy} />
      </Row>
      {isOver ? (
        <GiftOver />
      ) : (
        <Button title="📤 Share Link" onPress={() => share().catch(() => undefined)} />
      )}
    </Card>
  );
}

/**
 * In `url`, `flex: 1` with `minWidth: 0` lets a long address shrink to one cut-off line instead of
 * pushing the copy button out of the row.
 */
const styles = StyleSheet.create({
  create: { marginTop: space.md },
  state: { gap: 8, marginBottom: space.md },
  dot: { fontSize: 14, color: colors.green },
  title: { ...mintType.h3, flexShrink: 1 },
  label: { marginBottom: 4, fontSize: 13, fontWeight: '600', color: colors.text2 },
  link: { gap: 10, marginBottom: space.md },
  url: { flex: 1, minWidth: 0, fontSize: 14, color: colors.text1 },
});
