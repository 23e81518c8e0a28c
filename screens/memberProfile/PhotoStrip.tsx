import { Pressable, ScrollView, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { mediaSource } from '@/api/media';
import { Picture } from '@/platform/Picture';
import { c, radius, space } from '@/theme/tokens';

interface PhotoStripProps {
  photos: readonly string[];
  shownIndex: number;
  onChoose: (index: number) => void;
  style?: StyleProp<ViewStyle>;
}

/**
 * All photos as small pictures, with a frame around the current one. Hidden if there is only one
 * photo.
 */
export function PhotoStrip({ photos, shownIndex, onChoose, style }: PhotoStripProps) {
  if (photos.length < 2) return null;
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={[styles.strip, style]}
      contentContainerStyle={styles.content}
    >
      {photos.map((photo, index) => (
        <Pressable
          key={photo}
          role="button"
          aria-label={`Photo ${index + 1}`}
          aria-current={index === shownIndex}
          onPress={() => onChoose(index)}
          style={[styles.frame, index === shownIndex && styles.shown]}
        >
          <Picture source={mediaSource(photo)} style={styles.photo} />
        </Pressable>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  strip: { flexGrow: 0 },
  content: { gap: space.sm, paddingHorizontal: space.lg },
  frame: {
    width: 74,
    height: 92,
    padding: 2,
    borderWidth: 2,
    borderColor: 'transparent',
    borderRadius: radius.sm + 4,
  },
  shown: { borderColor: c.green },
  photo: { flex: 1, borderRadius: radius.sm },
});
