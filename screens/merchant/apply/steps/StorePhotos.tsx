import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { type PickedFile, pickImage, SHOP_PHOTO_SIZE } from '../../../../member-frame/kit/media';
import { useAction } from '../../../../member-frame/kit/useAction';
import { useFileCleanup } from '../../../../member-frame/kit/useFileCleanup';
import { Icon } from '../../../../platform/Icon';
import { Picture } from '../../../../platform/Picture';
import { c, radius, space, type } from '../../../../theme/tokens';
import { number } from '../../../../utils/json';
import { Label } from '../widgets/Label';
import { Problem } from '../widgets/Problem';
import { UploadCard } from '../widgets/UploadCard';
import type { Question, StepProps } from './step';

const MOST_PHOTOS = 6;

export function StorePhotos({ field, application: { values } }: StepProps) {
  return (
    <>
      <UploadCard shown label="Cover photo *" present={values.has_cover} {...field('cover')} />
      <UploadCard shown label="Logo (optional)" present={values.has_logo} {...field('logo')} />
      <ShopPhotos stored={number(values.photo_count)} {...field('photos')} />
    </>
  );
}

/** Photos that are picked here replace the stored ones. */
function ShopPhotos({ stored, value, onChange, error, ref }: Question & { stored: number }) {
  const photos = (value ?? []) as readonly PickedFile[];
  /**
   * Photos whose files the phone has deleted. Usually several are gone at once, and each is
   * reported before the next render.
   */
  const [gone] = useState(() => new Set<PickedFile>());
  const adding = useAction(
    async () => {
      const photo = await pickImage(SHOP_PHOTO_SIZE);
      if (photo) onChange([...photos, photo]);
    },
    { alert: 'Not added' },
  );
  return (
    <View ref={ref}>
      <Label text={`Shop photos ${stored > 0 ? `(${stored} saved)` : ''}`} />
      <View style={styles.photos}>
        {photos.map((photo, index) => (
          <Thumbnail
            key={photo.data.uri}
            photo={photo}
            name={`Shop photo ${index + 1}`}
            onGone={() => {
              gone.add(photo);
              onChange(photos.filter((one) => !gone.has(one)));
            }}
          />
        ))}
        {photos.length < MOST_PHOTOS && (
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

function Thumbnail({ photo, name, onGone }: ThumbnailProps) {
  useFileCleanup(photo, onGone);
  return <Picture source={photo.data} accessibilityLabel={name} style={styles.photo} />;
}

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
