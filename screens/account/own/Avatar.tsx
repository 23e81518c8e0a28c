/*
 * Draws the member's picture, or the initials in its place, with a border that their cosmetics can
 * change. If the name gives no initials, the letter "M" is shown.
 */
import { StyleSheet, Text } from 'react-native';
import { mediaSource } from '@/api/media';
import { initialsOf } from '@/member-frame/cards/Initials';
import { frameOf } from '@/member-frame/data/cosmetics';
import { Picture } from '@/platform/Picture';
import { colors } from '@/theme/colors';
import type { Me } from './me';

export function Avatar({ me: { avatar, name, cosmetics } }: { me: Me }) {
  const borderColor = frameOf(cosmetics);
  // Comes last in the style array, so it overrides the thin green border. Without a frame colour
  // the value is falsy, which React Native skips. The size stays at 72 because the border lies
  // inside: the room within shrinks from 68 to 62.
  const frame = borderColor && { borderWidth: 5, borderColor };
  return (
    <Picture
      source={mediaSource(avatar)}
      fallback={
        <Text allowFontScaling={false} style={styles.letters}>
          {initialsOf(name) || 'M'}
        </Text>
      }
      style={[styles.avatar, frame]}
    />
  );
}

const styles = StyleSheet.create({
  avatar: {
    width: 72,
    height: 72,
    borderWidth: 2,
    borderColor: colors.green,
    borderRadius: 18,
    backgroundColor: colors.greenBg,
  },
  letters: { fontSize: 26, fontWeight: '800', color: colors.greenVal },
});
