/*
 * Collects the pictures of the shop: a cover, an optional logo and a list of shop photos. The
 * first two are single upload cards, while `ShopPhotos` keeps a whole list as one answer and calls
 * `onChange` with a new list for each addition or loss. What the server already has is shown as a
 * saved state or a count, not as pictures.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { type PickedFile, pickImage, SHOP_PHOTO_SIZE } from '@/member-frame/kit/media';
import { useAction } from '@/member-frame/kit/useAction';
import { useFileCleanup } from '@/member-frame/kit/useFileCleanup';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { Label } from '@/screens/merchant/apply/widgets/Label';
import { Problem } from '@/screens/merchant/apply/widgets/Problem';
import { UploadCard } from '@/screens/merchant/apply/widgets/UploadCard';
import { c, radius, space, type } from '@/theme/tokens';
import { number } from '@/utils/json';
import type { Question, StepProps } from './step';

/**
 * The add button disappears at this number: with five photos it is there, with six it is gone. The
 * note below the photos says "six" in words, so change both together.
 */
const MAX_PHOTOS = 6;

export function StorePhotos({ field, application: { values } }: StepProps) {
  return (
    <>
      <UploadCard isPublic label="Cover photo *" isSaved={values.has_cover} {...field('cover')} />
      <UploadCard isPublic label="Logo (optional)" isSaved={values.has_logo} {...field('logo')} />
      <ShopPhotos savedCount={number(values.photo_count)} {...field('photos')} />
    </>
  );
}

/** Photos that are picked here replace the stored ones. */
function ShopPhotos({
  savedCount,
  value,
  onChange,
  error,
  ref,
}: Question & { savedCount: number }) {
  // Holds the photos picked on this page. It is empty for an unanswered question, even if the
  // server has photos; those appear as `savedCount` in the label.
  const photos = (value ?? []) as readonly PickedFile[];
  /**
   * Photos whose files the phone has deleted. Usually several are gone at once, and each is
   * reported before the next render.
   */
  const [deletedPhotos] = useState(() => new Set<PickedFile>());
  const adding = useAction(
    async () => {
      // The result is empty if no photo was picked, and then the answer stays as it is.
      const photo = await pickImage(SHOP_PHOTO_SIZE);
      if (photo) onChange([...photos, photo]);
    },
    { alert: 'Not added' },
  );
  return (
    <View ref={ref}>
      <Label text={`Shop photos ${savedCount > 0 ? `(${savedCount} saved)` : ''}`} />
      <View style={styles.photos}>
        {photos.map((photo, index) => (
          <Thumbnail
            key={photo.data.uri}
            photo={photo}
            name={`Shop photo ${index + 1}`}
            onGone={() => {
              // All these callbacks see the `photos` of the same render, so each must leave out
              // the earlier losses too. If A and B of A, B, C are gone, the first call gives B, C
              // and the second gives C. Without the set, the second would give A, C and bring A
              // back. The set is changed in place because a state update would be seen only after
              // the next render.
              deletedPhotos.add(photo);
              onChange(photos.filter((one) => !deletedPhotos.has(one)));
            }}
          />
        ))}
        {photos.length < MAX_PHOTOS && (
          <Pressable
            role="button"
            aria-label="Add shop photo"
            aria-busy={adding.busy}
            disabled={adding.busy}
            onPress={adding.run}
            style={({ pressed }) => [styles.add, (pressed || adding.busy) && styles.dimmed]}
          >
            <Icon name="add" size={26} color={c.green} />
          </Pressable>
        )}
      </View>
      <Problem error={error} />
      <Text style={styles.note}>
        Adding photos here replaces any saved before. Up to six; the first is shown first.
      </Text>
    </View>
  );
}

interface ThumbnailProps {
  photo: PickedFile;
  name: string;
  onGone: () => void;
}

/**
 * A component of its own, so that each photo has its own `useFileCleanup`. Hooks can't be called
 * in a loop whose length changes.
 */
function Thumbnail({ photo, name, onGone }: ThumbnailProps) {
  useFileCleanup(photo, onGone);
  return <Picture source={photo.data} accessibilityLabel={name} style={styles.photo} />;
}

/**
 * Shared by the photos and the add button, so that they line up as equal squares.
 */
const tile = { width: 64, height: 64, borderRadius: radius.sm } as const;

const styles = StyleSheet.create({
  photos: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  photo: tile,
  add: {
    ...tile,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: c.green,
    backgroundColor: c.greenSoft,
  },
  dimmed: { opacity: 0.5 },
  note: { ...type.small, marginTop: space.sm, lineHeight: 19 },
});
