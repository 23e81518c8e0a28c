/*
 * Draws the two kinds of tile in a form's row of photos: one shows a picture, with an optional
 * cover banner and remove button, and the other starts adding a photo. Both depend on their props
 * alone, so the list of photos, its order and its limit are up to the caller.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { Touch } from '@/platform/Touch';
import type { MediaSource } from '@/platform/types';
import { c, radius } from '@/theme/tokens';

interface PhotoTileProps {
  source: MediaSource | undefined;
  /** For screen readers. */
  label: string;
  /**
   * The banner is hidden from screen readers, so the label has to mention the cover if it is to be
   * heard.
   */
  isCover?: boolean;
  /**
   * Without it, the tile has no remove button.
   */
  onRemove?: () => void;
}

/** A photo in the form for a listing. */
export function PhotoTile({ source, label, isCover, onRemove }: PhotoTileProps) {
  // The button's name comes from the label: "Photo 2" gives "Remove photo 2". Its hitSlop adds 8
  // on each side of the 28 wide circle, for a target of up to 44.
  return (
    <View>
      <Picture source={source} accessibilityLabel={label} style={styles.photo} />
      {isCover && (
        <Text aria-hidden maxFontSizeMultiplier={1.3} style={styles.cover}>
          Cover
        </Text>
      )}
      {onRemove && (
        <Touch
          role="button"
          aria-label={`Remove ${label.toLowerCase()}`}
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

interface AddPhotoTileProps {
  title: string;
  busy: boolean;
  /**
   * Follows busy if left out. An explicit false keeps the tile pressable even while busy, so a
   * caller that sets this has to take busy into account.
   */
  disabled?: boolean;
  onPress: () => void;
}

/** The tile that adds the next photo. */
export const AddPhotoTile = ({ title, busy, disabled = busy, onPress }: AddPhotoTileProps) => (
  <Touch
    role="button"
    aria-label="Add photo"
    aria-busy={busy}
    disabled={disabled}
    onPress={onPress}
    style={({ pressed }) => [styles.add, (pressed || disabled) && styles.dimmed]}
  >
    <Icon name="camera-outline" size={24} color={c.green} />
    <Text maxFontSizeMultiplier={1.3} style={styles.title}>
      {title}
    </Text>
  </Touch>
);

/**
 * The cover banner repeats the photo's lower corner radii because the view around them doesn't
 * clip. Clipping there would cut off the remove button, which sticks out by 8.
 */
const styles = StyleSheet.create({
  photo: { width: 84, height: 84, borderRadius: radius.sm },
  add: {
    minWidth: 84,
    minHeight: 84,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    padding: 6,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: c.green,
    borderRadius: radius.sm,
    backgroundColor: c.greenSoft,
  },
  dimmed: { opacity: 0.5 },
  title: { fontSize: 13, fontWeight: '600', textAlign: 'center', color: c.greenDark },
  cover: {
    position: 'absolute',
    bottom: 0,
    left: 0,
    right: 0,
    paddingVertical: 2,
    borderBottomLeftRadius: radius.sm,
    borderBottomRightRadius: radius.sm,
    fontSize: 12,
    fontWeight: '700',
    textAlign: 'center',
    color: c.white,
    backgroundColor: '#000000A0',
  },
  remove: {
    position: 'absolute',
    top: -8,
    right: -8,
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 14,
    backgroundColor: c.textSoft,
  },
});
