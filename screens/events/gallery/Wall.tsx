import { StyleSheet, View } from 'react-native';
import type { EventPhoto } from '@/member-frame/data/eventPhotos';
import { usePageWidth } from '@/member-frame/kit/Column';
import { piecesOf } from '@/utils/piecesOf';
import { AddTile } from './AddTile';
import { PhotoTile } from './PhotoTile';

const EDGE = 16;
const GAP = 10;
/** Every third photo is tall, so both columns have the same height after six. */
const BLOCK = 6;

/** Splits the photos into blocks, so that the list only renders those near the window. */
export const blocksOf = (photos: readonly EventPhoto[]) => piecesOf(photos, BLOCK);

interface WallProps {
  photos: readonly EventPhoto[];
  isChanging: (id: number) => boolean;
  onLike: (photo: EventPhoto) => void;
  /** The tile after the last photo, for members who may add photos. */
  addTile?: { uploading: boolean; onPress: () => void };
}

/** Shows one block of photos in two columns. */
export function Wall({ photos, isChanging, onLike, addTile }: WallProps) {
  const width = Math.round((usePageWidth() - 2 * EDGE - GAP) / 2);
  return (
    <View style={styles.wall}>
      {[0, 1].map((column) => (
        <View key={column} style={{ width }}>
          {photos.map((photo, index) =>
            index % 2 === column ? (
              <PhotoTile
                key={photo.id}
                photo={photo}
                height={width * (index % 3 === 0 ? 1.18 : 0.88)}
                busy={isChanging(photo.id)}
                onLike={() => onLike(photo)}
              />
            ) : null,
          )}
          {column === 1 && addTile && <AddTile {...addTile} />}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  // The list's own margin is a little wider.
  wall: { flexDirection: 'row', gap: GAP, marginHorizontal: EDGE - 20 },
});
