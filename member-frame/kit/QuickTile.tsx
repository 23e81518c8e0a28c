/*
 * Draws an icon in a disc above a label and a note, all as one button. The tile only reports the
 * press, and the parent opens the page.
 */
import { Pressable, StyleSheet } from 'react-native';
import { FitText } from '@/platform/FitText';
import { Icon, type IconName } from '@/platform/Icon';
import { c, radius } from '@/theme/tokens';
import { Disc } from './Disc';

interface QuickTileProps {
  icon: IconName;
  label: string;
  note: string;
  onPress: () => void;
}

/** A tile that opens a page, in a row of three. */
export function QuickTile({ icon, label, note, onPress }: QuickTileProps) {
  // Screen readers get both texts as one name, with full stops for pauses: "Lessons" and "3 new"
  // become "Lessons. 3 new." A note should therefore not end with its own full stop.
  return (
    <Pressable
      role="button"
      aria-label={`${label}. ${note}.`}
      onPress={onPress}
      style={({ pressed }) => [styles.tile, pressed && styles.pressed]}
    >
      <Disc size={40} style={styles.disc}>
        <Icon name={icon} size={20} color={c.green} />
      </Disc>
      <FitText size={13} maxLines={2} maxFontSizeMultiplier={1.1} style={styles.label}>
        {label}
      </FitText>
      <FitText size={12} maxLines={2} maxFontSizeMultiplier={1.1} style={styles.note}>
        {note}
      </FitText>
    </Pressable>
  );
}

/**
 * `flex: 1` gives the tiles in a row equal widths, whatever their texts.
 */
const styles = StyleSheet.create({
  tile: {
    flex: 1,
    alignItems: 'center',
    gap: 3,
    paddingHorizontal: 4,
    paddingVertical: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
  },
  pressed: { opacity: 0.75 },
  disc: { marginBottom: 4 },
  label: { fontWeight: '700', textAlign: 'center', color: c.text },
  note: { textAlign: 'center', color: c.muted },
});
