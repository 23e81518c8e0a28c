/*
 * Draws a decorative icon in the middle of a tinted circle, hidden from screen readers, so the
 * text beside it must carry the meaning.
 */
import { StyleSheet, View } from 'react-native';
import { Icon, type IconName } from '../../../platform/Icon';
import { c } from '../../../theme/tokens';

interface DiscProps {
  icon: IconName;
  ink?: string;
  ground?: string;
}

/** A sign at the beginning of a row or a tile. */
export function Disc({ icon, ink = c.green, ground = c.greenSoft }: DiscProps) {
  return (
    <View aria-hidden style={[styles.disc, { backgroundColor: ground }]}>
      <Icon name={icon} size={21} color={ink} />
    </View>
  );
}

/**
 * The radius is half of the 42 side, which makes the square a circle.
 */
const styles = StyleSheet.create({
  disc: {
    width: 42,
    height: 42,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 21,
  },
});
