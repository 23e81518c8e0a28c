/*
 * Draws the round picture for a conversation or member, with a colour taken from the name and an
 * optional online dot. It is hidden from screen readers, so the row around it must say the name,
 * group and online state itself.
 */
import { StyleSheet, View } from 'react-native';
import { LetterDisc } from '@/member-frame/kit/mint/LetterDisc';
import { Icon } from '@/platform/Icon';
import { colors } from '@/theme/colors';
import { radius } from '@/theme/tokens';

/**
 * The first character's code modulo 7 picks the entry: "A" is 65, and 65 % 7 = 2 gives `goldVal`.
 * An empty name gives `NaN`, finds nothing and falls back to `greenVal`. Reordering or extending
 * the list changes the colours of existing names.
 */
const DISC_COLORS = [
  colors.greenVal,
  colors.cyan,
  colors.goldVal,
  colors.blueVal,
  colors.coral,
  colors.green,
  colors.orange,
];

/** Returns the same colour for the same name everywhere. */
const colorOf = (name: string): string =>
  DISC_COLORS[name.charCodeAt(0) % DISC_COLORS.length] ?? colors.greenVal;

interface AvatarProps {
  name: string;
  isGroup?: boolean;
  isOnline?: boolean;
  size?: number;
}

/** The first letter of a name, or an icon for a group. */
export function Avatar({ name, isGroup, isOnline, size = 46 }: AvatarProps) {
  const color = colorOf(name);
  return (
    <View aria-hidden>
      {isGroup ? (
        <View style={[styles.group, { width: size, height: size, backgroundColor: color }]}>
          <Icon name="people" size={size / 2} color={colors.btnInk} />
        </View>
      ) : (
        <LetterDisc name={name} color={color} size={size} />
      )}
      {isOnline && <View style={styles.online} />}
    </View>
  );
}

/**
 * The dot's border has the colour `bg1`, which sets it apart from the disc it overlaps.
 */
const styles = StyleSheet.create({
  group: { alignItems: 'center', justifyContent: 'center', borderRadius: radius.pill },
  online: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    width: 13,
    height: 13,
    borderWidth: 2,
    borderColor: colors.bg1,
    borderRadius: 7,
    backgroundColor: colors.green,
  },
});
