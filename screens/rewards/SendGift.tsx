import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import {
  createGiftLink,
  type GiftLink,
  giftCard,
  giftLinkOnce,
} from '../../member-frame/data/giftLinks';
import { Button, Card, Row } from '../../member-frame/kit';
import { useCopied } from '../../member-frame/kit/copy';
import { Field } from '../../member-frame/kit/forms/Field';
import { useFormDraft } from '../../member-frame/kit/forms/useFormDraft';
import { Headline } from '../../member-frame/kit/mint/Headline';
import { MintPage } from '../../member-frame/kit/mint/MintPage';
import { bvShare } from '../../member-frame/kit/share';
import { useAction } from '../../member-frame/kit/useAction';
import { colors } from '../../theme/colors';
import type { ScreenProps } from '../../utils/routes';
import { GiftOver, GiftTerms } from './GiftTerms';

const LONGEST_NOTE = 140;

/** Creates the member's gift link, with an optional note, and shares it. */
export default function SendGiftScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const [{ note }, setTyped, forget] = useFormDraft('gift', () => ({ note: '' }));
  const [link, setLink] = useState<GiftLink>();
  const { copied, copy } = useCopied(2000);
  const creating = useAction(
    async (words: string) => {
      const made = await createGiftLink(words);
      if (!made.url) throw new Error();
      return made;
    },
    {
      alert: 'Error',
      failure: 'Could not create gift link',
      once: giftLinkOnce,
      typed: { now: [note], forget },
      done: setLink,
    },
  );
  const share = async ({ url }: GiftLink) => {
    const message = `${note && `${note} `}I sent you a gift on Brivano! ${url}`;
    await bvShare({ message, url: giftCard({ url }) });
  };
  const footer = link?.isOver ? undefined : link ? (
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
    <Button title="Create Gift Link" busy={creating.busy} onPress={() => creating.run(note)} />
  );
  return (
    <MintPage backLabel="‹ Send a Gift" onBack={onBack} footer={footer}>
      <Headline sign="🎁" title="Gift Coins" text="Send free Gold to a friend" />
      {link ? (
        <>
          <Text style={styles.label}>Your gift link</Text>
          <Card tone="good">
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
          maxLength={LONGEST_NOTE}
          value={note}
          onChangeText={(written) => setTyped({ note: written })}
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
