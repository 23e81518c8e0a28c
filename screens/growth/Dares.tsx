/*
 * Drives a dare from a filtered deck to a shared link. One draft holds both the picked card and
 * the typed name, and the presence of a card is what opens the sheet. Pressing a card's button
 * fills the draft, the sheet edits the name, and submitting passes both to sendDare, whose link
 * goes into the share message. Closing resets the draft, so the next card starts with an empty
 * name. The link exists before sharing begins, so a failed share still leaves the member something
 * to copy.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { type DareCard, readDareCards, readSentDares, sendDare } from '@/member-frame/data/dares';
import { publicLink } from '@/member-frame/data/shareLinks';
import { Button, Card, Sheet } from '@/member-frame/kit';
import { copyText } from '@/member-frame/kit/copy';
import { Field } from '@/member-frame/kit/forms/Field';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { List } from '@/member-frame/kit/List';
import { ListRow } from '@/member-frame/kit/ListRow';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { bvShare } from '@/member-frame/kit/share';
import { useAction } from '@/member-frame/kit/useAction';
import { useCached } from '@/member-frame/kit/useCached';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { bvAlert } from '@/services/alert';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import type { ScreenProps } from '@/utils/routes';

/**
 * A filter value and not a category. The loader turns it into undefined, so readDareCards gets no
 * category at all.
 */
const ALL = 'All';

/**
 * Serves as both the colour table and the source of the filter options. Adding a key here adds a
 * filter, and the key order is the order of the options after All.
 */
const COLORS = {
  Truth: colors.greenVal,
  Dare: colors.red,
  Spicy: colors.orange,
  Couple: colors.coral,
  Party: colors.gold,
  Friendship: colors.green,
} as const;

/**
 * The name is key and label at once, so the selected filter value can be passed to readDareCards
 * as it is.
 */
const CATEGORIES = [ALL, ...Object.keys(COLORS)].map((name) => ({ key: name, label: name }));

/**
 * Accepts any string, because a card may carry a category that COLORS lacks; such a card gets
 * green. The lookup goes through a Map so that a name like "constructor" finds nothing, where
 * indexing the plain object would return an inherited member.
 */
const colorOf = (category: string) =>
  new Map<string, (typeof COLORS)[keyof typeof COLORS]>(Object.entries(COLORS)).get(category) ??
  colors.green;

interface Draft {
  /**
   * Undefined means that no dare is being sent and the sheet is closed.
   */
  card: DareCard | undefined;
  /**
   * Kept as typed, with its spaces. It is trimmed on submit.
   */
  name: string;
}

const EMPTY_DRAFT: Draft = { card: undefined, name: '' };

/** Lists dares. The member sends one to a friend as a link. */
export default function DaresScreen({
  onNavigate: go,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const [category, setCategory] = useState(ALL);
  // The category must stay in the dependency list, since the loader reads it: another filter needs
  // another read.
  const load = useCached('dares', () => readDareCards(category === ALL ? undefined : category), [
    category,
  ]);
  // The setter takes part of a draft. Typing passes the name alone and leaves the card in place,
  // while picking a card passes both fields, so a name typed for an earlier card is not carried
  // over.
  const [draft, setDraft, forget] = useFormDraft('dare', () => EMPTY_DRAFT);
  // Both steps matter: forget drops the kept draft, and the empty draft removes the card, which
  // closes the sheet.
  const close = () => {
    forget();
    setDraft(EMPTY_DRAFT);
  };
  return (
    <MintPage
      title="Dares"
      subtitle="Dare someone today!"
      onBack={onBack}
      backLabel="‹ Back"
      right={
        <Text aria-hidden allowFontScaling={false} style={styles.sign}>
          😈
        </Text>
      }
      scroll={false}
    >
      <List
        load={load}
        rows={load.data}
        keyOf={({ id }) => id}
        filters={{ value: category, options: CATEGORIES, onChange: setCategory }}
        empty={{ emoji: '😈', title: 'No dares in this category yet' }}
        footer={<ListRow title="My Dares" onPress={() => go('my-dares')} />}
      >
        {(card) => <DeckCard card={card} onSend={() => setDraft({ card, name: '' })} />}
      </List>
      <SendSheet
        draft={draft}
        onName={(name) => setDraft({ name })}
        onClose={close}
        onSent={forget}
      />
    </MintPage>
  );
}

function DeckCard({ card, onSend }: { card: DareCard; onSend: () => void }) {
  const { category, difficulty, emoji, text } = card;
  // A dot is lit when its number is at most the difficulty, so difficulty 2 lights dots 1 and 2
  // and leaves 3 grey. The row carries one spoken label because the separate dots have no text.
  return (
    <Card>
      <View style={styles.head}>
        <StatusPill dot={false} tone={colorOf(category)} label={category} />
        <View
          accessible
          role="img"
          aria-label={`Difficulty ${difficulty} of 3`}
          style={styles.dots}
        >
          {[1, 2, 3].map((dot) => (
            <View key={dot} style={[styles.dot, dot <= difficulty && styles.lit]} />
          ))}
        </View>
      </View>
      <Text aria-hidden allowFontScaling={false} style={styles.emoji}>
        {emoji}
      </Text>
      <Text style={styles.text}>{text}</Text>
      <Button title={'Send Dare  →'} accessibilityLabel={`Send Dare: ${text}`} onPress={onSend} />
    </Card>
  );
}

interface SendSheetProps {
  draft: Draft;
  onName: (name: string) => void;
  onClose: () => void;
  onSent: () => void;
}

function SendSheet({ draft, onName, onClose, onSent }: SendSheetProps) {
  // Closing clears draft.card while the sheet below still renders the emoji and text. The last
  // card fills that gap.
  const card = useLastDefined(draft.card);
  // The card and name come in as arguments, and the text is returned with the link, so the share
  // message describes the dare that was sent even if the draft changes meanwhile.
  const sending = useAction(
    async (newDare: DareCard, name: string) => ({
      text: newDare.text,
      link: await sendDare(newDare, name),
    }),
    {
      alert: 'Error',
      failure: 'Failed to send dare',
      draft: { args: [], forget: onSent },
      once: {
        name: 'dare',
        describe: (_, name) => [`your dare for ${name}`, 'created'],
        list: readSentDares,
        // Recognises the dare among the new entries by recipient and text together. The name is
        // the trimmed one that sendDare received, so an exact comparison works. The result has the
        // same shape as the action's own result, which lets onDone share either one.
        match: (newEntries, { text }, name) => {
          const match = newEntries.find(
            ({ dare }) => dare.recipient === name && dare.text === text,
          );
          return match && { text, link: publicLink('dare', match.dare.token) };
        },
        awayButton: 'Share it',
      },
      // Closes the sheet before sharing starts. The promise can be left alone because shareDare
      // catches a failed share itself.
      onDone: (dare) => {
        onClose();
        void shareDare(dare);
      },
    },
  );
  // Before the first card is picked there is nothing to draw. This return has to stay below the
  // hooks, which must run in the same order on each render.
  if (!card) return null;
  // "  Sam " is sent as "Sam". A name of spaces alone becomes empty and leads to the alert, with
  // nothing sent.
  const submit = () => {
    const name = draft.name.trim();
    if (name) void sending.run(card, name);
    else bvAlert('Enter a name', 'Type who you are daring.');
  };
  // Keep the sheet open while sending. The reply closes it, and by then it could show another card.
  const close = () => sending.busy || onClose();
  return (
    <Sheet open={Boolean(draft.card)} onClose={close} title="Send this dare" scroll>
      <Text aria-hidden allowFontScaling={false} style={styles.emoji}>
        {card.emoji}
      </Text>
      <Text style={styles.text}>{`"${card.text}"`}</Text>
      <Field
        label="Who are you daring?"
        placeholder="Their name..."
        value={draft.name}
        onChangeText={onName}
        maxLength={MAX_LENGTHS.nickname}
        autoFocus
        style={styles.field}
      />
      <Button title="Send via WhatsApp" busy={sending.busy} onPress={submit} />
      <TextLink muted title="Cancel" onPress={close} />
    </Sheet>
  );
}

/**
 * Takes finished text and link and reads no component state, so it can run after the sheet has
 * closed.
 */
async function shareDare({ text, link }: { text: string; link: string }): Promise<void> {
  const message = `I dare you: "${text}"\n\nAccept or pass: ${link}`;
  try {
    await bvShare({ message });
  } catch {
    // The dare was created. The member only has to send its link.
    bvAlert('Your dare is ready', `It could not be shared from here. Send this link: ${link}`, [
      { text: 'Copy link', onPress: () => void copyText(link, 'Copied') },
      { text: 'Close', style: 'cancel' },
    ]);
  }
}

/**
 * The lit style holds just a colour. It comes after dot in the style array and therefore overrides
 * the grey background while keeping the size.
 */
const styles = StyleSheet.create({
  sign: { fontSize: 30 },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  dots: { flexDirection: 'row', gap: 4 },
  dot: { width: 9, height: 9, borderRadius: 5, backgroundColor: colors.border },
  lit: { backgroundColor: colors.gold },
  emoji: { marginVertical: space.sm, fontSize: 40, textAlign: 'center' },
  text: {
    marginBottom: space.md,
    fontSize: 17,
    fontWeight: '600',
    lineHeight: 24,
    textAlign: 'center',
    color: colors.text1,
  },
  field: { marginTop: 0, marginBottom: space.md },
});
