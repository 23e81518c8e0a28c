/*
 * Lets a member type up to 40 characters, pick a background and a text colour, and save the result
 * as a picture. The preview is an ordinary view on the page, and saving captures that same view,
 * so there is no second drawing routine to keep in step. The words, name and colours live in a
 * form draft, while the pack choice has its own hook. A save starts the capture, waits for it,
 * gets the pack id, creates the sticker with both, and finally forwards to the chat with the new
 * id.
 */
import { useRef } from 'react';
import { StyleSheet, Text, type TextInput, View } from 'react-native';
import type { Id } from '@/api/methods/route';
import { currentIdempotencyKey, withIdempotencyKey } from '@/api/request';
import { createSticker, listStickers } from '@/member-frame/data/stickers';
import { Button, Card, Chip, Screen } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { Pill } from '@/member-frame/kit/Pill';
import { useAction } from '@/member-frame/kit/useAction';
import { Icon, type IconName } from '@/platform/Icon';
import { pictureOf } from '@/platform/viewPicture';
import { c, space, type } from '@/theme/tokens';
import type { RouteParams, ScreenProps } from '@/utils/routes';
import { Swatches } from './stickers/Swatches';
import { usePackChoice } from './stickers/usePackChoice';

/**
 * These are keys of the colour table `c`, not colour values. `as const` keeps them as literals, so
 * that the draft and `c[ground]` can be checked against this list.
 */
const BACKGROUNDS = [
  'tintGreen',
  'tintBlue',
  'tintPink',
  'tintAmber',
  'tintPurple',
  'tintOrange',
] as const;
const TEXT_COLOURS = ['green', 'blue', 'purple', 'orange', 'text'] as const;

/**
 * The casts matter: without them both colours would widen to `string` and could no longer index
 * `c` by a known key. The defaults must also stay in the lists above, or no swatch would match
 * them.
 */
const EMPTY = {
  words: '',
  name: '',
  ground: 'tintGreen' as (typeof BACKGROUNDS)[number],
  ink: 'green' as (typeof TEXT_COLOURS)[number],
};

/**
 * One limit for the words, the sticker's name and a new pack's name. Because the name falls back
 * to the words, sharing the limit means that the fallback fits too.
 */
const MAX_LENGTH = 40;

/**
 * The rows built from this list have no press handler. The label doubles as the React key, so two
 * entries must not share one.
 */
const PLANNED_WAYS: readonly (readonly [label: string, icon: IconName])[] = [
  ['Camera', 'camera'],
  ['Gallery', 'images'],
  ['From this chat', 'chatbubble'],
];

type Props = Pick<ScreenProps, 'params' | 'onForward' | 'onBack'>;

/** Turns a few words into a sticker, and opens the chat again with it. */
export default function CommunityStickerCreate({ params, onForward, onBack }: Props) {
  const canvas = useRef<View>(null);
  const textInput = useRef<TextInput>(null);
  // This is a ref because storing the picture needs no render, and because the action can then
  // read the picture of the latest press.
  const picturePromise = useRef<Promise<string>>(undefined);
  const [{ words, name, ground, ink }, change, forget] = useFormDraft('sticker', () => EMPTY);
  const packChoice = usePackChoice();

  // With the words “ Sawa sawa ” and an empty name, the sticker is called “Sawa sawa”. `look`
  // isn't sent with the sticker; it makes two values differ when only the words, a colour or the
  // pack differ. A chosen pack takes precedence over a typed pack name.
  const newSticker = {
    name: name.trim() || words.trim(),
    look: [words.trim(), ground, ink, String(packChoice.chosenId ?? packChoice.newName.trim())],
  };
  const saving = useAction(
    async (sticker: typeof newSticker) => {
      // Read before the first `await` and then passed to both steps below, so neither depends on
      // which key is current by the time it runs.
      const key = currentIdempotencyKey();
      // If the capture failed, this line throws, and neither the pack nor the sticker is asked
      // for.
      const image = (await picturePromise.current) ?? '';
      const packId = await withIdempotencyKey(key, () => packChoice.getId());
      return withIdempotencyKey(key, () =>
        createSticker({ name: sticker.name, image, tags: ['text'], packId }),
      );
    },
    {
      alert: 'Not saved',
      draft: { args: [newSticker], forget },
      onDone: ({ id }) =>
        onForward('community-thread', { ...chatParamsOf(params), justCreatedSticker: id }),
      once: {
        name: 'sticker',
        describe: (sticker) => [`your sticker “${sticker.name}”`, 'saved'],
        list: () => listStickers({ scope: 'mine' }),
        // Looks for the trimmed name, which is the same value that `createSticker` received.
        match: (newEntries, sticker) => newEntries.find((one) => one.name === sticker.name),
        awayButton: 'Open the chat',
      },
    },
  );
  // The order is fixed: the ref must hold the new promise before `run`, because the action reads
  // it.
  const save = () => {
    // Take the picture now. By the time it is sent, the member may have changed the words or left.
    picturePromise.current = pictureOf(canvas);
    // `saving` awaits the same promise and shows the error.
    picturePromise.current.catch(() => undefined);
    void saving.run(newSticker);
  };

  // `collapsable={false}` keeps Android from optimising the canvas view away, which would leave
  // nothing to capture. Font scaling is off so that the phone's text size setting doesn't change
  // the picture. Text of 20 characters keeps the large size, and 21 switches to the smaller one.
  // The sample text “Your words” can't be saved through the button, which is disabled while the
  // trimmed words are empty.
  return (
    <Screen
      title="Create a Sticker"
      onBack={onBack}
      missing={!words.trim() && { text: 'Write what it should say.', field: textInput }}
      footer={
        <Button
          title="Save Sticker"
          accessibilityLabel="Save this sticker"
          busy={saving.busy}
          disabled={!words.trim()}
          onPress={save}
        />
      }
    >
      <View
        ref={canvas}
        collapsable={false}
        style={[styles.canvas, { backgroundColor: c[ground] }]}
      >
        <Text
          numberOfLines={5}
          allowFontScaling={false}
          style={[styles.words, words.length > 20 && styles.manyWords, { color: c[ink] }]}
        >
          {words || 'Your words'}
        </Text>
      </View>
      <Card>
        <Field
          ref={textInput}
          label="What should it say?"
          aria-label="Sticker text"
          placeholder="Sawa sawa"
          maxLength={MAX_LENGTH}
          value={words}
          onChangeText={(newWords) => change({ words: newWords })}
        />
        <Swatches
          label="Background"
          names={BACKGROUNDS}
          chosenName={ground}
          onChoose={(newGround) => change({ ground: newGround })}
        />
        <Swatches
          label="Text colour"
          names={TEXT_COLOURS}
          chosenName={ink}
          onChoose={(newInk) => change({ ink: newInk })}
        />
        <Field
          label="Name it (optional)"
          aria-label="Sticker name"
          placeholder="So you can find it later"
          maxLength={MAX_LENGTH}
          value={name}
          onChangeText={(newName) => change({ name: newName })}
        />
      </Card>
      <Card>
        <Text style={styles.label}>Add to a pack (optional)</Text>
        <View style={styles.packs}>
          {packChoice.packs.map(({ id, name: label }) => (
            <Chip
              key={id}
              label={label}
              selected={id === packChoice.chosenId}
              onPress={() => packChoice.choose(id)}
            />
          ))}
        </View>
        <Field
          label="New pack name"
          unlabelled
          placeholder="…or start a new pack"
          maxLength={MAX_LENGTH}
          value={packChoice.newName}
          onChangeText={packChoice.setNewName}
        />
      </Card>
      <PlannedWays />
    </Screen>
  );
}

/** Returns the params of the chat from which the member came. */
function chatParamsOf(params: RouteParams) {
  // Only these four params go back, so others on this page don't leak into the chat's route. The
  // cast is for the type checker alone: a param that is absent stays undefined.
  const { conversationId, peerName, peerAvatar, peerUserId } = params;
  return { conversationId, peerName, peerAvatar, peerUserId } as { conversationId: Id };
}

function PlannedWays() {
  return (
    <Card>
      <Text style={styles.label}>Other ways to make one</Text>
      {PLANNED_WAYS.map(([label, icon]) => (
        <View key={label} style={styles.way}>
          <Icon name={icon} size={19} color={c.muted} />
          <Text style={styles.wayLabel}>{label}</Text>
          <Pill label="Soon" />
        </View>
      ))}
      <Text style={type.small}>
        These cut the background out of a photo, which needs the segmentation service that is still
        being set up.
      </Text>
    </Card>
  );
}

/**
 * The padding leaves 190 − 2 × 18 = 154 for the text. Five lines of the smaller size take 5 × 26 =
 * 130, so they fit.
 */
const styles = StyleSheet.create({
  canvas: {
    alignSelf: 'center',
    width: 190,
    height: 190,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: space.lg,
    padding: 18,
    borderRadius: 26,
  },
  words: { fontSize: 27, lineHeight: 33, fontWeight: '900', textAlign: 'center' },
  manyWords: { fontSize: 20, lineHeight: 26 },
  label: { marginBottom: space.sm, fontSize: 14, fontWeight: '700', color: c.text },
  packs: { flexDirection: 'row', flexWrap: 'wrap' },
  way: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 38 },
  wayLabel: { flex: 1, fontSize: 14, color: c.textSoft },
});
