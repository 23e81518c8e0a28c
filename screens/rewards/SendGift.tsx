/*
 * Shows the member's gift link with ways to copy and share it, or a note field that creates one.
 * `useGiftLink` supplies the loading flag, the link and the form; the screen hands it a creator
 * that insists on an address. The page body and the footer each test loading first and then the
 * link, so the two change together when a link arrives.
 */
import { StyleSheet, Text } from 'react-native';
import { createGiftLink, type GiftLink } from '@/member-frame/data/giftLinks';
import { Button, Card, LoadingState, Row } from '@/member-frame/kit';
import { useCopied } from '@/member-frame/kit/copy';
import { Field } from '@/member-frame/kit/forms/Field';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { bvShare } from '@/member-frame/kit/share';
import { colors } from '@/theme/colors';
import type { ScreenProps } from '@/utils/routes';
import { GiftNote, GiftOver, GiftTerms } from './GiftTerms';
import { useGiftLink } from './useGiftLink';

const MAX_NOTE_LENGTH = 140;

/**
 * Turns a link without an address into a failure, because this screen's card, copy button and
 * share message all use `url` without checking it. The error carries no message of its own.
 */
async function createWithAddress(note: string): Promise<GiftLink> {
  const link = await createGiftLink(note);
  if (!link.url) throw new Error();
  return link;
}

/** Shares the member's gift link. If they have none, creates it with an optional note. */
export default function SendGiftScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const { isLoading, link, form } = useGiftLink(createWithAddress);
  const { copied, copy } = useCopied(2000);
  const share = async (gift: GiftLink) => {
    const message = `${gift.note && `${gift.note} `}I sent you a gift on Brivano! ${gift.url}`;
    await bvShare({ message });
  };
  // The order of the tests matters: nothing while loading, so that the create button doesn't
  // appear before the link is known, and nothing for a link that is over. A rejected share is
  // dropped silently.
  const footer =
    isLoading || link?.isOver ? undefined : link ? (
      <Row style={styles.buttons}>
        <Button
          title={copied ? 'Copied!' : 'Copy Link'}
          variant="secondary"
          onPress={() => void copy(link.url)}
          style={styles.button}
        />
        <Button
          title="Share"
          onPress={() => share(link).catch(() => undefined)}
          style={styles.button}
        />
      </Row>
    ) : (
      <Button title="Create Gift Link" busy={form.busy} onPress={form.submit} />
    );
  return (
    <MintPage backLabel="‹ Send a Gift" onBack={onBack} footer={footer}>
      <Headline symbol="🎁" title="Gift Coins" text="Send free Gold to a friend" />
      {isLoading ? (
        <LoadingState />
      ) : link ? (
        <>
          <Text style={styles.label}>Your gift link</Text>
          <Card tone="good">
            <GiftNote note={link.note} />
            <Text numberOfLines={2} style={styles.url}>
              {link.url}
            </Text>
          </Card>
          {link.isOver && <GiftOver />}
        </>
      ) : (
        <Field
          label="Add a note (optional)"
          placeholder="Hey! Try this quiz app..."
          multiline
          maxLength={MAX_NOTE_LENGTH}
          {...form.text('note')}
        />
      )}
      <GiftTerms />
    </MintPage>
  );
}

const styles = StyleSheet.create({
  buttons: { gap: 10 },
  button: { flex: 1 },
  label: { marginBottom: 6, fontSize: 14, fontWeight: '600', color: colors.text2 },
  url: { fontSize: 15, lineHeight: 22, color: colors.text1 },
});
