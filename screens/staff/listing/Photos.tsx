import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '../../../api/media';
import { type PickedFile, pickImage } from '../../../member-frame/kit/media';
import { useAction } from '../../../member-frame/kit/useAction';
import { Icon } from '../../../platform/Icon';
import { Picture } from '../../../platform/Picture';
import { Touch } from '../../../platform/Touch';
import type { MediaSource } from '../../../platform/types';
import { c, radius, space, type } from '../../../theme/tokens';
import { MOST_PHOTOS } from './form';

interface PhotosProps {
  value: PickedFile[];
  onChange: (photos: PickedFile[]) => void;
  /** The one that the listing has. */
  cover: string | undefined;
}

/** The photos to send. They stay on the phone until the listing is saved. */
export function Photos({ value, onChange, cover }: PhotosProps) {
  const adding = useAction(
    async () => {
      const photo = await pickImage();
      if (photo) onChange([...value, photo]);
    },
    { alert: 'Not added' },
  );
  return (
    <View style={styles.photos}>
      <Text style={styles.label}>Photos</Text>
      <View style={styles.row}>
        {value.map((photo, place) => (
          <Photo
            key={photo.data.uri}
            source={photo.data}
            isCover={place === 0}
            onRemove={() => onChange(value.filter((other) => other !== photo))}
          />
        ))}
        {value.length === 0 && cover && <Photo source={mediaSource(cover)} isCover />}
        {value.length < MOST_PHOTOS && (
          <Touch
            role="button"
            aria-label="Add photo"
            disabled={adding.busy}
            onPress={() => void adding.run()}
            style={[styles.tile, styles.add]}
          >
            <Icon name="camera-outline" size={24} color={c.green} />
            <Text style={styles.addLabel}>Add photo</Text>
          </Touch>
        )}
      </View>
      {cover && <Text style={type.small}>New photos replace the cover photo.</Text>}
    </View>
  );
}

interface PhotoProps {
  source: MediaSource | undefined;
  isCover: boolean;
  onRemove?: () => void;
}

function Photo({ source, isCover, onRemove }: PhotoProps) {
  return (
    <View>
      <Picture
        source={source}
        style={styles.tile}
        accessibilityLabel={isCover ? 'Cover' : 'Photo'}
      />
      {isCover && (
        <Text aria-hidden maxFontSizeMultiplier={1.2} style={styles.cover}>
          Cover
        </Text>
      )}
      {onRemove && (
        <Touch
          role="button"
          aria-label="Remove photo"
          hitSlop={8}
          onPress={onRemove}
          style={styles.remove}
        >
          <Icon name="close" size={16} color={c.white} />
        </Touch>
      )}
    </View>
  );
}

const SHADE = 'rgba(0,0,0,0.65)';

const styles = StyleSheet.create({
  photos: { gap: space.sm, marginBottom: space.md },
  label: type.h3,
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  tile: { width: 92, height: 92, borderRadius: radius.sm },
  add: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: c.green,
    backgroundColor: c.greenSoft,
  },
  addLabel: { fontSize: 13, fontWeight: '600', textAlign: 'center', color: c.greenDark },
  cover: {
    position: 'absolute',
    left: 6,
    bottom: 6,
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: radius.pill,
    fontSize: 11,
    fontWeight: '700',
    color: c.white,
    backgroundColor: SHADE,
    overflow: 'hidden',
  },
  remove: {
    position: 'absolute',
    top: 5,
    right: 5,
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 14,
    backgroundColor: SHADE,
  },
});
