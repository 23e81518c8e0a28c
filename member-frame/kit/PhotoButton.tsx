/*
 * Draws a white icon on a half-transparent black disc, which keeps it visible on bright photos. It
 * shows no text, so `label` is all that a screen reader can say.
 */
import { Pressable, StyleSheet } from 'react-native';
import { Icon, type IconName } from '@/platform/Icon';
import { c } from '@/theme/tokens';

interface PhotoButtonProps {
  icon: IconName;
  label: string;
  onPress: () => void;
}

/** A round button on a photo. */
export function PhotoButton({ icon, label, onPress }: PhotoButtonProps) {
  return (
    <Pressable role="button" aria-label={label} onPress={onPress} style={styles.round}>
      <Icon name={icon} size={22} color={c.white} />
    </Pressable>
  );
}

/**
 * A radius of 22, half of 44, makes the square a circle.
 */
const styles = StyleSheet.create({
  round: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: 'rgba(0,0,0,0.45)',
  },
});
